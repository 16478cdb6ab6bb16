/*
 * Takes an arrow hit on a shield, calls Pending and leaves both creatures unchanged.
 */
#include "player/avatar/hands/ShieldController.h"
#include "pending/Pending.h"

namespace Vantor::Cubora {

void ShieldController::DeflectArrow(LivingCreature&, Vector3, float, DamageType, LivingCreature*) {
    Pending("ShieldController::DeflectArrow");
}

}  // namespace Vantor::Cubora
