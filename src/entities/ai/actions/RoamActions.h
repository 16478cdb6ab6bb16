#pragma once

#include <optional>

#include "entities/ai/CreatureAction.h"
#include "entities/ai/actions/StuckCheck.h"

namespace Vantor::Cubora {

// Walks straight to a place nearby, and on to the next; after every third it rests.
class RoamCreatureAction : public CreatureAction {
public:
    enum class State { Idle = 0, Move = 1 };

    void Play(CreatureBrains& brain) { PlayOnCreature(brain); }
    TickResult Tick() override;
    void Update() override;
    // With a count of three moves or more the rest is a long one.
    void StartIdle(std::optional<int> moveCountOverride = {});
    bool IsTargetReached() const { return IsPathTargetReached(); }
    std::string ToString() const override;

protected:
    void Reset() override;
    virtual void IdleTick();
    virtual void StartMove();
    virtual void MoveTick();
    virtual void IdleUpdate();
    virtual void MoveUpdate();
    virtual int GenerateIdleWaitTicks() const;
    bool UpdateStuckState();

    State _state = State::Idle;
    int _movesCount = 0;

private:
    int WaitTime();

    int _ticksToWait = 0;
    StuckCheck _stuck{20};
};

// The same, where the skeleton's brains confirm each step.
class RoamSkeletonCreatureAction : public RoamCreatureAction {
protected:
    void StartMove() override;
    void MoveUpdate() override;
};

// The same, on ways without hazards.
class RoamTameableCreatureAction : public RoamCreatureAction {
protected:
    void StartMove() override;
    void MoveUpdate() override;
};

// Wanders about an owner or by itself, and runs to where the brains' ForceMoveTo sends it. Ends there, and when the
// owner dies.
class RoamCreatureActionExt : public CreatureAction {
public:
    enum class State { Idle = 0, Move = 1 };

    // The owner may be missing.
    void Play(CreatureBrains& brain, LivingCreature* owner);
    void Enter() override { StartIdle(); }
    TickResult Tick() override;
    void Update() override;

protected:
    void Reset() override { _samePositionCount = 0; }

private:
    void StartIdle();
    void FindPath(bool check);
    bool IsStuck();

    Pooled<LivingCreature> _owner;
    bool _hasOwner = false;
    State _state = State::Idle;
    int _ticksToWait = 0;
    bool _forceMoveTo = false;
    Vector3i _forcePos;
    int _samePositionCount = 0;
    Vector3i _windowStart;
};

}  // namespace Vantor::Cubora
