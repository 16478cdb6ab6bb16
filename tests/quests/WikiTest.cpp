/*
 * Leafs through the wiki as a player does and checks its tables and recipes directly as well. The
 * list, the description and the recipe panel work on one selection, so an item chosen in one is
 * shown in the next, and the list follows when the player comes back. Most tests tap the buttons
 * and then read that selection or the texts on the screen, while the tables come straight from
 * Wiki.
 */
#include "ui/wiki/Wiki.h"

#include "QuestTest.h"
#include "engine/ui/Canvas.h"
#include "shared/util/EnumNames.h"
#include "ui/wiki/WikiPanel.h"

namespace Vantor::Cubora {

namespace {

using enum ItemId;

class ItemWiki : public QuestTest {
protected:
    // Works only while one of the wiki's panels is the active one, since the cast to a reference
    // throws for the options of any other panel.
    static WikiPanelOptions& Selection() {
        return dynamic_cast<WikiPanelOptions&>(*UIManager::Instance().ActivePanel()->PanelParams());
    }
    static Engine::RecyclingList& List() { return *Engine::Scenes::FindFirst<Engine::RecyclingList>(); }
    static bool CanTap(const std::string& button) {
        return Engine::Scenes::Find(button)->GetComponent<Engine::Button>()->Interactable();
    }
    // An empty slot keeps its icon object, which is merely switched off.
    static bool Filled(const std::string& slot) {
        return Engine::Scenes::Find(slot + "/Icon")->GetComponent<Engine::Image>()->Enabled();
    }
    static std::string TableOf(ItemId id, uint8_t decor = 0) {
        std::string table;
        // Each property ends in "; ", the last one too, so a pattern that ends in "; $" fixes the
        // last property of the table.
        for (const auto& row : Wiki::PropertiesOf(*ItemSet::GetItem(id, decor)))
            table += row.Title + ": " + row.Value + "; ";
        return table;
    }
};

TEST_F(ItemWiki, EveryItemHasAPageWithPictureNameAndText) {
    ASSERT_TRUE(Screen::Tap("WikiButton"));
    const int count = List().TotalCount();
    EXPECT_GT(count, 500);
    ASSERT_TRUE(Screen::Tap("DescriptionButton"));
    EXPECT_FALSE(CanTap("PreviousItem"));
    const auto next = Engine::Scenes::Find("NextItem")->GetComponent<Engine::Button>();
    // The click is raised on the button found before the loop, which saves a search for every
    // item. It is raised after the last item as well, and the selection must still be on that item
    // when the list is looked at below.
    for (int i = 0; i < count; i++, next->clicked.Raise()) {
        ASSERT_EQ(Selection().SelectedIndex, i);
        SCOPED_TRACE(Selection().SelectedItem->ToString());
        EXPECT_TRUE(Engine::Scenes::Find("Picture/Icon")->GetComponent<Engine::Image>()->GetSprite());
        EXPECT_THAT(Screen::TextOf("Window/Description"), testing::ContainsRegex("[.!]$"));
        // Ids such as Iron_Pickaxe contain underscores, so a sign with one would show the bare id
        // instead of a name.
        EXPECT_THAT(Screen::TextOf("Window/Sign"), testing::MatchesRegex("[^_]+"));
    }
    EXPECT_FALSE(CanTap("NextItem"));

    Screen::Escape();
    Screen::Wait(0.5f);
    // Back in the list, it has to be scrolled to the item reached by leafing, with that item's
    // toggle on.
    EXPECT_EQ(List().LastVisible(), count - 1);
    EXPECT_TRUE(List().VisibleCells().back().object->GetComponent<Engine::Toggle>()->IsOn());
}

TEST_F(ItemWiki, TheTableFitsTheKindOfItem) {
    // Patterns with both ^ and $ fix the whole table. The others fix just its end or one property,
    // so further properties may be added before it.
    const std::pair<ItemId, const char*> cases[] = {
        {Stick, "^Stacks: YES, up to 64; $"},
        {Iron_Sword, "^Stacks: NO; Durability: [0-9]+; Damage: [0-9]+; $"},
        {Iron_Pickaxe, "Durability: [0-9]+; Damage: [0-9]+; $"},
        {Leather_Tunic, "Durability: 81; Defence: 3; $"},
        {Apple, "Nutrition: 4; $"},
        {ItemId::Rocket, "Damage: 3; Blast radius: 2; $"},
        {Stone, "Burns: NO; Tool: Pickaxe; Hardness: 1.5; Light: 0; .*Falls: NO; $"},
        {Sand, "Falls: YES; $"},
        {Obsidian, "Tool: Diamond Pickaxe;"},
        {Rail, "Hardness"},
        {TNT, "Blast power: [1-9]"},
        {ItemId::Furnace, "Light: 1[0-9] \\(when switched on\\)"},
        {Daylight_Sensor, "Signal strength: Depends on the daylight; $"},
        {Lever, "Signal strength: 15"},
    };
    for (auto [id, pattern] : cases) EXPECT_THAT(TableOf(id), testing::ContainsRegex(pattern)) << ToString(id);
}

// The lit one has the lower number.
TEST_F(ItemWiki, WhatIsMadeOfAPumpkinAsksForOne) {
    for (const auto& [id, name] : {std::pair(Pumpkin, "Pumpkin Lantern"), std::pair(Pumpkin_Pie, "Pumpkin Pie"),
                                   std::pair(Pumpkin_Seeds, "Pumpkin Seeds")}) {
        const ItemSet::Template made = ItemSet::GetItem(id, 0);
        EXPECT_EQ(made->GetDescription(), name);
        // The input is a grid in which empty places are null, so each part is tested before it is
        // asked for its name.
        EXPECT_TRUE(std::ranges::any_of(Wiki::RecipesOf(*made).at(0)->GetInputItems(), [](const auto& part) {
            return part && part->GetDescription() == "Pumpkin";
        })) << name;
    }
}

TEST_F(ItemWiki, CategoriesGoRoundAndTheSearchLooksInTheOneShown) {
    ASSERT_TRUE(Screen::Tap("WikiButton"));
    Picture("wiki");
    const int all = List().TotalCount();
    List().SetVerticalPosition(0.5f);
    Screen::Wait(0.1f);
    // An item from the middle is chosen first, to show that the search moves the selection to its
    // own hit.
    ASSERT_TRUE(Screen::Tap(*List().VisibleCells()[2].object));
    // Capitals and the blanks at both ends must not matter.
    ASSERT_TRUE(Screen::Type("Side/Search", " iron PICK "));
    EXPECT_EQ(std::pair(List().TotalCount(), Selection().SelectedItem->ItemId), std::pair(1, Iron_Pickaxe));
    EXPECT_EQ(Screen::TextOf("RecipeButton"), "Recipes (1)");

    ASSERT_TRUE(Screen::Tap("NextCategory"));
    EXPECT_EQ(Screen::TextOf("Category"), "Food");
    // The search is still in its field but no food fits it. All food is listed then, together with
    // a note that says so.
    EXPECT_EQ(List().TotalCount(), int(Wiki::CategoryToItems(GameWikiItemsCategory::Food).size()));
    EXPECT_THAT(Screen::TextOf("NothingFound"), testing::HasSubstr("the whole list"));
    ASSERT_TRUE(Screen::Tap("PreviousCategory"));
    // Blanks alone count as no search, so the full list is back.
    ASSERT_TRUE(Screen::Type("Side/Search", "  "));
    EXPECT_EQ(List().TotalCount(), all);
    // One step back from the first category leads to the last.
    ASSERT_TRUE(Screen::Tap("PreviousCategory"));
    EXPECT_EQ(Screen::TextOf("Category"), "Other");
}

TEST_F(ItemWiki, RecipesAreLeafedThroughAndTheirSlotsNameTheirItems) {
    ASSERT_TRUE(Screen::Tap("WikiButton"));
    ASSERT_TRUE(Screen::Type("Side/Search", "torch"));
    // Steps down one cell at a time. The selected index can serve as an index into the visible
    // cells only because the short result starts at the top of the view.
    while (Selection().SelectedItem->ItemId != Torch)
        ASSERT_TRUE(Screen::Tap(*List().VisibleCells().at(size_t(Selection().SelectedIndex) + 1).object));
    ASSERT_TRUE(Screen::Tap("DescriptionButton"));
    Picture("wiki-description");
    Screen::Escape();
    ASSERT_TRUE(Screen::Tap("RecipeButton"));
    EXPECT_FALSE(Screen::Shows("PreviousRecipe") || Screen::Shows("NoRecipe"));
    Picture("wiki-recipe");
    ASSERT_TRUE(Screen::Tap("NextRecipe"));
    EXPECT_TRUE(Screen::Shows("PreviousRecipe") && !Screen::Shows("NextRecipe"));
    // The first slot of this recipe is empty and a tap on it opens nothing, while the second names
    // its item.
    ASSERT_TRUE(Screen::Tap("Slot1"));
    EXPECT_FALSE(IsOpen(PanelType::AlertPanel));
    ASSERT_TRUE(Screen::Tap("Slot2"));
    EXPECT_EQ(Screen::TextOf("AlertPanel(Clone)"), "Charcoal");
    EXPECT_TRUE(Filled("Slot5")) << "the stick is below";

    Screen::Escape();
    ASSERT_TRUE(Screen::Type("Side/Search", "diamond"));
    while (!CanTap("RecipeButton")) ASSERT_TRUE(Screen::Tap(*List().VisibleCells().at(1).object));
    ASSERT_TRUE(Screen::Tap("RecipeButton"));
    // Goes on to the first item without a recipe, straight from one that had some. The page must
    // then say so, keep the item itself as the result and clear the slots of the recipe before.
    while (!Wiki::RecipesOf(*Selection().SelectedItem).empty() && CanTap("NextItem"))
        ASSERT_TRUE(Screen::Tap("NextItem"));
    EXPECT_TRUE(Screen::Shows("NoRecipe") && Filled("Result") && !Filled("Slot5"));
}

}  // namespace

}  // namespace Vantor::Cubora
