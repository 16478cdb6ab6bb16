/*
 * Looks up shared item templates by kind, variant and level, and copies them into stacks that
 * callers may change. GetItem picks one of four finders: furniture comes from the world's manager,
 * while potions, books and other kinds come from one ItemCatalogue, built by the first call that
 * needs it. GetItemClone goes through GetItem, then sets the limit and count on its own copy. The
 * list getters refer into the catalogue, to a furniture manager's list or to static lists of empty
 * slots. The property builders at the end touch no template.
 */
#include "items/ItemSet.h"

#include <fmt/format.h>

#include <algorithm>

#include "crafting/CraftManager.h"
#include "entities/SpawnEgg.h"
#include "frame/DebugVantor.h"
#include "frame/services/IServiceLocator.h"
#include "furniture/FurnitureManager.h"
#include "items/Item.h"
#include "items/ItemCatalogue.h"
#include "network/webapi/ShopItem.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

namespace {

using enum ItemId;

constexpr size_t ToolSlots = 1600, BuildingSlots = 1200;

// The first call builds the catalogue, and C++ makes other threads wait until that is done. Its
// constructor must not come back here through an ItemSet lookup, as re-entering the initialisation
// of a local static is undefined.
const ItemCatalogue& Catalogue() {
    // Never destroyed: threads that outlive main may still ask.
    static const ItemCatalogue& catalogue = *new ItemCatalogue;
    return catalogue;
}

// Makes one list per Count, filled with null pointers: a Count of 1200 gives 1200 entries without
// an item, so whoever walks such a list must expect null.
template <size_t Count>
const ItemSet::Templates& EmptySlots() {
    static const ItemSet::Templates slots(Count);
    return slots;
}

// The member pointer says which of the locator's furniture managers to ask. Without a locator or
// that service, the static empty list gives the caller something to refer to.
const ItemSet::Templates& FurnitureOf(ServicePtr<FurnitureManager> (IServiceLocator::*service)() const) {
    const IServiceLocator* locator = IServiceLocator::Instance();
    const FurnitureManager* manager = locator ? (locator->*service)() : nullptr;
    return manager ? manager->FurnitureItems() : EmptySlots<0>();
}

// Items that are looked up as another.
ItemId AliasOf(ItemId itemId, uint8_t decorId) {
    // Swaps the kind and leaves decorId alone, so the lookup goes on with the old variant number
    // under the new kind. A Piston_Head with decorId 1 becomes Sticky_Piston, with another value
    // Piston.
    switch (itemId) {
        case Farmland: return Dirt;
        case Shrub: return decorId == 0 ? Dead_Bush : Shrub;
        case Piston_Head:
        case Piston_Extension: return decorId == 1 ? Sticky_Piston : Piston;
        case Flowing_Lava: return Lava_Bucket;
        case Crops: return Seeds;
        case Standing_Sign:
        case Wall_Sign: return Sign_item;
        case Redstone_Torch_inactive: return Redstone_Torch_active;
        case Redstone_Repeater_active: return Redstone_Repeater_inactive;
        case Active_Redstone_Lamp: return Inactive_Redstone_Lamp;
        case Pumpkin_Stem: return Pumpkin_Seeds;
        case Melon_Stem: return Melon_Seeds;
        case Carrot_Block: return Carrot_Item;
        case Potato_Block: return Potato_Item;
        case Beetroot_Block: return Beetroot_Seeds;
        default: return itemId;
    }
}

// Kinds that there are, but that nobody can have.
bool IsWithoutItem(ItemId itemId) {
    // Being listed here just keeps the miss out of the log. FindKind asks after both maps have
    // failed, and its answer is null either way.
    constexpr ItemId Ids[] = {Void,        Chain_Helmet, Chain_Chestplate,   Chain_Leggings,
                              Chain_Boots, Blaze_Rod,    Prismarine_Crystals};
    return std::find(std::begin(Ids), std::end(Ids), itemId) != std::end(Ids);
}

// Variants that are no one's: asking for them is a mistake that goes to the log.
bool IsUnknownVariant(ItemId itemId, uint8_t decorId) {
    // Asked before the families, whose at() would throw for a missing variant: quartz with decorId
    // 3 ends as a logged null, while 0 to 2 go on to the lookup.
    switch (itemId) {
        case Block_of_Quartz: return decorId > 2;
        case Spawn_Egg: return !SpawnEgg::IsDecorAllowed(decorId);
        default: return false;
    }
}

ItemSet::Template NotFound(ItemId itemId, uint8_t decorId) {
    DebugVantor::LogError(fmt::format("Cant find item with id - {0} and decorId - {1}", ToString(itemId), decorId));
    return nullptr;
}

// Asks the FurnitureManager service alone, not the shared or the editors' one.
ItemSet::Template FindFurniture(uint8_t decorId) {
    const IServiceLocator* locator = IServiceLocator::Instance();
    const FurnitureManager* manager = locator ? locator->FurnitureManager() : nullptr;
    return manager ? manager->FindItem(decorId) : nullptr;
}

// Plain potions come first and ignore the level. For the others at() rejects a level that the
// entry lacks, and a negative one too, since the cast to size_t makes it a huge index. Potion and
// Splash_Potion with the same decorId are separate keys.
ItemSet::Template FindPotion(ItemId itemId, uint8_t decorId, int level) {
    const ItemCatalogue& catalogue = Catalogue();
    if (auto plain = catalogue.PlainPotions.find({itemId, decorId}); plain != catalogue.PlainPotions.end())
        return plain->second;
    auto levels = catalogue.Potions.find({itemId, decorId});
    return levels == catalogue.Potions.end() ? NotFound(itemId, decorId)
                                             : levels->second.at(static_cast<size_t>(level));
}

ItemSet::Template FindBook(EnchantmentType type, int level) {
    const ItemSet::Templates& books = Catalogue().Books.at(type);
    // Levels count from 1, the vector from 0. Levels out of range are pulled in, not refused as
    // for potions: with five books, level 0 gives index 0 and level 9 gives index 4.
    return books[static_cast<size_t>(std::clamp(level, 1, static_cast<int>(books.size())) - 1)];
}

// Tries singles before families. A single ignores decorId; a family looks it up and throws when it
// has no such variant. The alias serves these two lookups, whereas the checks and the log line use
// the id that was asked for.
ItemSet::Template FindKind(ItemId itemId, uint8_t decorId) {
    if (IsUnknownVariant(itemId, decorId)) return NotFound(itemId, decorId);
    const ItemCatalogue& catalogue = Catalogue();
    ItemId kind = AliasOf(itemId, decorId);
    if (auto single = catalogue.Singles.find(kind); single != catalogue.Singles.end()) return single->second;
    if (auto family = catalogue.Families.find(kind); family != catalogue.Families.end())
        return family->second.at(decorId);
    return IsWithoutItem(itemId) ? nullptr : NotFound(itemId, decorId);
}

}  // namespace

