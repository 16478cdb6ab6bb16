#include "tools/converter/WorldDownloader.h"

#include <filesystem>
#include <fstream>

#include "common/PathHelper.h"
#include "support/GameTest.h"
#include "support/StandInServer.h"

namespace Vantor::Cubora {

class WorldDownloaderTest : public GameTest {
protected:
    WorldDownloaderTest() {
        PathHelper::InitFromMainThread();
        Server.Route("GET", "/WebShare/$7/", [this](const auto&) { return StandInServer::Reply{Listing}; });
        Server.Route("GET", "/WebShare/$7/level", [](const auto&) { return StandInServer::Reply{"the record"}; });
        Server.Route("GET", "/WebShare/$7/c.0.-16.scs", [](const auto&) { return StandInServer::Reply{"cells"}; });
    }
    std::string Load() { return WorldDownloader::Load(Server.Url() + "/WebShare", "$7"); }
    // The folder of the world and what was begun for it.
    static size_t Left() {
        size_t left = 0;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(PathHelper::WorldsSavePath()))
            left += entry.path().filename() == "level" || entry.path().filename() == "$7";
        return left;
    }

    StandInServer Server;
    std::string Listing =
        "<A HREF=\"/WebShare/\">[To Parent Directory]</A><br>\n"
        "<A href=\"/WebShare/$7/level\"> <b>level</b> </A><br> <A HREF=\"x\">c.0.-16.scs</A> <a href=\"no\">no</a>";
};

TEST_F(WorldDownloaderTest, CopiesWhatIsListedAndReplacesNothing) {
    const auto links = WorldDownloader::Find(Listing);
    ASSERT_EQ(links.size(), 3u);
    EXPECT_EQ(links[1].Href, "/WebShare/$7/level");
    EXPECT_EQ(links[1].Text, "level");

    const std::filesystem::path world = Load();
    EXPECT_EQ(world, PathHelper::WorldPath("", 7));
    std::string record;
    std::getline(std::ifstream(world / "level"), record);
    EXPECT_EQ(record, "the record");
    EXPECT_EQ(std::filesystem::file_size(world / "c.0.-16.scs"), 5u);

    EXPECT_ANY_THROW(Load());
}

TEST_F(WorldDownloaderTest, LeavesNothingOfWhatIsNotWhole) {
    Server.SpoilAll("c.0.", Mishap::Error);
    EXPECT_ANY_THROW(Load());
    Server.Mend();
    Listing += "<A>../level</A>";
    EXPECT_ANY_THROW(Load());
    Listing = "<html>Not found</html>";
    EXPECT_ANY_THROW(Load());
    EXPECT_EQ(Left(), 0u);
}

}  // namespace Vantor::Cubora
