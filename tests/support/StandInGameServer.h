#pragma once
#include "shared/net/TcpServerAsync.h"
#include "support/GameRoom.h"

namespace Vantor::Cubora {

// A small, honest game server: minigames and worlds to watch, as docs/servers.md tells them. Somebody could write a
// real one from it. It needs nothing but the shared library, and runs on the thread that calls Step: in tests inside
// the engine's frames, see GameServerInFrames.
class StandInGameServer {
public:
    // On any free port for 0.
    explicit StandInGameServer(int port = 0);
    ~StandInGameServer();

    int Port() const { return _listener->Port(); }
    // Handles what has arrived, each connection's messages in their order, and lets so much time pass.
    void Step(float seconds);

    GameRules Rules;  // of the rooms that open from now on
    // Hears the results of each game before its players do.
    std::function<void(const EndGameMessage&)> GameEnded;
    // What it couldn't make sense of.
    std::vector<std::string> Complaints;

    std::vector<std::shared_ptr<GameRoom>> Rooms;
    // Where that player is; null when he is nowhere.
    std::shared_ptr<GameRoom> RoomOf(int64_t user) const;

    // --- What may befall a connection
    // Ends it, without a word.
    void Cut(int64_t user);
    // Says nothing more on it, and hears nothing, but keeps it open.
    void FallSilent(int64_t user);
    // Any bytes as one message.
    void Say(int64_t user, const MessageBytes& message);
    // Takes no new connections, or takes them again.
    void SetClosed(bool closed) { _isClosed = closed; }
    // New connections stand, and are answered later.
    void SetBusy(bool busy) { _isBusy = busy; }

private:
    struct Mailbox;
    struct Connection;

    void Accept(const std::shared_ptr<ITcpSessionAsync>& session);
    void Serve(Connection& connection);
    void Hear(Connection& connection, const MessageBytes& message);
    void Enter(Connection& connection, GameMap map);
    void CallVisitors(int64_t worldId);
    void Ping(Connection& connection);
    void End(Connection& connection);
    Connection* Find(int64_t user) const;

    double _now = 0;
    bool _isClosed = false, _isBusy = false;
    std::vector<std::shared_ptr<Connection>> _connections;
    std::mutex _lock;
    std::vector<std::shared_ptr<Connection>> _arrived;  // under the lock
    std::unique_ptr<TcpServerAsync> _listener;          // ends first
};

}  // namespace Vantor::Cubora
