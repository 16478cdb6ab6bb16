#include "network/transport/RelayConnection.h"

#include <pthread.h>

#include <unordered_set>

#include "frame/DebugVantor.h"
#include "frame/records/FixedConstants.h"
#include "shared/net/MultiplayerSocketStream.h"
#include "shared/util/Errors.h"

namespace Vantor::Cubora {

namespace {

constexpr int PassesBetweenHellos = 20;
constexpr auto LongestFarewell = std::chrono::seconds(10);
constexpr int32_t LargestMessageOfStrangers = 64 << 10;
constexpr int64_t MuchUnsent = 16 << 10;
// When so much waits for the main thread, the others must wait too.
constexpr size_t MostReceived = 2 * size_t{MultiplayerSocketStream::LargestMessage};

std::vector<uint8_t> WithId(const Guid& networkId, const std::vector<uint8_t>& rest) {
    std::vector<uint8_t> payload = networkId.ToByteArray();
    payload.insert(payload.end(), rest.begin(), rest.end());
    return payload;
}

}  // namespace

RelayConnection::RelayConnection(Settings settings)
    : _settings(std::move(settings)), _client(_settings.Host, _settings.Port, false) {
    _hostId = _settings.HostId;
    _client.SetLargestMessage(LargestMessageOfStrangers);
    _client.OnOpen.Add([this] { Advance(Stage::Connecting, Stage::Open); });
    _client.OnError.Add([this](const std::string& error, const std::string& place) { Fail(error + " at " + place); });
    _client.OnMessage.Add([this](const std::vector<uint8_t>& message) { OnMessage(message); });
    // Only hosts say so much at once, and on a slow line nothing else gets through meanwhile.
    _client.OnPart.Add([this](size_t length) {
        if (_hostPlays && length > MultiplayerSocketStream::LargestFixedMessage) _hostWasHeard = true;
    });
    _thread = std::thread([this] { Run(); });
}

RelayConnection::~RelayConnection() {
    Close();
    _thread.join();
}

void RelayConnection::Close() {
    {
        std::lock_guard lock(_lock);
        _isClosed = true;
        _waiting = {};
        _owned = {};
    }
    _changed.notify_all();
    _client.Close();
}

void RelayConnection::Leave() {
    if (!IsApproved()) return Close();
    {
        std::lock_guard lock(_lock);
        _isLeaving = true;
    }
    _changed.notify_all();
}

void RelayConnection::Fail(const std::string& error) {
    {
        std::lock_guard lock(_lock);
        if (IsClosed()) return;
        _error = error;
    }
    Close();
}

std::string RelayConnection::Error() const {
    std::lock_guard lock(_lock);
    return _error;
}

// --- The sending thread.

void RelayConnection::Run() {
    try {
        _client.Connect();
        pthread_setname_np(pthread_self(), "PusherLoop");  // not before: the receiving thread would take it over
        for (bool isLast = false; !IsClosed() && !isLast;) {
            isLast = _isLeaving;
            if (isLast) LetGo();
            Pass();
            std::unique_lock lock(_lock);
            _changed.wait_for(lock, _settings.Pass, [&] { return IsClosed() || (_isLeaving && !isLast); });
        }
        AwaitDelivery();
        Close();
    } catch (const std::exception& error) {
        Fail(error.what());
    }
    _client.Close();  // when it was called before Connect, it did nothing
    _hasEnded = true;
}

// That the world is closed stands behind all that a slow line hasn't taken yet. Whatever else is late counts as lost.
void RelayConnection::AwaitDelivery() {
    if (!_hasClosedWorld) return;
    const auto end = std::chrono::steady_clock::now() + LongestFarewell;
    while (!IsClosed() && Unsent() > 0 && std::chrono::steady_clock::now() < end) {
        std::unique_lock lock(_lock);
        _changed.wait_for(lock, _settings.Pass, [this] { return IsClosed(); });
    }
}

void RelayConnection::Pass() {
    if (_passesUntilHello > 0 && --_passesUntilHello == 0) SendNow({Hello()});
    if (IsApproved()) SendNow(TakeDue());
    NoteDelivery();
    if (std::chrono::steady_clock::now() - _lastSent < _settings.Ping) return;
    PingMessage ping;
    ping.UserId = _settings.UserId;
    SendNow({ping.Serialize(MessageVersion)});
}

std::vector<std::vector<uint8_t>> RelayConnection::TakeDue() {
    std::lock_guard lock(_lock);
    if (_isHeldBack) return {};
    std::vector<std::vector<uint8_t>> messages = std::exchange(_waiting, {});
    if (_passesUntilStates == 0) AddState(messages);
    _passesUntilStates = _passesUntilStates > 0 ? _passesUntilStates - 1 : _settings.StateSteps;
    return messages;
}

void RelayConnection::AddState(std::vector<std::vector<uint8_t>>& messages) {
    if (!_owned.State) return;
    if (std::exchange(_owned.SettingsWanted, false)) {
        messages.push_back(Wrap(Peer2PeerMessageKind::Settings, WithId(_owned.NetworkId, _owned.Settings), {}));
        _owned.State->MarkDataAsDirty();
    }
    UdpPacket state;
    _owned.State->Write(state);
    messages.push_back(Wrap(Peer2PeerMessageKind::State, WithId(_owned.NetworkId, state.Written()), {}));
}

void RelayConnection::SendNow(const std::vector<std::vector<uint8_t>>& messages) {
    if (messages.empty()) return;
    _client.SendTogether(messages);
    for (const auto& message : messages) {
        _sent += std::ssize(message);
        _stats.UpdateStats(0, message.size());
    }
    _lastSent = std::chrono::steady_clock::now();
}

// On a slow line a host hears himself late, behind the land that he sends. It is sound while that moves on.
void RelayConnection::NoteDelivery() {
    const auto unsent = int64_t(Unsent());
    const int64_t before = std::exchange(_delivered, _sent - unsent);
    if (_settings.IsServer && unsent > MuchUnsent && _delivered > before) _hostWasHeard = true;
}

std::vector<uint8_t> RelayConnection::Hello() const {
    HelloMessage hello;
    hello.Provider = static_cast<uint8_t>(Constants::PROVIDER);
    hello.CloneId = static_cast<uint32_t>(Constants::CLONE);
    hello.UserId = _settings.UserId;
    hello.WorldId = -1;
    hello.RoomId = _settings.RoomId;
    hello.MultiplayerType = MultiplayerType::Peer2Peer;
    hello.Peer2PeerClientType = _settings.IsServer ? 0 : 1;
    return hello.Serialize(MessageVersion);
}

// --- Other threads.

std::vector<uint8_t> RelayConnection::Wrap(Peer2PeerMessageKind kind, std::vector<uint8_t> payload,
                                           Peer2PeerMessage envelope) const {
    envelope.UserId = _settings.UserId;
    envelope.Peer2PeerMessageType = static_cast<uint8_t>(kind);
    envelope.RawMessage = std::move(payload);
    return envelope.Serialize(MessageVersion);
}

void RelayConnection::Send(Peer2PeerMessageKind kind, std::vector<uint8_t> payload, Peer2PeerMessage envelope) {
    if (!IsApproved()) return;
    std::vector<uint8_t> message = Wrap(kind, std::move(payload), std::move(envelope));
    if (message.size() > MultiplayerSocketStream::LargestMessage) throw ArgumentError("More than a message holds");
    std::lock_guard lock(_lock);
    if (IsClosed()) return;
    _waiting.push_back(std::move(message));
    _hasClosedWorld = _hasClosedWorld || kind == Peer2PeerMessageKind::WorldClosed;
}

void RelayConnection::HoldBack() {
    std::lock_guard lock(_lock);
    _isHeldBack = true;
}

void RelayConnection::LetGo() {
    std::lock_guard lock(_lock);
    _isHeldBack = false;
    _passesUntilStates = 0;
}

void RelayConnection::SetOwned(const Guid& networkId, const PlayerInitialSetting& settings,
                               std::shared_ptr<PlayerState> state) {
    std::lock_guard lock(_lock);
    if (!IsClosed()) _owned = {networkId, settings.Serialize(), std::move(state)};
}

void RelayConnection::SendSettings(const Guid& networkId) {
    std::lock_guard lock(_lock);
    if (_owned.NetworkId == networkId) _owned.SettingsWanted = true;
}

std::vector<RelayConnection::Received> RelayConnection::TakeReceived(
    const std::function<bool(const Peer2PeerMessage&)>& comesWithState) {
    std::vector<Received> received;
    {
        std::lock_guard lock(_lock);
        const auto now = std::chrono::steady_clock::now();
        size_t whole = comesWithState ? CountWhole(comesWithState) : _received.size();
        if (whole > 0 || _received.empty()) _wholeAt = now;
        if (now - _wholeAt > _settings.StateWait) whole = _received.size();
        const auto rest = _received.begin() + ptrdiff_t(whole);
        received.assign(std::move_iterator(_received.begin()), std::move_iterator(rest));
        _received.erase(_received.begin(), rest);
        _receivedSize = 0;
    }
    _changed.notify_all();
    return received;
}

// Who has left sends none.
size_t RelayConnection::CountWhole(const std::function<bool(const Peer2PeerMessage&)>& comesWithState) const {
    std::unordered_set<int64_t> told;
    size_t whole = _received.size();
    for (size_t i = _received.size(); i-- > 0;) {
        if (const auto* left = std::get_if<DisconnectMessage>(&_received[i])) told.insert(left->UserId);
        const auto* message = std::get_if<Peer2PeerMessage>(&_received[i]);
        if (!message) continue;
        if (message->Peer2PeerMessageType == static_cast<uint8_t>(Peer2PeerMessageKind::State))
            told.insert(message->UserId);
        else if (!told.contains(message->UserId) && comesWithState(*message))
            whole = i;
    }
    return whole;
}

// --- The receiving thread.

void RelayConnection::OnMessage(const std::vector<uint8_t>& message) {
    _stats.UpdateStats(message.size(), 0);
    try {
        switch (static_cast<MessageType>(message.at(1))) {
            case MessageType::Hello: return OnHello(HelloMessage::Deserialize(message));
            case MessageType::Disconnect: return Keep(DisconnectMessage::Deserialize(message), message.size());
            case MessageType::Peer2Peer: {
                auto envelope = Peer2PeerMessage::Deserialize(message);
                NoteHost(envelope);
                return Keep(std::move(envelope), message.size());
            }
            default: return;
        }
    } catch (const std::exception&) {
        DebugVantor::LogException();
    }
}

void RelayConnection::OnHello(const HelloMessage& hello) {
    if (hello.RoomId != _settings.RoomId) return;
    if (hello.ResponseCode == 0 && hello.Peer2PeerClientType == 0 && _hostId == 0) _hostId = hello.UserId;
    if (hello.UserId != _settings.UserId) {
        if (hello.Peer2PeerClientType == 0 && IsHost(hello.UserId)) Keep(hello, sizeof hello);
        return;
    }
    if (hello.ResponseCode == 0 && _settings.IsServer && hello.Peer2PeerClientType != 0) {
        Keep(hello, sizeof hello);
    } else if (hello.ResponseCode == 0) {
        _client.SetLargestMessage(MultiplayerSocketStream::LargestMessage);
        Advance(Stage::Open, Stage::Approved);
    } else if (hello.ResponseCode == 1 && hello.Peer2PeerClientType == 1) {
        _passesUntilHello = PassesBetweenHellos;  // the world isn't open yet
    }
}

// On a slow line his states wait behind the land that he sends, which is a sign of life as well.
void RelayConnection::NoteHost(const Peer2PeerMessage& envelope) {
    if (!IsHost(envelope.UserId) && !_settings.IsServer) return;
    _hostPlays |= envelope.Peer2PeerMessageType == static_cast<uint8_t>(Peer2PeerMessageKind::State);
    if (_hostPlays) _hostWasHeard = true;
}

void RelayConnection::Keep(Received message, size_t size) {
    std::unique_lock lock(_lock);
    _changed.wait(lock, [this] { return IsClosed() || _receivedSize < MostReceived; });
    if (IsClosed()) return;
    _received.push_back(std::move(message));
    _receivedSize += size;
}

}  // namespace Vantor::Cubora
