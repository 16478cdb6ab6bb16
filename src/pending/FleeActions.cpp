/*
 * Two creature actions, panic and leaving a hazard, name their Tick and Reset calls to Pending.
 * Neither remembers a goal, so ticking before SetFirstGoal gives the same result as ticking after
 * it.
 */
#include "entities/ai/actions/FleeActions.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

CreatureAction::TickResult PanicCreatureAction::Tick() {
    Pending("PanicCreatureAction::Tick");
    // Value-initialises the result; if TickResult is an enum, this is its zero value, whichever
    // enumerator that is.
    return {};
}
void PanicCreatureAction::Reset() {
    Pending("PanicCreatureAction::Reset");
}
CreatureAction::TickResult GoFromHazardCreatureAction::Tick() {
    Pending("GoFromHazardCreatureAction::Tick");
    return {};
}
void GoFromHazardCreatureAction::Reset() {
    Pending("GoFromHazardCreatureAction::Reset");
}
void PanicCreatureAction::SetFirstGoal(CreatureBrains&, Engine::Vector3) {
    Pending("PanicCreatureAction::SetFirstGoal");
}

}  // namespace Vantor::Cubora
