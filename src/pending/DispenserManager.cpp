/*
 * Passes its name to Pending and returns an empty pointer.
 */
#include "tileentities/DispenserManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

std::shared_ptr<Dispenser> DispenserManager::Create(const NewEntity&) {
    Pending("DispenserManager::Create");
    return {};
}

}  // namespace Vantor::Cubora
