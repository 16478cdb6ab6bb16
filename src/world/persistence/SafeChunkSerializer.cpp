#include "world/persistence/SafeChunkSerializer.h"

#include <filesystem>

#include "common/PathHelper.h"
#include "engine/core/Object.h"
#include "entities/EntityData.h"
#include "frame/DebugVantor.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "native/NativePlugin.h"
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"
#include "world/persistence/BlockRegistration.h"
#include "world/persistence/SafeFile.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

namespace {

constexpr int CellBytes = Chunk::BLOCKS_COUNT * static_cast<int>(sizeof(BlockData));
constexpr int LightBytes = Chunk::BLOCKS_COUNT;

// What a worker needs to pack or unpack a column, kept from one to the next.
struct Scratch {
    std::vector<uint8_t> cells = std::vector<uint8_t>(CellBytes);
    std::vector<uint8_t> light = std::vector<uint8_t>(LightBytes);
    std::vector<uint8_t> packed = std::vector<uint8_t>(NativePlugin::PackedCapacity(CellBytes));
    std::vector<uint8_t> work = std::vector<uint8_t>(CellBytes);
};
Scratch& Buffers() {
    thread_local Scratch scratch;
    return scratch;
}

// Holds the chunk's file for one thread.
class FileGuard {
public:
    explicit FileGuard(Chunk& chunk) : _chunk(chunk) {
        int32_t idle = 0;
        _taken = chunk.SyncSerialization.compare_exchange_strong(idle, 1);
    }
    ~FileGuard() {
        if (_taken) _chunk.SyncSerialization = 0;
    }
    explicit operator bool() const { return _taken; }

private:
    Chunk& _chunk;
    bool _taken;
};

void WriteHeights(ByteWriter& writer, const Chunk::Heights& heights) {
    for (int32_t height : heights) writer.Int32LowFirst(height);
}

void ReadHeights(ByteReader& reader, Chunk::Heights& heights, const char* tooShort) {
    if (reader.Remaining() < static_cast<int32_t>(sizeof heights)) throw std::runtime_error(tooShort);
    for (int32_t& height : heights) height = reader.Int32LowFirst();
}

std::vector<uint8_t> ReadPacked(ByteReader& reader, const char* tooShort) {
    int32_t length = reader.Int32();
    if (length < 0 || length > reader.Remaining()) throw std::runtime_error(tooShort);
    return reader.Bytes(length);
}

// A section whose records belong to services that don't exist yet: each record is passed over by its length.
void SkipRecords(ByteReader& reader, bool withId, const char* tooShort) {
    if (reader.Remaining() < 4) return DebugVantor::LogError(tooShort);
    int32_t count = reader.Int32();
    for (int32_t i = 0; i < count; i++) {
        if (withId) reader.Int16();
        reader.Skip(reader.Int32());
    }
}

}  // namespace

std::string SafeChunkSerializer::GetChunkPath(Chunk2i chunkPos) const {
    const GameData& game = Engine::Need(_container.GameData());
    return PathHelper::WorldFilePath(PathHelper::GetChunkName(chunkPos) + ".scs", "", game.WorldData.WorldId);
}

bool SafeChunkSerializer::Serialize(Chunk& chunk) {
    FileGuard guard(chunk);
    if (!guard) {
        DebugVantor::LogError("SCS: Serialize failed by lock");
        return false;
    }
    Scratch& scratch = Buffers();
    IEngineEvents* events = _container.EngineEvents();
    Chunk2i address = chunk.WorldPos();
    ByteWriter writer(64 << 10);
    writer.Int32(Version)
        .Int32(chunk.BiomeInitedCounter)
        .Int32(chunk._hasVillage)
        .Int32(chunk._biomeId)
        .Int64(events ? events->Time() : 0)
        .Position(address.Pos)
        .Int16(address.Dimension)
        .Int32(chunk.WaterHeight)
        .Bool(chunk.IsLightReady());
    {
        std::lock_guard lock(chunk.SyncBlocks);
        std::memcpy(scratch.cells.data(), chunk.Blocks(), CellBytes);
    }
    uint32_t size =
        NativePlugin::PackBlockData(scratch.cells.data(), 0, scratch.packed.data(), 0, CellBytes, scratch.work.data());
    writer.Block({scratch.packed.data(), size});
    std::memcpy(scratch.light.data(), chunk.LightProcessor().GetLightDataInner(), LightBytes);
    size = NativePlugin::PackBytes(scratch.light.data(), 0, scratch.packed.data(), 0, LightBytes, scratch.work.data());
    writer.Block({scratch.packed.data(), size});
    WriteHeights(writer, chunk.HeightMap);
    writer.Bytes(chunk.Biomes);
    // Tile entities, items on the ground and entities: none yet.
    writer.Int32(0).Int32(0).Int32(0);
    WriteHeights(writer, chunk.LiquidHeightMap);
    SafeFile::Write(GetChunkPath(address), writer.Written());
    return true;
}

