#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "engine/core/Routine.h"
#include "shared/types/DevicePerformance.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class ChangeOutbox;
class ClientCallbacks;
class EntityCallbacks;
class GuestRecords;
class IServiceLocator;
class NetworkPlayerProxy;
class Peer2PeerHelper;
struct PlayerInitialSetting;
class ServerCallbacks;
class TileEntityCallbacks;
enum class UIElement : int32_t;

// Worlds that players host for their friends: opening and joining them, and who is there. The callback sets carry what
// happens in them; each may be used from any thread while a session runs in its role. Everything else is for the main
// thread.
class Peer2PeerManager : public Engine::Subscriber {
public:
    Engine::Event<> Peer2PeerStarted, Peer2PeerStoped;

    explicit Peer2PeerManager(IServiceLocator* container);
    ~Peer2PeerManager();
    // The running game's. Throws where there is none.
    static Peer2PeerManager& Current();

    // --- The session
    // Opens the loaded world, through the relay that this game runs or the one for everybody. False when another game
    // on this computer has taken the port.
    bool StartServer(bool isRemote);
    // From the menu into the world of that room. When it can't be, the player is told why. Where nobody answers at the
    // transport's local host, the other address is tried.
    void StartClient(const std::string& roomId, bool isRemote, const std::string& otherHost = "");
    // A guest's world stays a guest's: he has to leave it.
    void Stop();
    bool IsRunning() const { return _stage != Stage::Idle; }
    // A guest's line broke. Until he is back, his world stands still as before its start.
    bool IsHostAwaited() const { return !_isServer && _stage == Stage::Reconnecting; }
    // The host's line broke a while ago. His guests come back to where they were, and play on there at once.
    bool AreGuestsReturning() const;
    bool IsRemote() const { return _isRemote; }
    const std::string& RoomId() const { return _roomId; }
    // An invitation is being followed.
    void SetPeer2PeerGame(bool enabled) { _isPeer2PeerGameEnabled = enabled; }
    bool IsPeer2PeerGameEnabled() const { return _isPeer2PeerGameEnabled; }
    // Gives up joining, or leaves the joined world.
    void ForceDisconnect();
    // This player is about to leave the world. The host keeps what a guest has now, and where he stands; when he leaves
    // himself, nothing changes any more.
    void SayGoodbye();
    // A guest is about to tell of something that he did: his record goes out with it.
    void SendWithRecord();
    GuestRecords& Records() const { return *_records; }
    // The host doesn't know yet what some guest or he himself has, or has left in a container: the world isn't saved
    // until then.
    bool AreGuestsAwaited() const;

    // --- Who is there
    // Null when no player has the id.
    std::shared_ptr<NetworkPlayerProxy> Find(const std::string& playerId) const;
    NetworkPlayerProxy* GetPlayer(const std::string& playerId) const { return Find(playerId).get(); }
    std::vector<NetworkPlayerProxy*> GetPlayers() const;
    std::shared_ptr<NetworkPlayerProxy> CreateServerPlayer();
    // In place of who had the id.
    std::shared_ptr<NetworkPlayerProxy> CreateClientPlayer(const std::string& playerId);
    void RemovePlayer(NetworkPlayerProxy* player);
    // Makes the avatar, as soon as the world around the local player is there.
    void InitializeDummyPlayer(const std::shared_ptr<NetworkPlayerProxy>& player, const PlayerInitialSetting& settings);
    void EnableDummyInitialization();
    // The weakest device decides how many creatures may live.
    DevicePerformance ClientsPerformance() const;
    int MaxEntitiesToSpawn() const;

    // --- What happens there
    ServerCallbacks& ServerRpc() const { return *_serverRpc; }
    ClientCallbacks& ClientRpc() const { return *_clientRpc; }
    EntityCallbacks& EntityRpc() const { return *_entityRpc; }
    TileEntityCallbacks& TileEntityRpc() const { return *_tileEntityRpc; }
    Peer2PeerHelper& Helper() const { return *_helper; }

    // --- For the callbacks and proxies
    void OnConnected();
    void OnConnectFailed();
    void OnConnectionLost();
    void OnPlaceTaken();
    void OnRoomTaken();
    void OnHostCame();
    void OnWorldClosed();
    void OnPlayerLeft(int64_t connectionId);
    // The host has sent his world: a guest enters it, or is back in it.
    void OnGameData();
    void OnWorldUnreadable();

private:
    enum class Stage { Idle, Joining, Playing, Reconnecting, Leaving };

    void SettleFurniture();
    void Begin(bool isServer, bool isRemote);
    void Connect();
    void RecreateCallbacks();
    void SetStage(Stage stage, double limit);
    static Engine::Routine Watch(Peer2PeerManager* self);
    void Step();
    void TryToReconnect();
    void Pause();
    bool IsHostHere() const;
    void FinishJoining();
    void TellOwnRecord();
    void WriteOwnRecord();
    void AwaitRecords();
    void AwaitBodies();
    void MakeAvatars();
    bool TryCreateOwnEntity(bool isWorldOwner);
    void Dismiss(NetworkPlayerProxy& guest);
    void DismissAll();
    UIElement ReasonOfWaiting() const;
    // For good, which the player is told.
    void End(UIElement reason);
    // Back to the menu, which tells the reason.
    void Leave(UIElement reason);

    IServiceLocator* const _container;
    const std::unique_ptr<Peer2PeerHelper> _helper;
    const std::unique_ptr<ChangeOutbox> _changes;
    const std::unique_ptr<GuestRecords> _records;
    std::vector<std::shared_ptr<NetworkPlayerProxy>> _players;
    std::vector<std::function<void()>> _waitingAvatars;
    bool _isDummyInitializationEnabled = false;

    // For the whole run: other threads may still be in them when a session ends.
    Engine::Ref<ServerCallbacks> _serverRpc;
    Engine::Ref<ClientCallbacks> _clientRpc;
    Engine::Ref<EntityCallbacks> _entityRpc;
    Engine::Ref<TileEntityCallbacks> _tileEntityRpc;

    std::string _roomId, _otherHost;
    bool _isServer = false, _isRemote = false, _isPeer2PeerGameEnabled = false;
    Stage _stage = Stage::Idle;
    double _stageEnd = 0, _nextTry = 0, _lastCompany = 0, _nextRecord = 0, _guestsReturnUntil = 0;  // on the stopwatch
    bool _isWorldHere = false;  // a guest has what the host sent since he came
    std::optional<UIElement> _reason;
    Engine::Routine _watch;
};

}  // namespace Vantor::Cubora
