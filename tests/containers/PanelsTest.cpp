#include "ContainerTest.h"
#include "crafting/CraftManager.h"
#include "support/Pictures.h"
#include "support/Screen.h"
#include "ui/UIManager.h"
#include "ui/inventory/slots/BaseItemViewer.h"

namespace Vantor::Cubora {

namespace {

class ContainerPanels : public ContainerTest {
protected:
    ContainerPanels()
        : ContainerTest(GameType::Survival, Pictures::Folder() ? Pictures::Options(1280, 720) : Engine::Options()) {}

    // Both by the real pointer.
    static Vector3i Place(ItemId block, int x = 0) {
        Give(block);
        LookAt(At(x, -1, 3));
        Tap();
        Ticks(8);
        return At(x, 0, 3);
    }
    static void Use(Vector3i cell) {
        LookAt(Utils::ToV3(cell));
        Tap();
        Ticks(2);
    }
    static bool IsOpen(PanelType type) { return UIManager::Instance().IsOpen(type); }
    static auto Slots(const std::string& list) {
        return Engine::Scenes::Find(list)->GetComponentsInChildren<BaseItemViewer>();
    }
    // Null when the list doesn't show it.
    static Engine::SceneObject* Slot(const std::string& list, ItemId id) {
        for (const auto& slot : Slots(list))
            if (slot->Item() && slot->Item()->ItemId == id) return &slot->GetObject();
        return nullptr;
    }
    static void TapOn(const std::string& list, ItemId id) { EXPECT_TRUE(Screen::Tap(Engine::Need(Slot(list, id)))); }
    static void HoldOn(const std::string& list, ItemId id) {
        EXPECT_TRUE(Screen::Hold(Engine::Need(Slot(list, id)), 1.6f));
    }
    // The second tap falls on the emptied place.
    static void TapTwiceOn(const std::string& list, ItemId id) {
        const Engine::SceneObject& slot = Engine::Need(Slot(list, id));
        for (int i = 0; i < 2; i++) EXPECT_TRUE(Screen::Tap(slot));
    }
    static void Look(const std::string& name) {
        if (Pictures::Folder()) Pictures::Take(name);
    }
    static void Pass(auto entity, int ticks) {
        for (int i = 0; i < ticks; i++) entity->OnTick(Locator().EngineEvents()->Time());
    }
};

}  // namespace

TEST_F(ContainerPanels, StoreAndFetch) {
    Place(ItemId::Chest, 1);
    const Vector3i place = Place(ItemId::Chest);
    Give(ItemId::Iron_Pickaxe);
    Give(ItemId::Apple, 9);
    Give(ItemId::Stick, 20);
    Use(place);
    ASSERT_TRUE(IsOpen(PanelType::ChestPanel));
    EXPECT_EQ(Screen::TextOf("ChestPanel(Clone)/Window/Sign"), "CHEST");
    EXPECT_EQ(Slots("Contents").size(), 54u);
    TapOn("Backpack", ItemId::Apple);
    HoldOn("Backpack", ItemId::Stick);
    TapOn("Contents", ItemId::Stick);
    TapTwiceOn("Backpack", ItemId::Iron_Pickaxe);
    EXPECT_EQ(Owned(ItemId::Apple), 8);
    TapTwiceOn("Contents", ItemId::Apple);
    Look("chest");
    Screen::Escape();

    PlayAgain();
    EXPECT_EQ(Owned(ItemId::Apple), 9);
    EXPECT_EQ(Owned(ItemId::Stick), 1);
    Use(place);
    HoldOn("Contents", ItemId::Stick);
    EXPECT_EQ(Owned(ItemId::Stick), 20);
    LeaveWorld();
}

TEST_F(ContainerPanels, MachinesCloseWhenTheyBreakOrThePlayerLeaves) {
    struct Row {
        ItemId Block;
        PanelType Panel;
        size_t Slots;
    };
    Give(ItemId::Arrow, 12);
    for (const Row& row :
         {Row{ItemId::Dropper, PanelType::DropperPanel, 9}, Row{ItemId::Dispenser, PanelType::DispenserPanel, 9},
          Row{ItemId::Hopper, PanelType::HopperPanel, 5}}) {
        const Vector3i place = Place(row.Block);
        Use(place);
        ASSERT_TRUE(IsOpen(row.Panel));
        EXPECT_EQ(Slots("Contents").size(), row.Slots);
        TapOn("Backpack", ItemId::Arrow);
        EXPECT_TRUE(Slot("Contents", ItemId::Arrow));
        Look(ToString(row.Panel));
        StandAt(At(0, 0, -5));
        EXPECT_FALSE(IsOpen(row.Panel));

        StandAt(At());
        Use(place);
        Break(place);
        EXPECT_FALSE(IsOpen(row.Panel));
        EXPECT_TRUE(IsOpen(PanelType::PopUpNotificationPanel));
        EXPECT_FALSE(IsOpen(PanelType::GameMenuPanel));
        EXPECT_EQ(Owned(ItemId::Arrow) + Lying(ItemId::Arrow), 12);
    }
}

TEST_F(ContainerPanels, OneThatComesBackClosesWhenItsBlockIsGone) {
    for (const ItemId block : {ItemId::Chest, ItemId::Hopper, ItemId::Furnace}) {
        const Vector3i place = Place(block);
        Use(place);
        const PanelType panel = UIManager::Instance().ActivePanel()->Type();
        UIManager::Instance().Show(PanelType::GameMenuPanel);
        EXPECT_FALSE(IsOpen(panel));
        Break(place);
        UIManager::Instance().RaiseBackClicked(false);
        Ticks(4);
        EXPECT_FALSE(IsOpen(panel)) << ToString(block);
        EXPECT_TRUE(IsOpen(PanelType::PopUpNotificationPanel));
    }
}

TEST_F(ContainerPanels, SmeltIron) {
    const Vector3i place = Place(ItemId::Furnace);
    Give(ItemId::Iron_Ore, 5);
    Give(ItemId::Raw_Beef, 2);
    Give(ItemId::Coal, 3);
    Use(place);
    ASSERT_TRUE(IsOpen(PanelType::FurnacePanel));
    Look("furnace-cold");
    EXPECT_FALSE(Slot("Backpack", ItemId::Coal));
    HoldOn("Backpack", ItemId::Iron_Ore);
    TapOn("Backpack", ItemId::Raw_Beef);
    EXPECT_EQ(Owned(ItemId::Raw_Beef), 2);
    ASSERT_TRUE(Screen::Tap("Slots/Fuel"));
    EXPECT_FALSE(Slot("Backpack", ItemId::Raw_Beef));
    HoldOn("Backpack", ItemId::Coal);
    Pass(Tiles().GetFurnace(place), 500);
    Look("furnace");

    ASSERT_TRUE(Screen::Tap("Slots/Result"));
    EXPECT_EQ(Owned(ItemId::Iron_Ingot), 2);
    ASSERT_TRUE(Screen::Tap("Slots/Fuel"));
    EXPECT_EQ(Owned(ItemId::Coal), 2);
    ASSERT_TRUE(Screen::Tap("Slots/Ingredient"));
    EXPECT_EQ(Owned(ItemId::Iron_Ore), 0);
    ASSERT_TRUE(Screen::Tap("Slots/Ingredient"));
    EXPECT_EQ(Owned(ItemId::Iron_Ore), 3);

    Screen::Escape();
    Place(ItemId::Torch, -1);
    Place(ItemId::Redstone_Torch_active, -2);
    const auto fire = Tiles().GetCampfire(Place(ItemId::Campfire, 2));
    Give(ItemId::Raw_Beef, 3);
    for (int i = 0; i < 3; i++) fire->Use(Player());
    LookAt(Utils::ToV3(place) + Engine::Vector3::Up * 0.5f);
    Ticks(70);
    Look("flames");
}

TEST_F(ContainerPanels, BrewAPotionAndDrinkIt) {
    const auto& recipes = CraftManager::Instance().GetPotionRecipes();
    const auto& recipe = **std::ranges::find_if(recipes, [](const auto& known) {
        return known->Ingridient()->ItemId == ItemId::Sugar &&
               known->GetOutputItem()->DecorId >= ItemSet::MINIMAL_POTION_DECOR_FOR_USE;
    });
    const Vector3i place = Place(ItemId::Brewing_stand);
    Player().Backpack().AddItem(recipe.Bottle()->Clone());
    Give(ItemId::Sugar, 4);
    Use(place);
    ASSERT_TRUE(IsOpen(PanelType::BrewingStandPanel));
    TapOn("Backpack", ItemId::Potion);
    ASSERT_TRUE(Screen::Tap("Slots/Ingredient"));
    TapOn("Backpack", ItemId::Sugar);
    TapOn("Backpack", ItemId::Sugar);
    Pass(Tiles().GetBrewingStand(place), 260);
    Look("brewing");
    Pass(Tiles().GetBrewingStand(place), 140);
    ASSERT_TRUE(Screen::Tap("Slots/Left"));
    ASSERT_TRUE(Screen::Tap("Slots/Left"));
    Screen::Escape();

    const auto potion = Player().Backpack().GetItems().back();
    ASSERT_TRUE(potion->IsSameItem(*recipe.GetOutputItem()));
    Player().Hotbar().SetItem(*potion);
    LookAt(Utils::ToV3(At(0, 9, 3)));
    HoldUntil([] { return Owned(ItemId::Potion) == 0; });
    EXPECT_EQ(Owned(ItemId::Potion), 0);
}

}  // namespace Vantor::Cubora
