#pragma once

#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>
#include <optional>
#include <stdexcept>
#include <thread>
#include <vector>

#include "shared/net/Socket.h"

namespace Vantor::Orbweave {

// The other side ended the connection.
struct ReadSocketProtocolException : std::runtime_error {
    using std::runtime_error::runtime_error;
};

using SharedBytes = std::shared_ptr<const std::vector<uint8_t>>;

// An open connection: receives on a thread of its own, sends without making the caller wait. Its threads keep it alive
// until they end.
class TcpConnection : public std::enable_shared_from_this<TcpConnection> {
public:
    using Received = std::function<void(std::span<const uint8_t>)>;
    using Failed = std::function<void(const std::exception&)>;

    explicit TcpConnection(Socket socket);
    ~TcpConnection();

    // Hands on what arrives, chunk by chunk as it comes. `failed` is told once why it ended: the receiver threw, the
    // connection broke, or the other side closed it (as `endOfStream`); after Close it isn't called.
    void Receive(size_t bufferSize, std::string endOfStream, Received received, Failed failed);

    // In the order of the calls. When sending fails, or the other side leaves too much unread, the connection breaks;
    // that is reported by the receiving.
    void Send(std::span<const uint8_t> bytes);
    // The same without a copy, for long ones.
    void Send(SharedBytes bytes);

    // Bytes that the other side hasn't got yet.
    size_t Unsent() const;

    bool IsOpen() const;
    // False when it was closed already.
    bool Close();
    // Close, and wait until no callback runs (but for the one that called this).
    void Stop();

private:
    void ReceiveAll(const Socket& socket, size_t bufferSize, const std::string& endOfStream, const Received& received,
                    const Failed& failed);
    [[noreturn]] void ThrowWhyItEnded(const std::string& endOfStream) const;
    void SendBacklog(const Socket& socket);
    void Wait(size_t size);
    void Break(const std::string& reason);

    mutable std::mutex _lock;
    std::shared_ptr<const Socket> _socket;  // null once closed; the last thread that uses it frees it
    std::deque<SharedBytes> _backlog;       // what the system had no room for yet
    std::vector<uint8_t>* _open = nullptr;  // the last of them, while short ones may join it
    size_t _waiting = 0;                    // bytes of it, and of what the sender is at
    std::optional<std::string> _broken;     // why it takes nothing more to send
    std::condition_variable _changed;
    std::thread _receiver;
    std::thread _sender;
};

}  // namespace Vantor::Orbweave
