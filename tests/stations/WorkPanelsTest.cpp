/*
 * Plays through the panels of the anvil and the enchantment table and checks the rules behind them
 * directly. WorkTest builds the station, finds items in the backpack's list and taps them into the
 * panel; the tests then press the result and compare levels, stacks and enchantments. AnvilWork
 * and EnchantOffers are also called without a panel, which allows a table of cases and many seeds.
 * Some tests restart or kill the game midway to see that items in a panel and drawn offers aren't
 * lost.
 */
#include "StationTest.h"
#include "entities/ai/IDropManager.h"
#include "items/DropableItem.h"
#include "items/EnchantSet.h"
#include "player/building/IBuildManager.h"
#include "shared/types/PlayerData.h"
#include "tileentities/Anvil.h"
#include "tileentities/AnvilManager.h"
#include "tileentities/EnchantmentTable.h"
#include "tileentities/parts/EnchantOffers.h"
#include "ui/inventory/slots/SurvivalItemsPanel.h"

namespace Vantor::Cubora {

namespace {

using enum EnchantmentType;
using Enchantments = std::vector<EnchantElement>;

class WorkTest : public StationTest {
protected:
    using StationTest::StationTest;

    static Vector3i Station() { return At(0, 0, 2); }
    // A failed ASSERT in this or another helper leaves only the helper; the test itself runs on.
    static void SetUpStation(ItemId block) {
        StandAt(At());
        Build(block, Station());
        ASSERT_EQ(Cell(Station()).ItemId(), block);
    }
    // The slot of the backpack's list that shows the kind; null without one.
    static BaseItemViewer* Listed(ItemId id) {
        // The panel must be open, since the first one found is dereferenced. Empty slots have no
        // item and are skipped.
        for (BaseItemViewer* viewer : Engine::Scenes::FindFirst<SurvivalItemsPanel>()->Viewers())
            if (viewer->Item() && viewer->Item()->ItemId == id) return viewer;
        return nullptr;
    }
    // A long hold moves more than a tap: with 3 seconds, all five ingots of the repair test end up
    // in the slot.
    static void Pick(ItemId id, float heldSeconds = 0) {
        BaseItemViewer* viewer = Listed(id);
        ASSERT_TRUE(viewer) << ToString(id);
        ASSERT_TRUE(heldSeconds > 0 ? Screen::Hold(viewer->GetObject(), heldSeconds)
                                    : Screen::Tap(viewer->GetObject()));
    }
    static void Press(const std::string& path) { ASSERT_TRUE(Screen::Tap(path)); }
};

using Anvils = WorkTest;
using EnchantingTables = WorkTest;

// A type of its own, because the two aliases above share the survival default; as aliases they
// only give their tests separate suite names.
struct CreativeEnchanting : WorkTest {
    CreativeEnchanting() : WorkTest(GameType::Creative) {}
};

// A row names only what differs from a single whole, plain item. An expected result leaves Id at
// Air, as only its other fields are compared and Make isn't called for it.
struct Piece {
    ItemId Id = ItemId::Air;
    int Count = 1;
    float Durability = 100;  // of 100
    int Penalty = 0;
    Enchantments Enchanted;

