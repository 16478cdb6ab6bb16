/*
 * Moves pieces of an item stack between a player's backpack and the slot, with RoomFor as the
 * limit on what Add takes.
 */
#include "tileentities/parts/WorkSlot.h"

#include <algorithm>

#include "items/Item.h"
#include "player/Backpack.h"
#include "player/IPlayerController.h"
#include "player/ItemHandling.h"

namespace Vantor::Cubora {

int WorkSlot::RoomFor(const Item& item) const {
    if (!_stack) return std::min(item.StackCount(), item.MaxStackCount);
    return Backpack::CanMerge(item, *_stack) ? Helper::CanStackCount(item, *_stack) : 0;
}

void WorkSlot::Add(IPlayerController* player, const Item& item, int count) {
    count = std::min(count, RoomFor(item));
    if (count < 1) return;
    const int present = _stack ? _stack->StackCount() : 0;
    // Made before RemoveItem touches the source. Its count is put right at the end: adding 10 to
    // an empty slot sets 0 + 10, whatever the source held.
    if (!_stack) _stack = item.Clone();
    if (player) player->Backpack().RemoveItem(item, count);
    _stack->SetStackCount(present + count);
}

void WorkSlot::GiveBack(IPlayerController& player, IServiceLocator& container) {
    Helper::TakeItemToBackpack(player, std::exchange(_stack, nullptr), container);
}

void WorkSlot::UseUp(int count) {
    if (_stack && _stack->StackCount() > count)
        _stack->SetStackCount(_stack->StackCount() - count);
    else
        Clear();
}

}  // namespace Vantor::Cubora
