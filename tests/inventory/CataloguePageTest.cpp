/*
 * Exercises the creative catalogue: families of variants that unfold within the list, the item
 * search, and the names and descriptions behind both. Tapping a family's head changes the list,
 * while tapping a single item puts a stack in the player's hand. The last test walks the item data
 * directly, without opening a page.
 */
#include <gmock/gmock.h>

#include "InventoryTest.h"
#include "engine/ui/RecyclingList.h"
#include "frame/texts/ILocalizationController.h"
#include "items/CreativeBackpack.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

namespace {

using CataloguePage = CreativeInventoryTest;
const std::string Catalogue = "CataloguePage/List", Results = "SearchPage/List";

TEST_F(CataloguePage, FamiliesUnfoldInPlaceAndTheirItemsGiveFullStacks) {
    OpenInventory("BlocksTab");
    const std::vector<ItemId> folded = Shown(Catalogue);
    const auto held = Player().Hotbar().GetSelected();
    ASSERT_TRUE(TapSlot(SlotOf(Catalogue, ItemId::Wood)));
    EXPECT_EQ(Player().Hotbar().GetSelected(), held);
    std::vector<ItemId> unfolded = folded;
    // The expected list is the folded one with WoodCount further Wood entries next to the head.
    // The iterator that insert returns is used afterwards, since growing the vector can invalidate
    // older ones.
    const auto family = unfolded.insert(std::ranges::find(unfolded, ItemId::Wood), ItemSet::WoodCount, ItemId::Wood);
    ASSERT_EQ(Shown(Catalogue), unfolded);

    // Offset 0 is the family's head and offset 1 is decor 0, so offset 3 gives decor 2.
    ASSERT_TRUE(TapSlot(*Slots(Catalogue)[size_t(family - unfolded.begin()) + 3]));
    const auto given = Player().Hotbar().GetSelected();
    EXPECT_EQ(std::tuple(given->ItemId, given->DecorId, given->StackCount()), std::tuple(ItemId::Wood, 2, 64));
    // The stack of 64 must be a copy: the shared template still counts 1.
    EXPECT_EQ(ItemSet::GetItem(ItemId::Wood, 2)->StackCount(), 1);

    // SlotOf returns the first match, which is the family's head, so this tap folds the list
    // again.
    ASSERT_TRUE(TapSlot(SlotOf(Catalogue, ItemId::Wood)));
    EXPECT_EQ(Shown(Catalogue), folded);
    ASSERT_TRUE(TapSlot(SlotOf(Catalogue, ItemId::Wood)));
    Screen::Escape();
    OpenInventory();
    EXPECT_EQ(Shown(Catalogue), folded) << "the last category, folded";
}

TEST_F(CataloguePage, ScrollingGivesNothing) {
    OpenInventory("BlocksTab");
    const auto held = Player().Hotbar().GetSelected();
    // Press and release come with a movement of 30 in between, which has to count as scrolling and
    // not as a tap on gravel.
    Drag(MiddleOf(SlotOf(Catalogue, ItemId::Gravel).GetObject()), {0, 30});
    EXPECT_EQ(Player().Hotbar().GetSelected(), held);
}

TEST_F(CataloguePage, TheSearchIgnoresCaseAndOuterSpaces) {
    OpenInventory("SearchTab");
    const auto list = Engine::Scenes::Find(Results)->GetComponent<Engine::RecyclingList>();
    // The list recycles its slots, so its total is compared and not the number of viewers on
    // screen.
    EXPECT_EQ(size_t(list->TotalCount()), Player().CreativeBackpack()->GetAllItems().size());
    ASSERT_TRUE(Screen::Type("ItemSearch", "no such thing"));
    EXPECT_TRUE(Shown(Results).empty() && Screen::Shows("NothingFound"));

    ASSERT_TRUE(Screen::Type("ItemSearch", "  diamond SW "));
    EXPECT_FALSE(Screen::Shows("NothingFound"));
    // Leaving for another tab and returning must keep the typed query and its single result.
    ASSERT_TRUE(Screen::Tap("FoodTab"));
    ASSERT_TRUE(Screen::Tap("SearchTab"));
    ASSERT_THAT(Shown(Results), testing::ElementsAre(ItemId::Diamond_Sword));
    ASSERT_TRUE(TapSlot(*Slots(Results)[0]));
    EXPECT_EQ(Player().ItemInHand()->ItemId, ItemId::Diamond_Sword);
}

TEST_F(CataloguePage, EveryItemHasANameAndADescriptionOfItsOwn) {
    const ILocalizationController& texts = *Locator().LocalizationController();
    for (const ItemSet::Template& item : ItemSet::GetAllItems()) {
        const std::string id = ToString(item->ItemId);
        // A text equal to the bare enum name would mean that the item has no name of its own.
        EXPECT_NE(texts.GetExtendedDescription(item->ItemId, item->DecorId, false), id);
        EXPECT_THAT(item->GetDescription(), testing::Not(testing::HasSubstr("Not localized"))) << id;
    }
    std::map<std::string, ItemSet::Template> byName;
    // emplace reports false when the name is already there, so two items with one name fail here.
    for (const auto& [name, item] : Player().CreativeBackpack()->GetAllItemsByNames())
        EXPECT_TRUE(byName.emplace(name, item).second) << "twice in the catalogue: " << name;
}

}  // namespace

}  // namespace Vantor::Cubora
