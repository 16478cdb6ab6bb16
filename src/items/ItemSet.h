#pragma once

#include <memory>
#include <vector>

#include "shared/types/ArmorType.h"
#include "shared/types/EnchantmentType.h"
#include "shared/types/ItemId.h"
#include "shared/types/ItemMaterial.h"
#include "shared/types/ToolType.h"
#include "shared/types/WeaponType.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Item;
class ItemProperties;
struct ShopItem;

// The catalogue: one shared template for every kind and variant of item. Once built it is only read, on any thread.
// Change copies, never templates.
class ItemSet {
public:
    using Template = std::shared_ptr<const Item>;
    using Templates = std::vector<Template>;

    // How many variants there are.
    static constexpr int WoodCount = 6, StoneCount = 7, DirtCount = 3, Wooden_PlanksCount = 6, SaplingCount = 6,
                         SandCount = 2, LeavesCount = 6, SandstoneCount = 3, ShrubCount = 3, WoolCount = 16,
                         FlowerCount = 9, Stone_SlabCount = 16, Oak_FenceCount = 6, PumpkinCount = 2,
                         Stone_BricksCount = 4, Cobblestone_WallCount = 2, Wood_SlabCount = 6, Stained_ClayCount = 16,
                         CarpetCount = 16, SunflowerCount = 6, CoalCount = 2, DyeCount = 16, RocketCount = 51,
                         SpawnEggCount = 30, GlassCount = 17, Glass_PaneCount = 17, BedCount = 1;
    // The lowest potion decor that has an effect.
    static constexpr int MINIMAL_POTION_DECOR_FOR_USE = 5;

    // Makes the templates, then the recipes, which ask for them. The game does so as it starts; whoever comes earlier
    // gets what it asks for built on the spot.
    static void Build();

    // Null, with a line in the log, for an unknown kind. Throws for a variant or level that its kind hasn't.
    static Template GetItem(ItemId itemId, uint8_t decorId, int potionLvl = 0,
                            EnchantmentType enchantmentType = EnchantmentType::None, int enchantmentLvl = 0);
    // A new stack of `count` items, at least 1 and no more than fit; -1 takes the template's count. Null where there is
    // no template.
    static std::shared_ptr<Item> GetItemClone(ItemId itemId, uint8_t decorId, int count = -1, int potionLvl = 0,
                                              EnchantmentType enchantmentType = EnchantmentType::None,
                                              int enchantmentLvl = 0, int maxStackCount = -1);
    static std::shared_ptr<Item> GetItemClone(const ShopItem& shopItem);
    static std::shared_ptr<Item> GetXpOrbItem(int exp);

    // Every template in the order of the table, also those that no list shows and no lookup finds.
    static const Templates& GetAllItems();  // spare

    // The lists of the creative inventory, in their order.
    static const Templates& GetFoodItems();
    static const Templates& GetEquipmentItems();
    static const Templates& GetDecorationItems();
    static const Templates& GetBlocksItems();
    static const Templates& GetOtherItems();
    static const Templates& GetMechanismsItems();
    // Those of its former tabs, which nothing is sorted into: two empty lists, and two of empty slots.
    static const Templates& GetNormalItems();
    static const Templates& GetDecorativeItems();
    static const Templates& GetToolItems();      // spare
    static const Templates& GetBuildingItems();  // spare

    // The player's own pieces of furniture, those of shared worlds, and those that come with the game. The lists are
    // their managers' and go with the world; outside of one they are empty.
    static const Templates& GetFurnitureItems();
    static const Templates& GetSharedFurnitureItems();
    static const Templates& GetEditorsFurnitureItems();  // spare

    // Properties with one record.
    static ItemProperties GetTool(ToolType type, ItemMaterial itemMaterial, float damage, float maxDamage,
                                  int durability, int maxDurability);
    static ItemProperties GetWeapon(WeaponType weaponType, ItemMaterial itemMaterial, float damage, float maxDamage,
                                    int durability, int maxDurability);
    static ItemProperties GetArmor(ArmorType armorType, ItemMaterial itemMaterial, int durability, int maxDurability,
                                   int defense);
    static ItemProperties GetFood(int foodPoints, float saturationPoints, bool ignoreHungerLevel);
};

}  // namespace Vantor::Cubora