void SafeChunkSerializer::Read(Chunk& chunk, const std::vector<uint8_t>& bytes) {
    constexpr size_t MetaData = 39;
    if (bytes.size() <= MetaData) throw std::runtime_error("File is corrupted. It contains only metadata");
    Scratch& scratch = Buffers();
    ByteReader reader(bytes);
    int32_t version = reader.Int32();
    int32_t biomeCounter = reader.Int32(), hasVillage = reader.Int32(), biomeId = reader.Int32();
    reader.Int64();  // the tick
    Chunk2i address;
    address.Pos = reader.Position2();
    address.Dimension = reader.Int16();
    if (address != chunk.WorldPos()) throw std::runtime_error("SCS: ChunkPos is not equal");
    chunk.BiomeInitedCounter = biomeCounter;
    chunk._hasVillage = hasVillage;
    chunk._biomeId = biomeId;
    chunk.WaterHeight = reader.Int32();
    bool lightReady = reader.Byte() != 0;

    auto packed = ReadPacked(reader, "SCS: Not enough file size for unpacking blocks");
    int32_t result = NativePlugin::UnpackBlockData(packed.data(), 0, static_cast<uint32_t>(packed.size()),
                                                   scratch.cells.data(), 0, CellBytes, scratch.work.data());
    if (result < 0) throw std::runtime_error("SCS: Error while unpack blocks");
    packed = ReadPacked(reader, "SCS: Not enough file size for unpacking lights");
    result = NativePlugin::UnpackBytes(packed.data(), 0, static_cast<uint32_t>(packed.size()), scratch.light.data(), 0,
                                       LightBytes, scratch.work.data());
    if (result < 0) throw std::runtime_error("SCS: Error while unpack lights");
    {
        std::lock_guard lock(chunk.SyncBlocks);
        std::memcpy(chunk.Blocks(), scratch.cells.data(), CellBytes);
    }
    LightProcessor5& light = chunk.LightProcessor();
    std::memcpy(light.GetLightDataInner(), scratch.light.data(), LightBytes);
    std::memcpy(light.LightHelper(), scratch.light.data(), LightBytes);
    light.IsLightPopulated = lightReady;
    ReadHeights(reader, chunk.HeightMap, "SCS: Not enough file size for unpacking HeightMap");
    chunk.UpdateMaxHeight();
    if (reader.Remaining() < static_cast<int32_t>(chunk.Biomes.size()))
        throw std::runtime_error("SCS: Not enough file size for unpacking Biomes");
    for (uint8_t& biome : chunk.Biomes) biome = reader.Byte();
    BlockRegistration::RegisterBlocks(chunk);
    SkipRecords(reader, true, "SCS: Not enough file size for deserialization of tile entities");
    SkipRecords(reader, false, "SCS: Not enough file size for deserialization of chunk items");
    SkipRecords(reader, false, "SCS: Not enough file size for deserialization of entities");
    if (version >= 10)
        ReadHeights(reader, chunk.LiquidHeightMap, "SCS: Not enough file size for unpacking LiquidHeightMap");
    if (!reader.AtEnd())
        DebugVantor::LogError("SCS: Possible problems with deserialization. Deserialized bytes != length");
    chunk.Init({}, {});
    chunk.StartDisposeProtectionTimer();
}

SerializationResult SafeChunkSerializer::Deserialize(Chunk& chunk) {
    std::string path = GetChunkPath(chunk.WorldPos());
    if (!std::filesystem::exists(path)) return SerializationResult::NotFound;
    try {
        Read(chunk, SafeFile::Read(path));
        return SerializationResult::Success;
    } catch (const std::exception& error) {
        DebugVantor::LogError(std::string("SCS: Failed: ") + error.what());
        return SerializationResult::Failed;
    }
}

bool SafeChunkSerializer::IsSaved(Chunk2i chunkPos) const {
    std::string path = GetChunkPath(chunkPos);
    std::error_code error;
    auto size = std::filesystem::file_size(path, error);
    if (error) return false;
    if (size == 0) DebugVantor::Log("Chunk file size == 0 !!!" + path);
    return size > 0;
}

void SafeChunkSerializer::SafeDelete(Chunk& chunk) {
    if (FileGuard guard(chunk); guard) SafeFile::MoveAside(GetChunkPath(chunk.WorldPos()));
}

}  // namespace Vantor::Cubora
