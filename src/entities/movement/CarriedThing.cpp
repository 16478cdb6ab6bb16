/*
 * Stores a moved entity's position with its height clamped, so 130 becomes 125 and 0.4 becomes 1,
 * and passes on which cells it touches.
 */
#include "entities/movement/CarriedThing.h"

#include "entities/Entity.h"
#include "entities/movement/MovementController.h"
#include "frame/services/IServiceLocator.h"
#include "redstone/PressurePlateManager.h"

namespace Vantor::Cubora {

void CarriedThing::TakePosition(Entity& entity, Engine::Vector3 position) {
    constexpr float Lowest = 1, Highest = 125;
    entity.SetPosition({position.x, Engine::Clamp(position.y, Lowest, Highest), position.z});
}

void CarriedThing::ReportCells(Entity& entity, bool isNewVoxelPosition) {
    if (entity.IsDisposed()) return;
    const MovementController& movement = entity.MovementController();
    // Plates are told at every call, even within the same cell; the entity's own hook follows only
    // for a new one.
    entity.Container->PressurePlateManager()->UpdateEntityMovement(entity, movement.GroundPtr(), movement.FeetPtr());
    if (isNewVoxelPosition) entity.OnVoxelPositionChanged(movement.FeetPtr().WorldPos());
}

}  // namespace Vantor::Cubora
