#include "entities/MovementController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

VoxelPtr MovementController::HeadPtr() const {
    Pending("MovementController::HeadPtr");
    return {};
}

}  // namespace Vantor::Cubora
