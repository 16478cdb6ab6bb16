/*
 * Keeps what was changed in columns that aren't loaded, as numbered block changes and raw tile
 * entity records, until the column's chunk can take them. TryApplyDiff moves a column's record
 * into the chunk and, in a world that is kept, holds a copy in _unsaved until OnSaved reports the
 * chunk written. The serializers write both tables, so a change still waiting for its save isn't
 * lost. One lock guards the tables, and _size has to follow each change to either of them.
 */
#include "world/storage/DiffController.h"

#include "common/Utils.h"
#include "engine/core/Object.h"
#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"
#include "shared/types/DimensionType.h"
#include "tileentities/ITileEntityManager.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/BlockMeaning.h"
#include "world/blocks/BlockSet.h"
#include "world/persistence/TileEntitySerializerExtensions.h"
#include "world/storage/Chunk.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr int CellBytes = sizeof(BlockData), PositionBytes = 12, BlockBytes = PositionBytes + CellBytes;
// The world's record must fit into a message, or nobody could join any more. Players get nowhere near: what they change
// is in its column within moments.
constexpr size_t LargestRecord = 16 << 20;

// Just one dimension is recorded. Positions without a dimension, such as those of tile entities,
// are taken to lie in it.
bool IsRecorded(int16_t dimension) {
    return dimension == int16_t(DimensionType::Upper);
}

Chunk2i ColumnOf(Vector3i worldPos) {
    return BlockHelper::WorldToChunk2iPosition(worldPos, int16_t(DimensionType::Upper));
}

// A change that names the block it found is applied only while the cell still holds that kind, so
// it doesn't overwrite something else that came there since. A tile entity is unregistered only
// when the item changes, but registering follows any change to the cell.
void Apply(const ChunkDiff& diff, Chunk& chunk) {
    if (!Chunk::IsInRange(diff.InChunkPos)) return;
    const BlockData old = chunk.GetBlock(diff.InChunkPos);
    if (old == diff.Block || (diff.Found && !Helper::IsSameKind(old, *diff.Found))) return;
    chunk.SetBlock(diff.InChunkPos, diff.Block);
    ITileEntityManager* tiles = chunk.Container().TileEntityManager();
    if (!tiles) return;
    const Vector3iD place(diff.WorldPos, chunk.WorldPos().Dimension);
    if (old.ItemId() != diff.Block.ItemId()) tiles->UnregisterTileEntity(old, place);
    tiles->RegisterTileEntity(diff.Block.ItemId(), place, diff.Block, "");
}

void ApplyTile(Vector3i worldPos, const DiffController::Bytes& content, Chunk& chunk) {
    const BlockData block = chunk.GetBlock(BlockHelper::WorldToBlockArrayPos(worldPos));
    // The tile entity in place goes first, so that the recorded one doesn't meet it there.
    if (ITileEntityManager* tiles = chunk.Container().TileEntityManager())
        tiles->UnregisterTileEntity(block, {worldPos, chunk.WorldPos().Dimension});
    DiffController::DeserializeTile(chunk, chunk.Container(), content);
}

}  // namespace

// --- Recording

void DiffController::Add(const BlockDataPosition& blockDataPosition, int16_t dimension, const BlockData& blockData) {
    // Taking the place in the chunk from the world position leaves the column's corner: (37, 64,
    // -5) less (5, 64, 11) is (32, 0, -16), so the column is at 32, -16.
    const Vector3i corner = blockDataPosition.WorldPos - blockDataPosition.InChunkPos;
    Add({blockDataPosition.WorldPos, Chunk2i(corner.x, corner.z, dimension), blockDataPosition.InChunkPos, blockData});
}

void DiffController::Add(const ChunkDiff& diff) {
    if (!IsRecorded(diff.ChunkPos.Dimension)) return;
    std::lock_guard lock(_lock);
    // Without room the change is dropped, with a warning in the log.
    if (HasRoomFor(BlockBytes)) Insert(diff);
}

// Under the lock, like all that follows.
void DiffController::Insert(const ChunkDiff& diff) {
    Column& column = _columns[diff.ChunkPos];
    // Numbers rise across all columns, which lets Serialize restore the order of changes. A cell
    // changed twice keeps both records, and Cells lists their numbers so that Forget finds them
    // without a search.
    column.Blocks[++_lastNumber] = diff;
    column.Cells[diff.WorldPos].push_back(_lastNumber);
    _size += BlockBytes;
    _wasUsed = true;
}

bool DiffController::HasRoomFor(size_t bytes) {
    if (_size + bytes <= LargestRecord) return true;
    DebugVantor::LogWarning("Guests changed more land that isn't loaded than the world's record holds");
    return false;
}

