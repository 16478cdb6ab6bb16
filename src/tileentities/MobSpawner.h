#pragma once

#include "shared/types/EntityId.h"
#include "tileentities/ITileEntity.h"

namespace Vantor::Cubora {

class IServiceLocator;

class MobSpawner : public ITileEntity {
public:
    MobSpawner(IServiceLocator& container, Vector3i position, EntityId entityToSpawn);
    MobSpawner() = default;

    std::string TileName() const override;
    Vector3i WorldPos() const override;
    bool Lock(IPlayerController* playerController) override;
    // Spawns this kind of creature from now on.
    virtual void ReplaceMob(EntityId id, bool sendToNetwork);
};

}  // namespace Vantor::Cubora
