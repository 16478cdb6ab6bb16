/*
 * Checks the houses, fields and wells that the game places, and the tools that carry them between
 * a world and text. The longest test sends each house around the whole circle: turned, placed in
 * the world, exported, written, read and turned back. Others count the blocks that make a
 * structure complete, and the last one feeds damaged templates to both readers. With a folder for
 * pictures, the houses are also set up in two rows and photographed from the front and back.
 */
#include <sstream>

#include "common/Utils.h"
#include "support/Pictures.h"
#include "support/PlayTest.h"
#include "tools/debug/DebugContainer.h"
#include "tools/structures/ExporterBlockData.h"
#include "tools/structures/HouseGenerator.h"
#include "tools/structures/StructureSets.h"
#include "tools/structures/StructureText.h"
#include "world/blocks/BlockHelper.h"

namespace Vantor::Cubora {

using testing::HasSubstr;

namespace {

constexpr Direction Sides[] = {Direction::South, Direction::East, Direction::North, Direction::West};

// Visits air as well, so placing a structure also clears the space it takes up.
void ForEach(const StructureData& structure, auto visit) {
    for (int x = 0; x < structure.SizeX(); x++)
        for (int y = 0; y < structure.SizeY(); y++)
            for (int z = 0; z < structure.SizeZ(); z++) visit(Vector3i(x, y, z), structure.Blocks[x][y][z]);
}

int Count(const StructureData& structure, ItemId kind) {
    int count = 0;
    ForEach(structure, [&](Vector3i, const BlockData& cell) { count += cell.ItemId() == kind; });
    return count;
}

}  // namespace

class StructuresTest : public PlayTest {
protected:
    StructuresTest()
        : PlayTest(GameType::Creative, Pictures::Folder() ? Pictures::Options(1280, 720) : Engine::Options{}) {
        DebugContainer::EvolutionDisabled = true;  // grass would die under floors
    }
    // The switch is static and would otherwise stay on for the tests that follow.
    ~StructuresTest() override { DebugContainer::EvolutionDisabled = false; }

