/*
 * Removing a lead line only notes the call and leaves the creature unchanged.
 */
#include "entities/LivingCreature.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void LivingCreature::RemoveLeadLine(bool) {
    Pending("LivingCreature::RemoveLeadLine");
}

}  // namespace Vantor::Cubora
