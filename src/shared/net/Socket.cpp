/*
 * Wraps the system's IPv4 stream sockets: dialing, listening, accepting, reading and writing.
 * Sockets from Connect and Accept are non-blocking, so TrySend can return at once when the system
 * has no room, while Receive and Send answer the same condition by waiting in poll. The helpers at
 * the top repeat interrupted calls and turn error results into exceptions. Each handle belongs to
 * one object, and -1 marks an object without one.
 */
#include "shared/net/Socket.h"

#include <arpa/inet.h>
#include <linux/sockios.h>
#include <netdb.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/ioctl.h>
#include <sys/socket.h>
#include <unistd.h>

#include <future>
#include <optional>
#include <system_error>
#include <thread>

#include "shared/util/Errors.h"

namespace Vantor::Orbweave {

namespace {

constexpr int ConnectCheckMilliseconds = 50;

// Repeats what a signal interrupted.
template <class Call>
auto Uninterrupted(Call call) {
    auto result = call();
    while (result < 0 && errno == EINTR) result = call();
    return result;
}

[[noreturn]] void Fail(int code) {
    throw std::system_error(code, std::generic_category());
}

template <class Result>
Result Checked(Result result) {
    if (result < 0) Fail(errno);
    return result;
}

int NewHandle(int flags = 0) {
    return Checked(::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC | flags, 0));
}

sockaddr_in Address(in_addr host, int32_t port) {
    // Checked before the cast below, which would quietly turn 65616 into port 80.
    if (port < 0 || port > 65535) throw ArgumentError("No port " + std::to_string(port));
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr = host;
    address.sin_port = htons(static_cast<uint16_t>(port));
    return address;
}

in_addr Resolve(const std::string& host) {
    addrinfo hints{};
    hints.ai_family = AF_INET;
    hints.ai_socktype = SOCK_STREAM;
    addrinfo* found = nullptr;
    int error = ::getaddrinfo(host.c_str(), nullptr, &hints, &found);
    // getaddrinfo has error codes of its own, so Fail, which expects errno values, doesn't fit.
    if (error != 0) throw std::runtime_error(host + ": " + ::gai_strerror(error));
    // The cast holds because the hints ask for IPv4 alone; of several addresses the first is used.
    in_addr address = reinterpret_cast<sockaddr_in*>(found->ai_addr)->sin_addr;
    ::freeaddrinfo(found);
    return address;
}

// The system can't be kept from waiting for a name server, so whoever no longer wants the answer leaves it behind.
std::optional<in_addr> ResolveWhile(const std::function<bool()>& wanted, const std::string& host) {
    in_addr address;
    if (::inet_pton(AF_INET, host.c_str(), &address) == 1) return address;
    // The task owns a copy of the host, so its detached thread may outlast this call. Unlike a
    // future from std::async, this one doesn't wait in its destructor. What Resolve throws is kept
    // and thrown again by get.
    std::packaged_task<in_addr()> task([host] { return Resolve(host); });
    std::future<in_addr> answer = task.get_future();
    std::thread(std::move(task)).detach();
    while (answer.wait_for(std::chrono::milliseconds(ConnectCheckMilliseconds)) != std::future_status::ready)
        if (!wanted()) return {};
    return answer.get();
}

// Messages are small and shouldn't wait for more.
void SendAtOnce(int handle) {
    int on = 1;
    ::setsockopt(handle, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
}

}  // namespace

Socket::Socket(Socket&& other) noexcept : _handle(std::exchange(other._handle, -1)) {}

Socket& Socket::operator=(Socket&& other) noexcept {
    // The old handle isn't closed here but together with the other object.
    std::swap(_handle, other._handle);
    return *this;
}

Socket::~Socket() {
    if (_handle >= 0) ::close(_handle);
}

Socket Socket::Connect(const std::string& host, int32_t port, const std::function<bool()>& wanted) {
    const auto found = ResolveWhile(wanted, host);
    if (!found) return {};
    sockaddr_in address = Address(*found, port);
    // Non-blocking from the start, so that connect returns at once and `wanted` can be asked
    // meanwhile.
    Socket socket(NewHandle(SOCK_NONBLOCK));
    if (::connect(socket._handle, reinterpret_cast<sockaddr*>(&address), sizeof address) < 0) {
        if (errno != EINPROGRESS) Fail(errno);
        pollfd ready{socket._handle, POLLOUT, 0};
        // A result of 0 means that 50 ms passed without an outcome. Giving up destroys the socket
        // and with it the attempt.
        while (Checked(Uninterrupted([&] { return ::poll(&ready, 1, ConnectCheckMilliseconds); })) == 0)
            if (!wanted()) return {};
        int error = 0;
        socklen_t size = sizeof error;
        // Being writable only says that the attempt is over; SO_ERROR tells how, with 0 for
        // success.
        Checked(::getsockopt(socket._handle, SOL_SOCKET, SO_ERROR, &error, &size));
        if (error != 0) Fail(error);
    }
    SendAtOnce(socket._handle);
    return socket;
}

uint32_t Socket::ParseLocalAddress(const std::string& text) {
    // The results are in network byte order, as Listen puts them into the address unchanged.
    if (text.empty()) return htonl(INADDR_ANY);
    if (text == "localhost") return htonl(INADDR_LOOPBACK);
    in_addr host;
    if (::inet_pton(AF_INET, text.c_str(), &host) != 1) throw FormatError("No address: " + text);
    return host.s_addr;
}

Socket Socket::Listen(uint32_t address, int32_t port, int32_t backlog) {
    sockaddr_in local = Address({address}, port);
    Socket socket(NewHandle());
    int on = 1;
    // Lets a restarted server bind its port while old connections still linger in TIME_WAIT.
    Checked(::setsockopt(socket._handle, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on));
    Checked(::bind(socket._handle, reinterpret_cast<sockaddr*>(&local), sizeof local));
    Checked(::listen(socket._handle, backlog));
    return socket;
}

int32_t Socket::LocalPort() const {
    sockaddr_in address{};
    socklen_t size = sizeof address;
    Checked(::getsockname(_handle, reinterpret_cast<sockaddr*>(&address), &size));
    return ntohs(address.sin_port);
}

std::string Socket::RemoteAddress() const {
    sockaddr_in address{};
    socklen_t size = sizeof address;
    if (::getpeername(_handle, reinterpret_cast<sockaddr*>(&address), &size) < 0) return "";
    char text[INET_ADDRSTRLEN];
    return ::inet_ntop(AF_INET, &address.sin_addr, text, sizeof text);
}

Socket Socket::Accept() const {
    // The listening socket is a blocking one, so this waits for a connection. accept4 doesn't
    // inherit its flags, hence they are given for the new socket.
    Socket accepted(
        Checked(Uninterrupted([&] { return ::accept4(_handle, nullptr, nullptr, SOCK_CLOEXEC | SOCK_NONBLOCK); })));
    SendAtOnce(accepted._handle);
    return accepted;
}

bool Socket::IsAlive() const {
    if (_handle < 0) return false;
    uint8_t next;
    // Looks at the next byte without taking it: a byte, or none yet, counts as alive, and 0 is the
    // end. Unread bytes hide an end that came after them.
    const ssize_t count = ::recv(_handle, &next, 1, MSG_PEEK | MSG_DONTWAIT);
    return count > 0 || (count < 0 && (errno == EAGAIN || errno == EWOULDBLOCK));
}

size_t Socket::Receive(std::span<uint8_t> buffer) const {
    while (true) {
        ssize_t count = Uninterrupted([&] { return ::recv(_handle, buffer.data(), buffer.size(), 0); });
        // The buffer must not be empty, or the 0 it gives would look like the end of the
        // connection.
        if (count >= 0) return static_cast<size_t>(count);
        if (errno != EAGAIN && errno != EWOULDBLOCK) Fail(errno);
        // Waits without a time limit; Shutdown from another thread ends it, and the next recv then
        // returns.
        pollfd ready{_handle, POLLIN, 0};
        Checked(Uninterrupted([&] { return ::poll(&ready, 1, -1); }));
    }
}

size_t Socket::TrySend(std::span<const uint8_t> bytes) const {
    // Without MSG_NOSIGNAL, writing to a broken connection would raise SIGPIPE, which by default
    // ends the process; so it is an ordinary error.
    ssize_t count = Uninterrupted([&] { return ::send(_handle, bytes.data(), bytes.size(), MSG_NOSIGNAL); });
    if (count >= 0) return static_cast<size_t>(count);
    if (errno != EAGAIN && errno != EWOULDBLOCK) Fail(errno);
    return 0;
}

void Socket::Send(std::span<const uint8_t> bytes) const {
    while (true) {
        // With 100 bytes and room for 60, the first round leaves 40 and waits for room.
        bytes = bytes.subspan(TrySend(bytes));
        if (bytes.empty()) return;
        pollfd ready{_handle, POLLOUT, 0};
        Checked(Uninterrupted([&] { return ::poll(&ready, 1, -1); }));
    }
}

size_t Socket::Unsent() const {
    int bytes = 0;
    // Counts what the other side's system hasn't acknowledged; that its program has read the rest
    // isn't certain.
    return ::ioctl(_handle, SIOCOUTQ, &bytes) == 0 ? size_t(bytes) : 0;
}

void Socket::Shutdown() const {
    // The handle stays open: if it were closed while another thread uses it, the system could give
    // its number to a new socket.
    if (_handle >= 0) ::shutdown(_handle, SHUT_RDWR);
}

}  // namespace Vantor::Orbweave
