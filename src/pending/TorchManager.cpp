/*
 * Creates torches as null shared pointers, whatever the NewEntity argument holds.
 */
#include "tileentities/TorchManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

std::shared_ptr<Torch> TorchManager::Create(const NewEntity&) {
    Pending("TorchManager::Create");
    return {};
}

}  // namespace Vantor::Cubora
