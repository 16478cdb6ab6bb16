/*
 * Destroying the piston head only notes the call; no block changes.
 */
#include "redstone/PistonEngine.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void PistonEngine::DestroyHead() {
    Pending("PistonEngine::DestroyHead");
}

}  // namespace Vantor::Cubora
