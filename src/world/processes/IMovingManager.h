#pragma once

#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

// Blocks that fall or are pushed.
class IMovingManager {
public:
    virtual ~IMovingManager() = default;
    // Whether a moving block holds the cell.
    virtual bool Blocked(Orbweave::Vector3i position) const = 0;
};

}  // namespace Vantor::Cubora
