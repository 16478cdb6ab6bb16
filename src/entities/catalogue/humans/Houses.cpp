#include "entities/catalogue/humans/Houses.h"

#include <algorithm>

namespace Vantor::Cubora {

namespace {

constexpr int HighestHouseRoof = 124;
// Of the nine cells around the head.
constexpr int MostCellsUnderSky = 3;

bool IsBuilt(const VoxelPtr& cell) {
    return cell.IsCollider() && cell.BlockData().ItemId() != ItemId::Leaves;
}

bool IsInSight(const VoxelPtr& cell) {
    return cell.HasValue() && cell.IsChunkRendered();
}

bool UnderSky(VoxelPtr cell) {
    for (int i = 0; i < Houses::MaxDistanceToWall && cell.HasValue() && cell.LocalY() < HighestHouseRoof; i++) {
        cell.GoUp();
        if (IsBuilt(cell)) return false;
    }
    return true;
}

bool IsWall(VoxelPtr cell) {
    for (int i = 0; i < Houses::MinWallHeight && IsInSight(cell); i++, cell.GoUp())
        if (IsBuilt(cell)) return true;
    return false;
}

// The wall's own column has to be covered too.
bool RoofReachesWall(VoxelPtr feet, VoxelPtr head, Vector3i step) {
    for (int i = 0; i < Houses::MaxDistanceToWall; i++) {
        feet.GoToDirection(step);
        head.GoToDirection(step);
        if (!IsInSight(feet) || !IsInSight(head) || UnderSky(head)) return false;
        if (IsWall(feet)) return true;
    }
    return false;
}

}  // namespace

bool Houses::Encloses(const VoxelPtr& feet, const VoxelPtr& head) {
    int underSky = 0;
    for (int x = -1; x <= 1; x++)
        for (int z = -1; z <= 1; z++) underSky += UnderSky(head.GetToDirection({x, 0, z}));
    // Right below a ceiling it stands in a wall, not between walls.
    if (underSky > MostCellsUnderSky || IsWall(feet)) return false;
    return std::ranges::all_of(Vector3i::Directions4, [&](Vector3i step) { return RoofReachesWall(feet, head, step); });
}

}  // namespace Vantor::Cubora