// Has to count just what Insert and SetTile add, or _size would drift with each column taken out.
// The positions of tile entities aren't counted.
size_t DiffController::SizeOf(const Column& column) {
    size_t size = column.Blocks.size() * BlockBytes;
    for (const auto& [position, content] : column.Tiles) size += content.size();
    return size;
}

// Removes the column and its share of _size together. The caller holds the lock, and gets an empty
// column if there was none.
DiffController::Column DiffController::Take(Chunk2i chunkPos) {
    auto node = _columns.extract(chunkPos);
    if (!node) return {};
    _size -= SizeOf(node.mapped());
    return std::move(node.mapped());
}

std::vector<Chunk2i> DiffController::Columns() const {
    // Raised by the first record; until then the common case costs no lock.
    if (!_wasUsed) return {};
    std::lock_guard lock(_lock);
    std::vector<Chunk2i> columns;
    for (const auto& [address, column] : _columns) columns.push_back(address);
    return columns;
}

std::vector<ChunkDiff> DiffController::GetDiffs(Chunk2i chunkPos) const {
    std::lock_guard lock(_lock);
    std::vector<ChunkDiff> diffs;
    if (const auto column = _columns.find(chunkPos); column != _columns.end())
        for (const auto& [number, diff] : column->second.Blocks) diffs.push_back(diff);
    return diffs;
}

// Drops the block changes but keeps the tile entities. Take has subtracted both, so the size of
// the tile entities is added again before they are put back.
void DiffController::ResetDiffs(Chunk2i chunkPos) {
    std::lock_guard lock(_lock);
    Column former = Take(chunkPos);
    if (former.Tiles.empty()) return;
    for (const auto& [position, content] : former.Tiles) _size += content.size();
    _columns[chunkPos].Tiles = std::move(former.Tiles);
}

void DiffController::Forget(Chunk2i chunkPos, Vector3i inChunkPos) {
    if (!_wasUsed || !IsRecorded(chunkPos.Dimension)) return;
    const Vector3i worldPos = inChunkPos + chunkPos.Pos;
    std::lock_guard lock(_lock);
    const auto found = _columns.find(chunkPos);
    if (found == _columns.end()) return;
    Column& column = found->second;
    // Each record of the cell goes: three changes to it take 3 * BlockBytes off. A number that is
    // already gone erases nothing and subtracts 0.
    if (const auto cell = column.Cells.extract(worldPos))
        for (const int64_t number : cell.mapped()) _size -= column.Blocks.erase(number) * BlockBytes;
    if (const auto tile = column.Tiles.extract(worldPos)) _size -= tile.mapped().size();
    // An empty column would still be listed by Columns().
    if (column.Blocks.empty() && column.Tiles.empty()) _columns.erase(found);
}

void DiffController::SetTile(Vector3i worldPos, Bytes content) {
    std::lock_guard lock(_lock);
    // Asks for room for the whole new content, even where it replaces an older one.
    if (!HasRoomFor(content.size())) return;
    Bytes& kept = _columns[ColumnOf(worldPos)].Tiles[worldPos];
    // When 60 bytes replace 100, the unsigned difference wraps around, and adding it still lowers
    // _size by 40.
    _size += content.size() - kept.size();
    kept = std::move(content);
    _wasUsed = true;
}

std::optional<DiffController::Bytes> DiffController::GetTile(Vector3i worldPos) const {
    const auto tiles = GetTiles(ColumnOf(worldPos));
    const auto found = tiles.find(worldPos);
    return found == tiles.end() ? std::nullopt : std::optional(found->second);
}

std::unordered_map<Vector3i, DiffController::Bytes> DiffController::GetTiles(Chunk2i chunkPos) const {
    std::lock_guard lock(_lock);
    const auto column = _columns.find(chunkPos);
    return column == _columns.end() ? std::unordered_map<Vector3i, Bytes>() : column->second.Tiles;
}

// --- Applying

bool DiffController::TryApplyDiff(Chunk& chunk) {
    const Chunk2i address = chunk.WorldPos();
    if (!IsRecorded(address.Dimension)) return false;
    // The lock is held only while the record is taken out; the chunk is changed after it is
    // released.
    const Column recorded = [&] {
        std::lock_guard lock(_lock);
        Column column = Take(address);
        // Where the world isn't kept no save will follow, so a copy in _unsaved would have nothing
        // to clear it.
        if (SizeOf(column) == 0 || !Rules::KeepsWorld(*chunk.Container().GameData())) return column;
        Column& unsaved = _unsaved[address];
        // The old size comes off and the merged size goes on, because a tile entity may replace
        // one of another length. With 2 blocks waiting and 3 more taken, Take subtracted 3, this
        // line subtracts 2, and 5 are added at the end.
        _size -= SizeOf(unsaved);
        unsaved.Blocks.insert(column.Blocks.begin(), column.Blocks.end());
        for (const auto& [position, content] : column.Tiles) unsaved.Tiles[position] = content;
        _size += SizeOf(unsaved);
        return column;
    }();
    // What one peer sent damaged costs nothing else.
    auto guarded = [](auto apply) {
        try {
            apply();
        } catch (...) {
            DebugVantor::LogException();
        }
    };
    // Blocks go first: ApplyTile reads the block at its position, which one of these changes may
    // have just put there.
    for (const auto& [number, diff] : recorded.Blocks) guarded([&] { Apply(diff, chunk); });
    for (const auto& [position, content] : recorded.Tiles) guarded([&] { ApplyTile(position, content, chunk); });
    // Tells whether anything was recorded, even if each change was skipped or failed.
    return !recorded.Blocks.empty() || !recorded.Tiles.empty();
}

