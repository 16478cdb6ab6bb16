#pragma once
#include "entities/Entity.h"

namespace Vantor::Cubora {

// Flies straight on and explodes where it hits.
class Fireball : public Entity {
public:
    explicit Fireball(IServiceLocator* container);
};

}  // namespace Vantor::Cubora
