#pragma once

#include <unordered_map>
#include <vector>

#include "shared/types/BlockData.h"
#include "shared/types/Vector2i.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Chunk;

struct BlockChangeData {
    Vector3i WorldBlockPos;
    BlockData OldData;
    BlockData NewData;
};

// Changes of cells, as parallel lists.
struct UpdatedBlocks {
    std::vector<Vector3i> WorldPositions;
    std::vector<BlockData> OldBlocks;
    std::vector<BlockData> NewBlocks;

    void Add(Vector3i position, const BlockData& oldData, const BlockData& newData);
    // Forgets the first change to a block of this kind.
    void Remove(ItemId item);  // spare
    // The cell's place in the lists; their length when it isn't there.
    size_t IndexOf(Vector3i position) const;

private:
    std::unordered_map<Vector3i, size_t> _indices;
};

// A batch of changes, by the chunk that they belong to. Not shared between threads while it is filled.
struct EvolvedBlocks {
    // A batch without success is not applied.
    bool Success = false;
    // In the order of their first change.
    std::vector<Chunk*> Chunks;
    // By the chunk's corner.
    std::unordered_map<Vector2i, UpdatedBlocks> Blocks;

    // Null for a chunk that meanwhile became another column.
    const UpdatedBlocks* BlocksOf(const Chunk& chunk) const;

    // A cell that changes again keeps its first old block.
    void AddUpdatedBlock(Chunk* chunk, Vector3i worldPos, const BlockData& oldBlock, const BlockData& newBlock);
    // The old block is what stands there now.
    void AddUpdatedBlock(Chunk* chunk, Vector3i worldPos, const BlockData& newBlock);  // spare
};

}  // namespace Vantor::Cubora
