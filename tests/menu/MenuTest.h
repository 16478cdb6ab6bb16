#pragma once
#include "common/PathHelper.h"
#include "engine/input/Input.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextField.h"
#include "frame/records/GameData.h"
#include "frame/settings/PrefsManager.h"
#include "support/GameSession.h"
#include "support/Screen.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "world/persistence/DataCache.h"

namespace Vantor::Cubora {

// The real program, standing in its menu.
class MenuTest : public GameSession {
protected:
    using GameSession::GameSession;
    void SetUp() override {
        StartProgram();
        Screen::Wait(0.1f);
    }
    void TearDown() override { Close(); }

    static PanelType Active() { return UIManager::Instance().ActivePanel()->Type(); }
    static DataCache::Worlds SavedWorlds() {
        Locator().DataCache()->InvalidateAllCache();
        return Locator().DataCache()->GetGameDatas();
    }
    // A world's record on the disk, without any land.
    static WorldData SaveWorld(const std::string& name, GameType type,
                               std::function<void(WorldData&)> change = nullptr) {
        GameData game;
        game.WorldData.GameType = type;
        WorldHelper::CompleteNewWorld(game, name);
        if (change) change(game.WorldData);
        Locator().SaveManager()->SerializeWorld(game);
        PrefsManager::I().FirstEnter.Set(true);  // else the first tap leads straight into it
        return game.WorldData;
    }
    static std::filesystem::path FolderOf(const WorldData& world) { return PathHelper::WorldPath("", world.WorldId); }

    // Taps one after the other.
    static testing::AssertionResult Go(std::initializer_list<const char*> way) {
        for (const char* path : way)
            if (auto tapped = Screen::Tap(path); !tapped) return tapped;
        return testing::AssertionSuccess();
    }
    // Clicks a slider at this share of its length.
    static void Slide(const std::string& path, float share) {
        const Engine::Rect area = Engine::Scenes::Find(path)->GetRectTransform()->ScreenRect();
        Screen::TapAt({area.x + 1 + (area.width - 2) * share, area.y + area.height / 2});
    }
    // From its middle by so many pixels; the pointer rests before it lets go.
    static void Drag(const Engine::SceneObject& object, Engine::Vector2 by) {
        constexpr int Steps = 6;
        const Engine::Rect area = object.GetRectTransform()->ScreenRect();
        for (int step = 0; step <= Steps; step++) {
            Engine::Input::MoveMouse(Engine::Vector2{area.x + area.width / 2, area.y + area.height / 2} +
                                     by * (float(step) / Steps));
            if (step == 0) Engine::Input::PressMouse();
            Screen::Wait(step < Steps ? 0.05f : 1);
        }
        Engine::Input::ReleaseMouse();
        Screen::Wait(0.05f);
    }
    // Of the world list, from the top left; null when there are fewer.
    static Engine::SceneObject* Banner(size_t index);
    static std::vector<std::string> ListedNames();
    void AwaitGame() {
        Until([] { return Locator().GameInjected(); });
    }
    void AwaitLoadingScreen() {
        Until([] { return !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
    }
};

}  // namespace Vantor::Cubora
