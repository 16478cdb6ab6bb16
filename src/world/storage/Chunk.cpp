#include "world/storage/Chunk.h"

#include <algorithm>

#include "common/Utils.h"
#include "shared/types/BlockDatas.h"

namespace Vantor::Cubora {

Chunk::Chunk(IWorld* world, Chunk2i worldPos)
    : _world(world), _worldPos(worldPos), _blocks(std::make_unique<BlockData[]>(BLOCKS_COUNT)) {
    std::fill_n(_blocks.get(), BLOCKS_COUNT, BlockDatas::AirBlock);
}

BlockData Chunk::GetBlock(Vector3i position) const {
    return IsInRange(position) ? LoadCell(_blocks[static_cast<size_t>(Utils::ToIndex(position))])
                               : BlockDatas::VoidBlock;
}

void Chunk::SetBlock(Vector3i position, const BlockData& blockData, bool blockChangedRequired, bool justDirtyFlag) {
    if (!IsInRange(position)) throw std::out_of_range("position: no cell of the chunk");
    BlockData& cell = _blocks[static_cast<size_t>(Utils::ToIndex(position))];
    BlockData old = LoadCell(cell);
    StoreCell(cell, blockData);
    BlockChanged(position, old, blockChangedRequired, justDirtyFlag);
}

}  // namespace Vantor::Cubora
