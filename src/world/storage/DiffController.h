#pragma once
#include <atomic>
#include <map>
#include <mutex>
#include <optional>
#include <span>
#include <unordered_map>
#include <vector>

#include "shared/types/BlockData.h"
#include "shared/types/Chunk2i.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Orbweave {
class ByteReader;
class ByteWriter;
}  // namespace Vantor::Orbweave

namespace Vantor::Cubora {

using namespace Orbweave;

struct BlockDataPosition;
class Chunk;
class IServiceLocator;

struct ChunkDiff {
    Vector3i WorldPos;
    Chunk2i ChunkPos;
    Vector3i InChunkPos;
    BlockData Block;
    // It holds only in place of that kind of block. The record doesn't say so: what it keeps always holds.
    std::optional<BlockData> Found = {};
};

// What the peers of a hosted world changed in chunks that this device doesn't hold complete, until it does. Only of the
// normal world: its record has no room for a dimension. Any thread.
class DiffController {
public:
    using Bytes = std::vector<uint8_t>;

    void Add(const BlockDataPosition& blockDataPosition, int16_t dimension, const BlockData& blockData);
    void Add(const ChunkDiff& diff);
    // Those with something to write into them.
    std::vector<Chunk2i> Columns() const;
    // In the order recorded; a cell may occur several times.
    std::vector<ChunkDiff> GetDiffs(Chunk2i chunkPos) const;
    void ResetDiffs(Chunk2i chunkPos);
    // The cell was written in its loaded chunk: what is recorded for it is older.
    void Forget(Chunk2i chunkPos, Vector3i inChunkPos);

    // The latest content of a tile entity.
    void SetTile(Vector3i worldPos, Bytes content);
    std::optional<Bytes> GetTile(Vector3i worldPos) const;  // spare
    // Of one chunk.
    std::unordered_map<Vector3i, Bytes> GetTiles(Chunk2i chunkPos) const;
    bool ChunkHasTiles(Chunk2i chunkPos) const { return !GetTiles(chunkPos).empty(); }

    // Writes what was recorded for a chunk into it. From then on only the world's record has it, until the chunk's own
    // file does. False when there was nothing.
    bool TryApplyDiff(Chunk& chunk);
    void OnSaved(Chunk2i chunkPos);
    // Its file has the cells now, unless a neighbour was missing.
    void SaveChunk(const Chunk& chunk);  // spare

    // A tile entity as peers send it; nothing without one.
    static std::optional<Bytes> SerializeTile(ItemId id, Vector3i worldPos, IServiceLocator& container);
    static void DeserializeTile(Chunk& chunk, IServiceLocator& container, std::span<const uint8_t> tileData);

    // One change, in 20 bytes. The reader leaves the places in the chunk to FillPlaces.
    static void WriteDiff(ByteWriter& writer, const ChunkDiff& diff);
    static ChunkDiff ReadDiff(ByteReader& reader);
    static void FillPlaces(ChunkDiff& diff);

    // As the world's record keeps them.
    void Serialize(ByteWriter& writer) const;
    void Deserialize(ByteReader& reader);
    void SerializeTileEntities(ByteWriter& writer) const;
    void DeserializeTileEntities(ByteReader& reader);

private:
    struct Column {
        std::map<int64_t, ChunkDiff> Blocks;                       // by number
        std::unordered_map<Vector3i, std::vector<int64_t>> Cells;  // the numbers of a cell's changes
        std::unordered_map<Vector3i, Bytes> Tiles;
    };
    static size_t SizeOf(const Column& column);
    // Takes what is recorded of a column out of the record.
    Column Take(Chunk2i chunkPos);
    void Insert(const ChunkDiff& diff);
    bool HasRoomFor(size_t bytes);

    mutable std::mutex _lock;
    std::atomic<bool> _wasUsed{false};  // spares the lock to the writes of every other world
    std::unordered_map<Chunk2i, Column> _columns;
    std::unordered_map<Chunk2i, Column> _unsaved;  // written into chunks whose files don't have it yet
    int64_t _lastNumber = 0;
    size_t _size = 0;  // in bytes, as all of it is written
};

}  // namespace Vantor::Cubora
