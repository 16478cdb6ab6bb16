#include "world/storage/DiffController.h"

#include "common/Utils.h"
#include "engine/core/Object.h"
#include "frame/DebugVantor.h"
#include "frame/services/IServiceLocator.h"
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"
#include "shared/types/DimensionType.h"
#include "tileentities/ITileEntityManager.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/BlockSet.h"
#include "world/persistence/TileEntitySerializerExtensions.h"
#include "world/storage/Chunk.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr size_t MostBlocks = 100'000;
constexpr int CellBytes = sizeof(BlockData), PositionBytes = 12;

bool IsRecorded(int16_t dimension) {
    return dimension == int16_t(DimensionType::Upper);
}

bool IsIn(Chunk2i chunkPos, Vector3i worldPos) {
    return IsRecorded(chunkPos.Dimension) && BlockHelper::WorldToChunkPosition(worldPos) == chunkPos.Pos;
}

void Apply(const ChunkDiff& diff, Chunk& chunk) {
    if (!Chunk::IsInRange(diff.InChunkPos)) return;
    const BlockData old = chunk.GetBlock(diff.InChunkPos);
    chunk.SetBlock(diff.InChunkPos, diff.Block);
    ITileEntityManager* tiles = chunk.Container().TileEntityManager();
    if (tiles && !BlockOf(old).IsCollider())
        tiles->RegisterTileEntity(diff.Block.ItemId(), {diff.WorldPos, chunk.WorldPos().Dimension}, diff.Block, "");
}

void ApplyTile(Vector3i worldPos, const DiffController::Bytes& content, Chunk& chunk) {
    const BlockData block = chunk.GetBlock(BlockHelper::WorldToBlockArrayPos(worldPos));
    if (ITileEntityManager* tiles = chunk.Container().TileEntityManager())
        tiles->UnregisterTileEntity(block, {worldPos, chunk.WorldPos().Dimension});
    DiffController::DeserializeTile(chunk, chunk.Container(), content);
}

}  // namespace

// --- Recording

void DiffController::Add(const BlockDataPosition& blockDataPosition, int16_t dimension, const BlockData& blockData) {
    const Vector3i corner = blockDataPosition.WorldPos - blockDataPosition.InChunkPos;
    Add({blockDataPosition.WorldPos, Chunk2i(corner.x, corner.z, dimension), blockDataPosition.InChunkPos, blockData});
}

void DiffController::Add(const ChunkDiff& diff) {
    if (!IsRecorded(diff.ChunkPos.Dimension)) return;
    std::lock_guard lock(_lock);
    if (_blocks.size() >= MostBlocks) return;  // somebody plays foul
    _blocks.push_back(diff);
    _wasUsed = true;
}

std::vector<ChunkDiff> DiffController::GetDiffs(Chunk2i chunkPos) const {
    std::lock_guard lock(_lock);
    std::vector<ChunkDiff> diffs;
    for (const ChunkDiff& diff : _blocks)
        if (diff.ChunkPos == chunkPos) diffs.push_back(diff);
    return diffs;
}

void DiffController::ResetDiffs(Chunk2i chunkPos) {
    std::lock_guard lock(_lock);
    std::erase_if(_blocks, [&](const ChunkDiff& diff) { return diff.ChunkPos == chunkPos; });
}

void DiffController::Forget(Chunk2i chunkPos, Vector3i inChunkPos) {
    if (!_wasUsed || !IsRecorded(chunkPos.Dimension)) return;
    const Vector3i worldPos = inChunkPos + Vector3i(chunkPos.Pos.x, 0, chunkPos.Pos.z);
    std::lock_guard lock(_lock);
    std::erase_if(_blocks, [&](const ChunkDiff& diff) { return diff.WorldPos == worldPos; });
    _tiles.erase(worldPos);
}

void DiffController::SetTile(Vector3i worldPos, Bytes content) {
    std::lock_guard lock(_lock);
    _tiles[worldPos] = std::move(content);
    _wasUsed = true;
}

std::optional<DiffController::Bytes> DiffController::GetTile(Vector3i worldPos) const {
    std::lock_guard lock(_lock);
    auto found = _tiles.find(worldPos);
    return found == _tiles.end() ? std::nullopt : std::optional(found->second);
}

std::unordered_map<Vector3i, DiffController::Bytes> DiffController::GetTiles(Chunk2i chunkPos) const {
    std::lock_guard lock(_lock);
    std::unordered_map<Vector3i, Bytes> tiles;
    for (const auto& tile : _tiles)
        if (IsIn(chunkPos, tile.first)) tiles.insert(tile);
    return tiles;
}

