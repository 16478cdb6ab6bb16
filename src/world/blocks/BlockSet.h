#pragma once

#include <atomic>

#include "shared/types/BlockInventoryType.h"
#include "world/blocks/Block.h"

namespace Vantor::Cubora {

// The registry of block kinds. Built at its first use, read on any thread without a lock.
class BlockSet {
public:
    // Unknown decors answer with the kind of decor 0, unknown ids with the void kind.
    static const Block& GetBlock(ItemId blockId, uint8_t decorId) {
        auto id = static_cast<uint16_t>(blockId);
        const Row& row = Rows()[id < Length ? id : static_cast<uint16_t>(ItemId::Void)];
        return *row.ByDecor[decorId < row.Decors ? decorId : 0];
    }
    static int GetMaxDecorId(ItemId itemId);
    // Throws std::out_of_range for an item that is in no group.
    static BlockInventoryType GetBlockInventoryType(ItemId itemId);  // spare

private:
    static constexpr int Length = 1006;

    struct Row {
        const Block* const* ByDecor;
        int Decors;
    };

    static const Row* Rows() {
        const Row* rows = _rows.load(std::memory_order_acquire);
        return rows ? rows : Build();
    }
    static const Row* Build();

    static constinit inline std::atomic<const Row*> _rows = nullptr;
};

// The kind of a cell; a planned block counts as air.
inline const Block& BlockOf(const BlockData& cell) {
    return BlockSet::GetBlock(cell.ItemId(), cell.DecorId());
}
// The kind that stands or is planned in a cell.
inline const Block& InnerBlockOf(const BlockData& cell) {
    return BlockSet::GetBlock(cell.InnerItemId(), cell.DecorId());
}
// The box that the player aims at, relative to the centre of the cell.
inline Engine::Box GetBoundBox(const BlockData& cell) {
    return BlockOf(cell).GetBoundBox(cell);
}

}  // namespace Vantor::Cubora
