/*
 * Puts three widgets on top of an open inventory and checks that they follow the data behind them.
 * A test places a template under the active panel, fetches its component, shows it, then changes
 * the backpack or chest or plays touch and key input. Results are read from the slots of the grid
 * or from events gathered in a local vector. After Hide, a grid gives null for its slots, even
 * when its source changes again.
 */
#include <gmock/gmock.h>

#include "InventoryTest.h"
#include "engine/input/Input.h"
#include "engine/resources/Assets.h"
#include "tileentities/Chest.h"
#include "ui/Panel.h"
#include "ui/UIManager.h"
#include "ui/spare/BackpackViewer.h"
#include "ui/spare/ChestViewer.h"
#include "ui/spare/SearchPanel.h"

namespace Vantor::Cubora {

namespace {

// The widgets that no panel carries yet, put on top of the open inventory.
class LooseWidgets : public InventoryTest {
protected:
    // The inventory has to be opened first, because the new object is hung under the transform of
    // the panel that is active then.
    static Engine::Ref<Engine::SceneObject> Place(const std::string& name) {
        OpenInventory();
        return Engine::Instantiate(*Engine::Assets::LoadTemplate(name),
                                   &UIManager::Instance().ActivePanel()->GetTransform());
    }
};

TEST_F(LooseWidgets, TheBackpackGridFollowsItsStacksAndFillsTheHotbar) {
    const auto apples = Stow(ItemId::Apple, 2);
    const auto grid = Place("UI/Spare/BackpackGrid")->GetComponent<BackpackViewer>();
    grid->Show(Player(), Player().Backpack(), {apples});
    const auto bread = Stow(ItemId::Bread);
    // The bread was stowed after Show, so finding its slot already proves that the grid follows
    // the backpack. The reference is kept to the end of the test, while the slot is refilled and
    // emptied.
    ItemViewer& slot = *grid->GetItemViewer(bread.get());
    EXPECT_EQ(grid->GetViewerIndex(&slot), 1);
    // Four more join the one already there, so the same slot has to read 5 instead of a second
    // slot opening.
    Stow(ItemId::Bread, 4);
    EXPECT_EQ(slot.DescriptionText().GetText(), "5");

    std::vector<float> holds;
    grid->OnItemHoldFinishEvent.Subscribe(&*grid, [&](ItemViewer*, float fill) { holds.push_back(fill); });
    // A hold of 0.6 seconds ends at a fill of about 0.35, one of 2 seconds at the full 1.
    for (float seconds : {0.6f, 2.0f}) ASSERT_TRUE(Screen::Hold(slot.GetObject(), seconds));
    // The drag must neither add a third report nor select the bread; the tap further down does
    // that.
    Drag(MiddleOf(slot.GetObject()), {0, -40});
    EXPECT_THAT(holds, testing::ElementsAre(testing::FloatNear(0.35f, 0.1f), 1));
    EXPECT_EQ(Player().Hotbar().GetSelected(), nullptr);
    Screen::Wait(1);
    ASSERT_TRUE(Screen::Tap(slot.GetObject()));
    EXPECT_EQ(Player().Hotbar().GetSelected(), bread);

    // Taking the whole stack of 5 clears the item of the slot, but the slot itself stays in the
    // grid.
    Player().Backpack().RemoveItem(*bread, 5);
    EXPECT_EQ(slot.Item(), nullptr);
    EXPECT_NE(grid->GetItemViewer(35), nullptr);
    grid->Hide();
    Stow(ItemId::Stick);
    EXPECT_EQ(grid->GetItemViewer(0), nullptr);
}

TEST_F(LooseWidgets, TheGridOfADoubleChestShowsBothHalves) {
    const auto primary = std::make_shared<Chest>(Locator(), At(2, 0, 2), ""),
               secondary =
                   std::make_shared<Chest>(Locator(), At(2, 0, 2) + Chest::StepToSecondary(Direction::South), "");
    // The link is made from both sides, as each chest is told of its partner by its own call.
    primary->MakeDuple(secondary);
    secondary->MakeDuple(primary);
    primary->AddItem(ItemSet::GetItemClone(ItemId::Apple, 0, 3));
    const auto grid = Place("UI/Spare/ChestGrid")->GetComponent<ChestViewer>();
    grid->Show(*primary, &*secondary);
    // Two halves of 27 slots give 54, so the last index is 53.
    EXPECT_NE(grid->GetItemViewer(53), nullptr);
    EXPECT_EQ(grid->GetItemViewer(54), nullptr);

    // This shared pointer keeps the apples alive after the chest has let them go, as they are
    // handed to UpdateView later.
    const std::shared_ptr<Item> apples = primary->AllChestItems().at(0);
    secondary->AddItem(ItemSet::GetItemClone(ItemId::Bread, 0, 1));
    // The bread lies in the second chest yet shows at index 1, right behind the apples, and not at
    // 27 where the second half would begin.
    EXPECT_EQ(grid->GetItemViewer(1)->Item()->ItemId, ItemId::Bread);
    primary->RemoveItem(*apples, 3);
    EXPECT_EQ(grid->GetItemViewer(0)->Item(), nullptr);
    // UpdateView takes the stack it is given, although the chest no longer holds it, and puts it
    // in the free first slot. With a count of 0 the same call clears that slot.
    grid->UpdateView(apples);
    EXPECT_EQ(grid->GetItemViewer(0)->Item(), apples);
    apples->SetStackCount(0);
    grid->UpdateView(apples);
    EXPECT_EQ(grid->GetItemViewer(0)->Item(), nullptr);
    grid->Hide();
    secondary->AddItem(ItemSet::GetItemClone(ItemId::Stick, 0, 1));
    EXPECT_EQ(grid->GetItemViewer(0), nullptr);
}

TEST_F(LooseWidgets, TheSearchBarReportsLateUnlessAnEraseFollows) {
    const auto bar = Place("UI/Spare/SearchBar")->GetComponent<SearchPanel>();
    std::vector<std::optional<std::string>> reports;
    bar->OnSearchPressed.Add([&](const std::optional<std::string>& text) { reports.push_back(text); });
    bar->AnimateSync(true);
    // Hiding right after showing does not win: the bar is still shown 1.2 seconds later.
    bar->AnimateSync(false);
    Screen::Wait(1.2f);
    ASSERT_TRUE(bar->IsShown());

    ASSERT_TRUE(Screen::Type("BarField", "gone"));
    // The erase comes before "gone" is reported, so that text must not turn up in the reports.
    ASSERT_TRUE(Screen::Tap("BarErase"));
    Screen::Wait(1);
    // The report is "hut": the spaces around it and the emoji are dropped.
    ASSERT_TRUE(Screen::Type("BarField", " hut\U0001F600 "));
    Screen::PressKey(Engine::Key::Return);
    Screen::Wait(1);
    bar->CheckSearchPanelAvailability(false);
    Screen::Wait(2);
    EXPECT_THAT(reports, testing::ElementsAre("hut", std::nullopt));
}

}  // namespace

}  // namespace Vantor::Cubora
