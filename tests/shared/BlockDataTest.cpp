/*
 * Pins down how a block is packed into eight bytes and what is read back from them. Several values
 * share a byte, so tests set a whole byte, call a setter and compare the whole byte again. Others
 * check derived readings: a planned block answers as air while it keeps its content, and the depth
 * of a liquid follows from its stored height.
 */
#include <gtest/gtest.h>

#include "shared/messages/MinigameRecords.h"
#include "shared/types/BlockDatas.h"

using namespace Vantor::Orbweave;

namespace {

// Used in place of operator==, which passes over differences that do not show, such as the 3 in a
// block of air.
std::array<int, 8> BytesOf(const BlockData& cell) {
    std::array<int, 8> bytes;
    for (int i = 0; i < 8; ++i) bytes[static_cast<size_t>(i)] = cell.ReadToNetwork(i);
    return bytes;
}

}  // namespace

TEST(BlockData, KeepsItsBytesInTheOrderOfTheWire) {
    // FromBytes takes the second and third byte in swapped order, so 1, 2, 3 goes out as 1, 3, 2.
    // MinigameBlockData goes out in the order it is written.
    const std::pair<BlockData, std::array<int, 8>> cases[] = {
        {BlockData(ItemId::Stone), {1, 0, 0, 0xFF, 0x38, 0, 0, 0}},
        {BlockDatas::SnowBlockThin, {78, 0, 0, 0x2F, 0x38, 0, 0, 0}},
        {BlockDatas::VinesNorth, {106, 0, 0, 0xF2, 0x10, 0, 0, 0}},
        {BlockDatas::CakeBlock, {92, 0, 0, 0x7E, 0x36, 0, 0, 0}},
        {BlockDatas::BlockLilyPad, {111, 0, 0, 0x0F, 0x38, 15, 0, 0}},
        {BlockData::FromBytes(1, 2, 3, 4, 5, 6, 7, 8), {1, 3, 2, 4, 5, 6, 7, 8}},
        {BlockData(MinigameBlockData{1, 2, 3, 4, 5, 6, 7, 8}), {1, 2, 3, 4, 5, 6, 7, 8}},
    };
    for (const auto& [cell, bytes] : cases) {
        EXPECT_EQ(BytesOf(cell), bytes) << cell.ToString();
        BlockData copy;
        for (int i = 0; i < 8; ++i) copy.WriteFromNetwork(i, cell.ReadToNetwork(i));
        EXPECT_EQ(BytesOf(copy), bytes);
    }
    EXPECT_THROW(BlockData().ReadToNetwork(8), std::invalid_argument);
}

TEST(BlockData, EachSetterKeepsTheOtherBits) {
    BlockData cell;
    cell._stateData = 0x33;
    // The id fills the upper half of the byte; the 3 in the lower half stays.
    cell.SetBlueprintId(5);
    EXPECT_EQ(cell._stateData, 0x53);
    cell._directionsFalling = 0xF8;
    // The face lies in the low three bits, the overlay in the next three, and falling is 0x40.
    // Each step goes on from the result before it.
    cell.SetFaceDirection(Direction::East);
    EXPECT_EQ(cell._directionsFalling, 0x79);
    cell.SetOverlayDirection(Direction::Up);
    EXPECT_EQ(cell._directionsFalling, 0x61);
    cell.SetIsFalling(false);
    EXPECT_EQ(cell._directionsFalling, 0x21);
    cell._extraData = 0x10;
    cell.SetRedstonePower(15);
    // Power has four bits, so 15 is the most. The refused 16 leaves the byte as the 15 made it.
    EXPECT_THROW(cell.SetRedstonePower(16), std::out_of_range);
    EXPECT_EQ(cell._extraData, 0x1F);
    cell._heightWidth = 0xF4;
    // Depth is kept as a height in the upper half: 15 - 2 * 3 = 9. The width 4 stays.
    cell.SetDepth(3);
    EXPECT_EQ(cell._heightWidth, 0x94);
}

TEST(BlockData, PlannedBlockReadsAsAir) {
    BlockData planned(ItemId::Flowing_Water);
    planned.CodeHeight(0);
    EXPECT_EQ(planned.Depth(), 8);
    planned.SetIsBlueprint(true);
    EXPECT_EQ(planned.ItemId(), ItemId::Air);
    EXPECT_EQ(planned.InnerItemId(), ItemId::Flowing_Water);
    EXPECT_EQ(planned.Depth(), 0);
    EXPECT_TRUE(planned.IsInvisibleBlueprint());

    planned.SetIsFalling(true);
    // Clear replaces the item and restores the full height, but two marks survive: the 1 in the
    // second byte for the blueprint, and 0x40 within 0x78 for falling.
    planned.Clear(ItemId::Dirt, 2);
    EXPECT_EQ(BytesOf(planned), (std::array<int, 8>{3, 1, 2, 0xFF, 0x78, 0, 0, 0}));
}

TEST(BlockData, ComparesWhatCanBeSeen) {
    EXPECT_EQ(BlockData(ItemId::Air, 3), BlockData());
    BlockData powered(ItemId::Stone);
    powered.SetRedstonePower(1);
    EXPECT_NE(powered, BlockData(ItemId::Stone));
}

TEST(BlockData, LavaSinksInFourSteps) {
    // Depth is what the height lacks to 15, divided by 4 and rounded up: 11 lacks 4 and gives 1,
    // 10 lacks 5 and gives 2.
    const std::pair<int, int> cases[] = {{15, 0}, {14, 1}, {11, 1}, {10, 2}, {3, 3}, {2, 4}, {0, 4}};
    for (auto [height, depth] : cases)
        EXPECT_EQ(BlockData({.ItemId = ItemId::Flowing_Lava, .Height = height}).Depth(), depth) << height;
}

TEST(BlockData, TurnsDirectionsWithTheFace) {
    using enum Direction;
    EXPECT_EQ(BlockData::GetDirection(South, East), West);
    EXPECT_EQ(BlockData::GetDirection(Up, Up), South);
    EXPECT_EQ(BlockData::GetDirection(North, Down), Down);
    EXPECT_EQ(BlockData::GetDirection(Default, North), None);
    EXPECT_EQ(BlockData::GetInverseDirection(West), East);
    EXPECT_EQ(BlockData::GetInverseDirection(Up), Default);
}
