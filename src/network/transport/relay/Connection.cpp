/*
 * Feeds what a session receives through the stream, which yields whole messages, and hands these
 * to the WorldManager. Each batch of bytes ends in `Pay`, which adds up the batch's cost and may
 * hold the calling thread back until enough of it is paid. Hellos also set the standing, which
 * decides both the income and the largest message allowed. `End` may come from elsewhere
 * meanwhile: it wakes a waiting `Pay`, leaves the room and closes the session.
 */
#include "network/transport/relay/Connection.h"

#include "shared/util/Errors.h"

namespace Vantor::Cubora::Relay {

using namespace Orbweave;

namespace {

constexpr int32_t LargestHello = 64 << 10;
constexpr int32_t LargestMessage = MultiplayerSocketStream::LargestMessage;

// What a broken message costs: nobody fills the log with them.
constexpr size_t ErrorCost = 64 << 10;

// Bytes a second, and how much of that may be spent at once.
constexpr double GuestIncome = 4 << 20;
constexpr double HostIncome = 32 << 20;
constexpr std::chrono::seconds Savings{4};

}  // namespace

Connection::Connection(std::shared_ptr<ITcpSessionAsync> session, std::shared_ptr<WorldManager> worlds,
                       std::shared_ptr<ITcpLogger> log, bool mayHost)
    : _worlds(std::move(worlds)), _log(std::move(log)), _player{.Session = std::move(session), .MayHost = mayHost} {
    // Until a hello has led into a room, no message needs to be larger than a hello.
    _stream.SetLargest(LargestHello);
}

void Connection::Start() {
    // The session keeps these handlers and the connection keeps the session, so a shared pointer
    // here would keep both alive for good.
    const auto self = weak_from_this();
    _player.Session->OnReceive.Add([self](const std::vector<uint8_t>& bytes) {
        if (auto connection = self.lock()) connection->Receive(bytes);
    });
    _player.Session->OnError.Add([self](const std::exception&) {
        if (auto connection = self.lock()) connection->End();
    });
    _player.Session->StartListening();
}

void Connection::Receive(std::span<const uint8_t> bytes) {
    size_t cost = bytes.size();
    size_t offset = 0;
    std::vector<uint8_t> message;
    while (_stream.TryReceive(bytes, offset, message)) {
        // Caught for each message, so that one broken message costs its sender something but
        // doesn't stop those behind it in the same bytes.
        try {
            cost += Take(message);
        } catch (const std::exception& error) {
            _log->LogError(std::string("A message of ") + Address() + ": " + error.what());
            cost += ErrorCost;
        }
    }
    Pay(cost);
}

size_t Connection::Take(MessageSource message) {
    // The type is the second byte, so anything shorter can't be told apart.
    if (message.size() < 2) throw FormatError("Too short");
    switch (static_cast<MessageType>(message[1])) {
        case MessageType::Hello: return TakeHello(message);
        case MessageType::Peer2Peer: return _worlds->TellToWorld(_player, Peer2PeerMessage::Deserialize(message));
        case MessageType::Disconnect: _worlds->Leave(_player); return 0;
        default: return 0;
    }
}

size_t Connection::TakeHello(MessageSource message) {
    // The stream's limit has been raised by the time a player in a room says hello again, so the
    // size is checked here too.
    if (message.size() > LargestHello) throw FormatError("A hello of " + std::to_string(message.size()) + " bytes");
    const size_t cost = _worlds->ProcessHello(_player, HelloMessage::Deserialize(message));
    _standing = _worlds->StandingOf(_player);
    if (_standing != WorldManager::Standing::Outside) _stream.SetLargest(LargestMessage);
    return cost;
}

void Connection::Pay(size_t cost) {
    const std::chrono::duration<double> earning(cost /
                                                (_standing == WorldManager::Standing::Host ? HostIncome : GuestIncome));
    const auto now = Clock::now();
    // Debt starts from now at the earliest, so idle time earns no more than `Savings`. A guest's 1
    // MiB adds a quarter of a second.
    _paidUntil = std::max(_paidUntil, now) + std::chrono::duration_cast<Clock::duration>(earning);

    std::unique_lock lock(_lock);
    // Up to four seconds of debt are free of waiting, 16 MiB for a guest. With six seconds of debt
    // this waits two.
    _lastHeard = std::max(now, _paidUntil - Savings);
    if (_lastHeard > now) _ended.wait_until(lock, _lastHeard, [this] { return _hasEnded; });
}

void Connection::End() {
    {
        std::lock_guard lock(_lock);
        _hasEnded = true;
    }
    // Wakes the receiving thread if it is paying, so that ending needn't wait until the debt is
    // settled.
    _ended.notify_all();
    _worlds->Leave(_player);
    _player.Session->Close();
}

bool Connection::HasEnded() const {
    std::lock_guard lock(_lock);
    return _hasEnded;
}

Connection::Clock::time_point Connection::LastHeard() const {
    std::lock_guard lock(_lock);
    return _lastHeard;
}

}  // namespace Vantor::Cubora::Relay
