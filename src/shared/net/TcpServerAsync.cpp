#include "shared/net/TcpServerAsync.h"

namespace Vantor::Orbweave {

namespace {

constexpr int32_t Backlog = 10000;
constexpr size_t SessionBufferSize = 1024;
constexpr auto PauseAfterFailure = std::chrono::milliseconds(10);  // the system may be out of sockets

}  // namespace

TcpServerAsync::TcpServerAsync(std::string ip, int32_t port) : _ip(std::move(ip)), _port(port) {
    RegisterLogger(std::make_shared<DefaultTcpLogger>());
}

TcpServerAsync::~TcpServerAsync() {
    _running = false;
    _listener.Shutdown();
    if (_acceptor.joinable()) _acceptor.join();
}

void TcpServerAsync::StartListening() {
    try {
        _listener = Socket::Listen(_ip, _port, Backlog);
        _acceptor = std::thread([this] { AcceptAll(); });
    } catch (const std::exception& error) {
        Report("1 TcpServerError ", error);
        Close();
        throw;
    }
}

void TcpServerAsync::AcceptAll() {
    while (_running) {
        try {
            Socket socket = _listener.Accept();
            OnConnect.Raise(std::make_shared<TcpSessionAsync>(std::move(socket), SessionBufferSize, _loggers));
        } catch (const std::exception& error) {
            if (!_running) return;
            Report("2 TcpServerError ", error);
            std::this_thread::sleep_for(PauseAfterFailure);
        }
    }
}

void TcpServerAsync::Report(const char* what, const std::exception& error) {
    _loggers.LogError(what + std::string(error.what()) + " at ");
    try {
        OnError.Raise(error);
    } catch (const std::exception& handlerError) {
        _loggers.LogError(handlerError.what());
    }
}

void TcpServerAsync::Close() {
    if (!_running.exchange(false)) return;
    _listener.Shutdown();
    OnClose.Raise();
}

}  // namespace Vantor::Orbweave
