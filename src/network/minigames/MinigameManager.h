#pragma once
#include "network/minigames/BaseMultiplayerModeManager.h"

namespace Vantor::Cubora {

class Item;

// What the server's team games have in common.
class MinigameManager : public BaseMultiplayerModeManager {
public:
    // These tell the game server what the player paid, and got.
    void RemoveFromInventory(const Item& item);
    void OnItemShopItemAdded(const Item& item);
};

}  // namespace Vantor::Cubora
