#include "ui/spare/SelectedItemViewer.h"

#include "engine/core/Engine.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SelectedItemViewer);

void SelectedItemViewer::OnStart() {
    _item->OnItemClickEvent.Subscribe(
        this, [this](Cubora::ItemViewer*) { _toggle->IsOn() ? RaiseItemSelected() : _toggle->SetOn(true); });
    _toggle->valueChanged.Add(this, [this](bool on) {
        if (on) return RaiseItemSelected();
        // A group switches the old one off before the new one is on: whether any is left shows afterwards.
        Engine::RunOnMain([toggle = _toggle] {
            if (toggle && toggle->Group() && !toggle->Group()->AnyOn()) toggle->SetOn(true);
        });
    });
}

}  // namespace Vantor::Cubora
