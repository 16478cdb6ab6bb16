#pragma once
#include "world/generation/GeneratorBase.h"

namespace Vantor::Cubora {

// Loads the map of a server minigame. Beyond it there is nothing.
class GeneratorMinigame : public GeneratorBase {
public:
    using GeneratorBase::GeneratorBase;
    void CreateChunkRequest(int x, int z, int16_t dimType) override;
    int RequiredChunksCountForStart() const override;
    bool IsChunkInMinimalRange(Chunk2i centralPos, Chunk2i pos) const override;
    int GetPotentiallyVisibleChunksCount() const override;

private:
    void LookUp(Chunk2i chunkPos);
    bool IsSaved(Chunk2i chunkPos) const;
    int CountSaved(Chunk2i centre, int side) const;

    std::mutex _missingLock;
    std::unordered_set<Chunk2i> _missingChunks;  // that the map doesn't contain
};

}  // namespace Vantor::Cubora
