#pragma once

#include "items/Item.h"
#include "player/Hotbar.h"
#include "player/IClientPlayerController.h"
#include "support/PlayTest.h"
#include "support/Screen.h"
#include "ui/inventory/slots/BaseItemViewer.h"

namespace Vantor::Cubora {

// A player in a small world, with the inventory at hand.
class InventoryTest : public PlayTest {
protected:
    using PlayTest::PlayTest;
    void SetUp() override;

    // Into the backpack, not the hotbar. Returns the stack.
    static std::shared_ptr<Item> Stow(ItemId id, int count = 1, uint8_t decor = 0);

    // By the hotbar's button, and then by a tab's.
    static void OpenInventory(const std::string& tab = "");
    // Puts one down and uses it.
    static void OpenCraftingTable();
    static bool IsInventoryOpen();

    // Those in use below an object, in order.
    static std::vector<BaseItemViewer*> Slots(const std::string& path);
    // What they show; air for an empty one.
    static std::vector<ItemId> Shown(const std::string& path);
    // The first that shows this kind; throws without one.
    static BaseItemViewer& SlotOf(const std::string& path, ItemId id);
    static testing::AssertionResult TapSlot(const BaseItemViewer& slot) { return Screen::Tap(slot.GetObject()); }
    static std::string CountOn(const BaseItemViewer& slot);
    static bool ShowsWear(const BaseItemViewer& slot);
    static Engine::Vector2 MiddleOf(const Engine::SceneObject& object);
    static void Drag(Engine::Vector2 from, Engine::Vector2 way);
};

class CreativeInventoryTest : public InventoryTest {
protected:
    CreativeInventoryTest() : InventoryTest(GameType::Creative) {}
};

}  // namespace Vantor::Cubora
