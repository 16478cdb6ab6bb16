#pragma once

#include "entities/Entity.h"

namespace Vantor::Cubora {

class IEffectManager;

class DamageableEntity : public Entity {
public:
    // Null for a kind that takes no effects.
    virtual IEffectManager* Effects() const = 0;
    virtual bool IsDead() const = 0;
};

}  // namespace Vantor::Cubora
