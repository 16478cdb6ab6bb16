/*
 * Holds the columns of a world under conversion, up to MostOpen of them as chunks and the others
 * as LZ4 bytes. Every way to a chunk leads through Use, which stamps the column, and opens it if
 * needed, packing the least recently used one when there is no room. So even a read such as
 * GetBlockData can pack a chunk that was handed out earlier. The list of open columns points into
 * the map, which is sound because its elements keep their addresses when it grows and none is
 * erased.
 */
#include "tools/converter/ConverterWorld.h"

#include <algorithm>
#include <array>
#include <span>
#include <utility>

#include "common/LZ4Helper.h"
#include "common/Utils.h"
#include "shared/types/BlockDatas.h"
#include "world/blocks/BlockHelper.h"

namespace Vantor::Cubora {

// What a chunk of this world is made of; its light comes later. In that order within the packed bytes.
static std::array<std::span<uint8_t>, 4> PartsOf(Chunk& chunk) {
    const auto bytes = [](auto* values, size_t count) {
        return std::span(reinterpret_cast<uint8_t*>(values), count * sizeof *values);
    };
    return {bytes(chunk.Blocks(), Chunk::BLOCKS_COUNT), bytes(&chunk.HeightMap, 1), bytes(&chunk.LiquidHeightMap, 1),
            bytes(&chunk.HeightMapReverse, 1)};
}

// Must equal the sum of PartsOf: the copies into and out of the buffer don't check its size, so a
// part added there has to be counted here.
constexpr size_t PartsSize = Chunk::BLOCKS_COUNT * sizeof(BlockData) + 3 * sizeof(Chunk::Heights);

// Large pieces of new memory take longer than the packing.
static thread_local std::vector<uint8_t> unpackedBytes(PartsSize), packedBytes(LZ4Helper::MaximumOutput(PartsSize));

static std::vector<uint8_t> Pack(Chunk& chunk) {
    auto to = unpackedBytes.begin();
    for (const auto part : PartsOf(chunk)) to = std::ranges::copy(part, to).out;
    // Copies out just the bytes that the encoder wrote; the shared buffer keeps its full size for
    // the next chunk.
    return {packedBytes.begin(), packedBytes.begin() + LZ4Helper::EncodeBytes(packedBytes, 0, unpackedBytes)};
}

static void Unpack(const std::vector<uint8_t>& packed, Chunk& chunk) {
    LZ4Helper::DecodeBytes(packed, 0, int(packed.size()), unpackedBytes);
    auto from = unpackedBytes.begin();
    for (const auto part : PartsOf(chunk)) {
        std::copy_n(from, part.size(), part.begin());
        from += ptrdiff_t(part.size());
    }
    // The maximum isn't among the packed parts, so it is worked out again.
    chunk.UpdateMaxHeight();
}

ConverterWorld::~ConverterWorld() {
    // Only open columns need this; packed ones gave up their chunk in PackOldest.
    for (Column* column : _open) column->Open->OnPutToPool();
}

Chunk& ConverterWorld::Use(Vector2i corner, Column& column) {
    // The counter rises with each use, so no two columns have the same stamp and the oldest is
    // unambiguous.
    column.LastUse = ++_uses;
    if (column.Open) return *column.Open;
    // With 128 open, PackOldest takes one off the list, and the line below brings it back to 128.
    column.Open = _open.size() < MostOpen ? std::make_unique<Chunk>(_container) : PackOldest();
    _open.push_back(&column);
    Chunk& chunk = *column.Open;
    chunk.Init(Chunk2i(corner, 0));
    // Heights of a column without blocks. They are set after Init and before Unpack, which
    // replaces them with the stored ones.
    chunk.HeightMap.fill(-1);
    chunk.LiquidHeightMap.fill(-1);
    chunk.HeightMapReverse.fill(Chunk::SIZE_Y);
    // The exchange empties Packed, so a column never holds an outdated copy beside its open chunk.
    if (!column.Packed.empty()) Unpack(std::exchange(column.Packed, {}), chunk);
    return chunk;
}

std::unique_ptr<Chunk> ConverterWorld::PackOldest() {
    // The list must not be empty; Use calls this only when it is full.
    const auto oldest = std::ranges::min_element(_open, {}, &Column::LastUse);
    std::unique_ptr<Chunk> chunk = std::move((*oldest)->Open);
    (*oldest)->Packed = Pack(*chunk);
    _open.erase(oldest);
    // The chunk goes through the pool's two steps without a pool, which readies the same object
    // for another column. Its contents must be packed before this.
    chunk->OnPutToPool();
    chunk->OnGetFromPool();
    return chunk;
}

Chunk& ConverterWorld::TakeChunk(Vector2i corner) {
    return Use(corner, _columns[corner]);
}

Chunk* ConverterWorld::GetChunk(Vector2i corner) {
    const auto found = _columns.find(corner);
    return found == _columns.end() ? nullptr : &Use(corner, found->second);
}

std::vector<Vector2i> ConverterWorld::Corners() const {
    std::vector<Vector2i> corners;
    for (const auto& [corner, column] : _columns) corners.push_back(corner);
    // The map has no order of its own; sorting by x, then z makes the passes over the world
    // repeatable. Callers loop over a copy, so taking or adding chunks meanwhile does no harm.
    std::ranges::sort(corners, {}, [](Vector2i corner) { return std::pair(corner.x, corner.z); });
    return corners;
}

// Opens every column in turn, so in a large world each call unpacks and repacks most of it. The
// list is complete before the caller changes a block.
std::vector<BlockInfo> ConverterWorld::Filter(const std::set<ItemId>& items) {
    std::vector<BlockInfo> found;
    for (const Vector2i corner : Corners()) {
        const Chunk& chunk = TakeChunk(corner);
        for (int i = 0; i < Chunk::BLOCKS_COUNT; i++)
            if (const BlockData cell = chunk.GetBlockUnsafe(i); items.contains(cell.ItemId()))
                found.push_back({Utils::ToV3i(i) + corner, cell});
    }
    return found;
}

Chunk* ConverterWorld::GetChunk(Vector3i position) {
    return GetChunk(BlockHelper::WorldToChunkPosition(position));
}

BlockData ConverterWorld::GetBlockData(Vector3i position) {
    Chunk* chunk = GetChunk(position);
    // A position in a column that doesn't exist reads as void, not air, and doesn't create the
    // column.
    return chunk ? chunk->GetBlock(BlockHelper::WorldToBlockArrayPos(position)) : BlockDatas::VoidBlock;
}

void ConverterWorld::SetBlock(Vector3i position, const BlockData& data, CellWrite how) {
    GetBlockDataPosition(position, false).SetBlock(data, how);
}

// Where the column is missing, fillPositions decides whether the result still carries the
// position, with a null chunk, or is empty.
BlockDataPosition ConverterWorld::GetBlockDataPosition(Vector3i position, bool fillPositions) {
    Chunk* chunk = GetChunk(position);
    if (!chunk && !fillPositions) return {};
    return {position, chunk, BlockHelper::WorldToBlockArrayPos(position)};
}

BlockDataPosition ConverterWorld::GetBlockDataPosition(Chunk* chunk, Vector3i localPos) {
    return GetBlockDataPosition(localPos + chunk->WorldPos().Pos, false);
}

// Sides in missing columns come back empty, so callers have to test Chunk first.
std::array<BlockDataPosition, 4> ConverterWorld::GetBlocksAroundCurrent(Vector3i position) {
    auto at = [&](Vector3i step) { return GetBlockDataPosition(position + step, false); };
    return {at(Vector3i::Right), at(Vector3i::Left), at(Vector3i::Back), at(Vector3i::Forward)};
}

}  // namespace Vantor::Cubora
