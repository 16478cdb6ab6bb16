// What the local player does for the minigames of a game server.
#include "entities/effects/IEffectManager.h"
#include "entities/movement/MovementController.h"
#include "environment/sky/CelestialBodies.h"
#include "environment/sky/EnvironmentManager.h"
#include "environment/sky/FogController.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "network/minigames/MinigameManager.h"
#include "network/p2p/INetworkContainer.h"
#include "player/controllers/ClientPlayerParts.h"
#include "shared/util/Utils.h"
#include "ui/UIManager.h"
#include "ui/hud/HudOptions.h"
#include "world/render/WorldCuller.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

// Nothing is taken when the backpack falls short: with a cost of 10, nine matching items make it
// return early, and no event is raised. The count and the removal get the same decor arguments, so
// what was counted is what is taken.
void ClientPlayerController::InitializeDistributorUpgrade(const DistributorData& data) {
    constexpr bool ConsidersDecor = true;
    if (Backpack().GetItemCount(data.Item, data.DecorId, ConsidersDecor) < data.UpgradeCost) return;
    Backpack().RemoveItem(data.Item, data.DecorId, data.UpgradeCost, ConsidersDecor);
    UpgradeInitialized.Raise(data);
}

void ClientPlayerController::PrepareForMultiplayerMiniGame() {
    EnterMinigameAfterDeathMode(false);
    // Goes past this class's own EnableFly, which would return at once, since the call above has
    // left _isFlyingDisabled set.
    if (!_container->World()->IsWorldBuilded()) PlayerMob().MovementController().EnableFly(false);
    EnvironmentManager()->Moon()->GetObject().SetActive(false);
    // Another kind of manager gives null, and then nothing is subscribed. ClearMinigame undoes
    // this subscription when the state reaches GameEnded.
    if (auto* minigame = dynamic_cast<MinigameManager*>(_container->Network()->MultiplayerManager()))
        minigame->MinigameStateChanged.Add(this, &ClientPlayerController::OnMinigameStateChanged);
    // Fog and culling are switched off only for a world that is loaded whole; otherwise both stay
    // as they are.
    if (!_container->GameData()->WorldData.LoadWholeWorld) return;
    EnvironmentManager()->FogController()->DisableFog();
    _container->WorldCuller()->SetCullingIsOn(false);
}

void ClientPlayerController::EnterMinigameAfterDeathMode(bool activate) {
    PlayerMob().OnResurrect();
    if (activate) {
        // EnableFly does nothing while this flag is set, so it is cleared before flying starts
        // here, and in the other branch set only after flying has been stopped.
        _isFlyingDisabled = false;
        EnableFly(true);
        PlayerMob().ResetFireState();
        PlayerMob().Effects()->ResetAllEffects();
    } else {
        EnableFly(false);
        _isFlyingDisabled = true;
    }
    const auto stats = std::make_shared<MinigameStatsPanelOptions>();
    stats->State = activate ? MinigameStatsState::Empty : MinigameStatsState::Stats;
    UIManager::Instance().Show(PanelType::MinigameStatsPanel, stats);
    ClearInventory();
    HandsController()->ResetCamType();
}

void ClientPlayerController::OnMinigameStateChanged(WorldState state) {
    // This unsubscribes the handler too, so a later game is heard of only after another
    // PrepareForMultiplayerMiniGame.
    if (state == WorldState::GameEnded) ClearMinigame();
    const MultiplayerType type = _container->GameData()->WorldData.MultiplayerType;
    if (state == WorldState::InGame && Orbweave::Utils::IsMinigameWorld(type)) _canSpendResources = true;
}

void ClientPlayerController::ClearMinigame() {
    if (auto* minigame = dynamic_cast<MinigameManager*>(_container->Network()->MultiplayerManager()))
        minigame->MinigameStateChanged.Remove(this, &ClientPlayerController::OnMinigameStateChanged);
}

}  // namespace Vantor::Cubora
