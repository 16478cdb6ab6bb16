#include "world/storage/VoxelPtr.h"

#include <algorithm>

#include "common/Utils.h"
#include "frame/services/IServiceLocator.h"
#include "shared/types/BlockDatas.h"
#include "world/storage/Chunk.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

VoxelPtr::VoxelPtr(IServiceLocator& container, Vector3i worldPos)
    : _chunk(container.World()->GetChunk(worldPos)),
      _index(Utils::XyzToIndex(worldPos.x & 15, std::max(worldPos.y, 0), worldPos.z & 15)) {}

Vector3i VoxelPtr::WorldPos() const { return _chunk ? LocalPos() + _chunk->WorldPos().Pos : Vector3i(); }

Orbweave::BlockData VoxelPtr::BlockData() const {
    if (!_chunk) return BlockDatas::VoidBlock;
    return _index < Cubora::Chunk::BLOCKS_COUNT ? _chunk->GetBlock(LocalPos()) : BlockDatas::AirBlock;
}

LightData VoxelPtr::GetLightData() const {
    return _index < Cubora::Chunk::BLOCKS_COUNT ? _chunk->GetLightData(LocalPos()) : LightData(0xFF);
}

void VoxelPtr::GoUp() {
    if (LocalY() < Cubora::Chunk::SIZE_Y - 1)
        _index += 256;
    else
        _chunk = nullptr;
}

void VoxelPtr::GoDown() {
    if (LocalY() > 0)
        _index -= 256;
    else
        _chunk = nullptr;
}

VoxelPtr VoxelPtr::GetUp() const {
    VoxelPtr up = *this;
    up.GoUp();
    return up;
}

VoxelPtr VoxelPtr::GetDown() const {
    VoxelPtr down = *this;
    down.GoDown();
    return down;
}

}  // namespace Vantor::Cubora
