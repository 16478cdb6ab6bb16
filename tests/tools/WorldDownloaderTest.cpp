#include "tools/converter/WorldDownloader.h"

#include <filesystem>

#include "common/PathHelper.h"
#include "sharing/Files.h"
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
        "<A href=\"/WebShare/$7/level\"> <b>level</b> </A><br> <A HREF=\"x\">c.0.-16.scs</A>";
};

TEST_F(WorldDownloaderTest, CopiesWhatIsListedAndReplacesNothing) {
    const auto links = WorldDownloader::Find(Listing);
    ASSERT_EQ(links.size(), 3u);
    EXPECT_EQ(links[1].Href, "/WebShare/$7/level");
    EXPECT_EQ(links[1].Text, "level");

    const std::filesystem::path world = Load();
    EXPECT_EQ(world, PathHelper::WorldPath("", 7));
    EXPECT_EQ(Files::Get(world / "level"), "the record");
    EXPECT_EQ(Files::Get(world / "c.0.-16.scs"), "cells");

    EXPECT_ANY_THROW(Load());
}

// As python's web server lists them, without the parent folder; others mark a folder in the link alone.
TEST_F(WorldDownloaderTest, GoesIntoFolders) {
    const std::pair<const char*, const char*> pages[] = {
        {"",
         "<li><a href=\"furniture/\">furniture/</a></li><li><a href=\"level\">level</a></li>"
         "<li><a href=\"/WebShare/$7/screenshots/\">screenshots</a></li>"},
        {"furniture/", "<a href=\"chair\">chair</a>"},
        {"screenshots/", "<a href=\"../\">../</a> <a href=\"icon.png\">icon.png</a> <a href=\"x\">Me &amp; you</a>"},
        {"furniture/chair", "seat"},
        {"screenshots/icon.png", "picture"},
        {"screenshots/Me & you", "friends"},
    };
    for (const auto& [path, content] : pages)
        Server.Route("GET", std::string("/WebShare/$7/") + path,
                     [content](const auto&) { return StandInServer::Reply{content}; });
    const std::filesystem::path world = Load();
    EXPECT_EQ(Files::Get(world / "level"), "the record");
    EXPECT_EQ(Files::Get(world / "furniture/chair"), "seat");
    EXPECT_EQ(Files::Get(world / "screenshots/icon.png"), "picture");
    EXPECT_EQ(Files::Get(world / "screenshots/Me & you"), "friends");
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
