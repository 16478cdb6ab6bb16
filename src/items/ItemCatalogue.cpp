/*
 * Builds the template of each item that the game knows, once, when the catalogue is constructed.
 * Tables of rows describe most kinds, and Row::Make turns a row and a decor into an item; gear
 * comes from the recipe books, and potions and books are made in loops over their types and
 * levels. Each template passes through Keep, which puts it into All and, where one is given, into
 * a list such as Equipment or Blocks. Maps by kind, decor or type then serve lookups. The order of
 * the calls and of the rows is the order in the lists.
 */
#include "items/ItemCatalogue.h"

#include <array>

#include "crafting/RecipeBooks.h"
#include "entities/SpawnEgg.h"
#include "items/Item.h"

namespace Vantor::Cubora {

// One kind, with all variants that have the same values.
struct ItemCatalogue::Row {
    // The end is not among them.
    struct Range {
        // {0, 3} stands for the decors 0, 1 and 2. An End of 0 marks a kind without variants, so a
        // range has to end at 1 or more.
        int First = 0, End = 0;
    };

    // One id may have several rows, as SlopeSpecial does, if their decors don't overlap.
    ItemId Id;
    // Empty for a kind without variants.
    Range Decors = {};
    // Off unless a row says otherwise, so a placeable kind has to set it.
    bool IsBlock = false;
    int MaxStack = 64;
    int Experience = 0;
    int BurningTime = 0;
    // The defaults of Item's constructor too. Flat or thin kinds set less, such as 9 for slabs and
    // 1 for carpets.
    uint8_t Height = 15, Width = 15;
    ItemContainerType Group = ItemContainerType::None;
    // Read only when Properties is null; a row that sets both loses its food values.
    FoodProperties Food = {};
    // A function and not a value, so that the tables can be constexpr and each item gets
    // properties made for it.
    ItemProperties (*Properties)() = nullptr;
    // Which variants stand in the list; all without it.
    bool (*IsListed)(uint8_t decor) = nullptr;

