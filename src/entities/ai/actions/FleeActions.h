#pragma once

#include "entities/ai/CreatureAction.h"
#include "entities/ai/HazardKind.h"
#include "entities/ai/actions/StuckCheck.h"

namespace Vantor::Cubora {

// Runs straight to its destination.
class FleeCreatureAction : public CreatureAction {
public:
    void Update() override;

protected:
    explicit FleeCreatureAction(int maxStuckTicks) : _stuck(maxStuckTicks) {}
    void Reset() override { _stuck.Reset(); }
    bool IsStuck();

    StuckCheck _stuck;
};

// Runs about for three seconds after a hit, at first in the direction of the blow.
class PanicCreatureAction : public FleeCreatureAction {
public:
    static constexpr int PanicTime = 60, MaxStuckTicks = 20;

    PanicCreatureAction() : FleeCreatureAction(MaxStuckTicks) {}
    void Play(CreatureBrains& brain, Engine::Vector3 direction);
    void Enter() override;
    TickResult Tick() override;

protected:
    virtual bool NeedsNewGoal();

private:
    int _ticksToEndPanic = 0;
};

// Runs to the surface so many blocks away.
class RunAwayCreatureAction : public FleeCreatureAction {
public:
    static constexpr int MaxStuckTicks = 30;

    RunAwayCreatureAction() : FleeCreatureAction(MaxStuckTicks) {}
    void Play(CreatureBrains& brain, Engine::Vector3 direction, float safetyDistance);
    void Enter() override;
    TickResult Tick() override;
};

// Leaves what hurts it.
class GoFromHazardCreatureAction : public FleeCreatureAction {
public:
    static constexpr int MaxStuckTicks = 40;

    GoFromHazardCreatureAction() : FleeCreatureAction(MaxStuckTicks) {}
    void Play(CreatureBrains& brain, Cubora::HazardKind kind);
    Cubora::HazardKind HazardKind() const { return _hazardKind; }
    void Enter() override;
    TickResult Tick() override;
    std::string ToString() const override;

private:
    Vector3i FindSuitableHazardExitPoint() const;
    bool IsSuitable(Vector3i cell) const;

    Cubora::HazardKind _hazardKind = Cubora::HazardKind::Cactus;
};

}  // namespace Vantor::Cubora
