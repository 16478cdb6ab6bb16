#pragma once

#include <vector>

#include "items/projectiles/BaseProjectile.h"

namespace Vantor::Cubora {

// Bursts where it lands, over whom it hit and the 27 cells around.
class SplashPotion : public BaseProjectile {
public:
    using BaseProjectile::BaseProjectile;

protected:
    void OnFlyFinished(bool reachDestination, Entity* entity, Vector3i blockWorldPos) override;

private:
    void Burst(Vector3i pos, Entity* struck);
    std::vector<LivingCreature*> GetEntities(Vector3i pos, Entity* struck) const;
    void ApplyExperiencePotion(Vector3i pos);
    void PutOutFires(Vector3i pos);
    // On the ground below the cell, and in the open cells just above that.
    void PutOutColumn(VoxelPtr cell);
    void PutOut(const VoxelPtr& cell);
};

}  // namespace Vantor::Cubora
