#include "common/PathHelper.h"

#include <fstream>

#include "common/LZ4Helper.h"
#include "support/EngineTest.h"

using namespace Vantor::Cubora;
using Vantor::Orbweave::Chunk2i;

class Paths : public EngineTest {
protected:
    Paths() {
        PathHelper::InitFromMainThread();
        root = PathHelper::MobileSavePath();
    }
    std::string root;
};

TEST_F(Paths, WorldsLieUnderTheirIds) {
    EXPECT_EQ(PathHelper::WorldPath("My world$17", 17), root + "/$17");
    EXPECT_EQ(PathHelper::WorldPath("My world$17", 17, true), root + "/My world$17");
    EXPECT_EQ(PathHelper::WorldPath("", -1), root + "/$-1");
    EXPECT_EQ(PathHelper::WorldExtraFilePath("icon.jpg", "", 5, PathType::Screenshot),
              root + "/$5/screenshots/icon.jpg");
    EXPECT_EQ(PathHelper::GetChunkName(Chunk2i{{-3, 12}, 0}), "c.-3.12");
    EXPECT_EQ(PathHelper::GetChunkName(Chunk2i{{-3, 12}, 1}), "cn.-3.12");
    EXPECT_THROW(PathHelper::GetChunkName(Chunk2i{{-3, 12}, 2}), std::invalid_argument);
    EXPECT_FALSE(PathHelper::WorldExists("", 5));
    EXPECT_TRUE(std::filesystem::exists(root + "/$5"));
}

TEST_F(Paths, NamesHoldIds) {
    struct Case {
        const char *name, *pure;
        int id;
    };
    for (Case c : {Case{"Castle$42", "Castle", 42}, Case{"$42", "", 42}, Case{"Castle", "Castle", -1},
                   Case{"Castle$x", "Castle", -1}, Case{"Castle$42$7", "Castle", -1}, Case{"", "", -1}}) {
        EXPECT_EQ(PathHelper::GetPureName(c.name), c.pure);
        EXPECT_EQ(PathHelper::GetIdFromWorldName(c.name), c.id) << c.name;
    }
    EXPECT_EQ(PathHelper::GetComplexDirName("Castle$42", 43), "Castle$43");
}

TEST_F(Paths, NothingLeavesTheSaveFolder) {
    for (std::string name : {"..", "a/../../b", "a\\b", "/etc/passwd"}) {
        EXPECT_THROW(PathHelper::BlueprintPath(name, true), std::invalid_argument) << name;
        EXPECT_THROW(PathHelper::WorldFilePath(name, "", 1), std::invalid_argument) << name;
        EXPECT_THROW(PathHelper::WorldPath(name, 1, true), std::invalid_argument) << name;
        EXPECT_THROW(PathHelper::CachedIconPath("/" + name), std::invalid_argument) << name;
    }
}

TEST_F(Paths, BlueprintFilesTakeTheirFoldersName) {
    std::filesystem::create_directories(root + "/_Blueprints/Tower");
    std::ofstream(root + "/_Blueprints/Tower/Old.bp2") << "x";
    std::string expected = root + "/_Blueprints/Tower/Tower.bp2";
    EXPECT_EQ(PathHelper::GetOrCreateBlueprintFilePath("Tower", false, false), expected);
    EXPECT_TRUE(std::filesystem::exists(expected));
    EXPECT_FALSE(PathHelper::BlueprintExists("Hut"));
    std::ofstream(root + "/_Blueprints/Hut.bp") << "x";
    std::ofstream(root + "/_Blueprints/Hut.bp.png") << "x";
    EXPECT_TRUE(PathHelper::ImportLegacyBlueprint("Hut"));
    EXPECT_TRUE(std::filesystem::exists(root + "/_Blueprints/Hut/Hut.bp2"));
    EXPECT_TRUE(std::filesystem::exists(root + "/_Blueprints/Hut/screenshots/icon_big.png"));
    EXPECT_FALSE(PathHelper::ImportLegacyBlueprint("Hut"));
}

TEST_F(Paths, ArchivesAreFoundByTheirDigest) {
    std::string digest(64, 'a'), found;
    std::ofstream(root + "/cache" + std::string(63, 'a') + ".zip") << "x";
    std::ofstream(root + "/cache" + std::string(64, 'A') + ".zip");  // empty
    std::ofstream(root + "/cache" + digest + ".zip") << "x";
    EXPECT_EQ(PathHelper::DetectLocal("cache", found), root + "/cache" + digest + ".zip");
    EXPECT_EQ(found, digest);
    EXPECT_EQ(PathHelper::CombineUri("host/", "/api"), "host/api");
    EXPECT_TRUE(FilePathInfo("a/b-c").FileName.empty());
    EXPECT_EQ(FilePathInfo("a/b/icon.jpg").DirPath, "a/b");
}

TEST(LZ4, DamagedBlocksAreRefused) {
    std::vector<uint8_t> input(5000, 7), packed(static_cast<size_t>(LZ4Helper::MaximumOutput(5000)) + 3), output(5000);
    int length = LZ4Helper::EncodeBytes(packed, 3, input);
    EXPECT_EQ(LZ4Helper::DecodeBytes(packed, 3, length, output), length);
    EXPECT_EQ(output, input);
    EXPECT_THROW(LZ4Helper::DecodeBytes(packed, 3, length - 1, output), std::runtime_error);
    EXPECT_THROW(LZ4Helper::DecodeBytes(packed, 3, 1 << 30, output), std::runtime_error);
    std::vector<uint8_t> small(3);
    EXPECT_THROW(LZ4Helper::EncodeBytes(small, 0, input), std::runtime_error);
}

TEST(LZ4, ChunkedFilesAreReadWhole) {
    std::vector<uint8_t> zeros(300), block(static_cast<size_t>(LZ4Helper::MaximumOutput(300)));
    block.resize(static_cast<size_t>(LZ4Helper::EncodeBytes(block, 0, zeros)));
    std::vector<uint8_t> file{0, 2, 'a', 'b', 0, 0, 1, 0xAC, 0x02, static_cast<uint8_t>(block.size())};
    file.insert(file.end(), block.begin(), block.end());
    std::vector<uint8_t> content{'a', 'b'};
    content.resize(302);
    EXPECT_EQ(LZ4Helper::DecodeChunks(file), content);
    EXPECT_TRUE(LZ4Helper::DecodeChunks({}).empty());
    EXPECT_THROW(LZ4Helper::DecodeChunks(file, 301), std::runtime_error);
    for (size_t length : {1, 3, 9, 12})
        EXPECT_THROW(LZ4Helper::DecodeChunks(std::span(file).first(length)), std::runtime_error);
    const uint8_t endless[]{1, 0xFF, 0xFF, 0xFF, 0x7F, 2, 0, 0}, strange[]{9, 1, 1, 0};
    EXPECT_THROW(LZ4Helper::DecodeChunks(endless), std::runtime_error) << "before any memory is taken";
    EXPECT_THROW(LZ4Helper::DecodeChunks(strange), std::runtime_error);
}
