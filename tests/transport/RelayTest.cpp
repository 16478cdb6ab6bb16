/*
 * Tests the relay's rooms, its limits and its patience with bad players. Most tests start a Host
 * on a free local port and talk to it through RelayTester, which turns what it receives into short
 * texts such as "hello 2 guest" or "2: end". Connections are handled independently, so a test
 * waits for an expected text before it relies on what another player did. The last tests do
 * without the network and feed frames straight into a Connection.
 */
#include <gmock/gmock.h>

#include "network/transport/relay/Connection.h"
#include "network/transport/relay/Host.h"
#include "shared/Damaged.h"
#include "shared/net/Socket.h"
#include "shared/util/Errors.h"
#include "transport/RelayTester.h"

using namespace Vantor::Orbweave;
using namespace Vantor::Cubora::Relay;
using testing::ElementsAre;
using Role = RelayTester::Role;
using enum GlobalTargets;
using namespace std::chrono_literals;

namespace {

struct SilentLogger : ITcpLogger {
    void LogError(const std::string&) override {}
};

class RelayTest : public testing::Test {
protected:
    explicit RelayTest(Host::Limits limits = {}, const std::string& hostsFrom = "127.0.0.1")
        : Relay(std::make_shared<SilentLogger>(), limits) {
        // Port 0 lets the system choose a free one, which Port() then gives. A fatal ASSERT can't
        // be used in a constructor.
        EXPECT_TRUE(Relay.Start(hostsFrom, 0)) << Relay.Error();
    }

    std::unique_ptr<RelayTester> Player(int64_t id, Role role, uint8_t room = 1) {
        return std::make_unique<RelayTester>(Relay.Port(), id, role, room);
    }
    // In the room.
    std::unique_ptr<RelayTester> Member(int64_t id, Role role, uint8_t room = 1) {
        auto player = Player(id, role, room);
        // Only its own hello is awaited. Hellos of others may still be on their way and turn up in
        // the next HeardUntil.
        player->SayHello().HeardUntil(Hello(id, role));
        return player;
    }
    static std::string Hello(int64_t id, Role role) {
        return "hello " + std::to_string(id) + (role == Role::Host ? " host" : " guest");
    }

