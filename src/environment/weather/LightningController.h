#pragma once
#include <optional>
#include <vector>

#include "environment/WeatherController.h"

namespace Vantor::Cubora {

class Chunk;
class IServiceLocator;

// Finds the block that a bolt strikes, and does to the world what the strike does. Main thread.
class LightningController {
public:
    explicit LightningController(IServiceLocator* container) : _container(*container) {}

    // Whether there was a target. `layer` is the number of chunks around `position` for LinkToChunk.
    bool ShowLightning(LightningType type, Vector3i position, int layer);
    // Bolts that are under way never arrive.
    void Dispose();

private:
    using Target = std::optional<Vector3i>;

    Target FindTarget(LightningType type, Vector3i position, int layer);
    // The highest collider.
    Target GetTheTarget(const std::vector<Chunk*>& chunks, LightningType type) const;
    bool IsBesidePlayer(Vector3i column) const;
    std::vector<Chunk*> GetVisibleChunksForPlayer();
    // Those that are loaded; the bounds are in chunks from `origin`.
    std::vector<Chunk*> ChunksBetween(Vector3i origin, Vector2i first, Vector2i last) const;
    Target GetEntityToHit() const;

    static void SetFire(IServiceLocator& container, Vector3i position);
    // Whether anybody was there.
    static bool StrikePlayer(IServiceLocator& container, Vector3i position);
    static bool StrikeCreatures(IServiceLocator& container, const BlockDataPosition& struck);

    IServiceLocator& _container;
    Vector2i _playerDir;  // the axis that the player last looked along
};

}  // namespace Vantor::Cubora
