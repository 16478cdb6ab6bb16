/*
 * Copies, splits, measures and compares item stacks; a part that is taken becomes a clone with its
 * own count.
 */
#include "tileentities/Stacks.h"

#include "player/Backpack.h"

namespace Vantor::Cubora {

std::shared_ptr<Item> Stacks::Copy(const Item& item, int count) {
    auto copy = item.Clone();
    copy->SetStackCount(count);
    return copy;
}

std::shared_ptr<Item> Stacks::Withdraw(Backpack& source, const Item& item, int count) {
    const Backpack::Stack stack = source.ContainsItem(&item);
    if (!stack || count < 1 || count > stack->StackCount()) return nullptr;
    // The part is cloned before RemoveItem runs, while the slot still has its stack; asking for 5
    // of 3 has ended in null by then.
    auto taken = Copy(*stack, count);
    source.RemoveItem(*stack, count);
    return taken;
}

int Stacks::Room(const Item& stack) {
    return std::max(stack.MaxStackCount - stack.StackCount(), 0);
}

bool Stacks::AreAlike(const Item& a, const Item& b) {
    return a.ItemId == b.ItemId && a.DecorId == b.DecorId;
}

}  // namespace Vantor::Cubora
