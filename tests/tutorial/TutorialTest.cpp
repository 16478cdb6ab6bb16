/*
 * Plays the basic tutorial through the game's own screen and input, and checks which steps show,
 * in what order, and what is left afterwards. PlayUntil is the core: AwaitStep names the open
 * step, Obey does what it asks by pointer or by keys, and the names collected are compared with
 * lists joined from single lessons. The fixture gives the player settings that differ from those
 * the tutorial imposes, so that ExpectNoTrace can tell whether they came back. Skipping and
 * starting anew let one test go through many lessons.
 */
#include <fmt/format.h>

#include "common/Utils.h"
#include "engine/platform/Preferences.h"
#include "entities/ai/SpawnManagerBase.h"
#include "frame/settings/PrefsManager.h"
#include "player/building/BuildManager.h"
#include "support/Pictures.h"
#include "support/PlayTest.h"
#include "support/Screen.h"
#include "ui/UIManager.h"
#include "ui/tutorial/TutorialBasic.h"
#include "ui/widgets/TutorialArrowIcon.h"

namespace Vantor::Cubora {
namespace {

using Names = std::vector<std::string>;
using Tutorial::TutorialStageBase;

// Each list is one lesson. The names are those of the steps' scene objects, which AwaitStep
// returns.
const Names Basics{"Start", "LookAround", "Move", "Jump"}, Flying{"DoubleClickJump", "Up", "Down", "DoubleClickFly"},
    Buttons{"ShowButtons"}, Weather{"WeatherOn", "RainOn", "RainOff", "WeatherOff"},
    Building{"InventoryEnter", "ClickBlock", "InventoryExit", "BuildBlock", "DestroyBlock"}, End{"TutorialFinish"};

Names Joined(std::initializer_list<Names> lessons) {
    Names all;
    for (const Names& lesson : lessons) all.insert(all.end(), lesson.begin(), lesson.end());
    return all;
}

// A left-handed player with a joystick, who likes it hard, enters their first world.
class Lesson : public PlayTest {
protected:
    explicit Lesson(GameType type = GameType::Survival)
        : PlayTest(type, Pictures::Folder() ? Pictures::Options(1280, 720) : Engine::Options{}) {
        using Engine::Preferences::SetInt;
        // Set in the constructor, before SetUp runs. With both flags at 0 neither kind of lesson
        // counts as passed.
        SetInt("TutorialBasicSurvivalPassed", 0);
        SetInt("TutorialBasicCreativePassed", 0);
        SetInt("PerformanceAfterTests", int(DevicePerformance::High));
        SetInt("LeftHand", 1);
        SetInt("UseJoystick", 1);
        // The lesson itself plays on Peaceful with the jump button on the right, so a setting that
        // isn't restored shows in ExpectOwnSettings.
        SetInt("Difficulty", int(LevelDifficulty::Hard));
    }

    // Survival and creative have separate flags; the world's game type decides which one counts.
    static auto& Passed() {
        const bool creative = Locator().GameData()->WorldData.GameType == GameType::Creative;
        return creative ? PrefsManager::I().TutorialBasicCreativePassed : PrefsManager::I().TutorialBasicSurvivalPassed;
    }

    // The name of the step that shows after the pause; empty once the tutorial is over.
    static std::string AwaitStep() {
        for (int tick = 0; tick < 60; tick++) {
            Ticks(1);
            const auto root = Engine::Scenes::Find("TutorialBasic");
            if (!root) return "";
            // Stages can contain stages, so this goes down to the innermost current step. Between
            // steps it can be missing or not yet open, and then another tick is waited for.
            Tutorial::TutorialStepBase* step = root->GetComponent<TutorialStageBase>().Get();
            while (auto* stage = dynamic_cast<TutorialStageBase*>(step)) step = stage->CurrentStep();
            if (step && step->IsOpen()) return step->GetObject().Name();
        }
        // Not empty, so that a stuck tutorial isn't taken for a finished one.
        return "(no step shows)";
    }

