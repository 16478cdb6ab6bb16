#pragma once

#include <atomic>
#include <span>
#include <string>

#include "shared/net/NetEvent.h"

namespace Vantor::Orbweave {

class TcpConnection;

// Exchanges whole messages with a server. Events come on the thread that connects, closes or receives.
class MultiplayerTcpClient {
public:
    // `fixedSize` takes only small messages, see MultiplayerSocketStream.
    MultiplayerTcpClient(std::string host, int32_t port, bool fixedSize);
    // No event comes afterwards, and none runs on another thread. Connect must have returned.
    ~MultiplayerTcpClient();
    MultiplayerTcpClient(const MultiplayerTcpClient&) = delete;

    NetEvent<> OnOpen;
    NetEvent<const std::string&, const std::string&> OnError;  // the message, and where it arose
    NetEvent<const std::vector<uint8_t>&> OnMessage;
    // More of a message has come that isn't whole yet, with its length.
    NetEvent<size_t> OnPart;
    NetEvent<const std::string&> OnClose;  // the reason, "OK" as a rule

    // A longer message ends the connection. From a handler of OnMessage it holds for the next one.
    void SetLargestMessage(int32_t size) { *_largest = size; }

    // Waits until the connection stands (OnOpen) or fails (OnError). Only after a failure may it be called again.
    void Connect();
    // What is sent before the connection stands goes out then.
    void Send(std::span<const uint8_t> message);
    // In one piece: when the connection breaks then, the other side has got all of them or none, as a rule.
    void SendTogether(std::span<const std::vector<uint8_t>> messages);
    // Bytes that the other side hasn't got yet.
    size_t Unsent() const;
    // After an error too; a client that neither has nor makes a connection does nothing.
    void Close();

private:
    enum class State { Unconnected, Connecting, Connected, Closed };

    bool BeginConnecting();
    bool IsConnecting() const;
    void Open(std::shared_ptr<TcpConnection> connection);
    void SendFrames(std::span<const uint8_t> frames);

    const std::string _host;
    const int32_t _port;
    const std::shared_ptr<std::atomic<int32_t>> _largest;

    mutable std::mutex _lock;
    State _state = State::Unconnected;
    std::shared_ptr<TcpConnection> _connection;
    std::vector<uint8_t> _waiting;  // frames from before the connection
};

}  // namespace Vantor::Orbweave
