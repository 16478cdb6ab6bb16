#pragma once
#include <string>

namespace Vantor::Cubora {

class INetworkPlayer;
class NetworkBehaviourProxy;

// A player of a hosted world, as the network knows it.
class NetworkPlayerProxy {
public:
    // Null until it has appeared in this device's world.
    INetworkPlayer* Player() const;
    void SetPlayer(INetworkPlayer* player);
    // Its voice in the network; null until it was created.
    NetworkBehaviourProxy* Entity() const;
    // False when it failed.
    bool TryCreateEntity(const std::string& nickName, int gender, int skinId, bool isWorldOwner);
    void ParentEntityToPlayer();
};

}  // namespace Vantor::Cubora
