/*
 * Checks what blocks, creatures, gift boxes and fishing give, and in which order they take random
 * numbers. Results are turned into plain stacks of id, decor and count, so they can be compared
 * with lists written in the tests. For random drops a test either replays the same draws by hand
 * from the same seed, or counts over many tries and allows a margin. The fixture holds one DropSet
 * for a whole test, and some of what it remembers between calls is itself tested, so the order of
 * calls inside a test matters.
 */
#include "world/blocks/DropSet.h"

#include <gtest/gtest.h>

#include <set>

#include "TestWorld.h"
#include "frame/RandomManager.h"

using namespace Vantor::Cubora;

namespace {

using enum ItemId;

// Holds only what the tests compare. Durability, enchantments and experience are lost in it and
// have to be checked on the items themselves.
struct Stack {
    ItemId Id;
    int Decor = 0;
    int Count = 1;

    bool operator==(const Stack&) const = default;
    friend std::ostream& operator<<(std::ostream& out, const Stack& stack) {
        return out << stack.Count << " " << ToString(stack.Id) << ":" << stack.Decor;
    }
};
using Loot = std::vector<Stack>;

Loot StacksOf(const DropSet::Items& items) {
    Loot stacks;
    for (const auto& item : items) stacks.push_back({item->ItemId, item->DecorId, item->StackCount()});
    return stacks;
}

// With each seed `draw` gives what `expect` makes of the same random numbers, and takes no more of them.
template <class Expect, class Draw>
void ExpectSameDraws(int seeds, Expect expect, Draw draw) {
    for (int seed = 0; seed < seeds; ++seed) {
        RandomManager::SetSeed(seed);
        Loot expected = expect();
        // One number more is drawn as a marker. If the code under test takes one draw too many or
        // too few, its own next number differs from this one even when the loot happens to agree.
        int next = RandomManager::NextInt();
        RandomManager::SetSeed(seed);
        ASSERT_EQ(StacksOf(draw()), expected) << "seed " << seed;
        ASSERT_EQ(RandomManager::NextInt(), next) << "seed " << seed;
    }
}

struct DropSetTest : testing::Test, TestGame {
    DropSet Drops{Game};

    // Without a player unless told.
    Loot Break(ItemId id, uint8_t decor = 0, uint8_t additional = 0, bool byPlayer = false) {
        // The flag tells whether this kind of block may be saved whole, not whether the player has
        // silk touch. That comes from the player's effects.
        bool silkTouch = BlockSet::GetBlock(id, decor).SilkTouch();
        return StacksOf(Drops.GetDrop(id, decor, silkTouch, byPlayer ? &Player : nullptr, additional));
    }
    Loot BreakByPlayer(ItemId id, uint8_t decor = 0, uint8_t additional = 0) {
        return Break(id, decor, additional, true);
    }
};

}  // namespace

TEST_F(DropSetTest, BlocksGiveWhatTheirTableSays) {
    // The table runs without a player, so no tool or bonus plays a part. The third value changes
    // the result for some blocks: snow gives 4 snowballs at 0 but 2 at 5, and a flower pot adds
    // the plant it holds.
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
        {Wooden_door, 7, 0, {{Wooden_door}}},
        {Piston_Extension, 1, 0, {{Sticky_Piston, 0, 1}}},
        {Piston_Extension, 7, 0, {{Piston, 0, 1}}},
        {Snow, 0, 0, {{Snowball, 0, 4}}},
        {Snow, 0, 5, {{Snowball, 0, 2}}},
        {Snow, 0, 9, {{Snowball, 0, 4}}},
        {Crops, 6, 0, {{Seeds, 0, 1}}},
        {Vines, 0, 0, {}},
        {Dead_Bush, 0, 0, {{Dead_Bush}}},
        {Sunflower, 2, 0, {}},
        {Sunflower, 3, 0, {{Sunflower, 3}}},
        {Oak_Fence, 5, 0, {{Oak_Fence, 5, 1}}},
        {Flower_Pot_Block, 0, 0x21, {{Flower_Pot_Block, 0, 1}, {Flower, 2, 1}}},
        {Flower_Pot_Block, 0, 11, {{Flower_Pot_Block, 0, 1}, {Shrub, 2, 1}}},  // a fern
        {Flower_Pot_Block, 0, 0, {{Flower_Pot_Block, 0, 1}}},
    };
    for (const auto& c : cases)
        EXPECT_EQ(Break(c.Id, c.Decor, c.Additional), c.Expected) << ToString(c.Id) << ":" << int(c.Decor);

    // In creative mode a block broken by a player gives nothing, even gold ore, which gives itself
    // in the table above.
    Game.WorldData.GameType = GameType::Creative;
    EXPECT_EQ(BreakByPlayer(Gold_Ore), Loot{});
}

