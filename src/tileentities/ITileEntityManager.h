#pragma once

#include <memory>

#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Door;

// Where the managers of each kind of tile entity are found.
class ITileEntityManager {
public:
    virtual ~ITileEntityManager() = default;

    // Null when there is none at the position.
    virtual std::shared_ptr<Door> GetDoor(Vector3i worldPos) = 0;
};

}  // namespace Vantor::Cubora
