#pragma once

#include "engine/maths/Maths.h"

namespace Vantor::Cubora {

class Entity;

// What vehicles and lit TNT do when they have moved.
namespace CarriedThing {

// Within the heights of the world.
void TakePosition(Entity& entity, Engine::Vector3 position);
// To pressure plates, and of a new cell to the entity itself.
void ReportCells(Entity& entity, bool isNewVoxelPosition);

}  // namespace CarriedThing

}  // namespace Vantor::Cubora
