/*
 * The constructor names itself to Pending; the locator may be null, as it isn't used.
 */
#include "world/generation/GeneratorWholeWorld.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

GeneratorWholeWorld::GeneratorWholeWorld(IServiceLocator*) {
    Pending("GeneratorWholeWorld::GeneratorWholeWorld");
}

}  // namespace Vantor::Cubora
