/*
 * Tests how worlds open to friends are announced and found on a local network. The first test
 * treats the announcement as text: written, read back, refused and damaged. The OpenWorld fixture
 * then plays a hosted world, against announcements sent by hand and finally against a second game
 * in a forked process. LanWorldsController is one shared instance with static settings, so port
 * and timeout are set before listening starts.
 */
#include <gmock/gmock.h>
#include <sys/wait.h>

#include "network/p2p/lan/LanWorldsController.h"
#include "network/webapi/UserData.h"
#include "network/webapi/records/WireText.h"
#include "shared/Damaged.h"
#include "shared/Eventually.h"
#include "support/FreeUdpPort.h"
#include "support/PlayTest.h"

namespace Vantor::Cubora {

namespace {

const std::string RoomId = "00112233-4455-6677-8899-aabbccddeeff";

// The encoded text follows its own length in four decimal digits, so 87 characters begin with
// "0087". It may have 9999 characters at most: with a fifth digit the subtraction would wrap
// round.
std::string Framed(const std::string& json) {
    const std::string text = WireText::FromBytes(std::span(reinterpret_cast<const uint8_t*>(json.data()), json.size()));
    std::string length = std::to_string(text.size());
    return std::string(4 - length.size(), '0') + length + text;
}

}  // namespace

TEST(LanAnnouncement, IsTheHostsRecord) {
    const LanWorldData world{.WorldId = RoomId,
                             .WorldName = "Öland",
                             .WorldType = WorldType::Flat,
                             .Owner = {"Ann", "annabc"},
                             .ProtocolVersion = "5.0.5",
                             .Host = "192.168.1.7"};
    // GameType, WorldStatus and Provider are not set above, so this also pins the values written
    // for them. The order of the fields counts, as whole texts are compared.
    const std::string json = R"({"WorldId":")" + RoomId +
                             R"(","WorldName":"Öland","GameType":1,"WorldType":1,)"
                             R"("Owner":{"Name":"Ann","PublicKey":"annabc"},"WorldStatus":2,"Provider":1,)"
                             R"("ProtocolVersion":"5.0.5","Host":"192.168.1.7"})";
    EXPECT_EQ(world.Announcement(), Framed(json));
    EXPECT_EQ(LanWorldData::FromAnnouncement(world.Announcement()).Announcement(), world.Announcement());
    // The reader takes bare JSON without a length too, and GroupAnnouncement gives that form back.
    EXPECT_EQ(LanWorldData::FromAnnouncement(json).GroupAnnouncement(), json);

    // These are framed properly, so a refusal is owed to the content and not to a wrong length.
    for (const char* bad : {R"({"WorldId":"../../saves"})", R"({"GameType":2})", R"({"WorldType":-1})",
                            R"({"Host":"example.org"})", R"({"Owner":7})", "[", "7"})
        EXPECT_THROW(LanWorldData::FromAnnouncement(Framed(bad)), std::exception) << bad;
    const std::string text = world.Announcement();
    // The fixed seed makes a failing round repeat.
    std::minstd_rand random(1);
    for (size_t round = 0; round < 5000; ++round) {
        const Bytes damaged = Damaged(Bytes(text.begin(), text.end()), round, random);
        // A damaged text may still be readable, so nothing is asserted; what must not happen is a
        // crash or an exception of another kind.
        try {
            LanWorldData::FromAnnouncement(std::string(damaged.begin(), damaged.end()));
        } catch (const std::exception&) {
            // So it should be.
        }
    }
}

// A world that friends may join, seen from the game.
class OpenWorld : public PlayTest {
public:
    explicit OpenWorld(const std::string& userId = "annabc") : PlayTest(GameType::Creative), _userId(userId) {}
    // The key is set before the base class starts the game, the host flag and the room after it,
    // on the game data that the locator then hands out.
    void SetUp() override {
        UserData::Instance().SetPlayerPublicKey(_userId);
        PlayTest::SetUp();
        UserData::Instance().SetNickName(_userId);
        Game().IsPeer2PeerServer = true;
        Game().Peer2PeerId = Guid::NewGuid().ToString();
    }
    using PlayTest::TearDown;
    // Lets PlayAndFind create the fixture by hand, outside a TEST_F, which would supply a body.
    // TearDown is made public above for the same use.
    void TestBody() override {}

    static GameData& Game() { return *Locator().GameData(); }
    static bool IsAnnounced() { return LanWorldsController::Instance().GetCurrentWorld().has_value(); }

private:
    const std::string _userId;
};

