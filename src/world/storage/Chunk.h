#pragma once

#include <array>
#include <memory>
#include <optional>
#include <span>

#include "common/LockExtensions.h"
#include "common/pools/IPoolable.h"
#include "frame/records/FixedConstants.h"
#include "shared/types/BiomeId.h"
#include "shared/types/BlockData.h"
#include "shared/types/Chunk2i.h"
#include "shared/types/Vector3i.h"
#include "world/storage/ChunkSaveResult.h"
#include "world/storage/ChunkStateMachine.h"
#include "world/storage/LightProcessor5.h"
#include "world/storage/VantorList.h"
#include "world/storage/WriteFlags.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Biome;
class Chunklet;
class DropableItem;
class Entity;
struct EntityData;
class IServiceLocator;
class IWorld;
struct UpdatedBlocks;
class VoxelPtr;

// The world library works on one set of columns at a time: whoever calls it about columns holds this lock.
// Taking it throws when it doesn't come free within 10 seconds, unless the caller has to have it.
class NativeLock {
public:
    enum Patience { GivesUp, Waits };
    explicit NativeLock(Patience patience = GivesUp);
    ~NativeLock();
    NativeLock(const NativeLock&) = delete;
    NativeLock& operator=(const NativeLock&) = delete;
};

// Tells each handler once that all of a chunk's sections were rendered; late ones at once.
class ChunkRenderedEvent {
public:
    template <class T, class Base>
    void Add(T* object, void (Base::*function)(Chunk*)) {
        std::lock_guard lock(_lock);
        if (_chunk)
            (static_cast<Base*>(object)->*function)(_chunk);
        else
            _handlers.Add(object, function);
    }
    template <class T, class Base>
    void Remove(T* object, void (Base::*function)(Chunk*)) {
        std::lock_guard lock(_lock);
        _handlers.Remove(object, function);
    }
    void Raise(Chunk* chunk);
    void Reset();
    bool WasRaised() const;

private:
    mutable TimedLock _lock;
    Engine::Event<Chunk*> _handlers;
    Chunk* _chunk = nullptr;
};

// A column of the world, 16 by 128 by 16 cells, in one dimension. Pooled: whoever keeps one across threads or frames
// asks whether it is stable, and whether it is still the same column.
class Chunk : public Pool::IPoolable, public Engine::Subscriber {
public:
    static constexpr int SIZE_X = 16;
    static constexpr int SIZE_Y = Constants::MaxWorldHeight;
    static constexpr int SIZE_Z = 16;
    static constexpr int BLOCKS_COUNT = SIZE_X * SIZE_Y * SIZE_Z;
    static constexpr int CHUNKLET_COUNT = 8;
    static constexpr int COLUMNS_COUNT = SIZE_X * SIZE_Z;
    // What BiomeInitedCounter says of a column whose generation is complete.
    static constexpr int CompleteBiome = 15;

    using Heights = std::array<int32_t, COLUMNS_COUNT>;

    explicit Chunk(IServiceLocator& container);
    ~Chunk() override;

    // The column's corner in blocks, and its dimension.
    Chunk2i WorldPos() const { return _worldPos; }
    IServiceLocator& Container() const { return _container; }
    IWorld* World() const;

    // --- Cells, by their place in the column. Outside of it stands the void block. Any thread.
    static constexpr bool IsInRange(Vector3i position) {
        return position.x >= 0 && position.x < SIZE_X && position.y >= 0 && position.y < SIZE_Y && position.z >= 0 &&
               position.z < SIZE_Z;
    }
    BlockData GetBlock(Vector3i position) const;
    BlockData GetBlock(int x, int y, int z) const { return GetBlock(Vector3i(x, y, z)); }
    BlockData GetBlockUnsafe(int index) const { return LoadCell(_blocks[index]); }
    ItemId GetBlockId(Vector3i position) const { return GetBlock(position).ItemId(); }
    // Throws std::out_of_range above the column.
    void SetBlock(Vector3i position, const BlockData& blockData, CellWrite how = {});
    // Cells that were written already: light and meshes follow in the next frame.
    void SetAllAsDirty(const UpdatedBlocks& blocks);
    // For whoever copies all cells in one go, under SyncBlocks.
    BlockData* Blocks() const { return _blocks.get(); }
    std::mutex SyncBlocks;

