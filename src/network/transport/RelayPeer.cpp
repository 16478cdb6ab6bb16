#include "network/transport/RelayPeer.h"

#include "engine/core/Engine.h"
#include "frame/DebugVantor.h"
#include "frame/tasks/TaskErrors.h"
#include "network/PlayerCodes.h"
#include "network/transport/KnownValue.h"
#include "network/transport/RelayConnection.h"
#include "network/transport/RelayEvents.h"
#include "network/transport/RelayNetworkObject.h"
#include "network/transport/relay/Host.h"
#include "network/transport/relay/TcpLogger.h"

namespace Vantor::Cubora {

namespace {

constexpr double SecondsBetweenQuestions = 1;
// Longer ones are the device's own pause, not the host's.
constexpr double LongestFrame = 0.3;
// Of a relay whose host has closed his world.
constexpr double SecondsToLeaveIt = 3;
constexpr auto LongestGoodbye = std::chrono::seconds(1);  // as the program ends

// Real time; nobody runs frames any more.
void AwaitAsTheProgramEnds(const std::function<bool()>& reached) {
    const auto end = std::chrono::steady_clock::now() + LongestGoodbye;
    while (!reached() && std::chrono::steady_clock::now() < end)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

// What guests change among themselves never happens in the host's world.
bool HasHostHeard(const RelayMessageEvent& event, int64_t sender, const RelayPeer& peer) {
    return peer.HasToBeServer() || peer.IsHost(sender) ||
           (event.Receiver == 0 && event.Targets != GlobalTargets::AllClients);
}

}  // namespace

Engine::Ref<RelayNetworkObject> RelayNetworkObject::Create(RelayPeer& peer) {
    auto object = Engine::SceneObject::Create("RelayObject")->AddComponent<RelayNetworkObject>();
    object->_peer = &peer;
    return object;
}
void RelayNetworkObject::OnUpdate() {
    if (_peer) _peer->Update();
}
void RelayNetworkObject::OnDestroy() {
    if (_peer) _peer->Shutdown();
}

RelayPeer::RelayPeer() = default;

RelayPeer::~RelayPeer() {
    LeaveFrame();
    AwaitAsTheProgramEnds([this] { return std::ranges::all_of(_ending, &RelayConnection::HasEnded); });
    if (_serverEnds) AwaitAsTheProgramEnds([this] { return _localServer->IsDeserted(); });
}

void RelayPeer::LeaveFrame() {
    if (!_object) return;
    _object->_peer = nullptr;
    Engine::Destroy(&_object->GetObject());
    _object = nullptr;
}

// --- Start and end.

void RelayPeer::StartServer(const std::string& userId, const Guid& roomId, bool remote) {
    Start(userId, roomId, remote, true);
}
void RelayPeer::StartClient(const std::string& userId, const Guid& roomId, bool remote) {
    Start(userId, roomId, remote, false);
}

void RelayPeer::Start(const std::string& userId, const Guid& roomId, bool remote, bool isServer) {
    const int64_t lostHost = _lostHost;
    Shutdown();
    if (!_object) _object = RelayNetworkObject::Create(*this);
    _toldConnected = _hostWasHeard = false;
    _askedAt.clear();

    RelayConnection::Settings settings;
    settings.Host = remote ? _settings.Host : _localHost;
    settings.Port = remote ? _settings.Port : _localPort;
    Helper::CodePlayerId(userId, settings.UserId);
    settings.RoomId = roomId;
    settings.IsServer = isServer;
    settings.HostId = isServer ? 0 : lostHost;
    settings.Pass = std::chrono::milliseconds(_settings.NetworkFps);
    settings.StateSteps = _settings.NetworkFps / std::max(_settings.PlayerStateFps, 1);
    auto connection = std::make_shared<RelayConnection>(settings);
    std::lock_guard lock(_lock);
    _connection = std::move(connection);
}

void RelayPeer::Shutdown() {
    _lostHost = 0;
    std::shared_ptr<RelayConnection> connection;
    {
        std::lock_guard lock(_lock);
        connection.swap(_connection);
    }
    if (!connection) return;
    _last = nullptr;
    connection->Leave();
    _ending.push_back(std::move(connection));
    std::ranges::move(std::exchange(_players, {}), std::back_inserter(_leaving));
}

void RelayPeer::OnLost(const RelayConnection& connection) {
    if (const std::string error = connection.Error(); !error.empty())
        DebugVantor::LogWarning("Error on socket: " + error);
    Shutdown();
    _lostHost = connection.HostId();
    Remove(std::exchange(_leaving, {}));
    if (!connection.IsOpen()) Tell([](GlobalEventListener& listener) { listener.ConnectFailed(); });
    Tell([](GlobalEventListener& listener) { listener.ConnectionLost(); });
}

void RelayPeer::CloseWorld() {
    Peer2PeerMessage envelope;
    envelope.Targets = static_cast<uint8_t>(GlobalTargets::AllClients);
    if (const auto connection = Connection())
        connection->Send(Peer2PeerMessageKind::WorldClosed, {}, std::move(envelope));
}

bool RelayPeer::RestartLocalServer() {
    _serverEnds.reset();
    _localHost = "127.0.0.1";  // until now it may have been a friend's device
    if (_localServer && _localServer->IsListening() && _localServer->Port() == _localPort) return true;
    _localServer = std::make_unique<Relay::Host>(std::make_shared<Relay::TcpLogger>());
    if (!_localServer->Start("127.0.0.1", _localPort)) _localServer.reset();
    return _localServer != nullptr;
}
void RelayPeer::StopLocalServer() {
    if (_localServer) _serverEnds = Engine::Clock::Stopwatch() + SecondsToLeaveIt;
    if (!_object) EndLocalServer();
}
void RelayPeer::EndLocalServer() {
    _localServer.reset();
    _serverEnds.reset();
}

size_t RelayPeer::UnsentTo(int64_t connectionId) const {
    const auto connection = Connection();
    return (connection ? connection->Unsent() : 0) + (_localServer ? _localServer->UnsentTo(connectionId) : 0);
}

// --- Questions.

std::shared_ptr<RelayConnection> RelayPeer::Connection() const {
    std::lock_guard lock(_lock);
    return _connection;
}
bool RelayPeer::IsRunning() const {
    const auto connection = Connection();
    return connection && !connection->IsClosed();
}
bool RelayPeer::IsConnected() const {
    const auto connection = Connection();
    return connection && connection->IsOpen();
}
RelayNetworkAuthority RelayPeer::Authority() const {
    const auto connection = Connection();
    const bool isServer = connection && connection->IsServer();
    if (connection && connection->IsApproved())
        return isServer ? RelayNetworkAuthority::Server : RelayNetworkAuthority::Client;
    return isServer ? RelayNetworkAuthority::PreServer : RelayNetworkAuthority::PreClient;
}
bool RelayPeer::HasToBeServer() const {
    const RelayNetworkAuthority authority = Authority();
    return authority == RelayNetworkAuthority::PreServer || authority == RelayNetworkAuthority::Server;
}
bool RelayPeer::HasToBeClient() const {
    return !HasToBeServer();
}
int64_t RelayPeer::ConnectionId() const {
    const auto connection = Connection();
    return connection && connection->IsApproved() ? connection->UserId() : 0;
}
int64_t RelayPeer::HostId() const {
    const auto connection = Connection();
    return connection ? connection->HostId() : 0;
}

// --- Settings.

void RelayPeer::SetLocalHost(const std::string& host, int32_t port) {
    _localHost = host;
    _localPort = port;
}
void RelayPeer::SetNetworkSettings(const RelayNetworkSettings& settings) {
    _settings = settings;
}
void RelayPeer::RegisterGlobalEventListener(Engine::Ref<GlobalEventListener> listener) {
    _globalListener = std::move(listener);
}

void RelayPeer::Send(const RelayMessageEvent& event) {
    const auto connection = Connection();
    if (!connection) return;
    Peer2PeerMessage envelope;
    envelope.Targets = static_cast<uint8_t>(event.Targets);
    envelope.ReliabilityMode = static_cast<uint8_t>(event.ReliabilityMode);
    envelope.Receiver = event.Receiver;
    connection->Send(Peer2PeerMessageKind::Event, event.Serialize(), std::move(envelope));
}

void RelayPeer::SendTogether(std::function<void()> last) {
    const auto connection = Connection();
    if (!connection) return;
    connection->HoldBack();
    _last = std::move(last);
}
void RelayPeer::LetGo() {
    if (const auto last = std::exchange(_last, nullptr)) {
        LogErrorsOf(last);
        _last = nullptr;  // what that sent goes along
        if (const auto connection = Connection()) connection->LetGo();
    }
}
void RelayPeer::Receive() {
    if (const auto connection = Connection()) HandleReceived(connection);
}

// --- Each frame.

void RelayPeer::Update() {
    Remove(std::exchange(_leaving, {}));
    std::erase_if(_ending, [](const auto& connection) { return connection->HasEnded(); });
    if (_serverEnds && (_localServer->IsDeserted() || Engine::Clock::Stopwatch() > *_serverEnds)) EndLocalServer();
    const auto connection = Connection();
    if (!connection) {
        if (_ending.empty() && !_serverEnds) LeaveFrame();
        return;
    }
    HandleReceived(connection);
    if (Connection() == connection) WatchHost(*connection);
    if (Connection() == connection && connection->IsClosed()) OnLost(*connection);
}

void RelayPeer::HandleReceived(const std::shared_ptr<RelayConnection>& connection) {
    LetGo();
    const auto all = connection->TakeReceived(
        [&](const auto& message) { return connection->IsServer() && ComesWithState(message); });
    if (connection->IsApproved() && !connection->IsClosed() && !std::exchange(_toldConnected, true))
        Tell([&](GlobalEventListener& listener) { listener.Connected(connection->UserId()); });
    for (const auto& received : all) {
        if (Connection() != connection) return;
        try {
            std::visit([this](const auto& message) { Handle(message); }, received);
        } catch (const std::exception&) {
            DebugVantor::LogException();
        }
    }
}

// A guest's event. Nobody waits for the state of who has no entity.
bool RelayPeer::ComesWithState(const Peer2PeerMessage& message) const {
    const bool isEvent = message.Peer2PeerMessageType == static_cast<uint8_t>(Peer2PeerMessageKind::Event);
    if (!isEvent || message.RawMessage.size() < sizeof(int64_t) || message.UserId == ConnectionId()) return false;
    const auto found = _listeners.find(ByteReader(message.RawMessage).Int64());
    return found != _listeners.end() && found->second.ComesWithState &&
           std::ranges::count(_players, message.UserId, &Player::Owner) > 0;
}

void RelayPeer::Handle(const Peer2PeerMessage& message) {
    const auto kind = static_cast<Peer2PeerMessageKind>(message.Peer2PeerMessageType);
    if (kind == Peer2PeerMessageKind::Event) return OnEvent(message);
    if (message.UserId == Connection()->UserId()) return;
    switch (kind) {
        case Peer2PeerMessageKind::State: return OnState(message);
        case Peer2PeerMessageKind::Settings: return OnSettings(message);
        case Peer2PeerMessageKind::SettingsRequest:
            return Connection()->SendSettings(ByteReader(message.RawMessage).Id());
        case Peer2PeerMessageKind::WorldClosed:
            if (IsHost(message.UserId)) Tell([](GlobalEventListener& listener) { listener.WorldClosed(); });
            return;
        default: return;
    }
}

void RelayPeer::Handle(const DisconnectMessage& message) {
    if (message.UserId == Connection()->UserId()) {
        Tell([](GlobalEventListener& listener) { listener.PlaceTaken(); });
        if (const auto connection = Connection()) connection->Close();
        return;
    }
    RemovePlayersOf(message.UserId);
    Tell([&](GlobalEventListener& listener) { listener.PlayerLeft(message.UserId); });
}

void RelayPeer::Handle(const HelloMessage& host) {
    if (Connection()->IsServer()) return Tell([](GlobalEventListener& listener) { listener.RoomTaken(); });
    RemovePlayersOf(host.UserId);
    Tell([](GlobalEventListener& listener) { listener.HostCame(); });
}

bool RelayPeer::IsTaken(int64_t sender, RelaySender from) const {
    if (from == RelaySender::Host) return IsHost(sender);
    return from == RelaySender::Anybody || sender == ConnectionId() || !_globalListener ||
           _globalListener->IsPlayer(sender);
}

void RelayPeer::OnEvent(const Peer2PeerMessage& message) {
    const auto number = ByteReader(message.RawMessage).Int64();
    const auto found = _listeners.find(number);
    const Listener listener = found != _listeners.end() ? found->second : Listener();  // it may be replaced meanwhile
    if (!IsTaken(message.UserId, listener.From)) return;
    if (listener.OnEvent) {
        const auto event = NewRelayEvent(number);
        event->Targets = KnownValue<GlobalTargets>(message.Targets);
        event->ReliabilityMode = KnownValue<ReliabilityModes>(message.ReliabilityMode);
        event->Receiver = message.Receiver;
        if (listener.ComesWithState && !HasHostHeard(*event, message.UserId, *this)) return;
        event->Deserialize(message.UserId, message.RawMessage);
        if (listener.OnEvent(*event)) return;
    }
    DebugVantor::LogError("Can't find listener of event #" + std::to_string(number));
}

void RelayPeer::OnState(const Peer2PeerMessage& message) {
    ByteReader reader(message.RawMessage);
    const Guid networkId = reader.Id();
    if (const Player* player = FindPlayer(networkId)) {
        if (player->Owner == message.UserId) player->Entity->Deserialize(reader);
        return;
    }
    if (!_globalListener || !_globalListener->PlayerTemplate()) return;
    const double now = Engine::Clock::Stopwatch();
    const auto [asked, isNew] = _askedAt.try_emplace(message.UserId, now);
    if (!isNew && now - asked->second < SecondsBetweenQuestions) return;
    asked->second = now;
    Connection()->Send(Peer2PeerMessageKind::SettingsRequest, networkId.ToByteArray());
}

void RelayPeer::OnSettings(const Peer2PeerMessage& message) {
    ByteReader reader(message.RawMessage);
    const Guid networkId = reader.Id();
    const Engine::SceneObject* source = _globalListener ? _globalListener->PlayerTemplate() : nullptr;
    if (!source || FindPlayer(networkId) || !_arrivals.Admits(message.UserId)) return;
    auto settings = PlayerInitialSetting::Deserialize(std::span(message.RawMessage).subspan(sizeof(Guid)));
    settings.PlayerId = Helper::DecodePlayerId(message.UserId);
    settings.IsWorldOwner = IsHost(message.UserId);
    RemovePlayersOf(message.UserId);  // he has come back
    Instantiate(*source, std::move(settings), {}, Engine::Quat::Identity, networkId, false);
    _players.back().Owner = message.UserId;
}

void RelayPeer::WatchHost(RelayConnection& connection) {
    const double now = Engine::Clock::Stopwatch();
    const double seconds = std::min(now - std::exchange(_lastUpdate, now), LongestFrame);
    if (connection.TakeHostWasHeard()) {
        _hostWasHeard = true;
        _silence = 0;
    } else if (_hostWasHeard) {
        _silence += seconds;
        if (_silence > _settings.SilenceTimeout) connection.Fail("Nothing comes any more");
    }
}

void RelayPeer::Tell(const std::function<void(GlobalEventListener&)>& what) {
    if (!_globalListener) return;
    try {
        what(*_globalListener);
    } catch (const std::exception&) {
        DebugVantor::LogException();
    }
}

// --- The players' entities.

Engine::Ref<EntityEventListener> RelayPeer::Instantiate(const Engine::SceneObject& source,
                                                        PlayerInitialSetting settings, Engine::Vector3 position,
                                                        Engine::Quat rotation, const Guid& networkId, bool isOwner) {
    if (FindPlayer(networkId)) return nullptr;
    auto entity = Engine::Instantiate(source, position, rotation)->GetComponent<EntityEventListener>();
    entity->_networkId = networkId;
    entity->_settings = std::move(settings);
    entity->_isOwner = isOwner;
    const auto connection = Connection();
    _players.push_back({connection ? connection->UserId() : 0, entity});
    if (!isOwner) return entity;
    entity->Attach();
    if (connection) connection->SetOwned(networkId, entity->Settings(), entity->_state);
    return entity;
}

void RelayPeer::RemoveOwnPlayer() {
    if (const auto connection = Connection()) connection->SetOwned({}, {}, nullptr);
    RemovePlayers([](const Player& player) { return player.Entity && player.Entity->IsOwner(); });
}

RelayPeer::Player* RelayPeer::FindPlayer(const Guid& networkId) {
    const auto found = std::ranges::find_if(
        _players, [&](const Player& player) { return player.Entity && player.Entity->NetworkId() == networkId; });
    return found != _players.end() ? &*found : nullptr;
}

void RelayPeer::RemovePlayersOf(int64_t owner) {
    RemovePlayers([=](const Player& player) { return player.Owner == owner; });
}

void RelayPeer::RemovePlayers(const std::function<bool(const Player&)>& which) {
    const auto others = std::ranges::stable_partition(_players, std::not_fn(which));
    std::vector<Player> leaving(std::make_move_iterator(others.begin()), std::make_move_iterator(others.end()));
    _players.erase(others.begin(), others.end());
    Remove(std::move(leaving));
}

void RelayPeer::Remove(std::vector<Player> players) {
    for (const Player& player : players) {
        if (!player.Entity) continue;
        try {
            player.Entity->Detach();
        } catch (const std::exception&) {
            DebugVantor::LogException();
        }
        if (player.Entity) Engine::Destroy(&player.Entity->GetObject());
    }
}

}  // namespace Vantor::Cubora
