#pragma once

#include "entities/movement/ColumnProbe.h"

namespace Vantor::Cubora {

// Both move the position of one substep to where the blocks let the body be: below the ceiling, out of the walls and
// onto the highest ground that it can step on.

// For a round body, whose circle was cast below its feet. The quad follows a position that rises.
ConstrainResult ConstrainCircle(const ColumnProbe& probe, VoxelsQuad& quad, Engine::Vector3& position);

// A body that is a square of twice its radius, by the corner that leads the way.
struct LeadingCorner {
    // Below the feet, at the corner and in the middle.
    VoxelPtr cell, middle;
    Dir9 direction;
    bool isRising;
    // Where the corner was before this substep.
    Engine::Vector3 start;
};
ConstrainResult ConstrainSquare(const ColumnProbe& probe, const LeadingCorner& corner, Engine::Vector3& position);

}  // namespace Vantor::Cubora
