#pragma once
#include <optional>
#include <unordered_map>

#include "network/transport/EntityEventListener.h"
#include "network/transport/GlobalEventListener.h"
#include "network/transport/RateLimit.h"
#include "network/transport/RelayMessageEvent.h"

namespace Vantor::Orbweave {
struct DisconnectMessage;
struct HelloMessage;
struct Peer2PeerMessage;
}  // namespace Vantor::Orbweave

namespace Vantor::Cubora {

class RelayConnection;
class RelayNetworkObject;
namespace Relay {
class Host;
}

enum class RelayNetworkAuthority : int32_t { PreServer = 0, PreClient = 1, Server = 2, Client = 3 };

struct RelayNetworkSettings {
    std::string Host = "127.0.0.1";  // of the relay for everybody
    int32_t Port = 7777;
    int32_t NetworkFps = 20;     // milliseconds between two passes of the sending thread
    int32_t PlayerStateFps = 4;  // of NetworkFps / PlayerStateFps + 1 passes one sends the states
    float SilenceTimeout = 5;    // seconds without the host, or for him without anybody, until the line counts as lost
};

// One device's line to the players of a hosted world: events to whom they are meant for, and the state of each player's
// entity. All goes through a relay, which runs on the hosting device or elsewhere. What no operation says otherwise of
// belongs to the main thread; whatever arrives is handled there too, in its order, once a frame.
class RelayPeer {
public:
    static inline int32_t LocalPort = 7755;  // tests choose their own

    RelayPeer();
    ~RelayPeer();
    RelayPeer(const RelayPeer&) = delete;

    // `remote`: at the relay for everybody, else at the local one. A running line is shut down first.
    void StartServer(const std::string& userId, const Guid& roomId, bool remote);
    void StartClient(const std::string& userId, const Guid& roomId, bool remote);
    // Every entity is detached in the next frame. What waits to be sent still goes out.
    void Shutdown();
    // Before the host's Shutdown: his guests needn't wait for him.
    void CloseWorld();

    // From the start until Shutdown, or until the connection is lost. Any thread, like the next ones.
    bool IsRunning() const;
    bool IsConnected() const;
    RelayNetworkAuthority Authority() const;
    bool HasToBeServer() const;
    bool HasToBeClient() const;
    // What others see as RaisedBy; 0 outside a room.
    int64_t ConnectionId() const;
    // The same of the world's host; 0 until he is known. A guest who starts again for the same room keeps to the first.
    int64_t HostId() const;
    bool IsHost(int64_t connectionId) const { return connectionId != 0 && connectionId == HostId(); }

    // Sees to it that the relay for this device's world runs; to be called before StartServer. False when its port is
    // taken.
    bool RestartLocalServer();
    // As soon as everybody has left it, which takes a few seconds at most.
    void StopLocalServer();
    // The device that runs the local relay.
    void SetLocalHost(const std::string& host, int32_t port = LocalPort);
    void SetNetworkSettings(const RelayNetworkSettings& settings);

    // One listener each; the next one replaces it, and a destroyed one hears nothing.
    void RegisterGlobalEventListener(Engine::Ref<GlobalEventListener> listener);
    template <class E>
    void RegisterEventListener(Engine::Ref<IRelayMessageListener<E>> listener) {
        _listeners[E::UniqueTypeId] = {E::From, E::ComesWithState,
                                       [listener = std::move(listener)](const RelayMessageEvent& event) {
                                           if (!listener) return false;
                                           listener->OnEvent(static_cast<const E&>(event));
                                           return true;
                                       }};
    }

    // Any thread.
    void Send(const RelayMessageEvent& event);
    // What is sent from now on waits for the next frame. Before anything is received then, `last` may add to it, and it
    // all goes out in one pass, with the state of this device's player as it is by then.
    void SendTogether(std::function<void()> last);
    // Handles what has come, before the next frame does.
    void Receive();
    // Bytes that are still on their way to that player, as far as this device knows.
    size_t UnsentTo(int64_t connectionId) const;

    // Makes a player's entity; null when there is one with that id. Others' are made by themselves.
    Engine::Ref<EntityEventListener> Instantiate(const Engine::SceneObject& source, PlayerInitialSetting settings,
                                                 Engine::Vector3 position, Engine::Quat rotation, const Guid& networkId,
                                                 bool isOwner);
    // Detaches this device's own: the others hear nothing of its state any more.
    void RemoveOwnPlayer();

private:
    friend class RelayNetworkObject;
    struct Listener {
        RelaySender From = RelaySender::Anybody;
        bool ComesWithState = false;
        std::function<bool(const RelayMessageEvent&)> OnEvent;  // false when it is gone
    };
    struct Player {
        int64_t Owner;  // whose settings made the entity
        Engine::Ref<EntityEventListener> Entity;
    };

    void Start(const std::string& userId, const Guid& roomId, bool remote, bool isServer);
    std::shared_ptr<RelayConnection> Connection() const;

    // Every frame, through its object in the scene.
    void Update();
    void LeaveFrame();
    void LetGo();
    void HandleReceived(const std::shared_ptr<RelayConnection>& connection);
    bool ComesWithState(const Peer2PeerMessage& message) const;
    bool IsTaken(int64_t sender, RelaySender from) const;
    void Handle(const Peer2PeerMessage& message);
    void Handle(const DisconnectMessage& message);
    void Handle(const HelloMessage& host);
    void OnEvent(const Peer2PeerMessage& message);
    void OnState(const Peer2PeerMessage& message);
    void OnSettings(const Peer2PeerMessage& message);
    void WatchHost(RelayConnection& connection);
    void EndLocalServer();
    void OnLost(const RelayConnection& connection);
    void Tell(const std::function<void(GlobalEventListener&)>& what);

    Player* FindPlayer(const Guid& networkId);
    void RemovePlayersOf(int64_t owner);
    void RemovePlayers(const std::function<bool(const Player&)>& which);
    static void Remove(std::vector<Player> players);

    RelayNetworkSettings _settings;
    std::string _localHost = "127.0.0.1";
    int32_t _localPort = LocalPort;
    std::unique_ptr<Relay::Host> _localServer;
    std::optional<double> _serverEnds;  // on the stopwatch, whoever is still there

    Engine::Ref<GlobalEventListener> _globalListener;
    std::unordered_map<int64_t, Listener> _listeners;

    Engine::Ref<RelayNetworkObject> _object;
    mutable std::mutex _lock;
    std::shared_ptr<RelayConnection> _connection;
    std::vector<std::shared_ptr<RelayConnection>> _ending;  // until their threads have ended
    std::vector<Player> _players;
    std::vector<Player> _leaving;  // of a line that was shut down

    int64_t _lostHost = 0;  // whose room the lost connection was in
    // Of this connection.
    bool _toldConnected = false;
    std::unordered_map<int64_t, double> _askedAt;  // for whose settings, by the engine's stopwatch
    RateLimit _arrivals{5};
    double _silence = 0;  // seconds since the host was heard
    bool _hostWasHeard = false;
    std::function<void()> _last;  // of SendTogether
    double _lastUpdate = 0;
};

}  // namespace Vantor::Cubora
