#include "world/blocks/DropSet.h"

#include <gtest/gtest.h>

#include "TestWorld.h"
#include "frame/RandomManager.h"

using namespace Vantor::Cubora;

namespace {

using enum ItemId;
using Loot = std::vector<DropSet::Drawn>;

struct DropSetTest : testing::Test, TestGame {
    DropSet Drops{Game};

    // Without a player unless told.
    Loot Break(ItemId id, uint8_t decor = 0, uint8_t additional = 0, bool byPlayer = false) {
        bool silkTouch = BlockSet::GetBlock(id, decor).SilkTouch();
        return Drops.DrawDrop(id, decor, silkTouch, byPlayer ? &Player : nullptr, additional);
    }
    Loot BreakByPlayer(ItemId id, uint8_t decor = 0, uint8_t additional = 0) {
        return Break(id, decor, additional, true);
    }
};

}  // namespace

TEST_F(DropSetTest, BlocksGiveWhatTheirTableSays) {
    const struct {
        ItemId Id;
        uint8_t Decor, Additional;
        Loot Expected;
    } cases[] = {
        {Stone, 0, 0, {{Cobblestone, 0, 1}}},
        {Stone, 3, 0, {{Stone, 3}}},
        {Gold_Ore, 0, 0, {{Gold_Ore}}},
        {Glass, 0, 0, {}},
        {Air, 0, 0, {}},
        {Bookshelf, 0, 0, {{Book, 0, 3}}},
        {ItemId::Chest, 2, 0, {{ItemId::Chest, 0, 1}}},
        {ItemId::Chest, 3, 0, {{ItemId::Chest, 3}}},
        {Wooden_door, 8, 0, {{Wooden_door, 8}}},
        {Piston_Extension, 1, 0, {{Sticky_Piston, 0, 1}}},
        {Piston_Extension, 7, 0, {{Piston, 0, 1}}},
        {Snow, 0, 0, {{Snowball, 0, 4}}},
        {Snow, 0, 5, {{Snowball, 0, 2}}},
        {Snow, 0, 9, {{Snowball, 0, 4}}},
        {Crops, 6, 0, {{Seeds, 0, 1}}},
        {Leaves, 6, 0, {{Leaves, 6}}},
        {Vines, 0, 0, {}},
        {Dead_Bush, 0, 0, {{Dead_Bush}}},
        {Sunflower, 2, 0, {}},
        {Sunflower, 3, 0, {{Sunflower, 3}}},
        {Oak_Fence, 5, 0, {{Oak_Fence, 5, 1}}},
        {Flower_Pot_Block, 0, 0x21, {{Flower_Pot_Block, 0, 1}, {Flower, 2, 1}}},
        {Flower_Pot_Block, 0, 0, {{Flower_Pot_Block, 0, 1}}},
    };
    for (const auto& c : cases)
        EXPECT_EQ(Break(c.Id, c.Decor, c.Additional), c.Expected) << ToString(c.Id) << ":" << int(c.Decor);

    Game.WorldData.GameType = GameType::Creative;
    EXPECT_EQ(BreakByPlayer(Gold_Ore), Loot{});
}

TEST_F(DropSetTest, ShearsAndSilkTouchSaveTheBlock) {
    Player.HoldTool(Shears, ToolType::Shears);
    EXPECT_EQ(BreakByPlayer(Leaves, 3), (Loot{{Leaves, 3}}));
    EXPECT_EQ(BreakByPlayer(Shrub, 4), (Loot{{Shrub, 1}}));
    EXPECT_EQ(BreakByPlayer(Vines), (Loot{{Vines, 0, 1}}));
    EXPECT_EQ(BreakByPlayer(Sunflower, 2), (Loot{{Sunflower, 2}}));

    Player.Held = nullptr;
    Player.Effect.SilkTouch = true;
    EXPECT_EQ(BreakByPlayer(Glass), (Loot{{Glass}}));
    EXPECT_EQ(BreakByPlayer(Diamond_Ore), (Loot{{Diamond_Ore}}));
    // Not every kind lets itself be saved.
    EXPECT_EQ(BreakByPlayer(Cobblestone), (Loot{{Cobblestone}}));
    EXPECT_EQ(BreakByPlayer(Farmland), (Loot{{Dirt, 0, 1}}));
}

TEST_F(DropSetTest, DrawsInOneOrder) {
    Player.Effect.Fortune = 2;
    Player.Effect.Looting = 1;
    const LootData table{{LootItem::Some(Redstone, 1, 5).Chance(0.9f).Fortune(FortuneType::Additional),
                          LootItem::One(Spider_Eye).Chance(0.33f, LootType::Uncommon), LootItem::Some(Coal, 0, 9),
                          LootItem::Points(1, 5)}};
    for (int seed = 0; seed < 50; ++seed) {
        RandomManager::SetSeed(seed);
        Loot expected;
        if (RandomManager::NextFloat() <= 0.9f) {
            int count = RandomManager::Next(1, 6);
            expected.push_back({Redstone, 0, count + RandomManager::Next(1, 2) + 2});
        }
        if (RandomManager::NextFloat() <= 0.33f) expected.push_back({Spider_Eye, 0, 1});
        if (RandomManager::NextFloat() <= 1) {
            int count = RandomManager::Next(0, 10);
            count += RandomManager::Next(0, 2);
            if (count > 0) expected.push_back({Coal, 0, count});
        }
        expected.push_back({XpOrb, 0, RandomManager::Next(1, 6)});

        RandomManager::SetSeed(seed);
        EXPECT_EQ(DropSet::Draw(table, &Player), expected) << seed;
    }
}