    static Engine::Vector2 MiddleOf(const Engine::SceneObject& object) {
        const Engine::Rect area = object.GetRectTransform()->ScreenRect();
        return {area.x + area.width / 2, area.y + area.height / 2};
    }

    static bool JumpsOnTheLeft() { return Engine::Scenes::Find("Actions")->GetRectTransform()->Pivot().x == 0; }

    static void Drag() {
        Engine::Vector2 point{300, 250};
        Engine::Input::MoveMouse(point);
        Engine::Input::PressMouse();
        // The pointer goes from x 300 to 360 in steps of 20, with a tick before each, so that the
        // game sees a movement and not a jump.
        for (int i = 0; i < 3; i++) {
            Ticks(1);
            Engine::Input::MoveMouse(point = point + Engine::Vector2{20, 0});
        }
        Engine::Input::ReleaseMouse();
    }

    // Clicks the control that the arrow points at.
    static void Press(float seconds = 0) {
        // Looked up on each press, as the arrow may have moved on. A failed assertion leaves only
        // this method; PlayUntil then stops through HasFailure.
        const auto hook = Engine::Scenes::FindFirst<TutorialPointerHandler>();
        ASSERT_TRUE(hook) << "the arrow points at nothing";
        ASSERT_TRUE(Screen::Hold(hook->GetObject(), seconds));
    }

    // Does what the step says.
    void Obey(const std::string& step) {
        if (step == "LookAround") return Drag();
        if (step == "BuildBlock" || step == "DestroyBlock") {
            const auto icon = Engine::Scenes::Find(step + "/Icon");
            // Building and destroying tap the middle of their own icon and differ only in the
            // button, 0 or 2.
            return Screen::TapAt(MiddleOf(*icon), step == "BuildBlock" ? 0 : 2);
        }
        const bool twice = step.starts_with("DoubleClick");
        // Steps that have no key here, such as Start or ShowButtons, go on to the pointer below.
        if (_byKeys) {
            if (twice) return PressTwice(Engine::Key::Space);
            if (step == "Move") return HoldKeys({'w'}, 5);
            if (step == "Jump" || step == "Up") return HoldKeys({Engine::Key::Space}, 14);
            if (step == "Down") return HoldKeys({Engine::Key::LeftShift}, 2);
            if (step == "InventoryExit") return Screen::Escape();
        }
        // Rising takes a held button; the other steps need just a short press.
        Press(step == "Up" ? 0.7f : 0);
        if (twice) Press();
    }

    // The view turns, the buttons slide.
    static int TicksToRead(const std::string& step) { return step == "BuildBlock" ? 50 : 8; }

    static void StandAPigInTheWay() {
        // The pig goes into the cell above the marked ground, so the step has to work with a
        // creature there.
        const Vector3i ground = Utils::ToV3i(Engine::Scenes::Find("CubeCursorTutorial")->GetTransform().Position());
        Locator().SpawnManager()->SpawnEntity(EntityId::Pig, World().GetChunk(ground), ground + Vector3i::Up, {},
                                              false);
    }

    // Returns the steps that it played.
    Names PlayUntil(const std::string& last = "") {
        Names played;
        // Ends when the wanted step shows, without playing or listing it, when the tutorial is
        // over, or after a failure. PlayUntil("Move") returns Start and LookAround and leaves Move
        // open.
        for (std::string step; (step = AwaitStep()) != last && !step.empty() && !HasFailure();) {
            SCOPED_TRACE(step);
            // The same name twice running means that Obey didn't achieve what the step wants;
            // without this the loop could go on forever.
            if (!played.empty() && played.back() == step) ADD_FAILURE() << "the step didn't end";
            played.push_back(step);
            if (step == "BuildBlock") StandAPigInTheWay();
            Ticks(TicksToRead(step));
            // The number keeps the pictures in playing order, as in 01Start.
            if (Pictures::Folder()) Pictures::Take(fmt::format("{:02}{}", played.size(), step));
            Obey(step);
        }
        return played;
    }

