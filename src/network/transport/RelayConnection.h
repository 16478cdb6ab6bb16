#pragma once
#include <condition_variable>
#include <variant>

#include "network/transport/PlayerInitialSetting.h"
#include "network/transport/PlayerState.h"
#include "network/transport/TrafficStats.h"
#include "shared/messages/SessionMessages.h"
#include "shared/net/MultiplayerTcpClient.h"

namespace Vantor::Cubora {

// The kinds of envelopes between players.
enum class Peer2PeerMessageKind : uint8_t {
    Event = 0,
    State = 1,            // a player's network id and state
    Settings = 2,         // a player's network id and settings
    SettingsRequest = 3,  // the network id of a player whose settings are missing
    WorldClosed = 4,      // the host ends the visit of all his guests
};

// One connection of a device to a relay, from the first hello to its end. What waits to be sent or to be handled ends
// with it. A thread of its own connects and sends. Any thread may call.
class RelayConnection {
public:
    struct Settings {
        std::string Host;
        int32_t Port = 0;
        int64_t UserId = 0;
        Guid RoomId;
        bool IsServer = false;
        int64_t HostId = 0;  // a guest's, where he knows it from an earlier connection
        std::chrono::milliseconds Pass{20};
        int StateSteps = 5;                          // passes without the state between two with it
        std::chrono::milliseconds Ping{10'000};      // the relay drops who is silent for half a minute
        std::chrono::milliseconds StateWait{1'000};  // of what comes with a state, at most
    };
    // Of the hellos only the host's: he has come into the room, or was there already. To a host his own, where the room
    // is another's; then he isn't let in.
    using Received = std::variant<Peer2PeerMessage, DisconnectMessage, HelloMessage>;

    explicit RelayConnection(Settings settings);
    // Waits for its threads, which Close has ended.
    ~RelayConnection();

    // Goes out with the next pass; nothing does before the relay has let the device in. Throws for more than a message
    // holds.
    void Send(Peer2PeerMessageKind kind, std::vector<uint8_t> payload, Peer2PeerMessage envelope = {});
    // Until LetGo nothing goes out; then all of it does in one pass, the state of the device's player last. So what
    // belongs together isn't torn apart when the program is killed.
    void HoldBack();
    void LetGo();
    // The state of the device's player goes out regularly from now on; his settings, and then all of his state, when
    // somebody asks for them.
    void SetOwned(const Guid& networkId, const PlayerInitialSetting& settings, std::shared_ptr<PlayerState> state);
    void SendSettings(const Guid& networkId);

    // Bytes that the relay hasn't got yet.
    size_t Unsent() const { return _client.Unsent(); }

    // All that came since the last call, in its order; also after the end.
    // What comes with a state waits until that is here, and everything behind it waits too: if the line breaks in
    // between, neither counts.
    std::vector<Received> TakeReceived(const std::function<bool(const Peer2PeerMessage&)>& comesWithState = {});

    // Nothing comes and nothing goes any more. Doesn't wait.
    void Close();
    // The same, for a reason.
    void Fail(const std::string& error);
    // The same, once what waits and the last state have gone out.
    void Leave();
    // The destructor won't wait.
    bool HasEnded() const { return _hasEnded; }

    // How far it has come holds also after the end, while what came until then is still being handled.
    // Somebody answered at the address.
    bool IsOpen() const { return _stage != Stage::Connecting; }
    // The relay has let the device into the room.
    bool IsApproved() const { return _stage == Stage::Approved; }
    bool IsClosed() const { return _isClosed; }
    // Why it closed, when nobody called Close.
    std::string Error() const;

    int64_t UserId() const { return _settings.UserId; }
    bool IsServer() const { return _settings.IsServer; }
    // Who hosts the room; 0 until the relay has told.
    int64_t HostId() const { return _hostId; }
    bool IsHost(int64_t userId) const { return userId != 0 && userId == _hostId; }
    // Whether anything has come from the host since the last call; to himself, anything at all. It begins with his
    // state, which the relay sends back to him too.
    bool TakeHostWasHeard() { return _hostWasHeard.exchange(false); }

private:
    enum class Stage { Connecting, Open, Approved };
    struct Owned {
        Guid NetworkId;
        std::vector<uint8_t> Settings;
        std::shared_ptr<PlayerState> State;  // null until there is a player
        bool SettingsWanted = false;
    };

    void Run();
    void AwaitDelivery();
    void Pass();
    std::vector<std::vector<uint8_t>> TakeDue();
    void AddState(std::vector<std::vector<uint8_t>>& messages);
    void SendNow(const std::vector<std::vector<uint8_t>>& messages);
    void NoteDelivery();
    std::vector<uint8_t> Hello() const;
    std::vector<uint8_t> Wrap(Peer2PeerMessageKind kind, std::vector<uint8_t> payload, Peer2PeerMessage envelope) const;

    void OnMessage(const std::vector<uint8_t>& message);
    void OnHello(const HelloMessage& hello);
    void NoteHost(const Peer2PeerMessage& envelope);
    void Keep(Received message, size_t size);
    size_t CountWhole(const std::function<bool(const Peer2PeerMessage&)>& comesWithState) const;
    void Advance(Stage from, Stage to) { _stage.compare_exchange_strong(from, to); }

    const Settings _settings;
    std::atomic<Stage> _stage = Stage::Connecting;
    std::atomic<bool> _isClosed = false, _isLeaving = false, _hasClosedWorld = false, _hasEnded = false;
    std::atomic<int64_t> _hostId = 0;
    std::atomic<bool> _hostWasHeard = false;
    bool _hostPlays = false;                 // the receiving thread's own
    std::atomic<int> _passesUntilHello = 1;  // 0: none is due

    mutable std::mutex _lock;
    std::condition_variable _changed;
    std::string _error;
    std::vector<std::vector<uint8_t>> _waiting;
    bool _isHeldBack = false;
    int _passesUntilStates = 0;
    Owned _owned;
    std::vector<Received> _received;
    size_t _receivedSize = 0;
    std::chrono::steady_clock::time_point _wholeAt;  // when the first of them last had all that belongs to it

    // The sending thread's own.
    std::chrono::steady_clock::time_point _lastSent;
    int64_t _sent = 0, _delivered = 0;  // bytes

    TrafficStats _stats;
    MultiplayerTcpClient _client;
    std::thread _thread;
};

}  // namespace Vantor::Cubora
