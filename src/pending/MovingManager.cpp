#include "world/processes/MovingManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

MovingManager::MovingManager() {
    Pending("MovingManager::MovingManager");
}

}  // namespace Vantor::Cubora
