/*
 * Tests the rules for a player's goods: how stacks merge and are taken, how the hotbar follows the
 * backpack, how armour wears, how experience becomes levels and which chunks refresh their
 * materials. The fixture ties one backpack, player record and hotbar together, so a change in the
 * bag can be seen in the bar. The experience and material tests use no fixture and call the
 * calculations directly.
 */
#include <gmock/gmock.h>

#include "crafting/Recipes.h"
#include "items/ItemSet.h"
#include "player/Armor.h"
#include "player/Hotbar.h"
#include "player/controllers/PlayerRefreshMaterialsController.h"
#include "player/stats/ReactExp.h"
#include "shared/types/PlayerData.h"
#include "support/EngineTest.h"

namespace Vantor::Cubora {

using testing::ElementsAre;

namespace {

struct Belongings : EngineTest {
    // Returns the very stack that was offered. After the call its count is what could not be
    // placed, if the bag was full, and its BackpackId tells the slot it got.
    Backpack::Stack Add(ItemId id, int count, AddOptions options = {}) {
        auto item = ItemSet::GetItemClone(id, 0, count);
        Bag.AddItem(item, options);
        return item;
    }
    std::vector<int> Counts() const {
        std::vector<int> counts;
        for (const auto& stack : Bag.GetItems()) counts.push_back(stack->StackCount());
        return counts;
    }

