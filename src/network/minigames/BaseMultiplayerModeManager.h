#pragma once
#include <atomic>
#include <deque>
#include <map>
#include <memory>
#include <mutex>

#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "network/minigames/IMultiplayerClient.h"
#include "network/minigames/ServerWorldMirror.h"
#include "shared/messages/PlayerMessages.h"
#include "shared/messages/SessionMessages.h"
#include "shared/types/ItemId.h"

namespace Vantor::Orbweave {
struct CollectItemMessage;
struct DropItemMessage;
}  // namespace Vantor::Orbweave

namespace Vantor::Cubora {

enum class UIElement : int32_t;
class ClientPlayerController;
class INetworkPlayer;
class IServiceLocator;
struct MinigameResurrectPanelOptions;
struct MultiplayerHostViewModel;
struct OneButtonPanelOptions;
class PlayerReports;
class Spectator;
struct SpectatorData;

// Plays a world that the game server hosts: finds the server, greets it, keeps the line alive, and brings what it tells
// into the game. The modes derive from it; each override calls this class first, unless it says that it does nothing.
//
// Everything runs on the main thread, messages one at a time and in the order in which they came. So an override acts
// at once, without locks and tasks. What a message throws is logged, and the next one follows.
class BaseMultiplayerModeManager : public Engine::Subscriber {
public:
    explicit BaseMultiplayerModeManager(IServiceLocator* container);
    virtual ~BaseMultiplayerModeManager();

    // --- The others, by the number of their id
    Engine::Event<int64_t, const SpectatorData&> SpectatorConnected;
    Engine::Event<int64_t> SpectatorDisconnected;
    Engine::Event<int64_t, const std::string&> SpectatorNameChanged;
    // The server has let the local player in.
    Engine::Event<int64_t, const std::string&, Team> PlayerConnected;
    // The line is made anew; until then these were there.
    Engine::Event<const std::map<int64_t, SpectatorData>&> Reconnect;
    // --- The game
    // The room's size and the number of its teams.
    Engine::Event<uint8_t, uint8_t> RoomInitialized;
    // The local player has died, and will be back.
    Engine::Event<std::shared_ptr<MinigameResurrectPanelOptions>> ResurrectRequest;

    virtual void Init(ClientPlayerController* player);
    // Tells the game server that the player leaves.
    void SendDisconnectMessage();
    void OnApplicationPause(bool paused);
    // Shows a dialog that comes back until one of its buttons was pressed, whatever takes its place meanwhile.
    void Ask(std::shared_ptr<OneButtonPanelOptions> question);

    // The server has been heard of lately.
    bool IsConnected() const;
    // To everybody, or only to one player.
    void SendChatMessage(bool isPrivate, int64_t receiver, const std::string& message);

    // The column gets its light once it is as the server knows it. Any thread.
    void Subscribe(Chunk2i chunkPos) { _mirror.Subscribe(chunkPos); }
    // Sends the cell with what its tile entity holds.
    void UpdateTileEntityData(ItemId itemId, Vector3i worldPos, const BlockData& cell) {
        _mirror.SendTileEntity(itemId, worldPos, cell);
    }
    // What players have built and dropped.
    Orbweave::WorldChangesRepository& WorldChangesRepository() { return _mirror.Changes(); }
    // What a team defends, and a tap destroys.
    virtual bool IsDestroyableSacredObject(Vector3i position, ItemId itemId, uint8_t decorId) const { return false; }

    // Dates as of Engine::Clock::LocalTicks; 0 before.
    int64_t GameStartedTime() const { return _gameStartedTime; }
    int64_t LastReceivedHelloForPlayer() const { return _lastReceivedHelloForPlayer; }
    // No StartGame has come after the first: after a reconnect the server repeats it.
    bool IsLastGameStartMessageInitial() const { return _startGameMessagesCount < 2; }

protected:
    // --- What a mode fills in
    // What a note says once the world is there.
    virtual UIElement NicknameMessage() const = 0;
    // How often messages go out, in milliseconds.
    virtual int GetSendInterval(MultiplayerType type) const = 0;
    // Offers the player a new line, or makes one: with OnReconnect, and then Client().Reconnect.
    virtual void HandleReconnect(bool withPause) = 0;
    // Says which of the others are drawn; once a second.
    virtual void UpdateVisibleSpectators() = 0;

