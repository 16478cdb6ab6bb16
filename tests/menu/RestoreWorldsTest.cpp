/*
 * Plays an update from an earlier installation: a copy of a saved world is laid into a second
 * folder, the program restarts, and the tests press the buttons of the offer to restore it.
 */
#include <sys/stat.h>

#include "MenuTest.h"
#include "support/Pictures.h"
#include "ui/menu/worlds/RestoreWorldsWindow.h"

namespace Vantor::Cubora {

namespace {

class RestoreWorldsTest : public MenuTest {
protected:
    RestoreWorldsTest() : MenuTest(Pictures::Options(1920, 1080)) {}
    // The earlier installation has a world of the same id as one here.
    void SetUp() override {
        MenuTest::SetUp();
        EXPECT_FALSE(IsOffered());
        // The path is static and so outlives the restart, after which the offer is expected.
        RestoreWorldsWindow::InternalPath = Engine::Folders::Persistent() + "/_Earlier";
        const std::filesystem::path own = FolderOf(SaveWorld("Twin", GameType::Creative));
        Earlier = RestoreWorldsWindow::InternalPath / own.filename();
        // The extra folder marks the earlier copy, which otherwise has the same id and files as
        // the world here. The copy below takes the files directly in the world's folder and
        // doesn't descend into subfolders.
        std::filesystem::create_directories(Earlier / "furniture/chairs");
        std::filesystem::copy(own, Earlier);
        Restart();
        ASSERT_TRUE(IsOffered());
    }
    void Restart() {
        Close();
        StartAgain();
        AwaitLoadingScreen();
    }
    static bool IsOffered() { return Screen::Shows("RestoreButton"); }

    std::filesystem::path Earlier;
};

}  // namespace

TEST_F(RestoreWorldsTest, WorldsAreMovedBesideThoseThatAreThere) {
    Pictures::Take("RestoreWorlds");
    // Fills the cache first, so that the second call shows whether restoring renews it.
    Locator().DataCache()->GetGameDatas();
    ASSERT_TRUE(Go({"RestoreButton"}));
    EXPECT_FALSE(IsOffered() || std::filesystem::exists(Earlier));
    EXPECT_TRUE(RestoreWorldsWindow::IsRestored());
    const auto worlds = Locator().DataCache()->GetGameDatas();
    ASSERT_EQ(worlds.size(), 2u);
    const auto isFurnished = [](const auto& game) { return exists(FolderOf(game->WorldData) / "furniture/chairs"); };
    // One furnished world of two means that neither copy replaced the other.
    EXPECT_EQ(std::ranges::count_if(worlds, isFurnished), 1);
}

TEST_F(RestoreWorldsTest, TheOfferReturnsAfterLaterAndAFailureButNotAfterNever) {
    ASSERT_TRUE(Go({"LaterButton"}));
    EXPECT_FALSE(IsOffered());
    Restart();
    // A named pipe isn't a regular file, so copying the folder fails. The earlier world must then
    // stay where it was, and no half-copied one may appear.
    ASSERT_EQ(mkfifo((Earlier / "can't be copied").c_str(), 0600), 0);
    ExpectErrors(1);
    ASSERT_TRUE(Go({"RestoreButton"}));
    EXPECT_TRUE(exists(Earlier / "level"));
    EXPECT_EQ(SavedWorlds().size(), 1u);
    Restart();
    ASSERT_TRUE(Go({"NeverButton"}));
    Restart();
    EXPECT_FALSE(IsOffered());
}

}  // namespace Vantor::Cubora
