#include "network/transport/RelayConnection.h"

#include <dlfcn.h>
#include <gmock/gmock.h>
#include <netdb.h>

#include "engine/core/Log.h"
#include "frame/DebugVantor.h"
#include "network/transport/RelayEvents.h"
#include "shared/Eventually.h"
#include "shared/net/MultiplayerSocketStream.h"
#include "shared/net/TcpServerAsync.h"
#include "shared/util/ThreadSafeQueue.h"
#include "tools/debug/DebugContainer.h"
#include "transport/Samples.h"

using namespace Vantor::Cubora;

static constexpr std::string_view NameWithoutAnswer = "silent.test";
static std::atomic<int> questions = 0;
static std::atomic<bool> isAnswered = false;

// In place of the system's, which asks a name server.
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* hints, addrinfo** found) {
    static const auto usual = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    if (!name || name != NameWithoutAnswer) return usual(name, service, hints, found);
    ++questions;
    Eventually([] { return isAnswered.load(); });
    isAnswered = true;
    return EAI_AGAIN;
}

namespace {

constexpr int64_t Ann = 1'000'000, Host = 2'000'000;
const Guid Room("00112233-4455-6677-8899-aabbccddeeff");

// The other end of one connection: hands out each message, and sends what it is given.
struct BareRelay {
    BareRelay() {
        Server.OnConnect.Add([this](const std::shared_ptr<ITcpSessionAsync>& session) {
            auto stream = std::make_shared<MultiplayerSocketStream>(false);
            session->OnReceive.Add([messages = Messages, stream](const Bytes& bytes) {
                Bytes message;
                for (size_t offset = 0; stream->TryReceive(bytes, offset, message);) messages->Enqueue(message);
            });
            Session = session;
            session->StartListening();
        });
        Server.StartListening();
    }

    Bytes Next() {
        EXPECT_TRUE(Eventually([this] { return Messages->Count() > 0; }));
        return Messages->Dequeue();
    }
    // The next one of the kind, with the time cut out.
    Bytes Next(Peer2PeerMessageKind kind) {
        Bytes message = Next();
        while (message[1] != 24 || message[18] != static_cast<uint8_t>(kind)) message = Next();
        return WithoutTime(message);
    }
    static Bytes WithoutTime(Bytes message) {
        message.erase(message.begin() + 2, message.begin() + 10);
        return message;
    }
    void Send(const Bytes& message) { Session->Send(MultiplayerSocketStream::PackMessage(message)); }
    void LetIn(int64_t user, uint8_t clientType, uint8_t responseCode = 0) {
        HelloMessage hello;
        hello.UserId = user;
        hello.RoomId = Room;
        hello.Peer2PeerClientType = clientType;
        hello.ResponseCode = responseCode;
        Send(hello.Serialize(4));
    }

    // The session's handler may outlast the test by a moment.
    const std::shared_ptr<ThreadSafeQueue<Bytes>> Messages = std::make_shared<ThreadSafeQueue<Bytes>>();
    std::shared_ptr<ITcpSessionAsync> Session;
    TcpServerAsync Server{"localhost", 0};
};

struct Line : testing::Test {
    RelayConnection::Settings Settings() const {
        return {.Host = "127.0.0.1",
                .Port = Relay.Server.Port(),
                .UserId = Ann,
                .RoomId = Room,
                .Pass = std::chrono::milliseconds(1),
                .Ping = std::chrono::milliseconds(50)};
    }

    BareRelay Relay;
};

}  // namespace

TEST_F(Line, SaysHelloUntilTheWorldIsOpen) {
    RelayConnection line(Settings());
    const Bytes hello = BareRelay::WithoutTime(Relay.Next());
    EXPECT_EQ(ToHex(hello), ToHex(FromHex("04 00  01 00 00 00 80 00x5 0F 42 40 00 FFx8 00 00 00x4 04"
                                          "33 22 11 00 55 44 77 66 88 99 AA BB CC DD EE FF 00 01 00")));
    line.Send(Peer2PeerMessageKind::Event, {9});  // to nobody
    for (int i = 0; i < 3; ++i) {
        Relay.LetIn(Ann, 1, 1);
        Bytes next = Relay.Next();
        while (next[1] == static_cast<uint8_t>(MessageType::Ping)) next = Relay.Next();
        EXPECT_EQ(BareRelay::WithoutTime(next), hello);
    }
    Relay.LetIn(Host, 1);  // claims nothing
    Relay.LetIn(Host, 0);
    Relay.LetIn(Ann, 1);
    EXPECT_TRUE(Eventually([&] { return line.IsApproved(); }));
    line.Send(Peer2PeerMessageKind::Event, {1});
    EXPECT_EQ(ToHex(Relay.Next(Peer2PeerMessageKind::Event)),
              ToHex(FromHex("04 18 00x5 0F 42 40 00 00 00 00x8 00 00 00 01 01")));
    EXPECT_EQ(line.HostId(), Host);
}

// Eighty-three bytes with the frame's five; and whoever asks is told the settings first, and then everything.
TEST_F(Line, SendsTheStateOfItsPlayer) {
    RelayConnection line(Settings());
    Relay.Next();
    Relay.LetIn(Ann, 1);
    auto state = std::make_shared<PlayerState>();
    FillPlayerState(*state);
    line.SetOwned(Room, {.PlayerId = "ann"}, state);
    EXPECT_GT(Relay.Next(Peer2PeerMessageKind::State).size(), 100u);
    EXPECT_EQ(Relay.Next(Peer2PeerMessageKind::State).size(), 84u - 5 - 8);
    line.SendSettings(Guid::NewGuid());
    EXPECT_EQ(Relay.Next(Peer2PeerMessageKind::State).size(), 84u - 5 - 8);
    line.SendSettings(Room);
    const Bytes settings = Relay.Next(Peer2PeerMessageKind::Settings);
    EXPECT_EQ(PlayerInitialSetting::Deserialize(std::span(settings).subspan(25 + 16)).PlayerId, "ann");
    EXPECT_GT(Relay.Next(Peer2PeerMessageKind::State).size(), 100u);
}

