#pragma once

#include <cstdint>

#include "entities/HazardStates.h"
#include "shared/types/DamageType.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class DamageableEntity;

// Turns an entity's hazards into hits at fixed intervals, and follows its falls. It never changes health itself.
class DamageController {
public:
    explicit DamageController(DamageableEntity& entity);

    void OnTick(int64_t tick);
    // The fall under way won't hurt.
    void ResetDamageFromFalling();
    void ResetParameters();

    // Flames from outside last for so many ticks.
    void SetFire(int duration);
    void OnInWaterStateChanged(InLiquidState state) { _isInWater = state != InLiquidState::None; }
    void OnFireStateChanged(FireState state);
    void OnInLavaStateChanged(InLiquidState state);
    void OnSuffocatingStateChanged(bool state);
    void OnNearCactusStateChanged(bool state) { ChangePricking(_isCactus, state); }
    void OnOnMagmaBlockStateChanged(bool state) { ChangePricking(_isMagma, state); }
    void OnCampfireBlockStateChanged(bool state);
    void OnSlimeBLockStateChanged(bool state) { _isSlime = state; }
    void InCobwebStateChanged(bool state) { _isInCobweb = state; }

private:
    void ChangePricking(bool& flag, bool state);
    void Burn(int64_t tick);
    void Choke(int64_t tick);
    void Prick(int64_t tick);
    void FollowFall();
    void FallEnded();
    void Hurt(DamageType type);
    int CalculateDamage(DamageType type) const;
    bool IsPlayer() const;
    int64_t Now() const;

    DamageableEntity& _entity;
    FireState _fireState = FireState::None;
    bool _isInWater = false, _isInLava = false, _isSuffocating = false, _isCactus = false, _isMagma = false,
         _isSlime = false, _isOnCampfire = false, _isInCobweb = false;
    // The ticks from which the intervals count; 0 while the hazard is absent.
    int64_t _startBurningTime = 0, _startLavaTime = 0, _startSuffocationTime = 0, _startPrickingTime = 0,
            _startCampfireTime = 0;
    int64_t _fireEffectTick = 0;  // when flames from outside end

    bool _isFalling = false;
    float _fallingDamage = 0;  // blocks fallen so far
    float _currentHeight = 0;
};

}  // namespace Vantor::Cubora
