/*
 * The constructor names itself to Pending and doesn't store the locator pointer it receives.
 */
#include "world/generation/GeneratorClientLocal.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

GeneratorClientLocal::GeneratorClientLocal(IServiceLocator*) {
    Pending("GeneratorClientLocal::GeneratorClientLocal");
}

}  // namespace Vantor::Cubora
