/*
 * Three creature actions, for following an owner, following an item and breeding, share one shape:
 * Tick returns a value-initialised TickResult, and Reset clears nothing. As no progress is kept
 * between calls, each Tick answers the same as the last.
 */
#include "entities/ai/actions/FollowActions.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

CreatureAction::TickResult FollowOwnerCreatureAction::Tick() {
    Pending("FollowOwnerCreatureAction::Tick");
    return {};
}
void FollowOwnerCreatureAction::Reset() {
    Pending("FollowOwnerCreatureAction::Reset");
}
CreatureAction::TickResult FollowItemCreatureAction::Tick() {
    Pending("FollowItemCreatureAction::Tick");
    return {};
}
void FollowItemCreatureAction::Reset() {
    Pending("FollowItemCreatureAction::Reset");
}
CreatureAction::TickResult BreedingCreatureAction::Tick() {
    Pending("BreedingCreatureAction::Tick");
    return {};
}
void BreedingCreatureAction::Reset() {
    Pending("BreedingCreatureAction::Reset");
}

}  // namespace Vantor::Cubora