    // Counts all writes of cells.
    static inline std::atomic<int32_t> WorldVersion{0};

    // Writes cells of any chunks. Flush has each touched section meshed once.
    class UpdateBuffer {
    public:
        explicit UpdateBuffer(IServiceLocator& container);
        void SetBlock(Chunk& chunk, Vector3i worldPos, const BlockData& blockData, bool render);
        void SetBlock(Chunk& chunk, std::span<const Vector3i> worldPos, std::span<const BlockData> blockData,
                      bool render);
        void Flush();

    private:
        void Touch(Chunk* chunk, int section);

        IServiceLocator& _container;
        std::vector<Chunklet*> _chunklets;
        bool _render = false;
    };

    // --- Heights and biomes of the 256 columns of cells, at z + 16·x.
    // The highest collider or -1; the highest liquid or -1; the lowest collider or 128.
    Heights HeightMap{}, LiquidHeightMap{}, HeightMapReverse{};
    std::array<uint8_t, COLUMNS_COUNT> Biomes{};
    int GetHeight(int x, int z, bool isReverse = false) const;
    int GetLiquidHeight(int x, int z) const;
    int MaximumHeightConsideringWaterLevel(int x, int z) const {  // spare
        return std::max(GetHeight(x, z), GetLiquidHeight(x, z));
    }
    void SetHeight(int x, int z, int height, bool isReverse);
    // Of all columns, at least 0.
    int GetMaxHeight() const { return _maxHeight.load(std::memory_order_relaxed); }
    // After the height map was filled.
    void UpdateMaxHeight();
    Orbweave::BiomeId GetBiome(int x, int z) const;           // spare
    void SetBiomes(int x, int z, Orbweave::BiomeId biomeId);  // spare
    // The column's main biome.
    Cubora::Biome& Biome() const { return *_biome; }
    int32_t WaterHeight = 0;

    // --- Light
    Cubora::LightProcessor5& LightProcessor() { return _lightProcessor; }
    const Cubora::LightProcessor5& LightProcessor() const { return _lightProcessor; }
    LightData GetLightData(Vector3i position) const;
    LightData GetLightData(int index) const { return _lightProcessor.GetLightDataInner(index); }
    // Whether the light is calculated and nothing is pending.
    bool IsLightReady() const { return _lightProcessor.IsReady(); }
    void SetLightDirty(Vector3i position, const BlockData& old) { _lightProcessor.SetDirty(position, old); }

    // --- What is in the column besides blocks
    VantorList<std::shared_ptr<DropableItem>>& ChunkItems() { return _chunkItems; }
    void AddItem(std::shared_ptr<DropableItem> item);
    void RemoveItem(const std::shared_ptr<DropableItem>& item);
    VantorList<Entity*>& Entities() { return _entities; }

    // --- Sections, from the bottom up
    Chunklet& GetChunklet(int y) const { return *_chunklets.at(static_cast<size_t>(y / 16)); }
    const std::array<std::unique_ptr<Chunklet>, CHUNKLET_COUNT>& Chunklets() const { return _chunklets; }
    // Handlers are called once, when each section was rendered.
    ChunkRenderedEvent ChunkRendered;
    bool MarkedAsRendered() const { return ChunkRendered.WasRaised(); }
    bool IsRendered() const { return _renderedCount.load(std::memory_order_relaxed) >= CHUNKLET_COUNT; }

    // --- Places for creatures to go to, by positions in the world. After a failure `newPos` is the last one tried.
    // A free cell on dry ground, some blocks away in one of eight directions.
    bool GetNearRandomPosition(Vector3i pos, float maxDist, float minDist, Vector3i& newPos) const;
    // Around the chunk's centre.
    bool FindPositionWithoutWater(Vector3i origin, Vector3i& pos) const;
    // In the same water, at most three blocks higher or lower.
    bool GetRandomWaterNearPosition(Vector3i pos, float maxDist, float minDist, Vector3i& newPos);
    // The lowest and the highest water of the column through the position; above and below it where that is dry.
    int GetBotWaterY(Vector3i pos) const;
    int GetTopWaterY(Vector3i pos) const;

