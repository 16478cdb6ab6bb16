#pragma once
#include <string>
#include <vector>
#include "engine/core/Event.h"

namespace Vantor::Cubora {

class ClientCallbacks;
class EntityCallbacks;
class IServiceLocator;
class NetworkPlayerProxy;
class Peer2PeerHelper;
class ServerCallbacks;
class TileEntityCallbacks;

// Worlds that players host for their friends.
class Peer2PeerManager {
public:
    Engine::Event<> Peer2PeerStarted, Peer2PeerStoped;

    explicit Peer2PeerManager(IServiceLocator* container);

    // Null when no player has the id.
    NetworkPlayerProxy* GetPlayer(const std::string& playerId) const;
    std::vector<NetworkPlayerProxy*> GetPlayers() const;
    void RemovePlayer(NetworkPlayerProxy* player);
    ServerCallbacks& ServerRpc();
    ClientCallbacks& ClientRpc();
    EntityCallbacks& EntityRpc();
    TileEntityCallbacks& TileEntityRpc();
    Peer2PeerHelper& Helper();
    void SetPeer2PeerGame(bool enabled);
    void StartClient(const std::string& roomId, bool isRemote);
    void ForceDisconnect();
    // By what the slowest guest can bear.
    int MaxEntitiesToSpawn() const;
    // The world is ready for the copies of the host's entities.
    void EnableDummyInitialization();
};

}  // namespace Vantor::Cubora
