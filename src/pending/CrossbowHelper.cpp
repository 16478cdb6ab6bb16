/*
 * Returns null for any item, so callers must check before firing.
 */
#include "entities/catalogue/CrossbowHelper.h"
#include "pending/Pending.h"

namespace Vantor::Cubora {

std::shared_ptr<Item> CrossbowHelper::GetProjectile(const Item&) {
    Pending("CrossbowHelper::GetProjectile");
    return nullptr;
}

}  // namespace Vantor::Cubora
