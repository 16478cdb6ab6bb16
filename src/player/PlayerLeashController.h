#pragma once

namespace Vantor::Cubora {

class LivingCreature;

// The creatures that a player leads.
class PlayerLeashController {
public:
    virtual ~PlayerLeashController() = default;

    virtual void LeadKnotRemove(LivingCreature& creature) = 0;
};

}  // namespace Vantor::Cubora
