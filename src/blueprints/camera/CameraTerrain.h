#pragma once
#include <optional>

#include "engine/maths/Maths.h"
#include "shared/types/BlockData.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class IServiceLocator;

// What the blueprint camera asks of the world around it. Changes nothing. Main thread.
class CameraTerrain {
public:
    struct DistanceRange {
        float min = 0, max = 64;
    };
    struct Surface {
        Vector3i cell;
        BlockData block;
    };

    explicit CameraTerrain(IServiceLocator& container) : _container(container) {}

    bool InNether() const;
    // The distances along the ray at which a camera is outside of blocks. The search goes both ways from `start`, and
    // outwards not much further than `wanted`.
    DistanceRange OpenRange(const Engine::Ray& ray, float start, float wanted) const;
    // The eye, a little off the faces of blocks, since a camera cuts off what is right before it. None within a block.
    std::optional<Engine::Vector3> OffTheFaces(Engine::Vector3 eye) const;
    // False when a box around the point has a corner in a column that isn't ready.
    bool CheckNeighbourChunks(Engine::Vector3 centre, Vector3i size) const;
    // The top of the solid stack that the cell is in, or else the first solid cell below it.
    std::optional<Surface> VerticalRaycast(Vector3i origin) const;
    // The next cell up (1) or down (-1) that lies on a floor, below the height `limit`.
    std::optional<Vector3i> NextFloor(Vector3i cell, int direction, int limit) const;
    // A random cell with room for a player, some blocks away from the box; on the ground unless the player soars.
    std::optional<Vector3i> TryGetPosNearBlueprint(Vector3i centre, Vector3i size, bool soaring) const;

private:
    bool IsSolid(Vector3i cell) const;
    // None where nothing is loaded.
    std::optional<bool> IsOpen(Vector3i cell) const;
    std::optional<Vector3i> Settle(Vector3i cell, Vector3i centre, int reach, bool grounded) const;

    IServiceLocator& _container;
};

}  // namespace Vantor::Cubora
