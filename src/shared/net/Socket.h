#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <string>

namespace Vantor::Orbweave {

// An IPv4 TCP socket, closed with the object. What fails throws std::system_error with the system's reason.
class Socket {
public:
    // Connects to a host name or address; gives up without a word once `wanted` says no.
    static Socket Connect(const std::string& host, int32_t port, const std::function<bool()>& wanted);
    // Of "localhost" or four numbers; of an empty text, all of the machine's. Others throw FormatError.
    static uint32_t ParseLocalAddress(const std::string& text);
    // Port 0 takes a free one.
    static Socket Listen(uint32_t address, int32_t port, int32_t backlog);

    Socket() = default;
    Socket(Socket&& other) noexcept;
    Socket& operator=(Socket&& other) noexcept;
    ~Socket();

    explicit operator bool() const { return _handle >= 0; }
    int32_t LocalPort() const;
    // Of the other side; empty when it is gone already.
    std::string RemoteAddress() const;

    Socket Accept() const;
    // The other side hasn't ended the connection, as far as one can tell.
    bool IsAlive() const;
    // Waits for bytes and returns their number; 0 when the other side has ended the connection.
    size_t Receive(std::span<uint8_t> buffer) const;
    // Sends what there is room for and returns its size.
    size_t TrySend(std::span<const uint8_t> bytes) const;
    // Waits for all of it.
    void Send(std::span<const uint8_t> bytes) const;
    // How much of it the other side hasn't got yet.
    size_t Unsent() const;

    // Ends the connection, or the listening; calls that wait return. May come from any thread.
    void Shutdown() const;

private:
    explicit Socket(int handle) : _handle(handle) {}

    int _handle = -1;
};

}  // namespace Vantor::Orbweave
