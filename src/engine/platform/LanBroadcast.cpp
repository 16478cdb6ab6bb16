/*
 * Announces a short text over UDP and listens for such texts, each on a thread of its own. Both
 * starts go through Open, which ends an earlier run and makes a new socket and a pipe. The threads
 * wait in poll with the pipe's reading end among their handles, so that a byte from Stop wakes
 * them at once. What the client hears goes to the main thread, where the event is raised.
 */
#include "engine/platform/LanBroadcast.h"

#include <arpa/inet.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"

namespace Engine {

namespace {

constexpr const char* Everybody = "255.255.255.255";
constexpr const char* ThisDevice = "127.0.0.1";
constexpr const char* ThisDevicesPrograms = "127.255.255.255";
constexpr const char* FarAway = "192.0.2.1";  // belongs to nobody
// Strangers may flood the port.
constexpr int MillisecondsPerText = 10;

sockaddr_in AddressOf(const std::string& host, int port) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(static_cast<uint16_t>(port));
    inet_pton(AF_INET, host.c_str(), &address.sin_addr);
    return address;
}

}  // namespace

bool LanBroadcast::Open() {
    // An object is server or client, not both. A running thread has to be joined before another
    // one is assigned to _thread, or the program would be terminated.
    Stop();
    _socket = socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0);
    int on = 1;
    // The chain ends at the first failure. Stop can clean up after any of them, because handles
    // that were never opened are still -1.
    bool opened = _socket >= 0 && pipe(_wake) == 0 &&
                  setsockopt(_socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on) == 0 &&
                  setsockopt(_socket, SOL_SOCKET, SO_BROADCAST, &on, sizeof on) == 0;
    if (!opened) {
        Log::Error("The local network can't be searched");
        Stop();
    }
    return opened;
}

bool LanBroadcast::StartServer(const std::string& text, float repeatSeconds) {
    if (text.size() > LongestText || !Open()) return false;
    // The thread gets its own copy of the text, and the pause in milliseconds: 5 seconds are 5000.
    _thread = std::thread([this, text, pause = static_cast<int>(repeatSeconds * 1000)] {
        pollfd end{_wake[0], POLLIN, 0};
        // The first round is sent without waiting. The poll is the pause between rounds: 0 means
        // that time is up, anything else ends the thread. The addresses are read again in each
        // round, so a network joined later is served too.
        do {
            for (const std::string& own : OwnAddresses()) Send(text, _group.empty() ? Everybody : _group, own);
            Send(text, _group.empty() ? ThisDevicesPrograms : _group, ThisDevice);
        } while (poll(&end, 1, pause) == 0);
    });
    return true;
}

// The sender's address chooses the network: where there is no way out, the system knows none for everybody.
void LanBroadcast::Send(const std::string& text, const std::string& target, const std::string& own) const {
    sockaddr_in address = AddressOf(target, _port);
    iovec content{const_cast<char*>(text.data()), text.size()};
    alignas(cmsghdr) char control[CMSG_SPACE(sizeof(in_pktinfo))] = {};
    msghdr message{&address, sizeof address, &content, 1, control, sizeof control, 0};
    // The message carries a control part of type IP_PKTINFO, whose ipi_spec_dst sets the source
    // address for this one text. So a single socket serves every network without being bound to
    // one.
    cmsghdr* const sender = CMSG_FIRSTHDR(&message);
    sender->cmsg_level = IPPROTO_IP;
    sender->cmsg_type = IP_PKTINFO;
    sender->cmsg_len = CMSG_LEN(sizeof(in_pktinfo));
    reinterpret_cast<in_pktinfo*>(CMSG_DATA(sender))->ipi_spec_dst = AddressOf(own, 0).sin_addr;
    // A text that can't be sent is dropped; the next round repeats it.
    sendmsg(_socket, &message, MSG_NOSIGNAL);
}

