#pragma once
#include <memory>
#include <vector>

#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class Backpack;
class Item;

// What players of a hosted world give back, because somebody else had it before them. Main thread.
namespace Belongings {

using Stacks = std::vector<std::shared_ptr<Item>>;

// As many as there are. Of tools that differ only in their wear, the very one; else from the very slot.
Stacks TakeFrom(Backpack& source, const Item& wanted, bool sendToNetwork);
// Leaves in each what the other hasn't.
void Cancel(Stacks& a, Stacks& b);
// From this device's player, and from what fell at that place. Returns how many of them are gone.
int TakeBack(const Item& wanted, Vector3i place);

}  // namespace Belongings

}  // namespace Vantor::Cubora
