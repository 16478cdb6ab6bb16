#pragma once

#include "entities/IVehicle.h"
#include "entities/catalogue/animals/Animal.h"

namespace Vantor::Cubora {

// An animal that carries one rider.
class Mount : public Animal, public IVehicle {
public:
    using Animal::Animal;

    bool IsSaddled() const { return HasFlag(Saddled); }
    // Null without one.
    LivingCreature* Rider() const { return _rider.Get(); }
    virtual void SetRider(LivingCreature& rider);
    virtual void ResetRider();

    // --- As a vehicle; by itself it minds no controls.
    bool IsCrashed() const override { return IsDead(); }
    void Move(Engine::Vector2 input) override {}
    void SetLook(float yaw) override { Animal::SetLook(yaw); }
    void Jump() override {}
    void JumpRelease() override {}
    // On land the key for jumping would lift it.
    void MoveVertical(float dir) override { Animal::MoveVertical(Body().InLiquid() ? dir : 0); }
    void EnableFly(bool enable) override {}
    void AddCreature(LivingCreature& passenger) override;
    void RemoveCreature(LivingCreature& passenger) override;
    bool HasPlayerDriver() const override { return PlayerOf(Rider()); }
    Cubora::Entity& Entity() override { return Body(); }

    void RaiseInWaterStateChanged(InLiquidState state) override;
    void RaiseSuffocatingStateChanged(bool state) override;
    void Moved(Vector3 pos, bool isNewVoxelPosition) override;
    void OnViewTransformUpdated() override;
    void DoDeathDrop(bool isBurning) override;
    void OnPutToPool() override;

protected:
    static constexpr int32_t Saddled = 1;
    // Of the rider's position above its seat.
    static constexpr float SeatLift = 0.2f;

    // The room that it needs above the ground.
    virtual float SadledAgentHeight() const { return 2.79f; }
    virtual float BareAgentHeight() const = 0;
    // Where the rider's position is. Only with a view.
    virtual Vector3 Seat() const = 0;
    // While it is steered: each tick, and each frame.
    virtual CreatureAction::TickResult RideTick() = 0;
    virtual void RideUpdate() = 0;
    void PlayRideAction();
    UIElement BoardOrLeave(const IPlayerController& player) const;
    void ToggleRider(IPlayerController& player);

private:
    void DropRider();

    Pooled<LivingCreature> _rider;
};

}  // namespace Vantor::Cubora
