#pragma once

#include <string>

#include "common/pools/Pooled.h"
#include "entities/DamageableEntity.h"
#include "entities/IVehicle.h"
#include "shared/types/GameType.h"

namespace Vantor::Cubora {

class ClientPlayerController;

// What boats and carts share: seats, hazards, and breaking into their items.
class VehicleBase : public DamageableEntity, public IVehicle {
public:
    void Init(Cubora::Chunk* chunk, const EntityData& entityData, InitOptions options) override;
    void OnPutToPool() override;
    void OnEjectedGame() override;
    void Moved(Engine::Vector3 pos, bool isNewVoxelPosition) override;

    // Each is null for nobody; carts have only the first.
    LivingCreature* Driver() const { return _driver.Get(); }
    LivingCreature* Passenger() const { return _passenger.Get(); }

    Cubora::Entity& Entity() override { return *this; }
    bool IsCrashed() const override { return IsDead() || IsDisposed(); }
    bool HasPlayerDriver() const override;
    // The jump control drives it forward.
    void Jump() override { _forwardPressed = true; }
    void JumpRelease() override { _forwardPressed = false; }
    void SetLook(float yaw) override { DamageableEntity::SetLook(yaw); }
    void MoveVertical(float dir) override { DamageableEntity::MoveVertical(dir); }
    void EnableFly(bool) override {}

    // In creative worlds one blow breaks it.
    float MaxHealth() const override;
    void KnockByBobber(Engine::Vector3 pos) override;

protected:
    using Seat = Pooled<LivingCreature>;

    VehicleBase(IServiceLocator* container, EntityId id, float survivalHealth)
        : DamageableEntity(container, id), _survivalHealth(survivalHealth) {}

    void CheckHazards() override;
    void DoUsableActionCore(Item* item, IPlayerController& player) override;

    // --- Riders
    bool Carries(const LivingCreature& creature) const { return _driver == &creature || _passenger == &creature; }
    // Not for a second after somebody got off.
    bool TakesRiders() const;
    void StartBoardingPause();
    void Board(Seat& seat, LivingCreature& creature);
    void Alight(Seat& seat);
    // Offers a seat to the entity if it is a walking creature within so many blocks.
    void PickUp(Cubora::Entity& entity, float reach);
    static void PlaceRider(LivingCreature& rider, Engine::Vector3 position);
    // How a record names the rider; empty unless it is a player.
    static std::string StoredId(const Seat& seat);
    // The players of such a list, divided by semicolons.
    void SeatStoredPlayers(const std::string& ids);

    // --- Harm
    // True when that broke it.
    bool TakeDamage(float damage, const Cubora::Entity* who);
    void Break();
    virtual void OnDead();
    virtual void DoDeathDrop(bool isBurning);

    bool IsGameType(GameType type) const;
    bool MayBeUsed() const;
    int64_t Tick() const;

    Seat _driver, _passenger;
    bool _forwardPressed = false;
    DamageType _lastHitType = DamageType::None;

private:
    ClientPlayerController* LocalPlayer() const;
    void OnRiderChanged(const LivingCreature& rider);
    void RemoveRiders();

    const float _survivalHealth;
    int64_t _addPassengerCooldown = 0;  // the tick from which it takes riders again
};

}  // namespace Vantor::Cubora
