#pragma once

#include "world/storage/VoxelPtr.h"

namespace Vantor::Cubora {

// Moves an entity through the blocks.
class MovementController {
public:
    virtual ~MovementController() = default;

    // The cell that the head is in.
    virtual VoxelPtr HeadPtr() const;
    virtual VoxelPtr FeetPtr() const;
};

}  // namespace Vantor::Cubora
