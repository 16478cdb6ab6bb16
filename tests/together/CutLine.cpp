#include "together/CutLine.h"

#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cstdint>
#include <system_error>
#include <utility>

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

CutLine::CutLine(int relay) : _relay(relay) {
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
    for (int end : _pairs[pair].Ends) {
        setsockopt(end, SOL_SOCKET, SO_LINGER, &Reset, sizeof Reset);
        close(end);
    }
    _pairs.erase(_pairs.begin() + ptrdiff_t(pair));
}

void CutLine::Accept() {
    const int guest = accept4(_listener, nullptr, nullptr, SOCK_CLOEXEC);
    if (guest < 0) return;
    const int relay = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    const sockaddr_in address = Here(_relay);
    _pairs.push_back({guest, relay});
    if (connect(relay, reinterpret_cast<const sockaddr*>(&address), sizeof address) != 0) End(_pairs.size() - 1);
}

// Returns the number of bytes; 0 at the end.
size_t CutLine::Pass(int from, int to, size_t most) {
    static std::array<char, 1 << 16> buffer;
    const ssize_t size = read(from, buffer.data(), std::min(buffer.size(), most));
    for (ssize_t sent = 0; sent < size;) {
        const ssize_t more = send(to, buffer.data() + sent, size_t(size - sent), MSG_NOSIGNAL);
        if (more <= 0) return 0;
        sent += more;
    }
    return size_t(std::max<ssize_t>(size, 0));
}

void CutLine::Run() {
    const auto hasNews = [](int socket) {
        pollfd news{socket, POLLIN, 0};
        return poll(&news, 1, 0) > 0 && (news.revents & (POLLIN | POLLHUP | POLLERR));
    };
    while (!_isStopping) {
        bool isBusy = false;
        if (!_isSilent) {
            std::lock_guard lock(_lock);
            pollfd arrival{_listener, POLLIN, 0};
            if (poll(&arrival, 1, 0) > 0 && arrival.revents == POLLIN) Accept();
            for (size_t i = 0; i < _pairs.size(); i++) {
                const auto [guest, relay] = _pairs[i].Ends;
                for (auto [from, to] : {std::pair(guest, relay), std::pair(relay, guest)}) {
                    const bool isNarrow = from == relay && _width;
                    if (!hasNews(from)) continue;
                    isBusy = !isNarrow;
                    const size_t passed = Pass(from, to, isNarrow ? size_t(_width * Pause / 1000) : SIZE_MAX);
                    if (from == relay) _passed += passed;
                    if (passed > 0) continue;
                    End(i--);
                    break;
                }
            }
        }
        if (!isBusy) std::this_thread::sleep_for(std::chrono::milliseconds(Pause));
    }
}
