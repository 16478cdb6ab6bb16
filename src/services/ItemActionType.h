#pragma once

namespace Vantor::Cubora {

// What a player did to an item at an anvil or an enchanting table.
enum class ItemActionType { Repair, Enchant, Enchant_Combine, Rename };

}  // namespace Vantor::Cubora
