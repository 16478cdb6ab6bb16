/*
 * Tests the native file functions on real files in a temporary folder that each test creates and
 * removes. A stream is a handle that is created once, can be opened on one file after another and
 * must be freed at the end. Failures come back as return values or error fields, which the tests
 * check.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "native/NativePlugin.h"

using namespace Vantor::NativePlugin;

namespace {

class FileStreamTest : public testing::Test {
protected:
    FileStreamTest() { std::filesystem::create_directories(_folder); }
    ~FileStreamTest() override { std::filesystem::remove_all(_folder); }
    std::string Path(const char* name) const { return _folder / name; }

    // The process id keeps test processes that run side by side from deleting each other's files.
    std::filesystem::path _folder =
        std::filesystem::temp_directory_path() / ("native_" + std::to_string(getpid()) + "_files");
};

}  // namespace

TEST_F(FileStreamTest, WritesMovesAndReads) {
    std::string path = Path("level");
    void* stream = nCreateFileStream(16);
    ASSERT_EQ(nOpenFile(stream, path.c_str(), "wb"), 0);
    EXPECT_EQ(nWriteData(stream, "0123456789", 10).result, 10);
    EXPECT_EQ(nCloseFile(stream), 0);
    EXPECT_EQ(nGetFileSize(path.c_str()), 10);

    char text[11] = {};
    ASSERT_EQ(nOpenFile(stream, path.c_str(), "rb"), 0);
    // Four before the end of ten bytes is position 6, so a read of ten yields just the last four
    // and meets the end.
    EXPECT_EQ(nSetStreamPos(stream, -4, uint8_t(SEEK::END)), 0);
    EXPECT_EQ(nGetStreamPos(stream).result, 6);
    EXPECT_EQ(nReadData(stream, text, 10).result, 4);
    EXPECT_STREQ(text, "6789");
    EXPECT_NE(nFeof(stream).result, 0);
    nFreeFileStream(stream);

    EXPECT_EQ(nDeleteFile(path.c_str()), 0);
    EXPECT_FALSE(nIsExists(path.c_str()));
}

TEST_F(FileStreamTest, MissingFilesAreReported) {
    void* stream = nCreateFileStream(16'384);
    char byte;
    EXPECT_NE(nOpenFile(stream, Path("none").c_str(), "rb"), 0);
    // Reading after a failed open must report an error too.
    EXPECT_NE(nReadData(stream, &byte, 1).error, 0);
    EXPECT_LT(nGetFileSize(Path("none").c_str()), 0);
    EXPECT_NE(nDeleteFile(Path("none").c_str()), 0);
    nFreeFileStream(stream);
}

TEST_F(FileStreamTest, FindsLegacyChunksByTheirColumn) {
    // Empty files will do, as only names are compared: the prefix c goes with 0 as second
    // argument, cn with 1.
    std::ofstream(Path("c.-16.32.lcf"));
    std::ofstream(Path("cn.0.-48.lcf"));
    EXPECT_TRUE(nIsCuboraChunkExist(_folder.c_str(), 0, -16, 32));
    EXPECT_FALSE(nIsCuboraChunkExist(_folder.c_str(), 1, -16, 32));
    EXPECT_TRUE(nIsCuboraChunkExist(_folder.c_str(), 1, 0, -48));
}
