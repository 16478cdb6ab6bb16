#pragma once

#include <chrono>
#include <memory>
#include <string>

#include "shared/net/ITcpLogger.h"

namespace Vantor::Cubora::Relay {

class Server;

// Passes on what the players of hosted worlds send each other. The hosting device runs one for its own world; as a
// program of its own it serves many. Needs neither world nor picture.
class Host {
public:
    struct Limits {
        size_t Connections = 500;
        std::chrono::milliseconds Silence{30'000};  // then a connection is dropped
        std::chrono::milliseconds Rebind{30'000};   // from a failure to listen until the next attempt
    };

    // In the game, the log is a `TcpLogger`.
    explicit Host(std::shared_ptr<Orbweave::ITcpLogger> log) : Host(std::move(log), Limits()) {}
    Host(std::shared_ptr<Orbweave::ITcpLogger> log, Limits limits);
    // Stops.
    ~Host();

    // Listens on all addresses of this device, and returns whether it does. If not, `Error` tells why, and it tries
    // again until it is stopped. Worlds are hosted only from the address `ip`; from anywhere when it is empty.
    bool Start(const std::string& ip, int32_t port);
    // Ends all connections. Returns once the port is free.
    void Stop();

    bool IsListening() const;
    // No connection stands.
    bool IsDeserted() const;
    // Why it doesn't listen, in the system's words; else empty.
    std::string Error() const;
    // Which one was taken, when 0 was asked for.
    int32_t Port() const;
    // Bytes on their way to that player.
    size_t UnsentTo(int64_t userId) const;

private:
    const std::shared_ptr<Orbweave::ITcpLogger> _log;
    const Limits _limits;
    std::unique_ptr<Server> _server;
};

}  // namespace Vantor::Cubora::Relay