TEST_F(DropSetTest, FortuneRaisesChancesForGood) {
    auto flints = [&](bool byPlayer) {
        int count = 0;
        for (int i = 0; i < 400; ++i)
            for (const auto& drawn : Break(Gravel, 0, 0, byPlayer)) count += drawn.Id == Flint;
        return count;
    };
    RandomManager::SetSeed(1);
    EXPECT_NEAR(flints(false), 40, 25);
    Player.Effect.Fortune = 3;
    EXPECT_EQ(flints(true), 400);
    EXPECT_EQ(flints(false), 400);
    Player.Effect.Fortune = 0;
    EXPECT_NEAR(flints(true), 40, 25);
}

TEST_F(DropSetTest, LootingBeyondATablesMinimumBreaksNothing) {
    Player.Effect.Looting = 1;
    EXPECT_EQ(BreakByPlayer(Bookshelf), (Loot{{Book, 0, 3}}));
}

TEST_F(DropSetTest, CreaturesGiveWhatTheirKindSays) {
    auto kill = [&](EntityId id, bool isBurning = false, uint8_t decor = 0) {
        return Drops.DrawDrop(id, nullptr, decor, isBurning);
    };
    EXPECT_EQ(kill(EntityId::Sheep, false, 14), (Loot{{Wool, 14, 1}}));
    EXPECT_EQ(kill(EntityId::Pig)[0].Id, Raw_Porkchop);
    EXPECT_EQ(kill(EntityId::Pig, true)[0].Id, Cooked_Porkchop);
    EXPECT_EQ(kill(EntityId::CartTNT, true), (Loot{{Minecart, 0, 1}, {TNT, 0, 1}}));
    EXPECT_EQ(kill(EntityId::Farmer), Loot{});
}

// --- Items

TEST_F(DropSetTest, WhatFillsNoStackFallsOneByOne) {
    RandomManager::SetSeed(3);
    auto items = Drops.GetDrop(Diamond_Ore, 0, true, true, nullptr, 0);
    ASSERT_GE(items.size(), 4u);
    EXPECT_EQ(items[0]->ItemId, Diamond);
    for (size_t i = 1; i < items.size(); ++i) {
        EXPECT_EQ(items[i]->ItemId, XpOrb);
        EXPECT_EQ(items[i]->StackCount(), 1);
    }
    EXPECT_EQ(Drops.GetDrop(Bookshelf, 0, true, true, nullptr, 0)[0]->StackCount(), 3);
    EXPECT_TRUE(Drops.GetDrop(Bedrock, 0, true, false, nullptr, 0).empty());
}

TEST_F(DropSetTest, SkeletonsOfOneGameCarryOneBow) {
    float worn = -1;
    int bows = 0;
    RandomManager::SetSeed(5);
    for (int i = 0; i < 300; ++i)
        for (const auto& item : Drops.GetDrop(EntityId::Skeleton, nullptr, 0, false)) {
            if (item->ItemId != Bow) continue;
            if (++bows == 1) worn = item->ItemProperties.Durability();
            EXPECT_EQ(item->ItemProperties.Durability(), worn);
        }
    EXPECT_NEAR(bows, 30, 20);
    EXPECT_LT(worn, 385);
}

TEST_F(DropSetTest, GiftBoxHoldsCoinsAndPerhapsAGift) {
    std::map<ItemId, int> found;
    RandomManager::SetSeed(7);
    for (int i = 0; i < 200; ++i)
        for (const auto& item : Drops.GetDrop(GiftBox, 6, true, false, nullptr, 0))
            found[item->ItemId] = item->StackCount();
    EXPECT_EQ(found.size(), 4u);
    EXPECT_EQ(found[Torch], 10);
    EXPECT_EQ(found[Coal], 5);
    EXPECT_EQ(found[Redstone], 5);
    for (int i = 0; i < 50; ++i)
        for (const auto& item : Drops.GetDrop(GiftBox, 12, true, false, nullptr, 0)) EXPECT_EQ(item->ItemId, Coin);
}

TEST_F(DropSetTest, LuckOfTheSeaBringsTreasure) {
    auto treasures = [&] {
        RandomManager::SetSeed(11);
        int count = 0;
        for (int i = 0; i < 2000; ++i) {
            FishingLootType type;
            EXPECT_TRUE(DropSet::GetFishingLoot(Player, type));
            count += type == FishingLootType::Treasure;
        }
        return count;
    };
    Player.Hold(Fishing_Rod);
    EXPECT_NEAR(treasures(), 100, 40);
    Player.Held->ItemProperties.Enchantment.Enchantments = {{3, EnchantmentType::LuckOfTheSea}};
    EXPECT_NEAR(treasures(), 226, 60);
}
