#pragma once

#include <functional>
#include <optional>

#include "entities/ai/paths/PathfindingSettings.h"
#include "world/storage/VoxelPtr.h"

namespace Vantor::Cubora::Pathfinding {

// The corners of a search's window; both belong to it.
struct Borders {
    Vector2i Min, Max;
};
struct Borders3D {
    Vector3i Min, Max;
};

// Searches for ways through the loaded blocks. Any thread; it takes no locks, so a block that changes meanwhile may or
// may not be seen.
class LeePathfinder {
public:
    using Callback = std::function<void(Route)>;
    static constexpr int MaxPathLength = 32, SafeHeight = 3;

    // Just start and end where the straight line can be walked.
    static Route FindPath(PathfindingSettings settings, IServiceLocator& container);
    // A walker may also pass above or below a cell of its way.
    static Route Find3DPath(PathfindingSettings settings, IServiceLocator& container);
    // The same; the callback hears of it on the main thread, also of an empty one.
    static void CalculatePath(const PathfindingSettings& settings, Callback callback, IServiceLocator& container);
    static void Calculate3DPath(const PathfindingSettings& settings, Callback callback,
                                IServiceLocator& container);  // spare

    // --- The searches
    static bool GetStraightPath(const PathfindingSettings& settings, int safeHeight, IServiceLocator& container);
    // Waves: over columns, each reached at one height; over cells, sideways only; and over cells in all six directions,
    // without gravity.
    static Route Expansion2DFlat(const PathfindingSettings& settings, int safeHeight, IServiceLocator& container);
    static Route Expansion3DFlat(const PathfindingSettings& settings, int safeHeight, IServiceLocator& container);
    static Route Expansion3DVolume(const PathfindingSettings& settings, int safeHeight,
                                   IServiceLocator& container);  // spare
    // Best first, for a walker two cells high. It ends as near to the goal as it got.
    static Route ExpansionAStar(Vector3i from, Vector3i to, IServiceLocator& container);  // spare

    // --- Their steps
    // At the height of the origin; empty for a line of absurd length.
    static Route GetStraightPoints(Vector3i origin, Vector3i target);
    static Borders GetBorders(const PathfindingSettings& settings);
    static Borders3D GetBorders3D(const PathfindingSettings& settings);
    static int GetPenalty(int height, int newHeight, int penalty, int safeHeight);

    struct Medium {
        bool hasGravity = true, waterOnly = false;
    };
    // Where the body comes to be when it enters the cell, stepping up or falling; nothing when it doesn't fit.
    static std::optional<Vector3i> IsPassable(Vector3i position, const PathfindingSettings& body, Medium medium,
                                              IServiceLocator& container);
    // Where what is dropped here comes to stand.
    static Vector3i GetGround(VoxelPtr cell, IServiceLocator& container, const std::vector<ItemId>& excludeList);
    // Also lava, and all that is open above it.
    static bool IsPathCollider(const VoxelPtr& cell, const BlockData& block, IServiceLocator& container,
                               const std::vector<ItemId>& excludeList);
};

}  // namespace Vantor::Cubora::Pathfinding
