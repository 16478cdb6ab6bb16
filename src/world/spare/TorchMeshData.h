#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include "world/render/shapes/FaceOperations.h"

namespace Vantor::Cubora::TorchMeshData {

// A torch that stands on the ground.
void AddTorchBlockMeshData(MeshData& mesh, const MeshCell& cell, float startX, float finX, float startZ, float finZ,
                           float height);
// One that leans away from the wall at the cell's overlay direction.
void AddTorchBlockMeshDataDecor(MeshData& mesh, const MeshCell& cell, float width, float height);

// A quarter turn, seen from above.
constexpr Engine::Vector3 RotateClockwise(Engine::Vector3 vector) {
    return {vector.z, vector.y, -vector.x};
}
// Turns west to `direction`; nothing without a horizontal one.
constexpr Engine::Vector3 RotateDirection(Engine::Vector3 vector, Direction direction) {
    for (int turned = int(direction); turned < int(Direction::West); turned++) vector = RotateClockwise(vector);
    return vector;
}

}  // namespace Vantor::Cubora::TorchMeshData
