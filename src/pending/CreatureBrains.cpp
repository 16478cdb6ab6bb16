/*
 * Ignores the service locator on construction and clears nothing; both calls go to Pending.
 */
#include "entities/ai/CreatureBrains.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

CreatureBrains::CreatureBrains(IServiceLocator*) {
    Pending("CreatureBrains::CreatureBrains");
}
void CreatureBrains::Clear() {
    Pending("CreatureBrains::Clear");
}

}  // namespace Vantor::Cubora
