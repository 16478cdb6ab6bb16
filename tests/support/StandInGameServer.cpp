/*
 * Runs minigames and watched worlds over TCP. Other threads only deliver: whole messages go into a
 * Mailbox and new connections into _arrived, both under locks. Step does the rest on its caller's
 * thread: it takes in the new connections, serves their messages, lets the rooms pass the time and
 * at last drops what has ended. A client sends Hello and then an Init message, which puts it into
 * a GameRoom; from then on the room hears its game messages.
 */
#include "support/StandInGameServer.h"

#include <utility>

#include "shared/net/MultiplayerSocketStream.h"
#include "shared/util/EnumNames.h"
#include "shared/util/Errors.h"

namespace Vantor::Cubora {

namespace {

constexpr auto PingInterval = std::chrono::seconds(1);
constexpr int MostUnansweredPings = 30;  // no time: the server itself may have been held up
using Clock = std::chrono::steady_clock;
constexpr size_t HeadSize = 10;  // version, type and time

class Quiet : public ITcpLogger {
    void LogError(const std::string&) override {}  // clients come and go
};

}  // namespace

// What a connection delivers, from its thread to the server's.
struct StandInGameServer::Mailbox {
    std::mutex Lock;
    std::deque<MessageBytes> Messages;
    bool HasEnded = false;
    MultiplayerSocketStream Stream{true};  // the receiving thread's

    // One call may bring several messages or a piece of one, so the stream is kept between calls
    // and the loop runs until no whole message is left.
    void Put(std::span<const uint8_t> bytes) {
        MessageBytes message;
        for (size_t offset = 0; Stream.TryReceive(bytes, offset, message);) {
            std::lock_guard lock(Lock);
            Messages.push_back(std::move(message));
        }
    }
    void End() {
        std::lock_guard lock(Lock);
        HasEnded = true;
    }
};

struct StandInGameServer::Connection {
    std::shared_ptr<ITcpSessionAsync> Session;
    std::shared_ptr<Mailbox> Arrived = std::make_shared<Mailbox>();
    std::optional<HelloMessage> Hello;  // until the rules of a game or of watching have followed it
    std::shared_ptr<GameRoom> Room;
    int64_t UserId = 0;
    // The line keeps to real time, whatever the game's time does.
    Clock::time_point LastPing;
    int UnansweredPings = 0;
    bool IsSilent = false, HasEnded = false;

