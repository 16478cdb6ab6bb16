#include "items/ItemSet.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <stdexcept>

#include "frame/DebugVantor.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "shared/util/EnumNames.h"
#include "ui/inventory/FurnitureManager.h"

namespace Vantor::Cubora {

namespace {

using enum ItemId;
using Group = ItemContainerType;
using Material = ItemMaterial;

// One kind, with all variants that have the same values.
struct Row {
    ItemId Id;
    uint8_t FirstDecor = 0, LastDecor = 0;
    bool IsBlock = false;
    int MaxStack = 64;
    int BurningTime = 0;
    uint8_t Height = 15, Width = 15;
    ItemContainerType Group = ItemContainerType::None;
    FoodProperties Food = {};
    ItemProperties Properties = {};
};

ItemProperties Tool(ToolType type, Material material, float damage, float durability) {
    return ToolProperties(type, material, damage, damage, durability, durability);
}
ItemProperties Weapon(WeaponType type, Material material, float damage, float durability) {
    return WeaponProperties(durability, durability, damage, damage, type, material);
}
ItemProperties Armor(ArmorType type, Material material, int defense, float durability) {
    return ArmorProperties(durability, durability, defense, type, material);
}

// clang-format off
const Row FoodRows[] = {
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

const Row EquipmentRows[] = {
    {.Id = Bucket, .MaxStack = 16},
    {.Id = Water_Bucket, .MaxStack = 1},
    {.Id = Lava_Bucket, .MaxStack = 1, .BurningTime = 20000},
    {.Id = Flint_and_Steel, .MaxStack = 1, .Properties = Tool(ToolType::FlintAndSteel, Material::None, 1, 65)},
    {.Id = TNT, .IsBlock = true},
    {.Id = Hammer, .MaxStack = 1, .Properties = Tool(ToolType::Hammer, Material::Hammer, 1, 65)},
    {.Id = Picker, .MaxStack = 1},
    {.Id = Trowel, .MaxStack = 1, .Properties = Tool(ToolType::Trowel, Material::Trowel, 1, 65)},
    {.Id = Shears, .MaxStack = 1, .Properties = Tool(ToolType::Shears, Material::None, 1, 238)},
    {.Id = Snowball},
    {.Id = Bow, .MaxStack = 1, .BurningTime = 200, .Properties = Weapon(WeaponType::Bow, Material::Bow, 1, 385)},
    {.Id = Crossbow, .MaxStack = 1, .BurningTime = 300, .Properties = Weapon(WeaponType::Crossbow, Material::Crossbow, 1, 385)},
    {.Id = Arrow},
    {.Id = Trident, .MaxStack = 1, .Properties = Weapon(WeaponType::Trident, Material::Trident, 9, 251)},
};

const Row DecorationRows[] = {
    {.Id = Bed, .IsBlock = true, .MaxStack = 1},
    {.Id = Torch, .IsBlock = true},
    {.Id = Lantern, .IsBlock = true},
    {.Id = Campfire, .IsBlock = true},
    {.Id = Sponge, .LastDecor = 1, .IsBlock = true},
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
    {.Id = Flower, .LastDecor = 8, .IsBlock = true, .Group = Group::Plants},
    {.Id = Sunflower, .LastDecor = 5, .IsBlock = true, .Group = Group::Plants},
    {.Id = Shrub, .FirstDecor = 1, .LastDecor = 2, .IsBlock = true, .Group = Group::Plants},
    {.Id = Dead_Bush, .IsBlock = true, .Group = Group::Plants},
    {.Id = Sapling, .LastDecor = 5, .IsBlock = true, .BurningTime = 100, .Group = Group::Saplings},
    {.Id = Leaves, .LastDecor = 5, .IsBlock = true, .Group = Group::Leaves},
    {.Id = Cactus, .IsBlock = true},
    {.Id = Melon_block, .IsBlock = true},
    {.Id = Pumpkin, .LastDecor = 1, .IsBlock = true},
    {.Id = Hay_Bale, .IsBlock = true},
    {.Id = Oak_fence_gate, .IsBlock = true, .BurningTime = 300, .Width = 1, .Group = Group::FenceGates},
    {.Id = Spruce_fence_gate, .IsBlock = true, .BurningTime = 300, .Width = 1, .Group = Group::FenceGates},
    {.Id = Birch_fence_gate, .IsBlock = true, .BurningTime = 300, .Width = 1, .Group = Group::FenceGates},
    {.Id = Jungle_fence_gate, .IsBlock = true, .BurningTime = 300, .Width = 1, .Group = Group::FenceGates},
    {.Id = Acacia_fence_gate, .IsBlock = true, .BurningTime = 300, .Width = 1, .Group = Group::FenceGates},
    {.Id = Dark_Oak_fence_gate, .IsBlock = true, .BurningTime = 300, .Width = 1, .Group = Group::FenceGates},
    {.Id = Cobblestone_Wall, .LastDecor = 1, .IsBlock = true, .Group = Group::Fences},
    {.Id = Nether_Brick_Fence, .IsBlock = true, .Group = Group::Fences},
    {.Id = Oak_Fence, .LastDecor = 5, .IsBlock = true, .BurningTime = 300, .Group = Group::Fences},
    {.Id = Wood_Slab, .LastDecor = 5, .IsBlock = true, .BurningTime = 300, .Height = 9, .Group = Group::Slabs},
    {.Id = Stone_Slab, .IsBlock = true, .Height = 9, .Group = Group::Slabs},
    {.Id = Stone_Slab, .FirstDecor = 1, .LastDecor = 1, .IsBlock = true, .Height = 9, .Group = Group::Slabs},
    {.Id = Stone_Slab, .FirstDecor = 3, .LastDecor = 7, .IsBlock = true, .Height = 9, .Group = Group::Slabs},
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
    {.Id = Glass_Pane, .LastDecor = 16, .IsBlock = true, .Group = Group::GlassPanes},
    {.Id = Carpet, .LastDecor = 15, .IsBlock = true, .BurningTime = 67, .Height = 1, .Group = Group::Carpets},
    {.Id = Snow, .IsBlock = true, .Height = 1},
};

const Row BlockRows[] = {
    {.Id = Dirt, .LastDecor = 2, .IsBlock = true},
    {.Id = Grass_Path, .IsBlock = true},
    {.Id = Grass_Block, .IsBlock = true},
    {.Id = Mycelium, .IsBlock = true},
    {.Id = Wood, .LastDecor = 5, .IsBlock = true, .BurningTime = 300, .Group = Group::Wood},
    {.Id = Wooden_Planks, .LastDecor = 5, .IsBlock = true, .BurningTime = 300, .Group = Group::WoodPlanks},
    {.Id = Gravel, .IsBlock = true},
    {.Id = Stone, .LastDecor = 6, .IsBlock = true, .Group = Group::Stones},
    {.Id = Cobblestone, .IsBlock = true, .Group = Group::Stones},
    {.Id = Moss_Stone, .IsBlock = true, .Group = Group::Stones},
    {.Id = Block_of_Quartz, .LastDecor = 2, .IsBlock = true},
    {.Id = Sand, .LastDecor = 1, .IsBlock = true, .Group = Group::Sand},
    {.Id = Sandstone, .LastDecor = 2, .IsBlock = true, .Group = Group::Sand},
    {.Id = Red_Sandstone, .LastDecor = 2, .IsBlock = true, .Group = Group::Sand},
    {.Id = Bricks, .IsBlock = true, .Group = Group::Bricks},
    {.Id = Stone_Bricks, .LastDecor = 3, .IsBlock = true, .Group = Group::Bricks},
    {.Id = Nether_Brick, .IsBlock = true, .Group = Group::Bricks},
    {.Id = Red_Nether_Brick, .IsBlock = true, .Group = Group::Bricks},
    {.Id = Clay_Block, .IsBlock = true, .Group = Group::Clay},
    {.Id = Hardened_Clay, .IsBlock = true, .Group = Group::Clay},
    {.Id = Stained_Clay, .LastDecor = 15, .IsBlock = true, .Group = Group::Clay},
    {.Id = Obsidian, .IsBlock = true},
    {.Id = Soul_Sand_Block, .IsBlock = true},
    {.Id = Netherrack, .IsBlock = true},
    {.Id = Magma_Block, .IsBlock = true},
    {.Id = Glowstone, .IsBlock = true},
    {.Id = Nether_Wart_Block, .IsBlock = true},
    {.Id = Glass, .LastDecor = 16, .IsBlock = true, .Group = Group::Glass},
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
    {.Id = Concrete_Powder, .LastDecor = 15, .IsBlock = true, .Group = Group::ConcretePowder},
    {.Id = Concrete, .LastDecor = 15, .IsBlock = true, .Group = Group::Concrete},
    {.Id = Wool, .LastDecor = 15, .IsBlock = true, .BurningTime = 100, .Group = Group::Wool},
    {.Id = SlopeWood, .LastDecor = 5, .IsBlock = true, .BurningTime = 300, .Group = Group::SlopeWood},
    {.Id = SlopeWoodenPlanks, .LastDecor = 5, .IsBlock = true, .BurningTime = 300, .Group = Group::SlopeWoodenPlanks},
    {.Id = SlopeStone, .LastDecor = 6, .IsBlock = true, .Group = Group::SlopeStone},
    {.Id = SlopeStainedClay, .LastDecor = 15, .IsBlock = true, .Group = Group::SlopeClay},
    {.Id = SlopeGlass, .LastDecor = 16, .IsBlock = true, .Group = Group::SlopeGlass},
    {.Id = SlopeConcretePowder, .LastDecor = 15, .IsBlock = true, .Group = Group::SlopeConcretePowder},
    {.Id = SlopeConcrete, .LastDecor = 15, .IsBlock = true, .Group = Group::SlopeConcrete},
    {.Id = SlopeWool, .LastDecor = 15, .IsBlock = true, .Group = Group::SlopeWool},
    {.Id = SlopeSpecial, .LastDecor = 2, .IsBlock = true, .Group = Group::SlopeSpecial},
    {.Id = SlopeSpecial, .FirstDecor = 3, .LastDecor = 10, .IsBlock = true, .Group = Group::SlopeSand},
    {.Id = SlopeSpecial, .FirstDecor = 11, .LastDecor = 14, .IsBlock = true, .Group = Group::SlopeBrick},
    {.Id = SlopeSpecial, .FirstDecor = 15, .LastDecor = 20, .IsBlock = true, .Group = Group::SlopeSpecial},
    {.Id = SlopeSpecial, .FirstDecor = 21, .LastDecor = 21, .IsBlock = true, .Group = Group::SlopeClay},
    {.Id = SlopeSpecial, .FirstDecor = 22, .LastDecor = 22, .IsBlock = true, .Group = Group::SlopeStone},
    {.Id = SlopeSpecial, .FirstDecor = 23, .LastDecor = 24, .IsBlock = true, .Group = Group::SlopeSpecial},
    {.Id = SlopeSpecial, .FirstDecor = 25, .LastDecor = 25, .IsBlock = true, .Group = Group::SlopeBrick},
    {.Id = SlopeSpecial, .FirstDecor = 26, .LastDecor = 30, .IsBlock = true, .Group = Group::SlopeSpecial},
    {.Id = SlopeSpecial, .FirstDecor = 31, .LastDecor = 32, .IsBlock = true, .Group = Group::SlopeBrick},
    {.Id = SlopeSpecial, .FirstDecor = 33, .LastDecor = 33, .IsBlock = true, .Group = Group::SlopeStone},
    {.Id = SlopeSpecial, .FirstDecor = 34, .LastDecor = 34, .IsBlock = true, .Group = Group::SlopeClay},
};

const Row OtherRows[] = {
    {.Id = Spawn_Egg, .LastDecor = 12, .Group = Group::SpawnEgg},
    {.Id = Spawn_Egg, .FirstDecor = 18, .LastDecor = 20, .Group = Group::SpawnEgg},
    {.Id = Spawn_Egg, .FirstDecor = 22, .LastDecor = 29, .Group = Group::SpawnEgg},
    {.Id = Monster_Spawner, .IsBlock = true},
    {.Id = Carrot_On_A_Stick, .MaxStack = 1, .Properties = Tool(ToolType::CarrotOnStick, Material::None, 1, 26)},
    {.Id = Saddle, .MaxStack = 1},
    {.Id = Fishing_Rod, .MaxStack = 1, .BurningTime = 300, .Properties = Tool(ToolType::FishingRod, Material::None, 1, 65)},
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
    {.Id = Dye, .LastDecor = 15, .Group = Group::Dyes},
    {.Id = Cocoa},
    {.Id = Brick},
    {.Id = Nether_Brick_item},
    {.Id = Iron_Ingot, .Group = Group::OreItems},
    {.Id = Gold_Ingot, .Group = Group::OreItems},
    {.Id = Diamond, .Group = Group::OreItems},
    {.Id = Emerald, .Group = Group::OreItems},
    {.Id = Iron_nugget, .Group = Group::OreItems},
    {.Id = Gold_Nugget, .Group = Group::OreItems},
    {.Id = Coal, .LastDecor = 1, .BurningTime = 1600},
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
    {.Id = Rocket, .LastDecor = 50, .Group = Group::Rockets},
};

const Row MechanismRows[] = {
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
    {.Id = Anvil, .LastDecor = 2, .IsBlock = true},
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

const Row UnlistedRows[] = {
    {.Id = HorseArmorLeather, .MaxStack = 1, .Group = Group::HorseArmor},
    {.Id = HorseArmorIron, .MaxStack = 1, .Group = Group::HorseArmor},
    {.Id = HorseArmorGolden, .MaxStack = 1, .Group = Group::HorseArmor},
    {.Id = HorseArmorDiamond, .MaxStack = 1, .Group = Group::HorseArmor},
    {.Id = Crossbow, .FirstDecor = 1, .LastDecor = 2, .MaxStack = 1, .BurningTime = 300, .Properties = Weapon(WeaponType::Crossbow, Material::Crossbow, 1, 385)},
    {.Id = Stone_Slab, .FirstDecor = 2, .LastDecor = 2, .IsBlock = true, .Height = 9, .Group = Group::Slabs},
    {.Id = Stone_Slab, .FirstDecor = 8, .LastDecor = 15, .IsBlock = true, .Height = 9, .Group = Group::Slabs},
    {.Id = Spawn_Egg, .FirstDecor = 13, .LastDecor = 17, .Group = Group::SpawnEgg},
    {.Id = Spawn_Egg, .FirstDecor = 21, .LastDecor = 21, .Group = Group::SpawnEgg},
    {.Id = GiftBox, .LastDecor = 11, .IsBlock = true, .Group = Group::GiftBox},
    {.Id = EventItem, .LastDecor = 2},
    {.Id = Coin, .MaxStack = 1000},
    {.Id = Bottle_o_Enchanting},
    {.Id = Bobber},
    {.Id = XpOrb, .MaxStack = 1},
    {.Id = Portal, .IsBlock = true},
    {.Id = PumpkinProjectile},
};

// What is forged from one material: the sword; then axe, pickaxe, shovel and hoe.
struct ForgedRow {
    ItemMaterial Material;
    float Durability;
    int BurningTime;
    ItemId Sword;
    float SwordDamage;
    ItemId Tools[4];
    float ToolDamages[4];
};

constexpr ToolType ForgedTools[] = {ToolType::Axe, ToolType::Pickaxe, ToolType::Shovel, ToolType::Hoe};
constexpr Group ToolGroups[] = {Group::Axes, Group::Pickaxes, Group::Shovels, Group::Hoes};

constexpr ForgedRow ForgedRows[] = {
    {Material::Wooden, 60,   200, Wooden_Sword,  5, {Wooden_Axe, Wooden_Pickaxe, Wooden_Shovel, Wooden_Hoe},    {4, 3, 2, 1}},
    {Material::Stone,  132,  0,   Stone_Sword,   6, {Stone_Axe, Stone_Pickaxe, Stone_Shovel, Stone_Hoe},        {5, 4, 3, 2}},
    {Material::Iron,   251,  0,   Iron_Sword,    7, {Iron_Axe, Iron_Pickaxe, Iron_Shovel, Iron_Hoe},            {6, 5, 4, 3}},
    {Material::Golden, 33,   0,   Golden_Sword,  5, {Golden_Axe, Golden_Pickaxe, Golden_Shovel, Golden_Hoe},    {4, 3, 2, 1}},
    {Material::Dimond, 1562, 0,   Diamond_Sword, 8, {Diamon_Axe, Diamon_Pickaxe, Diamond_Shovel, Diamond_Hoe}, {7, 6, 5, 4}},
};

// Helmet, chestplate, leggings and boots of one material.
struct ArmorRow {
    ItemMaterial Material;
    ItemId Pieces[4];
    float Durabilities[4];
    int Defenses[4];
};

constexpr ArmorType ArmorTypes[] = {ArmorType::Helmet, ArmorType::Chestplate, ArmorType::Leggings, ArmorType::Boots};
constexpr Group ArmorGroups[] = {Group::Helmets, Group::Chestplates, Group::Leggings, Group::Boots};

constexpr ArmorRow ArmorRows[] = {
    {Material::Leather, {Leather_Cap, Leather_Tunic, Leather_Pants, Leather_Boots},                {56, 81, 76, 66},     {1, 3, 2, 1}},
    {Material::Iron,    {Iron_Helmet, Iron_Chestplate, Iron_Leggings, Iron_Boots},                 {166, 241, 226, 196}, {2, 6, 5, 2}},
    {Material::Golden,  {Golden_Helmet, Golden_Chestplate, Golden_Leggings, Golden_Boots},         {78, 113, 106, 92},   {2, 5, 3, 1}},
    {Material::Dimond,  {Diamond_Helmet, Diamond_Chestplate, Diamond_Leggings, Diamond_Boots},     {364, 529, 496, 430}, {3, 8, 6, 3}},
};

constexpr PotionType BasePotions[] = {PotionType::WaterBottle, PotionType::Akward, PotionType::Thick, PotionType::Mundane};

// Potions with an effect; the decor is the number of the type. Some have no level 1.
struct PotionRow {
    PotionType Type;
    int MaxLevel;
    bool HasLevel1 = true;
};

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
constexpr uint8_t ExperienceSplashDecor = 18;

struct BookRow {
    EnchantmentType Type;
    int MaxLevel;
};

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
// clang-format on

// Items that are looked up as another.
ItemId AliasOf(ItemId itemId, uint8_t decorId) {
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
    constexpr ItemId Ids[] = {Void,        Chain_Helmet, Chain_Chestplate,   Chain_Leggings,
                              Chain_Boots, Blaze_Rod,    Prismarine_Crystals};
    return std::find(std::begin(Ids), std::end(Ids), itemId) != std::end(Ids);
}

// Variants that are no one's: asking for them is a mistake that goes to the log.
bool IsUnknownVariant(ItemId itemId, uint8_t decorId) {
    switch (itemId) {
        case Arrow: return decorId != 0;
        case Block_of_Quartz: return decorId > 2;
        // Eggs that nothing hatches from.
        case Spawn_Egg: return (decorId >= 13 && decorId <= 17) || decorId == 21 || decorId > 29;
        default: return false;
    }
}

std::vector<ItemSet::Template> ItemsOf(const FurnitureManager* furniture) {
    if (!furniture) return {};
    const auto& items = furniture->FurnitureItems();
    return {items.begin(), items.end()};
}

class Catalogue {
public:
    std::vector<ItemSet::Template> Food, Equipment, Decoration, Blocks, Other, Mechanisms;

    Catalogue() {
        Add(FoodRows, &Food);
        Add(EquipmentRows, &Equipment);
        AddForged();
        AddPotions();
        AddBooks();
        Add(DecorationRows, &Decoration);
        Add(BlockRows, &Blocks);
        Add(OtherRows, &Other);
        Add(MechanismRows, &Mechanisms);
        Add(UnlistedRows, nullptr);
    }

    ItemSet::Template Find(ItemId itemId, uint8_t decorId, int potionLvl, EnchantmentType enchantmentType,
                           int enchantmentLvl) const {
        bool hasEffect = decorId >= ItemSet::MINIMAL_POTION_DECOR_FOR_USE;
        if (itemId == Potion || itemId == Splash_Potion || (itemId == Arrow && hasEffect))
            return FindPotion(itemId, decorId, potionLvl);
        if (itemId == Enchanted_Book && enchantmentType != EnchantmentType::None) {
            const Variants& books = _books.at(enchantmentType);
            return books[static_cast<size_t>(std::clamp(enchantmentLvl, 1, static_cast<int>(books.size())) - 1)];
        }
        if (IsUnknownVariant(itemId, decorId)) return NotFound(itemId, decorId);
        itemId = AliasOf(itemId, decorId);
        auto found = _kinds.find(itemId);
        if (found == _kinds.end()) return IsWithoutItem(itemId) ? nullptr : NotFound(itemId, decorId);
        // A kind with a single variant has it for every decor.
        const Variants& variants = found->second;
        return variants.size() == 1 ? variants[0] : variants.at(decorId);
    }

private:
    // By decor, potion level or enchantment level; some are missing.
    using Variants = std::vector<ItemSet::Template>;

    static ItemSet::Template NotFound(ItemId itemId, uint8_t decorId) {
        DebugVantor::LogError(fmt::format("Cant find item with id - {0} and decorId - {1}", ToString(itemId), decorId));
        return nullptr;
    }

    ItemSet::Template FindPotion(ItemId itemId, uint8_t decorId, int potionLvl) const {
        auto found = _potions.find({itemId, decorId});
        if (found == _potions.end()) return NotFound(itemId, decorId);
        // Without an effect there are no levels.
        return found->second.size() == 1 ? found->second[0] : found->second.at(static_cast<size_t>(potionLvl));
    }

    template <size_t Count>
    void Add(const Row (&rows)[Count], std::vector<ItemSet::Template>* list) {
        for (const Row& row : rows)
            for (int decor = row.FirstDecor; decor <= row.LastDecor; ++decor)
                Add(row, static_cast<uint8_t>(decor), list);
    }

    void Add(const Row& row, uint8_t decor, std::vector<ItemSet::Template>* list) {
        ItemProperties properties = row.Properties;
        properties.Food = row.Food;
        auto item = std::make_shared<Item>(1, row.Id, decor, row.IsBlock, properties, row.BurningTime, row.MaxStack,
                                           row.Id == XpOrb ? 1 : 0, row.Height, row.Width, "", row.Group);
        Put(_kinds[row.Id], decor, item);
        if (list) list->push_back(std::move(item));
    }

    static void Put(Variants& variants, size_t index, ItemSet::Template item) {
        if (variants.size() <= index) variants.resize(index + 1);
        variants[index] = std::move(item);
    }

    void AddForged() {
        for (const ForgedRow& row : ForgedRows)
            Add({.Id = row.Sword,
                 .MaxStack = 1,
                 .BurningTime = row.BurningTime,
                 .Group = Group::Swords,
                 .Properties = Weapon(WeaponType::Sword, row.Material, row.SwordDamage, row.Durability)},
                0, &Equipment);
        Add({.Id = Shield, .MaxStack = 1, .Properties = Armor(ArmorType::Shield, Material::Iron, 0, 300)}, 0,
            &Equipment);
        for (const ForgedRow& row : ForgedRows)
            for (size_t i = 0; i < std::size(row.Tools); ++i)
                Add({.Id = row.Tools[i],
                     .MaxStack = 1,
                     .BurningTime = row.BurningTime,
                     .Group = ToolGroups[i],
                     .Properties = Tool(ForgedTools[i], row.Material, row.ToolDamages[i], row.Durability)},
                    0, &Equipment);
        for (const ArmorRow& row : ArmorRows)
            for (size_t i = 0; i < std::size(row.Pieces); ++i)
                Add({.Id = row.Pieces[i],
                     .MaxStack = 1,
                     .Group = ArmorGroups[i],
                     .Properties = Armor(ArmorTypes[i], row.Material, row.Defenses[i], row.Durabilities[i])},
                    0, &Equipment);
        Add({.Id = Glass_Bottle, .Group = Group::Potions}, 0, &Equipment);
    }

    void AddPotion(ItemId itemId, uint8_t decor, PotionType type, int level, int maxStack, Group group) {
        auto item = std::make_shared<Item>(1, itemId, decor, false, PotionProperties{type, level}, 0, maxStack, 0, 15,
                                           15, "", group);
        Put(_potions[{itemId, decor}], static_cast<size_t>(level), item);
        Equipment.push_back(std::move(item));
    }

    void AddPotions() {
        const struct {
            ItemId Id;
            int MaxStack;
            ItemContainerType Group;
        } forms[] = {
            {Potion, 1, Group::Potions}, {Splash_Potion, 1, Group::SplashPotions}, {Arrow, 64, Group::TippedArrows}};
        for (const auto& form : forms) {
            if (form.Id != Arrow)
                for (PotionType type : BasePotions)
                    AddPotion(form.Id, static_cast<uint8_t>(type), type, 0, form.MaxStack, form.Group);
            for (const PotionRow& row : PotionRows)
                for (int level = 0; level <= row.MaxLevel; ++level)
                    if (level != 1 || row.HasLevel1)
                        AddPotion(form.Id, static_cast<uint8_t>(row.Type), row.Type, level, form.MaxStack, form.Group);
            if (form.Id == Splash_Potion)
                AddPotion(Splash_Potion, ExperienceSplashDecor, PotionType::Experience, 0, 64, Group::SplashPotions);
        }
    }

    void AddBooks() {
        for (const BookRow& row : BookRows)
            for (int level = 1; level <= row.MaxLevel; ++level) {
                EnchantProperties enchantment{.Enchantments = {{level, row.Type}}};
                auto book = std::make_shared<Item>(1, Enchanted_Book, 0, false, enchantment, 0, 1, 0, 15, 15, "",
                                                   Group::EnchantedBooks);
                Put(_books[row.Type], static_cast<size_t>(level - 1), book);
                Equipment.push_back(std::move(book));
            }
    }

    std::map<ItemId, Variants> _kinds;
    std::map<std::pair<ItemId, uint8_t>, Variants> _potions;
    std::map<EnchantmentType, Variants> _books;
};

const Catalogue& TheCatalogue() {
    // Never destroyed: threads that outlive main may still ask.
    static const Catalogue& catalogue = *new Catalogue;
    return catalogue;
}

}  // namespace

ItemSet::Template ItemSet::GetItem(ItemId itemId, uint8_t decorId, int potionLvl, EnchantmentType enchantmentType,
                                   int enchantmentLvl) {
    if (itemId == Furniture) {
        for (Template& piece : GetFurnitureItems())
            if (piece->DecorId == decorId) return piece;
        return nullptr;
    }
    return TheCatalogue().Find(itemId, decorId, potionLvl, enchantmentType, enchantmentLvl);
}

std::shared_ptr<Item> ItemSet::GetItemClone(ItemId itemId, uint8_t decorId, int count, int potionLvl,
                                            EnchantmentType enchantmentType, int enchantmentLvl, int maxStackCount) {
    try {
        Template found = GetItem(itemId, decorId, potionLvl, enchantmentType, enchantmentLvl);
        if (!found) return nullptr;
        std::shared_ptr<Item> item = found->Clone();
        if (maxStackCount > 0) item->MaxStackCount = maxStackCount;
        if (count != -1) item->SetStackCount(std::clamp(count, 1, item->MaxStackCount));
        return item;
    } catch (const std::exception&) {
        DebugVantor::LogException();
        return nullptr;
    }
}

std::shared_ptr<Item> ItemSet::GetXpOrbItem(int exp) {
    std::shared_ptr<Item> orb = GetItemClone(XpOrb, 0);
    orb->ExperienceCount = exp;
    return orb;
}

std::vector<ItemSet::Template> ItemSet::GetFurnitureItems() {
    const IServiceLocator* locator = IServiceLocator::Instance();
    return ItemsOf(locator ? locator->FurnitureManager() : nullptr);
}
std::vector<ItemSet::Template> ItemSet::GetSharedFurnitureItems() {
    const IServiceLocator* locator = IServiceLocator::Instance();
    return ItemsOf(locator ? locator->SharedFurnitureManager() : nullptr);
}

const std::vector<ItemSet::Template>& ItemSet::GetFoodItems() {
    return TheCatalogue().Food;
}
const std::vector<ItemSet::Template>& ItemSet::GetEquipmentItems() {
    return TheCatalogue().Equipment;
}
const std::vector<ItemSet::Template>& ItemSet::GetDecorationItems() {
    return TheCatalogue().Decoration;
}
const std::vector<ItemSet::Template>& ItemSet::GetBlocksItems() {
    return TheCatalogue().Blocks;
}
const std::vector<ItemSet::Template>& ItemSet::GetOtherItems() {
    return TheCatalogue().Other;
}
const std::vector<ItemSet::Template>& ItemSet::GetMechanismsItems() {
    return TheCatalogue().Mechanisms;
}

}  // namespace Vantor::Cubora