// Otherwise a line that breaks in between would leave the one without the other.
TEST_F(Line, HandsOutADeedTogetherWithTheStateBehindIt) {
    auto settings = Settings();
    settings.StateWait = std::chrono::hours(1);
    RelayConnection line(settings);
    Relay.Next();
    Relay.LetIn(Ann, 0);
    const auto send = [&](int64_t from, Peer2PeerMessageKind kind) {
        Peer2PeerMessage message;
        message.UserId = from;
        message.Peer2PeerMessageType = static_cast<uint8_t>(kind);
        Relay.Send(message.Serialize(4));
    };
    const auto take = [&] {
        return line.TakeReceived([](const Peer2PeerMessage& message) {
            return message.Peer2PeerMessageType == static_cast<uint8_t>(Peer2PeerMessageKind::Event);
        });
    };
    send(Host, Peer2PeerMessageKind::Settings);
    EXPECT_TRUE(Eventually([&] { return take().size() == 1; }));
    send(Host, Peer2PeerMessageKind::Event);
    send(Ann, Peer2PeerMessageKind::State);
    const auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(50);
    while (std::chrono::steady_clock::now() < end) EXPECT_TRUE(take().empty());
    send(Host, Peer2PeerMessageKind::State);
    EXPECT_TRUE(Eventually([&] { return take().size() == 3; }));
}

TEST_F(Line, TakesLittleFromStrangers) {
    Peer2PeerMessage large;
    large.RawMessage.resize(100'000);
    {
        RelayConnection line(Settings());
        Relay.Next();
        Relay.LetIn(Ann, 1);
        Relay.Send(large.Serialize(4));
        std::vector<RelayConnection::Received> received;
        EXPECT_TRUE(Eventually([&] { return !(received = line.TakeReceived()).empty(); }));
    }
    RelayConnection line(Settings());
    while (Relay.Next()[1] != 0) {
    }
    Relay.Send(large.Serialize(4));
    EXPECT_TRUE(Eventually([&] { return line.IsClosed(); }));
    EXPECT_THAT(line.Error(), testing::HasSubstr("100033"));
}

TEST_F(Line, LeavesWhenAllHasGoneOut) {
    RelayConnection line(Settings());
    Relay.Next();
    Relay.LetIn(Ann, 0);
    EXPECT_TRUE(Eventually([&] { return line.IsApproved(); }));
    for (int i = 0; i < 600; i++) line.Send(Peer2PeerMessageKind::Event, std::vector<uint8_t>(60'000));
    line.Send(Peer2PeerMessageKind::WorldClosed, {});
    line.Leave();
    Relay.Next(Peer2PeerMessageKind::WorldClosed);
}

TEST_F(Line, EndsWithoutWaiting) {
    std::vector<std::unique_ptr<RelayConnection>> lines;
    for (int i = 0; i < 20; ++i) {
        lines.push_back(std::make_unique<RelayConnection>(Settings()));
        if (i % 2) std::this_thread::sleep_for(std::chrono::milliseconds(i % 5));
        lines.back()->Close();
        lines.back()->Send(Peer2PeerMessageKind::Event, {1});
    }
    for (const auto& line : lines) EXPECT_TRUE(Eventually([&] { return line->HasEnded(); }));
}

TEST_F(Line, EndsWithoutWaitingForANameServer) {
    auto settings = Settings();
    settings.Host = NameWithoutAnswer;
    {
        const RelayConnection line(settings);
        EXPECT_TRUE(Eventually([] { return questions > 0; }));
    }
    EXPECT_FALSE(isAnswered.exchange(true));
}

TEST(TrafficStatsTest, TellsEveryFiveSecondsWhatWasCarried) {
    std::vector<std::string> lines;
    const auto token = Engine::Log::AnyThread().Add(
        [&](Engine::LogType, const std::string& line, const std::string&) { lines.push_back(line); });
    const auto level = DebugVantor::Level.exchange(DebugVantor::LogLevel::All);
    TrafficStats stats;
    const auto start = TrafficStats::Clock::now();
    const auto carry = [&](size_t in, size_t out, int second) {
        stats.UpdateStats(in, out, start + std::chrono::seconds(second));
    };
    carry(9999, 9999, 0);
    DebugContainer::SocketStatsEnabled = true;
    carry(9999, 9999, 0);  // begins
    carry(8192, 0, 5);
    carry(2048, 20480, 10);
    carry(0, 10240, 20);
    DebugContainer::SocketStatsEnabled = false;
    DebugVantor::Level = level;
    Engine::Log::AnyThread().Remove(token);
    EXPECT_THAT(lines, testing::ElementsAre(
                           "... socket stats: Delta In: 10 Kb (1 Kb/s) Delta Out: 20 Kb (2 Kb/s) Total In: 10 Kb "
                           "(1 Kb/s) Total Out: 20 Kb (2 Kb/s) Total Sum: 30 Kb (3 Kb/s)",
                           "... socket stats: Delta In: 0 Kb (0 Kb/s) Delta Out: 10 Kb (1 Kb/s) Total In: 10 Kb "
                           "(0.5 Kb/s) Total Out: 30 Kb (1.5 Kb/s) Total Sum: 40 Kb (2 Kb/s)"));
}