    // --- Life
    ChunkStateMachine& State() { return _state; }
    const ChunkStateMachine& State() const { return _state; }
    // Whether the chunk is past its making and not being disposed.
    bool IsStable() const { return _state.IsStable(); }
    // This chunk and the state that it left.
    Engine::Event<Chunk*, ChunkStateType> ChunkStateChanged;
    // The column's generation is complete.
    Engine::Event<Chunk*> BiomeInited;
    void RaiseBiomeInited();

    // Binds the object to a column of air.
    void Init(Chunk2i worldPos);
    // For a column that will be generated. Before Init.
    void InitializeData(const Heights& heightMap);
    // For a column whose cells, maps, light and counters were read from its file.
    void Init(std::vector<std::shared_ptr<DropableItem>> items, const std::vector<EntityData>& entities);
    // Writes what peers changed while the column was away. Once, when its cells have just been read or generated.
    void ApplyDiffs();
    // Has a worker save the column if it was ever filled, and put the object back into the pool. `leave` is called
    // before that: afterwards the object may be another column.
    void Dispose(const std::function<void()>& leave = {});

    void OnGetFromPool() override;
    void OnPutToPool() override;

    // The file readers and the generator keep these.
    int32_t BiomeInitedCounter = 0, BiomeInitedCounter_tmp = 0;
    int32_t _hasVillage = 0, _biomeId = 0;
    std::atomic<bool> IsChunkInProcessing{false};
    // Fills the column in place of the world library.
    std::function<void(Chunk&)> GenerateFunc;  // spare
    // 1 yes, 0 no, -1 not known yet.
    int HasVillage() const { return _hasVillage ? 1 : BiomeInitedCounter != CompleteBiome ? -1 : 0; }

    // A chunk that was just loaded isn't unloaded at once.
    bool DisposeProtectionEnabled() const { return !IsStable() || _disposeProtectionTimer > 0; }
    void StartDisposeProtectionTimer();

    // --- The eight chunks around it; null while they aren't loaded.
    enum Side { Left, Right, Forward, Back, ForwardLeft, ForwardRight, BackLeft, BackRight, Sides };
    Chunk* Neighbor(Side side) const { return _neighbors[side].load(std::memory_order_acquire); }
    // Towards -x, +x, -z and +z.
    Chunk* LeftNeighbor() const { return Neighbor(Left); }
    Chunk* RightNeighbor() const { return Neighbor(Right); }
    Chunk* BackNeighbor() const { return Neighbor(Back); }
    Chunk* ForwardNeighbor() const { return Neighbor(Forward); }
    std::vector<Chunk*> GetNeighbors() const;
    // The one in whose direction the column of cells lies, or this one.
    Chunk* GetNeighbourChunk(Vector2i pos);
    bool IsEdgeChunk() const;
    bool MeAllNeigboursHaveLight() const;

    // Looks around: an unfilled chunk is sent to the generator, a filled one gets its light, when the chunk is new
    // (`source` undefined), is the source itself or has other neighbours than before.
    void CheckNeighborsAndGenerateBiomeOval(Vector2i source);
    void NotifyNeighborsBiomeOval(Vector2i source);
    void CheckNeighborsAndUpdateMeshOval(Vector2i source);
    void NotifyNeighborsMeshOval(Vector2i source);
    // Draws chunks at the edge of the generated world too.
    static inline std::atomic<bool> ShowPartiallyGeneratedChunks{false};

    // --- The world library's view of the column, under NativeLock
    void ChunkCreateNative();
    void ChunkDeleteNative();
    // After a light pass: sections whose light changed, or all, will be meshed.
    void LightCompletionNative(bool forceChunkletUpdate);
    void** NativeHandle() { return &nchunk; }