    Host Relay;
};

TEST_F(RelayTest, LetsGuestsInOnceTheWorldIsHosted) {
    auto guest = Player(2, Role::Guest);
    // Said before there is a world, yet not lost: the host hears it once the guest is let in, even
    // ahead of the guest's hello.
    guest->Say("too early", Others);
    EXPECT_THAT(guest->SayHello().HeardUntil("no world"), ElementsAre("no world"));
    auto host = Player(1, Role::Host);
    EXPECT_THAT(host->SayHello().HeardUntil("hello 1 host"), ElementsAre("hello 1 host"));

    EXPECT_THAT(guest->SayHello().HeardUntil("hello 1 host"), ElementsAre("hello 2 guest", "hello 1 host"));
    EXPECT_THAT(host->HeardUntil("hello 2 guest"), ElementsAre("2: too early", "hello 2 guest"));
    guest->Leave();
    EXPECT_THAT(host->HeardUntil("goodbye 2"), ElementsAre("goodbye 2"));
    host->Leave();
    // The relay may not have noticed yet that the host left. A guest who still gets in hears its
    // own hello instead, and the next try starts with a new connection.
    EXPECT_TRUE(Eventually([&] {
        guest = Player(2, Role::Guest);
        return guest->SayHello().Next() == "no world";
    })) << "the world closes behind the last one";
}

TEST_F(RelayTest, PassesMessagesToWhomTheyAreMeantFor) {
    std::unique_ptr<RelayTester> players[] = {Member(1, Role::Host), Member(2, Role::Guest), Member(3, Role::Guest)};
    // Takes the greetings out of the way, so that the cases below find nothing but their own
    // words.
    players[0]->HeardUntil("hello 3 guest");
    players[1]->HeardUntil("hello 3 guest");
    players[2]->HeardUntil("hello 2 guest");

    // Hear lists the ids that get the words. A Receiver other than 0 overrides Targets, even
    // unknown ones; if nobody has that id, or the target is unknown and there is no receiver,
    // nobody hears them.
    const struct {
        int From;
        GlobalTargets Targets;
        int64_t Receiver;
        std::string Hear;
    } cases[] = {
        {1, Everyone, 0, "123"},  {2, Everyone, 0, "123"},
        {1, OnlyServer, 0, "1"},  {2, OnlyServer, 0, "1"},
        {1, AllClients, 0, "23"}, {2, AllClients, 0, "23"},
        {1, Others, 0, "23"},     {2, Others, 0, "13"},
        {1, Everyone, 3, "3"},    {2, OnlyServer, 3, "3"},
        {3, Others, 3, "3"},      {2, static_cast<GlobalTargets>(7), 1, "1"},
        {2, Everyone, 77, ""},    {2, static_cast<GlobalTargets>(4), 0, ""},
    };
    int number = 0;
    for (const auto& each : cases) {
        const std::string words = std::to_string(++number), from = std::to_string(each.From);
        auto& sender = *players[each.From - 1];
        sender.Say(words, each.Targets, each.Receiver);
        // Messages of one sender stay in order, so whoever hears "end" first didn't get the words.
        // In case 8, player 2 says "8" to Others: 1 and 3 hear two texts, 2 hears only the end,
        // and hear becomes "13".
        sender.Say("end", Everyone);
        std::string hear;
        for (const auto& player : players) {
            const auto heard = player->HeardUntil(from + ": end");
            if (heard.size() == 2 && heard[0] == from + ": " + words)
                hear += std::to_string(player->Id);
            else
                EXPECT_EQ(heard.size(), 1u);
        }
        EXPECT_EQ(hear, each.Hear) << "line " << number;
    }
}

// However he left: both ends of his old connection may still stand.
TEST_F(RelayTest, KeepsTheReturningHostsPlace) {
    auto oldHost = Member(1, Role::Host);
    auto guest = Member(2, Role::Guest);
    guest->HeardUntil("hello 1 host");
    oldHost->HeardUntil("hello 2 guest");
    auto host = Player(1, Role::Host);
    EXPECT_THAT(host->SayHello().HeardUntil("hello 2 guest"), ElementsAre("hello 1 host", "hello 2 guest"));
    EXPECT_THAT(oldHost->HeardUntil("goodbye 1"), ElementsAre("goodbye 1"));
    // The replaced connection has no say any more: neither these words nor its leaving may reach
    // the room or cost the new host its place.
    oldHost->Say("late", Everyone);
    oldHost->Leave();
    guest->Say("to the host", OnlyServer);
    EXPECT_THAT(host->HeardUntil("2: to the host"), ElementsAre("2: to the host"));

    host->Send(DisconnectMessage());
    // One hello for the return and one goodbye for the real departure: the guest isn't told of the
    // change of connections.
    EXPECT_THAT(guest->HeardUntil("goodbye 1"), ElementsAre("hello 1 host", "goodbye 1"));
    guest->Say("to nobody", OnlyServer);
    guest->Say("end", Everyone);
    // Once this is back, the relay has dealt with the words to nobody. Otherwise the host could
    // return in time to hear them; they are dropped, not kept.
    guest->HeardUntil("2: end");
    host = Member(1, Role::Host);
    guest->Say("again", OnlyServer);
    EXPECT_THAT(host->HeardUntil("2: again"), ElementsAre("hello 2 guest", "2: again"));
}

TEST_F(RelayTest, TakesNobodyForAnother) {
    auto host = Member(1, Role::Host);
    auto guest = Member(2, Role::Guest);
    auto second = Player(3, Role::Host);
    EXPECT_THAT(second->SayHello().HeardUntil("hello 3 guest"), ElementsAre("hello 3 guest")) << "there is a host";
    host->HeardUntil("hello 3 guest");
    auto away = Member(4, Role::Host, 2);

    guest->Send(RelayTester::Envelope(1, "I am the host", 0));
    guest->Send(RelayTester::HelloOf(1, Role::Guest, 1));
    guest->Send(RelayTester::HelloOf(2, Role::Guest, 2));  // another's room
    guest->Say("end", Everyone);
    // The false sender and the false hello leave no trace. The host only hears 2 greet once more,
    // and room 2 hears nothing of it, so a second hello moves nobody to another room.
    EXPECT_THAT(host->HeardUntil("2: end"), ElementsAre("hello 2 guest", "2: end"));
    away->Say("end", Everyone);
    EXPECT_THAT(away->HeardUntil("4: end"), ElementsAre("4: end"));
}

TEST(RelayLimits, SaysWhyItCannotListenAndTriesAgain) {
    const auto log = std::make_shared<SilentLogger>();
    Host first(log);
    ASSERT_TRUE(first.Start("", 0));
    Host second(log, {.Rebind = 50ms});
    // A failed Start isn't final: the relay tries again every 50 ms and clears its error when it
    // succeeds.
    EXPECT_FALSE(second.Start("", first.Port()));
    EXPECT_EQ(second.Error(), "Address already in use");
    first.Stop();
    EXPECT_TRUE(Eventually([&] { return second.IsListening(); }));
    EXPECT_EQ(second.Error(), "");
}

struct SmallRelay : RelayTest {
    SmallRelay() : RelayTest({.Connections = 4, .Silence = 2s}) {}
};

TEST_F(SmallRelay, DropsWhoIsSilent) {
    auto silent = Member(1, Role::Host);
    auto awake = Member(2, Role::Guest);
    EXPECT_TRUE(Eventually([&] {
        // Pings are enough to stay, though nobody hears them; without them this player would be
        // cut after two seconds as well.
        awake->Send(PingMessage());
        return awake->Hears("goodbye 1");
    }));
    EXPECT_EQ(silent->HeardUntil("cut").back(), "cut");
    EXPECT_FALSE(awake->Hears("cut"));
}

TEST_F(SmallRelay, KeepsRoomForPlayers) {
    auto host = Member(1, Role::Host);
    auto guest = Member(2, Role::Guest);
    std::vector<std::unique_ptr<RelayTester>> strangers;
    for (int i = 0; i < 10; ++i) strangers.push_back(Player(100 + i, Role::Guest));
    // Two players and ten strangers are eight more than the four places. The oldest strangers go
    // first; the last two remain until the third and fourth player need their places.
    for (int i = 0; i < 8; ++i) EXPECT_EQ(strangers[i]->Next(), "cut");
    auto third = Member(3, Role::Guest);
    auto fourth = Member(4, Role::Guest);
    EXPECT_EQ(Player(5, Role::Guest)->Next(), "cut") << "all are players";
    fourth->Say("end", Everyone);
    for (auto* player : {&host, &guest, &third}) EXPECT_EQ((*player)->HeardUntil("4: end").back(), "4: end");
}

TEST_F(RelayTest, TakesLongMessagesOnlyFromPlayers) {
    const std::string longWords(100'000, 'w');
    auto stranger = Player(1, Role::Host);
    // No hello came before, so this length ends the connection; from a member the same message
    // passes.
    stranger->Say(longWords, Everyone);
    EXPECT_EQ(stranger->Next(), "cut");
    auto host = Member(1, Role::Host);
    host->Say(longWords, Everyone);
    EXPECT_EQ(host->Next(), "1: " + longWords);
}

// A player who sends as much as the relay takes.
class Flood {
public:
    Flood(int32_t port, const std::vector<Bytes>& greeting, const Bytes& message)
        : _socket(Socket::Connect("localhost", port, [] { return true; })) {
        for (const Bytes& each : greeting) _socket.Send(MultiplayerSocketStream::PackMessage(each));
        _thread = std::thread([this, frame = MultiplayerSocketStream::PackMessage(message)] {
            try {
                for (; !_ends; Sent += frame.size()) _socket.Send(frame);
            } catch (const std::exception&) {
                // The relay has dropped it.
            }
        });
    }
    ~Flood() {
        // The order matters: the flag ends the loop, and Shutdown wakes a Send that is stuck
        // because the relay reads slowly. Without it, join could wait forever.
        _ends = true;
        _socket.Shutdown();
        _thread.join();
    }

    // Bytes of whole frames handed to the socket, read by the test while the thread is still
    // adding to them.
    std::atomic<size_t> Sent{0};

private:
    const Socket _socket;
    std::atomic<bool> _ends{false};
    std::thread _thread;
};

TEST_F(RelayTest, LetsNobodyDisturbTheOthers) {
    auto host = Member(1, Role::Host);
    auto guest = Member(2, Role::Guest);
    auto away = Member(3, Role::Host, 2);

    const auto start = std::chrono::steady_clock::now();
    auto hello = [](int64_t id) { return RelayTester::HelloOf(id, Role::Guest, 1).Serialize(4); };
    Flood talks(Relay.Port(), {hello(4)}, RelayTester::Envelope(4, std::string(1000, 'w'), 0).Serialize(4));
    Flood greets(Relay.Port(), {hello(5)}, hello(5));
    Flood lies(Relay.Port(), {hello(6)}, RelayTester::Envelope(1, "I am the host", 0).Serialize(4));
    Flood babbles(Relay.Port(), {hello(7)}, {4, 24, 1});
    Flood strange(Relay.Port(), {}, Bytes(40'000, 4));
    // Joins and then reads nothing, so whatever the relay sends it piles up.
    const Socket deaf = Socket::Connect("localhost", Relay.Port(), [] { return true; });
    deaf.Send(MultiplayerSocketStream::PackMessage(hello(8)));

    for (int round = 0; round < 300; ++round) {
        const std::string words = std::to_string(round);
        host->Say(words, AllClients);
        // Host and guest share their room with the floods, so only the last text counts. The other
        // room has to hear its own words and nothing else.
        ASSERT_EQ(guest->HeardUntil("1: " + words).back(), "1: " + words);
        guest->Say(words, OnlyServer);
        ASSERT_EQ(host->HeardUntil("2: " + words).back(), "2: " + words);
        away->Say(words, Everyone);
        ASSERT_THAT(away->HeardUntil("3: " + words), ElementsAre("3: " + words));
    }
    const double seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    for (const Flood* flood : {&talks, &greets, &lies, &babbles, &strange})
        EXPECT_LT(flood->Sent, (40 << 20) + seconds * (4 << 20)) << "who floods is read slowly";
}

// A session within the test.
struct TestSession : ITcpSessionAsync {
    explicit TestSession(std::string address) : Address(std::move(address)) {}

    void StartListening() override {}
    void Close() override {}
    void Send(std::span<const uint8_t> bytes) override { Received.assign(bytes.begin(), bytes.end()); }
    void Send(std::shared_ptr<const Bytes> bytes) override { Received = *bytes; }
    size_t Unsent() const override { return 0; }
    const std::string& RemoteAddress() const override { return Address; }

    // Runs the handlers within this call, so the tests can look at the result right after it.
    void Say(const Bytes& message) const { OnReceive.Raise(MultiplayerSocketStream::PackMessage(message)); }

    const std::string Address;
    Bytes Received;  // the last frame
};

struct TestConnection {
    TestConnection(const std::shared_ptr<WorldManager>& worlds, bool mayHost)
        : Relayed(std::make_shared<Connection>(Session, worlds, std::make_shared<SilentLogger>(), mayHost)) {
        Relayed->Start();
    }
    ~TestConnection() { Relayed->End(); }

    // Has to stand before Relayed, which is made from it: members are initialized in the order of
    // their declaration.
    const std::shared_ptr<TestSession> Session = std::make_shared<TestSession>("");
    const std::shared_ptr<Connection> Relayed;
};

TEST(RelayConnection, HostsOnlyFromWhereItMay) {
    const auto worlds = std::make_shared<WorldManager>();
    const Bytes hello = RelayTester::HelloOf(1, Role::Host, 1).Serialize(4);
    TestConnection thief(worlds, false);
    thief.Session->Say(hello);
    EXPECT_FALSE(thief.Relayed->IsInRoom()) << "nobody hosts from elsewhere";
    TestConnection host(worlds, true);
    host.Session->Say(hello);
    // The same id would let a returning host replace its old connection, but not from where
    // hosting isn't allowed.
    thief.Session->Say(hello);
    EXPECT_TRUE(host.Relayed->IsInRoom());
    EXPECT_FALSE(thief.Relayed->IsInRoom()) << "nor takes the host's place";
}

TEST(RelayConnection, SurvivesDamagedMessages) {
    // Far from the strangers' 3, as a damaged hello that happened to name the witness could take
    // its place.
    constexpr int64_t Witness = 0x7A5B3C2D1E0F4455;
    const auto worlds = std::make_shared<WorldManager>();
    TestConnection host(worlds, true);
    host.Session->Say(RelayTester::HelloOf(1, Role::Host, 1).Serialize(4));
    TestConnection witness(worlds, false);
    witness.Session->Say(RelayTester::HelloOf(Witness, Role::Guest, 1).Serialize(4));

    const Bytes hello = RelayTester::HelloOf(3, Role::Guest, 1).Serialize(4);
    const Bytes words = RelayTester::Envelope(3, "words", 0).Serialize(4);
    // A fixed seed gives the same damage on each run, so a failure can be repeated.
    std::minstd_rand random(1);
    // Two of three strangers get in with a whole hello, so that the damaged words also reach the
    // code for members. A damaged message in a sound frame must not throw at all; a damaged frame
    // may, but only a FormatError.
    for (size_t round = 0; round < 5000; ++round) {
        TestConnection stranger(worlds, round % 2 == 0);
        stranger.Session->Say(round % 3 == 0 ? Damaged(hello, round / 3, random) : hello);
        stranger.Session->Say(Damaged(words, round, random));
        Bytes frame = MultiplayerSocketStream::PackMessage(words);
        try {
            stranger.Session->OnReceive.Raise(Damaged(frame, round, random));
        } catch (const FormatError&) {
            // The session ends.
        }
    }
    // After all that the host must still reach the witness. The words are the last ten bytes of
    // the frame.
    host.Session->Say(RelayTester::Envelope(1, "still here", 0, Witness).Serialize(4));
    EXPECT_EQ(std::string(witness.Session->Received.end() - 10, witness.Session->Received.end()), "still here");
}

}  // namespace
