/*
 * Leaves the item's enchantments as they were and calls Pending.
 */
#include "items/EnchantSet.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void EnchantSet::SetEnchants(Item&, int, bool) { Pending("EnchantSet::SetEnchants"); }

}  // namespace Vantor::Cubora
