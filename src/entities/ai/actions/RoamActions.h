#pragma once

#include "entities/ai/CreatureAction.h"

namespace Vantor::Cubora {

// Wanders and rests.
class RoamCreatureAction : public CreatureAction {
public:
    void Play(CreatureBrains& brain) { PlayOnCreature(brain); }
    TickResult Tick() override;

protected:
    void Reset() override;
};

// The same, on ways without hazards.
class RoamTameableCreatureAction : public RoamCreatureAction {};

}  // namespace Vantor::Cubora
