/*
 * Sets up bodies that aren't steered from this device and switches their frame and tick updates
 * along with their life cycle.
 */
#include "player/spare/PlayerMobVariants.h"

#include "entities/movement/MovementController.h"
#include "frame/DebugVantor.h"
#include "frame/services/IServiceLocator.h"
#include "player/IPlayerController.h"
#include "player/avatar/EngineUtils.h"
#include "player/avatar/PlayerGo.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

void UnsteeredPlayerMob::Init(const Engine::Ref<Engine::SceneObject>& model) {
    InitBody(model, 0.5f);
    EngineUtils::SetLayer(PlayerGo()->GetObject(), Engine::Layer::Default);
}

void ServerPlayerMob::OnStart() {
    RunFrames(true);
    // Frames run from the start, but ticks wait until the world is built.
    Container->World()->WorldBuilded.Subscribe(this, [this] { RunTicks(true); });
}

// Both updates stop before the damage and movement state is reset, so a dead body is no longer
// driven.
void ServerPlayerMob::OnDeath() {
    RunFrames(false);
    RunTicks(false);
    DamageController().ResetParameters();
    MovementController().ResetParameters();
}

void ServerPlayerMob::OnResurrect() {
    DebugVantor::Log("Server player controller resurrect " + PlayerController->PlayerId());
    RunFrames(true);
}

}  // namespace Vantor::Cubora
