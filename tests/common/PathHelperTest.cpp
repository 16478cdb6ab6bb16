/*
 * Checks how names and ids become paths in the save folder and back, and how blueprints, archives
 * and folders are handled on disk. The fixture initializes the helper first and then keeps the
 * save path as root, with which the expected paths begin. Several tests create real files there
 * and look at what the helper has moved, copied or left alone.
 */
#include "common/PathHelper.h"

#include <fstream>

#include "support/EngineTest.h"

using namespace Vantor::Cubora;
using Vantor::Orbweave::Chunk2i;

class Paths : public EngineTest {
protected:
    Paths() {
        // Has to come before the save path is read.
        PathHelper::InitFromMainThread();
        root = PathHelper::MobileSavePath();
    }
    std::string root;
};

TEST_F(Paths, WorldsLieUnderTheirIds) {
    // The name is used only if the last argument asks for it; otherwise the folder is the id
    // alone.
    EXPECT_EQ(PathHelper::WorldPath("My world$17", 17), root + "/$17");
    EXPECT_EQ(PathHelper::WorldPath("My world$17", 17, true), root + "/My world$17");
    EXPECT_EQ(PathHelper::WorldPath("", -1), root + "/$-1");
    EXPECT_EQ(PathHelper::WorldExtraFilePath("icon.jpg", "", 5, PathType::Screenshot),
              root + "/$5/screenshots/icon.jpg");
    // The number after the position picks the prefix, c for 0 and cn for 1; others throw.
    EXPECT_EQ(PathHelper::GetChunkName(Chunk2i{{-3, 12}, 0}), "c.-3.12");
    EXPECT_EQ(PathHelper::GetChunkName(Chunk2i{{-3, 12}, 1}), "cn.-3.12");
    EXPECT_THROW(PathHelper::GetChunkName(Chunk2i{{-3, 12}, 2}), std::invalid_argument);
    // The folder of world 5 is there, as the next line shows, yet an empty folder isn't a world.
    EXPECT_FALSE(PathHelper::WorldExists("", 5));
    EXPECT_TRUE(std::filesystem::exists(root + "/$5"));
}

TEST_F(Paths, NamesHoldIds) {
    struct Case {
        const char *name, *pure;
        int id;
    };
    // The pure name ends at the first $. An id needs exactly one $ with a number behind it, else
    // it is -1, so "Castle$42$7" has none.
    for (Case c : {Case{"Castle$42", "Castle", 42}, Case{"$42", "", 42}, Case{"Castle", "Castle", -1},
                   Case{"Castle$x", "Castle", -1}, Case{"Castle$42$7", "Castle", -1}, Case{"", "", -1}}) {
        EXPECT_EQ(PathHelper::GetPureName(c.name), c.pure);
        EXPECT_EQ(PathHelper::GetIdFromWorldName(c.name), c.id) << c.name;
    }
    // The old id is replaced, not followed by a second one.
    EXPECT_EQ(PathHelper::GetComplexDirName("Castle$42", 43), "Castle$43");
}

TEST_F(Paths, NothingLeavesTheSaveFolder) {
    // A parent folder, a climb out of a subfolder, a backslash and an absolute path. The backslash
    // is refused even where the system takes it for a plain character.
    for (std::string name : {"..", "a/../../b", "a\\b", "/etc/passwd"}) {
        EXPECT_THROW(PathHelper::BlueprintPath(name, true), std::invalid_argument) << name;
        EXPECT_THROW(PathHelper::WorldFilePath(name, "", 1), std::invalid_argument) << name;
        EXPECT_THROW(PathHelper::WorldPath(name, 1, true), std::invalid_argument) << name;
        EXPECT_THROW(PathHelper::CachedIconPath("/" + name), std::invalid_argument) << name;
    }
}

