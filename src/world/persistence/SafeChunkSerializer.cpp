/*
 * Turns a column into the bytes of its file and back. Saving has two stages: CopyOf takes a
 * snapshot with cells and lights folded into runs, and Pack unfolds them into the final layout
 * without touching the chunk. Loading goes through Parse, which reads the sections in the order
 * CopyOf laid them down and then calls Init. Edit joins both halves but leaves out Init. The
 * buffers kept for each thread are overwritten by the next use, so their content must be used up
 * before that.
 */
#include "world/persistence/SafeChunkSerializer.h"

#include <optional>

#include "common/PathHelper.h"
#include "engine/core/Object.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/TaskErrors.h"
#include "frame/tasks/ThreadProcessor.h"
#include "shared/util/Errors.h"
#include "world/persistence/BlockRegistration.h"
#include "world/persistence/BlocksSerializerExtensions.h"
#include "world/persistence/ChunkItemsSerializerExtensions.h"
#include "world/persistence/EntitySerializerExtensions.h"
#include "world/persistence/LostRecords.h"
#include "world/persistence/SafeFile.h"
#include "world/persistence/TileEntitySerializerExtensions.h"
#include "world/persistence/UnsafeSerializerExtensions.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

using namespace BlocksSerializerExtensions;
using namespace UnsafeSerializerExtensions;

