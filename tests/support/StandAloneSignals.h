/*
 * Gives redstone code a small world to run in. The locator makes itself the process's instance and
 * hands out its own world, network, game data, tile entities and block helper; InitTestTools then
 * adds the redstone manager. Some calls have a plain answer, and the rest throw through NotHere,
 * so a circuit that starts to lean on more of the game stops with an error and not with a wrong
 * result. A test makes the locator, calls InitTestTools, and raises the game's signals by hand.
 */
#pragma once

#include "frame/events/Signal.h"
#include "frame/records/GameData.h"
#include "frame/services/EmptyLocator.h"
#include "redstone/RedstoneManager.h"
#include "shared/types/BlockDatas.h"
#include "shared/util/Errors.h"
#include "support/EmptyNetwork.h"
#include "tileentities/TileEntityManager.h"
#include "world/storage/IWorld.h"

// Circuits without the game: no scene, no chunks, and cells only in memory. What isn't there throws.
namespace Vantor::Cubora::RedstoneTest {

// Being noreturn, it can be the whole body of a function that has to return something, references
// and values alike.
[[noreturn]] inline void NotHere() {
    throw NotImplementedError("The stand-alone signal world has no such thing");
}

struct BlockDataBuilder {
    // Gives an item the state that its id alone leaves out: a repeater faces north with additional
    // data 1, a wooden door faces north, and a lit torch has width 1. Other items get nothing but
    // their id.
    static BlockData CreateBlockData(ItemId itemId) {
        if (RedstoneBlockHelper::IsRepeater(itemId))
            return BlockData({.ItemId = itemId, .Face = Direction::North, .AdditionalData = 1});
        if (itemId == ItemId::Wooden_door) return BlockData({.ItemId = itemId, .Face = Direction::North});
        if (itemId == ItemId::Redstone_Torch_active) return BlockData({.ItemId = itemId, .Width = 1});
        return BlockData(itemId);
    }
};

// Keeps no cells: reading gives the void block, and a batch of changes is accepted and forgotten.
// The one thing it remembers is whether the world counts as built.
class WorldTestInstance : public IWorld {
    using Positions = std::vector<Vector3i>;
    using Cells = std::vector<BlockData>;

public:
    BlockData GetBlockData(Vector3i) override { return BlockDatas::VoidBlock; }
    // The type of the argument decides: a Vector2i gets null, as where no chunk is loaded, while
    // the overloads for Chunk2i and Vector3i throw.
    Chunk* GetChunk(Vector2i) override { return nullptr; }
    // Reports success, but GetBlockData gives the void block for these positions afterwards too.
    bool UpdateBlockWithRender(const EvolvedBlocks&, BatchWrite) override { return true; }
    void WorldRendered() override {}
    void StartWhenEnoughIsRendered() override {}
    float LoadedChunksRatio() override { return 0; }
    bool IsWorldBuilded() const override { return _isWorldBuilded; }
    // The flag starts as false, so a test that needs a finished world sets it first.
    void SetIsWorldBuilded(bool value) override { _isWorldBuilded = value; }

