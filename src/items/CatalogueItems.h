#pragma once
#include <memory>

#include "shared/types/ItemId.h"
#include "shared/types/ItemMaterial.h"
#include "shared/types/PotionType.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Item;

// Items of the catalogue; null for what it lacks.
namespace Utils {

// The catalogue's own.
std::shared_ptr<const Item> GetItem(ItemId itemId, uint8_t decorId);
std::shared_ptr<const Item> GetItem(ItemId itemId, PotionType potionType);  // spare
// A count of −1 keeps the catalogue's.
std::shared_ptr<Item> GetItemClone(ItemId itemId, int decorId, int count = -1, int potionLvl = 0);
// Of armour before weapons before tools.
ItemMaterial GetItemMaterial(const Item& item);
// Whether `a` stands before `b` in the shop. Not an order: some stand before themselves.
bool CompareWith(ItemMaterial a, ItemMaterial b);

}  // namespace Utils

}  // namespace Vantor::Cubora
