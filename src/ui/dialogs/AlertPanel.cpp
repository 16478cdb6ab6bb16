/*
 * Shows a short message on a plate that closes by itself. Open sets the text, fits the plate to
 * it, places it and starts the countdown; each update places it again, so it moves when the hotbar
 * opens or closes.
 */
#include "ui/dialogs/AlertPanel.h"

#include "engine/core/Log.h"
#include "engine/core/Routine.h"
#include "engine/ui/RectTransform.h"
#include "frame/tasks/Deferred.h"
#include "ui/AlertPanelOptions.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(AlertPanel);

constexpr float AlertMargins = 90, WidestAlert = 1000;
// Above the hotbar, or else in the gap below the panels.
constexpr float AboveHotbar = 160, AtTheBottom = 4;

void AlertPanel::Fields(Engine::FieldList& fields) {
    fields("text", _text)("plate", _plate);
}

void AlertPanel::Open(PanelOptionsPtr options) {
    auto alert = OptionsAs<AlertPanelOptions>(options);
    if (!alert || alert->Message.empty()) return Engine::Log::Error("AlertPanel: text message is empty!");
    Panel::Open(options);
    _text->SetText(alert->Message);
    // Text 300 wide gets a plate of 390; from 910 on the plate stays at 1000. The text must be set
    // first, as its size is measured here.
    _plate->SetSize({std::min(_text->PreferredSize().x + AlertMargins, WidestAlert), _plate->Height()});
    Place();
    // An alert opened over another gets its full time; the earlier countdown would close it too
    // soon.
    StopAllRoutines();
    Utils::DeferredCall(*this, ShowTime, [this] { Close(false); });
}

void AlertPanel::OnUpdate() {
    Place();
}

void AlertPanel::Place() {
    _plate->SetAnchoredPosition({0, UIManager::Instance().IsOpen(PanelType::HotbarPanel) ? AboveHotbar : AtTheBottom});
}

}  // namespace Vantor::Cubora
