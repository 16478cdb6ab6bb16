#include "ui/inventory/furniture/FurnitureStacks.h"

#include <limits>

#include "player/Hotbar.h"
#include "player/IPlayerController.h"

namespace Vantor::Cubora {

void FurnitureStacks::RemoveAll(IPlayerController& player, const Item& piece) {
    player.Backpack().RemoveItem(piece.ItemId, piece.DecorId, std::numeric_limits<int>::max(), true);
}

int FurnitureStacks::MakeRoom(IPlayerController& player) {
    const Hotbar& hotbar = player.Hotbar();
    Backpack& backpack = player.Backpack();
    const auto discard = [&](Backpack::Stack stack) { backpack.RemoveItem(*stack, stack->MaxStackCount); };

    int slot = hotbar.GetEmptySlot();
    if (slot == Hotbar::NoSlot) {
        const int last = hotbar.SlotsCount() - 1;
        slot = hotbar.SelectedSlot == last ? last - 1 : last;
        discard(hotbar.GetItemInSlot(slot));
    }
    if (backpack.GetFreeId() < 0) discard(backpack.GetItems().back());
    return slot;
}

void FurnitureStacks::PutInHand(IPlayerController& player, const Item& piece, int slot) {
    const auto stack = piece.Clone();
    stack->SetStackCount(stack->MaxStackCount);
    player.Backpack().AddItem(stack, {.addToHotbar = false});
    player.Hotbar().SetItem(*stack, slot);
    player.Hotbar().SelectItem(slot);
}

}  // namespace Vantor::Cubora