TEST_F(DropSetTest, ShearsAndSilkTouchSaveTheBlock) {
    Player.HoldTool(Shears, ToolType::Shears);
    EXPECT_EQ(BreakByPlayer(Leaves, 3), (Loot{{Leaves, 3}}));
    // The decor need not survive: shrub 4 is saved as shrub 1.
    EXPECT_EQ(BreakByPlayer(Shrub, 4), (Loot{{Shrub, 1}}));
    EXPECT_EQ(BreakByPlayer(Vines), (Loot{{Vines, 0, 1}}));
    EXPECT_EQ(BreakByPlayer(Sunflower, 2), (Loot{{Sunflower, 2}}));

    // The shears are put away first, so what follows is due to silk touch alone.
    Player.Held = nullptr;
    Player.Effect.SilkTouch = true;
    EXPECT_EQ(BreakByPlayer(Glass), (Loot{{Glass}}));
    EXPECT_EQ(BreakByPlayer(Diamond_Ore), (Loot{{Diamond_Ore}}));
    // Not every kind lets itself be saved.
    EXPECT_EQ(BreakByPlayer(Cobblestone), (Loot{{Cobblestone}}));
    // Farmland turns to dirt in spite of silk touch, while the glass above, which otherwise gives
    // nothing, is kept.
    EXPECT_EQ(BreakByPlayer(Farmland), (Loot{{Dirt, 0, 1}}));
}

TEST_F(DropSetTest, DrawsInOneOrder) {
    using Random = RandomManager;
    Player.Effect.Fortune = 2;
    Player.Effect.Looting = 1;
    Player.Effect.UncommonBonus = 0.2f;
    Player.Effect.RareBonus = 0.25f;
    Player.Effect.EquipmentBonus = 0.5f;
    // One entry for each way of drawing: a plain chance with added fortune, an uncommon one, an
    // entry without an item, multiplied fortune, a rare one, equipment, and experience points.
    const LootData table{{LootItem::Some(Redstone, 1, 5).Chance(0.9f).Fortune(FortuneType::Additional),
                          LootItem::One(Spider_Eye).Chance(0.33f, LootType::Uncommon), LootItem::Of(nullptr),
                          LootItem::Some(Coal, 0, 2).Fortune(FortuneType::Multiplayer),
                          LootItem::Some(Carrot_Item, 4, 4).Chance(0.125f, LootType::Rare),
                          LootItem::One(Bow).Chance(0.25f, LootType::Equiped), LootItem::Points(0, 3)}};
    // The table's draws written out by hand. Upper bounds are exclusive, so Next(1, 6) gives 1 to
    // 5. The order of the lines is the rule under test: moving one shifts every later number.
    auto expect = [] {
        Loot loot;
        if (Random::NextFloat() <= 0.9f) {
            int count = Random::Next(1, 6);
            // Looting 1 draws from its own range, where Next(1, 2) can only be 1, and fortune adds
            // its 2. A drawn count of 3 becomes 3 + 1 + 2 = 6.
            loot.push_back({Redstone, 0, count + Random::Next(1, 2) + 2});
        }
        // The uncommon bonus of 0.2 is a second try, drawn only when the first has failed, and not
        // an addition to the 0.33.
        if (Random::NextFloat() <= 0.33f || Random::NextFloat() <= 0.2f) loot.push_back({Spider_Eye});
        // The entry without an item gives nothing but still takes its draws for chance, count and
        // looting.
        Random::NextFloat(), Random::Next(1, 2), Random::Next(1, 2);
        // Coal is certain, yet its chance is drawn all the same.
        Random::NextFloat();
        int coal = Random::Next(0, 3);
        coal += Random::Next(0, 2);
        // The factor is drawn only when there is coal to multiply. With 2 coal and a factor of 4
        // the stack is 8.
        if (coal > 0) loot.push_back({Coal, 0, coal * Random::Next(1, 5)});
        // Rare and equipment bonuses are added to the chance: 0.125 + 0.25 = 0.375 and 0.25 + 0.5
        // = 0.75. The carrot's count of 4 is ignored, and no count is drawn for it.
        if (Random::NextFloat() <= 0.375f) loot.push_back({Carrot_Item});
        if (Random::NextFloat() <= 0.75f) loot.push_back({Bow});
        // Points take one draw without a chance, and each of the 0 to 3 becomes an orb of its own.
        loot.insert(loot.end(), size_t(Random::Next(0, 4)), {XpOrb});
        return loot;
    };
    // The factor draws from the same generator, so the moment at which it is called shows in the
    // sequence.
    Player.Effect.FortuneFactor = [] { return Random::Next(1, 5); };
    ExpectSameDraws(100, expect, [&] { return DropSet::GetLoot(table, &Player); });
}

