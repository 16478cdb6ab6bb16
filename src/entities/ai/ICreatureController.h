#pragma once

namespace Vantor::Cubora {

class LivingCreature;

// What a creature asks of its brains.
class ICreatureController {
public:
    virtual ~ICreatureController() = default;
    virtual LivingCreature* Creature() const = 0;
    virtual void SetCreature(LivingCreature* creature) = 0;
};

}  // namespace Vantor::Cubora