    static void Place(const StructureData& structure, Vector3i corner) {
        ForEach(structure, [&](Vector3i cell, const BlockData& block) {
            World().GetBlockDataPosition(corner + cell, false).SetBlock(block, {.Render = true, .Deferred = true});
        });
    }
};

TEST_F(StructuresTest, WhatIsExportedAndCompiledInAgainIsTheSameTurnedToEachSide) {
    // Only the base part of the garden house is kept, so the houses can be added to its container
    // and all of them go through the same GetData.
    BaseGenerator original = GardenHouseGenerator();
    for (const StructureData& house : HouseGenerator().Container) original.Container.push_back(house);
    for (size_t i = 0; i < original.Container.size(); i++)
        for (Direction side : Sides) {
            SCOPED_TRACE(std::to_string(i) + " " + ToString(side));
            const StructureData turned = original.GetData(int(i), {side});
            Place(turned, At(-8, -1, 2));
            BaseGenerator compiled;
            // The sizes are those of the turned structure, since a quarter turn swaps x and z.
            compiled.Container = {StructureText::Read(StructureText::Write(
                ExporterBlockData::Read(At(-8, -1, 2), {turned.SizeX(), turned.SizeY(), turned.SizeZ()})))};
            EXPECT_TRUE(compiled.Container[0].Blocks == turned.Blocks);
            // Telling the copy which way its door now faces lets GetData work out the turn back.
            // The result has to equal the original block by block, including the directions stored
            // in the cells.
            compiled.Container[0].DoorDirection = side;
            EXPECT_TRUE(compiled.GetData(0, {original.Container[i].DoorDirection}).Blocks ==
                        original.Container[i].Blocks);
        }
}

TEST_F(StructuresTest, TheHousesAreWorthLookingAt) {
    const HouseGenerator houses;
    ASSERT_EQ(houses.Container.size(), 6u);
    for (const StructureData& house : houses.Container) {
        EXPECT_EQ(house.DoorDirection, Direction::South);
        EXPECT_LE(std::max(house.SizeX(), house.SizeZ()), BaseGenerator::MaxSide);
        EXPECT_GE(Count(house, ItemId::Wooden_door), 2);
        EXPECT_GE(Count(house, ItemId::Bed), 2);
        ForEach(house, [&](Vector3i cell, const BlockData& block) {
            if (block.ItemId() != ItemId::Torch && block.ItemId() != ItemId::Ladder) return;
            // A torch or ladder names the side it hangs on, and the block there must be able to
            // hold it. The calls of at throw if that side lies outside the house.
            const Vector3i wall = cell + BlockHelper::GetVectorFromDirection(block.OverlayDirection());
            const ItemId holds = house.Blocks.at(wall.x).at(wall.y).at(wall.z).ItemId();
            EXPECT_TRUE(holds != ItemId::Air && holds != ItemId::Glass_Pane) << cell.ToString();
        });
    }
    if (!Pictures::Folder()) return;
    // Three houses stand in a row, 19 blocks apart, with the second row 26 blocks further on.
    // House 4 therefore begins at -9, 36 from the middle.
    for (int i = 0; i < 6; i++) Place(houses.Container[i], At(-28 + 19 * (i % 3), -1, 10 + 26 * (i / 3)));
    for (int i = 0; i < 6; i++) {
        const Vector3i corner = At(-28 + 19 * (i % 3), -1, 10 + 26 * (i / 3));
        for (bool back : {false, true}) {
            GameSession::Place(Utils::ToV3(corner) + (back ? Engine::Vector3(20, 9, 22) : Engine::Vector3(-4, 9, -9)),
                               back ? 220 : 35, 20);
            Ticks(20);
            Pictures::Take("House" + std::to_string(i) + (back ? "Back" : "Front"));
        }
    }
}

// The counts are fixed numbers, so a cell lost or changed in the data of a structure shows up
// here.
TEST(StructureSetsTest, AreWhole) {
    const FieldGenerator fields;
    ASSERT_EQ(fields.Container.size(), 2u);
    EXPECT_EQ(fields.Container[1].SizeX(), 19);
    EXPECT_EQ(Count(fields.Container[0], ItemId::Crops), 44);
    EXPECT_EQ(Count(fields.Container[1], ItemId::Beetroot_Block), 40);
    EXPECT_EQ(Count(WellGenerator().Container.at(0), ItemId::Air), 207);
    EXPECT_EQ(Count(GardenHouseGenerator().Container.at(0), ItemId::Glass), 40);

    EXPECT_EQ(fields.GetData({Direction::West}, 1).SizeX(), 8) << "the large one doesn't fit into a column";
    // The container has indices 0 and 1. Index 2 gives an empty structure instead of an exception.
    EXPECT_TRUE(fields.GetData(2).Blocks.empty());
}

TEST(StructureFilesTest, ADamagedTemplateIsRefused) {
    const std::string sound = StructureText::Write(WellGenerator().Container[0]);
    const std::tuple<const char*, const char*, const char*> damages[] = {
        {"ItemId.Torch", "ItemId.Tortch", "there is no ItemId.Tortch"},
        {"data.Blocks[0] = new BlockData[7]", "data.Blocks[0] = new BlockData[-7]", "line 4"},
        {"data.Blocks[0][0][3] = ", "data.Blocks[0][0][9] = ", "line 9"},
        {"data.Blocks[6] = ", "data.Blocks[66] = ", "is damaged in line"},
        {"Data data;", "", "no structure"},
        {"data.Blocks = new BlockData[7][][]; \n", "data.Blocks = new BlockData[8][][]; \n", "isn't whole"}};
    // Each round damages a fresh copy in one place. If the text to replace isn't found, replace
    // throws outside the try and the test fails, so a change of the written form can't go
    // unnoticed.
    for (const auto& [before, after, message] : damages) {
        std::string damaged = sound;
        damaged.replace(damaged.find(before), std::string(before).size(), after);
        try {
            StructureText::Read(damaged);
            ADD_FAILURE() << after;
        } catch (const std::exception& error) {
            EXPECT_THAT(error.what(), HasSubstr(message));
        }
    }

    // One cell with its door to the east.
    const std::string file("\0\0\0\0\1\0\0\0\1\0\0\0\1\0\0\0\1\0\0\0\5\0\2\xFF\x38\0\0\0", 28);
    // The length of 28 is given above because the text begins with a zero byte and would otherwise
    // end there. The second stream lacks just the last byte.
    std::istringstream whole(file), early(file.substr(0, 27));
    const StructureData house = HouseGenerator::Load(whole);
    EXPECT_EQ(house.DoorDirection, Direction::East);
    EXPECT_EQ(house.Blocks[0][0][0], BlockData(ItemId::Wooden_Planks, 2));
    EXPECT_THROW(HouseGenerator::Load(early), std::runtime_error);
    // These are the highest bytes of four numbers that are all 1 and are stored lowest byte first.
    // With 7F there, a number becomes 0x7F000001, over two billion, and the loader must throw
    // rather than accept such a size.
    for (size_t place : {7, 11, 15, 19}) {
        std::string damaged = file;
        damaged[place] = '\x7F';
        std::istringstream stream(damaged);
        EXPECT_THROW(HouseGenerator::Load(stream), std::runtime_error) << place;
    }
}

}  // namespace Vantor::Cubora
