#pragma once
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

class IServiceLocator;

// The world being played.
class World : public IWorld {
public:
    explicit World(IServiceLocator* container);
    // Opens the loading screen and starts to listen; needs the frame events, the event hub and the generator.
    void Init();

    Chunk* GetChunk(Vector2i worldPos) override;
    Chunk* GetChunk(Chunk2i worldPos) override;
    Chunk* GetChunk(Vector3i worldPos) override;
    BlockData GetBlockData(Vector3i position) override;
    void SetBlock(Vector3i worldPos, const BlockData& data, bool player, bool justDirtyFlag) override;
    BlockDataPosition GetBlockDataPosition(Vector3i position, bool fillPositions) override;
    BlockDataPosition GetBlockDataPosition(Chunk* chunk, Vector3i localPos) override;
    std::array<BlockDataPosition, 4> GetBlocksAroundCurrent(Vector3i worldPos) override;
    void RiseOnBlockChanged(Chunk* chunk, std::vector<Vector3i> worldBlockPos, std::vector<BlockData> oldData,
                            std::vector<BlockData> newData, bool considered, bool sendToNetwork) override;
    void RiseOnLiquidBlockChanged(Chunk* chunk, std::vector<Vector3i> worldBlockPos, std::vector<BlockData> oldData,
                                  std::vector<BlockData> newData) override;
    bool RaiseUpdatedBlockEvents(const EvolvedBlocks& updated) override;

    bool IsWorldBuilded() const override;
    void SaveWorld(std::shared_ptr<ThreadTask> onComplete) override;
    std::vector<ChunkSaveResult> SaveAllChunks(bool showLoadingScreen, bool forcedSave) override;
    int DestroyAllChunk(std::optional<Chunk2i> playerPos) override;
    void SimulateLiquidFlow() override;
    void OnGameQuit() override;
};

}  // namespace Vantor::Cubora
