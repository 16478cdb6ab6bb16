#pragma once

#include <array>
#include <memory>
#include <optional>
#include <vector>

#include "frame/events/Signal.h"
#include "shared/types/Chunk2i.h"
#include "world/processes/UnsettledCells.h"
#include "world/storage/BlockDataPosition.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

using namespace Orbweave;

struct AABBRaycastResult;
class Biome;
struct BlockChangeData;
struct ChunkGroup;
class EvolutionManager;
struct EvolvedBlocks;
class ThreadTask;
struct UpdatedBlocks;

// Tells of cells that were changed: their chunk, their positions in the world, and what stood and stands there.
using BlockChangedSignal =
    Signal<Chunk*, const std::vector<Vector3i>&, const std::vector<BlockData>&, const std::vector<BlockData>&>;

// The loaded chunks of both dimensions. Look-ups by position alone mean the dimension of the local player.
class IWorld {
public:
    virtual ~IWorld() = default;

    // --- Chunks
    // The chunk with this corner; null while it isn't loaded.
    virtual Chunk* GetChunk(Vector2i worldPos) = 0;
    virtual Chunk* GetChunk(Chunk2i worldPos) = 0;
    // The chunk that holds the cell.
    virtual Chunk* GetChunk(Vector3i worldPos) = 0;
    Chunk* GetChunk(Vector3i worldPos, int16_t dimType) {
        return GetChunk(Chunk2i(worldPos.x & ~15, worldPos.z & ~15, dimType));
    }
    Chunk* GetChunk(int x, int z, int16_t dimType) { return GetChunk(Chunk2i(x, z, dimType)); }
    virtual std::vector<Chunk*> GetAllChunks() = 0;
    virtual std::vector<Chunk2i> GetAllChunksPos() = 0;
    // Never waits.
    virtual int GetAllChunksCount() = 0;
    // Of those that the render distance asks for.
    virtual float LoadedChunksRatio() = 0;  // spare
    // Makes a chunk for the generator to fill; nothing happens when it exists. On a worker.
    virtual void CreateChunk(Chunk2i chunkPos, const Chunk::Heights& heightMap) = 0;
    // Loads a chunk from its file, with `isOverride` also one that is loaded already. Without a readable file the
    // generator is asked for it, and the answer is false. On a worker.
    virtual bool CreateChunk(Chunk2i chunkPos, bool isOverride) = 0;
    virtual void DestroyChunk(Chunk2i worldPos) = 0;
    // All of them, or those far from a player who goes there. Returns their number.
    virtual int DestroyAllChunk(std::optional<Chunk2i> playerPos) = 0;

    // --- Cells
    // Without a loaded and stable chunk the void block stands there.
    virtual BlockData GetBlockData(Vector3i position) = 0;
    BlockData GetBlock(Vector3i worldPos) { return GetBlockData(worldPos); }
    // The position may lie one chunk outside.
    static BlockData GetBlockData(Chunk* chunk, Vector3i localPos);
    // Throws when no chunk is loaded there. Announces nothing.
    virtual void SetBlock(Vector3i worldPos, const BlockData& data, CellWrite how = {}) = 0;

    // Without a chunk where none is loaded and stable; `fillPositions` keeps the positions even then.
    virtual BlockDataPosition GetBlockDataPosition(Vector3i position, bool fillPositions) = 0;
    // The position may lie outside the chunk.
    virtual BlockDataPosition GetBlockDataPosition(Chunk* chunk, Vector3i localPos) = 0;
    // In any dimension; without a chunk where none is loaded and stable.
    BlockDataPosition CellAt(Vector3iD place);
    // +x, -x, -z, +z.
    virtual std::array<BlockDataPosition, 4> GetBlocksAroundCurrent(Vector3i worldPos) = 0;
    // The same, +y, -y.
    std::array<BlockDataPosition, 6> GetBlocksAroundCurrentIncludingY(Vector3i worldPos);
    // All in a box around the cell, without it, as far as chunks are loaded.
    std::vector<BlockDataPosition> GetNeighborsBlocksAroundCurrent(Vector3i worldPos, Vector3i radiusCount);

    // --- What a ray hit
    // The cell that was hit, or with `adjacent` the one in front of its face.
    static Vector3i GetWorldBlockPos(const AABBRaycastResult& hit, bool adjacent);
    static Vector3i GetBlockPos(const AABBRaycastResult& hit) { return GetWorldBlockPos(hit, false); }  // spare
    static BlockData GetBlock(const AABBRaycastResult& hit);                                            // spare
    // Air for a miss.
    static ItemId GetBlockId(const AABBRaycastResult& hit);  // spare

    // --- Checks
    // Whether a body may be there.
    bool IsPositionCorrect(Vector3i pos);
    // The first free cell above when it may not.
    bool CorrectPosition(Vector3i pos, Vector3i& correctedPos);
    // Cells around the spawn points of worlds with several players are protected.
    virtual bool CanChangeBlock(Vector3i worldPos) = 0;