TEST_F(Paths, BlueprintFilesTakeTheirFoldersName) {
    std::filesystem::create_directories(root + "/_Blueprints/Tower");
    // Named unlike its folder, so the call below has to bring it to Tower.bp2.
    std::ofstream(root + "/_Blueprints/Tower/Old.bp2") << "x";
    std::string expected = root + "/_Blueprints/Tower/Tower.bp2";
    EXPECT_EQ(PathHelper::GetOrCreateBlueprintFilePath("Tower", false, false), expected);
    EXPECT_TRUE(std::filesystem::exists(expected));
    EXPECT_FALSE(PathHelper::BlueprintExists("Hut"));
    // The old layout keeps blueprint and picture loose beside the folders. Importing puts both
    // into a folder Hut, the picture as a screenshot.
    std::ofstream(root + "/_Blueprints/Hut.bp") << "x";
    std::ofstream(root + "/_Blueprints/Hut.bp.png") << "x";
    EXPECT_TRUE(PathHelper::ImportLegacyBlueprint("Hut"));
    EXPECT_TRUE(std::filesystem::exists(root + "/_Blueprints/Hut/Hut.bp")) << "for the old reader";
    EXPECT_TRUE(std::filesystem::exists(root + "/_Blueprints/Hut/screenshots/icon_big.png"));
    // The loose file is gone after the first import, so there is nothing left to do.
    EXPECT_FALSE(PathHelper::ImportLegacyBlueprint("Hut"));
    std::ofstream(root + "/_Blueprints/Hut.bp") << "another";
    // A second loose Hut must not replace the imported one. The size tells them apart: "x" is 1
    // byte, "another" would be 7.
    EXPECT_THROW(PathHelper::ImportLegacyBlueprint("Hut"), std::filesystem::filesystem_error);
    EXPECT_EQ(std::filesystem::file_size(root + "/_Blueprints/Hut/Hut.bp"), 1u);

    const std::filesystem::path renamed = root + "/_Blueprints/Hut/Shed.bp";
    // Given a whole path, the file takes the name in it, Shed, and not that of its folder Hut.
    EXPECT_EQ(PathHelper::GetOrCreateBlueprintFilePath(renamed, true), renamed.string());
    EXPECT_TRUE(std::filesystem::exists(renamed));
}

TEST_F(Paths, ArchivesAreFoundByTheirDigest) {
    std::string digest(64, 'a'), found;
    // One digit short of the 64 of a digest, so it must be passed over. The next file has capitals
    // and no content.
    std::ofstream(root + "/cache" + std::string(63, 'a') + ".zip") << "x";
    std::ofstream(root + "/cache" + std::string(64, 'A') + ".zip");  // empty
    std::ofstream(root + "/cache" + digest + ".zip") << "x";
    EXPECT_EQ(PathHelper::DetectLocal("cache", found), root + "/cache" + digest + ".zip");
    // The digest comes back through the second argument, taken from the file name.
    EXPECT_EQ(found, digest);
    EXPECT_EQ(PathHelper::CombineUri("host/", "/api"), "host/api");
    // Without a dot the last part isn't seen as a file name.
    EXPECT_TRUE(FilePathInfo("a/b-c").FileName.empty());
    EXPECT_EQ(FilePathInfo("a/b/icon.jpg").DirPath, "a/b");
    EXPECT_EQ(FilePathInfo("a/дом.bp2").FileName, "дом.bp2");
    // Empty parts are skipped, and a slash already there isn't doubled.
    EXPECT_EQ(PathHelper::CombinePath({"a", "b/", "", "c"}), "a/b/c");
    EXPECT_FALSE(PathHelper::CombinePath({}));
}

TEST_F(Paths, FoldersAreCopiedWithoutOverwriting) {
    std::filesystem::create_directories(root + "/from/inner");
    std::ofstream(root + "/from/a") << "12";
    std::ofstream(root + "/from/inner/b") << "345";
    // The third argument puts the content straight into the target; without it a folder named
    // after the source is made there. The fourth takes subfolders along, so here just the 2 bytes
    // of a are copied.
    PathHelper::CopyDirectory(root + "/from", root + "/flat", true, false);
    EXPECT_EQ(PathHelper::GetFilesSize(root + "/flat"), 2u);
    // The slash at the end of the source must not lose the folder name: 2 + 3 = 5 bytes arrive in
    // to/from.
    PathHelper::CopyDirectory(root + "/from/", root + "/to", false, true);
    EXPECT_EQ(PathHelper::GetFilesSize(root + "/to/from"), 5u);
    // The file a is already in flat, and copying over it throws.
    EXPECT_THROW(PathHelper::CopyDirectory(root + "/from", root + "/flat", true, false), std::runtime_error);
    EXPECT_THROW(PathHelper::CopyDirectory(root + "/none", root + "/flat", true, false), std::runtime_error);
}
