/*
 * Binds chasing and panicking to the water: both ticks break off when CheckFishInWater fails, and
 * both frame updates steer only while it holds. Routes are computed asynchronously, so steering
 * pauses until one has arrived.
 */
#include "entities/spare/FishActions.h"

#include "entities/ai/CreatureBrains.h"

namespace Vantor::Cubora {

CreatureAction::TickResult FishChaseAndAttackCreatureAction::Tick() {
    if (!CheckFishInWater() || !_target || !_target->InWater()) return TickResult::Break;
    return ChaseAndAttackCreatureAction::Tick();
}

void FishChaseAndAttackCreatureAction::StartChase() {
    _state = State::Chase;
    Path.CreateNewFishPathAsync(Creature(), *_target);
}

void FishChaseAndAttackCreatureAction::ChaseTick() {
    if (Path.WaitingForPath() || !Creature().InLiquid()) return;
    // A new route takes precedence over attacking, so a stuck fish in range attacks on a later
    // tick at the earliest.
    if (_stuck.Update(Creature().VoxelPosition()) || TargetShifted())
        StartChase();
    else if (IsInAttackRange())
        StartAttack();
}

void FishChaseAndAttackCreatureAction::ChaseUpdate() {
    if (CheckFishInWater() && !Path.WaitingForPath()) Creature().MoveOnTarget(Path.GetFollowPoint(), {});
}

CreatureAction::TickResult FishPanicCreatureAction::Tick() {
    return CheckFishInWater() ? PanicCreatureAction::Tick() : TickResult::Break;
}

void FishPanicCreatureAction::Update() {
    if (CheckFishInWater() && !Path.WaitingForPath()) Creature().MoveOnTarget(Path.GetFollowPoint(), {.needRun = true});
}

bool FishPanicCreatureAction::NeedsNewGoal() {
    // A squared distance below 2 means the goal cell or one sharing a face with it; a diagonal
    // neighbour already gives 2.
    return Vector3i::SqrDistance(Creature().VoxelPosition(), Path.FinalPosition()) < 2 || IsStuck();
}

}  // namespace Vantor::Cubora
