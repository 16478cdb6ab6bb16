/*
 * Runs a creature's roam action with no effect of its own: Tick returns a default TickResult and
 * Reset changes nothing here.
 */
#include "entities/ai/actions/RoamActions.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

CreatureAction::TickResult RoamCreatureAction::Tick() {
    Pending("RoamCreatureAction::Tick");
    return {};
}
void RoamCreatureAction::Reset() {
    Pending("RoamCreatureAction::Reset");
}

}  // namespace Vantor::Cubora
