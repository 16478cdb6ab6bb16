/*
 * Runs the world converter on streams made by ForeignWorld and looks at the result in the game. A
 * stream is written to a file, and the command gets it by running cat, so no program that reads
 * foreign worlds is needed. The saved world is then found on disk, entered and compared cell by
 * cell. One test uses the converter directly, and the last one asks BlockFactory for single cells
 * without any world. Together they cover joined blocks, borders between columns, blocks that are
 * too high and streams that end early.
 */
#include "tools/converter/Converter.h"

#include "ForeignWorld.h"
#include "ToolTest.h"
#include "shared/types/BlockDatas.h"
#include "tileentities/Door.h"
#include "tools/commands/ToolCommands.h"
#include "tools/converter/BlockFactory.h"
#include "world/generation/WorldHelper.h"

namespace Vantor::Cubora {

namespace {

// A hut with a hipped roof, windows and two doors, a paddock beside it and a track around both, and two side by side.
ForeignWorld Farm() {
    using enum ForeignWorld::Id;
    // States of stairs in the foreign format, named by the directions of the game, where z grows
    // to the north.
    constexpr uint8_t ClimbsEast = 0, ClimbsWest = 1, ClimbsSouth = 2, ClimbsNorth = 3;
    ForeignWorld farm;
    farm.Fill({-8, 60, -8}, {39, 63, 23}, Grass);
    farm.Fill({4, 64, 4}, {13, 67, 12}, Cobblestone);
    farm.Fill({5, 64, 5}, {12, 67, 11}, 0);
    for (int x : {8, 9}) {
        farm.Put({x, 64, 4}, DoorHalf, 3);
        // Both lower halves have the state 3, while the upper ones differ in the lowest bit, 8
        // against 9. That bit sets the side of the hinge, so the converter has to look at both
        // halves of a door.
        farm.Put({x, 65, 4}, DoorHalf, uint8_t(x == 8 ? 8 : 9));
    }
    for (int z = 7; z <= 9; z++)
        for (int y : {65, 66}) {
            farm.Put({4, y, z}, Pane);
            farm.Put({13, y, z}, Bars);
        }
    // Each course of the roof lies one block higher and one further in: the first spans x 3 to 14
    // and z 3 to 13 at y 67, the last x 7 to 10 and z 7 to 9 at y 71.
    for (int i = 0; i < 5; i++) {
        const int west = 3 + i, east = 14 - i, south = 3 + i, north = 13 - i, y = 67 + i;
        for (int x = west; x <= east; x++) {
            farm.Put({x, y, south}, OakStairs, ClimbsNorth);
            farm.Put({x, y, north}, OakStairs, ClimbsSouth);
        }
        // The corners belong to the rows above and are left out here. Put adds the bits of a state
        // to those already there, so a corner given 2 and then 1 would end up as 3.
        for (int z = south + 1; z < north; z++) {
            farm.Put({west, y, z}, OakStairs, ClimbsEast);
            farm.Put({east, y, z}, OakStairs, ClimbsWest);
        }
    }
    // The row at z 12 is of wall and the other three sides are of fence, so the corner at x 18
    // shows whether a wall joins a fence.
    for (int x = 18; x <= 26; x++)
        for (int z : {4, 12}) farm.Put({x, 64, z}, z == 4 ? Fence : Wall);
    for (int z = 5; z < 12; z++)
        for (int x : {18, 26}) farm.Put({x, 64, z}, Fence);
    farm.Put({22, 64, 4}, Gate, 0);
    farm.Put({22, 64, 8}, TallGrass, 1);
    for (int y : {64, 65}) farm.Put({6, y, 3}, Ladder, 3);
    farm.Put({7, 66, 3}, Torch, 3);
    farm.Put({10, 65, 3}, Button, 3);
    farm.Put({11, 65, 3}, Lever, 3);
    farm.Put({12, 65, 3}, WallSign, 3);
    for (int x = 0; x <= 30; x++)
        for (int z : {0, 16}) farm.Put({x, 64, z}, Rail);
    for (int z = 1; z < 16; z++)
        for (int x : {0, 30}) farm.Put({x, 64, z}, Rail);
    // The two tracks touch along their whole length, yet each has to run straight on instead of
    // bending towards the other.
    for (int x = -8; x <= 39; x++)
        for (int z : {-4, -5}) farm.Put({x, 64, z}, Rail);
    return farm;
}

}  // namespace

class ConverterTest : public ToolTest {
protected:
    // Returns the exit code of the command: 0 when a world was saved, 1 when it failed. The file
    // is written anew on each call, so one test can convert several streams.
    static int Convert(const std::string& stream) {
        return ToolCommands::Run({"convert-world", "Farm", "cat", WriteFile("farm", stream)});
    }
    static std::vector<std::shared_ptr<GameData>> Worlds() { return WorldHelper::GetSavedWorldsFromFS(Locator()); }
};

TEST_F(ConverterTest, AWorldLooksAsIfBuiltByHand) {
    ASSERT_EQ(Convert(Farm().Bytes()), 0);
    ASSERT_EQ(Worlds().size(), 1u);
    Enter(Worlds()[0]->WorldData.WorldId);

    using enum ItemId;
    // One bit for each side on which a block is joined, so a pane between north and south has 2 +
    // 8 = 10.
    enum Sides : uint8_t { West = 1, North = 2, East = 4, South = 8 };
    const auto joined = [](ItemId id, int sides) {
        return BlockData({.ItemId = id, .AdditionalData = uint8_t(sides)});
    };
    // The cells are chosen for their neighbours. The fence at x 21 joins the gate at x 22, the
    // wall at z 12 joins only the wall to its east and not the fence to its south, and the rail at
    // the corner bends from north to east.
    const std::pair<Vector3i, BlockData> built[] = {
        {{8, 64, 4}, Door::MakeCell(Wooden_door, Direction::North, Door::RightHinge)},
        {{9, 65, 4}, Door::MakeCell(Wooden_door, Direction::North, Door::UpperHalf)},
        {{4, 65, 7}, joined(Glass_Pane, North | South)},
        {{13, 66, 9}, joined(Iron_Bars, North | South)},
        {{18, 64, 4}, joined(Oak_Fence, North | East)},
        {{21, 64, 4}, joined(Oak_Fence, West | East)},
        {{18, 64, 12}, joined(Cobblestone_Wall, East)},
        {{22, 64, 8}, BlockDatas::TallGrassBlock},
        {{0, 64, 0}, BlockData({.ItemId = ItemId::Rail, .Height = 1, .AdditionalData = North | East})},
        {{30, 64, 8}, BlockData({.ItemId = ItemId::Rail, .Height = 1, .AdditionalData = North | South})},
        {{12, 64, -4}, BlockData({.ItemId = ItemId::Rail, .Height = 1, .AdditionalData = West | East})},
        {{12, 64, -5}, BlockData({.ItemId = ItemId::Rail, .Height = 1, .AdditionalData = West | East})},
    };
    for (const auto& [place, cell] : built)
        EXPECT_EQ(World().GetBlockData(place), cell) << place.ToString() << World().GetBlockData(place).ToString();

    Look({8.5f, 67, -6}, {8.5f, 66, 4}, "converted 1 front");
    Look({-4, 74, -4}, {8.5f, 66, 8}, "converted 2 roof");
    Look({0, 66.5f, 8}, {8, 65, 8}, "converted 3 window");
    Look({22, 70, -3}, {22, 64, 8}, "converted 4 paddock");
    Look({15, 90, -12}, {15, 64, 7}, "converted 5 track");
    Look({19, 67, 8}, {10, 65, 8}, "converted 6 bars");
}

TEST_F(ConverterTest, AnyBlockInAnyStateCanBeLivedWith) {
    ForeignWorld all;
    all.Fill({0, 60, 0}, {127, 63, 127}, ForeignWorld::Cobblestone);
    // The number holds the id in its upper eight bits and the state in its lower four. Number 857
    // is id 53 with state 9 and stands at x 50, z 26. The step of 2 leaves a gap, so no two of
    // these blocks touch.
    for (int block = 0; block < 4096; block++)
        all.Put({block % 64 * 2, 64, block / 64 * 2}, uint8_t(block / 16), uint8_t(block % 16));
    int id = 0;
    {
        // The inner block ends the life of the converter before the world it saved is opened.
        Converter converter;
        std::FILE* stream = std::fopen(WriteFile("all", all.Bytes()).c_str(), "rb");
        converter.ReadStream(stream);
        std::fclose(stream);
        id = converter.Save("All");
    }
    Enter(id);
    // Nothing is compared here: the test asks only that the world opens and runs on with all of
    // these blocks in it.
    Ticks(100);
    for (int x : {20, 60, 100}) Look({float(x), 75, 10}, {float(x), 64, 30}, "every block at " + std::to_string(x));
}

// More columns than are open at a time, in which tracks and fences lead from one to the next.
TEST_F(ConverterTest, ALargeWorldJoinsAsASmallOne) {
    // 240 blocks a side make 15 by 15 columns.
    constexpr int Side = 15 * 16;
    ForeignWorld large;
    large.Fill({0, 63, 0}, {Side - 1, 63, Side - 1}, ForeignWorld::Grass);
    for (int line = 8; line < Side; line += 16) {
        large.Fill({0, 64, line}, {Side - 1, 64, line}, ForeignWorld::Rail);
        large.Fill({0, 64, line + 3}, {Side - 1, 64, line + 3}, ForeignWorld::Fence);
    }
    ASSERT_EQ(Convert(large.Bytes()), 0);
    Enter(Worlds()[0]->WorldData.WorldId);
    // x 111 and 112 lie on both sides of a border between columns, since 112 is 7 * 16. A rail or
    // fence there is joined to both sides only if the converter knew the neighbouring column.
    for (const int x : {111, 112, 113})
        for (const int z : {104, 120}) {
            EXPECT_EQ(World().GetBlockData({x, 64, z}).AdditionalData(), 1 | 4) << "a rail from west to east";
            EXPECT_EQ(World().GetBlockData({x, 64, z + 3}).AdditionalData(), 1 | 4) << "a fence";
            EXPECT_EQ(World().GetBlockData({x, 63, z}).ItemId(), ItemId::Grass_Block);
        }
}

TEST_F(ConverterTest, NoLandGrowsWhereAllWasTooHigh) {
    ForeignWorld high;
    high.Fill({0, 63, 0}, {15, 63, 15}, ForeignWorld::Grass);
    // This is the only block in the column of x 16 to 31. The column must still be saved, as an
    // empty one, or the game would generate land in it.
    high.Put({24, 130, 8}, ForeignWorld::Grass);
    ASSERT_EQ(Convert(high.Bytes()), 0);
    Enter(Worlds()[0]->WorldData.WorldId);
    EXPECT_EQ(World().GetBlockData({8, 63, 8}).ItemId(), ItemId::Grass_Block);
    for (int y = 0; y < Chunk::SIZE_Y; y++) EXPECT_EQ(World().GetBlockData({24, y, 8}), BlockDatas::AirBlock) << y;
}

TEST_F(ConverterTest, WhatIsNotWholeLeavesNoWorld) {
    const std::string farm = Farm().Bytes();
    // The stream is cut to nothing, within the first place, within the first section, just before
    // the closing mark and one byte before the end of that mark. Even the cut that leaves every
    // section whole has to fail.
    for (size_t length : {size_t(0), size_t(7), size_t(3000), farm.size() - 12, farm.size() - 1})
        EXPECT_EQ(Convert(farm.substr(0, length)), 1) << length;
    EXPECT_EQ(ToolCommands::Run({"convert-world", "Farm", "no-such-program"}), 1);
    // A name that leads out of the folder of worlds is refused, although the stream itself is
    // whole.
    EXPECT_EQ(ToolCommands::Run({"convert-world", "../Farm", "cat", WriteFile("farm", farm)}), 1);
    EXPECT_TRUE(Worlds().empty());
}

TEST(BlockFactoryTest, BlocksKeepHowTheyStand) {
    using enum ItemId;
    // Foreign id and state beside the cell expected for them. Some states carry over into another
    // number, as 162:1 becomes wood 5, some are dropped, as with cobblestone, and some choose
    // another block, as 78:8 does. An id that has no counterpart becomes air.
    const struct {
        uint8_t Id, Data;
        BlockData Cell;
    } blocks[] = {
        {4, 9, BlockData(ItemId::Cobblestone)},
        {162, 1, BlockData(Wood, 5)},
        {53, 6, BlockData({.ItemId = Oak_Wood_Stairs, .Face = Direction::North, .AdditionalData = 5})},
        {78, 7, BlockData({.ItemId = Snow, .Height = 14, .AdditionalData = 7})},
        {78, 8, BlockData(Snow_Block)},
        {96, 12,
         BlockData({.ItemId = Wooden_Trapdoor,
                    .DecorId = 1,
                    .Width = 2,
                    .Face = Direction::East,
                    .Overlay = Direction::West,
                    .AdditionalData = 1})},
        {68, 10,
         BlockData({.ItemId = Wall_Sign,
                    .Width = 1,
                    .Face = Direction::North,
                    .Overlay = Direction::South,
                    .AdditionalData = 2})},
        {125, 3, BlockData(Air)},
        {95, 3, BlockData(Air)},  // the game has no such block
    };
    for (const auto& block : blocks)
        EXPECT_EQ(BlockFactory::Create(block.Id, block.Data), block.Cell) << int(block.Id) << ":" << int(block.Data);
}

}  // namespace Vantor::Cubora
