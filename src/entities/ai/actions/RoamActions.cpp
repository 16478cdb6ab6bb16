/*
 * Drives creatures that wander about: ticks decide when to pick a target or rest, and frame
 * updates steer the creature or play its idle animation. In the base action IdleTick counts down
 * to StartMove, which asks Path for a target, and MoveTick leads back to StartIdle on arrival;
 * _state tells which half runs. The skeleton and tameable kinds change only how a target is chosen
 * and followed. The action with an owner keeps its own state, timer and stuck window, and can end
 * itself with Break.
 */
#include "entities/ai/actions/RoamActions.h"

#include "common/Vector3Extension.h"
#include "entities/catalogue/monsters/Skeleton.h"
#include "frame/RandomManager.h"

namespace Vantor::Cubora {

namespace {

// Next leaves out its upper bound, so a long rest takes 50 to 99 ticks.
constexpr int MovesBeforeRest = 3, ShortestRest = 50, LongestRest = 100;
// Who gets less far than this in so many ticks is stuck.
constexpr int ProgressWindowTicks = 40;
constexpr float LeastProgress = 3;
// Squared, so arrival means within about 0.45 blocks.
constexpr float ArrivalSqrDistance = 0.2f;

}  // namespace

CreatureAction::TickResult RoamCreatureAction::Tick() {
    _state == State::Move ? MoveTick() : IdleTick();
    return TickResult::Yield;
}

void RoamCreatureAction::Update() {
    // When the path was corrected for a hazard, this frame neither steers nor animates.
    if (!CorrectPathAtHazard()) _state == State::Move ? MoveUpdate() : IdleUpdate();
}

void RoamCreatureAction::StartIdle(std::optional<int> moveCountOverride) {
    _state = State::Idle;
    _movesCount = moveCountOverride.value_or(_movesCount);
    _ticksToWait = WaitTime();
}

// Arrivals one and two wait a single tick, so the next IdleTick moves on. The third finds a count
// of 3, sets it back to 0 and draws a long rest.
int RoamCreatureAction::WaitTime() {
    if (_movesCount < MovesBeforeRest) return 1;
    _movesCount = 0;
    return GenerateIdleWaitTicks();
}

int RoamCreatureAction::GenerateIdleWaitTicks() const {
    return RandomManager::Next(ShortestRest, LongestRest);
}

void RoamCreatureAction::IdleTick() {
    if (--_ticksToWait <= 0) StartMove();
}

void RoamCreatureAction::IdleUpdate() {
    Creature().PlayAnimation(AnimantionType::Idle);
}

void RoamCreatureAction::StartMove() {
    _state = State::Move;
    Path.CreateNewRandomNearTarget(Creature());
}

// Ticks spent waiting for a path or in mid-air don't count towards being stuck. A stuck creature
// gets a new target at once, and that move isn't counted towards the rest.
void RoamCreatureAction::MoveTick() {
    if (Path.WaitingForPath() || IsInMidAir()) return;
    if (UpdateStuckState()) return StartMove();
    if (!IsTargetReached()) return;
    _movesCount++;
    StartIdle();
}

void RoamCreatureAction::MoveUpdate() {
    if (!Path.WaitingForPath()) Creature().MoveOnTarget(Path.FinalPosition(), {});
}

bool RoamCreatureAction::UpdateStuckState() {
    return _stuck.Update(Creature().VoxelPosition());
}

// With no wait left over, the first IdleTick after this starts a move.
void RoamCreatureAction::Reset() {
    _stuck.Reset();
    _state = State::Idle;
    _movesCount = _ticksToWait = 0;
}

std::string RoamCreatureAction::ToString() const {
    return CreatureAction::ToString() + (_state == State::Move ? " - Move" : " - Idle");
}

// --- Skeletons

void RoamSkeletonCreatureAction::StartMove() {
    RoamCreatureAction::StartMove();
    // A refused target costs a long rest, as the count passed in already meets WaitTime's limit.
    if (!dynamic_cast<Skeleton&>(Brains()).CheckPosition(Path.FinalPosition())) StartIdle(MovesBeforeRest);
}

void RoamSkeletonCreatureAction::MoveUpdate() {
    if (!Path.WaitingForPath()) Creature().MoveOnTarget(Path.FinalPosition(), {.needConfirm = true});
}

// --- Tameable creatures

void RoamTameableCreatureAction::StartMove() {
    _state = State::Move;
    Path.CreateValidTarget(Creature());
}

void RoamTameableCreatureAction::MoveUpdate() {
    Path.IsValid ? RoamCreatureAction::MoveUpdate() : Path.CreateValidTarget(Creature());
}

// --- About an owner

void RoamCreatureActionExt::Play(CreatureBrains& brain, LivingCreature* owner) {
    _owner = owner;
    // Kept apart from _owner, which can be empty later on: Tick must tell a lost owner from none
    // at all.
    _hasOwner = owner;
    _forceMoveTo = false;
    PlayOnCreature(brain);
}

void RoamCreatureActionExt::StartIdle() {
    _state = State::Idle;
    _ticksToWait = RandomManager::Next(ShortestRest, LongestRest);
}

CreatureAction::TickResult RoamCreatureActionExt::Tick() {
    if (_hasOwner && (!_owner || _owner->IsDead())) return TickResult::Break;
    if (Path.WaitingForPath()) return TickResult::Yield;
    if (!_forceMoveTo) {
        _forceMoveTo = Creature().ForceMoveTo(_forcePos, true);
        // False keeps the position and the answer just received; with true, FindPath would ask
        // ForceMoveTo again.
        if (_forceMoveTo) FindPath(false);
    }
    if (_state == State::Idle) {
        if (_ticksToWait-- <= 0) FindPath(true);
        return TickResult::Yield;
    }
    if (!Path.WaitingForPath() && IsStuck()) FindPath(true);
    // FindPath may just have asked for a new path, so waiting is tested again before the final
    // position is read.
    if (Path.WaitingForPath() ||
        SquareDistanceTo(Creature().Position(), Utils::ToV3(Path.FinalPosition())) > ArrivalSqrDistance)
        return TickResult::Yield;
    if (_forceMoveTo) return TickResult::Break;
    StartIdle();
    return TickResult::Yield;
}

void RoamCreatureActionExt::FindPath(bool check) {
    if (check) _forceMoveTo = Creature().ForceMoveTo(_forcePos, false);
    if (_forceMoveTo)
        Path.CreateNewPathAsync(Creature(), _forcePos);
    else
        Path.CreateNewRandomNearTarget(Creature(), _owner.Get());
    _state = State::Move;
}

// Call 1 notes the cell and call 41 compares: a creature less than 3 blocks from where it was 40
// calls earlier is stuck, even if it kept moving to and fro. Then a new window begins.
bool RoamCreatureActionExt::IsStuck() {
    if (_samePositionCount == 0) _windowStart = Creature().VoxelPosition();
    if (++_samePositionCount <= ProgressWindowTicks) return false;
    _samePositionCount = 0;
    return Vector3i::Distance(_windowStart, Creature().VoxelPosition()) < LeastProgress;
}

void RoamCreatureActionExt::Update() {
    if (Path.WaitingForPath()) return;
    if (_state == State::Idle)
        Creature().PlayAnimation(AnimantionType::Idle);
    else if (!CorrectPathAtHazard())
        Creature().MoveOnTarget(Path.GetFollowPoint(), {.needRun = _forceMoveTo});
}

}  // namespace Vantor::Cubora
