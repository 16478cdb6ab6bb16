#pragma once
#include <gmock/gmock.h>
#include <optional>

#include "menu/MenuTest.h"
#include "support/GameServerInFrames.h"
#include "support/RecordedAds.h"
#include "support/RecordedAnalytics.h"
#include "support/StandInContent.h"
#include "support/Steps.h"

namespace Vantor::Cubora {

using namespace Steps;

// A visit to the menus from the first start of the program on, which each scenario begins itself: as the game is
// shipped, or with a server and advertising. With PICTURES set, the last moment is drawn.
class MenuScenario : public MenuTest {
protected:
    static constexpr const char* QuestNotice = "Banner/Card";

    MenuScenario();
    void SetUp() override {}
    void TearDown() override;

    // --- Starting
    void StartGame();
    // `prepare` gives the server its answers.
    void StartOnline(const std::function<void(StandInContent&)>& prepare = nullptr);
    void Restart();

    // --- Panels
    static void AwaitPanel(PanelType type);
    // In long frames.
    static void Sleep(float seconds);
    static IGameSettings& Settings() { return *Locator().GameSettings(); }

    // --- Worlds, from the title
    static void PlayNew(const NewWorld& world);
    static void PlayFlat() { PlayNew({.IsFlat = true}); }
    // By the one tap that is enough for a first world.
    static void PlayAtOnce(const char* gameTypeButton);
    // From an open list.
    static void PlayListed(const std::string& name);
    static void Edit(const std::string& name);
    static const WorldData& Played() { return Locator().GameData()->WorldData; }
    static bool IsWorldInList(const std::string& name, GameType type);
    // Makes a flat world, and leaves it on the server alone.
    void PublishWorld(const std::string& name);
    static void OpenWorldsOfOthers();
    // Starts with a game server, and a world on it.
    void StartWithWorldToVisit(const std::string& name);
    // The steps lead from its banner into the world.
    static void Visit(const std::string& name, std::initializer_list<const char*> steps);

    // --- Advertising
    // Whether one came since the last question. It is watched and closed.
    bool WatchInterstitial();
    void OfferVideo();

    std::optional<StandInContent> Api;
    std::optional<GameServerInFrames> Games;
    std::optional<RecordedAds> Ads;
    RecordedAnalytics Recorded;

private:
    static void AwaitHud();
    void SetUpProgram();
};

}  // namespace Vantor::Cubora
