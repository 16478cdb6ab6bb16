/*
 * Passes its name to Pending and returns an empty pointer.
 */
#include "tileentities/BrewingStandManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

std::shared_ptr<BrewingStand> BrewingStandManager::Create(const NewEntity&) {
    Pending("BrewingStandManager::Create");
    return {};
}

}  // namespace Vantor::Cubora
