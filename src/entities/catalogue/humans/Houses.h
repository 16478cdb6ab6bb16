#pragma once

#include "world/storage/VoxelPtr.h"

namespace Vantor::Cubora {

// What villagers take for a house.
namespace Houses {

// How far away, in cells, a wall or a roof may be.
constexpr int MaxDistanceToWall = 17;
// A block at any of so many heights, from the floor up, makes a wall.
constexpr int MinWallHeight = 3;

// Whether a roof covers the creature and reaches a wall on all four sides. Leaves make neither.
bool Encloses(const VoxelPtr& feet, const VoxelPtr& head);

}  // namespace Houses

}  // namespace Vantor::Cubora
