/*
 * Opens a listening socket and turns the connections it accepts into sessions for OnConnect.
 * StartListening starts the thread that runs AcceptAll, and the atomic _running tells that thread
 * whether an error is to be reported or means the end. Close stops the accepting, but only the
 * destructor joins the thread.
 */
#include "shared/net/TcpServerAsync.h"

#include "shared/util/Errors.h"

namespace Vantor::Orbweave {

namespace {

constexpr int32_t Backlog = 10000;
constexpr size_t SessionBufferSize = 64 << 10;
constexpr auto PauseAfterFailure = std::chrono::milliseconds(10);  // the system may be out of sockets

}  // namespace

TcpServerAsync::TcpServerAsync(std::string ip, int32_t port) : _ip(std::move(ip)), _port(port) {}

TcpServerAsync::~TcpServerAsync() {
    // Cleared before the shutdown, so that an error which this causes in Accept ends the loop
    // unreported.
    _running = false;
    _listener.Shutdown();
    if (_acceptor.joinable()) _acceptor.join();
}

void TcpServerAsync::StartListening() {
    // Once started, the thread stays joinable even after Close, so the server can't be started a
    // second time.
    if (_acceptor.joinable()) throw InvalidOperationError("The server has listened already");
    const uint32_t address = Socket::ParseLocalAddress(_ip);
    try {
        _listener = Socket::Listen(address, _port, Backlog);
        _acceptor = std::thread([this] { AcceptAll(); });
    } catch (const std::exception& error) {
        Report("1 TcpServerError", error);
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
            Report("2 TcpServerError", error);
            std::this_thread::sleep_for(PauseAfterFailure);
        }
    }
}

void TcpServerAsync::Report(const std::string& what, const std::exception& error) {
    _loggers.LogError(error, what + " ");
    try {
        // Does nothing unless the error carries a nested one, which is then logged as the inner
        // cause.
        std::rethrow_if_nested(error);
    } catch (const std::exception& inner) {
        _loggers.LogError(what + "Inner " + inner.what());
    }
    _loggers.LogError(error);
    _loggers.RaiseGuarded(error, OnError);
}

void TcpServerAsync::Close() {
    // The exchange lets a single caller through, so OnClose is raised once at most.
    if (!_running.exchange(false)) return;
    _listener.Shutdown();
    OnClose.Raise();
}

}  // namespace Vantor::Orbweave
