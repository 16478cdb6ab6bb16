#pragma once
#include <memory>

namespace Vantor::Cubora {

class Backpack;
class Item;

// Small moves of items that containers share.
namespace Stacks {

std::shared_ptr<Item> Copy(const Item& item, int count);
// Takes so many from the item's own slot and returns them as a new stack; null, with nothing taken, when the slot
// doesn't hold them.
std::shared_ptr<Item> Withdraw(Backpack& source, const Item& item, int count);
// How many more it takes.
int Room(const Item& stack);
// Of one id and variant.
bool AreAlike(const Item& a, const Item& b);

}  // namespace Stacks

}  // namespace Vantor::Cubora
