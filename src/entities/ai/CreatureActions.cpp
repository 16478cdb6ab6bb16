/*
 * Takes an action of the wanted class from its pool and plays it on the brain, where it replaces
 * the active one. Most functions do so whatever the brain is doing; panic and the escape from
 * hazards look at the current action first and may leave it running.
 */
#include "entities/ai/CreatureActions.h"

#include "entities/ai/CreatureBrains.h"
#include "entities/ai/actions/ChaseActions.h"
#include "entities/ai/actions/FleeActions.h"
#include "entities/ai/actions/FollowActions.h"
#include "entities/ai/actions/RoamActions.h"
#include "entities/ai/actions/SimpleCreatureActions.h"

namespace Vantor::Cubora {

void CreatureActions::PlayIdle(CreatureBrains& brain) {
    CreatureAction::Get<IdleCreatureAction>().Play(brain, true);
}

void CreatureActions::PlayRoam(CreatureBrains& brain) {
    CreatureAction::Get<RoamCreatureAction>().Play(brain);
}

void CreatureActions::PlayRoamTameable(CreatureBrains& brain) {
    CreatureAction::Get<RoamTameableCreatureAction>().Play(brain);
}

void CreatureActions::PlayStartBreeding(CreatureBrains& brain, CreatureBrains& target, bool leading) {
    CreatureAction::Get<BreedingCreatureAction>().Play(brain, target, leading);
}

void CreatureActions::PlayFollowOwner(CreatureBrains& brain, LivingCreature& owner, int followDistance) {
    CreatureAction::Get<FollowOwnerCreatureAction>().Play(brain, owner, followDistance);
}

void CreatureActions::PlayPanic(CreatureBrains& brain, Engine::Vector3 dir) {
    if (!brain.Doing<GoFromHazardCreatureAction>()) CreatureAction::Get<PanicCreatureAction>().Play(brain, dir);
}

void CreatureActions::PlayGoFromHazard(CreatureBrains& brain, HazardKind hazardKind) {
    if (!brain.NeedGoFromHazard(hazardKind) || brain.Doing<ChaseAndAttackCreatureAction>()) return;
    const auto* escape = brain.Doing<GoFromHazardCreatureAction>();
    // Only a hazard of higher priority interrupts an escape. While it flees one of priority 2,
    // another of 2 changes nothing, but one of 3 starts a new escape.
    if (escape && brain.HazardPriority(escape->HazardKind()) >= brain.HazardPriority(hazardKind)) return;
    CreatureAction::Get<GoFromHazardCreatureAction>().Play(brain, hazardKind);
}

void CreatureActions::PlayDelegateAction(CreatureBrains& brain, std::function<CreatureAction::TickResult()> tick,
                                         std::function<void()> update) {
    // The action takes both functions over, so whatever they capture must stay valid for as long
    // as it may call them.
    CreatureAction::Get<DelegateCreatureAction>().Play(brain, std::move(tick), std::move(update));
}

}  // namespace Vantor::Cubora
