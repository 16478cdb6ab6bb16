#pragma once
#include "native/NativePlugin.h"
#include "shared/types/BlockDatas.h"

namespace Vantor::NativePlugin::Terrain {

using Orbweave::BlockDatas;
using Orbweave::Direction;
using Orbweave::ItemId;

/// The column being generated, addressed by world positions. What lies outside is ignored, so whatever crosses a
/// border is drawn once for each column it touches. A drawing must look only at the cell it changes.
class Canvas {
public:
    explicit Canvas(nChunk& record) : x(record.WorldPos->x), z(record.WorldPos->z), _record(record) {}

    const int x, z;

    bool Holds(int x, int z) const { return uint32_t(x - this->x) < 16 && uint32_t(z - this->z) < 16; }
    bool Holds(int x, int y, int z) const { return uint32_t(y) < ChunkSizeY && Holds(x, z); }
    /// Whether a box, both ends included, reaches into the column.
    bool Touches(int x0, int z0, int x1, int z1) const { return x1 >= x && x0 < x + 16 && z1 >= z && z0 < z + 16; }

    /// Only for a cell that the column holds.
    BlockData At(int x, int y, int z) const { return LoadCell(Cell(x, y, z)); }
    ItemId IdAt(int x, int y, int z) const { return At(x, y, z).InnerItemId(); }
    void Set(int x, int y, int z, BlockData cell) {
        if (Holds(x, y, z)) StoreCell(Cell(x, y, z), cell);
    }
    /// The 16 cells along z at a place in the column.
    BlockData* Row(int localX, int y) { return &_record._blocks[CellIndex(localX, y, 0)]; }
    /// Sets a block that was built, and tells the game when there is more to it than the cell.
    void Build(int x, int y, int z, BlockData cell) {
        Set(x, y, z, cell);
        constexpr uint8_t Arrows = 1;
        if (HasTileEntity(cell))
            Announce(x, y, z, SpawnCollectorType::Block, cell.InnerItemId() == ItemId::Dispenser ? Arrows : 0);
    }
    void Announce(int x, int y, int z, SpawnCollectorType type, uint8_t data = 0) {
        if (!Holds(x, y, z) || *_record.spawnsLength >= SpawnCapacity) return;
        _record.spawns[(*_record.spawnsLength)++] = {{x, y, z}, type, data};
    }
    /// Forgets what was built over since it was announced.
    void Settle();

    /// Of two halves only the first counts: the lower one of a door, the foot of a bed.
    static bool HasTileEntity(BlockData cell);

private:
    BlockData& Cell(int x, int y, int z) const { return _record._blocks[CellIndex(x - this->x, y, z - this->z)]; }

    nChunk& _record;
};

}  // namespace Vantor::NativePlugin::Terrain
