/*
 * Passes its name to Pending and returns an empty pointer.
 */
#include "tileentities/DropperManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

std::shared_ptr<Dropper> DropperManager::Create(const NewEntity&) {
    Pending("DropperManager::Create");
    return {};
}

}  // namespace Vantor::Cubora
