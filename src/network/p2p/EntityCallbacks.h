#pragma once

#include "engine/maths/Maths.h"

namespace Vantor::Cubora {

class LivingCreature;

// Tells the other players of a hosted world what entities do.
class EntityCallbacks {
public:
    void SendMoveCreature(const LivingCreature& creature, Engine::Vector3 finalPosition, bool needRun);
};

}  // namespace Vantor::Cubora