TEST_F(DropSetTest, DropsAreCopies) {
    // Changing a dropped item must not reach the table, or the next cobblestone would have decor
    // 9.
    Drops.GetDrop(Stone, 0, false, nullptr, 0).at(0)->DecorId = 9;
    EXPECT_EQ(Break(Stone), Loot{{Cobblestone}});
}

TEST_F(DropSetTest, FortuneRaisesChancesForGood) {
    auto flints = [&](bool byPlayer) {
        int count = 0;
        for (int i = 0; i < 400; ++i)
            for (const auto& drawn : Break(Gravel, 0, 0, byPlayer)) count += drawn.Id == Flint;
        return count;
    };
    RandomManager::SetSeed(1);
    // About one gravel in ten gives flint: 40 of 400, with a wide margin for chance.
    EXPECT_NEAR(flints(false), 40, 25);
    Player.Effect.Fortune = 3;
    EXPECT_EQ(flints(true), 400);
    // Without a player the chance stays where the last player's fortune put it, as the DropSet
    // remembers it. Only a break by a player with fortune 0 brings it back, so these calls can't
    // be reordered.
    EXPECT_EQ(flints(false), 400);
    Player.Effect.Fortune = 0;
    EXPECT_NEAR(flints(true), 40, 25);
}

TEST_F(DropSetTest, LootingBeyondATablesMinimumBreaksNothing) {
    Player.Effect.Looting = 1;
    // Looting 1 is below the minimum of 3, so a range from the minimum up to the looting level
    // would be upside down. The count must simply stay 3.
    EXPECT_EQ(StacksOf(DropSet::GetLoot({{LootItem::Some(Book, 3, 3)}}, &Player)), (Loot{{Book, 0, 3}}));
}

TEST_F(DropSetTest, LootingDoublesNoBlock) {
    // Blocks that are one thing have to stay one at looting 3. Each is broken 20 times because a
    // bonus could depend on chance.
    Player.Effect.Looting = 3;
    for (ItemId id : {ItemId::Chest, ItemId::Bed, Piston, Flower_Pot_Block})
        for (int i = 0; i < 20; ++i) ASSERT_EQ(BreakByPlayer(id), (Loot{{id, 0, 1}})) << ToString(id);
    EXPECT_EQ(BreakByPlayer(Snow, 0, 1), (Loot{{Snowball, 0, 1}}));
    for (int i = 0; i < 100; ++i) EXPECT_LE(BreakByPlayer(Glowstone)[0].Count, 4);
}

TEST_F(DropSetTest, CreaturesGiveWhatTheirKindSays) {
    auto kill = [&](EntityId id, bool isBurning = false, uint8_t decor = 0) {
        return StacksOf(Drops.GetDrop(id, nullptr, decor, isBurning));
    };
    EXPECT_EQ(kill(EntityId::Sheep, false, 14), (Loot{{Wool, 14, 1}}));
    // Only the first stack is looked at for the pigs, whose count is left open. Burning decides
    // between raw and cooked meat.
    EXPECT_EQ(kill(EntityId::Pig)[0].Id, Raw_Porkchop);
    EXPECT_EQ(kill(EntityId::Pig, true)[0].Id, Cooked_Porkchop);
    EXPECT_EQ(kill(EntityId::CartTNT, true), (Loot{{Minecart, 0, 1}, {TNT, 0, 1}}));
    EXPECT_EQ(kill(EntityId::Farmer), Loot{});
}

// --- Items

TEST_F(DropSetTest, WhatFillsNoStackFallsOneByOne) {
    RandomManager::SetSeed(3);
    auto items = Drops.GetDrop(Diamond_Ore, 0, true, nullptr, 0);
    // One diamond and at least three orbs under this seed. Orbs don't stack, so each is an item
    // with count 1 and experience 1, while the three books of a shelf share one stack.
    ASSERT_GE(items.size(), 4u);
    EXPECT_EQ(items[0]->ItemId, Diamond);
    for (size_t i = 1; i < items.size(); ++i) {
        EXPECT_EQ(items[i]->ItemId, XpOrb);
        EXPECT_EQ(items[i]->StackCount(), 1);
        EXPECT_EQ(items[i]->ExperienceCount, 1);
    }
    EXPECT_EQ(Drops.GetDrop(Bookshelf, 0, true, nullptr, 0)[0]->StackCount(), 3);
    EXPECT_TRUE(Drops.GetDrop(Bedrock, 0, false, nullptr, 0).empty());
}

