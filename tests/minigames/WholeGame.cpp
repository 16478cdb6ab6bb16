/*
 * Leads a player by taps from the menu into a game on real servers, and gives him the moves that
 * the tests share. The constructor runs in the test's own program and in its companions: the first
 * starts the servers and leaves their address and key in the environment, the others read them
 * there. Enter and Watch both go through Find, which returns when the world stands and the server
 * has been heard. The moves need that world. They are static, so that a companion can be told to
 * make them as well.
 */
#include "minigames/WholeGame.h"

#include "engine/core/Scenes.h"
#include "entities/ai/SpawnManagerBase.h"
#include "network/PlayerCodes.h"
#include "network/minigames/Spectator.h"
#include "network/webapi/EngineHttpClient.h"
#include "network/webapi/ServerAddresses.h"
#include "shared/util/EnumNames.h"
#include "support/Transfers.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "ui/menu/worlds/InfiniteGridAdapter.h"
#include "ui/menu/worlds/WorldBanner.h"

namespace Vantor::Cubora {

namespace {
// How companions find the servers of the test's own program.
constexpr const char *AddressVariable = "SERVER_ADDRESS", *KeyVariable = "SERVER_KEY";
}  // namespace

// Only the test's own game is drawn, and only when somebody wants to see it.
static Engine::Options OptionsOfProgram(bool isCompanion) {
    return Pictures::Folder() && !isCompanion ? Pictures::Options(1280, 720) : Engine::Options{};
}

WholeGame::WholeGame() : TogetherTest(GameType::Creative, OptionsOfProgram(IsCompanion())) {
    // The variables are set by the test's own program before it invites anybody. Both addresses
    // are replaced, so it doesn't matter which of them a companion would choose.
    if (IsCompanion()) {
        ServerAddresses& addresses = ServerAddresses::Edit();
        addresses.DefaultProductionServerUrl = addresses.DefaultDevelopServerUrl = std::getenv(AddressVariable);
        addresses.ApiKey = std::getenv(KeyVariable);
        EngineHttpClient::TransferTimeout = 200;
        return;
    }
    // Stays empty in a companion, so Room and whatever else reaches for Servers belongs to the
    // test's own program.
    Servers.emplace();
    Servers->Games.Rules.Silence = 250;  // the games wait for each other, however long that takes
    // The 1 overwrites what an earlier test of the same program has left, whose servers are gone
    // by now.
    setenv(AddressVariable, Servers->SecureUrl().c_str(), 1);
    setenv(KeyVariable, Servers->Key().c_str(), 1);
}

void WholeGame::SetUp() {
    TogetherTest::SetUp();
    // The base leaves the player in a world, but these tests begin at the menu. A skipped test has
    // no world to leave.
    if (!IsSkipped()) LeaveWorld();
}

void WholeGame::Enter(MultiplayerType type, std::string name) {
    Find("MinigamesButton", ToString(type) + "Button", MinigameServers::IdOf(type), name);
}

void WholeGame::EnterWith(const std::vector<Companion*>& companions, MultiplayerType type) {
    // The companions are set going first and gathered last, with the own player's entry in
    // between, so all of them walk in together. The lambda captures nothing and gets its values as
    // arguments.
    for (Companion* companion : companions)
        companion->Begin([](MultiplayerType type, std::string name) { Enter(type, name); }, type, companion->Name());
    Enter(type, "Max");
    for (Companion* companion : companions) companion->Finish();
    Await("the start", [] { return Game().IsMinigameInProgress(); });
}

void WholeGame::Watch(MultiplayerType type, std::string name) {
    // No group here, as the list for spectators hangs directly under the multiplayer button.
    Find("", "SpectatorButton", MinigameServers::IdOf(type), name);
}

// A failed ASSERT ends this method but not the test, so a test that can't go on without the world
// wraps the call in ASSERT_NO_FATAL_FAILURE.
void WholeGame::Find(const std::string& group, const std::string& list, const std::string& map,
                     const std::string& name) {
    Transfers::BePatient();
    Await("the menu", [] { return !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
    Screen::Wait(0.5f);
    Draw("Menu");
    ASSERT_TRUE(Screen::Tap("MultiplayerButton"));
    if (!group.empty()) {
        ASSERT_TRUE(Screen::Tap(group));
    }
    ASSERT_TRUE(Screen::Tap(list));
    // Looked up anew each time, as the list shows other banners while it fills. Null until the
    // map's own is among them.
    const auto banner = [&]() -> WorldBanner* {
        for (WorldBanner* each : Engine::Scenes::FindFirst<InfiniteGridAdapter>()->VisibleBanners())
            if (each->SharedWorldId() == map) return each;
        return nullptr;
    };
    Await("the list", [&] { return !Screen::Shows("Spinner") && banner(); });
    Draw("Menu-" + list);
    ASSERT_TRUE(Screen::Tap(banner()->GetObject()));
    Draw("Menu-" + list + "-preview");
    ASSERT_TRUE(Screen::Tap("PlayButton"));
    // The panels for age and skin are answered if they come, and passed over if they don't.
    if (Screen::Shows("SetAgePanel(Clone)")) {
        Draw("Menu-age");
        ASSERT_TRUE(Screen::Tap("SetAgePanel(Clone)/Window/OkButton"));
    }
    Screen::Wait(0.2f);
    if (Screen::Shows("SkinsPanel(Clone)")) {
        ASSERT_TRUE(Screen::Type("NickName", name));
        Draw("Menu-skin");
        Await("the skins", [] { return Screen::Shows("SkinsPanel(Clone)/Window/Continue"); });
        ASSERT_TRUE(Screen::Tap("SkinsPanel(Clone)/Window/Continue"));
    }
    AwaitWorldOfServer();
}

// Three waits, one behind the other: the world is built, the loading screen goes, and the first
// hello arrives. The screen may take two seconds at most after the world is built.
void WholeGame::AwaitWorldOfServer() {
    Await("the world", [] { return Locator().GameInjected() && World().IsWorldBuilded(); });
    const float built = Engine::Clock::RealNow();
    Await("the land", [] { return !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
    EXPECT_LT(Engine::Clock::RealNow() - built, 2) << "nobody waits for land around another place";
    Await("the server", [] { return Locator().Network()->MultiplayerManager()->LastReceivedHelloForPlayer() > 0; });
}

void WholeGame::Draw(const std::string& name) {
    if (Pictures::Folder() && !IsCompanion()) Pictures::Take(name);
}

void WholeGame::GoTo(Vector3i cell, float yaw) {
    StandAt(cell, yaw);
    // Anything but Void beneath will do, even air, so a cell above an abyss can be waited for,
    // too.
    Await("the land there", [&] { return World().GetBlock(cell + Vector3i::Down).ItemId() != ItemId::Void; });
}

Spectator* WholeGame::FindPlayer(int64_t user) {
    for (Entity* entity : Locator().SpawnManager()->Entities())
        if (auto* other = dynamic_cast<Spectator*>(entity); other && other->UserId() == user) return other;
    return nullptr;
}

void WholeGame::Defeat(int64_t victim, ItemId weapon, int distance) {
    // False for who is dead and for who isn't there, so both count as defeated.
    const auto stands = [&] { return FindPlayer(victim) && !FindPlayer(victim)->IsDead(); };
    Await("he is known", stands);
    // A failed Await ends only itself. Without this second look the next line would follow a null
    // pointer.
    ASSERT_TRUE(stands());
    GoTo(Map().TeamSpawnPoints.at(FindPlayer(victim)->Team()) + Vector3i(0, 0, distance), 180);
    Await("he is near", [&] { return stands() && FindPlayer(victim)->VoxelPosition().y > 0; });
    Player().Hotbar().SetItem(*Give(weapon, 16));
    const int press = weapon == ItemId::Snowball ? 8 : 1;  // a short one doesn't throw
    // Each hit pushes him away.
    for (int hits = 0; hits < 30 && stands(); hits++) {
        StandAt(FindPlayer(victim)->VoxelPosition() + Vector3i(0, 0, distance), 180);
        LookAt(FindPlayer(victim)->Position() + Engine::Vector3::Up * 0.3f);
        Hold(press);
        Ticks(10);
    }
    ASSERT_FALSE(stands());
}

void WholeGame::LeaveByTheResults() {
    Await("the results", [] { return Screen::Shows("MinigameResultsPanel(Clone)"); });
    Ticks(40);
    // The name is taken from the map while the game is still there, before the taps lead away from
    // it.
    Draw(ToString(Map().MultiplayerType) + "-results");
    ASSERT_TRUE(Screen::Tap("ExitButton"));
    ASSERT_TRUE(Screen::Tap("OkButton"));  // yes, the world was liked
    Until([] { return Locator().MenuInjected(); });
}

int64_t WholeGame::Me() {
    int64_t id = 0;
    Helper::CodePlayerId(Player().PlayerId(), id);
    return id;
}

}  // namespace Vantor::Cubora
