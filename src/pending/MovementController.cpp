/*
 * Head, feet and velocity queries note the call and return value-initialised results, so they say
 * nothing of where the entity is or how it moved.
 */
#include "entities/movement/MovementController.h"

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
Engine::Vector3 MovementController::PrevVelocity() const {
    Pending("MovementController::PrevVelocity");
    return {};
}

}  // namespace Vantor::Cubora
