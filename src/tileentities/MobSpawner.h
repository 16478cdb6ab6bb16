#pragma once

#include "shared/types/EntityId.h"
#include "tileentities/ITileEntity.h"

namespace Vantor::Cubora {

class MobSpawner : public ITileEntity {
public:
    // Spawns this kind of creature from now on.
    virtual void ReplaceMob(EntityId id, bool sendToNetwork) = 0;
};

}  // namespace Vantor::Cubora
