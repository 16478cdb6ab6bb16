#pragma once
#include <gmock/gmock.h>

#include "common/PathHelper.h"
#include "engine/ui/Text.h"
#include "frame/texts/Localized.h"
#include "sharing/Files.h"
#include "support/GameSession.h"
#include "support/Pictures.h"
#include "support/RecordedAnalytics.h"
#include "support/Screen.h"
#include "support/StandInContent.h"
#include "support/Transfers.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "ui/menu/worlds/InfiniteGridAdapter.h"
#include "ui/menu/worlds/WorldBanner.h"
#include "world/persistence/DataCache.h"

namespace Vantor::Cubora {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using Transfers::Await;

// The real program in its menu, with a server. With PICTURES set, it is drawn.
class SharingTest : public GameSession {
protected:
    // A size of 1280 by 720 is asked for only when there is a folder for pictures; otherwise the
    // default options hold.
    SharingTest() : SharingTest(Pictures::Folder() ? Pictures::Options(1280, 720) : Engine::Options{}) {}
    explicit SharingTest(const Engine::Options& options) : GameSession(options) {}
    void SetUp() override {
        StartProgram(7);
        Transfers::BePatient();
        Screen::Wait(0.1f);
    }
    void TearDown() override { Close(); }

    static PregeneratedWorldsController& Worlds() { return *Locator().Network()->PregeneratedWorlds(); }
    static PregeneratedBlueprintsController& Blueprints() { return *Locator().Network()->PregeneratedBlueprints(); }
    static fs::path Data() { return Engine::Folders::Persistent(); }
    static DataCache::Worlds SavedWorlds() {
        Locator().DataCache()->InvalidateAllCache();
        return Locator().DataCache()->GetGameDatas();
    }
    // A record with a picture, and a file in place of land.
    static std::shared_ptr<GameData> SaveWorld(const std::string& name) {
        auto game = std::make_shared<GameData>();
        game->WorldData.GameType = GameType::Creative;
        game->WorldData.WorldType = WorldType::Flat;
        // This comes before saving and before the two files below, whose folder is found from
        // WorldId.
        WorldHelper::CompleteNewWorld(*game, name);
        Locator().SaveManager()->SerializeWorld(*game);
        Files::Put(FolderOf(*game) / "screenshots/icon.jpg", Files::Picture(6));
        Files::Put(FolderOf(*game) / "land", std::string(300'000, 'x'));
        return game;
    }
    static fs::path FolderOf(const GameData& game) { return PathHelper::WorldPath("", game.WorldData.WorldId); }
    // Such a world on the server, and not on the device.
    void Publish(const std::string& name) {
        const auto game = SaveWorld(name);
        // Counted before the upload, since worlds published earlier in a test stay in the list;
        // only a higher count tells that this one has arrived.
        const size_t before = Api.Worlds.size();
        Worlds().Upload(Locator(), game, false, [](auto...) {});
        ASSERT_TRUE(Await([&] { return Api.Worlds.size() > before && !IsLoading(); }));
        fs::remove_all(FolderOf(*game));
        // Called for its effect alone: the cache is emptied and filled again, so it no longer
        // holds the world whose folder has just been removed.
        SavedWorlds();
    }

    static PanelType Active() { return UIManager::Instance().ActivePanel()->Type(); }
    static bool IsLoading() { return UIManager::Instance().LoadingScreenPanel().IsOpen(); }
    static testing::AssertionResult Go(std::initializer_list<const char*> way) {
        // Stops at the first tap that fails and returns that failure, so the remaining paths are
        // not tried on the wrong panel.
        for (const char* path : way)
            if (auto tapped = Screen::Tap(path); !tapped) return tapped;
        return testing::AssertionSuccess();
    }
    static std::vector<WorldBanner*> Banners() {
        return Engine::Scenes::FindFirst<InfiniteGridAdapter>()->VisibleBanners();
    }
    static testing::AssertionResult TapFirstBanner() {
        // An empty list becomes a failed assertion, so index 0 is read only when there is a
        // banner.
        return Banners().empty() ? testing::AssertionFailure() << "The list is empty"
                                 : Screen::Tap(Banners()[0]->GetObject());
    }
    static bool Says(UIElement text) {
        const auto labels = Engine::Scenes::FindAll<Engine::Text>();
        return std::ranges::any_of(labels, [&](const auto& label) { return label->GetText() == Localized(text); });
    }
    static void Draw(const std::string& name) {
        if (Pictures::Folder()) Pictures::Take(name);
    }
    // Which failures are logged depends on the request that they hit; exceptions never are.
    void ForgiveLoggedFailures() {
        for (const std::string& error : errors) EXPECT_THAT(error, testing::Not(HasSubstr("Got exception")));
        // Emptied so that a later check of the list sees only what is logged after this call.
        errors.clear();
    }

    StandInContent Api;
    RecordedAnalytics Recorded;
};

}  // namespace Vantor::Cubora
