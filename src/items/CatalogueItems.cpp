/*
 * Gives access to the catalogue in ItemSet and compares materials for the shop's order.
 * GetItemMaterial yields the values that CompareWith can rank.
 */
#include "items/CatalogueItems.h"

#include "items/Item.h"
#include "items/ItemSet.h"

namespace Vantor::Cubora {

namespace {

// -1 for what goes first, the same for all that go last.
int ShopRank(ItemMaterial material) {
    switch (material) {
        case ItemMaterial::None:
        case ItemMaterial::Bow: return -1;
        case ItemMaterial::Wooden: return 0;
        case ItemMaterial::Leather: return 1;
        case ItemMaterial::Stone: return 2;
        case ItemMaterial::Iron: return 3;
        case ItemMaterial::Golden: return 4;
        case ItemMaterial::Dimond: return 5;
        default: return 6;
    }
}

}  // namespace

std::shared_ptr<const Item> Utils::GetItem(ItemId itemId, uint8_t decorId) {
    return ItemSet::GetItem(itemId, decorId);
}

std::shared_ptr<const Item> Utils::GetItem(ItemId itemId, PotionType potionType) {
    return GetItem(itemId, static_cast<uint8_t>(potionType));
}

std::shared_ptr<Item> Utils::GetItemClone(ItemId itemId, int decorId, int count, int potionLvl) {
    // The cast keeps the low eight bits, so a decorId of 257 asks for decor 1.
    return ItemSet::GetItemClone(itemId, static_cast<uint8_t>(decorId), count, potionLvl);
}

ItemMaterial Utils::GetItemMaterial(const Item& item) {
    const ItemProperties& properties = item.ItemProperties;
    if (properties.Armor.ArmorType != ArmorType::None) return properties.Armor.ItemMaterial;
    if (properties.Weapon.WeaponType != WeaponType::None) return properties.Weapon.ItemMaterial;
    if (properties.Tool.ToolType != ToolType::None) return properties.Tool.ItemMaterial;
    // CompareWith puts None first, so an item that is neither armour, weapon nor tool comes before
    // the others.
    return ItemMaterial::None;
}

bool Utils::CompareWith(ItemMaterial a, ItemMaterial b) {
    const int rank = ShopRank(a);
    // Iron (3) stands before Golden (4), but not the other way round. Rank −1 is before
    // everything, itself included, so this can't serve as a comparator for std::sort. From Dimond
    // (5) on the result is false, even against rank 6.
    return rank < 0 || (rank < ShopRank(ItemMaterial::Dimond) && rank < ShopRank(b));
}

}  // namespace Vantor::Cubora
