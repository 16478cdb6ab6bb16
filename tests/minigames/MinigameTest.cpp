/*
 * Sets up and drives a real game against a server in the same process. The map is first made as an
 * ordinary world and left for the menu, then opened as a minigame, and SetUp waits until the land
 * is built and the server has the player in a room. From then on opponents speak straight into
 * that room, and Pass lets frames run so that the game can react.
 */
#include "minigames/MinigameTest.h"

#include "network/PlayerCodes.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

MinigameTest::MinigameTest(MultiplayerType type)
    : PlayTest(GameType::Survival, Pictures::Folder() ? Pictures::Options(1280, 720) : Engine::Options()), _type(type) {
    Server.Join(Api);
}

void MinigameTest::SetUp() {
    PlayTest::SetUp();
    PrepareMap();
    EnterMap();
    Await([&] { return World().IsWorldBuilded() && Server.RoomOf(Me()); }, "the world");
    Pass(1);
    EXPECT_TRUE(Server.Complaints.empty()) << Server.Complaints.front();
}

// The land is that of an ordinary world, which the minigame then finds on the disk.
void MinigameTest::PrepareMap() {
    _map = Locator().GameData()->WorldData;
    _map.MultiplayerType = _type;
    _map.SharedInfo.UniqeId = "7";
    _map.TeamSpawnPoints = {{Team::Team_1, At()}, {Team::Team_2, At() + WayToOpponents}};
    MakeMap(_map);
    LeaveWorld();
}

void MinigameTest::ChooseMap() {
    OpenWorld(_map.WorldId);
    // The prepared data has to go in after OpenWorld and before LoadGame, so that the game loads
    // with the minigame's settings.
    Locator().GameData()->WorldData = _map;
    Locator().LoadGame();
}

void MinigameTest::EnterMap() {
    ChooseMap();
    Until([] { return Locator().GameInjected(); });
}

void MinigameTest::Pass(float seconds) {
    constexpr float Frame = 0.05f;
    // One second is 20 frames of 0.05 and takes at least 200 real milliseconds.
    for (float passed = 0; passed < seconds; passed += Frame) {
        // The line between them takes real time.
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
        Ticks(1);
    }
}

int64_t MinigameTest::Me() {
    int64_t id = 0;
    Helper::CodePlayerId(Player().PlayerId(), id);
    return id;
}

void MinigameTest::Join(int64_t user, const std::string& name, GameRoom::Send line) {
    HelloMessage hello;
    hello.UserId = user;
    hello.WorldId = Room().WorldId;
    hello.NickName = name;
    hello.MultiplayerType = _type;
    ASSERT_TRUE(Room().Takes(hello));
    Room().Enter(hello, std::move(line));
    Pass(0.5f);
}

void MinigameTest::Hit(int64_t by, float damage) {
    HitMessage hit;
    hit.TargetId = Me();
    hit.Damage = damage;
    hit.DirectionX = 1;
    Say(by, hit);
}

}  // namespace Vantor::Cubora
