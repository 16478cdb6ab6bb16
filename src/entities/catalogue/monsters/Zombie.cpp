/*
 * Adds door breaking to a prowler. Lurk looks for a closed door ahead and, on Hard, starts a
 * routine that beats it, destroys it and then returns to the interrupted target or plans anew.
 * _isBreakingDoor holds the other behaviour off meanwhile, and both death and disposal stop the
 * routine and remove the cracks.
 */
#include "entities/catalogue/monsters/Zombie.h"

#include "engine/core/Engine.h"
#include "entities/ai/actions/ChaseActions.h"
#include "entities/ai/actions/SimpleCreatureActions.h"
#include "entities/catalogue/WoodenDoors.h"
#include "entities/catalogue/humans/Villager.h"
#include "entities/views/AnimProp.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "player/avatar/CubeCursor.h"
#include "tileentities/DoorManager.h"
#include "tileentities/ITileEntityManager.h"
#include "world/render/WorldObjects.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr int BlowsAtDoor = 3;  // after the first
constexpr float DoorCrackSeconds = 4, SwingsPerDoorBlow = 1.05f;

}  // namespace

Zombie::Zombie(IServiceLocator* container, DamageType blow)
    : Prowler(container, blow), _breakingDoor(std::bind_front(&Zombie::BreakingDoorRoutine, this)) {}

void Zombie::Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) {
    // StopBreaking leaves the flag alone, so a zombie disposed of at a door would otherwise start
    // its next life deaf to its surroundings.
    _isBreakingDoor = false;
    Prowler::Init(chunk, entityData, loaded);
}

void Zombie::OnDead() {
    StopBreaking();
    Prowler::OnDead();
}

void Zombie::Dispose() {
    StopBreaking();
    Prowler::Dispose();
}

bool Zombie::WillAttack(const LivingCreature& who) const {
    return Prowler::WillAttack(who) || who.Id() == EntityId::IronGolem || dynamic_cast<Villager*>(who.Controller());
}

void Zombie::OnEntityPositionUpdated(Vector3i pos, LivingCreature& entity) {
    // A creature moving nearby mustn't draw it from the door; the routine picks up the target
    // itself at the end.
    if (!_isBreakingDoor) Prowler::OnEntityPositionUpdated(pos, entity);
}

bool Zombie::Lurk() {
    if (Container->GameSettings()->Difficulty() == LevelDifficulty::Hard) TryBreakDoor();
    // True tells the caller that the zombie is busy, also in the ticks after the one that started
    // it.
    return _isBreakingDoor;
}

// --- Doors

void Zombie::TryBreakDoor() {
    // While one door is being beaten no other is looked up, which keeps the routine and the cracks
    // single.
    const auto door = _isBreakingDoor ? nullptr : WoodenDoors::At(*Container, WoodenDoors::CellAhead(Body()));
    if (!door || !door->IsClosed()) return;

    _isBreakingDoor = true;
    const auto* chase = Doing<ChaseAndAttackCreatureAction>();
    // Read before the idle action below takes the place of the chase, and then handed to the
    // routine.
    const Pooled<LivingCreature> interrupted = chase ? chase->Target() : nullptr;
    Body().AnimatorUser.SetBool(AnimProp::AttackId, true);
    CreatureAction::Get<IdleCreatureAction>().Play(*this, false);
    ShowCracks(door->WorldPos());
    _breakingDoor.Start(door->WorldPos(), interrupted);
}

Engine::Routine Zombie::BreakingDoorRoutine(Vector3i pos, Pooled<LivingCreature> interrupted) {
    // Looks the door up afresh each time, since it may be opened or removed during the waits.
    auto isInTheWay = [this, pos] {
        const auto door = WoodenDoors::At(*Container, pos);
        return door && door->IsClosed();
    };
    // Lets the animator take up the attack before its length is read.
    co_yield Engine::EndOfFrame;
    const Engine::Seconds blow{AnimationSeconds() * SwingsPerDoorBlow};
    co_yield blow;
    // With a swing of 1 second each blow lasts 1.05, so four blows take 4.2 seconds. A door that
    // is opened or gone ends the loop early.
    for (int i = 0; i < BlowsAtDoor && isInTheWay(); i++) {
        Body().AnimatorUser.SetBool(AnimProp::AttackId, true);
        co_yield blow;
    }

    DestroyCracks();
    // Cleared before the zombie turns to a target or plans, as both would still find it busy.
    _isBreakingDoor = false;
    if (WoodenDoors::At(*Container, pos)) Container->TileEntityManager()->DoorManager()->DestroyDoor(pos);
    if (interrupted)
        Prowler::OnEntityPositionUpdated(interrupted->VoxelPosition(), *interrupted);
    else
        PlanAction();
}

void Zombie::StopBreaking() {
    DestroyCracks();
    _breakingDoor.Stop();
}

void Zombie::ShowCracks(Vector3i pos) {
    for (auto& crack : _cracks) {
        crack = Engine::Instantiate(*Container->WorldObjects()->CubeCursor)->GetComponent<CubeCursor>();
        crack->Show(pos, Container->World()->GetBlockData(pos));
        // The callback is empty because the routine, not the cursor, decides when the door breaks.
        crack->Dig(true, DoorCrackSeconds, [] {});
        // The second cursor goes one block up, on the upper half.
        pos.y++;
    }
}

void Zombie::DestroyCracks() {
    for (auto& kept : _cracks) {
        // Emptying the slot first lets this run again without harm, as when OnDead is followed by
        // Dispose.
        const auto crack = std::exchange(kept, nullptr);
        if (!crack) continue;
        crack->Hide();
        Engine::Destroy(&crack->GetObject());
    }
}

}  // namespace Vantor::Cubora
