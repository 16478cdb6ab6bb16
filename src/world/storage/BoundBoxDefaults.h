#pragma once

#include "engine/maths/Maths.h"
#include "shared/types/Direction.h"
#include "shared/types/SlabType.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// Boxes of thin and low blocks, relative to the centre of their cell. Sizes are in blocks.
namespace BoundBoxDefaults {

// Against the top of the cell for upper ones (unless the state is 2), else on its floor.
Engine::Box SlabLikeBounds(SlabType slabType, float height, uint8_t additionalData);
// A panel against the side that the overlay direction names.
Engine::Box NonCubeBounds(float width, float height, Direction overlayDirection);
Engine::Box ButtonBounds(Direction overlayDirection);

}  // namespace BoundBoxDefaults

}  // namespace Vantor::Cubora
