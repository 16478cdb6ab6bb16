/*
 * Furnace creation ignores the NewEntity and yields an empty shared_ptr, which callers must check.
 */
#include "tileentities/FurnaceManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

std::shared_ptr<Furnace> FurnaceManager::Create(const NewEntity&) {
    Pending("FurnaceManager::Create");
    return {};
}

}  // namespace Vantor::Cubora
