/*
 * Writes and reads the arrays of a chunk as sections of its file. Blocks and lights go through the
 * native packer, with buffers that each thread keeps for itself, while heights and biomes are
 * stored plainly. Every reader compares the length it needs with what remains before it takes the
 * data, and throws a FormatError if there is too little. Lights take a detour through a scratch
 * buffer, in both directions.
 */
#include "world/persistence/BlocksSerializerExtensions.h"

#include "native/NativePlugin.h"
#include "shared/util/Errors.h"
#include "world/persistence/NativeSerializerLibraryWrapper.h"
#include "world/persistence/UnsafeSerializerExtensions.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora::BlocksSerializerExtensions {

namespace {

using Packer = INativeSerializerLibraryWrapper;
using Coder = decltype(&Packer::PackBytes);

const NativeSerializerLibraryWrapper NativeWrapper;

// Kept from one column to the next.
struct Scratch {
    // Three separate buffers, because one call may use them together: DeserializeLights unpacks
    // into `light` while `work` serves the packer, and the result of LightsOf can be packed into
    // `packed`.
    std::vector<uint8_t> work = std::vector<uint8_t>(Packer::WorkBufferSize);
    std::vector<uint8_t> light = std::vector<uint8_t>(Chunk::BLOCKS_COUNT);
    std::vector<uint8_t> packed;
};
thread_local Scratch scratch;

void WritePacked(ByteWriter& writer, Coder pack, std::span<const uint8_t> bytes) {
    // Only ever grows, so after a large array it is longer than a later one needs. That is why
    // just the first `length` bytes are written.
    scratch.packed.resize(
        std::max<size_t>(scratch.packed.size(), NativePlugin::PackedCapacity(uint32_t(bytes.size()))));
    size_t length = (NativeWrapper.*pack)(bytes, scratch.packed, scratch.work);
    writer.Block({scratch.packed.data(), length});
}

void ReadPacked(ByteReader& reader, Coder unpack, std::span<uint8_t> bytes, const char* tooShort, const char* damaged) {
    // Fewer than four bytes left count as length -1 and fail like a negative length. With 10 bytes
    // left and a stored length of 8, only 6 remain after the number, which is too short as well.
    int32_t length = reader.Remaining() < 4 ? -1 : reader.Int32();
    if (length < 0 || length > reader.Remaining()) throw FormatError(tooShort);
    // The unpacked size must match exactly. By then `bytes` may already have been written to, so
    // its content is of no use after the throw.
    if ((NativeWrapper.*unpack)(reader.Bytes(length), bytes, scratch.work) != bytes.size()) throw FormatError(damaged);
}

// Column by column: other threads may be building meanwhile.
void WriteHeights(ByteWriter& writer, auto heightAt) {
    // The file has z running fastest within x. ReadHeights fills its array straight through, so
    // both agree only as long as the column (x, z) stands at x * SIZE_Z + z.
    for (int x = 0; x < Chunk::SIZE_X; x++)
        for (int z = 0; z < Chunk::SIZE_Z; z++) writer.Int32LowFirst(heightAt(x, z));
}

void ReadHeights(ByteReader& reader, Chunk::Heights& heights, const char* tooShort) {
    if (reader.Remaining() < int32_t(sizeof heights)) throw FormatError(tooShort);
    // -1 stands for a column without any such block, so it is the lowest value allowed: a stored
    // -7 becomes -1.
    for (int32_t& height : heights) height = std::clamp(reader.Int32LowFirst(), -1, Chunk::SIZE_Y - 1);
}

}  // namespace

void SerializeBlocks(ByteWriter& writer, std::span<const uint8_t> blocks) {
    WritePacked(writer, &Packer::PackBlockData, blocks);
}
void DeserializeBlocks(ByteReader& reader, std::span<uint8_t> blocks) {
    ReadPacked(reader, &Packer::UnpackBlockData, blocks, "SCS: Not enough file size for unpacking blocks",
               "SCS: Error while unpack blocks");
}

