#include "ui/dialogs/AlertPanel.h"

#include "common/GameUtils.h"
#include "engine/core/Log.h"
#include "engine/core/Routine.h"
#include "ui/AlertPanelOptions.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(AlertPanel);

void AlertPanel::Fields(Engine::FieldList& fields) {
    fields("text", _text);
}

void AlertPanel::Open(PanelOptionsPtr options) {
    auto alert = OptionsAs<AlertPanelOptions>(options);
    if (!alert || alert->Message.empty()) return Engine::Log::Error("AlertPanel: text message is empty!");
    Panel::Open(options);
    _text->SetText(alert->Message);
    StopAllRoutines();
    Utils::DeferredCall(*this, ShowTime, [this] { Close(false); });
}

}  // namespace Vantor::Cubora
