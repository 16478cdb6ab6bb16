/*
 * Fills in the settings panel for a new world and for a saved one, then checks what reaches the
 * disk or the running game. SetUp saves one world and opens the list, so each test starts from
 * there with OpenNew or OpenHome. Tests of new worlds mostly end in Create, which starts the game
 * and hands back the data it runs with. Tests of the saved world read the disk again.
 */
#include <gmock/gmock.h>

#include "frame/texts/Localized.h"
#include "menu/MenuTest.h"

namespace Vantor::Cubora {

class WorldSettingsTest : public MenuTest {
protected:
    void SetUp() override {
        MenuTest::SetUp();
        Home = SaveWorld("Home", GameType::Survival);
        ASSERT_TRUE(Go({"SingleplayerButton", "SurvivalButton"}));
    }
    // With just Home saved, banner 0 is Home and banner 1 is the "+". Another world in SetUp would
    // move it.
    static void OpenNew() { ASSERT_TRUE(Screen::Tap(*Banner(1))); }
    static void OpenHome() { ASSERT_TRUE(Screen::Tap("EditButton")); }
    // An ASSERT can't be used here, as it returns without a value and this method has to return
    // one.
    WorldData Create() {
        EXPECT_TRUE(Screen::Tap("CreateButton"));
        AwaitGame();
        return Locator().GameData()->WorldData;
    }