void ItemSet::Build() {
    Catalogue();
    CraftManager::Instance();
}

// An Arrow with decorId 0 is the ordinary one and goes to FindKind, as does an Enchanted_Book
// without a type. The potion and enchantment arguments are ignored for kinds that don't use them.
ItemSet::Template ItemSet::GetItem(ItemId itemId, uint8_t decorId, int potionLvl, EnchantmentType enchantmentType,
                                   int enchantmentLvl) {
    if (itemId == Furniture) return FindFurniture(decorId);
    if (itemId == Potion || itemId == Splash_Potion || (itemId == Arrow && decorId != 0))
        return FindPotion(itemId, decorId, potionLvl);
    if (itemId == Enchanted_Book && enchantmentType != EnchantmentType::None)
        return FindBook(enchantmentType, enchantmentLvl);
    return FindKind(itemId, decorId);
}

std::shared_ptr<Item> ItemSet::GetItemClone(ItemId itemId, uint8_t decorId, int count, int potionLvl,
                                            EnchantmentType enchantmentType, int enchantmentLvl, int maxStackCount) {
    // GetItem throws for a variant or level that its kind lacks. Here that becomes a logged null,
    // so callers have one kind of failure to check for.
    try {
        Template found = GetItem(itemId, decorId, potionLvl, enchantmentType, enchantmentLvl);
        if (!found) return nullptr;
        std::shared_ptr<Item> item = found->Clone();
        // The limit has to be set first, as the clamp below reads it. With a limit of 16, a count
        // of 100 gives 16 and a count of 0 gives 1; -1 skips the clamp.
        if (maxStackCount > 0) item->MaxStackCount = maxStackCount;
        if (count != -1) item->SetStackCount(std::clamp(count, 1, item->MaxStackCount));
        return item;
    } catch (const std::exception&) {
        DebugVantor::LogException();
        return nullptr;
    }
}

