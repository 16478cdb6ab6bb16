#pragma once

#include <functional>

#include "engine/maths/Maths.h"
#include "shared/util/NamedEnum.h"
#include "world/storage/VoxelPtr.h"

namespace Vantor::Cubora {

using namespace Orbweave;

NAMED_ENUM(Dir9, uint8_t, Zero = 0, Left = 1, ForwardLeft = 2, Forward = 3, ForwardRight = 4, Right = 5, BackRight = 6,
           Back = 7, BackLeft = 8)

// The cells that a small circle around a point touches, all of one height.
struct VoxelsQuad {
    VoxelPtr Main;
    // Across the edges that the circle reaches: along x, along z, and the corner between them.
    VoxelPtr Horizontal, Vertical, Diagonal;
    Dir9 QuadDir = Dir9::Zero;
    // From the low edges of the main cell to the point, in 1/1024 block.
    int16_t XMod = 0, ZMod = 0;

    void MoveUp();
};

// Walks over the grid of cells in steps of 1/1024 block. Any thread.
namespace VoxelCaster {

// Where no chunk is loaded, nothing is set. Of two edges that a wide circle reaches, the lower one counts.
VoxelsQuad CirclecastSmall(Engine::Vector3 origin, float radius, IServiceLocator& container);

// Calls back for the start's cell and each one that the way to the end enters, seen from above: all of them at the
// height of the start, also those without a value.
void RaycastXZ2(Engine::Vector3 start, Engine::Vector3 end, const std::function<void(const VoxelPtr&)>& callback,
                IServiceLocator& container);  // spare

}  // namespace VoxelCaster

}  // namespace Vantor::Cubora