    // The result isn't const, so AddPotions and AddBooks can still fill in their part before Keep
    // takes it.
    std::shared_ptr<Item> Make(uint8_t decor = 0) const {
        // A row with neither function nor food passes through GetFood as well, with an empty
        // FoodProperties.
        ItemProperties properties =
            Properties ? Properties()
                       : ItemSet::GetFood(Food.FoodPoints, Food.SaturationPoints, Food.IgnoreHungerLevel);
        // A template is a stack of one. The empty text is the player's name for it.
        return std::make_shared<Item>(1, Id, decor, IsBlock, properties, BurningTime, MaxStack, Experience, Height,
                                      Width, "", Group);
    }
};

namespace {

using enum ItemId;
using Group = ItemContainerType;
using Material = ItemMaterial;
using Row = ItemCatalogue::Row;

// The numbers are template arguments because Row::Properties is a plain function pointer, which
// can't carry values of its own. Each set of values makes a separate function.
template <ToolType Type, Material Of, int Durability>
ItemProperties ToolOf() {
    return ItemSet::GetTool(Type, Of, 1, 1, Durability, Durability);
}
// Damage and durability each go in twice, as GetWeapon takes two values for both. The trident's
// row, with 9 and 251, passes 9, 9, 251, 251.
template <WeaponType Type, Material Of, int Damage, int Durability>
ItemProperties WeaponOf() {
    return ItemSet::GetWeapon(Type, Of, Damage, Damage, Durability, Durability);
}
// Made of Iron, though EnchantSet gives a shield its own enchantability before it looks at the
// material.
ItemProperties ShieldArmor() {
    return ItemSet::GetArmor(ArmorType::Shield, Material::Iron, 300, 300, 0);
}

// Decors 1 and 2 are still made and can be looked up; they just don't show in the list.
bool IsUnloaded(uint8_t crossbow) {
    return crossbow == 0;
}
// The third is wooden; from 8 on the same ones come again.
bool IsOfferedStoneSlab(uint8_t slab) {
    // Of the first eight this lists seven: 0, 1 and 3 to 7.
    return slab < 8 && slab != 2;
}

// clang-format off
constexpr Row FoodRows[] = {
    {.Id = Milk_Bucket, .MaxStack = 1},
    {.Id = Apple, .Food = {4, 2.4f}},
    {.Id = Golden_Apple, .Food = {4, 9.6f, true}},
    {.Id = Potato_Item, .Group = Group::Vegetables, .Food = {1, 0.6f}},
    {.Id = Baked_Potato, .Group = Group::Vegetables, .Food = {5, 6}},
    {.Id = Poisonous_Potato, .Group = Group::Vegetables, .Food = {2, 1.2f}},
    {.Id = Carrot_Item, .Group = Group::Vegetables, .Food = {3, 3.6f}},
    {.Id = Golden_Carrot, .Group = Group::Vegetables, .Food = {6, 14.4f}},
    {.Id = Beetroot_item, .Group = Group::Vegetables, .Food = {1, 1.2f}},
    {.Id = Melon, .Food = {2, 1.2f}},
    {.Id = Glistering_Melon},
    {.Id = Bread, .Food = {5, 6}},
    {.Id = Pumpkin_Pie, .Food = {8, 4.8f}},
    {.Id = Cake_Block, .IsBlock = true},
    {.Id = Cookie, .Food = {2, 0.4f}},
    {.Id = Rotten_Flesh, .Group = Group::Meat, .Food = {4, 0.8f}},
    {.Id = Raw_Porkchop, .Group = Group::Meat, .Food = {3, 1.8f}},
    {.Id = Cooked_Porkchop, .Group = Group::Meat, .Food = {8, 12.8f}},
    {.Id = Raw_Beef, .Group = Group::Meat, .Food = {3, 1.8f}},
    {.Id = Steak, .Group = Group::Meat, .Food = {8, 12.8f}},
    {.Id = Raw_Chicken, .Group = Group::Meat, .Food = {2, 1.2f}},
    {.Id = Cooked_Chicken, .Group = Group::Meat, .Food = {6, 7.2f}},
    {.Id = Raw_Bear, .Group = Group::Meat, .Food = {2, 1.2f}},
    {.Id = Raw_Lion, .Group = Group::Meat, .Food = {3, 1.8f}},
    {.Id = Cooked_Bear, .Group = Group::Meat, .Food = {8, 12.8f}},
    {.Id = Cooked_Lion, .Group = Group::Meat, .Food = {6, 7.2f}},
    {.Id = Raw_Rabbit, .Group = Group::Meat, .Food = {3, 1.8f}},
    {.Id = Cooked_Rabbit, .Group = Group::Meat, .Food = {5, 6}},
    {.Id = Raw_Fish, .Group = Group::Fish, .Food = {2, 0.4f}},
    {.Id = Cooked_Fish, .Group = Group::Fish, .Food = {5, 6}},
    {.Id = Raw_Salmon, .Group = Group::Fish, .Food = {2, 0.4f}},
    {.Id = Cooked_Salmon, .Group = Group::Fish, .Food = {6, 9.6f}},
    {.Id = Clownfish, .Group = Group::Fish, .Food = {1, 0.2f}},
    {.Id = Pufferfish, .Group = Group::Fish, .Food = {1, 0.2f}},
    {.Id = Mushroom_Stew, .Food = {6, 7.2f}},
    {.Id = Rabbit_Stew, .Food = {10, 12}},
    {.Id = Beetroot_Soup, .Food = {6, 7.2f}},
    {.Id = Spider_Eye, .Food = {2, 3.2f}},
    {.Id = Fermented_Spider_Eye},
    {.Id = Sugar},
};

// The list Equipment starts with these; AddGear, the bottle, the potions and the books follow in
// the constructor. The crossbow has three variants of which one is listed. Arrow is the plain one
// here; those with an effect come from AddPotions under the same id. A Row names its durability
// through ToolOf or WeaponOf, so a kind without either, such as Snowball, doesn't wear.
constexpr Row EquipmentRows[] = {
    {.Id = Bucket, .MaxStack = 16},
    {.Id = Water_Bucket, .MaxStack = 1},
    {.Id = Lava_Bucket, .MaxStack = 1, .BurningTime = 20000},
    {.Id = Flint_and_Steel, .MaxStack = 1, .Properties = ToolOf<ToolType::FlintAndSteel, Material::None, 65>},
    {.Id = TNT, .IsBlock = true},
    {.Id = Hammer, .MaxStack = 1, .Properties = ToolOf<ToolType::Hammer, Material::Hammer, 65>},
    {.Id = Picker, .MaxStack = 1},
    {.Id = Trowel, .MaxStack = 1, .Properties = ToolOf<ToolType::Trowel, Material::Trowel, 65>},
    {.Id = Shears, .MaxStack = 1, .Properties = ToolOf<ToolType::Shears, Material::None, 238>},
    {.Id = Snowball},
    {.Id = Bow, .MaxStack = 1, .BurningTime = 200, .Properties = WeaponOf<WeaponType::Bow, Material::Bow, 1, 385>},
    {.Id = Crossbow, .Decors = {0, 3}, .MaxStack = 1, .BurningTime = 300, .Properties = WeaponOf<WeaponType::Crossbow, Material::Crossbow, 1, 385>, .IsListed = IsUnloaded},
    {.Id = Arrow},
    {.Id = Trident, .MaxStack = 1, .Properties = WeaponOf<WeaponType::Trident, Material::Trident, 9, 251>},
};

// What the recipe books make, in the order of the list.
constexpr ItemId Swords[] = {Wooden_Sword, Stone_Sword, Iron_Sword, Golden_Sword, Diamond_Sword};
// Must stand in the same order as the columns of Tools, since AddGear picks the group by position
// and doesn't look at the item.
constexpr Group ToolGroups[] = {Group::Axes, Group::Pickaxes, Group::Shovels, Group::Hoes};
// Each line is one material and must be complete, as a missing tool would shift the groups of all
// after it. Iron_Shovel is at index 10, and 10 % 4 is 2, which is Shovels.
constexpr ItemId Tools[] = {
    Wooden_Axe, Wooden_Pickaxe, Wooden_Shovel,  Wooden_Hoe,
    Stone_Axe,  Stone_Pickaxe,  Stone_Shovel,   Stone_Hoe,
    Iron_Axe,   Iron_Pickaxe,   Iron_Shovel,    Iron_Hoe,
    Golden_Axe, Golden_Pickaxe, Golden_Shovel,  Golden_Hoe,
    Diamon_Axe, Diamon_Pickaxe, Diamond_Shovel, Diamond_Hoe,
};
// The same rule as for the tools: the order here is that of the columns in Armor.
constexpr Group ArmorGroups[] = {Group::Helmets, Group::Chestplates, Group::Leggings, Group::Boots};
// Golden_Leggings is at index 10, so it gets group 2, Leggings. Diamond_Helmet at 12 starts again
// with group 0.
constexpr ItemId Armor[] = {
    Leather_Cap,    Leather_Tunic,      Leather_Pants,    Leather_Boots,
    Iron_Helmet,    Iron_Chestplate,    Iron_Leggings,    Iron_Boots,
    Golden_Helmet,  Golden_Chestplate,  Golden_Leggings,  Golden_Boots,
    Diamond_Helmet, Diamond_Chestplate, Diamond_Leggings, Diamond_Boots,
};

// A table of its own, because the shield stands between the swords and the tools in the list and
// isn't taken from a recipe book.
constexpr Row ShieldRow[] = {{.Id = Shield, .MaxStack = 1, .Properties = ShieldArmor}};

// Added without a list: lookups find them, but no list shows them.
constexpr Row HorseArmorRows[] = {
    {.Id = HorseArmorLeather, .MaxStack = 1, .Group = Group::HorseArmor},
    {.Id = HorseArmorIron, .MaxStack = 1, .Group = Group::HorseArmor},
    {.Id = HorseArmorGolden, .MaxStack = 1, .Group = Group::HorseArmor},
    {.Id = HorseArmorDiamond, .MaxStack = 1, .Group = Group::HorseArmor},
};

// Apart from EquipmentRows so that the bottle comes right before the potions and not before the
// gear.
constexpr Row BottleRow[] = {{.Id = Glass_Bottle, .Group = Group::Potions}};

// These have no effect and so just level 0. AddPotions keeps them in PlainPotions, not with the
// levelled ones.
constexpr PotionType BasePotions[] = {PotionType::WaterBottle, PotionType::Akward, PotionType::Thick, PotionType::Mundane};

// Potions with an effect; the decor is the number of the type. Some have no level 1.
struct PotionRow {
    // Its number becomes the item's decor, so it has to fit into a uint8_t.
    PotionType Type;
    // Included, and counted from 0: a maximum of 2 makes the levels 0, 1 and 2.
    int MaxLevel;
    // When false, the place for level 1 stays empty, so that level 2 keeps its index.
    bool HasLevel1 = true;
};

// Regeneration makes three items of each form, FireResistance two, and Healing two, at levels 0
// and 2. A row added here appears as a drink, as a splash potion and as a tipped arrow, in this
// order within each form.
constexpr PotionRow PotionRows[] = {
    {PotionType::Regeneration,   2},
    {PotionType::Swiftness,      2},
    {PotionType::FireResistance, 1},
    {PotionType::Poison,         2},
    {PotionType::Healing,        2, false},
    {PotionType::NightVision,    1},
    {PotionType::Weakness,       1},
    {PotionType::Strength,       2},
    {PotionType::Slowness,       1},
    {PotionType::Leaping,        2},
    {PotionType::Harming,        2, false},
    {PotionType::WaterBreathing, 1},
    {PotionType::Invisibility,   1},
};
// Given by hand, where the other plain potions use the number of their type. It must differ from
// the decors of the four base potions, since PlainPotions has one place for each kind and decor.
constexpr uint8_t ExperienceSplashDecor = 18;

// One row makes a book for each level from 1 on.
struct BookRow {
    EnchantmentType Type;
    // Set apart from the maximum in EnchantSet, which limits merging; changing one doesn't change
    // the other.
    int MaxLevel;
};

// The order of the books in the list, with the levels of one type next to each other. A type must
// not come twice, or its second run of levels would be appended to the first in Books and could
// not be found by level.
constexpr BookRow BookRows[] = {
    {EnchantmentType::AquaAffinity, 1},
    {EnchantmentType::BaneOfArthropods, 5},
    {EnchantmentType::BlastProtection, 4},
    {EnchantmentType::BindingCurse, 1},
    {EnchantmentType::VanishingCurse, 1},
    {EnchantmentType::DepthStrider, 3},
    {EnchantmentType::Efficiency, 5},
    {EnchantmentType::FireAspect, 2},
    {EnchantmentType::FireProtection, 4},
    {EnchantmentType::Flame, 1},
    {EnchantmentType::Fortune, 3},
    {EnchantmentType::FrostWalker, 2},
    {EnchantmentType::Infinity, 1},
    {EnchantmentType::Knockback, 2},
    {EnchantmentType::Looting, 3},
    {EnchantmentType::LuckOfTheSea, 3},
    {EnchantmentType::Lure, 3},
    {EnchantmentType::Mending, 1},
    {EnchantmentType::Power, 5},
    {EnchantmentType::ProjectileProtection, 4},
    {EnchantmentType::Protection, 4},
    {EnchantmentType::Punch, 2},
    {EnchantmentType::Respiration, 3},
    {EnchantmentType::Sharpness, 5},
    {EnchantmentType::SilkTouch, 1},
    {EnchantmentType::Smite, 5},
    {EnchantmentType::Thorns, 3},
    {EnchantmentType::Unbreaking, 3},
    {EnchantmentType::FeatherFalling, 4},
    {EnchantmentType::QuickCharge, 3},
    {EnchantmentType::Multishot, 1},
    {EnchantmentType::Piercing, 4},
    {EnchantmentType::Loyalty, 1},
    {EnchantmentType::Impaler, 1},
    {EnchantmentType::Riptide, 1},
    {EnchantmentType::Channeling, 1},
};

// Most ranges end at a count from ItemSet, so a new variant there appears here by itself. Shrub
// begins at 1, so place 0 of its family stays empty and a lookup has to expect that. The stone
// slabs are all made, but IsOfferedStoneSlab keeps some from the list. BurningTime is set just for
// what a furnace can burn; without it a kind has 0.
constexpr Row DecorationRows[] = {
    {.Id = Bed, .Decors = {0, ItemSet::BedCount}, .IsBlock = true, .MaxStack = 1},
    {.Id = Torch, .IsBlock = true},
    {.Id = Lantern, .IsBlock = true},
    {.Id = Campfire, .IsBlock = true},
    {.Id = Sponge, .Decors = {0, 2}, .IsBlock = true},
    {.Id = Beacon, .IsBlock = true},
    {.Id = Ladder, .IsBlock = true, .BurningTime = 300},
    {.Id = Sign_item, .IsBlock = true, .MaxStack = 16, .BurningTime = 200},
    {.Id = Painting, .IsBlock = true},
    {.Id = Item_Frame, .IsBlock = true},
    {.Id = Iron_Bars, .IsBlock = true},
    {.Id = Garland, .IsBlock = true},
    {.Id = Cobweb, .IsBlock = true},
    {.Id = Vines, .IsBlock = true, .Group = Group::Plants},
    {.Id = Sugar_Canes, .IsBlock = true, .Group = Group::Plants},
    {.Id = Lily_Pad, .IsBlock = true, .Group = Group::Plants},
    {.Id = Brown_Mushroom, .IsBlock = true, .Group = Group::Plants},
    {.Id = Red_Mushroom, .IsBlock = true, .Group = Group::Plants},
    {.Id = Flower_Pot_Block, .IsBlock = true},
    {.Id = Dandelion, .IsBlock = true, .Group = Group::Plants},
    {.Id = Flower, .Decors = {0, ItemSet::FlowerCount}, .IsBlock = true, .Group = Group::Plants},
    {.Id = Sunflower, .Decors = {0, ItemSet::SunflowerCount}, .IsBlock = true, .Group = Group::Plants},
    {.Id = Shrub, .Decors = {1, ItemSet::ShrubCount}, .IsBlock = true, .Group = Group::Plants},
    {.Id = Dead_Bush, .IsBlock = true, .Group = Group::Plants},
    {.Id = Sapling, .Decors = {0, ItemSet::SaplingCount}, .IsBlock = true, .BurningTime = 100, .Group = Group::Saplings},
    {.Id = Leaves, .Decors = {0, ItemSet::LeavesCount}, .IsBlock = true, .Group = Group::Leaves},
    {.Id = Cactus, .IsBlock = true},
    {.Id = Melon_block, .IsBlock = true},
    {.Id = Pumpkin, .Decors = {0, ItemSet::PumpkinCount}, .IsBlock = true},
    {.Id = Hay_Bale, .IsBlock = true},
    {.Id = Oak_fence_gate, .IsBlock = true, .BurningTime = 300, .Width = 1, .Group = Group::FenceGates},
    {.Id = Spruce_fence_gate, .IsBlock = true, .BurningTime = 300, .Width = 1, .Group = Group::FenceGates},
    {.Id = Birch_fence_gate, .IsBlock = true, .BurningTime = 300, .Width = 1, .Group = Group::FenceGates},
    {.Id = Jungle_fence_gate, .IsBlock = true, .BurningTime = 300, .Width = 1, .Group = Group::FenceGates},
    {.Id = Acacia_fence_gate, .IsBlock = true, .BurningTime = 300, .Width = 1, .Group = Group::FenceGates},
    {.Id = Dark_Oak_fence_gate, .IsBlock = true, .BurningTime = 300, .Width = 1, .Group = Group::FenceGates},
    {.Id = Cobblestone_Wall, .Decors = {0, ItemSet::Cobblestone_WallCount}, .IsBlock = true, .Group = Group::Fences},
    {.Id = Nether_Brick_Fence, .IsBlock = true, .Group = Group::Fences},
    {.Id = Oak_Fence, .Decors = {0, ItemSet::Oak_FenceCount}, .IsBlock = true, .BurningTime = 300, .Group = Group::Fences},
    {.Id = Wood_Slab, .Decors = {0, ItemSet::Wood_SlabCount}, .IsBlock = true, .BurningTime = 300, .Height = 9, .Group = Group::Slabs},
    {.Id = Stone_Slab, .Decors = {0, ItemSet::Stone_SlabCount}, .IsBlock = true, .Height = 9, .Group = Group::Slabs, .IsListed = IsOfferedStoneSlab},
    {.Id = Red_Sandstone_Slab, .IsBlock = true, .BurningTime = 300, .Height = 9, .Group = Group::Slabs},
    {.Id = Oak_Wood_Stairs, .IsBlock = true, .BurningTime = 300, .Group = Group::Stairs},
    {.Id = Spruce_Wood_Stairs, .IsBlock = true, .BurningTime = 300, .Group = Group::Stairs},
    {.Id = Birch_Wood_Stairs, .IsBlock = true, .BurningTime = 300, .Group = Group::Stairs},
    {.Id = Jungle_Wood_Stairs, .IsBlock = true, .BurningTime = 300, .Group = Group::Stairs},
    {.Id = Acacia_Wood_Stairs, .IsBlock = true, .BurningTime = 300, .Group = Group::Stairs},
    {.Id = Dark_Oak_Wood_Stairs, .IsBlock = true, .BurningTime = 300, .Group = Group::Stairs},
    {.Id = Cobblestone_Stairs, .IsBlock = true, .Group = Group::Stairs},
    {.Id = Brick_Stairs, .IsBlock = true, .Group = Group::Stairs},
    {.Id = Stone_Brick_Stairs, .IsBlock = true, .Group = Group::Stairs},
    {.Id = Sandstone_Stairs, .IsBlock = true, .Group = Group::Stairs},
    {.Id = Nether_Brick_Stairs, .IsBlock = true, .Group = Group::Stairs},
    {.Id = Quartz_Stairs, .IsBlock = true, .Group = Group::Stairs},
    {.Id = Red_Sandstone_Stairs, .IsBlock = true, .Group = Group::Stairs},
    {.Id = Glass_Pane, .Decors = {0, ItemSet::Glass_PaneCount}, .IsBlock = true, .Group = Group::GlassPanes},
    {.Id = Carpet, .Decors = {0, ItemSet::CarpetCount}, .IsBlock = true, .BurningTime = 67, .Height = 1, .Group = Group::Carpets},
    {.Id = Snow, .IsBlock = true, .Height = 1},
};

// SlopeSpecial is one kind whose variants belong to different groups, so it has a row for each
// run. The ranges meet without gap or overlap from 0 to 35: decor 20 falls in {15, 21} and is
// SlopeSpecial, 21 falls in {21, 22} and is SlopeClay. All of them fill the same family by decor.
// An overlap would replace the earlier template in the family but leave both in the list.
constexpr Row BlockRows[] = {
    {.Id = Dirt, .Decors = {0, ItemSet::DirtCount}, .IsBlock = true},
    {.Id = Grass_Path, .IsBlock = true},
    {.Id = Grass_Block, .IsBlock = true},
    {.Id = Mycelium, .IsBlock = true},
    {.Id = Wood, .Decors = {0, ItemSet::WoodCount}, .IsBlock = true, .BurningTime = 300, .Group = Group::Wood},
    {.Id = Wooden_Planks, .Decors = {0, ItemSet::Wooden_PlanksCount}, .IsBlock = true, .BurningTime = 300, .Group = Group::WoodPlanks},
    {.Id = Gravel, .IsBlock = true},
    {.Id = Stone, .Decors = {0, ItemSet::StoneCount}, .IsBlock = true, .Group = Group::Stones},
    {.Id = Cobblestone, .IsBlock = true, .Group = Group::Stones},
    {.Id = Moss_Stone, .IsBlock = true, .Group = Group::Stones},
    {.Id = Block_of_Quartz, .Decors = {0, 3}, .IsBlock = true},
    {.Id = Sand, .Decors = {0, ItemSet::SandCount}, .IsBlock = true, .Group = Group::Sand},
    {.Id = Sandstone, .Decors = {0, ItemSet::SandstoneCount}, .IsBlock = true, .Group = Group::Sand},
    {.Id = Red_Sandstone, .Decors = {0, 3}, .IsBlock = true, .Group = Group::Sand},
    {.Id = Bricks, .IsBlock = true, .Group = Group::Bricks},
    {.Id = Stone_Bricks, .Decors = {0, ItemSet::Stone_BricksCount}, .IsBlock = true, .Group = Group::Bricks},
    {.Id = Nether_Brick, .IsBlock = true, .Group = Group::Bricks},
    {.Id = Red_Nether_Brick, .IsBlock = true, .Group = Group::Bricks},
    {.Id = Clay_Block, .IsBlock = true, .Group = Group::Clay},
    {.Id = Hardened_Clay, .IsBlock = true, .Group = Group::Clay},
    {.Id = Stained_Clay, .Decors = {0, ItemSet::Stained_ClayCount}, .IsBlock = true, .Group = Group::Clay},
    {.Id = Obsidian, .IsBlock = true},
    {.Id = Soul_Sand_Block, .IsBlock = true},
    {.Id = Netherrack, .IsBlock = true},
    {.Id = Magma_Block, .IsBlock = true},
    {.Id = Glowstone, .IsBlock = true},
    {.Id = Nether_Wart_Block, .IsBlock = true},
    {.Id = Glass, .Decors = {0, ItemSet::GlassCount}, .IsBlock = true, .Group = Group::Glass},
    {.Id = Gold_Ore, .IsBlock = true, .Group = Group::Ores},
    {.Id = Iron_Ore, .IsBlock = true, .Group = Group::Ores},
    {.Id = Coal_Ore, .IsBlock = true, .Group = Group::Ores},
    {.Id = Lapis_Lazuli_Ore, .IsBlock = true, .Group = Group::Ores},
    {.Id = Redstone_Ore, .IsBlock = true, .Group = Group::Ores},
    {.Id = Diamond_Ore, .IsBlock = true, .Group = Group::Ores},
    {.Id = Emerald_Ore, .IsBlock = true, .Group = Group::Ores},
    {.Id = Nether_Quartz_Ore, .IsBlock = true, .Group = Group::Ores},
    {.Id = Block_of_Gold, .IsBlock = true, .Group = Group::OreBlocks},
    {.Id = Block_of_Coal, .IsBlock = true, .BurningTime = 16000, .Group = Group::OreBlocks},
    {.Id = Block_of_Iron, .IsBlock = true, .Group = Group::OreBlocks},
    {.Id = Block_of_Diamond, .IsBlock = true, .Group = Group::OreBlocks},
    {.Id = Block_of_Emerald, .IsBlock = true, .Group = Group::OreBlocks},
    {.Id = Lapis_Lazuli_Block, .IsBlock = true, .Group = Group::OreBlocks},
    {.Id = Snow_Block, .IsBlock = true},
    {.Id = Ice, .IsBlock = true},
    {.Id = Packed_Ice, .IsBlock = true},
    {.Id = Slime, .IsBlock = true},
    {.Id = Concrete_Powder, .Decors = {0, 16}, .IsBlock = true, .Group = Group::ConcretePowder},
    {.Id = Concrete, .Decors = {0, 16}, .IsBlock = true, .Group = Group::Concrete},
    {.Id = Wool, .Decors = {0, ItemSet::WoolCount}, .IsBlock = true, .BurningTime = 100, .Group = Group::Wool},
    {.Id = SlopeWood, .Decors = {0, 6}, .IsBlock = true, .BurningTime = 300, .Group = Group::SlopeWood},
    {.Id = SlopeWoodenPlanks, .Decors = {0, 6}, .IsBlock = true, .BurningTime = 300, .Group = Group::SlopeWoodenPlanks},
    {.Id = SlopeStone, .Decors = {0, 7}, .IsBlock = true, .Group = Group::SlopeStone},
    {.Id = SlopeStainedClay, .Decors = {0, 16}, .IsBlock = true, .Group = Group::SlopeClay},
    {.Id = SlopeGlass, .Decors = {0, 17}, .IsBlock = true, .Group = Group::SlopeGlass},
    {.Id = SlopeConcretePowder, .Decors = {0, 16}, .IsBlock = true, .Group = Group::SlopeConcretePowder},
    {.Id = SlopeConcrete, .Decors = {0, 16}, .IsBlock = true, .Group = Group::SlopeConcrete},
    {.Id = SlopeWool, .Decors = {0, 16}, .IsBlock = true, .Group = Group::SlopeWool},
    {.Id = SlopeSpecial, .Decors = {0, 3}, .IsBlock = true, .Group = Group::SlopeSpecial},
    {.Id = SlopeSpecial, .Decors = {3, 11}, .IsBlock = true, .Group = Group::SlopeSand},
    {.Id = SlopeSpecial, .Decors = {11, 15}, .IsBlock = true, .Group = Group::SlopeBrick},
    {.Id = SlopeSpecial, .Decors = {15, 21}, .IsBlock = true, .Group = Group::SlopeSpecial},
    {.Id = SlopeSpecial, .Decors = {21, 22}, .IsBlock = true, .Group = Group::SlopeClay},
    {.Id = SlopeSpecial, .Decors = {22, 23}, .IsBlock = true, .Group = Group::SlopeStone},
    {.Id = SlopeSpecial, .Decors = {23, 25}, .IsBlock = true, .Group = Group::SlopeSpecial},
    {.Id = SlopeSpecial, .Decors = {25, 26}, .IsBlock = true, .Group = Group::SlopeBrick},
    {.Id = SlopeSpecial, .Decors = {26, 31}, .IsBlock = true, .Group = Group::SlopeSpecial},
    {.Id = SlopeSpecial, .Decors = {31, 33}, .IsBlock = true, .Group = Group::SlopeBrick},
    {.Id = SlopeSpecial, .Decors = {33, 34}, .IsBlock = true, .Group = Group::SlopeStone},
    {.Id = SlopeSpecial, .Decors = {34, 35}, .IsBlock = true, .Group = Group::SlopeClay},
};

// Spawn eggs are made for all decors, while SpawnEgg::IsDecorAllowed picks those that the list
// shows. Enchanted_Book is the one without an enchantment, which a lookup by kind finds; those
// with one come from AddBooks and are kept by type in Books. Carrot_On_A_Stick and Fishing_Rod are
// tools by their properties although they stand in this list.
constexpr Row OtherRows[] = {
    {.Id = Spawn_Egg, .Decors = {0, ItemSet::SpawnEggCount}, .Group = Group::SpawnEgg, .IsListed = SpawnEgg::IsDecorAllowed},
    {.Id = Monster_Spawner, .IsBlock = true},
    {.Id = Carrot_On_A_Stick, .MaxStack = 1, .Properties = ToolOf<ToolType::CarrotOnStick, Material::None, 26>},
    {.Id = Saddle, .MaxStack = 1},
    {.Id = Fishing_Rod, .MaxStack = 1, .BurningTime = 300, .Properties = ToolOf<ToolType::FishingRod, Material::None, 65>},
    {.Id = Lead},
    {.Id = Bowl, .BurningTime = 200},
    {.Id = Leather},
    {.Id = Rabbit_Hide},
    {.Id = Rabbit_s_Foot},
    {.Id = Feather},
    {.Id = Bone},
    {.Id = Ghast_Tear},
    {.Id = Slimeball},
    {.Id = String},
    {.Id = Stick, .BurningTime = 100},
    {.Id = Seeds, .Group = Group::Seeds},
    {.Id = Pumpkin_Seeds, .Group = Group::Seeds},
    {.Id = Melon_Seeds, .Group = Group::Seeds},
    {.Id = Beetroot_Seeds, .Group = Group::Seeds},
    {.Id = Wheat},
    {.Id = Egg, .MaxStack = 16},
    {.Id = Dye, .Decors = {0, ItemSet::DyeCount}, .Group = Group::Dyes},
    {.Id = Cocoa},
    {.Id = Brick},
    {.Id = Nether_Brick_item},
    {.Id = Iron_Ingot, .Group = Group::OreItems},
    {.Id = Gold_Ingot, .Group = Group::OreItems},
    {.Id = Diamond, .Group = Group::OreItems},
    {.Id = Emerald, .Group = Group::OreItems},
    {.Id = Iron_nugget, .Group = Group::OreItems},
    {.Id = Gold_Nugget, .Group = Group::OreItems},
    {.Id = Coal, .Decors = {0, ItemSet::CoalCount}, .BurningTime = 1600},
    {.Id = Flint},
    {.Id = Clay},
    {.Id = Gunpowder},
    {.Id = Glowstone_Dust},
    {.Id = Nether_Wart_Item},
    {.Id = Nether_Quartz},
    {.Id = Paper},
    {.Id = Book},
    {.Id = Enchanted_Book, .MaxStack = 1},
    {.Id = Blaze_Powder},
    {.Id = Magma_Cream},
    {.Id = Ender_Pearl, .MaxStack = 16},
    {.Id = NetherStar},
    {.Id = Rocket, .Decors = {0, ItemSet::RocketCount}, .Group = Group::Rockets},
};

// Wooden kinds carry a burning time and their iron or stone counterparts don't. Flat ones set
// their Height, such as 2 for trapdoors and 1 for pressure plates, as this is the height that
// MakeBlockData writes when they are placed. The three anvils are variants of one kind and so are
// found through Families, not Singles.
constexpr Row MechanismRows[] = {
    {.Id = Wooden_door, .IsBlock = true, .BurningTime = 200},
    {.Id = Iron_Door, .IsBlock = true},
    {.Id = Wooden_Trapdoor, .IsBlock = true, .BurningTime = 300, .Height = 2},
    {.Id = Iron_Trapdoor, .IsBlock = true, .Height = 2},
    {.Id = Boat, .MaxStack = 1, .BurningTime = 1200},
    {.Id = Rail, .Group = Group::Rails},
    {.Id = Activator_Rail, .Group = Group::Rails},
    {.Id = Detector_Rail, .Group = Group::Rails},
    {.Id = Powered_Rail, .Group = Group::Rails},
    {.Id = Minecart, .MaxStack = 1, .Group = Group::Carts},
    {.Id = CartChest, .MaxStack = 1, .Group = Group::Carts},
    {.Id = CartHopper, .MaxStack = 1, .Group = Group::Carts},
    {.Id = CartTNT, .MaxStack = 1, .Group = Group::Carts},
    {.Id = Crafting_Table, .IsBlock = true, .BurningTime = 300},
    {.Id = Chest, .IsBlock = true, .BurningTime = 300},
    {.Id = Furnace, .IsBlock = true},
    {.Id = Cauldron, .IsBlock = true},
    {.Id = Anvil, .Decors = {0, 3}, .IsBlock = true},
    {.Id = Bookshelf, .IsBlock = true, .BurningTime = 300},
    {.Id = Enchantment_Table, .IsBlock = true},
    {.Id = Brewing_stand, .IsBlock = true},
    {.Id = Hopper, .IsBlock = true},
    {.Id = Dropper, .IsBlock = true},
    {.Id = Dispenser, .IsBlock = true},
    {.Id = Observer, .IsBlock = true},
    {.Id = Piston, .IsBlock = true},
    {.Id = Sticky_Piston, .IsBlock = true},
    {.Id = Inactive_Redstone_Lamp, .IsBlock = true},
    {.Id = Daylight_Sensor, .IsBlock = true, .BurningTime = 300, .Height = 9},
    {.Id = Redstone_Repeater_inactive, .IsBlock = true},
    {.Id = Redstone_Comparator, .IsBlock = true},
    {.Id = Redstone_Torch_active, .IsBlock = true},
    {.Id = Redstone, .IsBlock = true, .Height = 1},
    {.Id = Block_of_Redstone, .IsBlock = true},
    {.Id = Lever, .IsBlock = true},
    {.Id = Tripwire_Hook, .IsBlock = true},
    {.Id = Wooden_Button, .IsBlock = true, .BurningTime = 100},
    {.Id = Stone_Button, .IsBlock = true},
    {.Id = Wooden_Pressure_Plate, .IsBlock = true, .BurningTime = 300, .Height = 1, .Group = Group::PressurePlates},
    {.Id = Stone_Pressure_Plate, .IsBlock = true, .Height = 1, .Group = Group::PressurePlates},
    {.Id = Weighted_Pressure_Plate_Light, .IsBlock = true, .Height = 1, .Group = Group::PressurePlates},
    {.Id = Weighted_Pressure_Plate_Heavy, .IsBlock = true, .Height = 1, .Group = Group::PressurePlates},
};

// Kinds that need a template without being shown in a list. The Potion here is a plain one with no
// PotionType set, apart from the drinks that AddPotions makes under the same id. XpOrb is the only
// row with experience of its own.
constexpr Row UnlistedRows[] = {
    {.Id = GiftBox, .Decors = {0, 12}, .IsBlock = true, .Group = Group::GiftBox},
    {.Id = EventItem, .Decors = {0, 3}},
    {.Id = Coin, .MaxStack = 1000},
    {.Id = Potion},  // lookups find the water bottle
    {.Id = Bottle_o_Enchanting},
    {.Id = Bobber},
    {.Id = XpOrb, .MaxStack = 1, .Experience = 1},
    {.Id = Portal, .IsBlock = true},
    {.Id = PumpkinProjectile},
};
// clang-format on

void Put(ItemSet::Templates& variants, int index, ItemSet::Template item) {
    // Needs an index of 0 or more; a negative one would turn into a huge size.
    auto place = static_cast<size_t>(index);
    // Grows to what is needed and doesn't shrink, so the indices may come in any order. If level 0
    // is followed by level 2, the size goes from 1 to 3 and place 1 stays empty.
    if (variants.size() <= place) variants.resize(place + 1);
    variants[place] = std::move(item);
}

std::shared_ptr<Item> MakePotion(const Row& form, uint8_t decor, PotionProperties potion) {
    // The decor and the potion are set apart from each other, and the caller has to keep them in
    // step.
    auto item = form.Make(decor);
    // Only this part is replaced; tool, armour and weapon keep the links to their item.
    item->ItemProperties.Potion = potion;
    return item;
}

}  // namespace

// The order is what players see: gear, bottle, potions and books all go into Equipment after its
// own rows. Moving a line changes the list but not what lookups find, since no two steps write the
// same key.
ItemCatalogue::ItemCatalogue() {
    Add(FoodRows, &Food);
    Add(EquipmentRows, &Equipment);
    AddGear();
    Add(HorseArmorRows, nullptr);
    Add(BottleRow, &Equipment);
    AddPotions();
    AddBooks();
    Add(DecorationRows, &Decoration);
    Add(BlockRows, &Blocks);
    Add(OtherRows, &Other);
    Add(MechanismRows, &Mechanisms);
    Add(UnlistedRows, nullptr);
}

ItemSet::Template ItemCatalogue::Keep(Template item, Templates* list) {
    // Each template gets here once, listed or not, so a walk over All misses none.
    All.push_back(item);
    if (list) list->push_back(item);
    // Handed back so that the caller can put the same object into its map: list and map share one
    // template.
    return item;
}

void ItemCatalogue::Add(std::span<const Row> rows, Templates* list) {
    for (const Row& row : rows) {
        // A kind without variants goes to Singles alone, and one with variants to Families alone,
        // so a lookup may have to try both. For an End of 0 the loop below does nothing.
        if (row.Decors.End == 0) Singles[row.Id] = Keep(row.Make(), list);
        // The counter is a uint8_t, so End may be 255 at most; beyond that it would wrap to 0 and
        // the loop would not end.
        for (auto decor = static_cast<uint8_t>(row.Decors.First); decor < row.Decors.End; ++decor) {
            bool isListed = !row.IsListed || row.IsListed(decor);
            // The decor is the index in the family, also when the range starts above 0 or another
            // row has filled the places before it.
            Put(Families[row.Id], decor, Keep(row.Make(decor), isListed ? list : nullptr));
        }
    }
}

void ItemCatalogue::AddGear() {
    // The groups take turns.
    auto take = [&](const GearItems& made, std::span<const ItemId> ids, std::span<const Group> groups) {
        for (size_t i = 0; i < ids.size(); ++i) {
            // The pointer from the recipe book is kept, not a clone, so the recipe and the
            // catalogue share one item.
            const std::shared_ptr<Item>& item = made.at(ids[i]);
            // Changes the item that the recipe book holds as well. With one group, as for the
            // swords, the index is always 0.
            item->ContainerType = groups[i % groups.size()];
            // Gear has no variants here, so the kind alone finds it.
            Singles[ids[i]] = Keep(item, &Equipment);
        }
    };
    take(WeaponRecipe::GetItems(), Swords, std::array{Group::Swords});
    // Between the swords and the tools, which fixes its place in the list.
    Add(ShieldRow, &Equipment);
    take(ToolsRecipe::GetItems(), Tools, ToolGroups);
    take(ArmorRecipe::GetItems(), Armor, ArmorGroups);
}

void ItemCatalogue::AddPotions() {
    auto addPlain = [&](const Row& form, uint8_t decor, PotionType type) {
        // The level is 0. Form and decor together make the key, so a drink and a splash potion of
        // one type stay apart.
        PlainPotions[{form.Id, decor}] = Keep(MakePotion(form, decor, {type, 0}), &Equipment);
    };
    auto addBases = [&](const Row& form) {
        // For these the decor is the number of the type, as it is for the potions with an effect.
        for (PotionType type : BasePotions) addPlain(form, static_cast<uint8_t>(type), type);
    };
    auto addEffects = [&](const Row& form) {
        for (const PotionRow& row : PotionRows) {
            auto decor = static_cast<uint8_t>(row.Type);
            // Level 0 is a potion too, so a MaxLevel of 1 gives two items.
            for (int level = 0; level <= row.MaxLevel; ++level) {
                // Leaves the place and doesn't close the gap: the index in Potions has to stay
                // equal to the level.
                if (level == 1 && !row.HasLevel1) continue;
                // The level is the index within the list of this form and decor. For a strong
                // Healing drink that is place 2 under Potion and Healing's number.
                Put(Potions[{form.Id, decor}], level, Keep(MakePotion(form, decor, {row.Type, level}), &Equipment));
            }
        }
    };
    // One to a stack, unlike the unlisted Potion row with its default of 64.
    constexpr Row Drink{.Id = Potion, .MaxStack = 1, .Group = Group::Potions};
    constexpr Row Splash{.Id = Splash_Potion, .MaxStack = 1, .Group = Group::SplashPotions};
    addBases(Drink);
    addEffects(Drink);
    addBases(Splash);
    addEffects(Splash);
    // Made from a row of its own without MaxStack, so this one stacks to 64 where the other splash
    // potions don't stack.
    addPlain({.Id = Splash_Potion, .Group = Group::SplashPotions}, ExperienceSplashDecor, PotionType::Experience);
    // Arrows get effects but no base potions, and they keep the default stack of 64. The plain
    // arrow is already in EquipmentRows.
    addEffects({.Id = Arrow, .Group = Group::TippedArrows});
}

void ItemCatalogue::AddBooks() {
    // Made anew for each book, since each needs an enchantment list of its own.
    constexpr Row Blank{.Id = Enchanted_Book, .MaxStack = 1, .Group = Group::EnchantedBooks};
    for (const BookRow& row : BookRows) {
        for (int level = 1; level <= row.MaxLevel; ++level) {
            auto book = Blank.Make();
            // Written straight into the list, without the checks of EnchantSet, so the table
            // decides alone which books there are and at which level.
            book->ItemProperties.Enchantment.Enchantments.push_back({level, row.Type});
            // Levels start at 1 and places at 0, so a level is found at level - 1: Sharpness 3 is
            // at place 2.
            Books[row.Type].push_back(Keep(book, &Equipment));
        }
    }
}

}  // namespace Vantor::Cubora
