/*
 * Keeps a creature's anger in its additional data and changes it on two occasions: a player's
 * stare sets it, the local player's death clears it. Begin must run before SetIsAngry, as it makes
 * room for the flag and subscribes to the death.
 */
#include "entities/catalogue/monsters/Temper.h"

#include "engine/graphics/Camera.h"
#include "engine/platform/Device.h"
#include "entities/ai/CreatureBrains.h"
#include "frame/services/IServiceLocator.h"
#include "player/ClientPlayerController.h"
#include "player/IPlayerStats.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/PlayerMob.h"
#include "player/building/BuildManager.h"
#include "world/storage/AABBRaycastResult.h"

namespace Vantor::Cubora {

static constexpr float LongestStare = 64;

static bool StaresAt(const ClientPlayerController& player, LivingCreature& creature) {
    const Engine::Vector3 centre(float(Engine::Device::ScreenWidth()) / 2, float(Engine::Device::ScreenHeight()) / 2,
                                 0);
    float distance = 0;
    // The ray leaves the middle of the screen and must meet the head itself; it also fills in the
    // distance compared below.
    if (!player.CheckHitTarget(centre, distance, {.targEntity = &creature, .maxDist = LongestStare, .onlyHead = true}))
        return false;
    const Engine::Vector3 onScreen = player.Camera()->MainCamera()->WorldToScreen(creature.Position());
    const AABBRaycastResult block = player.BuildManager()->GetNearestCollider(onScreen.XY());
    // A block hides the head unless it lies farther off: with the head at 10, a block at 12
    // doesn't matter and one at 8 ends the stare.
    return block == AABBRaycastResult::None || block.Distance > distance;
}

void Temper::Begin() {
    // Drops the subscription of an earlier life, or a reused creature would hear of each death
    // twice.
    End();
    // Only empty data is filled, so anger that was stored with the creature survives loading.
    if (_brains.AdditionalData().empty()) _brains.AdditionalData() = {0};
    if (const auto player = _brains.Container->LocalPlayer())
        player->PlayerStats()->PlayerDied.Add(this, [this](DamageType) { OnPlayerDied(); });
}

bool Temper::IsAngry() const {
    return !_brains.AdditionalData().empty() && _brains.AdditionalData()[0] == 1;
}

void Temper::SetIsAngry(bool angry) {
    // Listeners hear only of real changes.
    if (angry == IsAngry()) return;
    _brains.AdditionalData().at(0) = angry;
    _brains.RaiseAdditionalDataChanged();
}

void Temper::OnPlayerDied() {
    // Without this the player would still pass tests on IsEnemy after the anger has gone.
    if (_enemies == Enemies::AreForgotten) _brains.Body().ClearEnemyData();
    SetIsAngry(false);
}

void Temper::CheckPlayersLookAtHead() {
    const auto* player = dynamic_cast<ClientPlayerController*>(_brains.Container->LocalPlayer().Get());
    LivingCreature& body = _brains.Body();
    // A player who is an enemy already is sorted out before the two ray casts.
    if (!player || body.IsEnemy(&player->PlayerMob()) || !StaresAt(*player, body)) return;
    SetIsAngry(true);
    body.AddEnemy(&player->PlayerMob());
}

}  // namespace Vantor::Cubora
