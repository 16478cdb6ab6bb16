/*
 * Releases nothing from the pool; it just calls Pending.
 */
#include "entities/ai/CreatureAction.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void CreatureAction::ClearPool() {
    Pending("CreatureAction::ClearPool");
}

}  // namespace Vantor::Cubora
