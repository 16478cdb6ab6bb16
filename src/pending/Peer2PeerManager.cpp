/*
 * A peer-to-peer session that never has players: lookups return null or an empty list, and the
 * session calls only note themselves. The RPC and helper accessors still return real objects, so
 * callers can use the reference without a test.
 */
#include "network/p2p/Peer2PeerManager.h"

#include "network/p2p/ClientCallbacks.h"
#include "network/p2p/EntityCallbacks.h"
#include "network/p2p/Peer2PeerHelper.h"
#include "network/p2p/ServerCallbacks.h"
#include "network/p2p/TileEntityCallbacks.h"
#include "pending/Pending.h"

namespace Vantor::Cubora {

// Makes no log note, unlike the methods below, and doesn't keep the locator.
Peer2PeerManager::Peer2PeerManager(IServiceLocator*) {}

NetworkPlayerProxy* Peer2PeerManager::GetPlayer(const std::string&) const {
    Pending("Peer2PeerManager::GetPlayer");
    return nullptr;
}
std::vector<NetworkPlayerProxy*> Peer2PeerManager::GetPlayers() const {
    Pending("Peer2PeerManager::GetPlayers");
    return {};
}
void Peer2PeerManager::RemovePlayer(NetworkPlayerProxy*) {
    Pending("Peer2PeerManager::RemovePlayer");
}
ServerCallbacks& Peer2PeerManager::ServerRpc() {
    Pending("Peer2PeerManager::ServerRpc");
    // Built on the first call and kept until the program ends, so the reference stays valid; every
    // Peer2PeerManager shares this one object.
    static ServerCallbacks callbacks;
    return callbacks;
}
ClientCallbacks& Peer2PeerManager::ClientRpc() {
    Pending("Peer2PeerManager::ClientRpc");
    static ClientCallbacks callbacks;
    return callbacks;
}
EntityCallbacks& Peer2PeerManager::EntityRpc() {
    Pending("Peer2PeerManager::EntityRpc");
    static EntityCallbacks callbacks;
    return callbacks;
}
TileEntityCallbacks& Peer2PeerManager::TileEntityRpc() {
    Pending("Peer2PeerManager::TileEntityRpc");
    static TileEntityCallbacks callbacks;
    return callbacks;
}

Peer2PeerHelper& Peer2PeerManager::Helper() {
    Pending("Peer2PeerManager::Helper");
    // One helper for all managers, as with the callback objects. C++ makes its first construction
    // thread-safe, but not later use of it.
    static Peer2PeerHelper helper;
    return helper;
}

void Peer2PeerManager::SetPeer2PeerGame(bool) {
    Pending("Peer2PeerManager::SetPeer2PeerGame");
}
void Peer2PeerManager::StartClient(const std::string&, bool) {
    Pending("Peer2PeerManager::StartClient");
}
void Peer2PeerManager::ForceDisconnect() {
    Pending("Peer2PeerManager::ForceDisconnect");
}
int Peer2PeerManager::MaxEntitiesToSpawn() const {
    Pending("Peer2PeerManager::MaxEntitiesToSpawn");
    // Zero, so a caller that spawns up to this limit spawns nothing.
    return {};
}
void Peer2PeerManager::EnableDummyInitialization() {
    Pending("Peer2PeerManager::EnableDummyInitialization");
}

}  // namespace Vantor::Cubora
