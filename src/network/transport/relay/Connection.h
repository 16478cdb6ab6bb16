#pragma once

#include <condition_variable>

#include "network/transport/relay/WorldManager.h"
#include "shared/net/MultiplayerSocketStream.h"

namespace Vantor::Cubora::Relay {

// One peer's connection: cuts what arrives into messages and hands them on.
//
// Everybody pays for what the relay does for him, a host less than others: for each byte that comes from him, and for
// each that is sent on because of it. Who spends more than he has is read more slowly, so nobody can flood the relay or
// the other players.
class Connection : public std::enable_shared_from_this<Connection> {
public:
    using Clock = std::chrono::steady_clock;

    Connection(std::shared_ptr<Orbweave::ITcpSessionAsync> session, std::shared_ptr<WorldManager> worlds,
               std::shared_ptr<Orbweave::ITcpLogger> log, bool mayHost);

    void Start();
    // Leaves the room first. Any thread.
    void End();

    bool HasEnded() const;
    bool IsInRoom() const { return _worlds->StandingOf(_player) != WorldManager::Standing::Outside; }
    const std::string& Address() const { return _player.Session->RemoteAddress(); }
    // When bytes last came; in the future while it reads none because they must be paid for first.
    Clock::time_point LastHeard() const;

private:
    void Receive(std::span<const uint8_t> bytes);
    size_t Take(Orbweave::MessageSource message);
    size_t TakeHello(Orbweave::MessageSource message);
    void Pay(size_t cost);

    const std::shared_ptr<WorldManager> _worlds;
    const std::shared_ptr<Orbweave::ITcpLogger> _log;
    Player _player;

    // The receiving thread's.
    Orbweave::MultiplayerSocketStream _stream{false};
    WorldManager::Standing _standing = WorldManager::Standing::Outside;
    Clock::time_point _paidUntil;

    mutable std::mutex _lock;
    std::condition_variable _ended;
    bool _hasEnded = false;
    Clock::time_point _lastHeard = Clock::now();
};

}  // namespace Vantor::Cubora::Relay
