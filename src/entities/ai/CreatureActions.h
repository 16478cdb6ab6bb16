#pragma once

#include <functional>

#include "entities/ai/CreatureAction.h"
#include "entities/ai/HazardKind.h"

namespace Vantor::Cubora {

class ITameable;

// Starts the actions that most brains share. Main thread.
namespace CreatureActions {

void PlayIdle(CreatureBrains& brain);
void PlayRoam(CreatureBrains& brain);
// Keeps clear of hazards on the way.
void PlayRoamTameable(CreatureBrains& brain);
void PlayStartBreeding(CreatureBrains& brain, CreatureBrains& target, bool leading);
void PlayFollowOwner(CreatureBrains& brain, LivingCreature& owner, int followDistance);
// Not while it escapes a hazard.
void PlayPanic(CreatureBrains& brain, Engine::Vector3 dir);
// Not during a chase, nor while it escapes something as bad.
void PlayGoFromHazard(CreatureBrains& brain, HazardKind hazardKind);
// `update` may be empty.
void PlayDelegateAction(CreatureBrains& brain, std::function<CreatureAction::TickResult()> tick,
                        std::function<void()> update);

}  // namespace CreatureActions

}  // namespace Vantor::Cubora
