/*
 * Passes its name to Pending and returns an empty pointer.
 */
#include "tileentities/ChestManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

std::shared_ptr<Chest> ChestManager::Create(const NewEntity&) {
    Pending("ChestManager::Create");
    return {};
}

}  // namespace Vantor::Cubora
