/*
 * Builds a column's file by hand from byte strings, loads it through the saver's chunk serializer
 * and checks both the chunk and the logged errors. Load writes the bytes to one path and gives a
 * chunk only on success, so a test changes or cuts a piece of File and then looks at the chunk,
 * the log and the copy kept under .bak.error. Damage to the arrays refuses the file, while broken
 * records behind them cost no blocks. In the other direction SerializeChunk only queues the bytes,
 * and Commit has to follow before they can be read from disk. The codec tests at the end need no
 * file.
 */
#include "SavedGame.h"
#include "native/NativePlugin.h"
#include "world/persistence/BlocksSerializerExtensions.h"
#include "world/persistence/ChunkItemsSerializerExtensions.h"
#include "world/persistence/NativeSerializerLibraryWrapper.h"
#include "world/persistence/UnsafeSerializerExtensions.h"
#include "world/spare/FakeNativeSerializerLibraryWrapper.h"

namespace Vantor::Cubora {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The file of the column at 16, -32, piece by piece: air with a stone and, above it, water at x 1, z 2.
struct HandMadeFile {
    // A packed array is a four-byte length, highest byte first, and then the packed bytes. The two
    // upper length bytes are fixed at zero, so the packed result has to stay below 65,536 bytes.
    // The work buffer has room for 32,768 cells of 8 bytes.
    static FileBytes Packed(auto pack, const FileBytes& bytes) {
        FileBytes packed(NativePlugin::PackedCapacity(uint32_t(bytes.size()))), work(262'144);
        packed.resize(pack(bytes.data(), 0, packed.data(), 0, uint32_t(bytes.size()), work.data()));
        return FileBytes{0, 0, uint8_t(packed.size() >> 8), uint8_t(packed.size())} + packed;
    }
    // Each element may be several bytes long, so oddIndex counts elements and not bytes. An index
    // of count or more would leave the odd one out.
    static FileBytes Repeated(const FileBytes& each, size_t count, size_t oddIndex, const FileBytes& odd) {
        FileBytes bytes;
        for (size_t i = 0; i < count; i++) std::ranges::copy(i == oddIndex ? odd : each, std::back_inserter(bytes));
        return bytes;
    }
    static FileBytes BytesOf(ItemId id) {
        auto bytes = std::bit_cast<std::array<uint8_t, 8>>(BlockData(id));
        return {bytes.begin(), bytes.end()};
    }
    // A cell's index is 256 * y + 16 * x + z: x 1, z 2 gives 18, the stone lies at 18 + 256 * 64 =
    // 16,402 and the water one layer higher. Each cell takes 8 bytes, hence the factor when the
    // water is written over the air.
    static FileBytes CellBytes() {
        FileBytes cells = Repeated(BytesOf(ItemId::Air), 32'768, 18 + 256 * 64, BytesOf(ItemId::Stone));
        std::ranges::copy(BytesOf(ItemId::Flowing_Water), &cells[8 * (18 + 256 * 65)]);
        return cells;
    }

    // These numbers have their highest byte first, and tests patch them by offset: byte 3 is the
    // low byte of the version, byte 33 the last byte of the address. The whole block is 39 bytes.
    FileBytes MetaData = FromHex(
        "0000000A 0000000F 00000001 00000005"  // version, counter, village, biome
        "0000000000000102"                     // tick
        "00000010 FFFFFFE0 0000"               // address
        "0000003E 01");                        // height of the water, lit
    FileBytes Cells = Packed(NativePlugin::PackBlockData, CellBytes());
    // The upper half of a light byte is sky light and the lower half block light, so 0x27 at cell
    // 300 means 2 and 7.
    FileBytes Light = Packed(NativePlugin::PackBytes, Repeated({0xF0}, 32'768, 300, {0x27}));
    // The two height arrays are raw copies with the lowest byte first, unlike the metadata:
    // 40000000 is 64, 41000000 is 65, and FFFFFFFF is -1 for a column with nothing in it. Entry 18
    // is x 1, z 2 again.
    FileBytes Heights = Repeated(FromHex("FFFFFFFF"), 256, 18, FromHex("40000000"));
    FileBytes Biomes = Repeated({5}, 256, 255, {30});
    // Three counts of zero, in the order in which the records follow: tile entities, items lying
    // in the chunk, creatures.
    FileBytes Records = FromHex("00000000 00000000 00000000");
    FileBytes Liquids = Repeated(FromHex("FFFFFFFF"), 256, 18, FromHex("41000000"));

    // The liquid heights are left out because they come after the records, so a test can put its
    // own records between the two.
    FileBytes Arrays() const { return MetaData + Cells + Light + Heights + Biomes; }
    FileBytes Whole() const { return Arrays() + Records + Liquids; }
};

class ChunkFileTest : public SavedGameTest {
protected:
    // Null when the file is refused.
    std::shared_ptr<Chunk> Load(const FileBytes& bytes) {
        Put(Path, bytes);
        auto chunk = Empty();
        // Every height starts at a value no test expects, so one that the reader fails to set
        // can't pass for a loaded one.
        chunk->LiquidHeightMap.fill(99);
        return Saver.ChunkSerializer().Deserialize(*chunk) == SerializationResult::Success ? chunk : nullptr;
    }
    // At most as many bytes may be missing as there are, since the subtraction is unsigned and
    // would wrap round.
    static FileBytes Cut(FileBytes bytes, size_t missing) {
        bytes.resize(bytes.size() - missing);
        return bytes;
    }

    HandMadeFile File;
    const std::string Path = PathOf("c.16.-32.scs");
};

}  // namespace

TEST_F(ChunkFileTest, IsLaidOutByteForByte) {
    auto chunk = Load(File.Whole());
    ASSERT_TRUE(chunk);
    EXPECT_EQ(std::tuple(chunk->BiomeInitedCounter, chunk->_hasVillage, chunk->_biomeId, chunk->WaterHeight),
              std::tuple(15, 1, 5, 62));
    EXPECT_EQ(chunk->GetBlockId({1, 64, 2}), ItemId::Stone);
    // The second height has x and z swapped. It must be -1, so a reader that mixes up the two axes
    // is noticed.
    EXPECT_EQ(std::tuple(chunk->GetHeight(1, 2), chunk->GetHeight(2, 1), chunk->GetMaxHeight()),
              std::tuple(64, -1, 64));
    EXPECT_EQ(chunk->GetLiquidHeight(1, 2), 65);
    EXPECT_EQ(chunk->GetBiome(15, 15), BiomeId(30));
    EXPECT_EQ(chunk->GetLightData(300).SkyLight(), 2);
    EXPECT_EQ(chunk->LightProcessor().LightHelper()[300].BlockLight(), 7);
    EXPECT_TRUE(chunk->DisposeProtectionEnabled());

    chunk->LightProcessor().UpdateSkyLight();  // takes the stored light as it is
    // The tick is part of the metadata, so the clock must stand at the stored 0x102 for the saved
    // file to equal the loaded one.
    Game.EngineEvents()->SetTime(0x102);
    // With the old file gone, the bytes read below can only come from this save.
    std::filesystem::remove(Path);
    Saver.SerializeChunk(*chunk, nullptr);
    Saver.Files().Commit(PathHelper::WorldPath("", 7));
    EXPECT_EQ(SafeFile::Read(Path), File.Whole());
}

TEST_F(ChunkFileTest, OlderFilesHaveNoLiquidHeights) {
    // Version 9 instead of 10. The file then ends after the records, and the liquid heights must
    // be worked out from the cells: 65 where the water is, -1 elsewhere, and nowhere the 99 from
    // Load.
    File.MetaData[3] = 9;
    auto chunk = Load(File.Arrays() + File.Records);
    ASSERT_TRUE(chunk);
    EXPECT_EQ(std::pair(chunk->GetLiquidHeight(1, 2), chunk->GetLiquidHeight(0, 0)), std::pair(65, -1));
}

TEST_F(ChunkFileTest, RecordsAreSteppedOverByTheirLengths) {
    // A tile entity is a two-byte id, a four-byte length and the body. After the id FFFF the
    // length is read but nothing is skipped, or 12345678 would lead far past the end. A creature's
    // length includes its two-byte id, so 3 leaves one byte of body, and a length of 0 has no id
    // either.
    File.Records = FromHex(
        "00000003  0036 00000002 AABB  003D 00000000  FFFF 12345678"  // a chest, no furnace, an entry without a body
        "00000001  00000000"                                          // an item that couldn't be written
        "00000002  00000003 0002 CC  00000000");                      // a pig, and nobody
    auto chunk = Load(File.Whole());
    ASSERT_TRUE(chunk);
    // The liquid heights lie behind the records, so the right value here shows that every record
    // was stepped over exactly.
    EXPECT_EQ(chunk->GetLiquidHeight(1, 2), 65);
    // The chest and the pig are too short. Each costs only itself, and the reader ends where the file does.
    const auto logged = TakeErrors();
    EXPECT_EQ(logged.size(), 3u);
    EXPECT_THAT(logged, testing::Not(Contains(testing::HasSubstr("!= length"))));
    EXPECT_THAT(Troubles, testing::ElementsAre(SaveTrouble::DamagedFile));
}

// The next save of the column writes over the only copy.
TEST_F(ChunkFileTest, AFileIsKeptAsideWhenACreatureOrAnItemIsLost) {
    ByteWriter unknown, items;
    ChunkItemRecord{.Item = {.ItemId = ItemId(30'000), .StackCount = 1}}.Write(unknown, SafeChunkSerializer::Version);
    // No tile entities, one item in its length-prefixed block, no creatures.
    items.Int32(0).Int32(1).Block(unknown.Written()).Int32(0);
    const FileBytes pigOfOneByte = FromHex("00000000 00000000 00000001 00000003 0002 CC");
    for (const FileBytes& records : {pigOfOneByte, FileBytes(items.Written().begin(), items.Written().end())}) {
        File.Records = records;
        // The second visit finds the same damaged file and must not make a second copy, which
        // would be named .bak.error1.
        for (int visit = 0; visit < 2; visit++) EXPECT_TRUE(Load(File.Whole()));
        EXPECT_EQ(SafeFile::Read(Path + ".bak.error"), File.Whole());
        EXPECT_FALSE(std::filesystem::exists(Path + ".bak.error1"));
        std::filesystem::remove(Path + ".bak.error");
        TakeErrors();
    }
}

TEST_F(ChunkFileTest, TellsWhyItIsRefused) {
    HandMadeFile elsewhere = File, wrongCells = File, wrongLight = File, shortCells = File, negative = File;
    elsewhere.MetaData[33] = 1;
    // Flipping one bit in the last packed byte keeps all lengths right, so only the unpacking
    // itself can notice it.
    wrongCells.Cells.back() ^= 1;
    wrongLight.Light.back() ^= 1;
    // This packs correctly but unpacks to 262,136 bytes, one cell too few. A column with a missing
    // cell has to be refused like one that can't be unpacked.
    shortCells.Cells = HandMadeFile::Packed(NativePlugin::PackBlockData, FileBytes(262'144 - 8));
    // The first length byte becomes 0xFF, which makes the length negative as a signed number. It
    // must not slip through the size check.
    negative.Cells[0] = 0xFF;
    // The pieces are read in file order, so each cut names the first piece that no longer fits.
    // Cutting 257 bytes off the arrays takes the 256 biomes and one byte of the heights, while
    // cutting 1 hurts only the biomes.
    const std::pair<FileBytes, std::string> cases[] = {
        {{}, "File is corrupted. It contains only metadata"},
        {File.MetaData, "File is corrupted. It contains only metadata"},
        {FileBytes(4096), "The chunk's file holds only zeros"},
        {elsewhere.Whole(), "SCS: ChunkPos is not equal"},
        {File.MetaData + FileBytes(2), "SCS: Not enough file size for unpacking blocks"},
        {Cut(File.MetaData + File.Cells, 1), "SCS: Not enough file size for unpacking blocks"},
        {negative.Whole(), "SCS: Not enough file size for unpacking blocks"},
        {wrongCells.Whole(), "SCS: Error while unpack blocks"},
        {shortCells.Whole(), "SCS: Error while unpack blocks"},
        {Cut(File.MetaData + File.Cells + File.Light, 1), "SCS: Not enough file size for unpacking lights"},
        {wrongLight.Whole(), "SCS: Error while unpack lights"},
        {Cut(File.Arrays(), 257), "SCS: Not enough file size for unpacking HeightMap"},
        {Cut(File.Arrays(), 1), "SCS: Not enough file size for unpacking Biomes"},
        {Cut(File.Whole(), 1), "SCS: Not enough file size for unpacking LiquidHeightMap"}};
    for (const auto& [bytes, reason] : cases) {
        EXPECT_FALSE(Load(bytes)) << reason;
        EXPECT_THAT(TakeErrors(), Contains("SCS: Failed: " + reason));
    }
}

TEST_F(ChunkFileTest, BrokenRecordsDontCostTheBlocks) {
    // Each string stops or lies at another step: half a count, a huge count with one byte behind
    // it, a length cut in two, a length beyond the end, a negative length of -4. In the last one
    // the first creature is empty and the second is missing, hence entity (1), counted from 0.
    const std::pair<std::string, std::string> cases[] = {{"0000", "tile entities"},
                                                         {"7FFFFFFF 00", "tile entity (1)"},
                                                         {"00000001 0036 0000", "tile entity (2)"},
                                                         {"00000001 0036 7FFFFFFF 00", "tile entity (2)"},
                                                         {"00000000", "chunk items"},
                                                         {"00000000 00000001 FFFFFFFC", "chunk items"},
                                                         {"00000000 00000000", "entities"},
                                                         {"00000000 00000000 00000002 00000000", "entity (1)"}};
    for (const auto& [records, what] : cases) {
        FileBytes bytes = File.Arrays() + FromHex(records);
        auto chunk = Load(bytes);
        ASSERT_TRUE(chunk) << records;
        // These files have no liquid heights at the end, so 65 must come from the cells that were
        // read before the records broke.
        EXPECT_EQ(chunk->GetLiquidHeight(1, 2), 65);
        EXPECT_EQ(TakeErrors().at(0), "SCS: Not enough file size for deserialization of " + what);
        EXPECT_EQ(SafeFile::Read(Path + ".bak.error"), bytes);
        std::filesystem::remove(Path + ".bak.error");
    }
    EXPECT_TRUE(Load(File.Whole() + FileBytes(1)));
    EXPECT_THAT(TakeErrors(), ElementsAre("SCS: Possible problems with deserialization. Deserialized bytes != length"));
}

TEST_F(ChunkFileTest, NoDamageGivesWrongCellsOrWildHeights) {
    File.Records = FromHex("00000001 0036 00000002 AABB 00000001 00000004 01020304 00000001 00000003 0002 CC");
    const FileBytes whole = File.Whole();
    auto good = Load(whole);
    // The hook makes the file steps throw, so the rounds don't each leave a copy aside. It is set
    // after the good chunk was loaded.
    SafeFile::BeforeStep = [](const char*) { throw std::runtime_error("No time for so many copies"); };
    // A fixed seed repeats the same damage in every run, so a failing round number can be looked
    // up again.
    std::mt19937 random(5);
    int loaded = 0, rounds = 500;
    for (int round = 0; round < rounds; round++) {
        auto chunk = Load(Damaged(whole, random));
        if (!chunk) continue;
        loaded++;
        // Damage may cost records or heights, but a chunk that is accepted must have exactly the
        // undamaged cells.
        ASSERT_TRUE(SameCells(*chunk, *good)) << round;
        for (const auto& heights : {chunk->HeightMap, chunk->LiquidHeightMap})
            ASSERT_TRUE(std::ranges::min(heights) >= -1 && std::ranges::max(heights) < Chunk::SIZE_Y) << round;
    }
    // Both bounds are needed: if every round were refused, or every one accepted, the loop would
    // prove nothing.
    EXPECT_GT(loaded, 0);
    EXPECT_LT(loaded, rounds);
    TakeErrors();
}

TEST_F(ChunkFileTest, IsFoundByItsName) {
    const Chunk2i below(-16, 32, 1);
    EXPECT_FALSE(Saver.IsChunkSaved(below));
    Saver.SerializeChunk(*Column(1, below), nullptr);
    EXPECT_TRUE(Saver.IsChunkSaved(below)) << "though it is still in memory";
    Saver.Files().Commit(PathHelper::WorldPath("", 7));
    EXPECT_TRUE(Saver.IsChunkSaved(below));
    // The same position with another third part is another file, so saving one must not make the
    // other seem saved. The value 2 has no folder to look in and throws.
    EXPECT_FALSE(Saver.IsChunkSaved({below.Pos, 0}));
    EXPECT_ANY_THROW(Saver.IsChunkSaved({below.Pos, 2}));
}

TEST_F(ChunkFileTest, ARefusedFileLeavesNothingInThePooledChunk) {
    // Missing only its last byte, the file is refused after cells, light and metadata have already
    // been read, so the chunk is as full as a refused one can be when Load lets it go.
    EXPECT_FALSE(Load(Cut(File.Whole(), 1)));
    TakeErrors();
    auto next = Empty();
    EXPECT_FALSE(next->LightProcessor().IsLightPopulated);
    EXPECT_EQ(next->BiomeInitedCounter, 0);
    EXPECT_EQ(next->GetBlockId({1, 64, 2}), ItemId::Air);
}

// --- Its codecs by themselves

TEST_F(ChunkFileTest, ArraysOfAnyLengthArePacked) {
    using namespace BlocksSerializerExtensions;
    std::mt19937 random(1);
    // Nothing, three cells of 8 bytes, and 125,000 cells, which is more than a column holds.
    // Random bytes hardly shrink, so the largest also needs room for a packed form no smaller than
    // its input.
    for (size_t length : {0u, 24u, 1'000'000u}) {
        FileBytes bytes(length), cells(length), plain(length);
        std::ranges::generate(bytes, [&] { return uint8_t(random()); });
        ByteWriter writer;
        SerializeBlocks(writer, bytes);
        SerializeBytes(writer, bytes);
        // The reader must take the arrays in the order they were written. After both it stands at
        // the end, and one more read has to throw instead of returning old bytes.
        ByteReader reader(writer.Written());
        DeserializeBlocks(reader, cells);
        DeserializeBytes(reader, plain);
        EXPECT_TRUE(cells == bytes && plain == bytes && reader.AtEnd()) << length;
        EXPECT_THAT([&] { DeserializeBytes(reader, plain); },
                    testing::ThrowsMessage<std::runtime_error>("Not enough file size for unpacking bytes"));
    }
    FileBytes packed(5), back(3);
    FakeNativeSerializerLibraryWrapper fake;
    // The fake copies bytes unchanged and needs no work buffer. It returns the number used, which
    // is 3 of the 5, and only those are given back to it.
    EXPECT_EQ(fake.PackBlockData(FileBytes{1, 2, 3}, packed, {}), 3u);
    EXPECT_EQ(fake.UnpackBlockData(std::span(packed).first(3), back, {}), 3u);
    EXPECT_THAT(back, ElementsAre(1, 2, 3));
}

TEST_F(ChunkFileTest, RawCopiesCheckTheirRoom) {
    using namespace UnsafeSerializerExtensions;
    FileBytes bytes(8);
    std::vector<int32_t> numbers{64, -2};
    CopyFromInt32ToArray(numbers, bytes, 0);
    EXPECT_EQ(bytes, FromHex("40000000 FEFFFFFF"));
    // From offset 1 only 7 of the 8 bytes are free, which is what the logged message says.
    EXPECT_THROW(CopyFromInt32ToArray(numbers, bytes, 1), std::out_of_range);
    EXPECT_THAT(TakeErrors(), ElementsAre("8 - 1 < 8"));
    // Offset and length count bytes of the source: the 4 bytes from offset 4 are the -2, and it
    // lands in the first number.
    CopyArrayToInt32(bytes, numbers, 4, 4);
    EXPECT_THAT(numbers, ElementsAre(-2, -2));
    // First the source is too short, with 4 bytes left for 8, then the target, where one number
    // has room for 4.
    EXPECT_THROW(CopyArrayToInt32(bytes, numbers, 4, 8), std::out_of_range);
    EXPECT_THROW(CopyArrayToInt32(bytes, std::span(numbers).first(1), 0, 8), std::out_of_range);
}

}  // namespace Vantor::Cubora
