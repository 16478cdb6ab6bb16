#include "world/generation/GeneratorClientRemote.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

GeneratorClientRemote::GeneratorClientRemote(IServiceLocator*) {
    Pending("GeneratorClientRemote::GeneratorClientRemote");
}

}  // namespace Vantor::Cubora