// --- Applying

bool DiffController::TryApplyDiff(Chunk& chunk) {
    const Chunk2i address = chunk.WorldPos();
    if (!IsRecorded(address.Dimension)) return false;
    std::vector<ChunkDiff> blocks;
    std::vector<std::pair<Vector3i, Bytes>> tiles;
    {
        std::lock_guard lock(_lock);
        std::erase_if(_blocks, [&](const ChunkDiff& diff) {
            if (diff.ChunkPos != address) return false;
            blocks.push_back(diff);
            return true;
        });
        std::erase_if(_tiles, [&](auto& tile) {
            if (!IsIn(address, tile.first)) return false;
            tiles.emplace_back(tile.first, std::move(tile.second));
            return true;
        });
    }
    // What one peer sent damaged costs nothing else.
    auto guarded = [](auto apply) {
        try {
            apply();
        } catch (...) {
            DebugVantor::LogException();
        }
    };
    for (const ChunkDiff& diff : blocks) guarded([&] { Apply(diff, chunk); });
    for (const auto& [position, content] : tiles) guarded([&] { ApplyTile(position, content, chunk); });
    return !blocks.empty() || !tiles.empty();
}

void DiffController::SaveChunk(const Chunk& chunk) {
    if (!chunk.IsEdgeChunk()) ResetDiffs(chunk.WorldPos());
}

// --- Tile entities between peers

std::optional<DiffController::Bytes> DiffController::SerializeTile(ItemId id, Vector3i worldPos,
                                                                   IServiceLocator& container) {
    constexpr int EmptyRecord = 4 + 2 + 4;  // a count, a block id and the length 0
    BlockDataPosition position = container.World()->GetBlockDataPosition(worldPos, false);
    if (!position.Chunk || !Chunk::IsInRange(position.InChunkPos)) return std::nullopt;
    ByteWriter writer;
    writer.Int32(1);
    TileEntitySerializerExtensions::SerializeTileEntity(writer, id, *position.Chunk,
                                                        Utils::ToIndex(position.InChunkPos), container);
    if (writer.Size() <= EmptyRecord) return std::nullopt;
    return writer.Take();
}

void DiffController::DeserializeTile(Chunk& chunk, IServiceLocator& container, std::span<const uint8_t> tileData) {
    ByteReader reader(tileData);
    TileEntitySerializerExtensions::DeserializeTileEntities(reader, chunk, container);
}

// --- Records

void DiffController::WriteDiff(ByteWriter& writer, const ChunkDiff& diff) {
    writer.Position(diff.WorldPos);
    for (int i = 0; i < CellBytes; i++) writer.Byte(diff.Block.ReadToNetwork(i));
}

ChunkDiff DiffController::ReadDiff(ByteReader& reader) {
    ChunkDiff diff;
    diff.WorldPos = reader.Position3();
    for (int i = 0; i < CellBytes; i++) diff.Block.WriteFromNetwork(i, reader.Byte());
    return diff;
}

void DiffController::FillPlaces(ChunkDiff& diff) {
    diff.ChunkPos = BlockHelper::WorldToChunk2iPosition(diff.WorldPos, int16_t(DimensionType::Upper));
    diff.InChunkPos = BlockHelper::WorldToBlockArrayPos(diff.WorldPos);
}

void DiffController::Serialize(ByteWriter& writer) const {
    std::lock_guard lock(_lock);
    writer.Int32(_blocks.size());
    for (const ChunkDiff& diff : _blocks) WriteDiff(writer, diff);
}

void DiffController::Deserialize(ByteReader& reader) {
    std::lock_guard lock(_lock);
    for (int32_t count = reader.Count(PositionBytes + CellBytes); count > 0; count--) {
        ChunkDiff diff = ReadDiff(reader);
        FillPlaces(diff);
        _blocks.push_back(diff);
        _wasUsed = true;
    }
}

void DiffController::SerializeTileEntities(ByteWriter& writer) const {
    std::lock_guard lock(_lock);
    writer.Int32(_tiles.size());
    for (const auto& [position, content] : _tiles) writer.Position(position).Block(content);
}

void DiffController::DeserializeTileEntities(ByteReader& reader) {
    std::lock_guard lock(_lock);
    for (int32_t count = reader.Count(PositionBytes + 4); count > 0; count--) {
        Vector3i position = reader.Position3();
        _tiles[position] = reader.Block();
        _wasUsed = true;
    }
}

}  // namespace Vantor::Cubora
