#pragma once

#include <vector>

#include "common/pools/Pooled.h"

namespace Vantor::Cubora {

class LivingCreature;

// The creatures that a player leads. They tell it when a lead is tied to them or taken off.
class PlayerLeashController {
public:
    void LeadKnotUpdated(LivingCreature& creature);
    void LeadKnotRemove(LivingCreature& creature);
    // Those whose lead a player still holds.
    std::vector<LivingCreature*> LeashedCreatures();
    // Their leads fall to the ground.
    void UnleashAll();

private:
    std::vector<Pooled<LivingCreature>> _leashedCreatures;
};

}  // namespace Vantor::Cubora
