#include "entities/ai/IDropManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void IDropManager::RegisterExistingItem(std::shared_ptr<DropableItem>, bool) {
    Pending("IDropManager::RegisterExistingItem");
}

}  // namespace Vantor::Cubora
