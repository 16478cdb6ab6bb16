#pragma once
#include "network/p2p/lan/LanWorldsController.h"
#include "support/Pictures.h"
#include "support/Steps.h"
#include "support/TogetherTest.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

// Worlds are opened and joined by clicks.
struct OpenWorldsTest : TogetherTest {
    OpenWorldsTest()
        : TogetherTest(GameType::Creative, Pictures::Folder() ? Pictures::Options(1280, 720) : Engine::Options{}) {}

    // Worlds are announced in real time, in which a minute of play takes six seconds.
    void SetUp() override {
        LanWorldsController::Timeout = 4;
        TogetherTest::SetUp();
    }
    static constexpr const char* Banner = "NearbyWorldBanner(Clone)";
    static void Draw(const std::string& name) {
        if (Pictures::Folder()) Pictures::Take(name);
    }
    static void OpenWorld() {
        Steps::Within(60, "the loading screen to go",
                      [] { return !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
        Screen::Escape();
        Screen::Wait(0.5f);
        Draw("GameMenu");
        Steps::Press({"OpenButton"});
        Screen::Wait(0.5f);
    }
    // From the title, with a world to find.
    static void ClickNearbyWorld() {
        Steps::Press({"MultiplayerButton"});
        Draw("Searching");
        Steps::AwaitShown(Banner, 60);
        Draw("NearbyWorlds");
        Steps::Press({Banner});
        Draw("Connecting");
    }
    static std::string Dialog() {
        Steps::Within(60, "a word", [] { return UIManager::Instance().IsOpen(PanelType::DialogPanel); });
        Screen::Wait(0.5f);
        Draw("Dialog");
        const std::string text = Screen::TextOf("Window/Message");
        Steps::Press({"Buttons/OkButton"});
        return text;
    }
};

}  // namespace Vantor::Cubora
