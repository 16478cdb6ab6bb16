#pragma once
#include "engine/core/Event.h"
#include "world/generation/IdleGenerator.h"

namespace Vantor::Cubora {

class IServiceLocator;

// Loads a stored world whole, once. Nothing is generated or unloaded.
class GeneratorWholeWorld : public IdleGenerator, public Engine::Subscriber {
public:
    explicit GeneratorWholeWorld(IServiceLocator* container);

    int RequiredChunksCountForStart() const override { return int(_chunks.size()); }
    bool IsChunkInMinimalRange(Chunk2i, Chunk2i) const override { return true; }
    int GetPotentiallyVisibleChunksCount() const override { return int(_chunks.size()); }
    void BuildWorld(IPlayerController& player) override;

    // Not for such worlds: these throw.
    std::vector<Chunk2i> BuildOrKeepChunksInRadius(Chunk2i chunkPos, int radius) override;
    void ClearDontDestroyChunks(const std::vector<Chunk2i>& chunks) override;

private:
    void OnWorldPreGenerationFinished();

    IServiceLocator* const _container;
    std::vector<Vector2i> _chunks;  // with a file
};

}  // namespace Vantor::Cubora
