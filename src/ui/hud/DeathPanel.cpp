/*
 * Extends the two-button dialog with a delay and an extra object that shows only outside minigame
 * worlds. The base class must open first, as it sets up the buttons that AwaitCalm then locks for
 * a second.
 */
#include "ui/hud/DeathPanel.h"

#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "shared/util/Utils.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(DeathPanel);

void DeathPanel::Fields(Engine::FieldList& fields) {
    DialogPanel::Fields(fields);
    fields("keepsThings", _keepsThings);
}

void DeathPanel::Open(PanelOptionsPtr options) {
    DialogPanel::Open(std::move(options));
    const WorldData& world = IServiceLocator::Current().GameData()->WorldData;
    _keepsThings->SetActive(!Orbweave::Utils::IsMinigameWorld(world.MultiplayerType));
    StartRoutine(AwaitCalm());
}

Engine::Routine DeathPanel::AwaitCalm() {
    SetAnswerable(false);
    co_yield Engine::Seconds{1};
    SetAnswerable(true);
}

}  // namespace Vantor::Cubora
