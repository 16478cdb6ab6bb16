#pragma once

#include <array>
#include <atomic>
#include <memory>

#include "engine/core/Event.h"
#include "entities/ai/actions/FleeActions.h"
#include "entities/ai/actions/RoamActions.h"

namespace Vantor::Cubora {

class Bird;
class Chunk;

// Flies in hops of three blocks, and turns slowly.
class RoamAloftCreatureAction : public RoamCreatureAction {
protected:
    static constexpr float Step = 3;

    void MoveUpdate() override;
    // Also when it is near, and the creature can't turn to it in time.
    bool IsPathEndReached() const;
    Vector3i NextHop(float turn) const;
    // To the first open cell from there upwards, never down; without one, to some place nearby.
    void FlyTo(std::optional<Vector3i> target);
};

// Flies wide circles a little above the ground, and walks while it is tired.
class RoamBirdCreatureAction : public RoamAloftCreatureAction {
public:
    TickResult Tick() override;

protected:
    void StartMove() override;
    void MoveTick() override;

private:
    Bird& TheBird() const;
    void FindEndPointAndFly(bool forward);

    float _flyRotationY = 0;  // degrees a hop
    StuckCheck _hopStuck{5};
};

// Flies off, and upwards if the bird has the strength.
class RunAwayBirdCreatureAction : public FleeCreatureAction {
public:
    static constexpr float SafetyDistance = 8;
    static constexpr int MaxStuckTicks = 100;

    RunAwayBirdCreatureAction() : FleeCreatureAction(MaxStuckTicks) {}
    void Play(Bird& bird, Engine::Vector3 direction);
    void Enter() override;
    TickResult Tick() override;
};

// Circles high above the land, about a centre that moves now and then.
class RoamEagleCreatureAction : public RoamAloftCreatureAction {
public:
    void Play(CreatureBrains& brain);
    void Enter() override;
    TickResult Tick() override;

protected:
    void Reset() override;
    void StartMove() override;
    void MoveTick() override;

private:
    // The centre's chunk and those around it; each may be missing.
    using Chunks = std::array<Chunk*, 9>;
    struct Watch;

    Chunks ChunksAround(Vector3i cell) const;
    void Randomize();
    void SetCenter();
    Chunk* Shift(const Chunks& chunks) const;
    bool DoesntChangeCenterToLong();
    Vector3i NextOnCircle() const;

    Vector3i _center;
    int _radius = 0, _height = 0;
    float _turn = 0;  // degrees a hop
    bool _dexter = false;
    int _lastCenterChange = 0, _timeToChange = 0;  // in hops
    std::shared_ptr<Watch> _watch;
};

// Swims from one place in the water to the next, with short rests.
class RoamFishCreatureAction : public RoamCreatureAction {
public:
    void Play(CreatureBrains& brain);
    TickResult Tick() override;

protected:
    void MoveTick() override;
    void MoveUpdate() override;
    int GenerateIdleWaitTicks() const override;
};

}  // namespace Vantor::Cubora