bool LanBroadcast::StartClient() {
    if (!Open()) return false;
    // Bound to every address, because a socket bound to one of the device's own wouldn't get
    // broadcasts. SO_REUSEADDR from Open lets several programs here listen on the same port.
    sockaddr_in any = AddressOf("0.0.0.0", _port);
    if (bind(_socket, reinterpret_cast<sockaddr*>(&any), sizeof any) != 0) {
        Log::Error("The port of the network search is taken");
        Stop();
        return false;
    }
    std::vector<std::string> networks = OwnAddresses();
    networks.push_back(ThisDevice);
    for (const std::string& own : networks) {
        // A membership holds for one network interface, so the group is joined once for each own
        // address and for the loopback.
        const ip_mreq membership{AddressOf(_group, 0).sin_addr, AddressOf(own, 0).sin_addr};
        if (!_group.empty()) setsockopt(_socket, IPPROTO_IP, IP_ADD_MEMBERSHIP, &membership, sizeof membership);
    }
    _thread = std::thread([this] {
        pollfd both[]{{_wake[0], POLLIN, 0}, {_socket, POLLIN, 0}};
        std::string text(LongestText, '\0');
        while (poll(both, 2, -1) >= 0 && !both[0].revents) {
            sockaddr_in sender{};
            socklen_t size = sizeof sender;
            // MSG_DONTWAIT is needed although poll reported data: the system may still throw a
            // damaged packet away, and a blocking call would then keep Stop waiting in join.
            ssize_t length =
                recvfrom(_socket, text.data(), text.size(), MSG_DONTWAIT, reinterpret_cast<sockaddr*>(&sender), &size);
            if (length <= 0) continue;
            char host[INET_ADDRSTRLEN] = {};
            inet_ntop(AF_INET, &sender.sin_addr, host, sizeof host);
            // Weak, so that a late report never meets an ended search.
            RunOnMain([raise = received.Weak(), from = std::string(host),
                       what = text.substr(0, static_cast<size_t>(length))] { raise(from, what); });
            // Waits on the pipe alone, so at most about 100 texts a second reach the main thread
            // while Stop still gets through. The byte is never read and ends the loop at its next
            // poll.
            poll(both, 1, MillisecondsPerText);
        }
    });
    return true;
}

void LanBroadcast::Stop() {
    if (_thread.joinable()) {
        [[maybe_unused]] ssize_t woken = write(_wake[1], "x", 1);
        // Joined before the handles are closed, since the thread uses them until its end.
        _thread.join();
    }
    for (int* handle : {&_socket, &_wake[0], &_wake[1]}) {
        if (*handle >= 0) close(*handle);
        *handle = -1;
    }
}

// Bridges of virtual machines have addresses too, which look like a home's and lead nowhere.
std::string LanBroadcast::OwnAddress() {
    const int probe = socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0);
    sockaddr_in address = AddressOf(FarAway, Port);
    socklen_t size = sizeof address;
    // Connecting a UDP socket makes the system choose a route, and getsockname then reads the own
    // address on that route.
    const bool hasWayOut = connect(probe, reinterpret_cast<sockaddr*>(&address), size) == 0 &&
                           getsockname(probe, reinterpret_cast<sockaddr*>(&address), &size) == 0;  // sends nothing
    close(probe);
    char host[INET_ADDRSTRLEN] = {};
    if (hasWayOut && inet_ntop(AF_INET, &address.sin_addr, host, sizeof host)) return host;
    return HomeAddress(OwnAddresses());
}

std::vector<std::string> LanBroadcast::OwnAddresses() {
    std::vector<std::string> found;
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return found;
    for (ifaddrs* one = all; one; one = one->ifa_next) {
        if (!one->ifa_addr || one->ifa_addr->sa_family != AF_INET) continue;
        // Interfaces without a working link and the loopback are left out.
        if (!(one->ifa_flags & IFF_RUNNING) || (one->ifa_flags & IFF_LOOPBACK)) continue;
        char host[INET_ADDRSTRLEN] = {};
        inet_ntop(AF_INET, &reinterpret_cast<sockaddr_in*>(one->ifa_addr)->sin_addr, host, sizeof host);
        found.push_back(host);
    }
    freeifaddrs(all);
    return found;
}

std::string LanBroadcast::HomeAddress(const std::vector<std::string>& addresses) {
    for (const char* home : {"192.168", "172.16", "10.0", ""})
        for (const std::string& address : addresses)
            if (address.starts_with(home)) return address;
    return ThisDevice;
}

}  // namespace Engine
