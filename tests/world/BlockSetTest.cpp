/*
 * Checks the table that gives each id and decor a Block with shape, hardness, light and highest
 * decor. GetBlock returns references to shared entries, so several tests compare addresses to show
 * that two lookups end at the same entry. The remaining tests cover planned cells and the
 * inventory groups, including ids that have no group.
 */
#include "world/blocks/BlockSet.h"

#include <gtest/gtest.h>

using namespace Vantor::Cubora;

TEST(BlockSet, DecorChoosesTheKindWhereItMatters) {
    // A decor above MaxDecorId still finds a block: id 1 accepts 7 with a maximum of 6. Id 104
    // changes its shape for decor 8 alone, and 9 is a cross again. For id 225 hardness and maximum
    // vary with the decor.
    const struct {
        int Id, Decor;
        BlockType Shape;
        float Hardness;
        int MaxDecorId;
    } cases[] = {
        {1, 0, BlockType::Regular, 1.5f, 6},   {1, 7, BlockType::Regular, 1.5f, 6},
        {31, 0, BlockType::Cross, 0, 0},       {31, 2, BlockType::Cross, 0, 2},
        {104, 5, BlockType::Cross, 0, 7},      {104, 8, BlockType::FlatInMiddle, 0, 7},
        {104, 9, BlockType::Cross, 0, 7},      {225, 16, BlockType::Slope, 0.2f, 0},
        {225, 12, BlockType::Slope, 1.5f, 3},  {225, 35, BlockType::Slope, 0.6f, 2},
        {85, 5, BlockType::Fence, 2, 5},       {7, 0, BlockType::Regular, 8.507059e36f, 0},
        {255, 16, BlockType::Painting, 0, 16}, {326, 0, BlockType::Regular, 100, 0},
    };
    for (const auto& c : cases) {
        const Block& block = BlockSet::GetBlock(static_cast<ItemId>(c.Id), static_cast<uint8_t>(c.Decor));
        EXPECT_EQ(block.BlockType(), c.Shape) << c.Id << ":" << c.Decor;
        EXPECT_EQ(block.Hardness(), c.Hardness) << c.Id << ":" << c.Decor;
        EXPECT_EQ(block.MaxDecorId(), c.MaxDecorId) << c.Id << ":" << c.Decor;
    }
    EXPECT_EQ(BlockSet::GetBlock(ItemId::Pumpkin, 0).LightLevel(), 15);
    EXPECT_EQ(BlockSet::GetBlock(ItemId::Pumpkin, 1).LightLevel(), 0);
    // Asked for the whole id, the maximum covers all decors of the slope, unlike the 0, 3 or 2 of
    // its single entries above.
    EXPECT_EQ(BlockSet::GetMaxDecorId(ItemId::SlopeSpecial), 34);
    EXPECT_EQ(BlockSet::GetMaxDecorId(ItemId::Wool), 15);
}

TEST(BlockSet, UnknownIdsAreVoid) {
    const Block* none = &BlockSet::GetBlock(ItemId::Void, 0);
    // Void collides and is solid, so an unknown id acts as an obstacle, not as a gap.
    EXPECT_TRUE(none->IsCollider() && none->IsSolid(Direction::None));
    for (int id : {9, 74, 239, 254, 300, 1005, 2000, 32767})
        EXPECT_EQ(&BlockSet::GetBlock(static_cast<ItemId>(id), 3), none) << id;
}

TEST(BlockSet, PlannedBlockIsAir) {
    BlockData cell(ItemId::Stone);
    cell.SetIsBlueprint(true);
    // BlockOf treats a planned cell as air, while InnerBlockOf still tells which block is planned.
    EXPECT_EQ(&BlockOf(cell), &BlockSet::GetBlock(ItemId::Air, 0));
    EXPECT_EQ(&InnerBlockOf(cell), &BlockSet::GetBlock(ItemId::Stone, 0));
}

TEST(BlockSet, InventoryGroups) {
    const std::pair<int, BlockInventoryType> cases[] = {
        {0, BlockInventoryType::None},
        {999, BlockInventoryType::None},
        {1, BlockInventoryType::BuildingBlock},
        {217, BlockInventoryType::BuildingBlock},
        {199, BlockInventoryType::DecorativeBlock},
        {1004, BlockInventoryType::Tool},
        {279, BlockInventoryType::Tool},
        {280, BlockInventoryType::NormalItem},
        {255, BlockInventoryType::NormalItem},
    };
    for (auto [id, group] : cases) EXPECT_EQ(BlockSet::GetBlockInventoryType(static_cast<ItemId>(id)), group) << id;
    // Ids outside the known groups throw instead of returning None, which 0 and 999 do get.
    for (int id : {9, 216, 1000, 1003})
        EXPECT_THROW(BlockSet::GetBlockInventoryType(static_cast<ItemId>(id)), std::out_of_range) << id;
}
