#pragma once

#include <memory>

#include "shared/types/BlockData.h"
#include "shared/types/Chunk2i.h"
#include "shared/types/LightData.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class IWorld;

// A column of the world, 16 by 128 by 16 cells, in one dimension.
class Chunk {
public:
    static constexpr int SIZE_X = 16;
    static constexpr int SIZE_Y = 128;
    static constexpr int SIZE_Z = 16;
    static constexpr int BLOCKS_COUNT = SIZE_X * SIZE_Y * SIZE_Z;

    Chunk(IWorld* world, Chunk2i worldPos);

    // The column's corner in blocks, and its dimension.
    Chunk2i WorldPos() const { return _worldPos; }
    IWorld* World() const { return _world; }
    // Whether the chunk is past its making and not being disposed.
    bool IsStable() const;

    static constexpr bool IsInRange(Vector3i position) {
        return position.x >= 0 && position.x < SIZE_X && position.y >= 0 && position.y < SIZE_Y && position.z >= 0 &&
               position.z < SIZE_Z;
    }
    // Cells by their place in the column; outside of it stands the void block.
    BlockData GetBlock(Vector3i position) const;
    ItemId GetBlockId(Vector3i position) const { return GetBlock(position).ItemId(); }
    void SetBlock(Vector3i position, const BlockData& blockData, bool blockChangedRequired, bool justDirtyFlag);

    LightData GetLightData(Vector3i position) const;
    // Whether the light is calculated and nothing is pending.
    bool IsLightReady() const;

    // The next chunks towards -x, +x, -z and +z; null while they aren't loaded.
    Chunk* LeftNeighbor() const;
    Chunk* RightNeighbor() const;
    Chunk* BackNeighbor() const;
    Chunk* ForwardNeighbor() const;

private:
    // Heights, light, meshes and the change flag follow a changed cell.
    void BlockChanged(Vector3i position, const BlockData& oldBlock, bool isPlayer, bool justSetDirtyFlag);

    IWorld* _world;
    Chunk2i _worldPos;
    std::unique_ptr<BlockData[]> _blocks;
};

}  // namespace Vantor::Cubora
