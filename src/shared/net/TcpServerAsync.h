#pragma once

#include <atomic>
#include <thread>

#include "shared/net/Socket.h"
#include "shared/net/TcpSessionAsync.h"

namespace Vantor::Orbweave {

class ITcpServerAsync {
public:
    virtual ~ITcpServerAsync() = default;

    NetEvent<const std::shared_ptr<ITcpSessionAsync>&> OnConnect;  // on the accepting thread
    NetEvent<const std::exception&> OnError;
    NetEvent<> OnClose;

    virtual void StartListening() = 0;
    virtual void Close() = 0;
    virtual void RegisterLogger(std::shared_ptr<ITcpLogger> logger) = 0;
};

// Accepts connections on a thread of its own. One that fails costs only that one.
class TcpServerAsync : public ITcpServerAsync {
public:
    explicit TcpServerAsync(int32_t port) : TcpServerAsync("", port) {}
    // "localhost", an address, or nothing for all of the machine's.
    TcpServerAsync(std::string ip, int32_t port);
    // Waits for the accepting thread, so no handler may drop the server.
    ~TcpServerAsync() override;

    // Returns once connections are accepted; throws what prevented it, after reporting it.
    void StartListening() override;
    void Close() override;
    void RegisterLogger(std::shared_ptr<ITcpLogger> logger) override { _loggers.Register(std::move(logger)); }

    // Which one was taken, when 0 was asked for.
    int32_t Port() const { return _listener.LocalPort(); }

private:
    void AcceptAll();
    void Report(const std::string& what, const std::exception& error);

    const std::string _ip;
    const int32_t _port;
    std::atomic<bool> _running{true};
    Socket _listener;
    std::thread _acceptor;
    TcpLoggers _loggers;
};

}  // namespace Vantor::Orbweave
