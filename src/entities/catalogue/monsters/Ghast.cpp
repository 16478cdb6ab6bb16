/*
 * Keeps a ghast flying while it lives, lets it shoot, and brings it down when it dies. Init turns
 * flight on and OnDead turns it off, after which DeathRoutine waits for the ground before the body
 * vanishes. Attacks do no damage here: they spawn a fireball that carries its own course and its
 * shooter's Guid.
 */
#include "entities/catalogue/monsters/Ghast.h"

#include "common/Utils.h"
#include "engine/core/Engine.h"
#include "entities/EntityData.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/ai/actions/SimpleCreatureActions.h"
#include "entities/ai/actions/SoarActions.h"
#include "entities/movement/MovementController.h"
#include "frame/services/IServiceLocator.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

static constexpr float LongestSinkSeconds = 3;

bool Ghast::CanSpawn(Cubora::Chunk& chunk, Vector3i) {
    for (const Entity* entity : chunk.Entities().Items())
        if (entity->Id() == EntityId::Ghast) return false;
    return true;
}

void Ghast::Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) {
    CreatureBrains::Init(chunk, entityData, loaded);
    MovementController().EnableFly(true);
}

void Ghast::PlanAction() {
    CreatureAction::Get<RoamEagleCreatureAction>().Play(*this);
}

void Ghast::SetMoveOnTargetInput(Vector3 targetPosition) {
    if (IsDead()) {
        // A dead ghast loses its sideways input and just goes down.
        Body().Input = {};
        return MoveVertical(-1);
    }
    CreatureBrains::SetMoveOnTargetInput(targetPosition);
    const float rise = targetPosition.y - float(VoxelPosition().y);
    // Takes the sign of the rise: 2.5 gives 1, -4 gives -1, and the same level gives 0.
    MoveVertical(float((rise > 0) - (rise < 0)));
}

void Ghast::Attack(LivingCreature& target) {
    CreatureBrains::Attack(target);
    ShootFireBall(target);
}

void Ghast::ShootFireBall(const LivingCreature& target) {
    const Vector3i origin = VoxelPosition() + Vector3i::Up;
    // The vector is the whole way to the target, which the fireball normalises itself; the Guid
    // lets it spare its shooter.
    SpawnNearby({.Id = EntityId::Fireball,
                 .Pos = origin,
                 .Rotation = Body().Rotation().EulerAngles().y,
                 .vectorsData = {target.Position() - Utils::ToV3(origin)},
                 .OwnerGuid = Body().Guid()});
}

void Ghast::OnDead() {
    CreatureBrains::OnDead();
    MovementController().EnableFly(false);
    CreatureAction::Get<DeathAction>().Play(*this);
}

Engine::Routine Ghast::DeathRoutine() {
    PlayAnimation(AnimantionType::Dead);
    const float deadline = Engine::Clock::Now() + LongestSinkSeconds;
    // The time limit ends the wait over a drop too deep to reach the ground.
    while (Engine::Clock::Now() < deadline && !MovementController().GroundPtr().IsCollider())
        co_yield Engine::NextFrame;
    Body().RaiseDeathDisposedAction();
    Vanish();
}

}  // namespace Vantor::Cubora
