#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include "entities/ai/actions/ChaseActions.h"
#include "entities/ai/actions/FleeActions.h"

namespace Vantor::Cubora {

// A chase along a route through the water; on dry land the fish dies.
class FishChaseAndAttackCreatureAction : public ChaseAndAttackCreatureAction {
public:
    TickResult Tick() override;

protected:
    void StartChase() override;
    void ChaseTick() override;
    void ChaseUpdate() override;
};

// Panic in the water; on dry land the fish dies.
class FishPanicCreatureAction : public PanicCreatureAction {
public:
    TickResult Tick() override;
    void Update() override;

protected:
    bool NeedsNewGoal() override;
};

}  // namespace Vantor::Cubora
