#include "scenarios/MenuScenario.h"

#include <fstream>

#include "frame/RandomManager.h"
#include "network/webapi/ServerAddresses.h"
#include "services/AdvertisingController.h"
#include "shared/util/EnumNames.h"
#include "support/Pictures.h"
#include "support/Transfers.h"

namespace Vantor::Cubora {

constexpr int ShortView = 7, ScenarioSeed = 42;

MenuScenario::MenuScenario() : MenuTest(Pictures::Folder() ? Pictures::Options(1280, 720) : Engine::Options{}) {}

void MenuScenario::TearDown() {
    if (!IServiceLocator::Instance()) return;
    if (Pictures::Folder()) Pictures::Take(testing::UnitTest::GetInstance()->current_test_info()->name());
    Close();
    // The addresses are shared beyond this scenario, and the next one must not ask a server that
    // has gone with it.
    ServerAddresses::Edit().CheckInternetConnectionUrl.clear();
    ServerAddresses::Edit().StorePage.clear();
}

// --- Starting

void MenuScenario::SetUpProgram() {
    Settings().SetRenderDistance(ShortView);
    RandomManager::SetSeed(ScenarioSeed);
    Transfers::BePatient();
    AwaitMenu();
}

void MenuScenario::StartGame() {
    StartProgram();
    SetUpProgram();
}

void MenuScenario::StartOnline(const std::function<void(StandInContent&)>& prepare) {
    // Server and advertising must be there, with address and answers set, before the program
    // starts and asks for them.
    Api.emplace();
    Ads.emplace();
    Api->Route("GET", "/alive", [](const auto&) { return StandInServer::Reply{}; });
    ServerAddresses::Edit().CheckInternetConnectionUrl = Api->Url() + "/alive";
    const AdvertisingViewModel advertising{.AdvertisingType = AdvertisingType::Appodeal,
                                           .InterstitialEnabled = true,
                                           .RewardedVideoEnabled = true,
                                           .Reward = Api->VideoReward};
    for (const char* method : {"GET", "POST"}) Api->Answer(method, "/Advertising", advertising);
    if (prepare) prepare(*Api);
    StartGame();
    Within(10, "advertising", [] { return AdvertisingController::Instance().AdWrapperInitialized(); });
}

void MenuScenario::Restart() {
    // Api, Games and Ads are left as they are, so the program comes back to the same server and
    // what it has stored.
    Close();
    StartAgain();
    SetUpProgram();
}

// --- Panels

void MenuScenario::AwaitPanel(PanelType type) {
    // There may be no panel yet, so that is checked before its type is compared.
    Within(5, ToString(type), [type] { return UIManager::Instance().ActivePanel() && Active() == type; });
}

void MenuScenario::Sleep(float seconds) {
    constexpr float LongFrame = 0.1f;
    // Time is used up in whole frames: 0.25 s takes three and lasts 0.3 s, while zero or less
    // takes none.
    for (; seconds > 0; seconds -= LongFrame) {
        Engine::Step(LongFrame);
        Engine::Settle();
    }
}

// --- Worlds

void MenuScenario::AwaitHud() {
    AwaitWorld();
    AwaitPanel(PanelType::PlayerHUDPanel);
}

void MenuScenario::PlayNew(const NewWorld& world) {
    // A first world starts by a single tap instead of an order, so an older one has to exist. The
    // check keeps a second call from saving it again.
    if (!IsWorldInList("Older", GameType::Survival)) SaveWorld("Older", GameType::Survival);
    OrderWorld(world);
    AwaitHud();
}

void MenuScenario::PlayAtOnce(const char* gameTypeButton) {
    Press({"SingleplayerButton", gameTypeButton});
    AwaitHud();
}

void MenuScenario::PlayListed(const std::string& name) {
    Insist(Screen::Tap(BannerNamed(name)));
    Press({"PlayButton"});
    Insist(Transfers::Await([] { return Locator().GameInjected(); }));
    AwaitHud();
}

void MenuScenario::Edit(const std::string& name) {
    Insist(Screen::Tap(BannerNamed(name).GetTransform().Find("EditButton")->GetObject()));
    AwaitPanel(PanelType::WorldSettingsPanel);
}

bool MenuScenario::IsWorldInList(const std::string& name, GameType type) {
    return std::ranges::any_of(SavedWorlds(), [&](const auto& game) {
        return game->WorldData.GameType == type && PureWorldNameHelper::GetPureWorldName(game->WorldData) == name;
    });
}

void MenuScenario::PublishWorld(const std::string& name) {
    const WorldData world =
        SaveWorld(name, GameType::Creative, [](WorldData& own) { own.WorldType = WorldType::Flat; });
    const auto icon = Engine::EncodePng(Engine::Picture(64, 36, {90, 160, 70, 255}));
    std::filesystem::create_directories(FolderOf(world) / "screenshots");
    // The stream is a temporary and closes at the end of the statement, so the file is written out
    // before the upload.
    std::ofstream(FolderOf(world) / "screenshots/icon.jpg", std::ios::binary) << std::string(icon.begin(), icon.end());

    const auto game = std::make_shared<GameData>();
    game->WorldData = world;
    // The callback given to Upload is empty, so the arrival is noticed by the server's list
    // growing.
    const size_t before = Api->Worlds.size();
    Locator().Network()->PregeneratedWorlds()->Upload(Locator(), game, false, [](auto...) {});
    Insist(Transfers::Await([&] { return Api->Worlds.size() > before; }));
    AwaitMenu();
    // Deleted after the server has the world, not before. The cache goes too, or it could still
    // list the local copy.
    std::filesystem::remove_all(FolderOf(world));
    Locator().DataCache()->InvalidateAllCache();
}

void MenuScenario::OpenWorldsOfOthers() {
    Press({"MultiplayerButton", "SpectatorButton"});
}

void MenuScenario::StartWithWorldToVisit(const std::string& name) {
    // Comes first because StartOnline runs the lambda, which uses Games, before it starts the
    // program.
    Games.emplace();
    StartOnline([this](StandInContent& api) { Games->Join(api); });
    PublishWorld(name);
}

void MenuScenario::Visit(const std::string& name, std::initializer_list<const char*> steps) {
    OpenWorldsOfOthers();
    Insist(Screen::Tap(BannerNamed(name)));
    Press(steps);
    Insist(Transfers::Await([] { return Locator().GameInjected(); }));
    AwaitHud();
}

// --- Advertising

bool MenuScenario::WatchInterstitial() {
    using enum AppodealPlugin::Report;
    // The test plays the plugin's part: it reports Shown and Closed itself and leaves time after
    // both for the program to react. Without a show call nothing is reported.
    if (!std::ranges::count(Ads->Calls(), fmt::format("show {}", int(AppodealPlugin::Interstitial)))) return false;
    Ads->Tell(AppodealPlugin::Interstitial, Shown);
    Screen::Wait(1);
    Ads->Tell(AppodealPlugin::Interstitial, Closed);
    Screen::Wait(0.1f);
    return true;
}

void MenuScenario::OfferVideo() {
    Ads->Tell(AppodealPlugin::RewardedVideo, AppodealPlugin::Report::Loaded);
}

}  // namespace Vantor::Cubora
