#pragma once
#include <vector>

namespace Vantor::Cubora {

class INetworkPlayer;
class IPlayerController;

// The players of the world being played.
class IPlayerManager {
public:
    virtual ~IPlayerManager() = default;

    // Null while this device has no player in the world.
    virtual IPlayerController* GetLocalPlayer() const = 0;
    // The local one too.
    virtual std::vector<INetworkPlayer*> GetPlayers() const = 0;
};

}  // namespace Vantor::Cubora
