/*
 * Passes its name to Pending and returns an empty pointer.
 */
#include "tileentities/CauldronManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

std::shared_ptr<Cauldron> CauldronManager::Create(const NewEntity&) {
    Pending("CauldronManager::Create");
    return {};
}

}  // namespace Vantor::Cubora