TEST_F(DropSetTest, SkeletonsOfOneGameCarryOneBow) {
    float worn = -1;
    int bows = 0;
    RandomManager::SetSeed(5);
    for (int i = 0; i < 300; ++i)
        for (const auto& item : Drops.GetDrop(EntityId::Skeleton, nullptr, 0, false)) {
            if (item->ItemId != Bow) continue;
            // The first bow sets the measure for all later ones: the wear is the same for every
            // skeleton as long as the same DropSet is used. The -1 is replaced as soon as one
            // falls.
            if (++bows == 1) worn = item->ItemProperties.Durability();
            EXPECT_EQ(item->ItemProperties.Durability(), worn);
        }
    EXPECT_NEAR(bows, 30, 20);
    EXPECT_LT(worn, 385);
}

TEST_F(DropSetTest, GiftBoxHoldsCoinsAndPerhapsAGift) {
    const std::pair<uint8_t, Loot> gifts[] = {
        {0, {{TNT, 0, 5}, {ItemId::Potion, 5}, {Splash_Potion, 15}}},
        {5, {{Cooked_Chicken, 0, 5}, {ItemId::Potion, 6}, {ItemId::Bed}}},
        {10, {{Coal, 0, 5}, {ItemId::Torch, 0, 10}, {Redstone, 0, 5}}},
        {12, {}},
    };
    for (const auto& gift : gifts) {
        // The first number decides on coins: below 0.05 gives 300, below 0.95 gives 10, otherwise
        // none. The second gives a gift in half the cases and the third picks one of three. Decor
        // 12 has no gifts but still takes the third draw.
        auto expect = [&] {
            Loot loot;
            float coins = RandomManager::NextFloat();
            if (coins < 0.95f) loot.push_back({Coin, 0, coins < 0.05f ? 300 : 10});
            if (RandomManager::Next(2) != 1) return loot;
            auto choice = size_t(RandomManager::Next(3));
            if (!gift.second.empty()) loot.push_back(gift.second[choice]);
            return loot;
        };
        ExpectSameDraws(100, expect, [&] { return Drops.GetDrop(GiftBox, gift.first, false, nullptr, 0); });
    }
}

TEST_F(DropSetTest, FishAreDrawnInOneOrder) {
    std::set<ItemId> caught;
    for (int seed = 0; seed < 3000; ++seed) {
        RandomManager::SetSeed(seed);
        // The rolls are taken in advance from the same seed. With 500 and 20 it is a fish, and 20
        // lies between 15 and 40, so a salmon. A roll below 2 is a clownfish whatever the second
        // number says, though that is still drawn.
        int roll = RandomManager::Next(0, 1000), kind = RandomManager::Next(0, 100), next = RandomManager::NextInt();
        RandomManager::SetSeed(seed);
        FishingLootType type;
        std::shared_ptr<Item> item = DropSet::GetFishingLoot(Player, type);
        ASSERT_TRUE(item);
        caught.insert(item->ItemId);
        ASSERT_EQ(type, roll < 850   ? FishingLootType::Fish
                        : roll < 900 ? FishingLootType::Treasure
                                     : FishingLootType::Garbage);
        if (item->ItemId == Enchanted_Book || item->ItemId == Bow) {
            EXPECT_FALSE(item->ItemProperties.Enchantment.Enchantments.empty());
        }
        // Treasure and garbage choose their item in other ways, so the exact item and the number
        // of draws are checked for fish only.
        if (type != FishingLootType::Fish) continue;
        ASSERT_EQ(item->ItemId, roll < 2 ? Clownfish : kind < 15 ? Pufferfish : kind < 40 ? Raw_Salmon : Raw_Fish);
        ASSERT_EQ(RandomManager::NextInt(), next);
    }
    // Over 3,000 seeds every kind should turn up at least once, so an entry lost from a list
    // lowers this count.
    EXPECT_EQ(caught.size(), 19u);
}

TEST_F(DropSetTest, LuckOfTheSeaBringsTreasure) {
    auto treasures = [&] {
        // The same seed for both runs, so the enchantment is the only difference between them.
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
    // Treasure rises from 50 to about 113 in 1,000 throws, which makes 226 in 2,000.
    EXPECT_NEAR(treasures(), 226, 60);
}