TEST_F(OpenWorld, IsAnnouncedWhileFriendsMayCome) {
    const auto world = LanWorldsController::Instance().GetCurrentWorld();
    ASSERT_TRUE(world);
    EXPECT_EQ(world->WorldId, Game().Peer2PeerId);
    EXPECT_EQ(world->WorldName, "Test");
    EXPECT_EQ(world->Owner.PublicKey, "annabc");

    // Breaks one condition, puts it back and checks that the world is announced again, so that
    // each condition is tested with the others fulfilled.
    const auto unless = [](auto& field, auto value) {
        const auto before = std::exchange(field, value);
        EXPECT_FALSE(IsAnnounced());
        field = before;
        EXPECT_TRUE(IsAnnounced());
    };
    unless(Game().IsPeer2PeerServer, false);
    unless(Game().WorldData.GameType, GameType::Survival);
    unless(Player().PlayerData()->DimensionType, DimensionType::Nether);
    LeaveWorld();
    EXPECT_FALSE(IsAnnounced());
}

// Whoever copied the folder of a friend's world has the same room in its record.
TEST_F(OpenWorld, IsFoundBesideACopyOfIt) {
    const int port = LanWorldsController::MulticastWorldPort = FreeUdpPort();
    auto& lan = LanWorldsController::Instance();
    lan.StartListening();
    LanWorldData world = *lan.GetCurrentWorld();
    Engine::LanBroadcast servers[]{Engine::LanBroadcast(port), Engine::LanBroadcast(port)};
    // Both announcements carry the same WorldId and differ in the owner's key, yet two worlds must
    // be listed: the id alone does not tell them apart.
    for (size_t i : {0, 1}) {
        world.Owner.PublicKey = i == 0 ? "bobabc" : "eveabc";
        servers[i].StartServer(world.Announcement(), 0.1f);
    }
    EXPECT_TRUE(Eventually([&] {
        Engine::Step(0.02f);
        return lan.GetAllWorlds().size() == 2;
    }));
    lan.StopListening();
}

namespace {

// Plays in an open world until it has found the other's and been found; `news` brings and takes a byte for that.
void PlayAndFind(const std::string& userId, const std::string& friendId, int news) {
    OpenWorld game(userId);
    game.SetUp();
    auto& lan = LanWorldsController::Instance();
    std::vector<std::string> changes;
    // Each change is noted as the number of its state followed by the world's id: "0" when it
    // appears, "2" when it goes.
    const auto token = lan.LanWorldsUpdated.Add([&](const std::string& id, LanWorldsController::UpdateState state) {
        changes.push_back(std::to_string(static_cast<int>(state)) + id);
    });
    lan.StartMulticast();
    lan.StartListening();
    const auto frames = [](const std::function<bool()>& reached) {
        return Eventually([&] {
            Engine::Step(0.02f);
            return reached();
        });
    };
    // Both games announce on the same port, so a count of one also means that a game does not list
    // its own world.
    EXPECT_TRUE(frames([&] { return lan.GetAllWorlds().size() == 1; }));
    const LanWorldData found = lan.GetAllWorlds().at(0);
    EXPECT_EQ(found.Owner.PublicKey, friendId);
    EXPECT_EQ(changes.at(0), "0" + found.WorldId);

    char met = 1;
    // The byte tells the other process that it has been found. Frames go on while this one waits
    // for the answer, hence MSG_DONTWAIT: falling silent too early could keep the other from
    // finding this world.
    EXPECT_EQ(write(news, &met, 1), 1);
    EXPECT_TRUE(frames([&] { return recv(news, &met, 1, MSG_DONTWAIT) == 1; }));
    lan.StopMulticast();
    // With both sides silent, the other's world must drop out of the list by itself.
    EXPECT_TRUE(frames([&] { return !lan.GetWorld(found.WorldId); }));
    EXPECT_EQ(changes.back(), "2" + found.WorldId);
    // The handler refers to the local list of changes, and the controller outlives this function.
    lan.LanWorldsUpdated.Remove(token);
    game.TearDown();
}

}  // namespace

TEST(LanWorlds, TwoGamesOnOneMachineFindEachOther) {
    // Port and timeout are set before the fork, so that both processes have the same.
    LanWorldsController::MulticastWorldPort = FreeUdpPort();
    LanWorldsController::Timeout = 2;
    int news[2];
    ASSERT_EQ(socketpair(AF_UNIX, SOCK_STREAM, 0, news), 0);
    const pid_t child = fork();
    if (child == 0) {
        PlayAndFind("bobabc", "annabc", news[1]);
        // Leaves at once, without running the rest of the tests a second time in the child; a
        // failure there becomes exit status 1.
        _exit(testing::Test::HasFailure());
    }
    PlayAndFind("annabc", "bobabc", news[0]);
    int status = 0;
    waitpid(child, &status, 0);
    EXPECT_EQ(status, 0);
}

}  // namespace Vantor::Cubora
