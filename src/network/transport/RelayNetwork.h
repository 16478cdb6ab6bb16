#pragma once
#include "network/transport/RelayPeer.h"

namespace Vantor::Cubora {

// This game's line to the other players of a hosted world: the one RelayPeer that the session uses.
class RelayNetwork {
public:
    static RelayPeer& Peer();

    static void StartServer(const std::string& userId, const Guid& roomId, bool remote) {
        Peer().StartServer(userId, roomId, remote);
    }
    static void StartClient(const std::string& userId, const Guid& roomId, bool remote) {
        Peer().StartClient(userId, roomId, remote);
    }
    static void Shutdown() { Peer().Shutdown(); }
    static void CloseWorld() { Peer().CloseWorld(); }
    static bool IsRunning() { return Peer().IsRunning(); }
    static bool IsConnected() { return Peer().IsConnected(); }
    static RelayNetworkAuthority Authority() { return Peer().Authority(); }
    static bool HasToBeServer() { return Peer().HasToBeServer(); }
    static bool HasToBeClient() { return Peer().HasToBeClient(); }
    static int64_t ConnectionId() { return Peer().ConnectionId(); }
    static int64_t HostId() { return Peer().HostId(); }
    static bool IsHost(int64_t connectionId) { return Peer().IsHost(connectionId); }
    static size_t UnsentTo(int64_t connectionId) { return Peer().UnsentTo(connectionId); }
    static void SetLocalHost(const std::string& host) { Peer().SetLocalHost(host); }
    static void SetNetworkSettings(const RelayNetworkSettings& settings) { Peer().SetNetworkSettings(settings); }

    static bool RestartLocalServer() { return Peer().RestartLocalServer(); }
    static void StopLocalServer() { Peer().StopLocalServer(); }

    static void RegisterGlobalEventListener(Engine::Ref<GlobalEventListener> listener) {
        Peer().RegisterGlobalEventListener(std::move(listener));
    }
    template <class E>
    static void RegisterEventListener(Engine::Ref<IRelayMessageListener<E>> listener) {
        Peer().RegisterEventListener(std::move(listener));
    }

    static Engine::Ref<EntityEventListener> Instantiate(const Engine::SceneObject& source,
                                                        PlayerInitialSetting settings, Engine::Vector3 position,
                                                        Engine::Quat rotation, const Guid& networkId, bool isOwner) {
        return Peer().Instantiate(source, std::move(settings), position, rotation, networkId, isOwner);
    }
    static void RemoveOwnPlayer() { Peer().RemoveOwnPlayer(); }
};

}  // namespace Vantor::Cubora