    Chunk* GetChunk(Chunk2i) override { NotHere(); }
    Chunk* GetChunk(Vector3i) override { NotHere(); }
    std::vector<Chunk*> GetAllChunks() override { NotHere(); }
    std::vector<Chunk2i> GetAllChunksPos() override { NotHere(); }
    int GetAllChunksCount() override { NotHere(); }
    void Awaken(Chunk2i) override { NotHere(); }
    void AwakenAll() override { NotHere(); }
    void CreateChunk(Chunk2i, const Chunk::Heights&) override { NotHere(); }
    bool CreateChunk(Chunk2i, bool) override { NotHere(); }
    void DestroyChunk(Chunk2i) override { NotHere(); }
    int DestroyAllChunk(std::optional<Chunk2i>) override { NotHere(); }
    // Unlike the batch above, writing a single cell throws, which shows code that goes this way.
    void SetBlock(Vector3i, const BlockData&, CellWrite) override { NotHere(); }
    BlockDataPosition GetBlockDataPosition(Vector3i, bool) override { NotHere(); }
    BlockDataPosition GetBlockDataPosition(Chunk*, Vector3i) override { NotHere(); }
    std::array<BlockDataPosition, 4> GetBlocksAroundCurrent(Vector3i) override { NotHere(); }
    bool CanChangeBlock(Vector3i) override { NotHere(); }
    void RiseOnBlockChanged(Chunk*, Positions, Cells, Cells, ChangeNotice) override { NotHere(); }
    void RiseOnLiquidBlockChanged(Chunk*, Positions, Cells, Cells) override { NotHere(); }
    bool RaiseUpdatedBlockEvents(const EvolvedBlocks&) override { NotHere(); }
    void Apply(const UpdatedBlocks&) override { NotHere(); }
    void PressPressurePlate(Vector3i, uint8_t) override { NotHere(); }
    void Init() override { NotHere(); }
    // The type needs its namespace here, because inside the class the plain name means this
    // method.
    Cubora::EvolutionManager* EvolutionManager() override { NotHere(); }
    bool IsEvolutionDisabled() const override { NotHere(); }
    void TurnOffEvolution() override { NotHere(); }
    void SimulateLiquidFlow() override { NotHere(); }
    void SaveNow(std::shared_ptr<ThreadTask>) override { NotHere(); }
    void SaveSoon() override { NotHere(); }
    void SaveWorld(std::shared_ptr<ThreadTask>) override { NotHere(); }
    std::vector<ChunkSaveResult> SaveAllChunks(SaveMode) override { NotHere(); }
    void WaitForChunksRendered(const ChunkGroup&) override { NotHere(); }
    void OnGameQuit() override { NotHere(); }

private:
    bool _isWorldBuilded = false;
};

// The process's locator while it lives.
class ServiceLocatorTestInstance : public EmptyLocator {
public:
    // One at a time: when either of two ends, it sets the instance to null for both.
    ServiceLocatorTestInstance() { SetInstance(this); }
    // This body runs before the members are destroyed, so the process's instance is already null
    // while the manager and the tile entities go.
    ~ServiceLocatorTestInstance() override { SetInstance(nullptr); }

    // Until this has run, RedstoneManager() gives null. A second call builds a new manager and
    // then destroys the old one, so pointers to the old one mustn't be kept; the block helper and
    // what it holds stay.
    void InitTestTools() override { _redstone = std::make_unique<Cubora::RedstoneManager>(this, &_blocks); }
    // Nothing in this class fires the two signals by itself. A test calls these to play the start
    // and the end of a game to those who listen.
    void RaiseInjectedGame() { InjectedGame().Fire(); }
    void RaiseEjectedGame() { EjectedGame().Fire(); }

    // These getters are const but give out pointers through which the parts can be changed, hence
    // the mutable members. The parts belong to the locator and end with it.
    ServicePtr<IWorld> World() const override { return &_world; }
    ServicePtr<INetworkContainer> Network() const override { return &_network; }
    ServicePtr<Cubora::GameData> GameData() const override { return &_game; }
    ServicePtr<ITileEntityManager> TileEntityManager() const override { return &_tiles; }
    ServicePtr<TestRedstoneBlockHelper> TestBlockHelper() const override { return &_blocks; }
    ServicePtr<IRedstoneManager> RedstoneManager() const override { return _redstone.get(); }

    void RegisterCommonComponents() override { NotHere(); }
    void RegisterMenuComponents() override { NotHere(); }
    void RegisterGameComponents(const GameComponents&) override { NotHere(); }
    void ResetGameSettings() override { NotHere(); }
    void LoadGame() override { NotHere(); }
    void LeaveWorldRequest() override { NotHere(); }
    void LoadMenu() override { NotHere(); }

private:
    mutable WorldTestInstance _world;
    mutable EmptyNetwork _network;
    mutable Cubora::GameData _game;
    mutable TestRedstoneBlockHelper _blocks;
    // Gets the locator while that is still being built: the members above exist by then, the
    // redstone manager doesn't.
    mutable Cubora::TileEntityManager _tiles{this};
    // Declared last and so destroyed first, while the block helper it was given still exists.
    std::unique_ptr<Cubora::RedstoneManager> _redstone;
};

}  // namespace Vantor::Cubora::RedstoneTest
