#include "together/CutLine.h"

#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <system_error>
#include <utility>

#include "support/SharedTime.h"

namespace {

constexpr int Pause = 5;  // milliseconds

sockaddr_in Here(int port) {
    return {
        .sin_family = AF_INET, .sin_port = htons(uint16_t(port)), .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
}

void Check(int result, const char* call) {
    if (result < 0) throw std::system_error(errno, std::generic_category(), call);
}

}  // namespace

CutLine::CutLine(int relay, double delay) : _relay(relay), _delay(delay) {
    Mend();
    _thread = std::thread([this] { Run(); });
}

CutLine::~CutLine() {
    _isStopping = true;
    _thread.join();
    Cut();
}

void CutLine::Cut() {
    std::lock_guard lock(_lock);
    close(std::exchange(_listener, -1));
    while (!_pairs.empty()) End(0);
}

void CutLine::Mend() {
    std::lock_guard lock(_lock);
    _isSilent = false;
    _listener = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    constexpr int Yes = 1;
    Check(setsockopt(_listener, SOL_SOCKET, SO_REUSEADDR, &Yes, sizeof Yes), "setsockopt");
    sockaddr_in address = Here(_port);
    socklen_t size = sizeof address;
    Check(bind(_listener, reinterpret_cast<sockaddr*>(&address), size), "bind");
    Check(getsockname(_listener, reinterpret_cast<sockaddr*>(&address), &size), "getsockname");
    _port = ntohs(address.sin_port);
    Check(listen(_listener, 8), "listen");
}

void CutLine::End(size_t pair) {
    constexpr linger Reset{1, 0};
    for (const Way& way : _pairs[pair].Ways) {
        setsockopt(way.From, SOL_SOCKET, SO_LINGER, &Reset, sizeof Reset);
        close(way.From);
    }
    _pairs.erase(_pairs.begin() + ptrdiff_t(pair));
}

void CutLine::Accept() {
    const int guest = accept4(_listener, nullptr, nullptr, SOCK_CLOEXEC);
    if (guest < 0) return;
    const int relay = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    const sockaddr_in address = Here(_relay);
    _pairs.push_back({{{guest, relay}, {relay, guest}}});
    if (connect(relay, reinterpret_cast<const sockaddr*>(&address), sizeof address) != 0) End(_pairs.size() - 1);
}

// False when there is nothing new.
bool CutLine::Load(Way& way, size_t most) const {
    pollfd news{way.From, POLLIN, 0};
    const bool isOver = !way.Parcels.empty() && way.Parcels.back().Bytes.empty();
    if (isOver || poll(&news, 1, 0) <= 0) return false;
    std::string bytes(std::min<size_t>(most, 1 << 16), 0);
    bytes.resize(size_t(std::max<ssize_t>(read(way.From, bytes.data(), bytes.size()), 0)));
    way.Parcels.push_back({SharedTime::Now() + _delay, std::move(bytes)});
    return true;
}

// Returns the number of bytes; none at the end. Who has closed gets no more, and yet his last words arrive.
std::optional<size_t> CutLine::Deliver(Way& way) {
    size_t delivered = 0;
    for (; !way.Parcels.empty() && way.Parcels.front().Due <= SharedTime::Now(); way.Parcels.pop_front()) {
        const std::string& bytes = way.Parcels.front().Bytes;
        if (bytes.empty()) return std::nullopt;
        ssize_t more = 1;
        for (size_t sent = 0; more > 0 && sent < bytes.size(); sent += size_t(std::max<ssize_t>(more, 0)))
            more = send(way.To, bytes.data() + sent, bytes.size() - sent, MSG_NOSIGNAL);
        delivered += bytes.size();
    }
    return delivered;
}

// False when nothing waits but what takes its time.
bool CutLine::PassAll() {
    std::lock_guard lock(_lock);
    pollfd arrival{_listener, POLLIN, 0};
    if (poll(&arrival, 1, 0) > 0 && arrival.revents == POLLIN) Accept();
    bool isBusy = false;
    for (size_t i = 0; i < _pairs.size(); i++) {
        auto& [up, down] = _pairs[i].Ways;
        isBusy |= Load(up, SIZE_MAX);
        isBusy |= Load(down, _width ? size_t(_width * Pause / 1000) : SIZE_MAX) && !_width;
        const auto sent = Deliver(up), arrived = Deliver(down);
        _passed += arrived.value_or(0);
        if (!sent || !arrived) End(i--);
    }
    return isBusy;
}

void CutLine::Run() {
    while (!_isStopping)
        if (_isSilent || !PassAll()) std::this_thread::sleep_for(std::chrono::milliseconds(Pause));
}
