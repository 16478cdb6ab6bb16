#include "entities/MovementController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

VoxelPtr MovementController::HeadPtr() const {
    Pending("MovementController::HeadPtr");
    return {};
}
VoxelPtr MovementController::FeetPtr() const {
    Pending("MovementController::FeetPtr");
    return {};
}

}  // namespace Vantor::Cubora
