#pragma once

#include "entities/Entity.h"

namespace Vantor::Cubora {

class IEffectManager;

class DamageableEntity : public Entity {
public:
    using Entity::Entity;

    // Null for a kind that takes no effects.
    virtual IEffectManager* Effects() const;
    virtual bool IsDead() const;
};

}  // namespace Vantor::Cubora
