/*
 * Passes its name to Pending and returns an empty pointer.
 */
#include "tileentities/CampfireManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

std::shared_ptr<Campfire> CampfireManager::Create(const NewEntity&) {
    Pending("CampfireManager::Create");
    return {};
}

}  // namespace Vantor::Cubora
