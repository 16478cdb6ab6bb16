#pragma once

#include <array>
#include <vector>

#include "shared/types/Chunk2i.h"
#include "world/storage/BlockDataPosition.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Chunk;
struct EvolvedBlocks;

// The loaded chunks of both dimensions. Look-ups by position alone mean the dimension of the local player.
class IWorld {
public:
    virtual ~IWorld() = default;

    // The chunk with this corner; null while it isn't loaded.
    virtual Chunk* GetChunk(Vector2i worldPos) = 0;
    virtual Chunk* GetChunk(Chunk2i worldPos) = 0;
    // The chunk that holds the cell.
    virtual Chunk* GetChunk(Vector3i worldPos) = 0;
    Chunk* GetChunk(int x, int z, int16_t dimType) { return GetChunk(Chunk2i(x, z, dimType)); }

    // Without a loaded and stable chunk the void block stands there.
    virtual BlockData GetBlockData(Vector3i position) = 0;
    BlockData GetBlock(Vector3i worldPos) { return GetBlockData(worldPos); }
    // Throws when no chunk is loaded there. Announces nothing.
    virtual void SetBlock(Vector3i worldPos, const BlockData& data, bool player, bool justDirtyFlag) = 0;

    // Without a chunk where none is loaded and stable; `fillPositions` keeps the positions even then.
    virtual BlockDataPosition GetBlockDataPosition(Vector3i position, bool fillPositions) = 0;
    // The position may lie outside the chunk.
    virtual BlockDataPosition GetBlockDataPosition(Chunk* chunk, Vector3i localPos) = 0;
    // +x, -x, -z, +z.
    virtual std::array<BlockDataPosition, 4> GetBlocksAroundCurrent(Vector3i worldPos) = 0;

    // Announces cells that were written. `considered` counts them as changes of the world.
    virtual void RiseOnBlockChanged(Chunk* chunk, std::vector<Vector3i> worldBlockPos, std::vector<BlockData> oldData,
                                    std::vector<BlockData> newData, bool considered, bool sendToNetwork) = 0;
    virtual void RiseOnLiquidBlockChanged(Chunk* chunk, std::vector<Vector3i> worldBlockPos,
                                          std::vector<BlockData> oldData, std::vector<BlockData> newData) = 0;
    // The same for each chunk of a batch; false for a batch without success.
    virtual bool RaiseUpdatedBlockEvents(const EvolvedBlocks& updated) = 0;
    // Notes a change in a batch, which thereby is one to apply. Writes nothing.
    static void AddUpdatedBlock(EvolvedBlocks& updated, Chunk* chunk, Vector3i worldPos, const BlockData& oldData,
                                const BlockData& newData);
};

}  // namespace Vantor::Cubora
