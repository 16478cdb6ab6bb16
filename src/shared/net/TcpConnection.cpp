/*
 * Serves one socket with up to two threads: one hands arriving chunks to a callback, the other
 * starts with the first entry in the backlog and writes it out. Both hold the connection and the
 * socket by shared pointers, so Close can't free what they are using. _lock guards the state they
 * share and is released around blocking calls and callbacks. A failed send records its reason and
 * shuts the socket down, which wakes the receiving thread to report it.
 */
#include "shared/net/TcpConnection.h"

namespace Vantor::Orbweave {

namespace {

constexpr size_t LargestBacklog = 128 << 20;
constexpr size_t SentAtOnce = 256 << 10;

void Finish(std::thread& thread) {
    if (!thread.joinable()) return;
    // A callback may call Stop or drop the last pointer to the connection, and a thread can't join
    // itself.
    if (thread.get_id() == std::this_thread::get_id())
        thread.detach();
    else
        thread.join();
}

}  // namespace

TcpConnection::TcpConnection(Socket socket) : _socket(std::make_shared<Socket>(std::move(socket))) {}

TcpConnection::~TcpConnection() {
    Stop();
}

void TcpConnection::Receive(size_t bufferSize, std::string endOfStream, Received received, Failed failed) {
    std::lock_guard lock(_lock);
    // A thread that has ended stays joinable until it is joined, so the receiving starts once at
    // most.
    if (!_socket || _receiver.joinable()) return;
    _receiver =
        std::thread([self = shared_from_this(), socket = _socket, bufferSize, endOfStream = std::move(endOfStream),
                     received = std::move(received), failed = std::move(failed)] {
            self->ReceiveAll(*socket, bufferSize, endOfStream, received, failed);
        });
}

void TcpConnection::ReceiveAll(const Socket& socket, size_t bufferSize, const std::string& endOfStream,
                               const Received& received, const Failed& failed) {
    std::vector<uint8_t> buffer(bufferSize);
    try {
        while (true) {
            size_t count = socket.Receive(buffer);
            // Close also makes Receive return; that end is wanted and isn't reported.
            if (!IsOpen()) return;
            if (count == 0) ThrowWhyItEnded(endOfStream);
            // The next round overwrites the buffer, so the callback has to copy what it keeps.
            received(std::span(buffer).first(count));
            if (!IsOpen()) return;
        }
    } catch (const std::exception& error) {
        try {
            if (IsOpen()) failed(error);
        } catch (const std::exception&) {
            // Nobody is left to tell.
        }
    }
}

void TcpConnection::ThrowWhyItEnded(const std::string& endOfStream) const {
    std::lock_guard lock(_lock);
    // Break shuts the socket down, which looks like an ordinary end here, so the recorded reason
    // goes first.
    if (_broken) throw std::runtime_error(*_broken);
    throw ReadSocketProtocolException(endOfStream);
}

void TcpConnection::Send(std::span<const uint8_t> bytes) {
    std::lock_guard lock(_lock);
    if (!_socket || _broken) return;
    try {
        // Tried only while nothing waits, or the new bytes would overtake the backlog. With room
        // for 60 of 100 bytes, 40 are queued.
        if (_waiting == 0) bytes = bytes.subspan(_socket->TrySend(bytes));
    } catch (const std::exception& error) {
        return Break(error.what());
    }
    if (bytes.empty()) return;
    // Short rests join one piece until it would pass 256 KiB; a longer rest gets its own.
    if (!_open || _open->size() + bytes.size() > SentAtOnce) {
        auto piece = std::make_shared<std::vector<uint8_t>>();
        _open = piece.get();
        _backlog.push_back(std::move(piece));
    }
    _open->insert(_open->end(), bytes.begin(), bytes.end());
    Wait(bytes.size());
}

void TcpConnection::Send(SharedBytes bytes) {
    std::lock_guard lock(_lock);
    if (!_socket || _broken || bytes->empty()) return;
    // Later short ones must go behind these bytes, not into the piece before them.
    _open = nullptr;
    _backlog.push_back(bytes);
    Wait(bytes->size());
}

// Under the lock, for the sender to take what was added to the backlog.
void TcpConnection::Wait(size_t size) {
    _waiting += size;
    if (_waiting > LargestBacklog) return Break("The other side doesn't read");
    if (!_sender.joinable())
        _sender = std::thread([self = shared_from_this(), socket = _socket] { self->SendBacklog(*socket); });
    _changed.notify_one();
}

void TcpConnection::SendBacklog(const Socket& socket) {
    std::unique_lock lock(_lock);
    while (true) {
        // The condition is checked before sleeping, so a notification that came earlier isn't
        // lost.
        _changed.wait(lock, [this] { return !_socket || _broken || !_backlog.empty(); });
        if (!_socket || _broken) return;
        SharedBytes sending = std::move(_backlog.front());
        _backlog.pop_front();
        // The piece just taken was the last and is read without the lock from now on, so nothing
        // may be added to it.
        if (_backlog.empty()) _open = nullptr;
        for (std::span<const uint8_t> rest = *sending; !rest.empty() && _socket && !_broken;) {
            // 600 KiB go out as 256, 256 and 88. Between the steps the count falls and a Close or
            // Break is noticed.
            const auto next = rest.first(std::min(rest.size(), SentAtOnce));
            lock.unlock();
            std::optional<std::string> failure;
            try {
                socket.Send(next);
            } catch (const std::exception& error) {
                failure = error.what();
            }
            lock.lock();
            if (failure) return Break(*failure);
            _waiting -= next.size();
            rest = rest.subspan(next.size());
        }
        lock.unlock();
        sending.reset();  // much memory takes a while
        lock.lock();
    }
}

// Under the lock. The receiving side notices and reports it.
void TcpConnection::Break(const std::string& reason) {
    // The first reason stays, since later failures may merely follow from the shutdown.
    if (!_broken) _broken = reason;
    _backlog.clear();
    _open = nullptr;
    // Shut down but not released: with the pointer gone, IsOpen would be false and the receiver
    // would end without a report.
    if (_socket) _socket->Shutdown();
    _changed.notify_one();
}

size_t TcpConnection::Unsent() const {
    std::lock_guard lock(_lock);
    return _socket ? _waiting + _socket->Unsent() : 0;
}

bool TcpConnection::IsOpen() const {
    std::lock_guard lock(_lock);
    return _socket != nullptr;
}

bool TcpConnection::Close() {
    std::lock_guard lock(_lock);
    if (!_socket) return false;
    // Has to come before the reset: the threads have their own pointers, and only the shutdown
    // wakes one that waits in poll.
    _socket->Shutdown();
    _socket.reset();
    _changed.notify_one();
    return true;
}

void TcpConnection::Stop() {
    Close();
    // Joined without _lock, which both threads need in order to end.
    Finish(_receiver);
    Finish(_sender);
}

}  // namespace Vantor::Orbweave