    // --- What it may add to
    // All services of the world are there.
    virtual void PrepareWorld();
    virtual void OnSpectatorMultiplayerClientErrorOccured() { SuggestReconnect(true); }
    // The world ends, or the player's part in it.
    virtual void Dispose();
    // The first that the server hears on each line: who the player is. A mode adds what its map is like.
    virtual void Greet();
    // Opens the line; also after each reconnect.
    virtual void Connect();
    virtual void OnTick(int64_t tick);
    virtual void HandleReceivedMessage(MessageSource data);
    // Puts another player into the world, and into Spectators.
    virtual void AddSpectator(const HelloMessage& hello);
    virtual void OnSpectatorDisposed(int64_t userId);
    // A thing that lay there is somebody's now, or has vanished.
    virtual void OnCollectItem(const CollectItemMessage& message);
    // Raises Reconnect.
    virtual void OnReconnect();

    // --- For the modes
    static MessageType TypeOf(MessageSource data) { return MessageType(data[1]); }  // none is shorter
    IMultiplayerClient& Client() const { return *_client; }
    // Goes out with the next pass of the line.
    template <class Message>
    void Send(const Message& message) {
        Client().AddGlobalMessageToSendQueue(message.Serialize(MessageVersion));
    }
    int64_t UserId() const { return HelloData.UserId; }
    // At most one for each Connect, and none once the game has ended.
    void SuggestReconnect(bool withPause);
    // From Init to Dispose.
    PlayerReports& Reports() const { return *_reports; }
    // Null for a stranger.
    Spectator* FindSpectator(int64_t userId) const;

    // Tells a player why he can go on only in the menu, and leads him there.
    void ShowWayOut(std::string reason);

    IServiceLocator* const Container;
    ClientPlayerController* Player = nullptr;
    int64_t WorldId = 0;  // that of the shared world
    // How the player greets; the server's answer sets room and team.
    HelloMessage HelloData;
    // The other players that are in the world.
    std::map<int64_t, Spectator*> Spectators;
    // What the server has handed out to the local player.
    std::map<ItemId, int> ItemsReceived;
    // Where the player's team starts; y is below 0 until the server has told the team.
    Vector3i TeamSpawnPoint{0, -1, 0};
    // So many seconds without a word from the server end the line.
    float SilenceTimeout = 3;
    bool ChatHistoryReceived = false;

private:
    void FillMessages();
    void KeepAsking();

    // --- Finding the server
    Engine::Routine CheckHost();
    void OnHostAnswered(const MultiplayerHostViewModel& host);

    // --- The line
    void OnMessageReceived(const std::vector<uint8_t>& message);
    void OnErrorOccurred();
    void OnReconnectStarted();
    void OnQuit();
    void HandleIncoming();
    bool TakeIncoming(std::vector<uint8_t>& message);
    void ForgetIncoming();
    void CheckSilence();
    Engine::Routine CloseAfterPause();
    void StopRoutine(Engine::Routine& routine);

    // --- What the server tells
    void OnHello(const HelloMessage& hello);
    void OnOwnHello(const HelloMessage& hello);
    void OnPlayerData(const PlayerDataMessage& message);
    void OnChat(const ChatMessage& message);
    void OnChatResponse(const ChatResponseMessage& message);
    void OnDisconnect(int64_t userId);
    void OnNicknameUpdated(const UpdateNicknameMessage& message);
    void OnDropItem(const DropItemMessage& message);

    // --- The others
    void RemoveSpectator(int64_t userId);
    void RemoveSpectators();

    void OnFrame();
    void OnNicknameChanged(INetworkPlayer* player);
    void OnFogDistanceChanged(float distance);

    const std::unique_ptr<IMultiplayerClient> _client;
    ServerWorldMirror _mirror;
    std::unique_ptr<PlayerReports> _reports;

    Engine::Event<const MultiplayerHostViewModel&> _hostAnswered;
    Engine::Routine _checkHost, _pauseChecker;
    std::string _host;  // empty until it is found
    int _port = 0;

    std::shared_ptr<OneButtonPanelOptions> _question;  // the latest
    std::shared_ptr<bool> _isAnswered;

    // On the stopwatch; the network's threads write the first.
    std::atomic<double> _lastReceivedMessage = -1e9;
    double _connectRequest = 0, _heard = 0;
    float _waited = 0;  // for the next message, in seconds of play
    std::mutex _incomingLock;
    std::deque<std::vector<uint8_t>> _incomingMessages;
    Engine::Event<> _arrived;
    Engine::Event<int> _failed;
    std::atomic<int> _line = 0;  // each Connect makes a new one

    bool _isPlaying = false;    // from Init to Dispose
    bool _isFollowing = false;  // the frames and ticks
    bool _mayTellAboutNickname = true;
    bool _isConnecting = false, _canReconnectToWorld = true, _onPause = false, _isClosedByPause = false;
    float _mayRequestHello = 0;
    int _startGameMessagesCount = 0;
    int64_t _gameStartedTime = 0, _lastReceivedHelloForPlayer = 0;
};

}  // namespace Vantor::Cubora
