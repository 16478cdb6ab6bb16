/*
 * Keeps, for each column, a set of cell indices, so a cell noted twice is stored once. Add fills
 * the sets, Take empties one column, and Write and Read carry them through a file. One lock guards
 * the map.
 */
#include "world/processes/UnsettledCells.h"

#include "common/Utils.h"
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"
#include "world/blocks/BlockHelper.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

namespace {

// A column's header takes 14 bytes: 8 for the position, 2 for the dimension, 4 for the count.
constexpr int32_t Version = 1, ColumnBytes = 14;

}  // namespace

void UnsettledCells::Add(Columns& columns, const Vector3iD& cell) {
    const int index = Utils::ToIndex(BlockHelper::WorldToBlockArrayPos(cell.Pos));
    // Cells above or below the column have no index in it and are dropped.
    if (index >= 0 && index < Chunk::BLOCKS_COUNT)
        columns[BlockHelper::WorldToChunkPosition(cell)].insert(uint16_t(index));
}

void UnsettledCells::Add(const Vector3iD& cell) {
    std::lock_guard lock(_lock);
    Add(_columns, cell);
}

std::vector<Vector3iD> UnsettledCells::Take(Chunk2i column) {
    std::lock_guard lock(_lock);
    std::vector<Vector3iD> cells;
    if (const auto found = _columns.extract(column))
        for (const int index : found.mapped()) cells.emplace_back(Utils::ToV3i(index) + column.Pos, column.Dimension);
    return cells;
}

std::vector<uint8_t> UnsettledCells::Write(std::span<const Vector3iD> others) const {
    // Copies under the lock and writes without it; the others join only the copy.
    Columns columns = [this] {
        std::lock_guard lock(_lock);
        return _columns;
    }();
    for (const Vector3iD& cell : others) Add(columns, cell);
    ByteWriter writer;
    writer.Int32(Version).Int32(columns.size());
    for (const auto& [column, cells] : columns) {
        writer.Position(column.Pos).Int16(column.Dimension).Int32(cells.size());
        for (const uint16_t index : cells) writer.Int16(index);
    }
    return writer.Take();
}

void UnsettledCells::Read(std::span<const uint8_t> bytes) {
    ByteReader reader(bytes);
    if (reader.Int32() != Version) return;
    for (int32_t count = reader.Count(ColumnBytes); count > 0; count--) {
        const Vector2i corner = reader.Position2();
        const int16_t dimension = reader.Int16();
        std::set<uint16_t> cells;
        // The mask clears the sign that large indices get as Int16 and keeps them within the
        // column.
        for (int32_t left = reader.Count(2); left > 0; left--) cells.insert(reader.Int16() & (Chunk::BLOCKS_COUNT - 1));
        std::lock_guard lock(_lock);
        // Merging keeps cells that were noted before the file was read.
        _columns[{corner, dimension}].merge(cells);
    }
}

}  // namespace Vantor::Cubora
