#pragma once

#include "entities/ai/CreatureAction.h"
#include "entities/ai/HazardKind.h"

namespace Vantor::Cubora {

// Runs about after a hit, at first in the direction of the blow.
class PanicCreatureAction : public CreatureAction {
public:
    void Play(CreatureBrains& brain, Engine::Vector3 direction) {
        SetFirstGoal(brain, direction);
        PlayOnCreature(brain);
    }
    TickResult Tick() override;

protected:
    void Reset() override;

private:
    void SetFirstGoal(CreatureBrains& brain, Engine::Vector3 direction);
};

// Leaves what hurts it.
class GoFromHazardCreatureAction : public CreatureAction {
public:
    void Play(CreatureBrains& brain, Cubora::HazardKind kind) {
        _hazardKind = kind;
        PlayOnCreature(brain);
    }
    Cubora::HazardKind HazardKind() const { return _hazardKind; }
    TickResult Tick() override;

protected:
    void Reset() override;

private:
    Cubora::HazardKind _hazardKind = Cubora::HazardKind::Cactus;
};

}  // namespace Vantor::Cubora
