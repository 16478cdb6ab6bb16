#pragma once

#include "shared/types/EntityId.h"
#include "tileentities/BaseTileEntity.h"

namespace Vantor::Cubora {

class IServiceLocator;

class MobSpawner : public BaseTileEntity {
public:
    MobSpawner(IServiceLocator& container, Vector3i position, EntityId entityToSpawn);
    MobSpawner() = default;

    // Spawns this kind of creature from now on.
    virtual void ReplaceMob(EntityId id, bool sendToNetwork);
};

}  // namespace Vantor::Cubora
