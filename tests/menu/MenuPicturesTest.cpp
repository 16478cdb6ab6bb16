/*
 * Photographs the menu's pages at two screen widths, reaching each by taps on named buttons. Every
 * visit starts on the page where the step before it ended, so the steps can't be reordered or left
 * out singly.
 */
#include "menu/MenuTest.h"
#include "support/Pictures.h"
#include "ui/menu/worlds/WorldsPanelOptions.h"

namespace Vantor::Cubora {

// Walks through the whole menu on the narrowest and the widest screen: every button on the way can be reached.
class MenuPicturesTest : public MenuTest, public testing::WithParamInterface<int> {
protected:
    MenuPicturesTest() : MenuTest(Pictures::Options(GetParam(), 720)) {}
    // A failed assertion leaves only this function, and the test goes on with the next page. The
    // picture's name ends in the width, as in "Title-960".
    static void Visit(const std::string& name, std::initializer_list<const char*> way) {
        ASSERT_TRUE(Go(way));
        Screen::Wait(0.05f);
        Pictures::Take(name + "-" + std::to_string(GetParam()));
    }
};

TEST_P(MenuPicturesTest, EveryPageIsWithinReach) {
    // A fixed time of last play keeps the saved records alike from run to run.
    constexpr int64_t SomeDay = 639'330'000'000'000'000;
    for (const char* name : {"Honey Hills", "A world with a name that is far too long for its banner"})
        SaveWorld(name, GameType::Creative, [](WorldData& world) { world.LastTimePlayed = SomeDay; });
    Visit("Title", {});
    Visit("SettingsGame", {"SettingsButton"});
    Visit("SettingsControls", {"ControlTab"});
    Visit("SettingsGraphics", {"GraphicsTab"});
    Visit("SettingsNetwork", {"NetworkTab"});
    EXPECT_NE(Screen::TextOf("VersionText").find("[PC]"), std::string::npos);
    Visit("Modes", {"Window/CloseButton", "SingleplayerButton"});
    Visit("Worlds", {"CreativeButton"});
    ASSERT_TRUE(Screen::Tap(*Banner(0)));
    Visit("Preview", {});
    Visit("Edit", {"Window/CloseButton", "EditButton"});
    ASSERT_TRUE(Go({"Window/CloseButton"}));
    // Two worlds are saved so far, at 0 and 1, so the third banner is the one that opens the form
    // for a new world.
    ASSERT_TRUE(Screen::Tap(*Banner(2)));
    ASSERT_TRUE(Screen::Type("WorldNameField", "a/b"));
    Visit("New", {"Flat/Switch", "VillagesToggle"});

    // Saved only now, because a third world in the list would have shifted the banners used above.
    SaveWorld("Castle", GameType::Creative, [](WorldData& world) {
        world.SharedInfo.UniqeId = "77";
        world.SharedInfo.IsDownloaded = true;
    });
    auto catalogue = std::make_shared<WorldsPanelOptions>();
    catalogue->SharedWorlds.Category = "MyDownloads";
    UIManager::Instance().Show(PanelType::WorldsBannersPanel, catalogue);
    Visit("Catalogue", {});
    ASSERT_TRUE(Screen::Tap(*Banner(0)));
    Visit("SharedPreview", {});
}

// With the height of 720 these are the ratios 4:3 and 21:9.
INSTANTIATE_TEST_SUITE_P(Widths, MenuPicturesTest, testing::Values(960, 1680));

}  // namespace Vantor::Cubora
