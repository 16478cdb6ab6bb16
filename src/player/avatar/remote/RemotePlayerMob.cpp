/*
 * Gives a remote player a place among the local creatures. On each tick it copies the player's
 * position and rotation and reports a change of cell to the spawn manager. Damage isn't subtracted
 * here: it goes to the hit handler, and health is read back from the player's record.
 */
#include "player/avatar/remote/RemotePlayerMob.h"

#include "entities/ai/SpawnManagerBase.h"
#include "entities/movement/MovementController.h"
#include "frame/events/IEngineEvents.h"
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"
#include "player/INetworkPlayer.h"
#include "player/avatar/MockPlayerCreatureController.h"
#include "shared/types/PlayerData.h"

namespace Vantor::Cubora {

RemotePlayerMob::RemotePlayerMob(INetworkPlayer& player, IServiceLocator* container, HitHandler hit)
    : LivingCreature(container, EntityId::Player), _player(player), _hit(std::move(hit)) {
    SetController(std::make_unique<MockPlayerCreatureController>());
    LoadInfo();
    SetPosition(player.TrPosition());
    CreateMovementController();
    MovementController().UpdateInPlace();
    container->EngineEvents()->OnTick().Subscribe(this, [this](int64_t) { Follow(); });
}

RemotePlayerMob::~RemotePlayerMob() {
    ClearEnemyData();
}

void RemotePlayerMob::Follow() {
    const Vector3i before = VoxelPosition();
    SetPosition(_player.TrPosition());
    SetRotation(_player.TrRotation());
    MovementController().UpdateInPlace();
    // Compared by cell, so moves within one block aren't reported.
    if (VoxelPosition() != before) Container->SpawnManager()->EntityPositionChanged(VoxelPosition(), *this);
}

float RemotePlayerMob::CurHealth() const {
    const PlayerData* record = _player.PlayerData();
    // Without a record the player counts as wholly healthy, with 20, and so can be hit.
    return record ? record->HealthLevel : MaxHealth();
}

bool RemotePlayerMob::ProduceImpact(float damage, Vector3 dir, Item*, DamageType damageType, Entity*) {
    // Hits on a dead player aren't passed on.
    if (!IsDead()) _hit(damage, dir, damageType);
    return false;
}

}  // namespace Vantor::Cubora
