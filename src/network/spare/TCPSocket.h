#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <atomic>
#include <mutex>
#include <optional>
#include <thread>

#include "engine/core/Event.h"
#include "shared/net/Socket.h"

namespace Vantor::Network {

struct ByteStringMessage {
    bool IsBinary = false;
    std::vector<uint8_t> ByteData;  // UTF-8 for a text

    std::string GetStringFromBytes() const { return {ByteData.begin(), ByteData.end()}; }
};

// A connection to the balancer. What it reads is told on a thread of its own; a handler may send and close, but must
// not open it again or destroy it.
class TCPSocket {
public:
    Engine::Event<> OnOpen;  // the server has answered the handshake
    Engine::Event<const ByteStringMessage&> OnMessage;
    Engine::Event<const std::string&> OnError;  // the connection is over

    TCPSocket(std::string host, int port) : _host(std::move(host)), _port(port) {}
    ~TCPSocket();

    // Returns once it is connected, or has failed; ends the connection before.
    void OpenConnection();
    void SendMessage(const ByteStringMessage& message);
    // Without a word.
    void CloseConnection();
    bool IsConnected() const { return _isConnected; }
    // Connected, and the other side hasn't ended it.
    bool IsAlive() const { return _isConnected && _socket.IsAlive(); }

private:
    void ReadMessages();
    std::vector<uint8_t> Receive(size_t count) const;
    void Send(const std::vector<uint8_t>& frame);
    void Fail(const std::string& reason);

    std::string _host;
    int _port;
    Orbweave::Socket _socket;
    std::mutex _sending;
    std::thread _listener;
    std::atomic<bool> _started{false}, _isConnected{false};
};

}  // namespace Vantor::Network
