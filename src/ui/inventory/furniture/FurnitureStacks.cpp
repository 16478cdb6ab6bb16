/*
 * Brings a piece into the player's hand in steps that build on each other: RemoveAll clears its
 * old stacks, MakeRoom picks and frees a slot, and PutInHand fills exactly that slot.
 */
#include "ui/inventory/furniture/FurnitureStacks.h"

#include <limits>

#include "player/Hotbar.h"
#include "player/IPlayerController.h"

namespace Vantor::Cubora {

void FurnitureStacks::RemoveAll(IPlayerController& player, const Item& piece) {
    player.Backpack().RemoveItem(piece.ItemId, piece.DecorId, std::numeric_limits<int>::max(), true);
}

int FurnitureStacks::MakeRoom(IPlayerController& player) {
    Hotbar& hotbar = player.Hotbar();
    Backpack& backpack = player.Backpack();
    int slot = hotbar.GetEmptySlot();
    if (slot == Hotbar::NoSlot) {
        const int last = hotbar.SlotsCount() - 1;
        // With 9 full slots the last, 8, is given up, or 7 if 8 is the selected one.
        slot = hotbar.SelectedSlot == last ? last - 1 : last;
    }
    // Only a full backpack loses a stack: the one in the chosen slot or, if that slot is empty,
    // the backpack's last.
    if (backpack.GetFreeId() < 0) {
        const Backpack::Stack displaced =
            hotbar.GetItemInSlot(slot) ? hotbar.GetItemInSlot(slot) : backpack.GetItems().back();
        backpack.RemoveItem(*displaced, displaced->MaxStackCount);
    }
    hotbar.RemoveItem(slot);
    return slot;
}

void FurnitureStacks::PutInHand(IPlayerController& player, const Item& piece, int slot) {
    const auto stack = piece.Clone();
    stack->SetStackCount(stack->MaxStackCount);
    // AddItem must not pick a slot of its own, as MakeRoom has already freed one.
    player.Backpack().AddItem(stack, {.addToHotbar = false});
    player.Hotbar().SetItem(*stack, slot);
    player.Hotbar().SelectItem(slot);
}

}  // namespace Vantor::Cubora
