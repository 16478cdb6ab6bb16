#pragma once
#include <memory>
#include <string>

#include "network/p2p/NetworkBehaviourProxy.h"

namespace Vantor::Cubora {

class INetworkPlayer;

// A player of a hosted world, as the network knows it.
class NetworkPlayerProxy {
public:
    explicit NetworkPlayerProxy(std::string playerId) : PlayerId(std::move(playerId)) {}

    const std::string PlayerId;
    // Null until it has appeared in this device's world.
    INetworkPlayer* Player() const;
    void SetPlayer(INetworkPlayer* player);
    // Its voice in the network; null until it was created.
    NetworkBehaviourProxy* Entity() const { return _entity.get(); }
    void SetEntity(std::unique_ptr<NetworkBehaviourProxy> entity) { _entity = std::move(entity); }
    // False when it failed.
    bool TryCreateEntity(const std::string& nickName, int gender, int skinId, bool isWorldOwner);
    void ParentEntityToPlayer();

private:
    std::unique_ptr<NetworkBehaviourProxy> _entity;
};

}  // namespace Vantor::Cubora
