/*
 * Runs a MultiplayerClient against a real TCP server on localhost and compares what arrives at the
 * other end. The server cuts the received bytes into messages and notes them under a lock; the
 * fixture turns the notes into a short string, so that one comparison covers order, repetition and
 * loss. The client's events only raise counters. Network work goes on beside the test, so results
 * are awaited with Eventually.
 */
#include "network/minigames/MultiplayerClient.h"

#include "shared/Eventually.h"
#include "shared/messages/SessionMessages.h"
#include "shared/net/MultiplayerSocketStream.h"
#include "shared/net/TcpServerAsync.h"
#include "support/EngineTest.h"

namespace Vantor::Cubora {

// What a server hears, in the order of the bytes.
struct ListeningServer {
    ListeningServer() {
        _listener.OnConnect.Add([this](const std::shared_ptr<ITcpSessionAsync>& session) {
            // Each session gets a stream of its own, because a chunk of bytes may hold several
            // messages or only part of one, and the remains of two sessions must not mix.
            auto stream = std::make_shared<MultiplayerSocketStream>(false);
            // Holds the notes and the stream by shared pointer and not through this, so bytes that
            // come late still find both alive.
            session->OnReceive.Add([notes = _notes, stream](const std::vector<uint8_t>& bytes) {
                size_t offset = 0;
                std::lock_guard lock(notes->Lock);
                for (MessageBytes message; stream->TryReceive(bytes, offset, message);)
                    notes->Messages.push_back(message);
            });
            // Begins only when the handler is in place, or the first bytes could go unheard. The
            // lock is taken afterwards, since the handler needs the same mutex, which isn't
            // recursive.
            session->StartListening();
            std::lock_guard lock(_notes->Lock);
            _sessions.push_back(session);
        });
        _listener.StartListening();
    }

    int Port() const { return _listener.Port(); }
    size_t Lines() const {
        std::lock_guard lock(_notes->Lock);
        return _sessions.size();
    }
    std::vector<MessageBytes> Messages() const {
        std::lock_guard lock(_notes->Lock);
        return _notes->Messages;
    }
    // Speaks to the session that connected last, so a test must first know that there is one;
    // back() on an empty vector is undefined.
    void Say(const MessageBytes& message) const {
        std::lock_guard lock(_notes->Lock);
        _sessions.back()->Send(MultiplayerSocketStream::PackMessage(message));
    }
    void HangUp() const {
        std::lock_guard lock(_notes->Lock);
        _sessions.back()->Close();
    }

private:
    struct Notes {
        std::mutex Lock;
        std::vector<MessageBytes> Messages;
    };
    const std::shared_ptr<Notes> _notes = std::make_shared<Notes>();
    std::vector<std::shared_ptr<ITcpSessionAsync>> _sessions;  // under the same lock
    // Port 0 lets the system pick a free one. Declared last, the listener is destroyed first,
    // while the sessions that its handler writes to still exist.
    TcpServerAsync _listener{"localhost", 0};
};

struct GameServerLine : EngineTest {
    static constexpr int Interval = 20;

    GameServerLine() {
        Client.ReconnectStarted.Add([this] { Reconnects++; });
        Client.ErrorOccurred.Add([this] { Errors++; });
        Client.MessageReceived.Add([this](const auto&) { Received++; });
    }

    void Open() {
        Client.Init("localhost", Server.Port(), Interval);
        Client.Start();
    }
    static MessageBytes Word(const std::string& text) {
        ChatMessage message;
        message.Message = text;
        return message.Serialize(MessageVersion);
    }
    // What was said, kinds of messages by their first letter.
    std::string Heard() const {
        std::string text;
        for (const MessageBytes& message : Server.Messages()) {
            // The second byte holds the type. Chats "a" and "b" followed by a place with PosX 2
            // read as "ab2".
            const auto type = MessageType(message[1]);
            text += type == MessageType::Chat ? ChatMessage::Deserialize(message).Message
                    : type == MessageType::PlayerData
                        ? std::to_string(int(PlayerDataMessage::Deserialize(message).PosX))
                    : type == MessageType::Subscribe ? "+"
                                                     : "-";
        }
        return text;
    }
    bool Hears(const std::string& text) const {
        return Eventually([&] { return Heard().size() >= text.size(); }) && Heard() == text;
    }
    void Move(float x) {
        PlayerDataMessage place;
        place.PosX = x;
        Client.UpdateMovementData(place);
    }

