#pragma once

#include "entities/DamageController.h"
#include "entities/Entity.h"
#include "entities/HazardStates.h"
#include "shared/types/ItemId.h"

namespace Vantor::Orbweave {
struct NetHitData;
}

namespace Vantor::Cubora {

class IEffectManager;
class IVehicle;
struct PortalResult;

// An entity with health. Each tick it looks at the cells around it for what may hurt, and tells its damage controller.
// What happens without health is up to the kind.
class DamageableEntity : public Entity {
public:
    explicit DamageableEntity(IServiceLocator* container = nullptr, EntityId id = EntityId::NotSet);

    void OnTick(int64_t tick) override;
    void ResetParameters() override;
    void GetEntityData(EntityData& entityData) const override;
    using Entity::GetEntityData;
    void SetMeshRendererVisibility(bool value, EntityGo* view, bool first) override;

    Cubora::DamageController& DamageController() { return _damageController; }
    // Null for a kind that takes no effects, and once the world is left.
    virtual IEffectManager* Effects() const { return nullptr; }

    // --- Health; it may fall below 0.
    virtual float MaxHealth() const;
    virtual float CurHealth() const { return _curHealth; }
    virtual void SetCurHealth(float value);
    virtual bool IsDead() const { return CurHealth() <= 0; }
    // Its handlers are dropped at each death and each new life.
    Engine::Event<float, DamageableEntity&> HealthChanged;
    // A hit that is to be told over the network.
    Engine::Event<const NetHitData&> Hited;
    void RaiseHited(const NetHitData& hitData) { Hited.Raise(hitData); }
    // Only the flames: what hurts it, the host tells.
    void ShowTick() override;
    // A fishing line pulls it towards the angler.
    virtual void KnockByBobber(Engine::Vector3 pos) { Propel(pos - Position(), 1); }

    // --- Riding; null on foot.
    virtual IVehicle* Vehicle() const { return _vehicle; }
    virtual void SetVehicle(IVehicle* vehicle) { _vehicle = vehicle; }
    virtual bool HasPlayerDriver() const { return false; }

    // --- Hazards. A setter tells of a change only.
    FireState InFire() const { return _inFire; }
    void SetInFire(FireState state);
    InLiquidState LavaState() const { return _lavaState; }
    void SetLavaState(InLiquidState state);
    InLiquidState WaterState() const { return _inWater; }
    void SetWaterState(InLiquidState state);
    bool InLava() const { return _lavaState != InLiquidState::None; }
    bool InWater() const { return _inWater != InLiquidState::None; }
    bool IsSuffocating() const { return _isSuffocating; }
    void SetIsSuffocating(bool value);
    bool IsNearCactus() const { return _nearCactus; }
    void SetIsNearCactus(bool value);
    bool IsOnMagmaBlock() const { return _isOnMagmaBlock; }
    void SetIsOnMagmaBlock(bool value);
    bool IsOnSlimeBlock() const { return _isOnSlimeBlock; }
    void SetIsOnSlimeBlock(bool value);
    bool IsOnCampfireBlock() const { return _isOnCampfireBlock; }
    void SetIsOnCampfireBlock(bool value);
    bool IsInCobweb() const { return _isInCobweb; }
    void SetIsInCobweb(bool value);

    // Burns for so many ticks.
    void SetFire(int duration);
    // `removeEffect` also ends what SetFire began.
    void StopBurning(bool removeEffect);
    // The ticks that it burns on.
    int GetFireDuration() const;

    Engine::Event<const PortalResult&> NetherPortalEntered;

protected:
    // Each tick. Vehicles put the single checks together in their own way.
    virtual void CheckHazards();
    void CheckLavaAndWater();
    void CheckFire();
    void CheckAfterBurning();
    void CheckContacts();
    virtual void CheckAnimation() {}
    // The sound of a step, when one is due.
    virtual void ProgressStepCycle();

    virtual void RaiseInWaterStateChanged(InLiquidState state);
    virtual void RaiseFireStateChangedEvent(FireState state);
    virtual void RaiseInLavaStateChanged(InLiquidState state);
    virtual void RaiseNearCactusStateChangedEvent(bool state);
    virtual void RaiseSuffocatingStateChangedEvent(bool state);
    virtual void RaiseOnMagmaBlockStateChangedEvent(bool state);
    virtual void RaiseOnSlimeBLockStateChangedEvent(bool state);
    virtual void RaiseOnCampfireBlockStateChangedEvent(bool state);
    virtual void RaiseInCobwebStateChangedEvent(bool state);

private:
    template <class State>
    void Change(State& state, State value, void (DamageableEntity::*raise)(State));
    void TouchLava();
    void CheckSuffocation();
    bool IsScorchedBySun() const;
    void LeaveFire();
    void CheckMagma();
    void CheckPortal();
    void TravelThrough(const PortalResult& portal);
    bool HasFireResistance() const;
    bool EitherCellIs(ItemId id) const;
    int64_t Now() const;

    Cubora::DamageController _damageController;
    IVehicle* _vehicle = nullptr;
    float _curHealth = 0;

    FireState _inFire = FireState::None;
    InLiquidState _lavaState = InLiquidState::None, _inWater = InLiquidState::None;
    bool _isSuffocating = false, _nearCactus = false, _isOnMagmaBlock = false, _isOnSlimeBlock = false,
         _isOnCampfireBlock = false, _isInCobweb = false;
    int64_t _startBurningTick = 0;  // 0: no burning time runs
    int _burningTicks = 0;
    int _ticksWithoutAir = 0;
    float _stepSoundLastTime = 0;
};

}  // namespace Vantor::Cubora
