/*
 * Both lookups return null after noting the call: GetItem as a pointer to const, GetItemClone as
 * one through which the item could be modified.
 */
#include "items/ItemSet.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

std::shared_ptr<const Item> ItemSet::GetItem(ItemId, uint8_t, int, EnchantmentType, int) {
    Pending("ItemSet::GetItem");
    return nullptr;
}

std::shared_ptr<Item> ItemSet::GetItemClone(ItemId, uint8_t, int, int, EnchantmentType, int, int) {
    Pending("ItemSet::GetItemClone");
    return nullptr;
}

}  // namespace Vantor::Cubora
