/*
 * Accepts sessions, wraps each in a Connection and drops those that have ended, stay silent or are
 * too many. The watch thread wakes regularly to end silent connections and to listen anew when
 * that is due. Failures only set the time for this in `_rebindsAt`. The lock guards the list and
 * the state that callers ask for; it is released before connections are ended, since that may wait
 * for their threads.
 */
#include "network/transport/relay/Server.h"

#include <algorithm>
#include <map>

namespace Vantor::Cubora::Relay {

using namespace Orbweave;

Server::Server(std::shared_ptr<ITcpLogger> log, const Host::Limits& limits, std::string ip, int32_t port)
    : _log(std::move(log)), _limits(limits), _ip(std::move(ip)), _port(port) {
    Bind();
    _watch = std::thread([this] { Watch(); });
}

Server::~Server() {
    {
        std::lock_guard lock(_lock);
        _isStopping = true;
    }
    _stopped.notify_all();
    // The watch may replace the listener, so it has to be finished before the listener is
    // destroyed. That goes before the connections, so that no new one is accepted while they are
    // ended.
    _watch.join();
    _listener.reset();
    for (const auto& connection : _connections) connection->End();
}

void Server::Bind() {
    // Destroyed before its successor is made, since both may want the same port.
    _listener.reset();
    _listener = std::make_unique<TcpServerAsync>(_port);
    _listener->RegisterLogger(_log);
    _listener->OnConnect.Add([this](const std::shared_ptr<ITcpSessionAsync>& session) { Accept(session); });
    // Only notes a time. Binding here would destroy the listener from within its own callback.
    _listener->OnError.Add([this](const std::exception&) { BindLater(); });
    try {
        _listener->StartListening();
        std::lock_guard lock(_lock);
        _error.clear();
        // If 0 was asked for, this is now the port that was taken, and later attempts ask for it
        // again.
        _port = _listener->Port();
    } catch (const std::exception& error) {
        BindLater();
        std::lock_guard lock(_lock);
        _error = error.what();
    }
}

// Unless somebody gets through before. One failure may be reported more than once.
void Server::BindLater() {
    std::lock_guard lock(_lock);
    // The first failure sets the time. With 30 seconds to wait, another failure five seconds later
    // doesn't move it.
    if (!_rebindsAt) _rebindsAt = Clock::now() + _limits.Rebind;
}

void Server::Accept(const std::shared_ptr<ITcpSessionAsync>& session) {
    const bool mayHost = _ip.empty() || session->RemoteAddress() == _ip;
    const auto connection = std::make_shared<Connection>(session, _worlds, _log, mayHost);
    // Before counting, so that dead connections don't cost a live one its place.
    EndSilent();
    std::shared_ptr<Connection> leaving;
    {
        std::lock_guard lock(_lock);
        // Somebody got through, so the listener works and needn't be replaced.
        _rebindsAt.reset();
        _connections.push_back(connection);
        if (_connections.size() > _limits.Connections) leaving = TakeLeastWelcome();
    }
    if (leaving) leaving->End();
    // The newcomer himself may be the one to go; then he is never started.
    if (leaving != connection) connection->Start();
}

// The oldest one that is in no room, of the address that has the most connections.
std::shared_ptr<Connection> Server::TakeLeastWelcome() {
    std::map<std::string, int> count;
    for (const auto& each : _connections) ++count[each->Address()];
    // The first of equals wins, thus the oldest. The newcomer is in no room and counts at least 1,
    // so members of rooms, at 0, are never taken.
    const auto found = std::ranges::max_element(
        _connections, {}, [&](const auto& each) { return each->IsInRoom() ? 0 : count[each->Address()]; });
    const auto connection = *found;
    _connections.erase(found);
    return connection;
}

void Server::Watch() {
    // With both limits at 30 seconds it looks every three, so silence is noticed up to about a
    // tenth late.
    const auto pause = std::min(_limits.Silence, _limits.Rebind) / 10;
    std::unique_lock lock(_lock);
    while (!_stopped.wait_for(lock, pause, [this] { return _isStopping; })) {
        const bool rebinds = _rebindsAt && *_rebindsAt <= Clock::now();
        // Cleared before binding, so that a new failure can set the next time.
        if (rebinds) _rebindsAt.reset();
        lock.unlock();
        if (rebinds) Bind();
        EndSilent();
        lock.lock();
    }
}

// Those that have ended by themselves too. Ending waits for a connection's thread, so it needs no lock.
void Server::EndSilent() {
    std::vector<std::shared_ptr<Connection>> leaving;
    {
        std::lock_guard lock(_lock);
        std::erase_if(_connections, [&](const auto& each) {
            // For a connection that is still paying, `LastHeard` lies in the future and the
            // difference is negative, so waiting doesn't count as silence.
            const bool leaves = each->HasEnded() || Clock::now() - each->LastHeard() > _limits.Silence;
            if (leaves) leaving.push_back(each);
            return leaves;
        });
    }
    for (const auto& each : leaving) each->End();
}

std::string Server::Error() const {
    std::lock_guard lock(_lock);
    return _error;
}

bool Server::IsDeserted() const {
    std::lock_guard lock(_lock);
    return std::ranges::all_of(_connections, [](const auto& each) { return each->HasEnded(); });
}

int32_t Server::Port() const {
    std::lock_guard lock(_lock);
    return _port;
}

}  // namespace Vantor::Cubora::Relay
