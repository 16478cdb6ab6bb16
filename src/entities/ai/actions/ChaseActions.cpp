/*
 * Makes a creature pursue a target and strike it when close. Play sets the target and Enter picks
 * the first state; from then on Tick decides, switching between Chase and Attack or ending the
 * action, while Update moves and turns the creature according to the state. Paths are computed
 * asynchronously, and until one is there the chase stands still. A creature whose brains don't
 * chase stays in Attack and gives up once the target is out of range.
 */
#include "entities/ai/actions/ChaseActions.h"

#include "common/Vector3Extension.h"
#include "entities/ai/CreatureBrains.h"
#include "entities/movement/MovementController.h"
#include "frame/services/IServiceLocator.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "player/INetworkPlayer.h"

namespace Vantor::Cubora {

void ChaseAndAttackCreatureAction::Play(CreatureBrains& brain, LivingCreature& target, int maxChaseDistance) {
    _target = &target;
    _maxChaseDistance = maxChaseDistance;
    // If this action is running already, it starts over with the new target.
    brain.ActiveAction() == this ? Enter() : PlayOnCreature(brain);
}

void ChaseAndAttackCreatureAction::Enter() {
    Path.Reset();
    // Enter can run again while the action is active, so the old subscription goes first, or the
    // target's removal would be reported twice.
    DropSubscriptions();
    if (_target->Id() == EntityId::Player)
        Brains().Container->Network()->PlayerManager()->OnPlayerRemoved.Add(
            this, &ChaseAndAttackCreatureAction::OnPlayerRemoved);
    Brains().WithChase() ? StartChase() : StartAttack();
}

void ChaseAndAttackCreatureAction::Reset() {
    DropSubscriptions();
    _target = nullptr;
    _state = State::Chase;
    _stuck.Reset();
    Path.Reset();
}

void ChaseAndAttackCreatureAction::OnPlayerRemoved(INetworkPlayer* player) {
    // Without the first test, an action with no target would match a player who has no creature.
    if (Target() && Target() == player->Creature()) Brains().ReleaseAction();
}

bool ChaseAndAttackCreatureAction::InChaseRange() const {
    // Compares squares, which spares the root: a limit of 16 means less than 256.
    return SquareDistanceTo(_target->Position(), Creature().Position()) < float(_maxChaseDistance * _maxChaseDistance);
}

bool ChaseAndAttackCreatureAction::IsInAttackRange() const {
    return Brains().IsInAttackRange(*_target) && Creature().CanReachTarget(*_target);
}

float ChaseAndAttackCreatureAction::GapBetween(const LivingCreature& fighter, const LivingCreature& target) {
    const float distance = Utils::ToV2(target.Position() - fighter.Position()).Length();
    // Measured on the ground plane between the boxes: centres 1.5 apart with extents of 0.4 and
    // 0.3 leave 0.8. Overlapping boxes give a negative gap.
    return distance - fighter.BoundBox().extents.x - target.BoundBox().extents.x;
}

bool ChaseAndAttackCreatureAction::TargetShifted() const {
    // Who stands at an edge is carried by another column than its own, which the route ends in.
    return !IsFinalColumn(_target->MovementController().GroundPtr().WorldPos()) &&
           !IsFinalColumn(_target->VoxelPosition());
}

void ChaseAndAttackCreatureAction::StartChase() {
    _state = State::Chase;
    Path.CreateNewPathAsync(Creature(), *_target, true);
}

void ChaseAndAttackCreatureAction::StartAttack() {
    _state = State::Attack;
    Creature().PlayAnimation(AnimantionType::Idle);
}

CreatureAction::TickResult ChaseAndAttackCreatureAction::Tick() {
    // The null test has to come first. A target beyond the chase range doesn't end the action
    // while the path still has points to follow.
    if (!_target || _target->IsDead() || !Brains().TargetInNativeEnvironment(*_target) ||
        (!Brains().WithChase() && !IsInAttackRange()) || (Path.NoNextPoint() && !InChaseRange()))
        return TickResult::Break;
    _state == State::Chase ? ChaseTick() : AttackTick();
    return TickResult::Yield;
}

void ChaseAndAttackCreatureAction::ChaseTick() {
    if (Path.WaitingForPath()) return;
    // Being stuck goes before everything else, and a target in range before a new route to it.
    if (_stuck.Update(Creature().VoxelPosition()))
        StartChase();
    else if (Brains().IsInAttackRange(*_target))
        StartAttack();
    else if (TargetShifted() && InChaseRange())
        StartChase();
    Brains().ChaseTick(*_target);
}

void ChaseAndAttackCreatureAction::AttackTick() {
    // AttackTick can end this action, so a handle is kept to find out before any member is touched
    // again.
    const Pooled<CreatureAction> self = this;
    Brains().AttackTick(*_target);
    // The brains may have turned to something else.
    if (!self || Brains().Attacking) return;
    if (IsInAttackRange()) {
        if (Brains().CanAttack(*_target)) Brains().AttackBegin(*_target);
    } else if (Brains().WithChase()) {
        // Without a chase nothing happens here; the next Tick ends the action.
        StartChase();
    }
}

void ChaseAndAttackCreatureAction::Update() {
    if (!_target) return;
    if (_state == State::Chase) return ChaseUpdate();
    Creature().LookAtTarget(_target->Position(), 1);
    // The creature has just turned to its target, so a step back leads away from it.
    if (GapBetween(Creature(), *_target) < ElbowRoom) return Creature().Move({0, -1}, false);
    Creature().PlayAnimation(AnimantionType::Idle);
}

void ChaseAndAttackCreatureAction::ChaseUpdate() {
    if (!Path.WaitingForPath()) MoveAroundOthers(Utils::ToV3(Path.GetFollowPoint()), true);
}

std::string ChaseAndAttackCreatureAction::ToString() const {
    return CreatureAction::ToString() + (_state == State::Chase ? " - Chase" : " - Attack");
}

}  // namespace Vantor::Cubora
