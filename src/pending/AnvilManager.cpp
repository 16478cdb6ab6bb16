/*
 * Passes its name to Pending and returns an empty pointer.
 */
#include "tileentities/AnvilManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

std::shared_ptr<Anvil> AnvilManager::Create(const NewEntity&) {
    Pending("AnvilManager::Create");
    return {};
}

}  // namespace Vantor::Cubora
