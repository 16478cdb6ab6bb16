/*
 * Tracks no moving blocks: construction only notes itself, and Blocked answers false for every
 * position.
 */
#include "world/processes/MovingManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

MovingManager::MovingManager() {
    Pending("MovingManager::MovingManager");
}
bool MovingManager::Blocked(Orbweave::Vector3i) const {
    Pending("MovingManager::Blocked");
    return {};
}

}  // namespace Vantor::Cubora