namespace {

// Four Int32 (16), the tick (8), the position (8), the dimension (2), the water height (4) and the
// light flag (1) make 39.
constexpr size_t MetaDataBytes = 39, UsualFileBytes = 16 << 10;
constexpr int WithLiquidHeights = 10;  // the version that brought them

struct EmptyChunkException : FormatError {
    EmptyChunkException() : FormatError("The chunk's file holds only zeros") {}
};

// Derives from std::runtime_error, so Deserialize has to catch it ahead of std::exception.
struct ChunkInitException : std::runtime_error {
    ChunkInitException() : std::runtime_error("Exception during chunk.Init") {}
};

// Kept from one column to the next.
thread_local std::vector<uint8_t> cellBytes(GetBlocksArraySize(Chunk::BLOCKS_COUNT));

// Made smaller at once: each run of equal pieces as its length and one of them. A whole copy would be new memory, which
// takes longer than copying.
constexpr size_t PieceBytes = 32;

// The size of `cells` must be a multiple of PieceBytes, as whole pieces are compared and copied.
// Lengths count bytes: 96 equal bytes become one run of length 96 and one piece, 36 bytes in all.
std::vector<uint8_t> RunsOf(std::span<const uint8_t> cells) {
    thread_local std::vector<uint8_t> runs;
    runs.clear();
    for (size_t start = 0, end; start < cells.size(); start = end) {
        const uint8_t* piece = &cells[start];
        for (end = start + PieceBytes; end < cells.size() && !std::memcmp(piece, &cells[end], PieceBytes);)
            end += PieceBytes;
        const auto length = uint32_t(end - start);
        const auto* lengthBytes = reinterpret_cast<const uint8_t*>(&length);
        runs.insert(runs.end(), lengthBytes, lengthBytes + sizeof length);
        runs.insert(runs.end(), piece, piece + PieceBytes);
    }
    // Copies out just the bytes in use, while `runs` keeps its capacity for the thread's next
    // column.
    return {runs.begin(), runs.end()};
}

// Until the thread's next call.
std::span<const uint8_t> CellsOf(std::span<const uint8_t> runs) {
    thread_local std::vector<uint8_t> cells;
    cells.clear();
    for (uint32_t length; !runs.empty(); runs = runs.subspan(sizeof length + PieceBytes)) {
        std::memcpy(&length, runs.data(), sizeof length);
        const auto piece = runs.subspan(sizeof length, PieceBytes);
        // A length of 96 adds the piece three times. The counter is unsigned, so it ends at 0 only
        // because RunsOf writes multiples of PieceBytes.
        for (; length > 0; length -= PieceBytes) cells.insert(cells.end(), piece.begin(), piece.end());
    }
    return cells;
}

// Holds the chunk's file for one thread.
class FileGuard {
public:
    explicit FileGuard(Chunk& chunk) : _chunk(chunk) {
        int32_t idle = 0;
        // Doesn't wait: if the flag is already 1, the exchange fails and the guard converts to
        // false.
        _taken = chunk.SyncSerialization.compare_exchange_strong(idle, 1);
    }
    ~FileGuard() {
        // Only the guard that took the flag clears it; otherwise a failed attempt would release
        // another thread's hold.
        if (_taken) _chunk.SyncSerialization = 0;
    }
    explicit operator bool() const { return _taken; }

private:
    Chunk& _chunk;
    bool _taken;
};

// Order and widths must match DeserializeChunkMetaData, and their sum MetaDataBytes.
void SerializeChunkMetaData(ByteWriter& writer, const Chunk& chunk, int64_t tick) {
    writer.Int32(SafeChunkSerializer::Version).Int32(chunk.BiomeInitedCounter).Int32(chunk._hasVillage);
    writer.Int32(chunk._biomeId).Int64(tick).Position(chunk.WorldPos().Pos).Int16(chunk.WorldPos().Dimension);
    writer.Int32(chunk.WaterHeight).Bool(chunk.IsLightReady());
}

// Returns the file's version.
int32_t DeserializeChunkMetaData(ByteReader& reader, Chunk& chunk) {
    // Declarators are initialized one after the other, so these four reads follow the order in the
    // file.
    int32_t version = reader.Int32(), counter = reader.Int32(), hasVillage = reader.Int32(), biomeId = reader.Int32();
    int64_t tick = reader.Int64();
    Chunk2i address{reader.Position2(), reader.Int16()};
    // Compared before anything is stored, so the file of another column leaves the chunk's fields
    // as they were.
    if (address != chunk.WorldPos()) {
        if (address == Chunk2i(0, 0, 0) && !tick && !counter && !hasVillage && !biomeId) throw EmptyChunkException();
        throw FormatError("SCS: ChunkPos is not equal");
    }
    chunk.BiomeInitedCounter = counter;
    chunk._hasVillage = hasVillage;
    chunk._biomeId = biomeId;
    chunk.WaterHeight = reader.Int32();
    chunk.LightProcessor().IsLightPopulated = reader.Byte() != 0;
    return version;
}

void DeserializeArrays(ByteReader& reader, Chunk& chunk) {
    // Decoded into the thread's buffer before the lock is taken, so SyncBlocks is held only while
    // the cells are stored.
    DeserializeBlocks(reader, cellBytes);
    {
        std::lock_guard lock(chunk.SyncBlocks);
        // Cell by cell: a mesh of the column that the chunk was before may still be being built.
        BlockData cell;
        for (size_t i = 0; i < Chunk::BLOCKS_COUNT; i++) {
            std::memcpy(static_cast<void*>(&cell), &cellBytes[i * sizeof cell], sizeof cell);
            StoreCell(chunk.Blocks()[i], cell);
        }
    }
    DeserializeLights(reader, chunk);
    DeserializeHeightMap(reader, chunk);
    chunk.UpdateMaxHeight();
    DeserializeBiomes(reader, chunk);
}

}  // namespace

// --- The bytes

SafeChunkSerializer::Copy SafeChunkSerializer::CopyOf(Chunk& chunk,
                                                      const std::function<void(ByteWriter&)>& writeContents) const {
    IEngineEvents* events = _container.EngineEvents();
    Copy copy;
    // Start is kept apart from Rest because the cells and lights go between them in the file.
    // Without engine events the tick is 0.
    SerializeChunkMetaData(copy.Start, chunk, events ? events->Time() : 0);
    {
        // The lock covers the plain copy alone; folding into runs works on the buffer afterwards.
        std::lock_guard lock(chunk.SyncBlocks);
        CopyFromBlocksArray({chunk.Blocks(), Chunk::BLOCKS_COUNT}, cellBytes, 0);
    }
    copy.Cells = RunsOf(cellBytes);
    copy.Lights = RunsOf(LightsOf(chunk));
    SerializeHeightMap(copy.Rest, chunk);
    SerializeBiomes(copy.Rest, chunk);
    writeContents(copy.Rest);
    SerializeLiquidHeightMap(copy.Rest, chunk);
    return copy;
}