    // A copy from the time of saving. It doesn't follow later changes, so those have to be read
    // through SavedWorlds.
    WorldData Home;
};

TEST_F(WorldSettingsTest, RefusesBadNamesWithAReason) {
    OpenNew();
    // Among these are parts of paths and text markup. The "$" is refused too, since it parts the
    // name from the id in a saved world's name.
    for (const char* name : {"", "   ", "../up", "a\\b", "<color=red>x", "Gold$7", "CACHE"}) {
        SCOPED_TRACE(name);
        ASSERT_TRUE(Screen::Type("WorldNameField", name));
        ASSERT_TRUE(Screen::Tap("CreateButton"));
        EXPECT_EQ(Screen::TextOf("WrongWorldName"), Localized(UIElement::WorldNameErrorEngine));
    }
    EXPECT_EQ(SavedWorlds().size(), 1u);
}

TEST_F(WorldSettingsTest, TakesAnyScriptCutsLongNamesAndDropsEmoji) {
    std::string kept = "世界 عالم ";
    // The first part has 8 characters with its spaces, and 42 more make 50, the longest name that
    // is kept. In bytes it is twice that, so the limit has to count characters.
    for (int i = 0; i < 42; i++) kept += "я";
    OpenNew();
    // The leading spaces and the emoji must go before the name is cut, or they would use up some
    // of the fifty.
    ASSERT_TRUE(Screen::Type("WorldNameField", "  🙂" + kept + "and much more"));
    const WorldData world = Create();
    EXPECT_EQ(world.WorldName, kept + "$" + std::to_string(world.WorldId));
    EXPECT_EQ(world.GeneratorData, (GeneratorData{0, true, true, true, true, true}));
    EXPECT_TRUE(std::filesystem::exists(FolderOf(world) / "level"));
}

TEST_F(WorldSettingsTest, TheSeedIsTheNumberThatStandsThereOrElseTheOneThatWasOffered) {
    OpenNew();
    const auto shown = [] { return Engine::Scenes::Find("SeedField")->GetComponent<Engine::TextField>()->GetText(); };
    const std::string offered = shown();
    // The field takes eleven characters, so the first long number loses its last digit and becomes
    // the smallest 32-bit integer. The next one fits the field but not an integer, and like a word
    // it brings back the offered seed.
    const std::pair<const char*, std::string> typed[] = {
        {"7", "7"}, {"-21474836489", "-2147483648"}, {"9999999999", offered}, {"dragon", offered}};
    for (const auto& [text, seed] : typed) {
        ASSERT_TRUE(Screen::Type("SeedField", text));
        Screen::PressKey(Engine::Key::Return);
        EXPECT_EQ(shown(), seed) << text;
    }
    ASSERT_TRUE(Screen::Type("SeedField", "42"));
    // This empties the field again, and Create follows without Return, so an empty field must also
    // lead to the offered seed.
    for (int digit = 0; digit < 2; digit++) Screen::PressKey(Engine::Key::Backspace);
    EXPECT_EQ(std::to_string(Create().RandomSeed), offered);
}

TEST_F(WorldSettingsTest, AFlatWorldKeepsTheOptionsThatWereChosen) {
    OpenNew();
    EXPECT_FALSE(Screen::Shows("Flat"));
    // The order matters: the switch for a flat world only shows once Creative is chosen.
    ASSERT_TRUE(Go({"CreativeToggle", "Flat/Switch", "LakesToggle", "AlwaysDay/Switch"}));
    Slide("DifficultySlider", 1);
    const WorldData world = Create();
    EXPECT_EQ(world.WorldType, WorldType::Flat);
    EXPECT_EQ(world.LevelDifficulty, LevelDifficulty::Hard);
    EXPECT_TRUE(world.GameType == GameType::Creative && world.WasCreative && world.AlwaysDay);
    EXPECT_EQ(world.GeneratorData,
              (GeneratorData{.UseDecorations = true, .UseWaterLakes = true, .UseLavaLakes = true}));
}

TEST_F(WorldSettingsTest, SurvivalUndoesWhatOnlyCreativeOffers) {
    OpenNew();
    // The switches are set while Creative offers them and are never turned back by hand. Going
    // back to Survival has to undo them.
    ASSERT_TRUE(Go({"CreativeToggle", "Flat/Switch", "AlwaysDay/Switch", "SurvivalToggle"}));
    const WorldData world = Create();
    EXPECT_EQ(world.WorldType, WorldType::Endless);
    EXPECT_FALSE(world.AlwaysDay || world.WasCreative);
}

TEST_F(WorldSettingsTest, ANewNameIsWrittenOnLeavingAndABadOneIsNot) {
    // Only the first round changes the name. The other two start from "Hearth" and must leave it
    // as it is.
    for (const char* name : {"Hearth", "a/b", "  "}) {
        OpenHome();
        ASSERT_TRUE(Screen::Type("WorldNameField", name));
        ASSERT_TRUE(Screen::Tap("Window/CloseButton"));
        EXPECT_EQ(Screen::Shows("PopUpNotificationPanel(Clone)"), name != std::string("Hearth")) << "it says so";
        EXPECT_THAT(ListedNames(), testing::ElementsAre("Hearth", "+"));
    }
    // The id behind the "$" stays the same when a world is renamed.
    EXPECT_EQ(SavedWorlds().at(0)->WorldData.WorldName, "Hearth$" + std::to_string(Home.WorldId));
}

TEST_F(WorldSettingsTest, AnotherGameTypeIsWrittenAtOnce) {
    OpenHome();
    ASSERT_TRUE(Screen::Tap("CreativeToggle"));
    // The panel is still open, so the type read from the disk next wasn't saved by leaving.
    EXPECT_EQ(Active(), PanelType::WorldSettingsPanel);
    EXPECT_EQ(SavedWorlds().at(0)->WorldData.GameType, GameType::Creative);
}

TEST_F(WorldSettingsTest, DeletesOnlyAfterAYesAndWritesNothingBack) {
    OpenHome();
    ASSERT_TRUE(Screen::Tap("DeleteButton"));
    EXPECT_THAT(Screen::TextOf("Window/Message"), testing::HasSubstr("HOME"));
    ASSERT_TRUE(Screen::Tap("CancelButton"));
    EXPECT_TRUE(std::filesystem::exists(FolderOf(Home)));

    ASSERT_TRUE(Screen::Tap("DeleteButton"));
    auto yes = Engine::Scenes::Find("OkButton")->GetComponent<Engine::Button>();
    // Two clicks at once, as a quick finger might give; the second finds the world already on its
    // way out.
    yes->clicked.Raise();
    yes->clicked.Raise();
    AwaitLoadingScreen();
    EXPECT_EQ(Active(), PanelType::WorldsBannersPanel);
    EXPECT_THAT(ListedNames(), testing::ElementsAre("+"));
    // Leaving the panel normally saves the world, which would bring the folder back after it was
    // deleted.
    EXPECT_FALSE(std::filesystem::exists(FolderOf(Home)));
}

}  // namespace Vantor::Cubora