    ListeningServer Server;
    std::atomic<int> Reconnects = 0, Errors = 0, Received = 0;
    MultiplayerClient Client;
};

TEST_F(GameServerLine, SendsInOrderAndOnlyTheLatestPlace) {
    Client.Stop();  // one that never began
    Client.AddSubscription(1, {16, 32, 0});
    Client.AddGlobalMessageToSendQueue(Word("a"));
    Client.AddGlobalMessageToSendQueue(Word("b"));
    Move(1);
    Move(2);
    Open();
    ASSERT_TRUE(Hears("ab2")) << Heard();
    Server.Say(Word("answer"));
    EXPECT_TRUE(Eventually([&] { return Received == 1; }));
}

TEST_F(GameServerLine, AsksOnceForEachColumn) {
    Open();
    // The second add of a known column says nothing, and neither does the removal of one never
    // asked for. The true removal and the next add give "+-+"; the clear is silent but forgets the
    // column, so the last add is sent too: "+-++".
    for (int i = 0; i < 2; i++) Client.AddSubscription(7, {-16, 32, 1});
    Client.RemoveSubscription(7, {0, 0, 0});
    Client.RemoveSubscription(7, {-16, 32, 1});
    Client.AddSubscription(7, {-16, 32, 1});
    Client.ClearSubscriptions();
    Client.AddSubscription(7, {-16, 32, 1});
    ASSERT_TRUE(Hears("+-++")) << Heard();
    const auto message = SubscribeMessage::Deserialize(Server.Messages()[0]);
    EXPECT_EQ(message.UserId, 7);
    EXPECT_EQ(message.Dimension, 1);
    // X fills the upper 32 bits and z the lower ones: -16 and 32 give -68719476704. The plain OR
    // suffices because z isn't negative here.
    EXPECT_EQ(message.Filter, (int64_t{-16} << 32) | 32);
}

TEST_F(GameServerLine, BeginsAnewWithoutWhatWaited) {
    Open();
    ASSERT_TRUE(Eventually([&] { return Server.Lines() == 1; }));
    Client.Reconnect(false);
    EXPECT_EQ(Reconnects, 0) << "while there is a line";
    Server.HangUp();
    ASSERT_TRUE(Eventually([&] { return Errors == 1; }));
    Client.Close();
    // Queued before the reconnect, "old" must be dropped by it, while "new", queued after the
    // event but before Open, must survive.
    Client.AddGlobalMessageToSendQueue(Word("old"));
    Client.Reconnect(true);
    for (int second = 0; second < 14; second++) Engine::Step(1.0f);
    EXPECT_EQ(Reconnects, 0);
    while (Reconnects == 0) Engine::Step(0.3f);
    Client.AddGlobalMessageToSendQueue(Word("new"));
    Open();
    EXPECT_TRUE(Hears("new")) << Heard();
    EXPECT_EQ(Errors, 1);
}

TEST_F(GameServerLine, ANewOneReplacesThePauseBeforeIt) {
    Client.Reconnect(true);
    Client.Reconnect(false);
    EXPECT_EQ(Reconnects, 1);
    Open();
    // Makes 18 seconds in all, during which the replaced pause must not start a second reconnect.
    for (int i = 0; i < 60; i++) Engine::Step(0.3f);
    EXPECT_EQ(Reconnects, 1);
}

TEST_F(GameServerLine, TellsOnceThatNobodyIsThere) {
    Client.Init("localhost", 1, Interval);
    Client.Start();
    EXPECT_TRUE(Eventually([&] { return Errors == 1; }));
    Client.Stop();
    EXPECT_EQ(Errors, 1);
}

}  // namespace Vantor::Cubora