    std::shared_ptr<Item> Make() const {
        if (Id == ItemId::Air) return nullptr;
        auto item = ItemSet::GetItemClone(Id, 0, Count);
        // Tool and weapon both get a maximum of 100, so durabilities read as percentages for
        // pickaxe and sword alike.
        item->ItemProperties.Tool.MaxDurability = item->ItemProperties.Weapon.MaxDurability = 100;
        item->ItemProperties.SetDurability(Durability);
        item->ItemProperties.Enchantment = {Penalty, Enchanted};
        return item;
    }
};

}  // namespace

TEST_F(Anvils, PriceAndMakeByTheRules) {
    using enum ItemId;
    constexpr int Refused = -1;
    const int perSharpness = EnchantSet::GetEnchantData(Sharpness).MultiplyerItem;
    // An ingot mends 25 and costs a level: from 40, three are used (65, 90, 100), and the old
    // penalty of 1 makes that 4 levels. Repairing turns a penalty p into 2p + 1, so 1 becomes 3;
    // with two swords the larger one counts, 3 giving 7. A new name adds one more, so a repaired
    // and renamed item goes from 0 to 2. In the book row Sharpness 2 and 2 make 3, while
    // Protection doesn't fit the sword and is dropped.
    const struct {
        Piece Target, Sacrifice;
        bool Renames;
        int Cost;
        Piece Result;
        int MaterialUsed = 0;
    } rows[] = {
        {{Iron_Sword}, {}, false, Refused},
        {{Iron_Sword}, {}, true, 1, {.Penalty = 1}},
        {{Iron_Sword, 1, 100, 2}, {}, true, 4, {.Penalty = 3}},
        {{Iron_Sword, 1, 40, 1}, {Iron_Ingot, 4}, false, 4, {.Penalty = 3}, 3},
        {{Iron_Sword, 1, 40}, {Iron_Ingot}, true, 2, {.Durability = 65, .Penalty = 2}, 1},
        {{Iron_Sword}, {Iron_Ingot}, true, Refused},
        {{Iron_Sword, 1, 40}, {Gold_Ingot}, true, Refused},
        {{Iron_Sword, 1, 30, 1}, {Iron_Sword, 1, 50, 3}, false, 6, {.Durability = 83.6f, .Penalty = 7}},
        {{Iron_Sword}, {Iron_Sword}, true, Refused},
        {{Iron_Sword, 1, 30}, {Iron_Pickaxe}, false, Refused},
        {{Enchanted_Book, 1, 100, 0, {{1, Sharpness}}}, {Iron_Sword}, false, Refused},
        {{Iron_Sword, 1, 100, 0, {{2, Sharpness}}},
         {Enchanted_Book, 1, 100, 0, {{2, Sharpness}, {1, Protection}}},
         false,
         3 * perSharpness + 1,
         {.Penalty = 1, .Enchanted = {{3, Sharpness}}}},
        {{Iron_Sword, 1, 30}, {Enchanted_Book, 1, 100, 0, {{1, Protection}}}, false, Refused},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(testing::Message() << "row " << &row - rows);
        const auto name = row.Renames ? std::optional<std::string>("Sting") : std::nullopt;
        // The items made here die at the end of the statement, so the checks below can use only
        // what the plan itself holds.
        const auto work = AnvilWork::Plan(*row.Target.Make(), row.Sacrifice.Make().get(), name);
        EXPECT_EQ(work ? work->Cost : Refused, row.Cost);
        if (!work) continue;
        const ItemProperties& result = work->Result->ItemProperties;
        EXPECT_FLOAT_EQ(result.Durability(), row.Result.Durability);
        EXPECT_EQ(result.Enchantment.WorkPenalty, row.Result.Penalty);
        EXPECT_EQ(result.Enchantment.Enchantments, row.Result.Enchanted);
        EXPECT_EQ(work->Result->ItemName, name.value_or(""));
        EXPECT_EQ(work->MaterialUsed, row.MaterialUsed);
    }
}

TEST_F(Anvils, RepairAndRenameForLevels) {
    SetUpStation(ItemId::Anvil);
    Give(ItemId::Iron_Ingot, 5);
    ItemProperties& worn = Give(ItemId::Iron_Pickaxe)->ItemProperties;
    const float whole = worn.MaxDurability();
    worn.SetDurability(whole * 0.4f);
    Use(Station());
    Pick(ItemId::Iron_Pickaxe);
    Press("Slots/Sacrifice");
    Pick(ItemId::Iron_Ingot, 3);
    ASSERT_TRUE(Screen::Type("AnvilPanel(Clone)/Name", "Old Faithful😀"));
    Press("Slots/Result");
    // Three ingots bring 40% back to whole, and the new name costs the fourth level.
    EXPECT_EQ(Screen::TextOf("Cost"), "Cost in levels: 4");
    EXPECT_EQ(Owned(ItemId::Iron_Pickaxe) + Owned(ItemId::Iron_Ingot), 0) << "without the levels";
    Picture("AnvilPanel");

    Stats().SetTotalExperience(200);
    const int levels = Stats().Level();
    Press("Slots/Result");
    EXPECT_EQ(Stats().Level(), levels - 4);
    // Three of the five ingots are used up; the other two return to the backpack when the panel
    // closes.
    EXPECT_EQ(Screen::TextOf("Slots/Sacrifice/Count"), "2");
    Screen::Escape();
    EXPECT_EQ(Owned(ItemId::Iron_Ingot), 2);
    PlayAgain();
    ASSERT_EQ(Owned(ItemId::Iron_Pickaxe), 1);
    EXPECT_EQ(StackOf(ItemId::Iron_Pickaxe)->ItemName, "Old Faithful");
    EXPECT_EQ(StackOf(ItemId::Iron_Pickaxe)->ItemProperties.Durability(), whole);
}

TEST_F(Anvils, KeepNothingHoweverThePanelEnds) {
    SetUpStation(ItemId::Anvil);
    Give(ItemId::Stick, 9);
    Give(ItemId::Diamond, 7);
    // Breaking the anvil has to come last, because each other ending is followed by another use of
    // the same station.
    const std::function<void()> endings[] = {
        [] { StandAt(At(9)); },
        [this] { PlayAgain(); },
        [this] {
            Ticks(200);  // until the next save
            PlayAgainAfterAKill();
        },
        [] {
            for (int crack = 0; crack < 3; crack++) Tiles().GetAnvil(Station())->ApplyFalling(100, Station());
        },
    };
    for (const auto& end : endings) {
        StandAt(At());
        Use(Station());
        for (ItemId id : {ItemId::Stick, ItemId::Diamond, ItemId::Diamond}) Pick(id);
        Press("Slots/Sacrifice");
        Pick(ItemId::Stick);
        Pick(ItemId::Diamond, 3);
        // One stick and two diamonds are in the panel now: 9 - 8 and 7 - 5.
        EXPECT_EQ(std::pair(Owned(ItemId::Stick), Owned(ItemId::Diamond)), std::pair(8, 5));
        Press("AnvilPanel(Clone)/Name");
        end();
        Ticks(3);
        EXPECT_FALSE(IsOpen(PanelType::AnvilPanel));
        EXPECT_EQ(std::pair(Owned(ItemId::Stick), Owned(ItemId::Diamond)), std::pair(9, 7));
    }
    EXPECT_EQ(Cell(Station()).ItemId(), ItemId::Air);
    EXPECT_TRUE(Tiles().AnvilManager()->All().empty());
}

// The pickaxe waits in the panel while bricks take every free slot of the backpack. After the kill
// there is no room to return it to, so it must lie in the world as the single drop.
TEST_F(Anvils, AKillLosesNothingThoughTheBackpackFilledUp) {
    SetUpStation(ItemId::Anvil);
    Give(ItemId::Iron_Pickaxe);
    Use(Station());
    Pick(ItemId::Iron_Pickaxe);
    while (Player().Backpack().GetFreeId() >= 0) Give(ItemId::Bricks, 64);
    Ticks(200);  // until the next save
    PlayAgainAfterAKill();
    const auto& lying = Locator().DropManager()->Items();
    ASSERT_EQ(lying.size(), 1u);
    EXPECT_EQ(lying[0]->ItemId, ItemId::Iron_Pickaxe);
}

TEST_F(Anvils, CrackInALongFall) {
    const Vector3i start = At(4, 24, 0);
    // The stone carries the anvil until its entity is there; taking it away and asking for a check
    // starts the fall of 24 cells.
    Put(start + Vector3i::Down, BlockData(ItemId::Stone));
    Put(start, BlockData(ItemId::Anvil));
    ASSERT_TRUE(Tiles().GetAnvil(start));
    Put(start + Vector3i::Down, BlockData(ItemId::Air));
    Locator().GeneralBuildManager()->CheckFallingBlock(World().GetBlockDataPosition(start, false), false);
    Until([] { return Cell(At(4)).ItemId() == ItemId::Anvil; });
    Ticks(2);
    EXPECT_EQ(Cell(At(4)).DecorId(), 1);
    EXPECT_THAT(Tiles().AnvilManager()->All(), testing::ElementsAre(Tiles().GetAnvil(At(4))));
}

TEST_F(EnchantingTables, CountShelvesAndDrawSoundOffers) {
    const auto count = [] { return EnchantOffers::CountBookshelves(World(), At(5)); };
    // Four of the six count: those two cells away at height 0 or 1. Of the others, one is three
    // cells away and one is at height 2.
    for (Vector3i shelf : {At(7, 0, 0), At(7, 1, 0), At(7, 0, 1), At(3, 0, 2), At(8, 0, 0), At(5, 2, 2)})
        Put(shelf, BlockData(ItemId::Bookshelf));
    EXPECT_EQ(count(), 4);
    // Costs two shelves although only one that counted is at height 1, so a block up there also
    // closes the gap for a shelf at height 0.
    Put(At(6, 1, 0), BlockData(ItemId::Stone));
    EXPECT_EQ(count(), 2);
    Put(At(4, 0, 1), BlockData(ItemId::Stone));
    EXPECT_EQ(count(), 1);

    using testing::AllOf, testing::Ge, testing::Le;
    for (int seed = 0; seed < 200; seed++) {
        const auto bare = EnchantOffers::GetLevels(seed, 0), full = EnchantOffers::GetLevels(seed, 15);
        // With 8 as the highest level, integer division gives 8 / 3 = 2 and 16 / 3 + 1 = 6.
        EXPECT_THAT(bare, testing::ElementsAre(std::max(bare[2] / 3, 1), 2 * bare[2] / 3 + 1, AllOf(Ge(1), Le(8))));
        // The bounds are what the same formulas give for a base of 8 to 30: 8 / 3 = 2 and 30 / 3 =
        // 10, then 16 / 3 + 1 = 6 and 60 / 3 + 1 = 21.
        EXPECT_THAT(full, testing::ElementsAre(AllOf(Ge(2), Le(10)), AllOf(Ge(6), Le(21)), 30));
        const ItemId id = seed % 2 ? ItemId::Book : ItemId::Diamond_Sword;
        Enchantments all;
        for (const EnchantRecord& offer : EnchantOffers::Draw(*ItemSet::GetItemClone(id, 0, 1), full)) {
            EXPECT_LE(offer.Enchantments.size(), id == ItemId::Book ? 1u : 9u);
            for (const EnchantElement& element : offer.Enchantments) {
                EXPECT_EQ(
                    std::ranges::count(offer.Enchantments, element.EnchantmentType, &EnchantElement::EnchantmentType),
                    1);
                EXPECT_EQ(std::ranges::count(all, element), 0);
                all.push_back(element);
            }
        }
        EXPECT_FALSE(all.empty());
    }
}

TEST_F(EnchantingTables, EnchantForLevelsAndLapisAndRememberTheirOffers) {
    SetUpStation(ItemId::Enchantment_Table);
    for (int x = -2; x <= 2; x++)
        for (int y : {0, 1}) Put(At(x, y, 4), BlockData(ItemId::Bookshelf));
    Stats().SetTotalExperience(2000);
    Give(ItemId::Dye, 5, 4);
    Give(ItemId::Diamond_Sword);
    Screen::Wait(1);
    Picture("EnchantingTable");
    Use(Station(), Vector3i::Back);
    EXPECT_FALSE(Listed(ItemId::Dye));
    Pick(ItemId::Diamond_Sword);
    // Kept for after the restart: the enchantment bought as Offer2 must be the one drawn here at
    // index 1.
    const std::vector<EnchantRecord> offers = Tiles().GetEnchantmentTable(Station())->Enchants();
    ASSERT_EQ(offers.size(), 3u);
    ASSERT_FALSE(offers[0].Enchantments.empty() || offers[1].Enchantments.empty());

    PlayAgain();
    Use(Station(), Vector3i::Back);
    Pick(ItemId::Diamond_Sword);
    Press("Slots/Sacrifice");
    Pick(ItemId::Dye);
    // The outcome of the tap is ignored, as it needn't succeed with one lapis; Press would fail
    // the test.
    Screen::Tap("Offer2");
    Press("Slots/Result");
    EXPECT_EQ(Owned(ItemId::Diamond_Sword), 0) << "one lapis doesn't buy the second offer";
    Pick(ItemId::Dye);
    Press("Offer1");
    Press("Offer2");
    Picture("EnchantingPanel");
    Pick(ItemId::Dye, 3);
    EXPECT_EQ(Screen::TextOf("ResultText"), "") << "more lapis drops the choice";

    const int levels = Stats().Level();
    Press("Offer2");
    Press("Slots/Result");
    ASSERT_EQ(Owned(ItemId::Diamond_Sword), 1);
    EXPECT_EQ(StackOf(ItemId::Diamond_Sword)->ItemProperties.Enchantment.Enchantments.at(0), offers[1].Enchantments[0]);
    EXPECT_EQ(Stats().Level(), levels - offers[1].EnchantmentRequiredLevel);
    // The second offer takes two of the five lapis.
    EXPECT_EQ(Owned(ItemId::Dye), 3);
    EXPECT_TRUE(Player().PlayerData()->EnchantmentTables.empty());
    Press("Slots/Target");
    EXPECT_FALSE(Listed(ItemId::Diamond_Sword));
}

// The player gets neither lapis nor experience, yet one of the two books is enchanted and the
// other stays as it was.
TEST_F(CreativeEnchanting, TurnsABookIntoAnEnchantedOneForNothing) {
    SetUpStation(ItemId::Enchantment_Table);
    Give(ItemId::Book, 2);
    Use(Station(), Vector3i::Back);
    Pick(ItemId::Book);
    Press("Offer1");
    Press("Slots/Result");
    ASSERT_TRUE(StackOf(ItemId::Enchanted_Book));
    EXPECT_THAT(StackOf(ItemId::Enchanted_Book)->ItemProperties.Enchantment.Enchantments, testing::SizeIs(1));
    EXPECT_EQ(Owned(ItemId::Book), 1);
}

}  // namespace Vantor::Cubora
