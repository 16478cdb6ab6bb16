/*
 * Item frame creation notes the call and returns a null shared pointer, whatever entity is given.
 */
#include "tileentities/ItemFrameManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

std::shared_ptr<ItemFrame> ItemFrameManager::Create(const NewEntity&) {
    Pending("ItemFrameManager::Create");
    return {};
}

}  // namespace Vantor::Cubora
