/*
 * Ignores the locator and both positions, then calls Pending.
 */
#include "tileentities/Bed.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

Bed::Bed(IServiceLocator&, Vector3i, Vector3i) {
    Pending("Bed::Bed");
}

}  // namespace Vantor::Cubora
