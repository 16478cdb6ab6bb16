/*
 * Ticks without chasing or attacking, returning a value-initialised TickResult each time; Reset
 * has no state to restore here.
 */
#include "entities/ai/actions/ChaseActions.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

CreatureAction::TickResult ChaseAndAttackCreatureAction::Tick() {
    Pending("ChaseAndAttackCreatureAction::Tick");
    return {};
}
void ChaseAndAttackCreatureAction::Reset() {
    Pending("ChaseAndAttackCreatureAction::Reset");
}

}  // namespace Vantor::Cubora