SafeChunkSerializer::Copy SafeChunkSerializer::CopyOf(Chunk& chunk) const {
    return CopyOf(chunk, [&](ByteWriter& writer) {
        // On this thread cellBytes still holds the cells that the other CopyOf has just copied, so
        // the tile entities are written against the same snapshot.
        TileEntitySerializerExtensions::SerializeTileEntities(writer, chunk, cellBytes, _container);
        ChunkItemsSerializerExtensions::SerializeChunkItems(writer, chunk, Version);
        EntitySerializerExtensions::SerializeEntities(writer, chunk, _container);
    });
}

std::vector<uint8_t> SafeChunkSerializer::Pack(const Copy& copy) {
    ByteWriter writer(UsualFileBytes);
    writer.Bytes(copy.Start.Written());
    // Both CellsOf calls return views of one buffer, so the blocks must be written before the
    // lights are unfolded.
    SerializeBlocks(writer, CellsOf(copy.Cells));
    SerializeBytes(writer, CellsOf(copy.Lights));
    writer.Bytes(copy.Rest.Written());
    return writer.Take();
}

// Throws when the metadata or the arrays can't be read or Init fails. Damage in the later sections
// only makes the result false.
bool SafeChunkSerializer::Parse(std::span<const uint8_t> bytes, Chunk& chunk) const {
    // Created before any section is read, so that its count at the end covers the records noted on
    // the way.
    const LostRecords lost;
    if (bytes.size() <= MetaDataBytes) throw FormatError("File is corrupted. It contains only metadata");
    ByteReader reader(bytes);
    int32_t version = 0;
    {
        // The host's copy fills a guest's column that may be being lit just now.
        std::optional<NativeLock> lock;
        // The optional keeps the lock until the end of this block, so the metadata and arrays are
        // filled under it and the rest is read without it.
        if (Rules::IsGuest(*_container.GameData())) lock.emplace(NativeLock::Waits);
        version = DeserializeChunkMetaData(reader, chunk);
        DeserializeArrays(reader, chunk);
    }
    BlockRegistration::RegisterBlocks(chunk);
    std::vector<std::shared_ptr<DropableItem>> items;
    std::vector<EntityData> entities;
    bool isWhole = TileEntitySerializerExtensions::DeserializeTileEntities(reader, chunk, _container);
    TileEntitySerializerExtensions::RegisterMissing(chunk, _container);
    // Unlike &&, &= still makes the call when isWhole is already false, so each section gets its
    // turn.
    isWhole &= ChunkItemsSerializerExtensions::DeserializeChunkItems(reader, items, version, _container);
    isWhole &= EntitySerializerExtensions::DeserializeEntities(reader, entities, _container);
    // The stored heights are used only if the sections before them were read whole and the version
    // has them. A file of version 9 gets them from FindLiquidHeights.
    if (isWhole && version >= WithLiquidHeights)
        DeserializeLiquidHeightMap(reader, chunk);
    else
        FindLiquidHeights(chunk);
    if (!reader.AtEnd()) {
        DebugVantor::LogError("SCS: Possible problems with deserialization. Deserialized bytes != length");
        isWhole = false;
    }

    // Whatever Init throws is logged here and becomes a ChunkInitException, which Deserialize
    // reports as Failed.
    bool isAdopted = LogErrorsOf([&] {
        chunk.Init(std::move(items), entities);
        chunk.StartDisposeProtectionTimer();
    });
    if (!isAdopted) throw ChunkInitException();
    return isWhole && lost.Count() == 0;
}

// --- The file

std::string SafeChunkSerializer::GetChunkPath(Chunk2i chunkPos) const {
    return GetChunkPath(_container.GameData()->WorldData.WorldId, chunkPos);
}

std::string SafeChunkSerializer::GetChunkPath(int worldId, Chunk2i chunkPos) {
    return PathHelper::WorldFilePath(PathHelper::GetChunkName(chunkPos) + ".scs", "", worldId);
}

