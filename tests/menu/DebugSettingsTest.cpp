/*
 * Tests the debug page of the settings: number fields that correct what is typed, and the choice
 * of a server. Edit and Apply raise the events of the controls themselves instead of tapping, so
 * that the page's handlers run at once and the result can be read in the next line.
 */
#include "engine/ui/DropDown.h"
#include "frame/settings/PrefsManager.h"
#include "menu/MenuTest.h"
#include "network/webapi/INetRoot.h"
#include "support/Pictures.h"
#include "ui/menu/settings/SettingsPanelOptions.h"

namespace Vantor::Cubora {

class DebugSettingsTest : public MenuTest {
protected:
    DebugSettingsTest() : MenuTest(Pictures::Options(1280, 720)) {}

    // Opens the settings directly on the debug page, which works from the menu as well as inside a
    // world.
    static void OpenPage() {
        auto options = std::make_shared<SettingsPanelOptions>();
        options->PanelType = PanelType::DebugSettingsSubPanel;
        UIManager::Instance().Show(PanelType::SettingsPanel, options);
        Screen::Wait(0.05f);
    }
    // What the field shows afterwards.
    static std::string Edit(const std::string& row, const std::string& text) {
        // Setting the text does not by itself end the editing, so the event is raised by hand. Its
        // handler may rewrite the field, and that corrected text is what is returned.
        const auto field = Engine::Scenes::Find(row + "/Field")->GetComponent<Engine::TextField>();
        field->SetText(text);
        field->endEdit.Raise(text);
        return field->GetText();
    }
    static void Apply() { Engine::Scenes::Find("ChangeServer")->GetComponent<Engine::Button>()->clicked.Raise(); }
};

TEST_F(DebugSettingsTest, NumbersAreHeldInTheirBounds) {
    CreateWorld(1, GameType::Creative, WorldType::Flat);
    EnterWorld();
    AwaitLoadingScreen();
    OpenPage();
    Pictures::Take("DebugSettings");
    // The rows build on each other: "many" is no number, and the 5 shown is the value left by the
    // row before. The largest 32-bit number must also end at the upper bound, 37.
    const std::array<const char*, 3> cases[] = {{"CustomRenderDistMax", "30", "30"},
                                                {"CustomRenderDistMax", "2147483647", "37"},
                                                {"CustomRenderDistMin", "-9", "-1"},
                                                {"CustomFps", "200", "120"},
                                                {"CustomFps", "2", "5"},
                                                {"CustomFps", "many", "5"},
                                                {"PlayerRunSpeedUp", "25", "10.0"},
                                                {"PlayerRunSpeedUp", "nan", "10.0"}};
    for (const auto& [row, typed, shown] : cases) EXPECT_EQ(Edit(row, typed), shown) << row << " " << typed;
    EXPECT_EQ(Locator().GameSettings()->MaxWorldSize(), 41);

    ASSERT_TRUE(Go({"GameTab"}));
    EXPECT_FALSE(Screen::Shows("DebugSettings"));
}

TEST_F(DebugSettingsTest, ADoubtfulServerIsSetAfterASecondTap) {
    OpenPage();
    // The entries of the list stand in the order of the enum, so its number serves as the index.
    Engine::Scenes::Find("Servers")->GetComponent<Engine::DropDown>()->SetValue(int(ServerType::Custom));
    Edit("ServerIP", "localhost");
    Apply();
    // The first tap has only raised a notification; nothing is stored until the button in it is
    // tapped.
    EXPECT_FALSE(PrefsManager::I().ServerType.HasKey());
    Screen::Wait(1);
    // The button is found through the notification that holds it, as the copy made at run time has
    // "(Clone)" in its name.
    ASSERT_TRUE(Screen::Tap(
        Engine::Scenes::Find("PopUpNotificationPanel(Clone)")->GetComponentInChildren<Engine::Button>()->GetObject()));
    EXPECT_EQ(PrefsManager::I().CustomServerUrl.Get(), "localhost");

    // This address takes effect from Apply alone, with no second tap.
    Edit("ServerIP", "::1");
    Apply();
    EXPECT_EQ(Locator().Network()->NetRoot()->CustomServerUrl(), "::1");
}

}  // namespace Vantor::Cubora