    static void ExpectOwnSettings() {
        const IGameSettings& settings = *Locator().GameSettings();
        EXPECT_FALSE(settings.AlwaysDay());
        EXPECT_TRUE(settings.LeftHand());
        EXPECT_TRUE(settings.UseJoystick());
        EXPECT_EQ(settings.Difficulty(), LevelDifficulty::Hard);
    }

    static void ExpectNoTrace() {
        // Gives the tutorial time to clear away before anything is checked.
        Ticks(2);
        ExpectOwnSettings();
        // JumpsOnTheLeft reads the buttons without asking whether they are there, so it is called
        // only with the HUD open.
        if (UIManager::Instance().IsOpen(PanelType::PlayerHUDPanel)) {
            EXPECT_TRUE(JumpsOnTheLeft());
        }
        EXPECT_FALSE(Screen::Shows("TutorialBasic"));
        EXPECT_FALSE(Screen::Shows("CubeCursorTutorial"));
        EXPECT_FALSE(Screen::Shows("Shaft"));
        EXPECT_FALSE(Engine::Scenes::FindFirst<TutorialPointerHandler>());
        EXPECT_FALSE(Player().BuildManager()->BuildingDisabled);
        EXPECT_FALSE(Player().Camera()->IsForcedLookingAtPos());
    }

    static void Skip() {
        ASSERT_TRUE(Screen::Tap("SkipButton"));
        ExpectNoTrace();
    }

    // Also in the pause after each, where the next one is current but has never shown.
    void SkipAtEach(const Names& steps) {
        for (const std::string& step : steps) {
            for (const bool inThePause : {false, true}) {
                // Nothing follows the last step, so there is no pause to skip in. Four steps make
                // seven skips.
                if (inThePause && step == steps.back()) return;
                SCOPED_TRACE((inThePause ? "after " : "at ") + step);
                PlayUntil(step);
                Ticks(inThePause ? TicksToRead(step) : 1);
                // Carrying out the step closes it, and Skip then comes before the next one opens.
                if (inThePause) Obey(step);
                Skip();
                // Skipping counts as passing.
                ASSERT_TRUE(Passed().Get());
                if (HasFailure()) return;
                BeginAnew();
            }
        }
    }

    static void BeginAnew() {
        UIManager::Instance().ReturnToMainPanel();
        // Destroyed at once, so that the old lesson is gone before OfferTo brings a new one.
        Engine::DestroyNow(&UIManager::Instance().GetTransform().Find("TutorialBasic")->GetObject());
        // Skip has set this flag, and a passed lesson isn't offered again.
        Passed().Set(false);
        Tutorial::TutorialBasic::OfferTo(Player());
    }

