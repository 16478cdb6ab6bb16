#pragma once

#include <functional>

#include "entities/ai/CreatureAction.h"

namespace Vantor::Cubora {

// Stands still until something else is played.
class IdleCreatureAction : public CreatureAction {
public:
    // `playIdle`: with its animation.
    void Play(CreatureBrains& creature, bool playIdle);
    TickResult Tick() override { return TickResult::Yield; }
    void Update() override;

private:
    void Reset() override {}

    bool _playIdle = false;
};

// Leaves ticks and frames to whoever plays it.
class DelegateCreatureAction : public CreatureAction {
public:
    // `updateCallback` may be empty.
    void Play(CreatureBrains& creature, std::function<TickResult()> tickCallback, std::function<void()> updateCallback);
    TickResult Tick() override;
    void Update() override;

private:
    void Reset() override;

    std::function<TickResult()> _tickCallback;
    std::function<void()> _updateCallback;
};

// Keeps the brains from planning while their creature dies.
class DeathAction : public CreatureAction {
public:
    void Play(CreatureBrains& creature) { PlayOnCreature(creature); }
    TickResult Tick() override { return TickResult::Yield; }

private:
    void Reset() override {}
};

}  // namespace Vantor::Cubora
