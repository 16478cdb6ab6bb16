#pragma once
#include "network/minigames/BaseMultiplayerModeManager.h"

namespace Vantor::Cubora {

class Item;

// What the server's team games have in common.
class MinigameManager : public BaseMultiplayerModeManager {
public:
    using BaseMultiplayerModeManager::BaseMultiplayerModeManager;
    // These tell the game server what the player paid, and got.
    void RemoveFromInventory(const Item& item);
    void OnItemShopItemAdded(const Item& item);

protected:
    UIElement NicknameMessage() const override { return {}; }
    int GetSendInterval(MultiplayerType) const override { return 50; }
    void HandleReconnect(bool) override {}
    void UpdateVisibleSpectators() override {}
};

}  // namespace Vantor::Cubora
