/*
 * Finds the wooden door in a cell, and the cell in which a creature should look for one.
 */
#include "entities/catalogue/WoodenDoors.h"

#include "common/Vector3Extension.h"
#include "entities/Entity.h"
#include "entities/movement/MovementController.h"
#include "frame/services/IServiceLocator.h"
#include "tileentities/ITileEntityManager.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

std::shared_ptr<Door> WoodenDoors::At(IServiceLocator& container, Vector3i cell) {
    if (container.World()->GetBlockData(cell).ItemId() != ItemId::Wooden_door) return nullptr;
    return container.TileEntityManager()->GetDoor(cell);
}

Vector3i WoodenDoors::CellAhead(const Entity& entity) {
    // Facing squarely, 0.51 rounds to 1; at 45 degrees each axis gets about 0.36, which rounds to
    // 0.
    constexpr float JustOverTheBorder = 0.51f;
    return entity.MovementController().FeetPtr().WorldPos() + RoundToV3i(entity.Forward() * JustOverTheBorder);
}

}  // namespace Vantor::Cubora
