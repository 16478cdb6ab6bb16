#pragma once

#include "engine/maths/Maths.h"
#include "world/storage/VoxelPtr.h"

namespace Vantor::Cubora {

// Moves an entity through the blocks.
class MovementController {
public:
    virtual ~MovementController() = default;

    // The cell that the head is in.
    virtual VoxelPtr HeadPtr() const;
    virtual VoxelPtr FeetPtr() const;
    // Of the last step, in blocks a second.
    virtual Engine::Vector3 PrevVelocity() const;
};

}  // namespace Vantor::Cubora
