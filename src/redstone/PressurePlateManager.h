#pragma once
#include "shared/types/ItemId.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class Entity;
class IServiceLocator;
class VoxelPtr;

// Pressure plates.
class PressurePlateManager {
public:
    explicit PressurePlateManager(IServiceLocator* container);
    // A released plate, unless there is one already.
    void RegisterPressurePlate(Vector3i worldPos, ItemId itemId);
    // After each step of an entity, and when it leaves the world.
    void UpdateEntityMovement(Entity& entity, const VoxelPtr& groundPtr, const VoxelPtr& feetPtr);
    void Unregister(Entity& entity);
};

}  // namespace Vantor::Cubora
