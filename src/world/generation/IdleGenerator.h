/*
 * Gives the empty answers of a generator that doesn't act on its own: counts of 0 and functions
 * that do nothing. The chunk counts for start and view, the minimal range and the two functions
 * for hosted worlds are left to derived classes.
 */
#pragma once
#include "world/generation/IGenerator.h"

namespace Vantor::Cubora {

// A generator that makes and unloads nothing by itself.
class IdleGenerator : public IGenerator {
public:
    int PlayerPositionPredictionStrength() const override { return 0; }
    int WaitingForCreateChunks() const override { return 0; }
    void BuildWorld(IPlayerController& player) override {}
    void BuildOval(IPlayerController& player, Vector3i chunkPos) override {}
    void RebuildWorld(IPlayerController& player) override {}
    void Destroy(Chunk2i chunkPos) override {}
    void DestroyLeftovers(IPlayerController& player) override {}
    void AbortBuild() override {}
    void CreateChunkRequest(int x, int z, int16_t dimType) override {}
    void OnChunkResponse(Chunk2i chunkPos, bool isSaved) override {}
};

}  // namespace Vantor::Cubora
