/*
 * Joins the listener, the connections and the worlds of one relay. It runs from construction to
 * destruction: the constructor makes the first attempt to listen and then starts the watch thread,
 * which repeats failed attempts and clears out connections.
 */
#pragma once

#include <optional>
#include <thread>

#include "network/transport/relay/Connection.h"
#include "network/transport/relay/Host.h"
#include "shared/net/TcpServerAsync.h"

namespace Vantor::Cubora::Relay {

// A running relay: listens, and keeps the connections.
class Server {
public:
    Server(std::shared_ptr<Orbweave::ITcpLogger> log, const Host::Limits& limits, std::string ip, int32_t port);
    ~Server();

    std::string Error() const;
    int32_t Port() const;
    bool IsDeserted() const;
    size_t UnsentTo(int64_t userId) const { return _worlds->UnsentTo(userId); }

private:
    using Clock = Connection::Clock;

    void Bind();
    void BindLater();
    void Accept(const std::shared_ptr<Orbweave::ITcpSessionAsync>& session);
    // Needs `_lock` held and at least one connection; takes the chosen one off the list but leaves
    // ending it to the caller.
    std::shared_ptr<Connection> TakeLeastWelcome();
    void Watch();
    void EndSilent();

    const std::shared_ptr<Orbweave::ITcpLogger> _log;
    const Host::Limits _limits;
    const std::string _ip;
    const std::shared_ptr<WorldManager> _worlds = std::make_shared<WorldManager>();
    std::unique_ptr<Orbweave::TcpServerAsync> _listener;  // the constructor's, then the watch's

    mutable std::mutex _lock;
    std::condition_variable _stopped;
    bool _isStopping = false;
    int32_t _port;
    // Empty once an attempt to listen succeeds.
    std::string _error;
    // Without a value while no new attempt is due.
    std::optional<Clock::time_point> _rebindsAt;
    std::vector<std::shared_ptr<Connection>> _connections;  // the oldest first
    std::thread _watch;
};

}  // namespace Vantor::Cubora::Relay