void SerializeBytes(ByteWriter& writer, std::span<const uint8_t> blocks) {
    WritePacked(writer, &Packer::PackBytes, blocks);
}
void DeserializeBytes(ByteReader& reader, std::span<uint8_t> blocks) {
    ReadPacked(reader, &Packer::UnpackBytes, blocks, "Not enough file size for unpacking bytes",
               "Error while unpack bytes");
}

std::span<const uint8_t> LightsOf(const Chunk& chunk) {
    // Cell by cell: a light pass may be running.
    const LightData* light = chunk.LightProcessor().GetLightDataInner();
    // The copy stays valid while it is packed, but DeserializeLights on the same thread overwrites
    // it.
    for (uint8_t& cell : scratch.light) cell = std::bit_cast<uint8_t>(LoadLight(*light++));
    return scratch.light;
}
void DeserializeLights(ByteReader& reader, Chunk& chunk) {
    ReadPacked(reader, &Packer::UnpackBytes, scratch.light, "SCS: Not enough file size for unpacking lights",
               "SCS: Error while unpack lights");
    // Reached only when unpacking succeeded; a damaged section throws before the chunk's lights
    // are touched.
    SetLights(chunk, scratch.light);
}
// Fills both the light data and the LightHelper array, which start out equal. `cells` must not
// hold more than BLOCKS_COUNT bytes.
void SetLights(Chunk& chunk, std::span<const uint8_t> cells) {
    LightData* light = chunk.LightProcessor().GetLightDataInner();
    for (uint8_t cell : cells) StoreLight(*light++, std::bit_cast<LightData>(cell));
    UnsafeSerializerExtensions::CopyArrayToLights(cells, {chunk.LightProcessor().LightHelper(), Chunk::BLOCKS_COUNT}, 0,
                                                  cells.size());
}

void SerializeHeightMap(ByteWriter& writer, const Chunk& chunk) {
    WriteHeights(writer, [&](int x, int z) { return chunk.GetHeight(x, z); });
}
void DeserializeHeightMap(ByteReader& reader, Chunk& chunk) {
    ReadHeights(reader, chunk.HeightMap, "SCS: Not enough file size for unpacking HeightMap");
}

void SerializeLiquidHeightMap(ByteWriter& writer, const Chunk& chunk) {
    WriteHeights(writer, [&](int x, int z) { return chunk.GetLiquidHeight(x, z); });
}
void DeserializeLiquidHeightMap(ByteReader& reader, Chunk& chunk) {
    ReadHeights(reader, chunk.LiquidHeightMap, "SCS: Not enough file size for unpacking LiquidHeightMap");
}

void FindLiquidHeights(Chunk& chunk) {
    chunk.LiquidHeightMap.fill(-1);
    // Indexes rise with the height, so the last liquid found in a column is its highest. Cell 1000
    // sets column 232 to 3; if cell 1256 is liquid too, it raises that to 4. Columns without
    // liquid keep the -1.
    for (int i = 0; i < Chunk::BLOCKS_COUNT; i++) {
        ItemId id = chunk.GetBlockUnsafe(i).ItemId();
        if (id == ItemId::Flowing_Water || id == ItemId::Flowing_Lava)
            chunk.LiquidHeightMap[size_t(i % Chunk::COLUMNS_COUNT)] = i / Chunk::COLUMNS_COUNT;
    }
}

void SerializeBiomes(ByteWriter& writer, const Chunk& chunk) {
    writer.Bytes(chunk.Biomes);
}
void DeserializeBiomes(ByteReader& reader, Chunk& chunk) {
    // Tested for the whole array at once, so a short section throws with the biomes unchanged.
    if (reader.Remaining() < int32_t(chunk.Biomes.size()))
        throw FormatError("SCS: Not enough file size for unpacking Biomes");
    for (uint8_t& biome : chunk.Biomes) biome = reader.Byte();
}

}  // namespace Vantor::Cubora::BlocksSerializerExtensions
