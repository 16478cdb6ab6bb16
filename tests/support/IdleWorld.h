/*
 * A world without chunks that counts as completely loaded and built, so code that waits for it can
 * go on at once. Writes are dropped and queries give fixed answers, which means that no call
 * changes what a later one returns.
 */
#pragma once
#include "world/storage/ChunkSaveResult.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

// A world that neither streams, evolves nor saves. Tests derive from it and bring the cells.
class IdleWorld : public IWorld {
public:
    std::vector<Chunk*> GetAllChunks() override { return {}; }
    std::vector<Chunk2i> GetAllChunksPos() override { return {}; }
    int GetAllChunksCount() override { return 0; }
    float LoadedChunksRatio() override { return 1; }
    void CreateChunk(Chunk2i chunkPos, const Chunk::Heights& heightMap) override {}
    bool CreateChunk(Chunk2i chunkPos, bool isOverride) override { return false; }
    void DestroyChunk(Chunk2i worldPos) override {}
    int DestroyAllChunk(std::optional<Chunk2i> playerPos) override { return 0; }
    bool CanChangeBlock(Vector3i worldPos) override { return true; }
    // False, as nothing was written, although CanChangeBlock allows every position. A test that
    // follows block changes overrides this and Apply.
    bool UpdateBlockWithRender(const EvolvedBlocks& updated, BatchWrite how) override { return false; }
    void Apply(const UpdatedBlocks& changes) override {}
    void PressPressurePlate(Vector3i worldPos, uint8_t activationPower) override {}
    void Init() override {}
    bool IsWorldBuilded() const override { return true; }
    void SetIsWorldBuilded(bool value) override {}
    void WorldRendered() override {}
    // Null even though IsEvolutionDisabled says false, so that flag does not promise a manager.
    Cubora::EvolutionManager* EvolutionManager() override { return nullptr; }
    bool IsEvolutionDisabled() const override { return false; }
    void TurnOffEvolution() override {}
    void SimulateLiquidFlow() override {}
    // The task is dropped without being run. A test that waits for it has to override this and
    // SaveWorld.
    void SaveNow(std::shared_ptr<ThreadTask> onComplete) override {}
    void SaveWorld(std::shared_ptr<ThreadTask> onComplete) override {}
    std::vector<ChunkSaveResult> SaveAllChunks(SaveMode mode) override { return {}; }
    void WaitForChunksRendered(const ChunkGroup& group) override {}
    void OnGameQuit() override {}
};

}  // namespace Vantor::Cubora
