/*
 * Declares the world being played: a locked table of chunks, access to blocks, and the running of
 * liquids, evolution and saves. Init has to come first, since it builds the liquids and the
 * evolution manager and subscribes to the ticks. Rendered chunks lead to the start check and, once
 * enough land is on show, to SetIsWorldBuilded(true). From then on ticks drive the regular saves,
 * and also the checks on chunk groups that other players wait for. The table and the list of
 * groups have a lock each, and the flags that several threads read are atomic.
 */
#pragma once
#include <shared_mutex>
#include <unordered_map>
#include <unordered_set>

#include "engine/core/Event.h"
#include "frame/tasks/Task.h"
#include "world/persistence/ISerializeWorldHandler.h"
#include "world/storage/ChunkGroup.h"
#include "world/storage/ColumnHash.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

class BaseLiquid;
class IServiceLocator;

// The world being played.
class World : public IWorld, public ISerializeWorldHandler, public Engine::Subscriber {
public:
    // Off, the record and the players are saved only with the whole world.
    static inline std::atomic<bool> WorldSerializationEnabled{true};

    explicit World(IServiceLocator* container);
    // Has its body elsewhere because _liquids owns BaseLiquid objects through unique_ptr, and that
    // class is only forward declared here; an inline destructor would need the full type.
    ~World() override;
    // Opens the loading screen and starts to listen; needs the frame events, the event hub and the generator.
    void Init() override;

    using IWorld::GetBlockData;
    using IWorld::GetChunk;
    // Overriding some overloads of a name hides the base's others, hence the using declarations
    // for GetBlockData and GetChunk.
    Chunk* GetChunk(Vector2i worldPos) override;
    Chunk* GetChunk(Chunk2i worldPos) override;
    Chunk* GetChunk(Vector3i worldPos) override;
    std::vector<Chunk*> GetAllChunks() override;
    std::vector<Chunk2i> GetAllChunksPos() override;
    // Comes from an atomic, so a caller needs no lock on the table.
    int GetAllChunksCount() override { return _chunksCount; }
    void Awaken(Chunk2i address) override;
    void AwakenAll() override;
    float LoadedChunksRatio() override;
    void CreateChunk(Chunk2i chunkPos, const Chunk::Heights& heightMap) override;
    bool CreateChunk(Chunk2i chunkPos, bool isOverride) override;
    void DestroyChunk(Chunk2i worldPos) override;
    int DestroyAllChunk(std::optional<Chunk2i> playerPos) override;

    BlockData GetBlockData(Vector3i position) override;
    void SetBlock(Vector3i worldPos, const BlockData& data, CellWrite how = {}) override;
    BlockDataPosition GetBlockDataPosition(Vector3i position, bool fillPositions) override;
    BlockDataPosition GetBlockDataPosition(Chunk* chunk, Vector3i localPos) override;
    std::array<BlockDataPosition, 4> GetBlocksAroundCurrent(Vector3i worldPos) override;
    bool CanChangeBlock(Vector3i worldPos) override;

    void RiseOnBlockChanged(Chunk* chunk, std::vector<Vector3i> worldBlockPos, std::vector<BlockData> oldData,
                            std::vector<BlockData> newData, ChangeNotice notice = {}) override;
    void RiseOnLiquidBlockChanged(Chunk* chunk, std::vector<Vector3i> worldBlockPos, std::vector<BlockData> oldData,
                                  std::vector<BlockData> newData) override;
    bool RaiseUpdatedBlockEvents(const EvolvedBlocks& updated) override;
    bool UpdateBlockWithRender(const EvolvedBlocks& updated, BatchWrite how = {}) override;
    void Apply(const UpdatedBlocks& changes) override;
    void PressPressurePlate(Vector3i worldPos, uint8_t activationPower) override;

    bool IsWorldBuilded() const override { return _isWorldBuilded; }
    void SetIsWorldBuilded(bool value) override;
    void WorldRendered() override;
    void StartWhenEnoughIsRendered() override;
    // Null before Init, and it stays null if evolution was turned off before Init ran.
    Cubora::EvolutionManager* EvolutionManager() override { return _evolutionManager.get(); }
    bool IsEvolutionDisabled() const override { return _isEvolutionDisabled; }
    void TurnOffEvolution() override;
    void SimulateLiquidFlow() override;

