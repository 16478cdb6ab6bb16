/*
 * Packs and unpacks data with GZip and LZ4, in memory and through files, and compares the result
 * with the source. JSON objects and NBT tags go through the same GZip layer. Input that is cut
 * short, of the wrong kind or longer than the given limit has to end in std::runtime_error, not in
 * partial output.
 */
#include <nlohmann/json.hpp>
#include <sstream>

#include "common/GZipHelper.h"
#include "common/LZ4Helper.h"
#include "common/nbt/NbtFile.h"
#include "engine/platform/Folders.h"
#include "shared/Hex.h"
#include "support/EngineTest.h"

namespace Vantor::Cubora {

TEST(GZip, RefusesWhatIsDamagedOrTooLong) {
    Bytes data(100000, 7);
    auto packed = GZipHelper::Compress(data);
    EXPECT_LT(packed.size(), 1000u);
    EXPECT_EQ(GZipHelper::Decompress(packed), data);
    EXPECT_TRUE(GZipHelper::Decompress(GZipHelper::Compress({})).empty());
    EXPECT_THROW(GZipHelper::Decompress(packed, 5000), std::runtime_error);
    packed.resize(packed.size() / 2);
    EXPECT_THROW(GZipHelper::Decompress(packed), std::runtime_error);
    // The raw data begins with 7, not with the two bytes that open a GZip stream.
    EXPECT_THROW(GZipHelper::Decompress(data), std::runtime_error);
}

TEST(GZip, HoldsOnlyJsonObjects) {
    const nlohmann::json object = {{"name", "é"}};
    const Bytes packed = GZipHelper::CompressGzipJObject(object);
    EXPECT_EQ(GZipHelper::Decompress(packed), FromHex(R"('{"name":"é"}')"));
    EXPECT_EQ(GZipHelper::DecompressGzipJObject(packed), object);
    // An array is valid JSON, but the reader accepts an object at the top level and refuses this.
    EXPECT_THROW(GZipHelper::DecompressGzipJObject(GZipHelper::Compress(FromHex("'[1]'"))), std::runtime_error);
}

using GZipFiles = EngineTest;

TEST_F(GZipFiles, GoThereAndBack) {
    const std::string file = Engine::Folders::Persistent() + "/b.dat";
    std::istringstream source("skipped" + std::string(10000, 'x'));
    // CopyFile takes the stream from its current position, so the seven letters of "skipped" must
    // not reach the file.
    source.ignore(7);
    GZipHelper::CopyFile(source, file);
    GZipHelper::CompressFile(file);
    // With the original gone, the bytes read back below can come from the .gz file alone.
    std::filesystem::remove(file);
    GZipHelper::DecompressFile(file + ".gz");
    EXPECT_EQ(GZipHelper::ReadFile(file), Bytes(10000, 'x'));

    std::istringstream plain("not packed"), more("more");
    EXPECT_THROW(GZipHelper::DecompressFile(plain, file), std::runtime_error);
    EXPECT_THROW(GZipHelper::DecompressFile(file), std::runtime_error) << "it would replace itself";
    // The two failed calls above must leave the earlier content in place, not an emptied file.
    EXPECT_EQ(GZipHelper::ReadFile(file).size(), 10000u);
    EXPECT_THROW(GZipHelper::CopyFile(more, file + "/no folder"), std::runtime_error);
}

TEST_F(GZipFiles, HoldTags) {
    const std::string file = Engine::Folders::Persistent() + "/level";
    const NbtFile tags{"Root", NbtCompound().Add("Seed", int64_t{7})};
    // With false the packed bytes are returned and nothing is written, even though a file name is
    // given.
    const Bytes packed = GZipHelper::CompressNbt(tags, false, file);
    EXPECT_FALSE(std::filesystem::exists(file));
    GZipHelper::CompressNbt(tags, file);
    EXPECT_EQ(GZipHelper::ReadFile(file), packed);
    EXPECT_EQ(GZipHelper::DecompressNbt(file), tags);
    tags.SaveToFile(file);
    EXPECT_EQ(NbtFile::LoadFromFile(file), tags);
    EXPECT_THROW(GZipHelper::DecompressNbt(file), std::runtime_error);
}

TEST(LZ4, DamagedBlocksAreRefused) {
    std::vector<uint8_t> input(5000, 7), packed(static_cast<size_t>(LZ4Helper::MaximumOutput(5000)) + 3), output(5000);
    int length = LZ4Helper::EncodeBytes(packed, 3, input);
    // DecodeBytes returns how many packed bytes it has read, not the 5000 it has written. The
    // offset of 3 must match the one used for encoding, and the buffer has 3 bytes more to make
    // room for it.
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
    // Three chunks: two plain bytes, an empty plain chunk, and a packed one. The packed one gives
    // its unpacked length, 300, in two bytes as 44 + 2 × 128, then its packed length, which fits
    // in one byte because zeros pack well.
    std::vector<uint8_t> file{0, 2, 'a', 'b', 0, 0, 1, 0xAC, 0x02, static_cast<uint8_t>(block.size())};
    file.insert(file.end(), block.begin(), block.end());
    std::vector<uint8_t> content{'a', 'b'};
    content.resize(302);
    EXPECT_EQ(LZ4Helper::DecodeChunks(file), content);
    EXPECT_TRUE(LZ4Helper::DecodeChunks({}).empty());
    EXPECT_THROW(LZ4Helper::DecodeChunks(file, 301), std::runtime_error);
    // These lengths end inside a chunk: after its kind, within the plain bytes, before the packed
    // length and within the block. Lengths 4 and 6 would fall on a border between chunks.
    for (size_t length : {1, 3, 9, 12})
        EXPECT_THROW(LZ4Helper::DecodeChunks(std::span(file).first(length)), std::runtime_error);
    const uint8_t endless[]{1, 0xFF, 0xFF, 0xFF, 0x7F, 2, 0, 0}, strange[]{9, 1, 1, 0};
    EXPECT_THROW(LZ4Helper::DecodeChunks(endless), std::runtime_error) << "before any memory is taken";
    EXPECT_THROW(LZ4Helper::DecodeChunks(strange), std::runtime_error);
}

}  // namespace Vantor::Cubora
