/*
 * Connects one player to a relay on localhost and writes down each incoming message as a short
 * line of text. The client's handlers append lines to a shared deque under a lock; the test takes
 * them from the front with HeardUntil or Next, or looks without taking with Hears. The two takers
 * poll through Eventually, so a test needn't know when an answer comes. The constructor connects
 * but sends no greeting; that waits for SayHello.
 */
#pragma once

#include <algorithm>
#include <deque>

#include "shared/Eventually.h"
#include "shared/messages/SessionMessages.h"
#include "shared/net/MultiplayerTcpClient.h"
#include "shared/types/GlobalTargets.h"

// A player at a relay, who notes what he hears as text: "hello 2 guest", "no world", "goodbye 2", "2: words".
class RelayTester {
public:
    enum class Role : uint8_t { Host = 0, Guest = 1 };

    RelayTester(int32_t port, int64_t id, Role role, uint8_t room = 1)
        : Id(id), _hello(HelloOf(id, role, room)), _client("localhost", port, false) {
        // Both handlers are attached before Connect, so that nothing arriving early is missed.
        _client.OnMessage.Add([this](const std::vector<uint8_t>& message) { Note(Describe(message)); });
        // An error becomes a line in the same queue, so a test can wait for "cut" as for a
        // message.
        _client.OnError.Add([this](const std::string&, const std::string&) { Note("cut"); });
        _client.Connect();
    }

    const int64_t Id;

    RelayTester& SayHello() {
        Send(_hello);
        return *this;
    }
    void Say(const std::string& words, Vantor::Orbweave::GlobalTargets targets, int64_t receiver = 0) {
        Send(Envelope(Id, words, static_cast<uint8_t>(targets), receiver));
    }
    template <class M>
    void Send(const M& message) {
        _client.Send(message.Serialize(4));
    }
    void Leave() { _client.Close(); }

    static Vantor::Orbweave::HelloMessage HelloOf(int64_t id, Role role, uint8_t room) {
        Vantor::Orbweave::HelloMessage hello;
        hello.Provider = 1;
        hello.UserId = id;
        hello.WorldId = -1;
        hello.MultiplayerType = Vantor::Orbweave::MultiplayerType::Peer2Peer;
        hello.Peer2PeerClientType = static_cast<uint8_t>(role);
        // Sixteen copies of one byte make the id, so testers with the same room number meet in the
        // same room.
        hello.RoomId = Vantor::Orbweave::Guid(std::vector<uint8_t>(16, room));
        return hello;
    }
    static Vantor::Orbweave::Peer2PeerMessage Envelope(int64_t id, const std::string& words, uint8_t targets,
                                                       int64_t receiver = 0) {
        Vantor::Orbweave::Peer2PeerMessage message;
        message.UserId = id;
        message.Targets = targets;
        message.Receiver = receiver;
        // The words travel as bare bytes, without length or terminator; Describe turns them back
        // the same way.
        message.RawMessage.assign(words.begin(), words.end());
        return message;
    }

    // What he heard since the last call, up to these words; all of it, with a note, when they don't come.
    std::vector<std::string> HeardUntil(const std::string& words) {
        std::vector<std::string> heard;
        // Searching and removing share one lock. A miss removes nothing, so the next try sees the
        // earlier lines too. With a, b, c noted, waiting for b returns a, b and leaves c.
        auto comes = [&] {
            std::lock_guard lock(_lock);
            const auto found = std::ranges::find(_heard, words);
            if (found == _heard.end()) return false;
            heard.assign(_heard.begin(), found + 1);
            _heard.erase(_heard.begin(), found + 1);
            return true;
        };
        if (Eventually(comes)) return heard;
        // The lock is free again here, because the lambda gave it up on returning. The lines and
        // the note stay in the deque for later calls.
        std::lock_guard lock(_lock);
        _heard.push_back("never heard: " + words);
        return {_heard.begin(), _heard.end()};
    }

    // The next thing that he hears.
    std::string Next() {
        std::string line = "nothing";
        Eventually([&] {
            std::lock_guard lock(_lock);
            if (_heard.empty()) return false;
            line = _heard.front();
            _heard.pop_front();
            return true;
        });
        return line;
    }
    // By now.
    bool Hears(const std::string& words) {
        std::lock_guard lock(_lock);
        return std::ranges::count(_heard, words) > 0;
    }

private:
    std::string Describe(const std::vector<uint8_t>& bytes) {
        using namespace Vantor::Orbweave;
        // The second byte tells the kind; at() throws if the message is shorter.
        switch (static_cast<MessageType>(bytes.at(1))) {
            case MessageType::Hello: {
                const auto hello = HelloMessage::Deserialize(bytes);
                if (hello.ResponseCode == 1) return "no world";
                return "hello " + std::to_string(hello.UserId) + (hello.Peer2PeerClientType == 0 ? " host" : " guest");
            }
            case MessageType::Disconnect:
                return "goodbye " + std::to_string(DisconnectMessage::Deserialize(bytes).UserId);
            case MessageType::Peer2Peer: {
                const auto message = Peer2PeerMessage::Deserialize(bytes);
                return std::to_string(message.UserId) + ": " +
                       std::string(message.RawMessage.begin(), message.RawMessage.end());
            }
            default: return "?";
        }
    }
    void Note(std::string line) {
        std::lock_guard lock(_lock);
        _heard.push_back(std::move(line));
    }

    const Vantor::Orbweave::HelloMessage _hello;
    std::mutex _lock;
    std::deque<std::string> _heard;
    // Declared last and so destroyed first, while the lock and the deque that its handlers use
    // still exist.
    Vantor::Orbweave::MultiplayerTcpClient _client;
};
