#include "minigames/WholeGame.h"

#include "common/helpers/Helper.h"
#include "engine/core/Scenes.h"
#include "frame/settings/PrefsManager.h"
#include "network/webapi/EngineHttpClient.h"
#include "network/webapi/ServerAddresses.h"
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
    if (IsCompanion()) {
        ServerAddresses& addresses = ServerAddresses::Edit();
        addresses.DefaultProductionServerUrl = addresses.DefaultDevelopServerUrl = std::getenv(AddressVariable);
        addresses.ApiKey = std::getenv(KeyVariable);
        EngineHttpClient::TransferTimeout = 200;
        return;
    }
    Servers.emplace();
    setenv(AddressVariable, Servers->SecureUrl().c_str(), 1);
    setenv(KeyVariable, Servers->Key().c_str(), 1);
}

void WholeGame::SetUp() {
    TogetherTest::SetUp();
    if (!IsSkipped()) LeaveWorld();
}

void WholeGame::Enter(std::string button, std::string name) {
    const bool watches = button == "SpectatorButton";
    Transfers::BePatient();
    Await("the menu", [] { return !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
    Screen::Wait(0.5f);
    Draw("Menu");
    ASSERT_TRUE(Screen::Tap("MultiplayerButton"));
    if (!watches) ASSERT_TRUE(Screen::Tap("MinigamesButton"));
    ASSERT_TRUE(Screen::Tap(button));
    const auto banners = [] { return Engine::Scenes::FindFirst<InfiniteGridAdapter>()->VisibleBanners(); };
    Await("the list", [&] { return !Screen::Shows("Spinner") && !banners().empty(); });
    Draw("Menu-" + button);
    ASSERT_TRUE(Screen::Tap(banners()[0]->GetObject()));
    Draw("Menu-" + button + "-preview");
    ASSERT_TRUE(Screen::Tap("PlayButton"));
    if (Screen::Shows("SetAgePanel(Clone)")) {
        Draw("Menu-age");
        ASSERT_TRUE(Screen::Tap("SetAgePanel(Clone)/Window/OkButton"));
    }
    Screen::Wait(0.2f);
    if (Screen::Shows("SkinsPanel(Clone)")) {
        ASSERT_TRUE(Screen::Type("NickName", name));
        Draw("Menu-skin");
        ASSERT_TRUE(Screen::Tap("SkinsPanel(Clone)/Window/Continue"));
    }
    AwaitWorldOfServer();
}

void WholeGame::AwaitWorldOfServer() {
    Await("the world", [] { return Locator().GameInjected() && World().IsWorldBuilded(); });
    Await("the land", [] { return !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
    Await("the server", [] { return Locator().Network()->MultiplayerManager()->LastReceivedHelloForPlayer() > 0; });
}

void WholeGame::Draw(const std::string& name) {
    if (Pictures::Folder() && !IsCompanion()) Pictures::Take(name);
}

int64_t WholeGame::Me() {
    int64_t id = 0;
    Helper::CodePlayerId(Player().PlayerId(), id);
    return id;
}

}  // namespace Vantor::Cubora
