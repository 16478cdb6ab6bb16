#pragma once

#include "entities/vehicles/VehicleBase.h"

namespace Engine {
class Transform;
}

namespace Vantor::Cubora {

class PlayerMob;

// Floats, and seats two: a driver, which a player always is, and a passenger in the bow. In water it takes creatures
// aboard by itself; on land they get off.
class Boat : public VehicleBase {
public:
    explicit Boat(IServiceLocator* container);

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, InitOptions options) override;
    void InitView() override;
    void GetEntityData(EntityData& entityData) const override;
    using VehicleBase::GetEntityData;
    Engine::Box BoundBox() const override;

    void OnUpdate() override;
    void Moved(Engine::Vector3 pos, bool isNewVoxelPosition) override;
    void OnViewTransformUpdated() override;

    void Move(Engine::Vector2 input) override;
    // It was rowed forward or back in the last frame.
    bool IsDriverMoving() const { return _isDriverMoving; }
    void AddCreature(LivingCreature& creature) override;
    void RemoveCreature(LivingCreature& creature) override;

    // Always false.
    bool ProduceImpact(float damage, Engine::Vector3 dir, Item* item, DamageType damageType,
                       Cubora::Entity* who) override;

protected:
    UIElement GetUsableActionCore(Item* item, IPlayerController& player) override;
    // Who gets off steps ashore, or into the water where there is no shore.
    void DoUsableActionCore(Item* item, IPlayerController& player) override;

private:
    // Null unless a player drives.
    PlayerMob* Rower() const;
    // Where one can stand or swim clear of the hull.
    std::optional<Vector3i> LandingFrom(Vector3i seat) const;
    void BreakLilyPads();
    void ExchangeCreatures();
    void TurnPaddles();

    Engine::Ref<Engine::Transform> _leftPaddle, _rightPaddle;
    float _seatYaw = 0;          // of the model, when the riders were last placed
    int64_t _harmlessUntil = 0;  // a tick
    bool _isDriverMoving = false, _isTurning = false;
};

}  // namespace Vantor::Cubora
