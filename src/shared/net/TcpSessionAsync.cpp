#include "shared/net/TcpSessionAsync.h"

#include "shared/net/TcpConnection.h"
#include "shared/util/Errors.h"

namespace Vantor::Orbweave {

namespace {

const std::string EndOfStream = "read 0 bytes";

}  // namespace

TcpSessionAsync::TcpSessionAsync(Socket socket, size_t bufferSize, const TcpLoggers& loggers)
    : _bufferSize(bufferSize), _connection(std::make_shared<TcpConnection>(std::move(socket))), _loggers(loggers) {}

TcpSessionAsync::~TcpSessionAsync() {
    _connection->Stop();
}

void TcpSessionAsync::StartListening() {
    // The session may be dropped while a chunk is on its way.
    std::weak_ptr<TcpSessionAsync> weak = weak_from_this();
    _connection->Receive(
        _bufferSize, EndOfStream,
        [weak](std::span<const uint8_t> bytes) {
            if (auto session = weak.lock()) session->OnReceive.Raise(std::vector<uint8_t>(bytes.begin(), bytes.end()));
        },
        [weak](const std::exception& error) {
            if (auto session = weak.lock()) session->Fail(error);
        });
}

void TcpSessionAsync::Fail(const std::exception& error) {
    _loggers.LogError(error.what() == EndOfStream ? "Read 0 bytes" : error.what() + std::string(" at "));
    try {
        OnError.Raise(error);
    } catch (const std::exception& handlerError) {
        _loggers.LogError(handlerError.what());
    }
    Close();
}

void TcpSessionAsync::Close() {
    if (_connection->Close()) OnClose.Raise();
}

void TcpSessionAsync::Send(std::span<const uint8_t> bytes) {
    if (_connection->IsOpen()) return _connection->Send(bytes);
    _loggers.LogError("Can't send message to already closed socket");
    OnError.Raise(InvalidOperationError("can't send message to already closed socket"));
}

}  // namespace Vantor::Orbweave
