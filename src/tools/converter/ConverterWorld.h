#pragma once
#include <memory>
#include <set>
#include <unordered_map>
#include <vector>

#include "world/storage/BlockInfo.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

class IServiceLocator;

// Chunks of the normal dimension and nothing else: they don't stream, evolve, light up or save themselves. The rules of
// blocks work in it as in the game. A chunk that is handed out is good until MostOpen others were; by then it may be
// packed, since foreign worlds are large.
class ConverterWorld : public IWorld {
public:
    static constexpr size_t MostOpen = 128;

    explicit ConverterWorld(IServiceLocator& container) : _container(container) {}
    ~ConverterWorld() override;

    // The chunk with this corner, which is made when it is missing.
    Chunk& TakeChunk(Vector2i corner);
    // Of all chunks, row by row.
    std::vector<Vector2i> Corners() const;
    // Every cell of these kinds.
    std::vector<BlockInfo> Filter(const std::set<ItemId>& items);

    Chunk* GetChunk(Vector2i corner) override;
    Chunk* GetChunk(Chunk2i address) override { return GetChunk(address.Pos); }
    Chunk* GetChunk(Vector3i position) override;
    BlockData GetBlockData(Vector3i position) override;
    void SetBlock(Vector3i position, const BlockData& data, CellWrite how) override;
    BlockDataPosition GetBlockDataPosition(Vector3i position, bool fillPositions) override;
    BlockDataPosition GetBlockDataPosition(Chunk* chunk, Vector3i localPos) override;
    std::array<BlockDataPosition, 4> GetBlocksAroundCurrent(Vector3i position) override;

    void RiseOnBlockChanged(Chunk*, std::vector<Vector3i>, std::vector<BlockData>, std::vector<BlockData>,
                            ChangeNotice) override {}
    void RiseOnLiquidBlockChanged(Chunk*, std::vector<Vector3i>, std::vector<BlockData>,
                                  std::vector<BlockData>) override {}
    bool RaiseUpdatedBlockEvents(const EvolvedBlocks&) override { return true; }

    std::vector<Chunk*> GetAllChunks() override { return {}; }
    std::vector<Chunk2i> GetAllChunksPos() override { return {}; }
    int GetAllChunksCount() override { return 0; }
    void Awaken(Chunk2i address) override {}
    void AwakenAll() override {}
    float LoadedChunksRatio() override { return 1; }
    void CreateChunk(Chunk2i chunkPos, const Chunk::Heights& heightMap) override {}
    bool CreateChunk(Chunk2i chunkPos, bool isOverride) override { return false; }
    void DestroyChunk(Chunk2i worldPos) override {}
    int DestroyAllChunk(std::optional<Chunk2i> playerPos) override { return 0; }
    bool CanChangeBlock(Vector3i worldPos) override { return true; }
    bool UpdateBlockWithRender(const EvolvedBlocks& updated, BatchWrite how) override { return false; }
    void Apply(const UpdatedBlocks& changes) override {}
    void PressPressurePlate(Vector3i worldPos, uint8_t activationPower) override {}
    void Init() override {}
    bool IsWorldBuilded() const override { return true; }
    void SetIsWorldBuilded(bool value) override {}
    void WorldRendered() override {}
    void StartWhenEnoughIsRendered() override {}
    Cubora::EvolutionManager* EvolutionManager() override { return nullptr; }
    bool IsEvolutionDisabled() const override { return false; }
    void TurnOffEvolution() override {}
    void SimulateLiquidFlow() override {}
    void SaveNow(std::shared_ptr<ThreadTask> onComplete) override {}
    void SaveSoon() override {}
    void SaveWorld(std::shared_ptr<ThreadTask> onComplete) override {}
    std::vector<ChunkSaveResult> SaveAllChunks(SaveMode mode) override { return {}; }
    void WaitForChunksRendered(const ChunkGroup& group) override {}
    void OnGameQuit() override {}

private:
    struct Column {
        std::unique_ptr<Chunk> Open;  // null while it is packed
        std::vector<uint8_t> Packed;
        uint64_t LastUse = 0;
    };

    Chunk& Use(Vector2i corner, Column& column);
    // Returns the object, for another column.
    std::unique_ptr<Chunk> PackOldest();

    IServiceLocator& _container;
    std::unordered_map<Vector2i, Column> _columns;
    std::vector<Column*> _open;
    uint64_t _uses = 0;
};

}  // namespace Vantor::Cubora