    void Send(const MessageBytes& message) {
        if (HasEnded || IsSilent) return;
        const MessageBytes frame = MultiplayerSocketStream::PackMessage(message);
        Session->Send(std::span(frame));
    }
};

StandInGameServer::StandInGameServer(int port) : _listener(std::make_unique<TcpServerAsync>(port)) {
    _listener->RegisterLogger(std::make_shared<Quiet>());
    _listener->OnConnect.Add([this](const auto& session) { Accept(session); });
    _listener->StartListening();
}

StandInGameServer::~StandInGameServer() {
    // Has to go first: the loops below read _arrived without the lock that Accept takes.
    _listener.reset();
    for (const auto& connection : _arrived) connection->Session->Close();
    for (const auto& connection : _connections) connection->Session->Close();
}

// On the listener's thread.
void StandInGameServer::Accept(const std::shared_ptr<ITcpSessionAsync>& session) {
    auto connection = std::make_shared<Connection>();
    connection->Session = session;
    // The callbacks hold the mailbox and not the connection: it owns the session, and the two
    // would keep each other alive. They are added before StartListening so that no early bytes are
    // missed.
    session->OnReceive.Add([box = connection->Arrived](const auto& bytes) { box->Put(bytes); });
    session->OnClose.Add([box = connection->Arrived] { box->End(); });
    session->StartListening();
    std::lock_guard lock(_lock);
    _arrived.push_back(std::move(connection));
}

void StandInGameServer::Step(float seconds) {
    _now += seconds;
    if (!_isBusy) {
        std::lock_guard lock(_lock);
        for (auto& connection : std::exchange(_arrived, {})) {
            if (_isClosed) connection->Session->Close();
            _connections.push_back(std::move(connection));
        }
    }
    for (size_t i = 0; i < _connections.size(); i++) Serve(*_connections[i]);
    for (const auto& room : Rooms) room->Pass(_now);
    // Ended connections and empty rooms are removed only here, since the loops above and the calls
    // in them still hold references to them.
    std::erase_if(_connections, [](const auto& connection) { return connection->HasEnded; });
    std::erase_if(Rooms, [](const auto& room) { return room->IsEmpty(); });
}

void StandInGameServer::Serve(Connection& connection) {
    std::deque<MessageBytes> messages;
    bool hasEnded;
    {
        std::lock_guard lock(connection.Arrived->Lock);
        // Takes all messages at once, so the receiving thread doesn't wait while they are handled.
        messages.swap(connection.Arrived->Messages);
        hasEnded = connection.Arrived->HasEnded;
    }
    // The mailbox has been emptied all the same, so what arrived is thrown away; neither missing
    // pings nor a closed line end the connection here.
    if (connection.IsSilent) return;
    for (const MessageBytes& message : messages) {
        // A Disconnect, or the same account on another device, may have ended it; the remaining
        // messages are dropped.
        if (connection.HasEnded) return;
        connection.UnansweredPings = 0;
        try {
            Hear(connection, message);
        } catch (const std::exception& error) {
            // A message may be too short to have a type: a single byte before any greeting is
            // noted as "Nothing from 0" with the error.
            const std::string type = message.size() > 1 ? ToString(MessageType(message[1])) : "Nothing";
            Complaints.push_back(type + " from " + std::to_string(connection.UserId) + ": " + error.what());
        }
    }
    // Comes after the messages, so that the last ones before a close are still heard, and any
    // message has set the pings back to 0.
    if (hasEnded || connection.UnansweredPings > MostUnansweredPings) return End(connection);
    Ping(connection);
}

void StandInGameServer::Ping(Connection& connection) {
    if (connection.UserId == 0 || Clock::now() < connection.LastPing + PingInterval) return;
    // Set to the present and not one interval on: after ten seconds without a Step, one ping goes
    // out and counts once, not ten.
    connection.LastPing = Clock::now();
    connection.UnansweredPings++;
    PingMessage ping;
    ping.UserId = connection.UserId;
    connection.Send(ping.Serialize(GameServerProtocol));
}

void StandInGameServer::Hear(Connection& connection, const MessageBytes& message) {
    if (message.size() < HeadSize) throw FormatError("A message without a head");
    const MessageType type{message[1]};
    if (type == MessageType::Ping) return;
    if (type == MessageType::Disconnect) {
        // He gives up his place himself; with Room cleared, End doesn't report a lost line as
        // well.
        if (connection.Room) connection.Room->Leave(connection.UserId);
        connection.Room = nullptr;
        return End(connection);
    }
    // A repeated Init message is kept from the room, and Enter refuses it because the greeting is
    // used up.
    if (connection.Room && type != MessageType::InitEggWars && type != MessageType::InitSnowballFight &&
        type != MessageType::InitSpectator)
        return connection.Room->Hear(connection.UserId, message);

    switch (type) {
        case MessageType::Hello: connection.Hello = HelloMessage::Deserialize(message); return;
        case MessageType::InitSpectator: return Enter(connection, {});
        case MessageType::InitSnowballFight: {
            const auto map = InitSnowballFightMessage::Deserialize(message);
            return Enter(connection, {{}, map.DropPoints, {}, map.TeamSpawnPoints});
        }
        case MessageType::InitEggWars: {
            const auto map = InitEggWarsMessage::Deserialize(message);
            return Enter(connection, {map.Distributors, {}, map.Eggs, map.TeamSpawnPoints});
        }
        default: throw ArgumentError("It comes before the greeting");
    }
}

void StandInGameServer::Enter(Connection& connection, GameMap map) {
    if (!connection.Hello) throw ArgumentError("He hasn't said who he is");
    const HelloMessage hello = *std::exchange(connection.Hello, std::nullopt);
    // One device an account: the newest stays, and the other is told, so that it doesn't come back at once.
    if (Connection* other = Find(hello.UserId); other && other != &connection) {
        DisconnectMessage replaced;
        replaced.UserId = hello.UserId;
        other->Send(replaced.Serialize(GameServerProtocol));
        // Cleared before End, or the room would be told that it lost a player who is just coming
        // in on another line.
        other->Room = nullptr;
        End(*other);
    }
    std::shared_ptr<GameRoom> room;
    // Picks the first room that takes him, unless a later one has him already: if A and B both
    // take him and he is in B, it is B.
    for (const auto& open : Rooms) {
        const bool wasHere = open->Players().contains(hello.UserId);
        if (open->Takes(hello) && (!room || wasHere)) room = open;
    }
    if (!room) {
        if (hello.MultiplayerType != MultiplayerType::Spectator) {
            // Thrown before CallVisitors, so a map that can't be played sends no visitor away.
            if (map.SpawnPoints.empty()) throw ArgumentError("The map has no places");
            CallVisitors(hello.WorldId);
        }
        room = std::make_shared<GameRoom>(hello.WorldId, hello.MultiplayerType, std::move(map), Rules);
        room->Ended = GameEnded;
        room->Pass(_now);
        Rooms.push_back(room);
    }
    // Whoever goes elsewhere gives up his old place.
    for (const auto& open : Rooms)
        if (open != room) open->Leave(hello.UserId);
    connection.UserId = hello.UserId;
    connection.Room = room;
    // The room keeps the callback and the connection keeps the room, so a shared pointer here
    // would close a ring. Once the connection is gone, lock gives null and the message is left
    // out.
    std::weak_ptr<Connection> line;
    for (const auto& each : _connections)
        if (each.get() == &connection) line = each;
    room->Enter(hello, [line](const MessageBytes& message) {
        if (const auto open = line.lock()) open->Send(message);
    });
}

// To a game that opens where they walk about: they come back by themselves, and watch.
void StandInGameServer::CallVisitors(int64_t worldId) {
    for (const auto& each : _connections)
        if (each->Room && each->Room->WorldId == worldId && each->Room->Type == MultiplayerType::Spectator) End(*each);
}

void StandInGameServer::End(Connection& connection) {
    // Only the first call acts. The connection stays in _connections until Step removes it, which
    // is why Find passes over ended ones.
    if (std::exchange(connection.HasEnded, true)) return;
    connection.Session->Close();
    if (connection.Room) connection.Room->Lose(connection.UserId);
}

StandInGameServer::Connection* StandInGameServer::Find(int64_t user) const {
    for (const auto& connection : _connections)
        if (connection->Room && connection->UserId == user && !connection->HasEnded) return connection.get();
    return nullptr;
}

std::shared_ptr<GameRoom> StandInGameServer::RoomOf(int64_t user) const {
    // Asks the rooms and not the connections: a player whose line is lost is found as long as a
    // room lists him.
    for (const auto& room : Rooms)
        if (room->Players().contains(user)) return room;
    return nullptr;
}

void StandInGameServer::Cut(int64_t user) {
    // The room hears of it through Lose, as when a line breaks, and no Disconnect goes out.
    if (Connection* connection = Find(user)) End(*connection);
}

void StandInGameServer::FallSilent(int64_t user) {
    // Send and Serve both look at this flag; the session itself stays open.
    if (Connection* connection = Find(user)) connection->IsSilent = true;
}

void StandInGameServer::Say(int64_t user, const MessageBytes& message) {
    if (Connection* connection = Find(user)) connection->Send(message);
}

}  // namespace Vantor::Cubora
