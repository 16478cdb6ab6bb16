/*
 * Builds two read-only tables, one with the properties of blocks and one with the boxes of their
 * faces. The block table is layered: ids below 256 first take some values from the BlockSet
 * registry, the Stored tables then write over the plain slots, and FillDecorated derives further
 * slots from those. A later stage wins over an earlier one, so the order of the stages decides the
 * result. The face table needs no registry; it starts with whole cells and replaces those that
 * have a StoredBox. Both are made on the first call of their accessor and shared by reference from
 * then on.
 */
#include "world/tables/BlockMap.h"

#include <bit>
#include <cmath>

#include "shared/types/BlockInventoryType.h"
#include "shared/types/BlockType.h"
#include "shared/types/FaceType.h"
#include "shared/types/ItemId.h"
#include "shared/types/SlabType.h"
#include "shared/types/SubmeshID.h"
#include "shared/util/EnumNames.h"
#include "world/blocks/BlockSet.h"

namespace Vantor::Cubora {
namespace {

using enum ItemId;
using I = BlockInventoryType;
using L = SubmeshID;
using T = BlockType;

// The bits are those of a finite float, about 8.5e36, not of an infinity or a NaN. Comparisons
// with it therefore work as with an ordinary number, but multiplying it by more than about 40
// overflows to infinity.
constexpr float Unbreakable = std::bit_cast<float>(0x7CCCCCCC);

// clang-format off

/// The values that the registry doesn't give. Traits: s not solid, T transparent, L lets light through, f falls without
/// support, c not a cube, p can be passed, u can't be destroyed, d breaks after a fall, v like vines, U and D fill the
/// upper or lower part of the cell.
struct StoredBlock {
    // The id alone decides which slot a row fills; the position of the row in the table has no
    // meaning.
    ItemId id;
    T shape;
    // Has to point to a string, an empty one for no traits, because ApplyStored reads letters up
    // to the terminating zero without a check for null.
    const char* traits;
    // Both are copied as they stand, so a 0 here means zero and not "leave the value alone" as it
    // does in StoredLight. The rows may mix whole and decimal literals: the braces accept a
    // constant integer if float can hold it exactly, as it can 180000000.
    float hardness, blastResistance;
    // Eight bits each. A constant above 255 in a row is a narrowing conversion inside braces and
    // doesn't compile, so a value can't wrap unnoticed.
    uint8_t maxDecorId, sound;
    I inventory;
};
// One row for an id. With two, the numbers of the later row would win while the traits of both
// would add up. This table also decides who gets a decorated slot: FillDecorated walks these rows
// and the targets of Copies, so an id that stands only in the fuel, light or layer table would
// have its plain slot changed and nothing more.
constexpr StoredBlock StoredBlocks[] = {
    {Air,                           T::Regular,            "sTLp",              2,         0,  0,  0, I::None},
    {Stone,                         T::Regular,            "",                1.5,        30,  6,  6, I::BuildingBlock},
    {Grass_Block,                   T::Regular,            "",                0.6,         3,  2, 10, I::None},
    {Dirt,                          T::Regular,            "",                0.6,       2.5,  2, 10, I::BuildingBlock},
    {Cobblestone,                   T::Regular,            "",                  2,        30,  0,  6, I::BuildingBlock},
    {Wooden_Planks,                 T::Regular,            "",                  2,        15,  5,  7, I::BuildingBlock},
    {Sapling,                       T::Cross,              "sTLfcpd",           0,         0,  5,  8, I::DecorativeBlock},
    {Bedrock,                       T::Regular,            "u",       Unbreakable, 180000000,  0,  0, I::None},
    {Flowing_Water,                 T::Liquid,             "Tp",              100,       500,  0,  0, I::None},
    {Flowing_Lava,                  T::Liquid,             "Tp",              100,       500,  0,  0, I::None},
    {Sand,                          T::Regular,            "f",               0.5,       2.5,  1,  4, I::BuildingBlock},
    {Gravel,                        T::Regular,            "f",               0.6,         3,  0,  2, I::BuildingBlock},
    {Gold_Ore,                      T::Regular,            "",                  3,        15,  0,  6, I::BuildingBlock},
    {Iron_Ore,                      T::Regular,            "",                  3,        15,  0,  6, I::BuildingBlock},
    {Coal_Ore,                      T::Regular,            "",                  3,        15,  0,  6, I::BuildingBlock},
    {Wood,                          T::Regular,            "",                  2,        10,  5,  7, I::BuildingBlock},
    {Leaves,                        T::Regular,            "T",               0.2,         1,  5,  8, I::DecorativeBlock},
    {Sponge,                        T::Regular,            "",                0.6,         3,  0,  0, I::NormalItem},
    {Glass,                         T::Regular,            "TL",              0.3,       1.5,  0, 10, I::DecorativeBlock},
    {Lapis_Lazuli_Ore,              T::Regular,            "",                  3,        15,  0,  6, I::BuildingBlock},
    {Lapis_Lazuli_Block,            T::Regular,            "",                  3,        15,  0,  0, I::DecorativeBlock},
    {Sandstone,                     T::Regular,            "",                0.8,         4,  2,  4, I::BuildingBlock},
    {Bed,                           T::Bed,                "sLc",             0.2,         1,  0,  7, I::DecorativeBlock},
    {Powered_Rail,                  T::Rail,               "",                  2,         0,  0,  0, I::NormalItem},
    {Detector_Rail,                 T::Rail,               "",                  2,         0,  0,  0, I::NormalItem},
    {Sticky_Piston,                 T::Piston,             "",                  2,         0,  0,  0, I::NormalItem},
    {Cobweb,                        T::Cross,              "",                  2,         0,  0,  0, I::NormalItem},
    {Shrub,                         T::Cross,              "",                  2,         0,  0,  0, I::NormalItem},
    {Dead_Bush,                     T::Cross,              "sTLfcpd",           0,         0,  0,  0, I::DecorativeBlock},
    {Piston,                        T::Piston,             "",                  2,         0,  0,  0, I::NormalItem},
    {Piston_Head,                   T::Piston,             "Lc",                5,      6000,  0,  0, I::NormalItem},
    {Wool,                          T::Regular,            "",                0.8,        15, 15,  0, I::DecorativeBlock},
    {Dandelion,                     T::Cross,              "TLfcpd",            0,         0,  0,  0, I::DecorativeBlock},
    {Flower,                        T::Cross,              "sTLfcpd",           0,         0,  8,  8, I::DecorativeBlock},
    {Brown_Mushroom,                T::Cross,              "sTLfcpd",           0,         0,  0,  0, I::DecorativeBlock},
    {Red_Mushroom,                  T::Cross,              "sTLfcpd",           0,         0,  0,  0, I::DecorativeBlock},
    {Block_of_Gold,                 T::Regular,            "",                  3,        30,  0,  0, I::DecorativeBlock},
    {Block_of_Iron,                 T::Regular,            "",                  5,        30,  0,  0, I::DecorativeBlock},
    {Stone_Slab,                    T::Slab,               "sLcD",              2,        30,  5,  0, I::BuildingBlock},
    {Bricks,                        T::Regular,            "",                  2,        30,  0,  6, I::BuildingBlock},
    {TNT,                           T::Regular,            "",                  0,         0,  0,  2, I::NormalItem},
    {Moss_Stone,                    T::Regular,            "",                  2,        30,  0,  6, I::BuildingBlock},
    {Obsidian,                      T::Regular,            "",                 50,      6000,  0,  6, I::BuildingBlock},
    {Torch,                         T::Torch,              "sTcpdv",            0,         0,  0,  7, I::NormalItem},
    {Fire,                          T::Fire,               "sTLcp",             1,         0,  0,  0, I::None},
    {Monster_Spawner,               T::BackFace,           "TLc",               5,        25,  0,  0, I::NormalItem},
    {Oak_Wood_Stairs,               T::Stairs,             "sLc",               2,        15,  0,  7, I::BuildingBlock},
    {Chest,                         T::Regular,            "",                2.5,      12.5,  0,  7, I::DecorativeBlock},
    {Redstone,                      T::Redstone,           "Lc",                5,      6000,  0,  0, I::NormalItem},
    {Diamond_Ore,                   T::Regular,            "",                  3,         0,  0,  6, I::BuildingBlock},
    {Block_of_Diamond,              T::Regular,            "",                  5,        30,  0,  0, I::DecorativeBlock},
    {Crafting_Table,                T::Regular,            "",                2.5,      12.5,  0,  7, I::DecorativeBlock},
    {Crops,                         T::Cross,              "sTLfcpd",           0,         0,  7,  8, I::DecorativeBlock},
    {Farmland,                      T::Regular,            "",                0.6,         3,  0,  1, I::None},
    {Furnace,                       T::Regular,            "",                3.5,      17.5,  0,  6, I::DecorativeBlock},
    {Burning_Furnace,               T::Regular,            "",                3.5,         0,  0,  6, I::None},
    {Wooden_door,                   T::Door,               "sTLc",              3,        15,  0,  7, I::DecorativeBlock},
    {Ladder,                        T::Flat,               "sTLcpv",          0.4,         2,  0,  3, I::DecorativeBlock},
    {Rail,                          T::Rail,               "",                  2,         0,  0,  0, I::NormalItem},
    {Cobblestone_Stairs,            T::Stairs,             "sLc",               2,        30,  0,  6, I::BuildingBlock},
    {Wall_Sign,                     T::WallSign,           "TLcp",              1,         5,  0,  0, I::NormalItem},
    {Lever,                         T::Lever,              "Lc",                5,      6000,  0,  0, I::NormalItem},
    {Stone_Pressure_Plate,          T::Regular,            "T",                 2,         0,  0,  0, I::NormalItem},
    {Iron_Door,                     T::Door,               "sTLc",              5,        25,  0,  6, I::DecorativeBlock},
    {Wooden_Pressure_Plate,         T::Regular,            "T",                 2,         0,  0,  0, I::NormalItem},
    {Redstone_Torch_inactive,       T::Torch,              "sTcpdv",            0,         0,  0,  7, I::NormalItem},
    {Redstone_Torch_active,         T::Torch,              "sTcpdv",            0,         0,  0,  7, I::NormalItem},
    {Stone_Button,                  T::Button,             "Lc",                5,      6000,  0,  0, I::NormalItem},
    {Snow,                          T::Regular,            "sTLfpD",          0.1,       0.5,  0,  5, I::None},
    {Ice,                           T::Regular,            "",                0.5,       2.5,  0,  9, I::BuildingBlock},
    {Snow_Block,                    T::Regular,            "",                0.2,         1,  0,  5, I::BuildingBlock},
    {Cactus,                        T::Regular,            "fd",              0.4,         2,  0,  0, I::DecorativeBlock},
    {Clay_Block,                    T::Regular,            "",                0.6,         3,  0,  0, I::BuildingBlock},
    {Sugar_Canes,                   T::Cross,              "sTLfcpd",           0,         0,  0,  0, I::DecorativeBlock},
    {Oak_Fence,                     T::Fence,              "TLc",               2,        15,  5,  7, I::NormalItem},
    {Netherrack,                    T::Regular,            "",                0.4,         2,  0,  0, I::NormalItem},
    {Soul_Sand_Block,               T::Regular,            "",                0.5,       2.5,  0,  4, I::BuildingBlock},
    {Glowstone,                     T::Regular,            "",                0.3,       1.5,  0,  0, I::DecorativeBlock},
    {Cake_Block,                    T::Cake,               "TLfcd",           0.1,         0,  7,  0, I::NormalItem},
    {Redstone_Repeater_inactive,    T::Redstone_Repeater,  "LcD",               5,      6000,  0,  0, I::NormalItem},
    {Redstone_Repeater_active,      T::Redstone_Repeater,  "LcD",               5,      6000,  0,  0, I::NormalItem},
    {Wooden_Trapdoor,               T::TrapDoor,           "TcU",               2,        15,  1,  7, I::DecorativeBlock},
    {Stone_Bricks,                  T::Regular,            "",                1.5,        30,  3,  6, I::BuildingBlock},
    {Iron_Bars,                     T::GlassPlane,         "sTc",               5,        30,  0,  0, I::NormalItem},
    {Glass_Pane,                    T::GlassPlane,         "sTLc",            0.3,       1.5,  0, 10, I::NormalItem},
    {Melon_block,                   T::Regular,            "fd",                1,         5,  0,  0, I::DecorativeBlock},
    {Pumpkin_Stem,                  T::Cross,              "s",                 2,         0,  0,  0, I::NormalItem},
    {Melon_Stem,                    T::Cross,              "s",                 2,         0,  0,  0, I::NormalItem},
    {Vines,                         T::Flat,               "sLcpdv",          0.2,         1,  0,  8, I::DecorativeBlock},
    {Oak_fence_gate,                T::FenceGate,          "TLc",               2,        15,  0,  7, I::BuildingBlock},
    {Brick_Stairs,                  T::Stairs,             "sLc",               2,        30,  0,  6, I::BuildingBlock},
    {Stone_Brick_Stairs,            T::Stairs,             "sLc",             1.5,        30,  0,  6, I::BuildingBlock},
    {Lily_Pad,                      T::LilyPad,            "sTLcD",             0,         0,  0,  0, I::DecorativeBlock},
    {Nether_Brick,                  T::Regular,            "",                  2,        30,  0,  6, I::BuildingBlock},
    {Nether_Brick_Fence,            T::Fence,              "TLc",               2,        30,  1,  6, I::BuildingBlock},
    {Nether_Brick_Stairs,           T::Stairs,             "sLc",               2,        30,  0,  6, I::BuildingBlock},
    {Enchantment_Table,             T::Regular,            "",                  5,      6000,  0,  6, I::NormalItem},
    {Brewing_stand,                 T::BrewingStand,       "Lc",                5,      6000,  0,  0, I::NormalItem},
    {Cauldron,                      T::Cauldron,           "Lc",                5,      6000,  0,  0, I::NormalItem},
    {Inactive_Redstone_Lamp,        T::Regular,            "",                0.3,       1.5,  0,  0, I::NormalItem},
    {Active_Redstone_Lamp,          T::Regular,            "L",               0.3,       1.5,  0,  0, I::NormalItem},
    {Activator_Rail,                T::Rail,               "",                  2,         0,  0,  0, I::NormalItem},
    {Cocoa,                         T::Cocoa,              "sTLc",            0.2,        15,  2,  0, I::None},
    {Sandstone_Stairs,              T::Stairs,             "sLc",             0.8,         4,  0,  4, I::BuildingBlock},
    {Emerald_Ore,                   T::Regular,            "",                  3,        15,  0,  6, I::BuildingBlock},
    {Tripwire_Hook,                 T::Tripwire_Hook,      "Lc",                5,      6000,  0,  0, I::NormalItem},
    {Tripwire,                      T::Tripwire,           "Lc",                5,      6000,  0,  0, I::NormalItem},
    {Block_of_Emerald,              T::Regular,            "",                  5,        30,  0,  0, I::DecorativeBlock},
    {Spruce_Wood_Stairs,            T::Stairs,             "sLc",               2,        15,  0,  7, I::BuildingBlock},
    {Birch_Wood_Stairs,             T::Stairs,             "sLc",               2,        15,  0,  0, I::BuildingBlock},
    {Jungle_Wood_Stairs,            T::Stairs,             "sLc",               2,        15,  0,  0, I::BuildingBlock},
    {Campfire,                      T::Campfire,           "sTc",               2,         0,  0,  7, I::NormalItem},
    {Beacon,                        T::Regular,            "",                  2,      1000,  0,  6, I::Equipment},
    {Cobblestone_Wall,              T::Fence,              "TLc",               2,        30,  1,  6, I::BuildingBlock},
    {Flower_Pot_Block,              T::FlowerPot,          "sLfcdD",            0,         0,  0,  0, I::NormalItem},
    {Wooden_Button,                 T::Button,             "Lc",                5,      6000,  0,  0, I::NormalItem},
    {Anvil,                         T::Anvil,              "Lc",                5,      6000,  0,  0, I::NormalItem},
    {Weighted_Pressure_Plate_Light, T::Regular,            "T",                 2,         0,  0,  0, I::NormalItem},
    {Weighted_Pressure_Plate_Heavy, T::Regular,            "T",                 2,         0,  0,  0, I::NormalItem},
    {Redstone_Comparator,           T::RedstoneComparator, "LcD",               5,      6000,  0,  0, I::NormalItem},
    {Block_of_Redstone,             T::Regular,            "",                  5,        30,  0,  0, I::DecorativeBlock},
    {Nether_Quartz_Ore,             T::Regular,            "",                  3,        15,  0,  0, I::DecorativeBlock},
    {Hopper,                        T::Hopper,             "",                  2,         0,  0,  0, I::NormalItem},
    {Block_of_Quartz,               T::Regular,            "",                0.8,         4,  2,  6, I::BuildingBlock},
    {Quartz_Stairs,                 T::Stairs,             "sLc",               2,         4,  0,  6, I::BuildingBlock},
    {Wood_Slab,                     T::Slab,               "sLcD",              2,        15,  5,  7, I::BuildingBlock},
    {Stained_Clay,                  T::Regular,            "",               1.25,         0, 15,  0, I::BuildingBlock},
    {Garland,                       T::Flat,               "sLcpdv",          0.2,         1,  0,  8, I::DecorativeBlock},
    {Acacia_Wood_Stairs,            T::Stairs,             "sLc",               2,        15,  0,  0, I::BuildingBlock},
    {Dark_Oak_Wood_Stairs,          T::Stairs,             "sLc",               2,        15,  0,  0, I::BuildingBlock},
    {Iron_Trapdoor,                 T::TrapDoor,           "TU",                5,        25,  1,  6, I::DecorativeBlock},
    {Lantern,                       T::Lantern,            "sTcpd",             0,         0,  0,  7, I::NormalItem},
    {Hay_Bale,                      T::Regular,            "",                0.5,       2.5,  0,  0, I::DecorativeBlock},
    {Carpet,                        T::Regular,            "sTLfpD",            2,       0.5, 15,  0, I::DecorativeBlock},
    {Hardened_Clay,                 T::Regular,            "",               1.25,        30,  0,  0, I::BuildingBlock},
    {Block_of_Coal,                 T::Regular,            "",                  5,        30,  0,  0, I::DecorativeBlock},
    {Packed_Ice,                    T::Regular,            "",                0.5,       2.5,  0,  0, I::BuildingBlock},
    {Red_Sandstone_Stairs,          T::Stairs,             "sc",                2,         0,  0,  0, I::NormalItem},
    {Red_Sandstone_Slab,            T::Slab,               "scD",               2,         0,  0,  0, I::NormalItem},
    {Grass_Path,                    T::Regular,            "",                  2,         0,  0,  0, I::BuildingBlock},
    {Item_Frame,                    T::ItemFrame,          "sTLfcpd",           0,         0,  0,  0, I::NormalItem},
    {Nether_Wart_Block,             T::Regular,            "",                  1,         5,  0, 11, I::DecorativeBlock},
    {Furniture,                     T::Furniture,          "c",                 2,         0,  0,  0, I::NormalItem},
    {SlopeWood,                     T::Slope,              "",                  2,         0,  0,  0, I::NormalItem},
    {SlopeStone,                    T::Slope,              "",                  2,         0,  0,  0, I::NormalItem},
    {SlopeGlass,                    T::Slope,              "",                  2,         0,  0,  0, I::NormalItem},
    {SlopeStainedClay,              T::Slope,              "",                  2,         0,  0,  0, I::NormalItem},
    {SlopeConcrete,                 T::Slope,              "",                  2,         0,  0,  0, I::NormalItem},
    {SlopeConcretePowder,           T::Slope,              "",                  2,         0,  0,  0, I::NormalItem},
    {SlopeWoodenPlanks,             T::Slope,              "",                  2,         0,  0,  0, I::NormalItem},
    {SlopeWool,                     T::Slope,              "",                  2,         0,  0,  0, I::NormalItem},
    {SlopeSpecial,                  T::Slope,              "",                  2,         0,  0,  0, I::NormalItem},
    {GiftBox,                       T::Regular,            "",                0.8,         0,  0,  5, I::BuildingBlock},
    {Piston_Extension,              T::Piston,             "Lc",                5,      6000,  0,  0, I::NormalItem},
    {Painting,                      T::Painting,           "sTLcp",             0,         0,  0,  0, I::NormalItem},
    {Sign_item,                     T::Sign,               "TLfcpd",            1,         5,  0,  0, I::BuildingBlock},
    {Cloud,                         T::Regular,            "",                  2,         0,  0,  0, I::None},
};

/// Burning time in ticks; how readily it catches and feeds fire.
struct StoredFuel {
    ItemId id;
    // Written even when it is 0, so Leaves, for example, end up with 0 ticks whatever the slot
    // held before.
    int burningTicks;
    // Fractions that Fixed turns into 65536ths. The two treat zero differently: encouragement is
    // written in any case, while a flammability of 0 leaves what the registry gave.
    float encouragement, flammability;
};
// Sapling shows both rules: 100 ticks, an encouragement of 1 stored as 65536, and the flammability
// of the registry because the row has 0. For Wool, 0.3 becomes 19661 and 0.6 becomes 39322.
constexpr StoredFuel StoredFuels[] = {
    {Wooden_Planks,          300, 0.05,  0.2},
    {Sapling,                100,    1,    0},
    {Flowing_Lava,         20000,    1,    0},
    {Wood,                   300, 0.05, 0.05},
    {Leaves,                   0,  0.3,  0.6},
    {Dead_Bush,                0,  0.6,    1},
    {Wool,                     0,  0.3,  0.6},
    {Flower,                   0,  0.6,    1},
    {TNT,                      0, 0.15,    1},
    {Oak_Wood_Stairs,        300, 0.05,  0.2},
    {Chest,                  300,    1,    0},
    {Crafting_Table,         300,    1,    0},
    {Oak_Fence,              300, 0.05,  0.2},
    {Wooden_Trapdoor,        300,    1,    0},
    {Vines,                    0, 0.15,    1},
    {Oak_fence_gate,         300, 0.05,  0.2},
    {Spruce_Wood_Stairs,       0, 0.05,  0.2},
    {Birch_Wood_Stairs,        0, 0.05,  0.2},
    {Jungle_Wood_Stairs,       0, 0.05,  0.2},
    {Wood_Slab,              150, 0.05,  0.2},
    {Garland,                  0, 0.15,    1},
    {Acacia_Wood_Stairs,       0, 0.05,  0.2},
    {Dark_Oak_Wood_Stairs,     0, 0.05,  0.2},
    {Iron_Trapdoor,          300,    1,    0},
    {Hay_Bale,                 0,  0.6,  0.2},
    {Carpet,                   0,  0.6,  0.2},
    {Block_of_Coal,        16000, 0.05, 0.05},
};

/// Light that it gives, and that it takes from what passes; 0 leaves the registry's value.
struct StoredLight {
    ItemId id;
    // The two are independent of each other. Since 0 means "no change", a row can't force a light
    // or a reduction down to zero; that would need an assignment of its own in ApplyStored after
    // this table has been read.
    uint8_t level, reduction;
};
// Flowing_Water keeps the registry's light level and gets 2 for both the sky light and the block
// light reduction. Flowing_Lava is the other way round: level 15, with both reductions left as
// they were.
constexpr StoredLight StoredLights[] = {
    {Flowing_Water,           0, 2},
    {Flowing_Lava,           15, 0},
    {Leaves,                  0, 1},
    {Brown_Mushroom,          1, 0},
    {Torch,                  14, 0},
    {Fire,                   15, 0},
    {Burning_Furnace,        13, 0},
    {Redstone_Torch_active,   7, 0},
    {Glowstone,              15, 0},
    {Enchantment_Table,      12, 0},
    {Inactive_Redstone_Lamp,  0, 1},
    {Campfire,               15, 0},
    {Beacon,                 15, 0},
    {Lantern,                14, 0},
    {GiftBox,                 1, 0},
};

// Puts a block into a submesh other than the default. An id without a row keeps the sub_mesh_id
// that a fresh Configuration has, as the registry step doesn't set this field.
struct StoredLayer {
    ItemId id;
    L layer;
};
// Glass, Glass_Pane and SlopeGlass share one layer. SlopeGlass has it in its plain slot only,
// because it also stands in PlainOnly and its decorated slot is cleared again.
constexpr StoredLayer StoredLayers[] = {
    {Flowing_Water, L::StillWater},
    {Flowing_Lava,  L::StillLava},
    {Leaves,        L::Leaves},
    {Glass,         L::BlocksTranspert},
    {Fire,          L::Fire},
    {Glass_Pane,    L::BlocksTranspert},
    {SlopeGlass,    L::BlocksTranspert},
    {Painting,      L::Painting},
};

// Makes one block equal to another by copying its complete plain slot, not just the fields that
// the Stored tables name.
struct Copy {
    // The target comes first, as in an assignment. Swapped, a row would overwrite the source and
    // with it spoil the other rows that copy from the same source.
    ItemId to, from;
};
// No target is also a source here, so the order of the rows doesn't matter; a chain would need the
// row that fills its source to come first. A target loses what the registry gave it.
// Spruce_fence_gate, for example, takes over from Oak_fence_gate the light values as well as 300
// burning ticks, an encouragement of 3277 and a flammability of 13107.
constexpr Copy Copies[] = {
    {Standing_Sign,       Sign_item},
    {Nether_Wart,         Crops},
    {Carrot_Block,        Crops},
    {Potato_Block,        Crops},
    {Beetroot_Block,      Crops},
    {Sunflower,           Shrub},
    {Spruce_fence_gate,   Oak_fence_gate},
    {Birch_fence_gate,    Oak_fence_gate},
    {Jungle_fence_gate,   Oak_fence_gate},
    {Dark_Oak_fence_gate, Oak_fence_gate},
    {Acacia_fence_gate,   Oak_fence_gate},
    {Red_Nether_Brick,    Nether_Brick},
};

/// Kinds whose decorated slot keeps the defaults.
constexpr ItemId PlainOnly[] = {
    Powered_Rail, Detector_Rail, Sticky_Piston, Cobweb, Piston, Rail, Activator_Rail, Hopper, Red_Sandstone_Stairs,
    Red_Sandstone_Slab, Furniture, SlopeWood, SlopeStone, SlopeGlass, SlopeStainedClay, SlopeConcrete,
    SlopeConcretePowder, SlopeWoodenPlanks, SlopeWool, SlopeSpecial,
};

/// Boxes by x, y and z, then the part of the tile by u and v; what isn't named is the whole cell and tile.
struct StoredBox {
    FaceType type;
    // The bounds go in pairs by axis, from and to, and not as one corner followed by the other.
    // Equal bounds are allowed and give a flat piece, as for FenceGate00 with z at 0.5. Values
    // above 1 are allowed too: ArmorStand5 reaches up to y = 2, into the cell above.
    float x0, x1, y0, y1, z0, z1;
    // The defaults let a row end after the six bounds and still show the whole tile. The values
    // aren't limited to 1: the water and lava rows go to 32 and Painting goes to 2.
    float u0 = 0, u1 = 1, v0 = 0, v1 = 1;
};
constexpr StoredBox StoredBoxes[] = {
    {FaceType::BedUp, 0.01f, 0.99f, 0, 0.6875f, 0.01f, 0.99f},
    {FaceType::BedDown, 0, 1, 0.375f, 0.6875f, 0, 1},
    {FaceType::Stairs0, 0, 1, 0, 0.5f, 0, 1},
    {FaceType::Stairs1, 0, 1, 0.5f, 1, 0.5f, 1},
    {FaceType::DoorSouth, 0, 1, 0, 1, 0.8125f, 1},
    {FaceType::DoorEast, 0, 0.1875f, 0, 1, 0, 1},
    {FaceType::DoorNorth, 0, 1, 0, 1, 0, 0.1875f},
    {FaceType::DoorWest, 0.8125f, 1, 0, 1, 0, 1},
    {FaceType::FenceStone0, 0.2f, 0.8f, 0, 1, 0.2f, 0.8f},
    {FaceType::FenceStoneWest, 0, 0.2f, 0, 0.8f, 0.3f, 0.7f},
    {FaceType::FenceStoneNorth, 0.3f, 0.7f, 0, 0.8f, 0.8f, 1},
    {FaceType::FenceStoneEast, 0.8f, 1, 0, 0.8f, 0.3f, 0.7f},
    {FaceType::FenceStoneSouth, 0.3f, 0.7f, 0, 0.8f, 0, 0.2f},
    {FaceType::Fence0, 0.3f, 0.7f, 0, 1, 0.3f, 0.7f},
    {FaceType::FenceWest0, 0, 0.3f, 0.7f, 0.9f, 0.4f, 0.6f},
    {FaceType::FenceWest1, 0, 0.3f, 0.3f, 0.5f, 0.4f, 0.6f},
    {FaceType::FenceNorth0, 0.4f, 0.6f, 0.7f, 0.9f, 0.7f, 1},
    {FaceType::FenceNorth1, 0.4f, 0.6f, 0.3f, 0.5f, 0.7f, 1},
    {FaceType::FenceEast0, 0.7f, 1, 0.7f, 0.9f, 0.4f, 0.6f},
    {FaceType::FenceEast1, 0.7f, 1, 0.3f, 0.5f, 0.4f, 0.6f},
    {FaceType::FenceSouth0, 0.4f, 0.6f, 0.7f, 0.9f, 0, 0.3f},
    {FaceType::FenceSouth1, 0.4f, 0.6f, 0.3f, 0.5f, 0, 0.3f},
    {FaceType::FenceGate00, 0, 0.125f, 0.25f, 0.9375f, 0.5f, 0.5f},
    {FaceType::FenceGate01, 0.875f, 1, 0.25f, 0.9375f, 0.5f, 0.5f},
    {FaceType::FenceGate02, 0.125f, 0.875f, 0.3125f, 0.5f, 0.5f, 0.5f},
    {FaceType::FenceGate03, 0.125f, 0.875f, 0.6875f, 0.875f, 0.5f, 0.5f},
    {FaceType::FenceGate04, 0.375f, 0.625f, 0.464f, 0.6875f, 0.5f, 0.5f},
    {FaceType::FenceGate10, 0, 0, 0.25f, 0.9375f, 0.5f, 0.625f},
    {FaceType::FenceGate11, 0, 0, 0.3125f, 0.875f, 0.875f, 1},
    {FaceType::FenceGate12, 0, 0, 0.3125f, 0.5f, 0.625f, 0.875f},
    {FaceType::FenceGate13, 0, 0, 0.6875f, 0.875f, 0.625f, 0.875f},
    {FaceType::FenceGate14, 1, 1, 0.25f, 0.9375f, 0.5f, 0.625f},
    {FaceType::FenceGate15, 1, 1, 0.3125f, 0.875f, 0.875f, 1},
    {FaceType::FenceGate16, 1, 1, 0.3125f, 0.5f, 0.625f, 0.875f},
    {FaceType::FenceGate17, 1, 1, 0.6875f, 0.875f, 0.625f, 0.875f},
    {FaceType::WallSignSouth, 0, 1, 0.3f, 0.9f, 0.9f, 1},
    {FaceType::WallSignEast, 0, 0.1f, 0.3f, 0.9f, 0, 1},
    {FaceType::WallSignNorth, 0, 1, 0.3f, 0.9f, 0, 0.1f},
    {FaceType::WallSignWest, 0.9f, 1, 0.3f, 0.9f, 0, 1},
    {FaceType::Sign0, 0.45f, 0.55f, 0, 0.4f, 0.45f, 0.55f},
    {FaceType::SignSouth, 0, 1, 0.4f, 1, 0.45f, 0.55f},
    {FaceType::SignEast, 0.45f, 0.55f, 0.4f, 1, 0, 1},
    {FaceType::SignNorth, 0, 1, 0.4f, 1, 0.45f, 0.55f},
    {FaceType::SignWest, 0.45f, 0.55f, 0.4f, 1, 0, 1},
    {FaceType::BackFace, 0.0625f, 0.9375f, 0.0625f, 0.9375f, 0.0625f, 0.9375f},
    {FaceType::Cocoa0, 0.375f, 0.625f, 0.4375f, 0.75f, 0.6875f, 0.9375f, 0.75f, 1, 0.75f, 1},
    {FaceType::Cocoa1, 0.34375f, 0.65625f, 0.25f, 0.75f, 0.625f, 0.9375f, 0.6875f, 1, 0.75f, 1},
    {FaceType::Cocoa2, 0.3125f, 0.6875f, 0.0625f, 0.75f, 0.5625f, 0.9375f, 0.6875f, 1, 0.75f, 1},
    {FaceType::Water0, 0, 1, 0, 1, 0, 1, 0, 32, 0, 32},
    {FaceType::Water1, 0, 1, 0, 1, 0, 1, 0, 32, 0, 32},
    {FaceType::Lava0, 0.0001f, 0.9999f, 0.0001f, 1, 0.0001f, 0.9999f, 0, 32, 0, 32},
    {FaceType::Lava1, 0.0001f, 0.9999f, 0.0001f, 1, 0.0001f, 0.9999f, 0, 32, 0, 32},
    {FaceType::Cake, 0.0625f, 1, 0, 0.625f, 0.0625f, 0.9375f},
    {FaceType::FPot00, 0.3125f, 0.6875f, 0, 0.3125f, 0.3125f, 0.6875f},
    {FaceType::FPot01, 0.3125f, 0.375f, 0.3125f, 0.375f, 0.3125f, 0.6875f},
    {FaceType::FPot02, 0.625f, 0.6875f, 0.3125f, 0.375f, 0.3125f, 0.6875f},
    {FaceType::FPot03, 0.375f, 0.625f, 0.3125f, 0.375f, 0.3125f, 0.375f},
    {FaceType::FPot04, 0.375f, 0.625f, 0.3125f, 0.375f, 0.625f, 0.6875f},
    {FaceType::FPot10, 0.375f, 0.625f, 0.3125f, 1, 0.375f, 0.625f},
    {FaceType::GlassPlaneH, 0, 1, 0, 0.9999f, 0.45f, 0.55f},
    {FaceType::GlassPlaneV, 0.45f, 0.55f, 0, 1, 0, 1},
    {FaceType::GlassPlaneS, 0.45f, 0.55f, 0, 1, 0.5f, 1},
    {FaceType::GlassPlaneN, 0.45f, 0.55f, 0, 1, 0, 0.5f},
    {FaceType::GlassPlaneE, 0, 0.5f, 0, 0.9999f, 0.45f, 0.55f},
    {FaceType::GlassPlaneW, 0.5f, 1, 0, 0.9999f, 0.45f, 0.55f},
    {FaceType::Painting, 0, 1, 0, 1, 0, 1, 0, 2, 0, 2},
    {FaceType::ItemFrame00, 0.1875f, 0.8125f, 0.1875f, 0.8125f, 0.96875f, 1},
    {FaceType::ItemFrame01, 0.125f, 0.875f, 0.8125f, 0.875f, 0.9375f, 1},
    {FaceType::ItemFrame02, 0.125f, 0.875f, 0.125f, 0.1875f, 0.9375f, 1},
    {FaceType::ItemFrame03, 0.8125f, 0.875f, 0.125f, 0.875f, 0.9375f, 1},
    {FaceType::ItemFrame04, 0.125f, 0.1875f, 0.125f, 0.875f, 0.9375f, 1},
    {FaceType::ItemFrame10, 0, 0.03125f, 0.1875f, 0.8125f, 0.1875f, 0.8125f},
    {FaceType::ItemFrame11, 0, 0.0625f, 0.8125f, 0.875f, 0.125f, 0.875f},
    {FaceType::ItemFrame12, 0, 0.0625f, 0.125f, 0.1875f, 0.125f, 0.875f},
    {FaceType::ItemFrame13, 0, 0.0625f, 0.125f, 0.875f, 0.8125f, 0.875f},
    {FaceType::ItemFrame14, 0, 0.0625f, 0.125f, 0.875f, 0.125f, 0.1875f},
    {FaceType::ItemFrame20, 0.1875f, 0.8125f, 0.1875f, 0.8125f, 0, 0.03125f},
    {FaceType::ItemFrame21, 0.125f, 0.875f, 0.8125f, 0.875f, 0, 0.0625f},
    {FaceType::ItemFrame22, 0.125f, 0.875f, 0.125f, 0.1875f, 0, 0.0625f},
    {FaceType::ItemFrame23, 0.8125f, 0.875f, 0.125f, 0.875f, 0, 0.0625f},
    {FaceType::ItemFrame24, 0.125f, 0.1875f, 0.125f, 0.875f, 0, 0.0625f},
    {FaceType::ItemFrame30, 0.96875f, 1, 0.1875f, 0.8125f, 0.1875f, 0.8125f},
    {FaceType::ItemFrame31, 0.9375f, 1, 0.8125f, 0.875f, 0.125f, 0.875f},
    {FaceType::ItemFrame32, 0.9375f, 1, 0.125f, 0.1875f, 0.125f, 0.875f},
    {FaceType::ItemFrame33, 0.9375f, 1, 0.125f, 0.875f, 0.8125f, 0.875f},
    {FaceType::ItemFrame34, 0.9375f, 1, 0.125f, 0.875f, 0.125f, 0.1875f},
    {FaceType::Anvil00, 0, 1, 0, 0.0625f, 0.25f, 0.75f},
    {FaceType::Anvil01, 0.0625f, 0.9375f, 0, 0.0625f, 0.1875f, 0.25f},
    {FaceType::Anvil02, 0.0625f, 0.9375f, 0, 0.0625f, 0.75f, 0.8125f},
    {FaceType::Anvil03, 0.0625f, 0.9375f, 0.0625f, 0.25f, 0.25f, 0.75f},
    {FaceType::Anvil04, 0.25f, 0.75f, 0.25f, 0.3125f, 0.3125f, 0.75f},
    {FaceType::Anvil05, 0.375f, 0.625f, 0.3125f, 0.625f, 0.3125f, 0.75f},
    {FaceType::Anvil06, 0.125f, 0.875f, 0.625f, 1, 0.25f, 0.75f},
    {FaceType::Anvil07, 0.875f, 1, 0.6875f, 0.9375f, 0.25f, 0.75f},
    {FaceType::Anvil08, 0, 0.125f, 0.6875f, 0.9375f, 0.25f, 0.75f},
    {FaceType::Anvil09, 0.1875f, 0.8125f, 0.6875f, 0.9375f, 0.1875f, 0.25f},
    {FaceType::Anvil10, 0.1875f, 0.8125f, 0.6875f, 0.9375f, 0.75f, 0.8125f},
    {FaceType::Lever00, 0.25f, 0.75f, 0, 0.125f, 0.125f, 0.875f},
    {FaceType::Lever01, 0.3125f, 0.375f, 0.125f, 0.5f, 0.5f, 0.5625f},
    {FaceType::Lever02, 0.625f, 0.6875f, 0.125f, 0.5f, 0.5f, 0.5625f},
    {FaceType::Lever03, 0.375f, 0.625f, 0.4375f, 0.5625f, 0.46875f, 0.59375f},
    {FaceType::Redstone_Repeater0, 0, 1, 0, 0.1875f, 0, 1},
    {FaceType::Redstone_Repeater1, 0.3125f, 0.6875f, 0, 0.375f, 0.125f, 0.1875f},
    {FaceType::Redstone_Repeater1a, 0.3125f, 0.6875f, 0.375f, 0.4375f, 0.125f, 0.28125f},
    {FaceType::Redstone_Repeater2, 0.3125f, 0.6875f, 0, 0.375f, 0.8125f, 0.875f},
    {FaceType::Redstone_Repeater2a, 0.3125f, 0.6875f, 0.375f, 0.4375f, 0.71875f, 0.875f},
    {FaceType::Button, 0.3125f, 0.625f, 0, 0.18f, 0.375f, 0.5625f},
    {FaceType::Tripwire_Hook0, 0.25f, 0.75f, 0, 0.125f, 0, 0.75f},
    {FaceType::Tripwire_Hook1, 0.4375f, 0.5625f, 0, 0.4375f, 0.4375f, 0.5625f},
    {FaceType::Tripwire_Hook2, 0.3125f, 0.6875f, 0.46875f, 0.84375f, 0.46875f, 0.53125f},
    {FaceType::Tripwire_Hook3, 0.1875f, 0.8125f, 0, 0, 0, 1},
    {FaceType::Piston_Head0, 0.25f, 0.75f, 0.4375f, 0.5625f, 0.09375f, 1},
    {FaceType::Piston_Head0a, 0.4375f, 0.5625f, 0.25f, 0.75f, 0.09375f, 1},
    {FaceType::Piston_Head1, 0, 1, 0, 1, 0, 0.09375f},
    {FaceType::Piston_Extension0, 0, 1, 0, 1, 0.09375f, 1},
    {FaceType::Piston_Extension1, 0.25f, 0.75f, 0.4375f, 0.5625f, 0, 0.09375f},
    {FaceType::Piston_Extension1a, 0.4375f, 0.5625f, 0.25f, 0.75f, 0, 0.09375f},
    {FaceType::Cauldron0, 0, 1, 0.25f, 0.25f, 0, 1},
    {FaceType::Cauldron1, 0, 0.125f, 0, 1, 0, 1, 0, 1, 0, 0.6875f},
    {FaceType::Cauldron2, 0.875f, 1, 0, 1, 0, 1, 0, 1, 0, 0.6875f},
    {FaceType::Cauldron3, 0, 1, 0, 1, 0, 0.125f, 0, 1, 0, 0.6875f},
    {FaceType::Cauldron4, 0, 1, 0, 1, 0.875f, 1, 0, 1, 0, 0.6875f},
    {FaceType::CauldronL, 0.1f, 0.9f, 0.25f, 0.25f, 0.1f, 0.9f},
    {FaceType::BrewingStand0, 0, 1, 0, 0.125f, 0, 1},
    {FaceType::BrewingStand1, 0.375f, 0.625f, 0.125f, 0.9375f, 0.875f, 1},
    {FaceType::BrewingStand2, 0.25f, 0.75f, 0.9375f, 0.9375f, 0.375f, 0.875f},
    {FaceType::BrewingStand3, 0.125f, 0.875f, 0.9375f, 0.9375f, 0.5625f, 0.6875f},
    {FaceType::BrewingStand4, 0.4375f, 0.5625f, 0.9375f, 0.9375f, 0.25f, 0.375f},
    {FaceType::BrewingStandP, 0.1875f, 0.8125f, 0.125f, 0.925f, 0.25f, 0.25f},
    {FaceType::RedstoneComparator0, 0, 1, 0, 0.1875f, 0, 1},
    {FaceType::RedstoneComparator1, 0.21875f, 0.34375f, 0, 0.4375f, 0.203125f, 0.265625f},
    {FaceType::RedstoneComparator1a, 0.21875f, 0.34375f, 0.4375f, 0.5f, 0.140625f, 0.265625f},
    {FaceType::RedstoneComparator2, 0.65625f, 0.78125f, 0, 0.4375f, 0.203125f, 0.265625f},
    {FaceType::RedstoneComparator2a, 0.65625f, 0.78125f, 0.4375f, 0.5f, 0.140625f, 0.265625f},
    {FaceType::RedstoneComparator3, 0.4375f, 0.5625f, 0, 0.3125f, 0.796875f, 0.859375f},
    {FaceType::RedstoneComparator3a, 0.4375f, 0.5625f, 0.3125f, 0.375f, 0.734375f, 0.859375f},
    {FaceType::Hopper0, 0, 1, 0.625f, 1, 0, 0.125f},
    {FaceType::Hopper1, 0, 1, 0.625f, 1, 0.875f, 1},
    {FaceType::Hopper2, 0.875f, 1, 0.625f, 1, 0.125f, 0.875f},
    {FaceType::Hopper3, 0, 0.125f, 0.625f, 1, 0.125f, 0.875f},
    {FaceType::Hopper4, 0.125f, 0.875f, 0.625f, 0.625f, 0.125f, 0.875f},
    {FaceType::Hopper5, 0.375f, 0.625f, 0.125f, 0.125f, 0.375f, 0.625f},
    {FaceType::Hopper7, 0.375f, 0.625f, 0, 0.125f, 0.375f, 0.625f},
    {FaceType::Lantern0, 0.15625f, 0.84375f, 0, 0.78125f, 0.15625f, 0.84375f},
    {FaceType::Lantern1, 0.28125f, 0.71875f, 0.78125f, 0.90625f, 0.28125f, 0.71875f},
    {FaceType::Lantern2, 0.46875f, 0.53125f, 0.90625f, 1, 0.46875f, 0.53125f},
    {FaceType::Campfire0, 0.1875f, 0.8125f, 0, 0.0625f, 0.1875f, 0.8125f},
    {FaceType::Campfire1, 0, 0.1875f, 0, 0.25f, 0, 0.8125f},
    {FaceType::Campfire2, 0.1875f, 1, 0, 0.25f, 0, 0.1875f},
    {FaceType::Campfire3, 0.8125f, 1, 0, 0.25f, 0.1875f, 1},
    {FaceType::Campfire4, 0, 0.8125f, 0, 0.25f, 0.8125f, 1},
    {FaceType::ArmorStand0, 0.4375f, 0.5625f, 0, 0.6875f, 0.4375f, 0.5625f},
    {FaceType::ArmorStand1, 0.21875f, 0.78125f, 0.6875f, 0.8125f, 0.4375f, 0.5625f},
    {FaceType::ArmorStand2, 0.21875f, 0.34375f, 0.8125f, 1.5f, 0.4375f, 0.5625f},
    {FaceType::ArmorStand3, 0.65625f, 0.78125f, 0.8125f, 1.5f, 0.4375f, 0.5625f},
    {FaceType::ArmorStand4, 0, 1, 1.5f, 1.625f, 0.4375f, 0.5625f},
    {FaceType::ArmorStand5, 0.4375f, 0.5625f, 1.625f, 2, 0.4375f, 0.5625f},
};

// clang-format on

constexpr uint8_t Flag(bool value) {
    // Yes is 255 and not 1, the same value that ApplyTrait writes for a set flag. Code that reads
    // these bytes has to test for non-zero; a comparison with 1 would fail.
    return value ? 255 : 0;
}
// Converts to fixed point with 16 bits after the point, rounded to the nearest step: 0.05 gives
// 3276.8 and so 3277. The product is formed in double, where it is exact for a float. The result
// fits into 32 bits as long as the value stays below 32768, far above the fractions up to 1 used
// here.
int32_t Fixed(float value) {
    return int32_t(std::lround(double(value) * 65536));
}

// Index into the block table for an id with a decor value. Decor 0 names the plain slot, which the
// Stored tables fill, and decor 1 the slot that FillDecorated derives from it.
int Slot(ItemId id, int decor) {
    return Configuration::SlotOf(int(id), decor);
}

// Sets seven fields and leaves the others alone, so shape, hardness, sound and the like stay at
// their defaults until a Stored table writes them. A block without any stored row, such as
// Pumpkin, has nothing beyond these seven. The slot receives plain values, so a later change in
// the registry doesn't reach it.
void TakeFromRegistry(Configuration& slot, ItemId id, uint8_t decor) {
    const Block& block = BlockSet::GetBlock(id, decor);
    slot.is_collider = Flag(block.IsCollider());
    slot.transparency = Flag(block.IsTransparent());
    slot.light_transparency = Flag(block.IsTransparentForLight());
    slot.light_level = block.LightLevel();
    slot.sky_light_reduction = block.SkyLightReduction();
    slot.block_light_reduction = block.BlockLightReduction();
    // The same scale of 65536 as in Fixed, but the cast drops any fraction instead of rounding. A
    // stored flammability can therefore differ by one step from the same number taken from here.
    slot.flammability = int32_t(block.Flammability() * 65536);
}

// A letter moves its field in one direction only, and there is none for the way back: leaving out
// T doesn't make a block opaque that the registry calls transparent. A letter without a case is
// passed over silently, so a typing error shows up only in the behaviour of the block. Case
// matters, as with u and U.
void ApplyTrait(Configuration& slot, char trait) {
    switch (trait) {
        case 's': slot.solid = 0; break;
        case 'T': slot.transparency = 255; break;
        case 'L': slot.light_transparency = 255; break;
        // Some flags are turned off by their letter and others turned on. Falling is stored as
        // missing levitation, hence 0, while d and v below write 255.
        case 'f': slot.levitation = 0; break;
        case 'c': slot.is_cube = 0; break;
        // Overrides the collider flag of the registry. For a row without p the registry's answer
        // stays.
        case 'p': slot.is_collider = 0; break;
        case 'u': slot.is_destroyable = 0; break;
        case 'd': slot.destroy_after = 255; break;
        case 'v': slot.is_vines = 255; break;
        // U and D write the same field, so of the two the later letter in a string would win. No
        // row has both. They are independent of c: Snow has D but no c, so it lies in the lower
        // part of the cell and still counts as a cube.
        case 'U': slot.slab_type = uint8_t(SlabType::Up); break;
        case 'D': slot.slab_type = uint8_t(SlabType::Down); break;
    }
}

// Writes plain slots only and expects the registry values to be in place already. The base rows
// come first, then the smaller tables that refine them, and the copies near the end, so that a
// copied block also receives the fuel, light and layer of its source.
void ApplyStored(BlockMap::Configurations& config) {
    for (const StoredBlock& row : StoredBlocks) {
        Configuration& slot = config[Slot(row.id, 0)];
        // Shape, inventory and layer are stored in a single byte each. The explicit cast would cut
        // an enum value above 255 without a warning, unlike the braces of the tables.
        slot.block_type = uint8_t(row.shape);
        // Works on top of the registry values. For Sapling, "sTLfcpd" clears solid, levitation,
        // is_cube and is_collider and sets transparency, light_transparency and destroy_after to
        // 255. An empty string, as for Stone, changes nothing.
        for (const char* trait = row.traits; *trait; trait++) ApplyTrait(slot, *trait);
        slot.hardness = row.hardness;
        slot.blast_resistance = row.blastResistance;
        slot.max_decor_id = row.maxDecorId;
        slot.sound_type = row.sound;
        slot.inventory_type = uint8_t(row.inventory);
    }
    for (const StoredFuel& row : StoredFuels) {
        Configuration& slot = config[Slot(row.id, 0)];
        slot.burning_ticks = row.burningTicks;
        slot.fire_enc = Fixed(row.encouragement);
        // The test keeps a missing value from erasing what TakeFromRegistry set. Without it, Chest
        // and Crafting_Table would end with a flammability of 0 whatever the registry says.
        if (row.flammability > 0) slot.flammability = Fixed(row.flammability);
    }
    for (const StoredLight& row : StoredLights) {
        Configuration& slot = config[Slot(row.id, 0)];
        if (row.level) slot.light_level = row.level;
        // One stored number serves both kinds of light. A block that weakens sky light and block
        // light differently can't be described by this table and has to get its values from the
        // registry.
        if (row.reduction) slot.sky_light_reduction = slot.block_light_reduction = row.reduction;
    }
    for (const StoredLayer& row : StoredLayers) config[Slot(row.id, 0)].sub_mesh_id = uint8_t(row.layer);
    // The one block with an explosion power of its own, so it has no table. It is set before
    // FillDecorated runs, which carries it over to the decorated slot.
    config[Slot(TNT, 0)].explosion_power = 4;
    // Has to follow the loops above, or the targets would miss part of the values. It also
    // replaces whatever was written to a target before, so corrections for a single target belong
    // below this line.
    for (const Copy& copy : Copies) config[Slot(copy.to, 0)] = config[Slot(copy.from, 0)];
    // The copy from Crops has just put 7 here. Ahead of the copies, this assignment would be lost.
    config[Slot(Nether_Wart, 0)].max_decor_id = 3;
}

// Needs the finished plain slots. It works from the general to the special: copy the plain slot,
// clear the exceptions, then build a few slots from the registry. Moving an earlier step behind a
// later one would undo the later one.
void FillDecorated(BlockMap::Configurations& config) {
    // Copies the complete slot, including corrections made at the end of ApplyStored; the
    // decorated Nether_Wart therefore has the limit of 3 as well.
    auto take = [&](ItemId id) { config[Slot(id, 1)] = config[Slot(id, 0)]; };
    for (const StoredBlock& row : StoredBlocks) take(row.id);
    // The targets of Copies have no rows in StoredBlocks, so the loop above doesn't reach them.
    for (const Copy& copy : Copies) take(copy.to);
    // These ids also have rows in StoredBlocks and were filled two lines above. Clearing has to
    // come afterwards, or the copy would bring the values back.
    for (ItemId id : PlainOnly) config[Slot(id, 1)].Clear();

    // Starts a slot anew from the registry, asking for the block with this very decor value
    // instead of decor 0. It returns a reference into the table, so the caller can go on setting
    // fields in place.
    auto takeOwn = [&](ItemId id, uint8_t decor) -> Configuration& {
        Configuration& slot = config[Slot(id, decor)];
        // Removes what the copies above may have left. Since TakeFromRegistry writes only some of
        // the fields, hardness, traits and the rest of the plain block would otherwise show
        // through.
        slot.Clear();
        TakeFromRegistry(slot, id, decor);
        return slot;
    };
    // Replaces the copy made from the plain Shrub. The shape has to be set again by hand because
    // the registry step doesn't provide it; the stored hardness of 2 and the other numbers of the
    // row don't return.
    takeOwn(Shrub, 1).block_type = uint8_t(T::Cross);
    // Pumpkin has no stored row, so neither loop above has filled this slot. It gets the registry
    // values for decor 1 and the defaults for the rest.
    takeOwn(Pumpkin, 1);
    // At decor 8 both stems change from the crossed shape of their stored rows to FlatInMiddle. As
    // the slot has been cleared, solid has to be switched off again, which the trait s does for
    // the plain slot.
    for (ItemId stem : {Pumpkin_Stem, Melon_Stem}) {
        Configuration& grown = takeOwn(stem, 8);
        grown.block_type = uint8_t(T::FlatInMiddle);
        grown.solid = 0;
    }
}

}  // namespace

// The registry has to be ready before the first call, since its values are read once and then
// kept. The language lets one thread build the table while others wait for it. Nothing that runs
// during the building may call this function again: entering the initialisation of a static a
// second time from within itself is undefined behaviour. The reference stays valid until the
// program ends its statics.
const BlockMap::Configurations& BlockMap::config() {
    static const Configurations table = [] {
        Configurations config;
        // Goes through the named ids, so numbers without a name keep the defaults, as do the ids
        // from 256 up. The id itself serves as the index here, which relies on Slot returning just
        // that number for decor 0; if SlotOf changes, this line has to follow.
        for (const EnumNames::Member& id : NamesOf<ItemId>().Members())
            if (id.Value < 256) TakeFromRegistry(config[size_t(id.Value)], ItemId(id.Value), 0);
        // Comes after the registry loop because the stored values take precedence where both have
        // one. In the other order the registry would, for instance, make a block a collider again
        // after its trait p had switched that off.
        ApplyStored(config);
        FillDecorated(config);
        return config;
    }();
    return table;
}

// Indexed by the number of the FaceType. Unlike config() it can be called before the registry is
// ready, because it reads nothing but the constants above.
const BlockMap::FaceConfigurations& BlockMap::face_config() {
    static const FaceConfigurations table = [] {
        FaceConfigurations boxes{};
        // Gives each face type the whole cell and the whole tile first, so a type without a row in
        // StoredBoxes is still a full box. The order is x, y, z, u and v, each as from and to; the
        // closing pair of 0.5 is the same for every entry, which is why StoredBox doesn't carry
        // it.
        for (int i = 0; i < int(FaceType::COUNT); i++) boxes[i] = {0, 1, 0, 1, 0, 1, 0, 1, 0, 1, 0.5f, 0.5f};
        // Replaces the complete entry and not single bounds. Fence0, for example, becomes 0.3 to
        // 0.7 in x and z with the full height, and its u and v run from 0 to 1 through the
        // defaults of StoredBox. This has to follow the loop above, which would otherwise reset it
        // to the whole cell.
        for (const StoredBox& b : StoredBoxes)
            boxes[size_t(b.type)] = {b.x0, b.x1, b.y0, b.y1, b.z0, b.z1, b.u0, b.u1, b.v0, b.v1, 0.5f, 0.5f};
        return boxes;
    }();
    return table;
}

}  // namespace Vantor::Cubora