    // --- Saving
    using SaveResult = ChunkSaveResult;
    bool IsChanged() const { return _isChanged.load(std::memory_order_acquire); }
    // A change is written with the next save of the world.
    void SetIsChanged(bool value) { _isChanged = value; }
    void MarkAsChanged(bool priority) {
        if (priority) SetIsChanged(true);
    }
    // Also of one that is leaving, until its last save.
    SaveResult SaveMe(bool forced);
    bool CanBeSaved() const { return _state.CanBeSaved() || _awaitsLastSave; }
    // Keeps two threads from writing the chunk's file.
    std::atomic<int32_t> SyncSerialization{0};
    // Held by whoever reads or fills the whole chunk.
    TimedLock Lock;

    std::string ToString() const;

private:
    friend class ChunkSaveTask;
    using Addresses = std::vector<Chunk2i>;

    // Cells
    // Returns what stood there.
    BlockData ExchangeCell(Vector3i position, const BlockData& blockData);
    void BlockChanged(Vector3i position, const BlockData& oldBlock, bool isPlayer, bool justSetDirtyFlag);
    void BlockChangedAtOnce(Vector3i position, const BlockData& oldBlock, bool isPlayer);
    void EndDiffs(Vector3i position) const;
    void TellOthers(Vector3i position, const BlockData& before) const;
    void MarkBlockChanged(Vector3i position);
    void NoteSpecialBlock(Vector3i position, const BlockData& blockData);
    void RecalcNewHeight(Vector3i position, const BlockData& blockData);
    void RecalcNewHeightReverse(Vector3i position, const BlockData& blockData);
    void RequestMesh(int section, bool isHighPriority);
    VoxelPtr PointerAt(Vector3i worldPos) const;

    // Life
    void OnGameInjected();
    void OnGameEjected();
    void OnUpdate();
    void OnLateUpdate();
    void RebuildDirtyChunklets(uint8_t dirtyFlags);
    void OnChunkletRendered(Vector3i worldPos);
    void OnChunkStateChanged(ChunkStateType previous, ChunkStateType current);
    void OnTick(int64_t tick);
    bool GetNeighborsState() const;
    template <class Counts>
    bool LookAround(Vector2i source, std::atomic<uint8_t>& known, Counts counts);
    void SendChunkToGenerator();
    void DropItems();
    void FixDropableItems();
    void DisposeEntities();
    void PostDispose(const Addresses& neighbors);

    // Saving
    void SaveForTheLastTime();
    SaveResult Save(bool forced);
    SaveResult Write();

    IServiceLocator& _container;
    Chunk2i _worldPos;
    std::unique_ptr<BlockData[]> _blocks;
    std::array<std::unique_ptr<Chunklet>, CHUNKLET_COUNT> _chunklets;
    std::atomic<int32_t> _maxHeight{0};
    const std::unique_ptr<Cubora::Biome> _biome;  // stays: other threads may ask for it as the column leaves
    Cubora::LightProcessor5 _lightProcessor;
    VantorList<std::shared_ptr<DropableItem>> _chunkItems;
    VantorList<Entity*> _entities;
    std::atomic<bool> _dropItems{false};

    // Sections to mesh in the next frame: of this chunk, and a byte each of the forward, back, right and left one.
    std::atomic<uint8_t> _dirtySelfChunklets{0};
    std::atomic<uint32_t> _dirtySurroundChunklets{0};

    ChunkStateMachine _state;
    std::array<std::atomic<Chunk*>, Sides> _neighbors{};
    std::atomic<uint8_t> _neighboursState{0}, _neighboursInitedState{0};
    std::mutex _requestLock;
    std::vector<Vector2i> _generationRequests;  // columns of this object that the generator works on
    std::atomic<int32_t> _renderedCount{0}, _disposeProtectionTimer{0};

    void* nchunk = nullptr;
    std::array<int32_t, CHUNKLET_COUNT> _isLightDirtyBuf{}, _chunkletDirtyCount{};

    std::atomic<bool> _isChanged{false}, _awaitsLastSave{false};
    TimedLock SaveMeLock;
};

// Also false without a chunk.
inline bool IsStable(const Chunk* chunk) {
    return chunk && chunk->IsStable();
}

// Its cells are there, too.
inline bool IsFilled(const Chunk* chunk) {
    return chunk && chunk->State().IsBiomeInited();
}

}  // namespace Vantor::Cubora