    void SaveNow(std::shared_ptr<ThreadTask> onComplete) override;
    // Begins nothing itself: it moves the tick counter up to the due point, and a later tick
    // saves.
    void SaveSoon() override;
    void SaveWorld(std::shared_ptr<ThreadTask> onComplete) override;
    void OnWorldSerializationCompleted(std::shared_ptr<ThreadTask> nextTask) override;
    std::vector<ChunkSaveResult> SaveAllChunks(SaveMode mode) override;
    void WaitForChunksRendered(const ChunkGroup& group) override;
    void OnGameQuit() override;

private:
    bool Reserve(Chunk2i address);
    void Register(Chunk2i address, Chunk* chunk);
    Chunk* BeginLeaving(Chunk2i address);
    void Unregister(Chunk2i address);
    void Forget(Chunk2i address);
    std::vector<Chunk*> GetLeavingChunks();
    int16_t LocalDimension() const;
    std::vector<Chunk2i> ColumnsFarFrom(Chunk2i playerPos);

    void OnChunkRendered(Chunk* chunk);
    Chunk2i PlayersColumn() const;
    // Of those that a start needs.
    int CountOnShowAround(Chunk2i centre);
    void OnBiomeInited(Chunk* chunk);
    void OnNonSolidBlockDestroyedByWater(Vector3i worldPos, const BlockData& oldBlock, bool drop);
    void OnTick(int64_t tick);
    void UncoverFinishedLand();
    void OnEjectedGame();
    void CheckToSave();
    bool AreBlocksMoving() const;
    void CopyAhead(int ticksLeft);
    void SavePlayers();
    void Settle(Chunk& awoken);
    std::string UnsettledPath() const;
    void ReadUnsettled();
    void WriteUnsettled();
    std::vector<ChunkSaveResult> SaveChunks(const std::vector<Chunk*>& chunks, SaveMode mode);
    bool AwaitsChunks();
    void BeginGroups();
    void CheckChunkGroups();
    bool IsReadyToSend(const ChunkGroup& group);
    // Static and given the container, so that the waiting routine keeps no pointer to the world.
    static Engine::Routine TakeScreenshotSoon(IServiceLocator* container);

    IServiceLocator* const _container;
    mutable std::shared_mutex _chunksLock;  // held for look-ups and changes of the table, never for work on a chunk
    // SaveAllChunks gathers the leaving chunks as well as those in the main table.
    std::unordered_map<Chunk2i, Chunk*, ColumnHash> _chunks, _leaving;
    std::atomic<int> _chunksCount{0};

    std::vector<std::unique_ptr<BaseLiquid>> _liquids;  // water first
    // The bytes last read or written; WriteUnsettled compares with them and leaves the file alone
    // when nothing differs.
    std::vector<uint8_t> _writtenUnsettled;
    std::unique_ptr<Cubora::EvolutionManager> _evolutionManager;
    std::atomic<bool> _isEvolutionDisabled{false};

    std::atomic<bool> _isWorldBuilded{false};
    // Set when a start was due but the player's column had no ground yet; the next start check
    // then skips the count of rendered columns.
    bool _isStartOverdue = false;
    bool _firstWorldStart = true;
    // Counts only the ticks that reach CheckToSave with serialization enabled; SaveNow sets it
    // back to zero.
    int _ticksSinceSave = 0;
    std::unordered_set<Chunk2i> _copiedAhead;  // for the next save
    Task _autoScreenshotTask;

    // Guards _chunkGroups. It isn't recursive, so let go of it before calling BeginGroups or
    // AwaitsChunks.
    std::mutex _chunkGroupsLock;
    // A group with an empty Chunks list has not begun yet.
    std::vector<ChunkGroup> _chunkGroups;
    // Set by OnTick before the check is queued and cleared as the check's last step, so two checks
    // never overlap.
    std::atomic<bool> _isCheckingChunkGroups{false};
};

}  // namespace Vantor::Cubora