    bool _byKeys = false;
};

class CreativeLesson : public Lesson {
protected:
    CreativeLesson() : Lesson(GameType::Creative) {}
};

class LessonOnLand : public Lesson {
protected:
    void SetUp() override {
        // Builds its own world in place of the inherited SetUp. Both spawn positions must be set
        // before EnterWorld, so that the player begins at the world's spawn; the tests start once
        // the tutorial shows.
        StartProgram(7);
        CreateWorld(7, GameType::Survival);
        PlayerData& record = *Locator().GameData()->GetPlayers().at(0);
        record.SpawnPosition = record.RespawnPosition = Locator().GameData()->WorldData.WorldSpawnPosition;
        EnterWorld();
        Until([] { return Screen::Shows("TutorialBasic"); });
    }
};

TEST_F(Lesson, IsPlayedByThePointerAndNeverComesAgain) {
    // The player's own choices are Hard and left-handed; during the lesson neither holds.
    EXPECT_EQ(Locator().GameSettings()->Difficulty(), LevelDifficulty::Peaceful);
    EXPECT_FALSE(JumpsOnTheLeft());
    const auto area = [](const char* path) { return Engine::Scenes::Find(path)->GetRectTransform()->ScreenRect(); };
    // The skip button must end before the toggle at the top right begins.
    EXPECT_LT(area("SkipButton").x + area("SkipButton").width, area("TopRight/StateToggle").x);
    EXPECT_EQ(PlayUntil(), Joined({Basics, Buttons, Building, End}));
    ExpectNoTrace();
    // Passing in survival leaves the creative flag alone.
    EXPECT_FALSE(PrefsManager::I().TutorialBasicCreativePassed.Get());
    PlayAgain();
    ExpectNoTrace();
}

TEST_F(Lesson, NobodyWalksBehindTheWelcome) {
    ASSERT_EQ(AwaitStep(), "Start");
    const Engine::Vector3 place = Body().Position();
    // The same keys that walk and jump later must do nothing while the welcome is open.
    HoldKeys({'w', Engine::Key::Space}, 20);
    EXPECT_EQ(Body().Position(), place);
    ASSERT_TRUE(Screen::Tap("StartButton"));
    HoldKeys({'w'}, 20);
    EXPECT_GT(Body().Position().z, place.z + 1);
}

TEST_F(LessonOnLand, IsPlayedByKeys) {
    _byKeys = true;
    EXPECT_EQ(PlayUntil(), Joined({Basics, Buttons, Building, End}));
    ExpectNoTrace();
}

TEST_F(Lesson, GoesOnWhenTheBackpackIsClosedTooEarlyAndBuildsOnlyOnTheMark) {
    PlayUntil("ClickBlock");
    Screen::Escape();
    // Leaving during ClickBlock passes over InventoryExit and goes straight to building.
    ASSERT_EQ(AwaitStep(), "BuildBlock");
    // As long as TicksToRead gives this step, so that the view has finished turning before the
    // mark is measured.
    Ticks(50);
    const Engine::Vector2 mark = MiddleOf(*Engine::Scenes::Find("BuildBlock/Icon"));
    // Well off the mark: 400, 300 would become 620, 390. The block must still be owned afterwards,
    // and BuildBlock must still be waiting.
    Screen::TapAt({mark.x * 1.55f, mark.y * 1.3f});
    EXPECT_EQ(Owned(ItemId::Grass_Block), 1);
    EXPECT_EQ(PlayUntil(), (Names{"BuildBlock", "DestroyBlock", "TutorialFinish"}));
}

TEST_F(Lesson, CanBeSkippedAtEveryStep) {
    // Eleven steps, which makes 21 skips.
    SkipAtEach(Joined({Basics, Buttons, Building, End}));
}

TEST_F(LessonOnLand, TheFirstQuestIsAnnouncedOnlyAfterIt) {
    // Looks before each tick, so the banner must stay away for the whole wait while the lesson is
    // open.
    for (int tick = 0; tick < 40; tick++, Ticks(1)) ASSERT_FALSE(Screen::Shows("Banner/Card"));
    Skip();
    Ticks(10);
    ASSERT_TRUE(Screen::Tap("Banner/Card"));
    EXPECT_TRUE(UIManager::Instance().IsOpen(PanelType::QuestJournalPanel));
}

TEST_F(Lesson, BuildsAlsoWhereSomethingCoversTheGround) {
    for (ItemId cover : {ItemId::Dandelion, ItemId::Shrub, ItemId::Snow}) {
        SCOPED_TRACE(int(cover));
        PlayUntil("InventoryExit");
        const Vector3i feet(Player().CurrentPosWorld().x, At().y, Player().CurrentPosWorld().z);
        // Covers the three by three cells around the feet: i = 0 is the corner at -1, -1, i = 4
        // the player's own cell, i = 8 the corner at 1, 1.
        for (int i = 0; i < 9; i++) Put(feet + Vector3i(i % 3 - 1, 0, i / 3 - 1), BlockData(cover));
        ASSERT_EQ(PlayUntil(), (Names{"InventoryExit", "BuildBlock", "DestroyBlock", "TutorialFinish"}));
        BeginAnew();
    }
}

TEST_F(Lesson, BuildsAlsoFromTheBottomOfAPit) {
    for (int depth : {1, 2, 3}) {
        SCOPED_TRACE(depth);
        PlayUntil("InventoryExit");
        const Vector3i feet(Player().CurrentPosWorld().x, At().y, Player().CurrentPosWorld().z);
        // Empties the column below the feet. A depth of 2 clears one and two blocks down, and the
        // player is then put on the lower of these cells.
        for (int i = 1; i <= depth; i++) Put(feet + Vector3i::Down * i, {});
        StandAt(feet + Vector3i::Down * depth);
        ASSERT_EQ(PlayUntil(), (Names{"InventoryExit", "BuildBlock", "DestroyBlock", "TutorialFinish"}));
        BeginAnew();
    }
}

TEST_F(Lesson, LetsNobodyDrownWhileReading) {
    Stats().SetOxygen(1);
    Ticks(1);
    // One tick is enough to bring the oxygen from 1 back to its starting value.
    EXPECT_EQ(Stats().Oxygen(), Vitals{}.Oxygen);
}

TEST_F(Lesson, StepsAsideForTheGameMenu) {
    PlayUntil("Jump");
    Screen::Escape();
    Ticks(2);
    // While the menu is open the player's own settings apply and the arrow is gone.
    ExpectOwnSettings();
    EXPECT_FALSE(Engine::Scenes::FindFirst<TutorialPointerHandler>());
    Screen::Escape();
    Ticks(2);
    // Closing the menu brings the lesson's settings back, and Jump is still to be done.
    EXPECT_FALSE(Locator().GameSettings()->LeftHand());
    EXPECT_EQ(PlayUntil("ShowButtons"), Names{"Jump"});
}

TEST_F(Lesson, BeginsAnewAndKeepsTheSettingsAfterLeavingOrAKill) {
    PlayUntil("Move");
    PlayAgain();
    // A lesson broken off at Move starts from the beginning, not from where it stopped.
    EXPECT_EQ(AwaitStep(), "Start");
    PlayAgainAfterAKill();
    EXPECT_EQ(AwaitStep(), "Start");
    // Skip checks the settings too, so they must have outlived both the leaving and the kill.
    Skip();
}

TEST_F(CreativeLesson, IsPlayedByThePointer) {
    EXPECT_EQ(PlayUntil(), Joined({Basics, Flying, Buttons, Weather, Building, End}));
    ExpectNoTrace();
    // The flying lesson ends with the player on foot again.
    EXPECT_FALSE(Body().InSoarState());
    EXPECT_TRUE(PrefsManager::I().TutorialBasicCreativePassed.Get());
}

TEST_F(CreativeLesson, IsPlayedByKeys) {
    _byKeys = true;
    EXPECT_EQ(PlayUntil(), Joined({Basics, Flying, Buttons, Weather, Building, End}));
    ExpectNoTrace();
}

TEST_F(CreativeLesson, AfterSurvivalTeachesOnlyFlyingAndWeatherHereByKeys) {
    PrefsManager::I().TutorialBasicSurvivalPassed.Set(true);
    // Entering again is needed because the first lesson was chosen while survival still counted as
    // not passed.
    PlayAgain();
    _byKeys = true;
    EXPECT_EQ(PlayUntil(), Joined({Flying, Weather, End}));
    EXPECT_FALSE(Body().InSoarState());
}

// The lesson in weather is chosen before.
TEST_F(CreativeLesson, GoesOnInAWorldThatIsOpenedToFriends) {
    // Set after the world was entered, so the weather steps have to drop out on the way.
    Locator().GameData()->IsPeer2PeerServer = true;
    EXPECT_EQ(PlayUntil(), Joined({Basics, Flying, Buttons, Building, End}));
}

TEST_F(CreativeLesson, CanBeSkippedAtEveryStep) {
    // Nineteen steps, which makes 37 skips.
    SkipAtEach(Joined({Basics, Flying, Buttons, Weather, Building, End}));
}

}  // namespace
}  // namespace Vantor::Cubora
