/*
 * Sets up a real world with its light, events and chunk pool, and replaces disk, generation,
 * meshing and network with objects in memory that record or ignore what they are asked.
 * StorageGame is itself the locator through which the world finds each service, and it plays
 * several of those services through its base classes. A test loads chunks, whose cells come from
 * MemorySaves, changes them, and then reads the noted mesh requests, writes and pool count. Work
 * runs on other threads as well, so a test has to settle it before it looks, and the destructor
 * settles it before anything is torn down.
 */
#pragma once

#include <map>

#include "TestWorld.h"
#include "common/pools/PoolActions.h"
#include "frame/events/EngineEvents.h"
#include "frame/events/EventManager.h"
#include "frame/services/EmptyLocator.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/PlayerManager.h"
#include "shared/types/PlayerData.h"
#include "support/EmptyNetwork.h"
#include "support/FixedSettings.h"
#include "support/GameTest.h"
#include "support/NoPools.h"
#include "world/generation/IdleGenerator.h"
#include "world/persistence/SaveManager.h"
#include "world/render/ChunkletGO.h"
#include "world/render/IMeshBuilderUpdater.h"
#include "world/render/MeshColliderGO.h"
#include "world/render/MeshData.h"
#include "world/storage/Chunklet.h"
#include "world/storage/LightController.h"
#include "world/storage/World.h"

namespace Vantor::Cubora {

class StoragePlayer : public TestPlayer {
public:
    // Mutable because PlayerData() is const and yet hands out a pointer through which the record
    // can be changed.
    mutable Orbweave::PlayerData Record{4};
    int Saves = 0;
    Orbweave::PlayerData* PlayerData() const override { return &Record; }
    void SavePlayer() override { Saves++; }
    // The corner of the chunk that it is in.
    Vector3i Corner;
    Vector3i CurrentPosChunk() const override { return Corner; }
    int SideSize() const override { return 2; }
};

// Keeps chunks in memory. What was never written is a plain of stone, 64 cells high, with a hollow in it.
class MemorySaves : public SaveManager {
public:
    using SaveManager::SaveManager;
    // Atomic, so a test may flip the switches and read the count while chunks are being written on
    // another thread.
    std::atomic<bool> Fails{false}, IsOn{true};
    std::atomic<int> Writes{0};

