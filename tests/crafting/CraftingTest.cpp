/*
 * Runs CraftManager::Craft() on a player's bag and checks what is taken, what is given and what
 * lands on the ground. The fixture owns its CraftManager, so recipes added by one test don't reach
 * another. Give() fills the bag, Craft() finds a recipe by id and runs it, OnCraft reports go into
 * results, and Listed() turns stacks into comparable text.
 */
#include "crafting/CraftManager.h"
#include "frame/DebugVantor.h"
#include "shared/util/EnumNames.h"
#include "support/EngineTest.h"
#include "support/IdleServices.h"
#include "support/PlayerWithBag.h"
#include "support/TestLocator.h"

namespace Vantor::Cubora {

namespace {

using enum ItemId;

// These follow the order of the recipe table and move when a recipe is inserted before them.
constexpr int SticksRecipe = 0, BirchSlabsRecipe = 26, CakeRecipe = 338;

// Records what is thrown instead of placing it in a world. Callers get a null DropableItem back.
struct Ground : IdleDrops {
    std::vector<std::shared_ptr<Item>> Items;

    std::shared_ptr<DropableItem> Drop(Engine::Vector3, std::shared_ptr<Item> item, DropType, const Orbweave::Guid&,
                                       bool, Engine::Vector3) override {
        Items.push_back(std::move(item));
        return nullptr;
    }
};

struct Locator : TestLocator {
    // Mutable because DropManager() is const but hands out a pointer through which drops are
    // recorded.
    mutable Ground Drops;

    ServicePtr<IDropManager> DropManager() const override { return &Drops; }
};

// Stacks are listed one by one in bag order and without decor, so two kinds of planks read as "2
// Wooden_Planks, 9 Wooden_Planks".
std::string Listed(const std::vector<std::shared_ptr<Item>>& items) {
    std::string text;
    for (const auto& item : items)
        text += (text.empty() ? "" : ", ") + std::to_string(item->StackCount()) + " " + ToString(item->ItemId);
    return text;
}

struct Crafting : EngineTest {
    Crafting() {
        DebugVantor::Level = DebugVantor::LogLevel::All;
        manager.OnCraft.Add([this](int id, bool success) { results.emplace_back(id, success); });
    }

    void Give(ItemId id, int count, uint8_t decor = 0) {
        // Put straight into the list, so equal items stay separate stacks, as the three milk
        // buckets below do.
        player.Bag.Items.push_back(ItemSet::GetItemClone(id, decor, count));
    }
    bool Craft(int id) { return manager.Craft(player, *manager.GetRecipe(id), locator); }

    Locator locator;
    PlayerWithBag player;
    CraftManager manager;
    std::vector<std::pair<int, bool>> results;
};

}  // namespace

TEST_F(Crafting, TakesTheIngredientsAndGivesTheResult) {
    Give(Wooden_Planks, 1, 3);
    // Two planks are needed: the single one of decor 3 goes and one of the five of decor 4, which
    // leaves one stack of 4.
    Give(Wooden_Planks, 5, 4);
    EXPECT_TRUE(Craft(SticksRecipe)) << "of any wood";
    EXPECT_EQ(Listed(player.Bag.Items), "4 Wooden_Planks, 4 Stick");
    EXPECT_EQ(results, (std::vector{std::pair(SticksRecipe, true)}));
    EXPECT_EQ(player.Journal.Crafted, (std::vector{std::pair(Stick, 4)}));
    // The bag must get a copy. Were it the recipe's own output item, using up the sticks would
    // change what the recipe yields.
    EXPECT_NE(player.Bag.Items[1], manager.GetRecipe(SticksRecipe)->GetOutputItem());
}

TEST_F(Crafting, ChangesNothingWhenSomethingIsMissing) {
    Give(Wooden_Planks, 2, 2);
    // Nine planks of decor 0 can't stand in for the missing ones of decor 2.
    Give(Wooden_Planks, 9, 0);
    EXPECT_FALSE(Craft(BirchSlabsRecipe));
    EXPECT_EQ(Listed(player.Bag.Items), "2 Wooden_Planks, 9 Wooden_Planks");
    EXPECT_EQ(results, (std::vector{std::pair(BirchSlabsRecipe, false)}));
    EXPECT_TRUE(player.Journal.Crafted.empty());
}

TEST_F(Crafting, GivesTheBucketsBack) {
    for (int i = 0; i < 3; ++i) Give(Milk_Bucket, 1);
    Give(Sugar, 2);
    Give(Egg, 1);
    Give(Wheat, 3);
    EXPECT_TRUE(Craft(CakeRecipe));
    EXPECT_EQ(Listed(player.Bag.Items), "1 Cake_Block, 3 Bucket");
}

TEST_F(Crafting, ThrowsAResultThatFitsOnlyInPart) {
    // 61 + 4 is 65, one more than a stack of 64 holds, and taking two planks from a stack of 64
    // frees no slot. The result is then dropped as a whole: 4 sticks on the ground, not 1.
    Give(Stick, 61);
    while (std::ssize(player.Bag.Items) < player.Bag.Size()) Give(Wooden_Planks, 64);
    EXPECT_TRUE(Craft(SticksRecipe));
    EXPECT_EQ(Listed(locator.Drops.Items), "4 Stick");
    EXPECT_EQ(std::ssize(player.Bag.Items), player.Bag.Size());
}

TEST_F(Crafting, ARecipeWithoutAResultKeepsItsIdButTakesNothing) {
    ExpectErrors(1);
    // The error is logged but the recipe is still added, so it uses up id 824 and later recipes
    // keep their numbers. Crafting it has to throw before the bag is touched.
    const ShapedRecipes& recipe = manager.AddRecipe(nullptr, "#.  ", {{'#', Stick}}, true);
    EXPECT_EQ(errors.at(0), "CraftManager.AddRecipe(): resultItem == null");
    EXPECT_EQ(recipe.Id(), 824);
    Give(Stick, 1);
    EXPECT_ANY_THROW(Craft(824));
    EXPECT_EQ(Listed(player.Bag.Items), "1 Stick");
}

TEST_F(Crafting, ArrowsAreTippedWithOnePotion) {
    constexpr auto Poison = static_cast<uint8_t>(PotionType::Poison);
    manager.AddTippedArrowRecipe(Poison, 2);
    // The second, equal recipe must not be added: the list grows from 824 to 825, not 826.
    manager.AddTippedArrowRecipe(Poison, 2);
    ASSERT_EQ(manager.GetCraftRecipes().size(), 825u);
    EXPECT_EQ(manager.GetRecipe(824)->GetInputItems()[4], ItemSet::GetItem(Potion, Poison, 2));
    Give(Arrow, 8);
    Give(Potion, 1, Poison);
    // Give() sets id, decor and count but no level, so the potion gets the level the recipe was
    // added with by hand.
    player.Bag.Items[1]->ItemProperties.Potion.Lvl = 2;
    EXPECT_TRUE(Craft(824));
    EXPECT_EQ(Listed(player.Bag.Items), "8 Arrow");
    EXPECT_EQ(player.Bag.Items[0]->ItemProperties.Potion.ToString(), "Poison#2");
}

}  // namespace Vantor::Cubora
