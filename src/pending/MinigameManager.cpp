/*
 * Inventory removal and shop additions are noted in the log only; the item passed by reference is
 * neither changed nor kept.
 */
#include "network/minigames/MinigameManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void MinigameManager::RemoveFromInventory(const Item&) {
    Pending("MinigameManager::RemoveFromInventory");
}
void MinigameManager::OnItemShopItemAdded(const Item&) {
    Pending("MinigameManager::OnItemShopItemAdded");
}

}  // namespace Vantor::Cubora
