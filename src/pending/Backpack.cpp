/*
 * Presents a backpack that lists no items: adding and removing leave it unchanged, and the recipe
 * check returns false.
 */
#include "player/Backpack.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

const std::vector<std::shared_ptr<Item>>& Backpack::GetItems() const {
    Pending("Backpack::GetItems");
    // Static because a reference is returned; a plain local would be destroyed before the caller
    // read it.
    static const std::vector<std::shared_ptr<Item>> none;
    return none;
}

void Backpack::AddItem(std::shared_ptr<Item>, int, bool, bool) {
    Pending("Backpack::AddItem");
}

void Backpack::RemoveItem(const Item&, int, bool, bool, bool) {
    Pending("Backpack::RemoveItem");
}

bool Backpack::ContainsAllRecipeIngredients(const std::vector<SortedItem>&, bool) const {
    Pending("Backpack::ContainsAllRecipeIngredients");
    return false;
}
void Backpack::RemoveItem(ItemId, uint8_t, int, bool) {
    Pending("Backpack::RemoveItem");
}

}  // namespace Vantor::Cubora
