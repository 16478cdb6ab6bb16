#pragma once

#include "player/Backpack.h"

namespace Vantor::Orbweave {
class PlayerData;
}

namespace Vantor::Cubora {

// The row of quick slots. A slot shows a stack of the backpack, the very object, or nothing; the selected one is in the
// player's hand. Stacks are told apart by their BackpackId. Main thread.
class Hotbar : public Engine::Subscriber {
public:
    using Stack = Backpack::Stack;
    static constexpr int NoSlot = -1;

    // `record` learns of every choice of a slot.
    Hotbar(Backpack& backpack, Orbweave::PlayerData& record, GameType gameType);

    int SlotsCount() const { return static_cast<int>(_items.size()); }
    // Writing it tells nobody.
    int SelectedSlot = 0;

    // --- Questions; null or NoSlot where there is nothing.
    Stack GetSelected() const { return GetItemInSlot(SelectedSlot); }
    Stack GetItemInSlot(int slot) const;
    // The BackpackId of the stack in a slot.
    int GetSlotItem(int slot) const;
    int GetSlot(const Item* item) const;
    int GetEmptySlot() const;
    Stack ContainsItem(int backpackId) const { return GetItemInSlot(SlotOf(backpackId)); }  // spare
    // A stack of the same kind, rather one with room.
    Stack ContainsItemId(const Item& it) const;

    // --- Choosing
    void SelectItem(int slot);
    void NextSlot() { Step(1); }      // spare
    void PreviosSlot() { Step(-1); }  // spare

    // --- Changes
    // Shows the backpack's stack in a slot, or in the selected one, whatever other slots show.
    void SetItem(const Item& item, int slot = NoSlot);
    // Into the first empty slot, unless it is shown already.
    void AddItem(const Item& item);
    // Into the selected slot; what was there takes its old place.
    void PutItem(const Item& item);
    void RemoveItem(const Item& item) { RemoveItem(GetSlot(&item)); }
    void RemoveItem(int slot);
    void DropItem(Stack item, int count);

    void VrHolding(int slot, float timeholder) { OnVrItemHolding.Raise(slot, timeholder); }  // spare
    void RaiseOnShowStackCounts(bool show) { OnShowStackCounts.Raise(show); }
    void RaiseOnShowDurability(bool show) { OnShowDurability.Raise(show); }  // spare

    // Another slot is selected, or the selected one got a stack: the stack or null, and the slot.
    Engine::Event<const Stack&, int> ItemSelected;
    // The player drops so many of a stack.
    Engine::Event<const Stack&, int> OnItemDrop;
    // A stack came into a slot, and whether that is the selected one.
    Engine::Event<const Stack&, int, bool> OnItemInitialize;
    Engine::Event<int> OnItemRemove;
    // A slot has been held for so long.
    Engine::Event<int, float> OnVrItemHolding;
    Engine::Event<bool> OnShowStackCounts;
    Engine::Event<bool> OnShowDurability;

private:
    int SlotOf(int backpackId) const;
    void Step(int slots);
    void OnItemRemoved(const Stack& item) { RemoveItem(*item); }

    Backpack& _backpack;
    Orbweave::PlayerData& _record;
    std::vector<Stack> _items;
};

}  // namespace Vantor::Cubora
