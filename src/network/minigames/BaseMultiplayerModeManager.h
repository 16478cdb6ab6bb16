#pragma once

namespace Vantor::Cubora {

class ClientPlayerController;

// Runs a server minigame, or the watching of one.
class BaseMultiplayerModeManager {
public:
    virtual ~BaseMultiplayerModeManager() = default;
    virtual void Init(ClientPlayerController* player) = 0;
    // Tells the game server that the player leaves.
    virtual void SendDisconnectMessage() = 0;
};

}  // namespace Vantor::Cubora