    Backpack Bag;
    PlayerData Record{5};
    // Must come after Bag and Record, as members are built in the order they are declared.
    Hotbar Bar{Bag, Record, GameType::Survival};
    Armor Worn;
};

}  // namespace

TEST_F(Belongings, EqualStacksAreFilledBeforeTheLowestFreeSlot) {
    Add(ItemId::Stone, 60, {.backpackId = 0});
    // Without merge = false these would top up the first stack instead of lying in slot 3.
    Add(ItemId::Stone, 62, {.backpackId = 3, .merge = false});
    std::string heard;
    Bag.ItemUpdated.Add([&](auto&) { heard += 'u'; });
    Bag.ItemAdded.Add([&](auto&) { heard += 'a'; });
    Bag.BackpackUpdated.Add([&](auto&) { heard += '.'; });
    Bag.ItemToHotbarAdded.Add([&](auto&) { heard += 'h'; });
    // Of the ten, four fill the 60 and two fill the 62, so four are left for slot 1. Counts lists
    // them in the order they were added, not by slot.
    EXPECT_EQ(Add(ItemId::Stone, 10)->BackpackId, 1);
    EXPECT_THAT(Counts(), ElementsAre(64, 64, 4));
    EXPECT_EQ(heard, "u.u.a.h");

    // A name of its own keeps this stack apart, although the 4 has room for it.
    auto named = ItemSet::GetItemClone(ItemId::Stone, 0, 5);
    named->ItemName = "Mine";
    Bag.AddItem(named);
    EXPECT_THAT(Counts(), ElementsAre(64, 64, 4, 5));
}

TEST_F(Belongings, WhatIsTakenByKindIsThePlainOneFirst) {
    const auto enchanted = Add(ItemId::Bow, 1), named = Add(ItemId::Bow, 1), plain = Add(ItemId::Bow, 1);
    // The bag holds these same objects, so changing them after adding changes what it sees.
    enchanted->ItemProperties.Enchantment.Enchantments.push_back({5, EnchantmentType::Power});
    named->ItemName = "Old Friend";
    Bag.RemoveItem(ItemId::Bow, 0, 1, true);
    EXPECT_THAT(Bag.GetItems(), ElementsAre(enchanted, named));
    Bag.RemoveItem(ItemId::Bow, 0, 2, true);
    EXPECT_TRUE(Bag.IsEmpty());
}

TEST_F(Belongings, WhatFindsNoSlotStaysWithTheCaller) {
    // Fills 35 of 36 slots; the 60 stones take the last. Of ten more, four fit on that stack and
    // six stay with the caller.
    for (int i = 0; i < 35; i++) Add(ItemId::Dirt, 64);
    Add(ItemId::Stone, 60);
    EXPECT_EQ(Add(ItemId::Stone, 10)->StackCount(), 6);
    EXPECT_EQ(Bag.GetItems().size(), 36u);
}

TEST_F(Belongings, RemovingWalksTheStacksAndEmptiesTheirHotbarSlots) {
    Bar.AddItem(*Add(ItemId::Stone, 2));
    const auto second = Add(ItemId::Stone, 10, {.merge = false});
    Bag.RemoveItem(*second, 1);
    EXPECT_THAT(Counts(), ElementsAre(2, 9));
    // With considerId off, equal stacks count as well: two come from the first, which is used up,
    // and three from the second, leaving 9 - 3 = 6.
    Bag.RemoveItem(*Bag.GetItems()[0], 5, {.considerId = false});
    EXPECT_THAT(Counts(), ElementsAre(6));
    EXPECT_EQ(Bar.GetSelected(), nullptr);
    // Asking for more than there is takes all that is left.
    Bag.RemoveItem(ItemId::Stone, 0, 20, true);
    EXPECT_TRUE(Bag.IsEmpty());
}

TEST_F(Belongings, TheScarcestIngredientLimitsTheOutput) {
    const auto stick = ItemSet::GetItem(ItemId::Stick, 0), stone = ItemSet::GetItem(ItemId::Stone, 0);
    const ShapedRecipes recipe(0, {}, ItemSet::GetItemClone(ItemId::Torch, 0, 4));
    const std::vector<SortedItem> needed{{2, ItemId::Stick}, {1, ItemId::Stone}};
    Add(ItemId::Stick, 7);
    EXPECT_TRUE(Bag.IsAnyRecipeIngredientAvailable(needed, true));
    EXPECT_EQ(Bag.GetRecipeAvailableOutput(recipe, needed), 0);
    Add(ItemId::Stone, 9);
    // Seven sticks are enough for three rounds and nine stones for nine, so the sticks decide: 3 *
    // 4 = 12 torches.
    EXPECT_EQ(Bag.GetRecipeAvailableOutput(recipe, needed), 12);
}

TEST_F(Belongings, PuttingAStackOnTheHotbarSwapsAndNeverDoubles) {
    const auto stone = Add(ItemId::Stone, 1), dirt = Add(ItemId::Dirt, 1);
    Bar.SetItem(*stone, 2);
    Bar.SetItem(*dirt, 5);
    Bar.SelectItem(2);
    // Dirt moves from slot 5 to the selected slot 2, and the stone that was there goes to 5.
    Bar.PutItem(*dirt);
    EXPECT_TRUE(Bar.GetItemInSlot(2) == dirt && Bar.GetItemInSlot(5) == stone);
    Bar.SelectItem(7);
    Bar.PutItem(*stone);
    EXPECT_TRUE(Bar.GetItemInSlot(7) == stone && !Bar.GetItemInSlot(5));
    EXPECT_EQ(Record.SelectedId, 7);
    // Slot 7 is the last, so the next one is 0, and stepping back returns to 7.
    Bar.NextSlot();
    EXPECT_EQ(Bar.SelectedSlot, 0);
    Bar.PreviosSlot();
    EXPECT_EQ(Bar.GetSelected(), stone);
}

TEST_F(Belongings, ArmourWearsOutUnlessItIsCursedToStay) {
    int changes = 0;
    Worn.OnArmorEquip.Add([&](auto&, auto&, ArmorChange) { changes++; });
    const auto boots = ItemSet::GetItemClone(ItemId::Iron_Boots, 0),
               helmet = ItemSet::GetItemClone(ItemId::Iron_Helmet, 0);
    helmet->ItemProperties.Enchantment.Enchantments.push_back({1, EnchantmentType::BindingCurse});
    for (const auto& piece : {boots, boots, helmet, ItemSet::GetItemClone(ItemId::Shield, 0)})
        Worn.EquipArmor(piece.get());
    // Putting on the same boots a second time is no change, so four calls give three.
    EXPECT_EQ(changes, 3);
    // The boots worn are not the object that was handed in.
    EXPECT_NE(Worn.Boots(), boots);

    // The curse keeps the helmet on here, and it also outlasts the thousand hits that use up the
    // boots.
    Worn.Disarm(ArmorType::Helmet);
    for (int i = 0; i < 1000; i++) Worn.Hit(DamageType::Zombie);
    EXPECT_EQ(Worn.Boots(), nullptr);
    EXPECT_NE(Worn.Helmet(), nullptr);
    EXPECT_EQ(Worn.LeftShield()->ItemProperties.Durability(), Worn.LeftShield()->ItemProperties.MaxDurability());
}

TEST(Experience, LevelsFollowFromTheTotal) {
    // Pairs on both sides of a border catch totals that are off by one: 393 is still level 16, 394
    // is 17. The last total lies close to the largest 32-bit int, where careless sums would
    // overflow.
    for (auto [total, level] : {std::pair(-5, 0),
                                {6, 0},
                                {7, 1},
                                {16, 2},
                                {352, 16},
                                {393, 16},
                                {394, 17},
                                {1627, 31},
                                {1628, 32},
                                {2147408000, 21863}})
        EXPECT_EQ(Exp(total).Level(), level) << total;
    for (auto [level, total] :
         {std::pair(1, 7), {16, 352}, {17, 394}, {30, 1395}, {31, 1507}, {32, 1628}, {100, 30970}})
        EXPECT_EQ(ExperienceCalculator::LevelToExp(level), total);
    // These sizes are the gaps between the totals above: 352 + 42 = 394 for level 16 and 1507 +
    // 121 = 1628 for level 31.
    for (auto [level, size] : {std::pair(15, 37), {16, 42}, {30, 112}, {31, 121}})
        EXPECT_EQ(ExperienceCalculator::XpToNextLevelFromLevel(level), size);
}

TEST(NearMaterials, OnlyChunksThatCameNearOrWentFarChooseAnew) {
    // The first argument is the old position, here the origin.
    auto visited = [](Vector3i to) { return PlayerRefreshMaterialsController::ChunksToRefresh({}, to); };
    const auto straight = visited({16, 0, 0});
    // The near area is five by five chunks. One chunk along x brings in the row at 48 and drops
    // the one at -32, five chunks each.
    EXPECT_EQ(straight.size(), 10u);
    for (Vector2i chunk : straight) EXPECT_TRUE((chunk.x == 48 || chunk.x == -32) && std::abs(chunk.z) <= 32);
    // A diagonal step leaves 16 of 25 chunks shared, so nine come and nine go.
    EXPECT_EQ(visited({16, 0, -16}).size(), 18u);
    // A jump of two chunks gives more than the 20 that came or went.
    EXPECT_EQ(visited({32, 0, 0}).size(), 49u);
    EXPECT_EQ(visited({}).size(), 0u);
}

}  // namespace Vantor::Cubora
