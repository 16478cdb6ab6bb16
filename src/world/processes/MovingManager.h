#pragma once
#include "world/processes/IMovingManager.h"

namespace Vantor::Cubora {

// The game's own.
class MovingManager : public IMovingManager {
public:
    MovingManager();
    bool Blocked(Orbweave::Vector3i position) const override;
};

}  // namespace Vantor::Cubora
