/*
 * Translates a block's foreign id and its four data bits into a cell of the game. Rows lists which
 * ids need which builder and which item they become; KindsById spreads that over a table of 256
 * entries, which Create makes once and then only indexes. A builder gets the item already replaced
 * and reads nothing but the data, so whatever depends on neighbours is left to PostProcess.
 */
#include "tools/converter/BlockFactory.h"

#include <array>
#include <vector>

#include "common/DirectionExtension.h"
#include "shared/util/EnumNames.h"
#include "tileentities/Door.h"
#include "world/blocks/BlockHelper.h"

namespace Vantor::Cubora {

namespace {

using enum ItemId;
using enum Direction;

using Builder = BlockData (*)(ItemId item, uint8_t data);

// Drops the data, so all variants of such a block become one.
BlockData Plain(ItemId item, uint8_t) {
    return BlockData(item);
}

BlockData Decorated(ItemId item, uint8_t data) {
    return BlockData(item, data);
}

// --- Ground and plants

BlockData LaterWood(ItemId item, uint8_t data) {
    // Data 1 becomes 5: these kinds come after the first four of the item that the row names.
    return BlockData(item, uint8_t(data + 4));
}

BlockData Podzol(ItemId item, uint8_t) {
    return BlockData(item, 2);
}

BlockData DarkPumpkin(ItemId item, uint8_t) {
    return BlockData(item, 1);
}

BlockData SnowLayers(ItemId item, uint8_t data) {
    // From 8 on it is a whole block. Below that each step adds 2 to the height: data 3 gives 6.
    if (data >= 8) return BlockData(Snow_Block);
    return BlockData({.ItemId = item, .Height = 2 * data, .AdditionalData = data});
}

BlockData TallGrass(ItemId item, uint8_t data) {
    switch (data) {
        case 0: return BlockData({.ItemId = item, .DecorId = 4, .Height = 8});
        case 1: return BlockData({.ItemId = item, .DecorId = 1, .Height = 8});
        case 2: return BlockData(item, 2);
        // Other values have no counterpart and leave the cell empty.
        default: return BlockData(Air);
    }
}

// --- Buildings

BlockData LowCarpet(ItemId item, uint8_t data) {
    return BlockData({.ItemId = item, .DecorId = data, .Height = 1});
}

// The low three bits are the material, the fourth goes to the additional data: 11 is 3 with 1. The
// height is 7 either way.
BlockData Slab(ItemId item, uint8_t data) {
    return BlockData(
        {.ItemId = item, .DecorId = uint8_t(data & 7), .Height = 7, .AdditionalData = uint8_t(data >> 3 & 1)});
}

BlockData Stairs(ItemId item, uint8_t data) {
    // The low two bits choose the face, and from 4 on the additional data changes: 6 gives North
    // with 5, 2 gives North with 1.
    constexpr Direction Faces[] = {West, East, North, South};
    return BlockData({.ItemId = item, .Face = Faces[data & 3], .AdditionalData = uint8_t(data >= 4 ? 5 : 1)});
}

// Lower halves say where the door faces and whether it is open, upper ones on which side its hinge is. Which half it is
// shows when they are put together.
BlockData DoorHalf(ItemId item, uint8_t data) {
    constexpr Direction Faces[] = {East, South, West, North};
    // Both flags are read from either half, though each has a meaning in one of them only. Data 5
    // gives South, open and no right hinge; the mark tells that the halves still have to be
    // matched.
    const int open = data & 4 ? Door::Open : 0, hinge = data & 1 ? 0 : Door::RightHinge;
    return BlockData(
        {.ItemId = item, .Face = Faces[data & 3], .ExtraData = uint8_t(BlockFactory::DoorMark | open | hinge)});
}

BlockData FenceGate(ItemId item, uint8_t data) {
    // Data 6 gives South, from 6 & 3 = 2, and additional data 1 from the third bit.
    constexpr Direction Faces[] = {North, West, South, East};
    return BlockData({.ItemId = item, .Width = 1, .Face = Faces[data & 3], .AdditionalData = uint8_t(data >> 2 & 1)});
}

BlockData Trapdoor(ItemId item, uint8_t data) {
    constexpr Direction Walls[] = {West, East, North, South};
    // Bit 8 is the upper position, and a missing bit 4 means closed. Data 9 is therefore at the
    // top and closed on the East wall, facing West, with additional data 1 + 2 = 3; data 4 is at
    // the bottom and open, with 0.
    const bool isTop = data & 8, isClosed = !(data & 4);
    const Direction wall = Walls[data & 3];
    return BlockData({.ItemId = item,
                      .DecorId = isTop,
                      .Height = isTop ? 15 : 2,
                      .Width = isTop ? 2 : 15,
                      .Face = Anti(wall),
                      .Overlay = wall,
                      .AdditionalData = uint8_t(isTop + 2 * isClosed)});
}

BlockData LadderOn(ItemId item, uint8_t data) {
    // Only 3, 4 and 5 differ from South. The table has eight entries because the mask lets 0 to 7
    // through.
    constexpr Direction Walls[] = {South, South, South, North, East, West, South, South};
    return BlockData({.ItemId = item, .Width = 1, .Overlay = Walls[data & 7]});
}

// Shared by both kinds of signs, which differ in width. The direction is stored twice, as the face
// and packed into the additional data, and the two must agree.
BlockData SignFacing(ItemId item, Direction face, int width) {
    return BlockData({.ItemId = item,
                      .Width = width,
                      .Face = face,
                      .Overlay = Anti(face),
                      .AdditionalData = BlockHelper::AddDirectionToByte(0, face)});
}

BlockData StandingSign(ItemId item, uint8_t data) {
    constexpr Direction Faces[] = {South, West, North, East};
    // Sixteen directions are rounded to four: 15, 0, 1 and 2 give South, 3 to 6 West, 7 to 10
    // North and 11 to 14 East. The last % 4 brings 15, which yields 4, back to the first entry.
    return SignFacing(item, Faces[(data + 1) / 4 % 4], 15);
}

BlockData WallSign(ItemId item, uint8_t data) {
    constexpr Direction Faces[] = {South, South, North, South, West, East, South, South};
    return SignFacing(item, Faces[data & 7], 1);
}

// --- Signals and light

BlockData Button(ItemId item, uint8_t data) {
    constexpr Direction Walls[] = {Up, Down, South, North, East, West, Up, Up};
    // The mask drops bit 8. Data 12 is read as 4: on the East wall, facing West.
    const Direction wall = Walls[data & 7];
    return BlockData({.ItemId = item, .Height = 2, .Width = 6, .Face = Anti(wall), .Overlay = wall});
}

BlockData TorchOn(ItemId item, uint8_t data) {
    constexpr Direction Walls[] = {South, West, East, North, South, None};
    // Unlike the tables above, this one isn't indexed through a mask, so values from 6 on need the
    // fallback. Data 5 has no wall, and only then is the decor 0.
    const Direction wall = data < std::size(Walls) ? Walls[data] : South;
    return BlockData({.ItemId = item, .DecorId = wall != None, .Width = 1, .Overlay = wall});
}

BlockData LeverOn(ItemId item, uint8_t data) {
    // On floor and ceiling the wall alone doesn't tell how the lever lies, so each place names a
    // face too: 0 and 7 are both Up, but face East and South. Bit 8 goes to the additional data.
    constexpr struct {
        Direction Face, Wall;
    } Places[] = {{East, Up},  {Up, West},    {Up, East},   {Up, North},
                  {Up, South}, {South, Down}, {East, Down}, {South, Up}};
    const auto [face, wall] = Places[data & 7];
    return BlockData({.ItemId = item,
                      .Height = 3,
                      .Width = 7,
                      .Face = face,
                      .Overlay = wall,
                      .AdditionalData = uint8_t(data >> 3 & 1)});
}

BlockData PressurePlate(ItemId item, uint8_t) {
    return BlockData({.ItemId = item, .Height = 2, .Face = Down, .Overlay = Down});
}

// --- The foreign ids

constexpr int SameId = -1;

// Ids that share a builder and an outcome. With SameId each keeps its own number as the item,
// otherwise all of them become the one named.
struct Row {
    std::vector<int> Ids;
    Builder Build;
    int Becomes = SameId;
};

constexpr int Id(ItemId item) {
    return int(item);
}

// clang-format off
const std::vector<Row>& Rows() {
    // Ids that are missing here are taken over plainly if the game has a name for them, and become
    // air if not. So an id needs a row when its data matters or its number means another block in
    // the game.
    static const std::vector<Row> rows = {
        {{1, 5, 6, 12, 17, 18, 35, 59, 98, 104, 105, 115, 155, 159}, Decorated},
        {{157},                          Decorated,     Id(Wooden_Planks)},
        {{162},                          LaterWood,     Id(Wood)},
        {{243},                          Podzol,        Id(Dirt)},
        {{86},                           DarkPumpkin},
        {{91, 144},                      Plain,         Id(Pumpkin)},
        {{171},                          LowCarpet},
        {{44, 158},                      Slab},
        {{78},                           SnowLayers},
        {{31},                           TallGrass},
        {{64, 71},                       DoorHalf},
        {{193, 194, 195, 196, 197},      DoorHalf,      Id(Wooden_door)},
        {{53, 67, 108, 109, 114, 128, 134, 135, 136, 156, 163, 164}, Stairs},
        {{180},                          Stairs,        Id(Sandstone_Stairs)},
        {{107, 183, 184, 185, 186, 187}, FenceGate},
        {{77, 143},                      Button},
        {{65},                           LadderOn},
        {{50, 75, 76},                   TorchOn},
        {{69},                           LeverOn},
        {{70, 72, 147, 148},             PressurePlate},
        {{96, 167},                      Trapdoor},
        {{63},                           StandingSign},
        {{68},                           WallSign},
        {{9},                            Plain,         Id(Flowing_Water)},
        {{11},                           Plain,         Id(Flowing_Lava)},
        {{26, 43, 97, 99, 100, 123, 131, 161, 169, 178, 182, 201, 203, 208, 245}, Plain, Id(Stone)},
        {{206},                          Plain,         Id(Sand)},
        {{138, 198},                     Plain,         Id(Glowstone)},
        {{27, 28},                       Plain,         Id(Rail)},
        {{52, 106, 125, 126, 199},       Plain,         Id(Air)},
        {{19, 218, 219, 220, 221, 222, 223, 224, 225, 226, 227, 228, 229, 230, 231, 232, 233, 234, 237}, Plain, Id(Wool)},
        {{120, 235},                     Plain,         Id(Block_of_Quartz)},
        {{168},                          Plain,         Id(Diamond_Ore)},
        {{236},                          Plain,         Id(Iron_Ore)},
        {{240},                          Plain,         Id(Obsidian)},
        {{121},                          Plain,         Id(Sandstone)},
    };
    return rows;
}
// clang-format on

struct Kind {
    // The defaults make air of an id that neither loop of KindsById touches.
    Builder Build = Plain;
    ItemId Item = Air;
};

std::array<Kind, 256> KindsById() {
    std::array<Kind, 256> kinds;
    for (int id = 0; id < 256; id++)
        if (!NameOf(ItemId(id)).empty()) kinds[size_t(id)].Item = ItemId(id);
    // After the names, since a row has to win over them: 157 becomes Wooden_Planks whatever the
    // game calls its own 157.
    for (const Row& row : Rows())
        for (int id : row.Ids) kinds[size_t(id)] = {row.Build, ItemId(row.Becomes == SameId ? id : row.Becomes)};
    return kinds;
}

}  // namespace

BlockData BlockFactory::Create(uint8_t id, uint8_t data) {
    static const std::array<Kind, 256> kinds = KindsById();
    // An 8-bit id can't miss the table of 256.
    return kinds[id].Build(kinds[id].Item, data);
}

}  // namespace Vantor::Cubora
