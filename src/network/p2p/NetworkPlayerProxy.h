#pragma once
#include <memory>
#include <string>

#include "network/p2p/NetworkBehaviourProxy.h"
#include "shared/types/DevicePerformance.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class INetworkPlayer;
struct PlayerInitialSetting;

// A player of a hosted world as this device knows him, whether or not his own is connected just now. The session lists
// it; see Peer2PeerManager. Main thread.
class NetworkPlayerProxy {
public:
    explicit NetworkPlayerProxy(std::string playerId) : PlayerId(std::move(playerId)) {}
    ~NetworkPlayerProxy();
    NetworkPlayerProxy(const NetworkPlayerProxy&) = delete;

    const std::string PlayerId;
    DevicePerformance Performance = DevicePerformance::Low;  // as a guest told the host
    bool IsNewcomer = false;  // the host made his record at the handshake, and he hasn't played yet

    // The player of this device, and the one who hosts the world.
    bool IsOwner() const { return _isOwner; }
    bool IsWorldOwner() const { return _isWorldOwner; }
    void SetInitialSettigns(const PlayerInitialSetting& settings, bool isOwner);
    // A guest's program isn't this one, which tells the host all of its player's record. Until his first state is here,
    // it may be.
    bool HasStrangersGame() const;

    // Null until he has appeared in this device's world.
    INetworkPlayer* Player() const { return _player.Get(); }
    void SetPlayer(INetworkPlayer* player);
    // Makes an avatar of him.
    void InitializeDummyPlayer(const std::string& playerName, int gender, int skin);
    void DestroyAvatar();

    // His voice in the network; null until it was created.
    NetworkBehaviourProxy* Entity() const { return _entity.get(); }
    void SetEntity(std::unique_ptr<NetworkBehaviourProxy> entity) { _entity = std::move(entity); }
    bool IsAttached() const { return _isAttached; }
    // Both throw for an entity other than the present one.
    void AttachEntity(NetworkBehaviour& entity);
    void DetachEntity(NetworkBehaviour& entity);
    // Of this device's player. False when it failed.
    bool TryCreateEntity(const std::string& nickName, int gender, int skinId, bool isWorldOwner);
    void ParentEntityToPlayer();

private:
    void Check(const NetworkBehaviour& entity, const char* error) const;

    Engine::Ref<INetworkPlayer> _player;
    std::unique_ptr<NetworkBehaviourProxy> _entity;
    bool _isOwner = false, _isWorldOwner = false, _isAttached = false;
};

}  // namespace Vantor::Cubora
