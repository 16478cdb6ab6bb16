/*
 * Keeps the row of slots and raises an event for what changes in it. SetItem and RemoveItem(int)
 * are the only two that write a slot; the other changes go through them, so listeners hear of
 * those too. Stacks are looked up by BackpackId, and one that leaves the backpack is cleared from
 * here through its ItemRemoved event.
 */
#include "player/Hotbar.h"

#include "frame/DebugVantor.h"
#include "shared/types/PlayerData.h"

namespace Vantor::Cubora {

Hotbar::Hotbar(Backpack& backpack, PlayerData& record, GameType gameType)
    : _backpack(backpack), _record(record), _items(Constants::HotbarSize + (gameType == GameType::Creative ? 1 : 0)) {
    backpack.ItemRemoved.Add(this, &Hotbar::OnItemRemoved);
}

// --- Questions

Hotbar::Stack Hotbar::GetItemInSlot(int slot) const {
    return slot >= 0 && slot < SlotsCount() ? _items[static_cast<size_t>(slot)] : nullptr;
}

int Hotbar::GetSlotItem(int slot) const {
    const Stack stack = GetItemInSlot(slot);
    return stack ? stack->BackpackId : NoSlot;
}

// An empty slot also reads as NoSlot, so the null check keeps an id of -1 from matching it.
int Hotbar::SlotOf(int backpackId) const {
    for (int slot = 0; slot < SlotsCount(); slot++)
        if (GetItemInSlot(slot) && GetSlotItem(slot) == backpackId) return slot;
    return NoSlot;
}

int Hotbar::GetSlot(const Item* item) const {
    return item ? SlotOf(item->BackpackId) : NoSlot;
}

int Hotbar::GetEmptySlot() const {
    for (int slot = 0; slot < SlotsCount(); slot++)
        if (!GetItemInSlot(slot)) return slot;
    return NoSlot;
}

Hotbar::Stack Hotbar::ContainsItemId(const Item& it) const {
    Stack found;
    // A later match replaces the found one only if it has room: of 64, 10 and 64 with a maximum of
    // 64, the 10 wins.
    for (const Stack& stack : _items)
        if (stack && stack->IsSameItem(it) && (!found || stack->StackCount() < stack->MaxStackCount)) found = stack;
    return found;
}

// --- Choosing

void Hotbar::SelectItem(int slot) {
    SelectedSlot = _record.SelectedId = slot;
    ItemSelected.Raise(GetSelected(), slot);
}

void Hotbar::Step(int slots) {
    // Adding SlotsCount keeps a step of -1 from slot 0 positive, so it wraps to the last slot.
    SelectedSlot = (SelectedSlot + slots + SlotsCount()) % SlotsCount();
    ItemSelected.Raise(GetSelected(), SelectedSlot);
}

// --- Changes

void Hotbar::SetItem(const Item& item, int slot) {
    // The slot must share the backpack's own object, and `item` may be a copy.
    const Stack stack = _backpack.GetItemInSlot(item.BackpackId);
    if (!stack) return DebugVantor::LogError("Cant find this item ");
    if (slot == NoSlot) slot = SelectedSlot;
    if (slot == NoSlot || GetSlotItem(slot) == stack->BackpackId) return;
    _items.at(static_cast<size_t>(slot)) = stack;
    OnItemInitialize.Raise(stack, slot, slot == SelectedSlot);
    if (slot == SelectedSlot) ItemSelected.Raise(stack, slot);
}

void Hotbar::AddItem(const Item& item) {
    const int slot = GetEmptySlot();
    if (slot != NoSlot && GetSlot(&item) == NoSlot) SetItem(item, slot);
}

// With A in selected slot 2 and `item` in slot 5, A moves to 5 and `item` to 2. If `item` had no
// slot, A just leaves the row.
void Hotbar::PutItem(const Item& item) {
    const int slot = SelectedSlot, oldSlot = GetSlot(&item);
    if (const Stack selected = GetSelected()) {
        if (selected->IsSameItem(item) && selected->BackpackId == item.BackpackId) return;
        RemoveItem(slot);
        if (oldSlot != NoSlot) SetItem(*selected, oldSlot);
    } else if (oldSlot != NoSlot) {
        RemoveItem(oldSlot);
    } else if (const Stack sameKind = ContainsItemId(item)) {
        RemoveItem(*sameKind);
    }
    SetItem(item, slot);
}

void Hotbar::RemoveItem(int slot) {
    if (slot == NoSlot) return;
    _items.at(static_cast<size_t>(slot)) = nullptr;
    OnItemRemove.Raise(slot);
}

void Hotbar::DropItem(Stack item, int count) {
    if (count == item->StackCount()) RemoveItem(*item);
    OnItemDrop.Raise(item, count);
}

}  // namespace Vantor::Cubora
