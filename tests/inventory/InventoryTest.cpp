/*
 * Supplies the steps that the inventory tests share: stocking the backpack, opening pages, finding
 * slots by what they show, and moving the mouse. Slots are located through the scene and sorted by
 * their place on screen, and Shown and SlotOf build on that order. Input goes through the same
 * taps and mouse events as play, so a helper passes only when the screen answers.
 */
#include "InventoryTest.h"
#include "engine/input/Input.h"
#include "engine/ui/Text.h"
#include "items/ItemSet.h"
#include "shared/util/EnumNames.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "world/blocks/BlockSet.h"

namespace Vantor::Cubora {

void InventoryTest::SetUp() {
    PlayTest::SetUp();
    // The world can be ready while the loading screen is still up, and the tests need the screen
    // behind it.
    Until([] { return !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
}

std::shared_ptr<Item> InventoryTest::Stow(ItemId id, int count, uint8_t decor) {
    // The clone takes decor before count, the reverse of Stow's own order.
    auto stack = ItemSet::GetItemClone(id, decor, count);
    Player().Backpack().AddItem(stack, {.addToHotbar = false});
    return stack;
}

// A failed ASSERT returns from here alone, so the calling test goes on to its next line.
void InventoryTest::OpenInventory(const std::string& tab) {
    ASSERT_TRUE(Screen::Tap("BackpackButton"));
    if (tab.empty()) return;
    ASSERT_TRUE(Screen::Tap(tab));
}

void InventoryTest::OpenCraftingTable() {
    Put(At(2), BlockData(ItemId::Crafting_Table));
    // The block is used directly and not by a click, so the player need not face it.
    ASSERT_TRUE(BlockSet::GetBlock(ItemId::Crafting_Table, 0).Use(&Player(), At(2), {}, Locator()));
    Screen::Wait(0.1f);
}

bool InventoryTest::IsInventoryOpen() {
    return UIManager::Instance().IsOpen(PanelType::InventoryPanel);
}

std::vector<BaseItemViewer*> InventoryTest::Slots(const std::string& path) {
    std::vector<BaseItemViewer*> slots;
    for (const auto& slot : Engine::Scenes::Find(path)->GetComponentsInChildren<BaseItemViewer>())
        slots.push_back(slot.Get());
    // Reading order: rows from the top, then left to right. Screen y grows upwards, hence the
    // minus. Rounding keeps one row together: 300.2 and 299.9 both become 300, and x decides.
    std::ranges::stable_sort(slots, {}, [](const BaseItemViewer* slot) {
        const Engine::Vector2 middle = MiddleOf(slot->GetObject());
        return std::pair(-std::lround(middle.y), middle.x);
    });
    return slots;
}

std::vector<ItemId> InventoryTest::Shown(const std::string& path) {
    std::vector<ItemId> shown;
    for (const BaseItemViewer* slot : Slots(path)) shown.push_back(slot->Item() ? slot->Item()->ItemId : ItemId::Air);
    return shown;
}

// Asking for Air finds the first empty slot, because an empty slot counts as Air here.
BaseItemViewer& InventoryTest::SlotOf(const std::string& path, ItemId id) {
    for (BaseItemViewer* slot : Slots(path))
        if ((slot->Item() ? slot->Item()->ItemId : ItemId::Air) == id) return *slot;
    throw std::runtime_error(path + " shows no " + ToString(id));
}

std::string InventoryTest::CountOn(const BaseItemViewer& slot) {
    return slot.GetTransform().Find("Count")->GetComponent<Engine::Text>()->GetText();
}

bool InventoryTest::ShowsWear(const BaseItemViewer& slot) {
    return slot.GetTransform().Find("Wear")->GetObject().ActiveSelf();
}

Engine::Vector2 InventoryTest::MiddleOf(const Engine::SceneObject& object) {
    const Engine::Rect area = object.GetRectTransform()->ScreenRect();
    return {area.x + area.width / 2, area.y + area.height / 2};
}

void InventoryTest::Drag(Engine::Vector2 from, Engine::Vector2 way) {
    constexpr int Steps = 5;
    Engine::Input::MoveMouse(from);
    Engine::Input::PressMouse();
    // Six positions, from 0/5 to 5/5 of the way, with a wait after each, so the drag is seen as a
    // movement and not as one jump. The cast avoids whole-number division, which would give 0
    // until the last step.
    for (int step = 0; step <= Steps; step++) {
        Engine::Input::MoveMouse(from + way * (float(step) / Steps));
        Screen::Wait(0.05f);
    }
    Engine::Input::ReleaseMouse();
    Screen::Wait(0.05f);
}

}  // namespace Vantor::Cubora
