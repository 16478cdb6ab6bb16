#pragma once

#include <array>
#include <memory>
#include <optional>
#include <vector>

#include "frame/events/Signal.h"
#include "shared/types/Chunk2i.h"
#include "world/storage/BlockDataPosition.h"
#include "world/storage/ChunkSaveResult.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Chunk;
class ThreadTask;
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
    // Raised on workers after cells have changed: positions, old and new cells.
    using BlockChangedSignal =
        Signal<Chunk*, const std::vector<Vector3i>&, const std::vector<BlockData>&, const std::vector<BlockData>&>;
    BlockChangedSignal BlockChanged;
    BlockChangedSignal LiquidBlockChanged;

    // The first chunks around the player stand.
    virtual bool IsWorldBuilded() const { return false; }
    // The world's record, its players and chunks; `onComplete` is queued when all of it is written.
    virtual void SaveWorld(std::shared_ptr<ThreadTask> onComplete) {}
    virtual std::vector<ChunkSaveResult> SaveAllChunks(bool showLoadingScreen, bool forcedSave) { return {}; }
    // Leaves those around the player, if a position is given; returns how many went.
    virtual int DestroyAllChunk(std::optional<Chunk2i> playerPos) { return 0; }
    // Finishes what flows, before a save.
    virtual void SimulateLiquidFlow() {}
    // The player begins to leave.
    virtual void OnGameQuit() {}

    // Notes a change in a batch, which thereby is one to apply. Writes nothing.
    static void AddUpdatedBlock(EvolvedBlocks& updated, Chunk* chunk, Vector3i worldPos, const BlockData& oldData,
                                const BlockData& newData);
};

}  // namespace Vantor::Cubora
