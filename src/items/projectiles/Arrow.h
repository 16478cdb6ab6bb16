#pragma once

#include "items/projectiles/BaseProjectile.h"

namespace Vantor::Cubora {

// What flies point first and sticks in the block that it meets.
class PointedProjectile : public BaseProjectile {
public:
    using BaseProjectile::BaseProjectile;

protected:
    Vector3 MeshRotation() const override { return {0, 0, 270}; }
    Vector3 MeshScale() const override { return Vector3::One; }
    bool CheckIfNeedToBeDisposedWhenFinished(const VoxelPtr& pos) const override;

    // In the block that stopped it, drawn back by so much; flat on the ground when it reached none.
    void ComeToRest(bool reachDestination, float drawnBack);
    // From here on it is an item of the world; minigames get a loose one in its place.
    void StayInWorld();
};

class Arrow : public PointedProjectile {
public:
    using PointedProjectile::PointedProjectile;

    // It has been through lava.
    bool IsFlaming() const { return _isFlaming; }
    void SetIsFlaming(bool value);

protected:
    ProcessPositionResultType ProcessPosition(const VoxelPtr& curVoxel, Vector3 finalPos) override;
    PositionKind GetPossitionToUse(Vector3) const override { return PositionKind::Constrained; }
    void OnFlyFinished(bool reachDestination, Entity* entity, Vector3i blockWorldPos) override;

private:
    bool _isFlaming = false;
};

class Trident : public PointedProjectile {
public:
    static constexpr float LightningInterval = 0.2f;  // seconds

    using PointedProjectile::PointedProjectile;

    // Whether the weather serves the enchantments of tridents.
    static bool IsRainy(IServiceLocator& container);

protected:
    ProcessPositionResultType ProcessPosition(const VoxelPtr& curVoxel, Vector3 finalPos) override;
    void OnFlyFinished(bool reachDestination, Entity* entity, Vector3i blockWorldPos) override;

private:
    float _lastLightningTime = 0;
};

}  // namespace Vantor::Cubora