// Passes no enchantment and no stack limit, so the limit stays the template's.
std::shared_ptr<Item> ItemSet::GetItemClone(const ShopItem& shopItem) {
    return GetItemClone(shopItem.ItemId, shopItem.DecorId, shopItem.Count, shopItem.PotionLvl);
}

std::shared_ptr<Item> ItemSet::GetXpOrbItem(int exp) {
    std::shared_ptr<Item> orb = GetItemClone(XpOrb, 0);
    orb->ExperienceCount = exp;
    return orb;
}

// This getter and the six after it refer straight into the catalogue. It is never destroyed, so
// the references stay valid.
const ItemSet::Templates& ItemSet::GetAllItems() {
    return Catalogue().All;
}
const ItemSet::Templates& ItemSet::GetFoodItems() {
    return Catalogue().Food;
}
const ItemSet::Templates& ItemSet::GetEquipmentItems() {
    return Catalogue().Equipment;
}
const ItemSet::Templates& ItemSet::GetDecorationItems() {
    return Catalogue().Decoration;
}
const ItemSet::Templates& ItemSet::GetBlocksItems() {
    return Catalogue().Blocks;
}
const ItemSet::Templates& ItemSet::GetOtherItems() {
    return Catalogue().Other;
}
const ItemSet::Templates& ItemSet::GetMechanismsItems() {
    return Catalogue().Mechanisms;
}

const ItemSet::Templates& ItemSet::GetNormalItems() {
    return EmptySlots<0>();
}
const ItemSet::Templates& ItemSet::GetDecorativeItems() {
    return EmptySlots<0>();
}
const ItemSet::Templates& ItemSet::GetToolItems() {
    return EmptySlots<ToolSlots>();
}
const ItemSet::Templates& ItemSet::GetBuildingItems() {
    return EmptySlots<BuildingSlots>();
}

const ItemSet::Templates& ItemSet::GetFurnitureItems() {
    return FurnitureOf(&IServiceLocator::FurnitureManager);
}
const ItemSet::Templates& ItemSet::GetSharedFurnitureItems() {
    return FurnitureOf(&IServiceLocator::SharedFurnitureManager);
}
const ItemSet::Templates& ItemSet::GetEditorsFurnitureItems() {
    return FurnitureOf(&IServiceLocator::EditorsFurnitureManager);
}

// ToolProperties takes the maximum damage before the damage, the reverse of this signature and of
// WeaponProperties. Both are floats, so a swap would compile unnoticed.
ItemProperties ItemSet::GetTool(ToolType type, ItemMaterial itemMaterial, float damage, float maxDamage, int durability,
                                int maxDurability) {
    return ToolProperties(type, itemMaterial, maxDamage, damage, static_cast<float>(durability),
                          static_cast<float>(maxDurability));
}

// WeaponProperties wants durability before damage, and the type and material last.
ItemProperties ItemSet::GetWeapon(WeaponType weaponType, ItemMaterial itemMaterial, float damage, float maxDamage,
                                  int durability, int maxDurability) {
    return WeaponProperties(static_cast<float>(durability), static_cast<float>(maxDurability), damage, maxDamage,
                            weaponType, itemMaterial);
}

ItemProperties ItemSet::GetArmor(ArmorType armorType, ItemMaterial itemMaterial, int durability, int maxDurability,
                                 int defense) {
    return ArmorProperties(static_cast<float>(durability), static_cast<float>(maxDurability), defense, armorType,
                           itemMaterial);
}

ItemProperties ItemSet::GetFood(int foodPoints, float saturationPoints, bool ignoreHungerLevel) {
    return FoodProperties{foodPoints, saturationPoints, ignoreHungerLevel};
}

}  // namespace Vantor::Cubora
