#pragma once

#include "engine/maths/Maths.h"

namespace Vantor::Cubora {

class Entity;
class IServiceLocator;

// Hurts and pushes the creatures and players within twice the power, less behind blocks. The attacker may be missing.
void DealBlastDamage(IServiceLocator& container, Engine::Vector3 centre, float power, Entity* attacker);

}  // namespace Vantor::Cubora
