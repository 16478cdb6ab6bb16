#pragma once

#include "common/pools/Pooled.h"
#include "entities/LivingCreature.h"
#include "entities/ai/CreatureAction.h"
#include "entities/ai/actions/StuckCheck.h"

namespace Vantor::Cubora {

class INetworkPlayer;

// Runs after its target, and has the brains strike whenever they can. Ends when the target dies, gets away or leaves
// the creature's element.
class ChaseAndAttackCreatureAction : public CreatureAction, public Engine::Subscriber {
public:
    enum class State { Chase = 0, Attack = 1 };

    // Also while it is played, for another target.
    void Play(CreatureBrains& brain, LivingCreature& target, int maxChaseDistance);
    // Null once it is gone.
    LivingCreature* Target() const { return _target.Get(); }
    State CreatureState() const { return _state; }
    // Between the two bodies, seen from above; who comes too close can neither be seen nor struck.
    static constexpr float ElbowRoom = 0.5f;
    static float GapBetween(const LivingCreature& fighter, const LivingCreature& target);

    void Enter() override;
    TickResult Tick() override;
    void Update() override;
    std::string ToString() const override;

protected:
    void Reset() override;
    virtual bool InChaseRange() const;
    virtual void StartChase();
    virtual void ChaseTick();
    virtual void AttackTick();
    virtual void ChaseUpdate();
    void StartAttack();
    // And not behind blocks.
    bool IsInAttackRange() const;
    // It has left the column that the creature heads for.
    bool TargetShifted() const;

    Pooled<LivingCreature> _target;
    State _state = State::Chase;
    StuckCheck _stuck{20};

private:
    void OnPlayerRemoved(INetworkPlayer* player);

    int _maxChaseDistance = 0;
};

// A spider's revenge, from which no distance saves.
class SpiderOnHitCreatureAction : public ChaseAndAttackCreatureAction {
protected:
    bool InChaseRange() const override { return true; }
};

}  // namespace Vantor::Cubora