    // --- Changes
    // On a worker, some time after the change.
    BlockChangedSignal BlockChanged;
    // On the main thread.
    BlockChangedSignal LiquidBlockChanged;

    // Announces cells that were written.
    virtual void RiseOnBlockChanged(Chunk* chunk, std::vector<Vector3i> worldBlockPos, std::vector<BlockData> oldData,
                                    std::vector<BlockData> newData, ChangeNotice notice = {}) = 0;
    void RiseOnBlockChanged(Chunk* chunk, const std::vector<BlockChangeData>& data, ChangeNotice notice = {});
    virtual void RiseOnLiquidBlockChanged(Chunk* chunk, std::vector<Vector3i> worldBlockPos,
                                          std::vector<BlockData> oldData, std::vector<BlockData> newData) = 0;
    // The same for each chunk of a batch; false for a batch without success.
    virtual bool RaiseUpdatedBlockEvents(const EvolvedBlocks& updated) = 0;
    // Writes a batch. False for a batch without success.
    virtual bool UpdateBlockWithRender(const EvolvedBlocks& updated, BatchWrite how = {}) = 0;
    // Writes and announces plain changes.
    virtual void Apply(const UpdatedBlocks& changes) = 0;
    // Light and meshes follow cells that were written already.
    static void SetAllAsDirty(const EvolvedBlocks& updated);
    // Notes a change in a batch, which thereby is one to apply. Writes nothing.
    static void AddUpdatedBlock(EvolvedBlocks& updated, Chunk* chunk, Vector3i worldPos, const BlockData& oldData,
                                const BlockData& newData);
    void AddUpdatedBlock(EvolvedBlocks& updated, Vector3i worldPos, const BlockData& newData);
    static void AddUpdatedBlock(EvolvedBlocks& updated, const std::vector<BlockDataPosition>& positions,  // spare
                                const BlockData& oldData, const BlockData& newData);
    void AddDestroyedBlock(EvolvedBlocks& updated, Vector3i worldPos);  // spare

    virtual void PressPressurePlate(Vector3i worldPos, uint8_t activationPower) = 0;

    // --- The world's day
    virtual void Init() = 0;
    // Enough chunks around the player are on show. Late subscribers are called at once.
    BufferedSignal WorldBuilded;
    Signal<> WorldDestroyed;
    virtual bool IsWorldBuilded() const = 0;
    virtual void SetIsWorldBuilded(bool value) = 0;
    virtual void WorldRendered() = 0;
    // Soon, if the land around the player is there.
    virtual void StartWhenEnoughIsRendered() = 0;
    // A chunk has all its sections on show.
    Engine::Event<Chunk*> OnChunkRenderer;
    // The generation of a chunk is complete.
    Engine::Event<Chunk*> BiomeInited;
    Engine::Event<Chunk*, Vector3i> BuildSign;
    // A column stands among the others, or goes on after a rest: whatever works by itself looks anew at its cells and
    // at both sides of its borders. On the main thread.
    Engine::Event<Chunk&> ColumnAwoke;
    virtual void Awaken(Chunk2i address) = 0;
    virtual void AwakenAll() = 0;
    // Liquids and loose blocks look around these when their column, or the one beside it, awakes.
    UnsettledCells Unsettled;

    virtual Cubora::EvolutionManager* EvolutionManager() = 0;  // spare
    virtual bool IsEvolutionDisabled() const = 0;
    virtual void TurnOffEvolution() = 0;
    virtual void SimulateLiquidFlow() = 0;

    // --- Saving
    // Blocks on their way land, since a save can't wait for them. They are in no cell, and so would be in no file.
    Engine::Event<> SettleHook;
    // Before the player leaves what he sees: all that is in motion comes to rest, and stations are emptied.
    Engine::Event<> PreSaveHook;
    // The world as it is now, in one commit. `onComplete` is queued when it is on the disk; should the disk refuse it,
    // then too. Main thread.
    virtual void SaveNow(std::shared_ptr<ThreadTask> onComplete) = 0;
    // With the next tick, or once nothing is on its way that a save waits for. Main thread.
    virtual void SaveSoon() = 0;
    // The same with PreSaveHook, and with the chunks that didn't change. Any thread.
    virtual void SaveWorld(std::shared_ptr<ThreadTask> onComplete) = 0;
    // Copies them for the next commit, those that are leaving too.
    virtual std::vector<ChunkSaveResult> SaveAllChunks(SaveMode mode) = 0;
    // A host sends the group's chunk once all of its chunks are on show.
    virtual void WaitForChunksRendered(const ChunkGroup& group) = 0;
    virtual void OnGameQuit() = 0;
};

}  // namespace Vantor::Cubora
