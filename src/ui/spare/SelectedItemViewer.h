#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.

#include "engine/ui/Toggle.h"
#include "ui/inventory/slots/ItemViewer.h"

namespace Vantor::Cubora {

// A slot with a toggle; its group never ends with nothing selected.
class SelectedItemViewer : public Engine::Component {
public:
    // The owner's number for it.
    int SlotId = 0;
    // At every tap, also while it is selected.
    Engine::Event<SelectedItemViewer*> OnSelect;

    void Fields(Engine::FieldList& fields) override { fields("item", _item)("toggle", _toggle); }
    void OnStart() override;

    Cubora::ItemViewer& ItemViewer() const { return *_item; }
    Engine::Toggle& Toggle() const { return *_toggle; }
    void Init(ShownItem item) { _item->Init(std::move(item)); }
    void Remove() { _item->Remove(); }
    void EnableLongClick() { _item->EnableLongClick(); }
    void DisableLongClick() { _item->DisableLongClick(); }
    virtual void RaiseItemSelected() { OnSelect.Raise(this); }

private:
    Engine::Ref<Cubora::ItemViewer> _item;
    Engine::Ref<Engine::Toggle> _toggle;
};

}  // namespace Vantor::Cubora
