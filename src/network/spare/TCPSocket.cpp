#include "network/spare/TCPSocket.h"

#include "shared/net/TcpHeader.h"
#include "shared/util/Encryption.h"

namespace Vantor::Network {

using Orbweave::TcpHeader;

TCPSocket::~TCPSocket() {
    CloseConnection();
}

void TCPSocket::OpenConnection() {
    CloseConnection();
    _started = true;
    try {
        _socket = Orbweave::Socket::Connect(_host, _port, [] { return true; });
    } catch (const std::exception& error) {
        return Fail(error.what());
    }
    Send(TcpHeader::Handshake(false));
    _listener = std::thread(&TCPSocket::ReadMessages, this);
}

void TCPSocket::CloseConnection() {
    _started = false;
    if (_socket) _socket.Shutdown();
    if (_listener.joinable() && _listener.get_id() != std::this_thread::get_id()) _listener.join();
    _isConnected = false;
}

void TCPSocket::SendMessage(const ByteStringMessage& message) {
    Send(message.IsBinary ? TcpHeader::WrapMessage(message.ByteData, false, "")
                          : TcpHeader::WrapMessage(message.GetStringFromBytes(), false, ""));
}

void TCPSocket::Send(const std::vector<uint8_t>& frame) {
    try {
        std::lock_guard lock(_sending);
        _socket.Send(frame);
    } catch (const std::exception& error) {
        Fail(error.what());
    }
}

void TCPSocket::Fail(const std::string& reason) {
    _isConnected = false;
    if (_started.exchange(false)) OnError.Raise(reason);
}

std::vector<uint8_t> TCPSocket::Receive(size_t count) const {
    if (count == 0) throw std::runtime_error("4");  // the protocol's word for an empty frame
    std::vector<uint8_t> bytes(count);
    for (std::span<uint8_t> missing = bytes; !missing.empty();) {
        const size_t received = _socket.Receive(missing);
        if (received == 0) throw std::runtime_error("The balancer has ended the connection");
        missing = missing.subspan(received);
    }
    return bytes;
}

// The first message is the connection's salt.
void TCPSocket::ReadMessages() try {
    std::optional<std::string> salt;
    while (_started) {
        const TcpHeader header(Receive(TcpHeader::Size));
        ByteStringMessage message{header.IsBytes, Receive(header.MessageSize)};
        if (header.IsOpenSslEncryption) {
            message.ByteData =
                Orbweave::Encryption::Decrypt(message.ByteData, TcpHeader::PassPhrase + salt.value_or(""));
        }
        if (salt) {
            OnMessage.Raise(message);
        } else {
            salt = message.GetStringFromBytes();
            _isConnected = true;
            OnOpen.Raise();
        }
    }
} catch (const std::exception& error) {
    Fail(error.what());
}

}  // namespace Vantor::Network