    bool SaveWorld() const override { return IsOn; }
    using SaveManager::SerializeWorld;
    // The data of the world itself is dropped, as only chunks are kept.
    void SerializeWorld(GameData&) override {}
    bool SaveChunks() const override { return IsOn; }
    // Counts every attempt, also one that fails. Both locks end with the inner block, so
    // onComplete runs without them and may use the chunk or the saves again.
    void SerializeChunk(Chunk& chunk, const std::function<void(bool)>& onComplete) override {
        Writes++;
        if (!Fails) {
            std::lock_guard lock(_lock);
            // Keeps builders from changing cells halfway through the copy.
            std::scoped_lock cells(chunk.SyncBlocks);
            _files[chunk.WorldPos().ToString()] = std::vector(chunk.Blocks(), chunk.Blocks() + Chunk::BLOCKS_COUNT);
        }
        onComplete(!Fails);
    }
    // Succeeds for any position, since Read makes up a plain for what was never written, so
    // loading needs no generator.
    bool DeserializeChunk(Chunk& chunk) override {
        // Read returns a copy, so its lock is already free while the chunk is being filled.
        std::vector<BlockData> cells = Read(chunk.WorldPos());
        for (int i = 0; i < Chunk::BLOCKS_COUNT; i++) StoreCell(chunk.Blocks()[i], cells[size_t(i)]);
        // These are the heights of the untouched plain: 64 layers from 0 put the top at 63, and -1
        // stands for no liquid.
        chunk.HeightMap.fill(63);
        chunk.LiquidHeightMap.fill(-1);
        chunk.UpdateMaxHeight();
        chunk.BiomeInitedCounter = Chunk::CompleteBiome;
        chunk.Init({}, {});
        return true;
    }
    // False for a plain that was merely loaded, even though DeserializeChunk would deliver it.
    bool IsChunkSaved(Chunk2i pos) override {
        std::lock_guard lock(_lock);
        return _files.contains(pos.ToString());
    }

private:
    std::vector<BlockData> Read(Chunk2i pos) {
        std::lock_guard lock(_lock);
        auto file = _files.find(pos.ToString());
        if (file != _files.end()) return file->second;
        std::vector<BlockData> cells(Chunk::BLOCKS_COUNT, BlockDatas::AirBlock);
        // A layer has 16 * 16 = 256 cells, so the first 64 * 256 = 16384 entries are the layers 0
        // to 63.
        std::fill_n(cells.begin(), 64 * 256, BlockData(ItemId::Stone));
        // A single cell with stone on all sides, which gives the light tests a place that no sky
        // reaches.
        cells[size_t(Utils::XyzToIndex(8, 40, 8))] = BlockDatas::AirBlock;
        return cells;
    }
    // Guards _files, which loading and saving may reach from several threads at once.
    // SerializeChunk takes it before the lock of the chunk, and that order has to stay the same
    // everywhere.
    std::mutex _lock;
    std::map<std::string, std::vector<BlockData>> _files;
};

// The services around a world, each noting what it was asked.
class StorageGame : public EmptyLocator,
                    public NoPools,
                    public IdleGenerator,
                    public IMeshBuilderUpdater,
                    public EmptyNetwork {
    BufferedSignal _injectedMenu, _injectedGame;
    Signal<> _ejectedMenu, _ejectedGame, _closed;
    Cubora::GameData _data;
    FixedSettings _settings;
    Cubora::EventManager _events;
    Cubora::EngineEvents _engineEvents{this};
    // Lets the game name its local player directly, through a plain pointer it does not own.
    struct OnePlayer : PlayerManager {
        using PlayerManager::PlayerManager;
        IClientPlayerController* Local = nullptr;
        IClientPlayerController* GetLocalPlayer() const override { return Local; }
    } _players{this};
    LightController _light{this};
    // New chunks get this game as their locator. Chunks that are put back stay allocated, so a
    // reference to an unloaded chunk remains readable until the pool is cleared.
    Pool::ObjectPool<Chunk> _chunks{0, 100, std::make_unique<NonGOActions<Chunk>>([this] { return new Chunk(*this); }),
                                    true};
    // Guards Meshes, which workers add to while the test takes from it.
    std::mutex _lock;

public:
    StoragePlayer Player;
    MemorySaves Saves{this};
    std::vector<std::string> Meshes;  // "x,z section", high priority with "!"
    std::vector<Chunk2i> Requests;
    // Has to be raised before the chunks are shown if a test wants the start to need more than one
    // column.
    int ColumnsForStart = 1;
    // Declared last, so the world is built when the services above exist and is destroyed before
    // them.
    Cubora::World Blocks{this};

    // The local player is in place before the signal fires, so listeners already find one.
    StorageGame() {
        _players.AddPlayer(_players.Local = &Player);
        _injectedGame.Fire();
    }
    ~StorageGame() override {
        // Running tasks may still use chunks, so they finish first. Unloading starts new tasks
        // that bring chunks back to the pool, hence the second wait before the pool is cleared.
        Engine::Settle();
        Blocks.DestroyAllChunk({});
        Engine::Settle();
        _ejectedGame.Fire();
        _chunks.Clear();
    }

    // Takes the corner of the column in cells, so direct neighbours are 16 apart: Load(16, 0) is
    // next to Load(0, 0).
    Chunk& Load(int x, int z) {
        Blocks.CreateChunk(Chunk2i(x, z, 0), false);
        return Engine::Need(Blocks.GetChunk(x, z, 0));
    }
    // The chunk at the origin with all its neighbours, lit.
    Chunk& LoadAround() {
        for (int x = -16; x <= 16; x += 16)
            for (int z = -16; z <= 16; z += 16) Load(x, z);
        // Light is worked out in tasks, and without this wait the chunk might be returned before
        // it has any.
        Engine::Settle();
        return *Blocks.GetChunk(0, 0, 0);
    }
    // Workers add in no fixed order, so the list is sorted as text, with "-16,0 7!" before "0,-16
    // 7!" before "0,0 7!". Emptying it lets the next call report only what came since.
    std::vector<std::string> TakeMeshes() {
        std::lock_guard lock(_lock);
        std::sort(Meshes.begin(), Meshes.end());
        return std::exchange(Meshes, {});
    }
    int IdleChunks() const { return _chunks.Count(); }

    BufferedSignal& InjectedMenu() override { return _injectedMenu; }
    Signal<>& EjectedMenu() override { return _ejectedMenu; }
    BufferedSignal& InjectedGame() override { return _injectedGame; }
    Signal<>& EjectedGame() override { return _ejectedGame; }
    Signal<>& ApplicationClosed() override { return _closed; }
    bool GameInjected() const override { return _injectedGame.WasCalled(); }
    // The getters are const while the services they hand out are not, hence the casts here and
    // below.
    ServicePtr<Cubora::GameData> GameData() const override { return const_cast<Cubora::GameData*>(&_data); }
    ServicePtr<IGameSettings> GameSettings() const override { return const_cast<FixedSettings*>(&_settings); }
    ServicePtr<Cubora::EventManager> EventManager() const override {
        return const_cast<Cubora::EventManager*>(&_events);
    }
    ServicePtr<IEngineEvents> EngineEvents() const override {
        return const_cast<Cubora::EngineEvents*>(&_engineEvents);
    }
    ServicePtr<IPoolManager> PoolManager() const override { return const_cast<StorageGame*>(this); }
    ServicePtr<IGenerator> Generator() const override { return const_cast<StorageGame*>(this); }
    ServicePtr<IMeshBuilderUpdater> MeshUpdater() const override { return const_cast<StorageGame*>(this); }
    ServicePtr<INetworkContainer> Network() const override { return const_cast<StorageGame*>(this); }
    ServicePtr<LightController> Light() const override { return const_cast<LightController*>(&_light); }
    ServicePtr<ISaveManager> SaveManager() const override { return const_cast<MemorySaves*>(&Saves); }
    ServicePtr<IWorld> World() const override { return const_cast<Cubora::World*>(&Blocks); }
    IPlayerManager* PlayerManager() const override { return const_cast<OnePlayer*>(&_players); }

private:
    // Serves the pool and hands out an idle or new chunk, and has nothing to do with looking one
    // up in the world.
    Chunk* GetChunk() override { return _chunks.Get(); }
    void Put(Chunk* chunk) override { _chunks.Put(chunk); }

    int RequiredChunksCountForStart() const override { return ColumnsForStart; }
    int GetPotentiallyVisibleChunksCount() const override { return 1; }
    bool IsChunkInMinimalRange(Chunk2i, Chunk2i) const override { return true; }
    void AbortBuild() override {}
    // Asks for no columns, so just those the test loads exist.
    std::vector<Chunk2i> BuildOrKeepChunksInRadius(Chunk2i, int) override { return {}; }
    void ClearDontDestroyChunks(const std::vector<Chunk2i>&) override {}
    void CreateChunkRequest(int x, int z, int16_t dimension) override { Requests.push_back(Chunk2i(x, z, dimension)); }

    void StopRunning() override {}
    // Notes the request and never delivers a mesh. Column x 0, z 16 with section 0 at high
    // priority becomes "0,16 0!".
    void AddChunkletToRender(Chunk* chunk, int section, bool isHighPriority) override {
        std::lock_guard lock(_lock);
        Vector2i at = chunk->WorldPos().Pos;
        Meshes.push_back(std::to_string(at.x) + "," + std::to_string(at.z) + " " + std::to_string(section) +
                         (isHighPriority ? "!" : ""));
    }
};

class StorageTest : public GameTest {
protected:
    StorageTest() { Processor.SetInTurn(false); }  // as other tests leave it

    // As a member it is destroyed before the GameTest base, so what the base provides still exists
    // while the game settles its tasks.
    StorageGame Game;
};

}  // namespace Vantor::Cubora
