#pragma once

#include "items/projectiles/BaseProjectile.h"

namespace Vantor::Cubora {

class ClientPlayerController;

class Snowball : public BaseProjectile {
public:
    using BaseProjectile::BaseProjectile;

protected:
    void OnFlyFinished(bool reachDestination, Entity* entity, Vector3i blockWorldPos) override;
};

// Now and then chicks hatch where it breaks.
class Egg : public BaseProjectile {
public:
    using BaseProjectile::BaseProjectile;

    // For a draw from 0 to 1.
    static constexpr int ChicksOf(float roll) { return roll <= 0.025f ? 4 : roll <= 0.125f ? 1 : 0; }

protected:
    void OnFlyFinished(bool reachDestination, Entity* entity, Vector3i blockWorldPos) override;

private:
    void SpawnChicken();
};

// Takes the local player to where it lands.
class EnderPearl : public BaseProjectile {
public:
    static constexpr float EFFECT_DAMAGE = 5;
    static constexpr float COOL_DOWN = 1;  // seconds between two throws

    EnderPearl(IServiceLocator& container, Vector3 pos, const Item& item, int16_t age = 0);

    // One step back from where it landed.
    Vector3i TargetPosition() const;

protected:
    ProcessPositionResultType ProcessPosition(const VoxelPtr& curVoxel, Vector3 finalPos) override;
    PositionKind GetPossitionToUse(Vector3 testPos) const override;
    bool CheckReachedDestination(const VoxelPtr&) const override { return true; }
    void OnFlyFinished(bool reachDestination, Entity* entity, Vector3i blockWorldPos) override;

private:
    bool IsPortal(Vector3 position) const;
    void ApplyItemEffect(const Entity* entity);

    Engine::Ref<ClientPlayerController> _thrower;
};

}  // namespace Vantor::Cubora
