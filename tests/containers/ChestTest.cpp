#include "ContainerTest.h"

namespace Vantor::Cubora {

using Chests = ContainerTest;

TEST_F(Chests, PairAcrossTheirFacing) {
    struct Row {
        Direction First, Second;
        Vector3i Step;
        int FirstDecor, SecondDecor;
    };
    constexpr auto South = Direction::South, East = Direction::East, North = Direction::North, West = Direction::West;
    const Row rows[] = {{South, South, {1, 0, 0}, 1, 2}, {North, North, {1, 0, 0}, 2, 1},
                        {East, East, {0, 0, 1}, 1, 2},   {West, West, {0, 0, 1}, 2, 1},
                        {South, North, {1, 0, 0}, 0, 0}, {South, South, {0, 0, 1}, 0, 0},
                        {South, South, {0, 1, 0}, 0, 0}};
    Vector3i cell = At(-12, 0, 4);
    for (const Row& row : rows) {
        cell.x += 4;
        const auto first = BuildChest(cell, row.First), second = BuildChest(cell + row.Step, row.Second);
        EXPECT_EQ(CellAt(cell).DecorId(), row.FirstDecor) << cell.x;
        EXPECT_EQ(CellAt(cell + row.Step).DecorId(), row.SecondDecor) << cell.x;
        EXPECT_EQ(second->MinBackpackId(), row.SecondDecor == 2 ? 27 : 0) << cell.x;
        EXPECT_EQ(BuildChest(cell - row.Step, row.First)->IsDuple(), row.First != row.Second) << "a third one";
    }
}

TEST_F(Chests, ADoubleChestSpillsOverGathersAndSplits) {
    const auto primary = BuildChest(At(3, 0, 4)), secondary = BuildChest(At(4, 0, 4));
    for (int i = 0; i < 27; i++) primary->AddItem(Stack(ItemId::Stone, i == 0 ? 52 : 64));
    secondary->PutToChest(Player(), *Give(ItemId::Stone, 20), 20);
    EXPECT_EQ(Owned(ItemId::Stone), 0);
    EXPECT_EQ(Count(secondary->GetItemInSlot(27)), 8);
    EXPECT_EQ(secondary->Level(), 8);

    secondary->CheckItem(Player(), *primary->GetItemInSlot(0), 5);
    secondary->CheckNeighbour();
    EXPECT_EQ(Count(secondary->GetItemInSlot(27)), 3);

    const auto stale = primary->GetItemInSlot(1);
    Break(primary->WorldPos());
    secondary->CheckItem(Player(), *stale, 1);
    EXPECT_EQ(Lying(ItemId::Stone) + Owned(ItemId::Stone), 27 * 64 + 5);
    EXPECT_EQ(Count(secondary->GetItemInSlot(0)), 3);
    EXPECT_EQ(CellAt(secondary->WorldPos()).DecorId(), 0);
}

TEST_F(Chests, WhatLiesOnEitherHalfKeepsBothShut) {
    const auto chest = BuildChest(At(3, 0, 4));
    BuildChest(At(4, 0, 4))->AddItem(Stack(ItemId::Stone));
    for (auto [above, shut] : {std::pair{ItemId::Stone, true},
                               {ItemId::Glass, false},
                               {ItemId::Dirt, true},
                               {ItemId::Cobblestone_Stairs, false},
                               {ItemId::Air, false}}) {
        Put(At(4, 1, 4), BlockData(above));
        Ticks(2);
        EXPECT_EQ(chest->GetClosed(), shut) << int(above);
        EXPECT_EQ(chest->Level(), shut ? 0 : 1) << int(above);
    }
}

TEST_F(Chests, HalvesOnABorderFindEachOtherAgain) {
    const auto west = BuildChest(Border(-1));
    BuildChest(Border())->AddItem(Stack(ItemId::Apple, 5));
    west->AddItem(Stack(ItemId::Stone, 7));
    // Step by step, so that for a while only the eastern half is loaded.
    bool wasHalved = false;
    for (int x = 16; x <= 160; x += 16) {
        TravelTo(At(x));
        Ticks(40);
        wasHalved |= !World().GetChunk(Border(-1)) && World().GetChunk(Border());
    }
    EXPECT_TRUE(wasHalved);
    EXPECT_FALSE(west->IsInPlay());
    TravelTo(At());
    const auto again = Tiles().GetChest(Border(-1));
    EXPECT_EQ(CellAt(Border()).DecorId(), Chest::Secondary);
    EXPECT_EQ(again->ItemAvailable(ItemId::Stone), 7);
    EXPECT_EQ(Count(Tiles().GetChest(Border())->GetItemInSlot(27)), 5);
}

TEST_F(Chests, OneThatWasPushedStaysSingleAndWorksOn) {
    BuildChest(At(3, 0, 4));
    const auto pushed = BuildChest(At(4, 0, 5));
    pushed->AddItem(Stack(ItemId::Stone, 7));
    Tiles().ChestManager()->UnregisterEntity(pushed->WorldPos());
    Put(At(4, 0, 4), CellAt(pushed->WorldPos()));
    pushed->Move(At(4, 0, 4));
    Tiles().ChestManager()->RegisterEntity(pushed, At(4, 0, 4), "");
    EXPECT_FALSE(pushed->IsDuple());
    pushed->CheckItem(Player(), *pushed->GetItemInSlot(0), 7);
    EXPECT_EQ(Owned(ItemId::Stone), 7);
}

}  // namespace Vantor::Cubora
