/*
 * Follows items that lie in the world through falling, merging, pick-up, burning, ageing, saving
 * and leaving with their column. The tests put items there through Drops(), let time run with
 * Ticks, and then compare Lying() and Carried(), which add up counts by item id. ExpectOrder
 * compares three records of the same items, namely the lists of the chunks, the list of Drops()
 * and the active views, so a test calls it once things have come to rest.
 */
#include "building/BuildingPlay.h"
#include "common/Vector3iExtension.h"
#include "items/ItemGO.h"
#include "items/ItemGOUpdater.h"
#include "network/minigames/DataMapper.h"
#include "player/ItemHandling.h"
#include "support/Pictures.h"

namespace Vantor::Cubora {

struct LyingItems : BuildingPlay {
    using BuildingPlay::BuildingPlay;

    static std::shared_ptr<DropableItem> Lay(Vector3i cell, ItemId id = ItemId::Stone, int count = 1) {
        return Drops().Drop(Utils::ToV3(cell), ItemSet::GetItemClone(id, 0, count), DropType::InstantPlace);
    }
    static Vector3i CellOf(const DropableItem& item) { return Utils::ToV3i(item.ItemPosition()); }
    // Each lying item has one view, and is listed by the column that it lies in and by no other.
    static void ExpectOrder() {
        size_t listed = 0;
        for (Chunk* chunk : World().GetAllChunks()) {
            for (const auto& item : chunk->ChunkItems().Items()) {
                // Compares chunk pointers, so an item that crossed a border without being handed
                // to the new column's list fails here.
                EXPECT_EQ(World().GetChunk(CellOf(*item)), chunk);
                listed++;
            }
        }
        // An item that Drops() holds but no column lists makes the sum too small, and one listed
        // twice makes it too large.
        EXPECT_EQ(listed, Drops().Items().size());
        EXPECT_EQ(ItemGOUpdater::ActiveItems.size(), listed);
    }
};

TEST_F(LyingItems, FallToTheGroundAndFollowItDown) {
    Drops().DropItem(At(8, 12, 8), ItemSet::GetItemClone(ItemId::Apple, 0, 3));
    Ticks(60);
    const auto item = Drops().Items().at(0);
    const Vector3i rest = CellOf(*item);
    EXPECT_EQ(rest.y, At().y);
    EXPECT_TRUE(item->OnGround);

    const Engine::Transform& mesh = item->ItemGO->MeshTr();
    // std::pair stores copies, so these are the values of this moment, while mesh stays a
    // reference to the moving transform.
    const auto [position, rotation] = std::pair(mesh.Position(), mesh.Rotation());
    Ticks(10);
    EXPECT_NE(mesh.Position().y, position.y) << "it bobs";
    EXPECT_GT(Engine::Angle(mesh.Rotation(), rotation), 10);

    // Without its floor the item drops one cell, and the stone then fills the very cell it lies
    // in. Only the height is compared afterwards, so it may come out over a neighbouring cell.
    Set(Down(rest), ItemId::Air);
    Ticks(20);
    EXPECT_EQ(CellOf(*item), Down(rest));
    Set(Down(rest), ItemId::Stone);
    Ticks(60);
    EXPECT_EQ(CellOf(*item).y, rest.y) << "a block squeezes it out";
    ExpectOrder();
}

TEST_F(LyingItems, MergeAsFarAsAStackHolds) {
    for (int count : {10, 20, 40}) Lay(At(8, 0, 8), ItemId::Stone, count);
    Lay(At(8, 0, 8), ItemId::Dirt);
    Ticks(5);
    // 10 + 20 + 40 are 70 stones, more than one stack of 64, so they end as two items; the dirt is
    // the third.
    EXPECT_EQ(Drops().Items().size(), 3u);
    EXPECT_EQ(Lying(), (Counts{{ItemId::Stone, 70}, {ItemId::Dirt, 1}}));
    ExpectOrder();
}

TEST_F(LyingItems, MergeAlsoWhenTheyFallOrAreThrown) {
    for (DropType way : {DropType::Fall, DropType::Throw}) {
        // Into a pit, where they can only lie side by side.
        const Vector3i pit = At(8, -1, 8);
        Set(pit, ItemId::Air);
        for (int i = 0; i < 5; i++) {
            Drops().Drop(Utils::ToV3(pit), ItemSet::GetItemClone(ItemId::Apple, 0), way, Guid::Empty, true,
                         Engine::Vector3::Down);
            Ticks(30);
        }
        EXPECT_EQ(Drops().Items().size(), 1u);
        EXPECT_EQ(Lying(), (Counts{{ItemId::Apple, 5}}));
        ExpectOrder();
        Drops().RemoveAllItems();
        Ticks(2);
    }
}

TEST_F(LyingItems, WhatIsThrownAtOnesFeetStaysThereUntilOneMoves) {
    // Twelve stones wall the player in, so the apple cannot fly off and has to land within reach.
    // That it still lies there after sixty ticks shows that nearness alone does not bring it back.
    for (Vector3i side : {Vector3i::Forward, Vector3i::Back, Vector3i::Left, Vector3i::Right})
        for (int height : {0, 1, 2}) Set(At() + side + Vector3i::Up * height, ItemId::Stone);
    Drops().Drop(Utils::ToV3(At(0, 1)), ItemSet::GetItemClone(ItemId::Apple, 0), DropType::Throw, Guid::Empty, true,
                 Engine::Vector3::Forward);
    Ticks(60);
    EXPECT_EQ(Lying(), (Counts{{ItemId::Apple, 1}}));
}

TEST_F(LyingItems, ArePickedUpAsFarAsTheyFit) {
    Player().Backpack().AddItem(ItemSet::GetItemClone(ItemId::Stone, 0, 60));
    // Axes fill up the backpack until not even one dirt would fit, which leaves room for four more
    // stones on the stack of 60. The limit of 100 ends the loop should the room never run out.
    for (int slot = 0; slot < 100 && Helper::CanSwapCount(*ItemSet::GetItem(ItemId::Dirt, 0), Player().Backpack()) > 0;
         slot++)
        Player().Backpack().AddItem(ItemSet::GetItemClone(ItemId::Iron_Axe, 0));
    Lay(At(5), ItemId::Stone, 10);
    Lay(At(5), ItemId::Dirt, 5);
    Ticks(10);
    EXPECT_EQ(Carried()[ItemId::Stone], 60) << "too far";
    StandAt(At(2), 90);
    HoldKeys({'w'}, 8);
    Ticks(20);
    // Four of the ten stones complete the stack of 64 and six stay behind, so one lying item can
    // be picked up in part.
    EXPECT_EQ(Carried()[ItemId::Stone], 64);
    EXPECT_EQ(Lying(), (Counts{{ItemId::Stone, 6}, {ItemId::Dirt, 5}}));
    ExpectOrder();
}

TEST_F(LyingItems, AThrownOneComesBackOnlyAfterLanding) {
    const auto item = Drops().Drop(Utils::ToV3(At(0, 1)), ItemSet::GetItemClone(ItemId::Apple, 0, 2), DropType::Throw,
                                   Guid::Empty, true, Engine::Vector3::Right);
    Ticks(40);
    EXPECT_TRUE(Carried().empty());
    StandAt(West(CellOf(*item)), 90);
    HoldKeys({'w'}, 8);
    Ticks(10);
    EXPECT_EQ(Carried(), (Counts{{ItemId::Apple, 2}}));
    ExpectOrder();
}

TEST_F(LyingItems, BurnDriftAndAge) {
    Lay(At(8, 0, 4));
    Lay(At(8, 0, 8));
    // Close to the end of its life, so that the 3 + 20 ticks of this test are enough to make it
    // vanish.
    Lay(At(8, 0, 12))->Age = 5990;
    const auto drifting = Lay(At(8, 0, -8), ItemId::Dirt);
    Ticks(3);
    Set(At(8, 0, 4), ItemId::Fire);
    World().SetBlock(At(8, 0, 8), BlockDatas::LavaBlock);
    for (int x = 8; x < 11; x++)
        World().SetBlock(At(x, 0, -8), BlockData({.ItemId = ItemId::Flowing_Water, .AdditionalData = 2}));
    Ticks(20);
    EXPECT_EQ(Lying(), (Counts{{ItemId::Dirt, 1}}));
    // The dirt began at x 8, so the water has carried it one cell east in twenty ticks.
    EXPECT_NEAR(drifting->ItemPosition().x, float(At(9).x), 0.15f);
    ExpectOrder();
}

TEST_F(LyingItems, AreSavedAndComeBack) {
    const auto sword = ItemSet::GetItemClone(ItemId::Iron_Sword, 0);
    sword->ItemName = "Thorn";
    sword->ItemProperties.SetDurability(17);
    sword->ItemProperties.Enchantment = {.WorkPenalty = 2, .Enchantments = {{3, EnchantmentType::Unbreaking}}};
    Drops().Drop(Utils::ToV3(At(-6)), sword, DropType::InstantPlace)->Age = 1000;
    // Still in the air, and over the borders of columns.
    for (int x = -20; x <= 20; x++) Drops().DropItem(At(x, 30, 9), ItemSet::GetItemClone(ItemId::Apple, 0, 2));
    Ticks(10);
    // Counts go by id and not by stack, so they stay the same if apples merge on landing: 41 drops
    // of two make 82.
    const Counts before = Lying();
    // The second round saves what was itself loaded, so a loss on either way shows.
    for (int day = 0; day < 2; day++) {
        PlayAgain();
        Ticks(100);
        EXPECT_EQ(Lying(), before);
        ExpectOrder();
    }
    for (const auto& item : Drops().Items()) {
        EXPECT_EQ(CellOf(*item).y, At().y);
        if (item->ItemId != ItemId::Iron_Sword) continue;
        EXPECT_EQ(CellOf(*item), At(-6));
        EXPECT_TRUE(item->IsSameItem(*sword));
        EXPECT_EQ(item->ItemName, "Thorn");
        EXPECT_EQ(item->ItemProperties.Durability(), 17);
        EXPECT_GT(item->Age, 1000);
    }
}

TEST_F(LyingItems, AreKeptWhenThePlayerLeavesAsTheyCome) {
    int expected = 0;
    for (int ticks : {2, 3}) {
        Drops().DropItem(At(1, 0, 1), ItemSet::GetItemClone(ItemId::Diamond, 0, 3));
        Ticks(ticks);
        PlayAgain();
        // The diamonds may be on the ground or already in the backpack when the game is left, so
        // both are added. They pile up over the rounds, 3 and then 6. EXPECT_EQ evaluates its
        // arguments once, so adding inside it is sound.
        EXPECT_EQ(Lying()[ItemId::Diamond] + Carried()[ItemId::Diamond], expected += 3) << ticks;
    }
}

TEST_F(LyingItems, GoAndComeWithTheirColumn) {
    for (int x = 6; x < 30; x += 3) Lay(At(x, 0, 7), ItemId::Stone, 5);
    Ticks(5);
    const Counts before = Lying();
    auto walkTo = [](int from, int to) {
        // Moves in steps of 8 and stops one step short of the goal. The distance must be a
        // multiple of 8, or x would step past the goal and the loop would not end; 0 to -200 takes
        // 25 steps.
        for (int x = from; x != to; x += to > from ? 8 : -8) {
            StandAt(At(x));
            Ticks(10);
        }
    };
    walkTo(0, -200);
    Until([] { return Drops().Items().empty(); });
    ExpectOrder();
    walkTo(-200, 0);
    Ticks(40);
    EXPECT_EQ(Lying(), before);
    ExpectOrder();
}

TEST_F(LyingItems, RecordsWithoutAKnownKindAreNoItems) {
    EXPECT_FALSE(DataMapper::Convert(DataMapper::Convert(static_cast<const Item*>(nullptr))));
    ItemData unknown;
    EXPECT_FALSE(DataMapper::Convert(unknown)) << "air that is no block";
    unknown.ItemId = ItemId(900);
    EXPECT_FALSE(DataMapper::Convert(unknown));
    ExpectErrors(1);
}

struct LyingItemsOnScreen : LyingItems {
    LyingItemsOnScreen() : LyingItems(GameType::Survival, Pictures::Options(1280, 720)) {}
};

TEST_F(LyingItemsOnScreen, AreSeen) {
    if (!Engine::Graphics::Active()) GTEST_SKIP() << "needs pictures";
    using enum ItemId;
    LookAt(At(0, -1, 4));
    Ticks(10);
    const Engine::Picture empty = Pictures::Take("");
    int index = 0;
    for (ItemId id : {Grass_Block, Apple, Iron_Pickaxe, Oak_Wood_Stairs, Torch, Arrow, Glass, Diamond, Oak_Fence, XpOrb,
                      Chest, Iron_Sword, Leaves, Trident, Bow}) {
        const auto item = ItemSet::GetItemClone(id, 0, 1);
        if (id == Iron_Sword) item->ItemProperties.Enchantment.Enchantments = {{1, EnchantmentType::Unbreaking}};
        // Fifteen items fill three rows of five. Index 7, the diamond, gets x 7 % 5 - 2 = 0 and z
        // 3 + 7 / 5 = 4.
        Drops().Drop(Utils::ToV3(At(index % 5 - 2, 0, 3 + index / 5)), item, DropType::InstantPlace);
        index++;
    }
    Ticks(10);
    const Engine::Picture strewn = Pictures::Take("LyingItems");
    // At least half a percent of the pixels must differ from the picture of the bare ground.
    EXPECT_GE(Pictures::Differences(empty, strewn), int(strewn.pixels.size() / 200));
}

}  // namespace Vantor::Cubora
