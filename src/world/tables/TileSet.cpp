/*
 * Finds where in a texture a given face of a block takes its picture from. TexturePosition turns
 * the wanted direction by the way the block faces, then asks for six tiles and picks one.
 * Paintings get theirs computed from a picture's size and place, other kinds go from kind, decor
 * and extra data to a tile id and from there into a table of tile sets. That table is unpacked
 * once from the flat array of TileMap and only read afterwards. The result does not say which
 * texture it belongs to, so a caller has to tell paintings from other blocks by the item id.
 */
#include "world/tables/TileSet.h"

#include <climits>
#include <stdexcept>
#include <vector>

#include "world/tables/TileMap.h"

namespace Vantor::Cubora {
namespace {

using enum ItemId;

// Marks a row that takes every decor. It is compared as a marker and not as an upper bound, so
// firstDecor of such a row is not looked at and even a negative decor matches.
constexpr int Any = INT_MAX;

// clang-format off

/// Decors from first to last show the tiles of tile ids that count up with them, or all of the same one. The first row
/// that holds a decor counts.
struct Row {
    ItemId id;
    // The tile is counted from firstDecor, and lastTile is only compared with firstTile to tell a
    // counting row from a fixed one. Nothing stops the count at lastTile, so both spans of a
    // counting row must be equally long. A row that ends in Any must keep both tiles equal, or a
    // large decor would run out of the tile table.
    int firstDecor, lastDecor, firstTile, lastTile;
};
// Order matters within one kind: a row for single decors must stand before the row with Any, as
// for Sponge, where decor 1 gives 91 and the rest 90. Swapped, the Any row would hide the other.
// Kinds are split into several rows where their tile ids do not run on: Carpet 9 is 182, but
// Carpet 10 is 184, because 183 belongs to Sugar_Canes. Tile ids must stay below TileMap::TileIds.
constexpr Row Rows[] = {
    {Cobblestone,                    0, Any,   5,   5},
    {Bedrock,                        0, Any,  11,  11},
    {Gravel,                         0, Any,  89,  89},
    {Gold_Ore,                       0, Any,  14,  14},
    {Iron_Ore,                       0, Any,  60,  60},
    {Coal_Ore,                       0, Any,   4,   4},
    {Glass,                          0, Any,  12,  12},
    {Lapis_Lazuli_Ore,               0, Any,  62,  62},
    {Lapis_Lazuli_Block,             0, Any,  92,  92},
    {Dispenser,                      0, Any, 354, 354},
    {Sticky_Piston,                  0, Any, 371, 371},
    {Dead_Bush,                      0, Any,  76,  76},
    {Piston,                         0, Any, 370, 370},
    {Dandelion,                      0, Any, 190, 190},
    {Brown_Mushroom,                 0, Any, 191, 191},
    {Red_Mushroom,                   0, Any, 192, 192},
    {Block_of_Gold,                  0, Any, 116, 116},
    {Block_of_Iron,                  0, Any, 117, 117},
    {Bricks,                         0, Any, 125, 125},
    {TNT,                            0, Any, 126, 126},
    {Bookshelf,                      0, Any, 127, 127},
    {Moss_Stone,                     0, Any,  66,  66},
    {Obsidian,                       0, Any,  61,  61},
    {Torch,                          0, Any, 211, 211},
    {Fire,                           0, Any, 235, 235},
    {Monster_Spawner,                0, Any, 124, 124},
    {Oak_Wood_Stairs,                0, Any, 200, 200},
    {Diamond_Ore,                    0, Any,   7,   7},
    {Block_of_Diamond,               0, Any, 118, 118},
    {Crafting_Table,                 0, Any,   6,   6},
    {Furnace,                        0, Any,  18,  18},
    {Burning_Furnace,                0, Any,   1,   1},
    {Standing_Sign,                  0, Any,  48,  48},
    {Ladder,                         0, Any, 236, 236},
    {Cobblestone_Stairs,             0, Any,   5,   5},
    {Wall_Sign,                      0, Any,  48,  48},
    {Stone_Pressure_Plate,           0, Any, 356, 356},
    {Wooden_Pressure_Plate,          0, Any, 357, 357},
    {Redstone_Ore,                   0, Any,  25,  25},
    {Snow,                           0, Any,  33,  33},
    {Ice,                            0, Any, 130, 130},
    {Snow_Block,                     0, Any,  33,  33},
    {Cactus,                         0, Any,   2,   2},
    {Clay_Block,                     0, Any,  64,  64},
    {Sugar_Canes,                    0, Any, 183, 183},
    {Netherrack,                     0, Any, 341, 341},
    {Soul_Sand_Block,                0, Any, 344, 344},
    {Glowstone,                      0, Any,  13,  13},
    {Portal,                         0, Any, 342, 342},
    {Cake_Block,                     0, Any, 245, 245},
    {Iron_Bars,                      0, Any, 193, 193},
    {Glass_Pane,                     0, Any,  12,  12},
    {Melon_block,                    0, Any, 222, 222},
    {Vines,                          0, Any,  43,  43},
    {Oak_fence_gate,                 0, Any,  54,  54},
    {Brick_Stairs,                   0, Any, 125, 125},
    {Stone_Brick_Stairs,             0, Any, 137, 137},
    {Mycelium,                       0, Any, 141, 141},
    {Lily_Pad,                       0, Any, 210, 210},
    {Nether_Brick,                   0, Any, 143, 143},
    {Nether_Brick_Fence,             0, Any, 143, 143},
    {Nether_Brick_Stairs,            0, Any, 143, 143},
    {Enchantment_Table,              0, Any, 244, 244},
    {Cauldron,                       0, Any, 376, 376},
    {Inactive_Redstone_Lamp,         0, Any, 369, 369},
    {Active_Redstone_Lamp,           0, Any, 368, 368},
    {Dropper,                        0, Any, 353, 353},
    {Sandstone_Stairs,               0, Any,  93,  93},
    {Emerald_Ore,                    0, Any,  63,  63},
    {Block_of_Emerald,               0, Any, 119, 119},
    {Spruce_Wood_Stairs,             0, Any, 201, 201},
    {Birch_Wood_Stairs,              0, Any, 202, 202},
    {Jungle_Wood_Stairs,             0, Any, 203, 203},
    {Flower_Pot_Block,               0, Any, 247, 247},
    {Weighted_Pressure_Plate_Light,  0, Any, 380, 380},
    {Weighted_Pressure_Plate_Heavy,  0, Any, 381, 381},
    {Daylight_Sensor,                0, Any, 386, 386},
    {Block_of_Redstone,              0, Any, 120, 120},
    {Nether_Quartz_Ore,              0, Any, 145, 145},
    {Quartz_Stairs,                  0, Any, 122, 122},
    {Garland,                        0, Any, 393, 393},
    {Acacia_Wood_Stairs,             0, Any, 204, 204},
    {Dark_Oak_Wood_Stairs,           0, Any, 205, 205},
    {Slime,                          0, Any, 388, 388},
    {Lantern,                        0, Any, 394, 394},
    {Hay_Bale,                       0, Any, 172, 172},
    {Hardened_Clay,                  0, Any, 146, 146},
    {Block_of_Coal,                  0, Any, 121, 121},
    {Packed_Ice,                     0, Any, 163, 163},
    {Spruce_fence_gate,              0, Any,  55,  55},
    {Birch_fence_gate,               0, Any,  56,  56},
    {Jungle_fence_gate,              0, Any,  57,  57},
    {Dark_Oak_fence_gate,            0, Any,  59,  59},
    {Acacia_fence_gate,              0, Any,  58,  58},
    {Grass_Path,                     0, Any, 164, 164},
    {Item_Frame,                     0, Any, 337, 337},
    {Magma_Block,                    0, Any, 343, 343},
    {Nether_Wart_Block,              0, Any, 347, 347},
    {Red_Nether_Brick,               0, Any, 352, 352},
    {Concrete_Powder,                0, Any, 392, 392},
    {Observer,                       0, Any, 363, 363},
    {Painting,                       0, Any,  54,  54},
    {Sign_item,                      0, Any,  48,  48},
    {Snowball,                       0, Any,  33,  33},
    {Cloud,                          0, Any,  65,  65},
    {Stone,                          0,   6,  81,  87},
    {Grass_Block,                    0,   2,  15,  17},
    {Dirt,                           0,   2,   8,  10},
    {Wooden_Planks,                  0,   5,  54,  59},
    {Sapling,                        0,   5,  27,  32},
    {Flowing_Water,                  0,   1,  44,  44},
    {Flowing_Lava,                   0,   1,  46,  46},
    {Sand,                           0,   0,  26,  26},
    {Sand,                           1,   1, 171, 171},
    {Wood,                           0,   1,  48,  49},
    {Wood,                           2,   2,  51,  51},
    {Wood,                           3,   3,  50,  50},
    {Wood,                           4,   5,  52,  53},
    {Leaves,                         0,   5,  19,  24},
    {Sponge,                         1,   1,  91,  91},
    {Sponge,                         0, Any,  90,  90},
    {Sandstone,                      0,   2,  93,  95},
    {Bed,                            0,   0,  77,  77},
    {Bed,                            0, Any,  78,  78},
    {Shrub,                          0,   0,  76,  76},
    {Shrub,                          1,   1,  34,  34},
    {Shrub,                          2,   2,  36,  36},
    {Shrub,                          4,   4,  35,  35},
    {Piston_Head,                    0,   0, 372, 372},
    {Piston_Head,                    1,   1, 374, 374},
    {Piston_Head,                    0, Any,  59,  59},
    {Wool,                           0,  15, 100, 115},
    {Flower,                         0,   8,  67,  75},
    {Stone_Slab,                     0,   1, 206, 207},
    {Stone_Slab,                     2,   2, 206, 206},
    {Stone_Slab,                     3,   3,   5,   5},
    {Stone_Slab,                     4,   5, 208, 209},
    {Stone_Slab,                     6,   6, 143, 143},
    {Stone_Slab,                     7,   7, 122, 122},
    {Stone_Slab,                     8,   9, 206, 207},
    {Stone_Slab,                    10,  10, 206, 206},
    {Stone_Slab,                    11,  11,   5,   5},
    {Stone_Slab,                    12,  13, 208, 209},
    {Stone_Slab,                    14,  14, 143, 143},
    {Stone_Slab,                    15,  15, 122, 122},
    {Chest,                          0,   0,   3,   3},
    {Chest,                          1,   2,  79,  80},
    {Crops,                          0,   7, 212, 219},
    {Farmland,                       7,   7, 129, 129},
    {Farmland,                       0, Any, 128, 128},
    {Wooden_door,                    0,   1, 167, 168},
    {Iron_Door,                      0,   1, 169, 170},
    {Oak_Fence,                      1,   5,  55,  59},
    {Oak_Fence,                      0, Any,  54,  54},
    {Pumpkin,                        0,   1, 165, 166},
    {Stone_Bricks,                   0,   0, 137, 137},
    {Stone_Bricks,                   1,   1, 139, 139},
    {Stone_Bricks,                   2,   2, 138, 138},
    {Stone_Bricks,                   3,   3, 140, 140},
    {Pumpkin_Stem,                   0,   7, 220, 220},
    {Pumpkin_Stem,                   8,   8, 221, 221},
    {Melon_Stem,                     0,   7, 220, 220},
    {Melon_Stem,                     8,   8, 221, 221},
    {Cocoa,                          0,   2, 237, 239},
    {Cobblestone_Wall,               0,   0,   5,   5},
    {Cobblestone_Wall,               1,   1,  66,  66},
    {Carrot_Block,                   0,   1, 223, 223},
    {Carrot_Block,                   2,   3, 224, 224},
    {Carrot_Block,                   4,   6, 225, 225},
    {Carrot_Block,                   7,   7, 226, 226},
    {Potato_Block,                   0,   1, 227, 227},
    {Potato_Block,                   2,   3, 228, 228},
    {Potato_Block,                   4,   6, 229, 229},
    {Potato_Block,                   7,   7, 230, 230},
    {Anvil,                          0,   2, 338, 340},
    {Block_of_Quartz,                0,   1, 122, 123},
    {Block_of_Quartz,                2,   2, 351, 351},
    {Wood_Slab,                      0,   5, 194, 199},
    {Wood_Slab,                      8,  13, 194, 199},
    {Stained_Clay,                   0,  15, 147, 162},
    {Carpet,                         0,   9, 173, 182},
    {Carpet,                        10,  15, 184, 189},
    {Sunflower,                      0,   5,  37,  42},
    {Beetroot_Block,                 0,   1, 231, 231},
    {Beetroot_Block,                 2,   3, 232, 232},
    {Beetroot_Block,                 4,   6, 233, 233},
    {Beetroot_Block,                 7,   7, 234, 234},
};

// One painting as a rectangle of tiles in the painting texture. Width and height count tiles,
// column and row name its corner with the lowest numbers.
struct Picture {
    int width, height, column, row;
};
// Indexed by the decor of the painting, so the order is part of the meaning of stored decors. The
// rectangles do not overlap, stay within columns and rows 0 to 15, and leave 15, 15 free for the
// back.
constexpr Picture Pictures[16] = {
    {1, 1,  0, 15}, {1, 1,  1, 15}, {1, 1, 2, 15}, {2, 1, 0, 13}, {2, 1, 2, 13}, {2, 1, 6, 13}, {1, 2, 0, 10}, {1, 2, 1, 10},
    {2, 2,  4,  6}, {2, 2,  2,  6}, {2, 2, 0,  6}, {4, 2, 0,  8}, {4, 3, 12, 9}, {4, 3, 12, 6}, {4, 4, 4,  0}, {4, 4, 0,  0},
};

// clang-format on

constexpr Vector2i PaintingBack{15, 15};

/// The six tiles of every tile id.
const std::vector<FaceTiles>& Tiles() {
    // The static local is filled on the first call, which the language guarantees to happen once
    // even with several threads. The vector is const afterwards, so references to its elements
    // stay valid.
    static const auto tiles = [] {
        std::vector<FaceTiles> tiles(TileMap::TileIds);
        const auto& places = TileMap::tile_map_array_new_32();
        // Each tile takes two entries, column then row, and each tile id six tiles, hence twelve
        // entries. Entry 30 gives tile id 30 / 12 = 2 and face 15 % 6 = 3, read from entries 30
        // and 31.
        for (size_t i = 0; i < places.size(); i += 2) tiles[i / 12][i / 2 % 6] = {places[i], places[i + 1]};
        return tiles;
    }();
    return tiles;
}

// Trapdoors are settled before the table is searched because their tiles hang on addData, which no
// other kind uses here. The remaining kinds go through Rows from the top until one fits.
int TileIdOf(ItemId id, int decor, uint8_t addData) {
    // Only used for the two trapdoors, whose decor is ignored.
    const bool isClosed = addData == 0 || addData == 2;
    if (id == Wooden_Trapdoor) return isClosed ? 240 : 241;
    if (id == Iron_Trapdoor) return isClosed ? 242 : 243;
    // Only the lowest bit chooses between the two door tile sets, and the rows for doors cover
    // just 0 and 1. Without the mask a Wooden_door with decor 3 would find no row; with it, it
    // becomes 1 and gives 168.
    if (id == Wooden_door || id == Iron_Door) decor &= 1;
    // A counting row adds the distance from its first decor: Wood_Slab 9 misses the row 0 to 5,
    // fits 8 to 13 and gives 194 + 1 = 195. A fixed row adds nothing, so Carrot_Block 5 gives 225
    // like 4 and 6.
    for (const Row& row : Rows)
        if (row.id == id && (row.lastDecor == Any || (decor >= row.firstDecor && decor <= row.lastDecor)))
            return row.firstTile + (row.lastTile > row.firstTile ? decor - row.firstDecor : 0);
    // Reached by kinds without a row and by decors in a gap, such as Shrub 3 or Stone 7. Tile id 0
    // is a valid index, so callers need no check of their own.
    return 0;
}

}  // namespace

// Returns a reference into the shared table, so nothing is copied and the caller may keep it.
const FaceTiles& TileSet::GetTiles(ItemId itemId, int decorId, uint8_t addData) {
    // The index is not checked; it relies on TileIdOf giving 0 or an id from the table.
    return Tiles()[size_t(TileIdOf(itemId, decorId, addData))];
}

// Builds the six tiles for one square of a painting, where addData is the number of that square
// within the picture. Only the first tile shows the picture.
FaceTiles PaintingTileSet::GetTile(ItemId id, int decorId, uint8_t addData) {
    FaceTiles tiles;
    // All faces get the back first, then the front is cleared, so that the early returns below
    // leave a front with no picture on it.
    tiles.fill(PaintingBack);
    tiles[0] = {};
    // Must come before the lookup, since decorId indexes the sixteen pictures directly.
    if (id != Painting || decorId < 0 || decorId >= 16) return tiles;
    const Picture& picture = Pictures[decorId];
    // A square number past the end of the picture would otherwise read tiles of a neighbouring
    // one.
    if (addData >= picture.width * picture.height) return tiles;
    // Squares are numbered along a column of the texture first, beginning with the picture's
    // highest column and going back. For decor 12, four by three at 12, 9, square 5 gives column
    // 12 + 4 - 1 - 5 / 3 = 14 and row 9 + 5 % 3 = 11.
    tiles[0] = {picture.column + picture.width - 1 - addData / picture.height, picture.row + addData % picture.height};
    return tiles;
}

// The direction is the side asked for, faceDirection the way the block is turned, and addData the
// trapdoor state or the square of a painting.
Tile TexturePosition(const BlockData& cell, Direction direction, Direction faceDirection, uint8_t addData) {
    // Tile sets are stored for one facing, so the side is translated before it serves as an index.
    // A faceDirection beyond Down means no turning and leaves the side as it is.
    if (faceDirection <= Direction::Down) direction = BlockData::GetDirection(direction, faceDirection);
    const ItemId id = cell.InnerItemId();
    // Painting has a row in the table too, which gives tile id 54, so it must be caught here to
    // get its picture. The other branch is copied, since the two differ in returning a value and a
    // reference.
    const FaceTiles tiles = id == Painting ? PaintingTileSet::GetTile(id, cell.DecorId(), addData)
                                           : TileSet::GetTiles(id, cell.DecorId(), addData);
    // A direction outside the six faces falls back to the first tile instead of reading past the
    // array.
    const Vector2i tile = tiles[size_t(direction) < tiles.size() ? size_t(direction) : 0];
    // The narrowing loses nothing, as the values come from bytes in the tile map or from picture
    // places no higher than 15.
    return {uint8_t(tile.x), uint8_t(tile.z)};
}

}  // namespace Vantor::Cubora
