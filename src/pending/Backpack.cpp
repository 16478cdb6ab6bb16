#include "player/Backpack.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void Backpack::AddItem(std::shared_ptr<Item>, int, bool, bool) { Pending("Backpack::AddItem"); }

void Backpack::RemoveItem(const Item&, int, bool, bool, bool) { Pending("Backpack::RemoveItem"); }

}  // namespace Vantor::Cubora
