/*
 * Walks through the rows of EveryPanel() at two screen shapes, opening each panel, taking its
 * picture, looking for labels without a text and buttons without a handler, and closing it again.
 * One test does this in a survival world first and then in the menu, since a row is tried only in
 * the place it names. The second test guards the table itself, so that a new panel kind cannot be
 * left out of the walk unnoticed.
 */
#include "support/EveryPanel.h"

#include "engine/ui/RectTransform.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"
#include "player/IPlayerStats.h"
#include "player/avatar/input/PointerEventsHandler.h"
#include "shared/util/EnumNames.h"
#include "support/Pictures.h"
#include "support/PlayTest.h"
#include "support/Screen.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/Panel.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

struct ScreenShape {
    const char* Name;
    int Width, Height;
};

// PANEL=ChestPanel picks one kind.
class EveryPanelTest : public PlayTest, public testing::WithParamInterface<ScreenShape> {
protected:
    EveryPanelTest() : PlayTest(GameType::Survival, OptionsFor(GetParam())) {}

    // Static because the constructor calls it before the base class exists. Without a folder for
    // pictures nothing has to be drawn, so the engine runs headless.
    static Engine::Options OptionsFor(const ScreenShape& shape) {
        Engine::Options options = Pictures::Options(shape.Width, shape.Height);
        if (!Pictures::Folder()) options.mode = Engine::RunMode::Headless;
        return options;
    }

    // Splits the time into four frames, settling after each, so that 0.6 s passes as four steps of
    // 0.15 s and work spread over several frames gets them.
    static void Pass(float seconds) {
        for (int i = 0; i < 4; i++) {
            Engine::Step(seconds / 4);
            Engine::Settle();
        }
    }

    static void Draw(PanelType type) { Pictures::Take(ToString(type) + "-" + GetParam().Name); }

    static void ExpectNoDeadEnds(Engine::SceneObject& panel) {
        for (const auto& label : panel.GetComponentsInChildren<Engine::Text>()) {
            EXPECT_NE(label->GetText(), "Not localized") << label->GetObject().Name();
        }
        for (const auto& button : panel.GetComponentsInChildren<Engine::Button>()) {
            const std::string& name = button->GetObject().Name();
            // The HUD's pad is held, not clicked; a dialog's background may only keep taps from what is behind it.
            if (!button->Interactable() || button->GetComponent<PointerEventsHandler>() || name == "Background")
                continue;
            EXPECT_FALSE(button->clicked.Empty()) << name << " does nothing";
        }
    }

    // A panel that fails to open ends the walk for this place, because the assertion returns from
    // this function; the test that called it goes on.
    static void OpenAndClose(PanelCase::Place place) {
        UIManager& manager = UIManager::Instance();
        Pass(1.2f);  // the loading screen goes
        for (const PanelCase& row : EveryPanel()) {
            const char* only = std::getenv("PANEL");
            // Without PANEL the pointer is null and the place alone decides.
            if (row.In != place || (only && ToString(row.Type) != only)) continue;
            SCOPED_TRACE(ToString(row.Type));
            // The main panel is expected to be open already and lies beneath the others, so it is
            // checked and drawn but neither shown nor closed here.
            if (row.Type != manager.GetMainPanelType()) manager.Show(row.Type, row.Options());
            Pass(0.6f);
            ASSERT_TRUE(manager.IsOpen(row.Type));
            Draw(row.Type);
            Panel& panel = *manager.GetPanel(row.Type);
            ExpectNoDeadEnds(panel.GetObject());
            if (row.Type == manager.GetMainPanelType()) continue;
            if (panel.IsInnerPanel()) {
                panel.Close(false);
            } else if (panel.SystemBackButtonEnabled()) {
                Screen::Escape();
            } else {
                manager.RaiseBackClicked(false);
            }
            EXPECT_FALSE(panel.IsOpen());
        }
    }
};

TEST_P(EveryPanelTest, OpensAndCloses) {
    Give(ItemId::Dirt, 24);
    Stats().SetHealth(13);
    Stats().SetArmor(7);
    Stats().SetTotalExperience(48);
    OpenAndClose(PanelCase::Place::World);
    // The settings change while the HUD is up; the two Escapes open the game menu and close it
    // again, so the HUD returns with them before its picture is taken.
    Locator().GameSettings()->SetFPSIndicator(true);
    Locator().GameSettings()->SetUseJoystick(true);
    Screen::Escape();
    Screen::Escape();
    Pass(0.1f);
    Pictures::Take(std::string("PlayerHUDPanelWithJoystick-") + GetParam().Name);
    LeaveWorld();
    // Has to come straight after leaving the world, as the next walk begins by letting the loading
    // screen go.
    Draw(PanelType::LoadingScreenPanel);
    OpenAndClose(PanelCase::Place::Menu);
}

using PanelTemplates = EngineTest;

TEST_F(PanelTemplates, EachHasItsRow) {
    for (PanelType type : ValuesOf<PanelType>()) {
        // Inner panels and the loading screen need no row of their own. For the rest a forgotten
        // row counts 0 and a doubled one 2, and both fail.
        const bool seenWithOthers = PanelTraits::Of(type).Inner || type == PanelType::LoadingScreenPanel;
        if (seenWithOthers || !UIManager::HasPanel(type)) continue;
        EXPECT_EQ(std::ranges::count(EveryPanel(), type, &PanelCase::Type), 1) << ToString(type);
    }
}

INSTANTIATE_TEST_SUITE_P(Shapes, EveryPanelTest,
                         testing::Values(ScreenShape{"4x3", 1024, 768}, ScreenShape{"21x9", 1680, 720}),
                         [](const auto& info) { return info.param.Name; });

}  // namespace Vantor::Cubora
