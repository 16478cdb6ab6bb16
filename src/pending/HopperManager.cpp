/*
 * Hopper creation returns an empty shared_ptr, so test it before use.
 */
#include "tileentities/HopperManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

std::shared_ptr<Hopper> HopperManager::Create(const NewEntity&) {
    Pending("HopperManager::Create");
    return {};
}

}  // namespace Vantor::Cubora
