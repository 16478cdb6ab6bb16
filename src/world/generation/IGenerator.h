#pragma once
#include <vector>

#include "shared/types/Chunk2i.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class IPlayerController;

// Decides which chunks exist around the players, and where they come from. Any thread.
class IGenerator {
public:
    virtual ~IGenerator() = default;

    // How many chunks ahead of a moving player it works.
    virtual int PlayerPositionPredictionStrength() const = 0;  // for tests
    // Chunks near the player that must be rendered before the world counts as built.
    virtual int RequiredChunksCountForStart() const = 0;
    virtual bool IsChunkInMinimalRange(Chunk2i centralPos, Chunk2i pos) const = 0;
    // Chunks that are being made.
    virtual int WaitingForCreateChunks() const = 0;
    virtual int GetPotentiallyVisibleChunksCount() const = 0;

    // Asks for the missing chunks around a player, nearest and in view first, as far as the budget goes.
    virtual void BuildWorld(IPlayerController& player) = 0;
    // The same around another chunk's corner.
    virtual void BuildOval(IPlayerController& player, Vector3i chunkPos) = 0;
    // The same after the loaded area has changed; what is outside of it goes.
    virtual void RebuildWorld(IPlayerController& player) = 0;
    // Unloads the chunk unless it is being made.
    virtual void Destroy(Chunk2i chunkPos) = 0;
    // Unloads what is far from the player, farthest first, as far as the budget goes.
    virtual void DestroyLeftovers(IPlayerController& player) = 0;
    // Drops everything that waits to be created or destroyed.
    virtual void AbortBuild() = 0;

    // Makes a chunk that isn't there.
    virtual void CreateChunkRequest(int x, int z, int16_t dimType) = 0;
    // The host of the world delivered a chunk.
    virtual void OnChunkResponse(Chunk2i chunkPos, bool isSaved) = 0;

    // Chunks that players of a hosted world need: they are made and stay, however far away, until each who
    // needs them has let them go.
    virtual std::vector<Chunk2i> BuildOrKeepChunksInRadius(Chunk2i chunkPos, int radius) = 0;
    virtual void ClearDontDestroyChunks(const std::vector<Chunk2i>& chunks) = 0;
};

}  // namespace Vantor::Cubora
