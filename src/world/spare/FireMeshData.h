#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include "world/render/shapes/FaceOperations.h"

namespace Vantor::Cubora::FireMeshData {

constexpr bool IsAirFire(ItemId id) {
    return id == ItemId::Air || id == ItemId::Fire;
}

// Flames on all sides over the ground, else at what burns; under a ceiling when nothing else is near.
void AddFireBlockMeshData(MeshData& mesh, const MeshCell& cell, const CellNeighbors& neighbors);

// Two sheets that cross under the block above.
void FaceDataUpFire(MeshData& mesh, const MeshCell& cell, bool invNorm);
// Two sheets that lean from one of the four sides towards the middle.
void FaceDataSideFire(MeshData& mesh, const MeshCell& cell, Direction side, bool invNorm);

}  // namespace Vantor::Cubora::FireMeshData