void DiffController::OnSaved(Chunk2i chunkPos) {
    if (!_wasUsed) return;
    std::lock_guard lock(_lock);
    // The chunk's own save now holds these changes, so joining peers no longer need them from the
    // record.
    if (const auto saved = _unsaved.extract(chunkPos)) _size -= SizeOf(saved.mapped());
}

void DiffController::SaveChunk(const Chunk& chunk) {
    // Edge chunks keep their block changes here.
    if (!chunk.IsEdgeChunk()) ResetDiffs(chunk.WorldPos());
}

// --- Tile entities between peers

std::optional<DiffController::Bytes> DiffController::SerializeTile(ItemId id, Vector3i worldPos,
                                                                   IServiceLocator& container) {
    constexpr int EmptyRecord = 4 + 2 + 4;  // a count, a block id and the length 0
    const BlockDataPosition position = container.World()->CellAt({worldPos, int16_t(DimensionType::Upper)});
    // Without a loaded chunk at that position there is nothing to read.
    if (!position.Chunk || !Chunk::IsInRange(position.InChunkPos)) return std::nullopt;
    ByteWriter writer;
    // A count of one gives the record the form of a list, which is what DeserializeTile reads.
    writer.Int32(1);
    TileEntitySerializerExtensions::SerializeTileEntity(writer, id, *position.Chunk,
                                                        Utils::ToIndex(position.InChunkPos), container);
    // Up to 10 bytes there is only the frame: the count, the block id and a zero length.
    if (writer.Size() <= EmptyRecord) return std::nullopt;
    return writer.Take();
}

void DiffController::DeserializeTile(Chunk& chunk, IServiceLocator& container, std::span<const uint8_t> tileData) {
    ByteReader reader(tileData);
    TileEntitySerializerExtensions::DeserializeTileEntities(reader, chunk, container);
}

// --- Records

void DiffController::WriteDiff(ByteWriter& writer, const ChunkDiff& diff) {
    // Only the world position and the cell are sent. The number, the places in the column and
    // Found are not, so the reader has to call FillPlaces.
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
    // Sorting by number merges both tables into the order in which the changes were made, so the
    // last change to a cell also comes last for the reader. The pointers hold because the lock is
    // kept until all is written.
    std::map<int64_t, const ChunkDiff*> inOrder;
    for (const auto* columns : {&_unsaved, &_columns})
        for (const auto& [address, column] : *columns)
            for (const auto& [number, diff] : column.Blocks) inOrder[number] = &diff;
    writer.Int32(inOrder.size());
    for (const auto& [number, diff] : inOrder) WriteDiff(writer, *diff);
}

void DiffController::Deserialize(ByteReader& reader) {
    std::lock_guard lock(_lock);
    for (int32_t count = reader.Count(BlockBytes); count > 0; count--) {
        ChunkDiff diff = ReadDiff(reader);
        FillPlaces(diff);
        // Insert gives new numbers in the order of reading, which keeps the order of the sender.
        Insert(diff);
    }
}

void DiffController::SerializeTileEntities(ByteWriter& writer) const {
    std::lock_guard lock(_lock);
    std::unordered_map<Vector3i, const Bytes*> latest;
    // _unsaved comes first, so that where both tables have a tile entity at one position, the
    // later one in _columns wins.
    for (const auto* columns : {&_unsaved, &_columns})
        for (const auto& [address, column] : *columns)
            for (const auto& [position, content] : column.Tiles) latest[position] = &content;
    writer.Int32(latest.size());
    for (const auto& [position, content] : latest) writer.Position(position).Block(*content);
}

// What an earlier version took too much of goes here.
void DiffController::DeserializeTileEntities(ByteReader& reader) {
    // The smallest record takes 16 bytes: 12 for the position and 4 for the length of empty
    // content. No lock is taken here, since SetTile takes it for each record and also checks for
    // room.
    for (int32_t count = reader.Count(PositionBytes + 4); count > 0; count--) {
        const Vector3i position = reader.Position3();
        SetTile(position, reader.Block());
    }
}

}  // namespace Vantor::Cubora
