/*
 * Passes the bytes and errors of one accepted connection on as events and guards its sending side.
 * The socket itself is left to the shared TcpConnection, whose callbacks reach the session through
 * a weak pointer. A receiving error goes to Fail, which logs it, raises OnError and then closes.
 */
#include "shared/net/TcpSessionAsync.h"

#include "shared/net/TcpConnection.h"
#include "shared/util/Errors.h"

namespace Vantor::Orbweave {

// Members are set up in the order of their declaration, so the address is read before the socket
// is moved away.
TcpSessionAsync::TcpSessionAsync(Socket socket, size_t bufferSize, const TcpLoggers& loggers)
    : _bufferSize(bufferSize),
      _remoteAddress(socket.RemoteAddress()),
      _connection(std::make_shared<TcpConnection>(std::move(socket))),
      _loggers(loggers) {}

TcpSessionAsync::~TcpSessionAsync() {
    _connection->Stop();
}

void TcpSessionAsync::StartListening() {
    // The session may be dropped while a chunk is on its way.
    std::weak_ptr<TcpSessionAsync> weak = weak_from_this();
    _connection->Receive(
        _bufferSize, "read 0 bytes",
        [weak](std::span<const uint8_t> bytes) {
            // The lock keeps the session alive until the handlers have returned; if it is gone
            // already, the chunk is dropped.
            if (auto session = weak.lock()) session->OnReceive.Raise(std::vector<uint8_t>(bytes.begin(), bytes.end()));
        },
        [weak](const std::exception& error) {
            if (auto session = weak.lock()) session->Fail(error);
        });
}

void TcpSessionAsync::Fail(const std::exception& error) {
    if (dynamic_cast<const ReadSocketProtocolException*>(&error))
        _loggers.LogError("Read 0 bytes");
    else
        _loggers.LogError(error);
    _loggers.RaiseGuarded(error, OnError);
    Close();
}

void TcpSessionAsync::Close() {
    if (_connection->Close()) OnClose.Raise();
}

void TcpSessionAsync::Send(std::span<const uint8_t> bytes) {
    if (MaySend()) _connection->Send(bytes);
}

void TcpSessionAsync::Send(std::shared_ptr<const std::vector<uint8_t>> bytes) {
    if (MaySend()) _connection->Send(std::move(bytes));
}

size_t TcpSessionAsync::Unsent() const {
    return _connection->Unsent();
}

// Sending on a closed connection drops the bytes and is told through the log and OnError.
bool TcpSessionAsync::MaySend() {
    if (_connection->IsOpen()) return true;
    _loggers.LogError("Can't send message to already closed socket");
    OnError.Raise(InvalidOperationError("can't send message to already closed socket"));
    return false;
}

}  // namespace Vantor::Orbweave
