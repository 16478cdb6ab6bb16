#pragma once

#include <functional>

#include "entities/ai/paths/PathfindingSettings.h"

namespace Vantor::Cubora {
class IServiceLocator;
class IWorld;
class LivingCreature;
}  // namespace Vantor::Cubora

namespace Vantor::Cubora::Pathfinding {

// Ways and places to go to, for the creatures' actions.
class Pathfinder {
public:
    // Searches on a worker; the callback is called once, on the main thread. Any thread.
    static void CalculatePathAsync(PathfindingSettings settings, std::function<void(Route)> callback,
                                   IServiceLocator& container);
    // The unit steps from one cell to the other, along x, y and z in turn.
    static std::vector<Vector3i> CalculatePathRelative(Vector3i begin, Vector3i end);
    // A dry place to stand, and a cell of water; the origin when none is found.
    static Vector3i GetRandomNearTarget(Vector3i origin, IWorld& world, LivingCreature& creature);
    static Vector3i GetRandomNearFishTarget(Vector3i origin, IWorld& world);
};

}  // namespace Vantor::Cubora::Pathfinding
