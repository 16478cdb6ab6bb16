#pragma once
#include "entities/ai/ICreatureController.h"

namespace Vantor::Cubora {

class IServiceLocator;

// Decides what a creature does.
class CreatureBrains : public ICreatureController {
public:
    explicit CreatureBrains(IServiceLocator* container);

    LivingCreature* Creature() const override { return _creature; }
    void SetCreature(LivingCreature* creature) override { _creature = creature; }

    // What all of them share.
    static void Clear();

private:
    LivingCreature* _creature = nullptr;
};

}  // namespace Vantor::Cubora
