#pragma once

#include <span>

#include "shared/net/ITcpLogger.h"
#include "shared/net/NetEvent.h"

namespace Vantor::Orbweave {

class Socket;
class TcpConnection;

// One connection that a server accepted. Whoever gets it subscribes first and then starts listening. It ends
// with its last holder, who doesn't wait for a handler that is running: handlers own what they use.
class ITcpSessionAsync {
public:
    virtual ~ITcpSessionAsync() = default;

    NetEvent<const std::vector<uint8_t>&> OnReceive;  // bytes as they come, whole frames or not
    NetEvent<const std::exception&> OnError;
    NetEvent<> OnClose;

    virtual void StartListening() = 0;
    virtual void Close() = 0;
    // Doesn't wait; the bytes go out in the order of the calls.
    virtual void Send(std::span<const uint8_t> bytes) = 0;
    // The same without a copy, for long ones.
    virtual void Send(std::shared_ptr<const std::vector<uint8_t>> bytes) = 0;
    // Bytes that the other side hasn't got yet.
    virtual size_t Unsent() const = 0;
    virtual const std::string& RemoteAddress() const = 0;
};

class TcpSessionAsync : public ITcpSessionAsync, public std::enable_shared_from_this<TcpSessionAsync> {
public:
    TcpSessionAsync(Socket socket, size_t bufferSize, const TcpLoggers& loggers = {});
    ~TcpSessionAsync() override;

    void RegisterLogger(std::shared_ptr<ITcpLogger> logger) { _loggers.Register(std::move(logger)); }

    void StartListening() override;
    void Close() override;
    void Send(std::span<const uint8_t> bytes) override;
    void Send(std::shared_ptr<const std::vector<uint8_t>> bytes) override;
    size_t Unsent() const override;
    const std::string& RemoteAddress() const override { return _remoteAddress; }

private:
    void Fail(const std::exception& error);
    bool MaySend();

    const size_t _bufferSize;
    const std::string _remoteAddress;
    const std::shared_ptr<TcpConnection> _connection;
    TcpLoggers _loggers;
};

}  // namespace Vantor::Orbweave