bool SafeChunkSerializer::Serialize(Chunk& chunk) {
    FileGuard guard(chunk);
    if (!guard) {
        DebugVantor::LogError("SCS: Serialize failed by lock");
        return false;
    }
    const std::string path = GetChunkPath(chunk.WorldPos());
    // Off the main thread the packing is done at once. On it only the snapshot is taken, and the
    // store gets a callback that packs later. The exchange empties the captured copy, so the
    // callback gives the column's bytes only on its first call.
    if (!ThreadProcessor::IsInMainThread())
        _files->Write(path, Pack(CopyOf(chunk)));
    else
        _files->Write(path, [copy = CopyOf(chunk)]() mutable { return Pack(std::exchange(copy, Copy())); });
    return true;
}

SerializationResult SafeChunkSerializer::Deserialize(Chunk& chunk) {
    std::string path = GetChunkPath(chunk.WorldPos());
    if (!_files->Has(path)) return SerializationResult::NotFound;
    try {
        std::vector<uint8_t> bytes = _files->Read(path);
        // A failure to keep the copy is only logged; the chunk has been loaded and still counts as
        // a success.
        if (!Parse(bytes, chunk)) LogErrorsOf([&] { _files->CopyAside(path, bytes); });
        return SerializationResult::Success;
    } catch (const ChunkInitException&) {
        DebugVantor::LogError("SCS: Failed: ChunkInitException");
    } catch (const std::exception& error) {
        // Failed input or output and lack of memory say nothing about the file's content, so they
        // go to the caller instead of becoming Failed.
        if (SafeFile::IsErrorOfSystem(error)) throw;
        DebugVantor::LogError(std::string("SCS: Failed: ") + error.what());
    }
    return SerializationResult::Failed;
}

// The changed file is written from the chunk's cells, the copied tile entities and items, and the
// creatures after `change`. Any exception on the way is logged and gives false.
bool SafeChunkSerializer::Edit(Chunk& chunk, const std::function<void(std::vector<EntityData>&)>& change) {
    if (!IsSaved(chunk.WorldPos())) return false;
    const std::string path = GetChunkPath(chunk.WorldPos());
    return LogErrorsOf([&] {
        const std::vector<uint8_t> bytes = _files->Read(path);
        ByteReader reader(bytes);
        const int32_t version = DeserializeChunkMetaData(reader, chunk);
        DeserializeArrays(reader, chunk);
        // Remembers where the tile entities begin. The first pass over them only moves `reader` on
        // to the items; the second, from this copy, writes them into the new file.
        ByteReader tileEntities = reader;
        ByteWriter unused, items;
        TileEntitySerializerExtensions::CopyTileEntities(reader, unused, chunk, _container);
        // Read by the rules of the file's version and written by those of the current one, which
        // the new metadata will name.
        ChunkItemsSerializerExtensions::CopyChunkItems(reader, version, items, Version);
        std::vector<EntityData> creatures;
        EntitySerializerExtensions::DeserializeEntities(reader, creatures, _container);

        change(creatures);
        // The file's own liquid heights aren't read here, so they are found anew before CopyOf
        // writes them.
        FindLiquidHeights(chunk);
        // Has to come before CopyOf, which puts the chunk's light state into the metadata.
        chunk.LightProcessor().IsLightPopulated = false;
        _files->Write(path, Pack(CopyOf(chunk, [&](ByteWriter& writer) {
                          TileEntitySerializerExtensions::CopyTileEntities(tileEntities, writer, chunk, _container);
                          writer.Bytes(items.Written());
                          EntitySerializerExtensions::SerializeEntities(writer, creatures, _container);
                      })));
    });
}

bool SafeChunkSerializer::IsSaved(Chunk2i chunkPos) const {
    return _files->HasChunkFile(GetChunkPath(chunkPos));
}

void SafeChunkSerializer::SafeDelete(Chunk& chunk) {
    // If another thread holds the file, nothing is moved and the caller isn't told.
    if (FileGuard guard(chunk); guard) _files->MoveAside(GetChunkPath(chunk.WorldPos()));
}

}  // namespace Vantor::Cubora
