/*
 * Describes an entity that is not dead and has no effect manager, so the pointer from Effects must
 * be checked.
 */
#include "entities/DamageableEntity.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

IEffectManager* DamageableEntity::Effects() const {
    Pending("DamageableEntity::Effects");
    return nullptr;
}
bool DamageableEntity::IsDead() const {
    Pending("DamageableEntity::IsDead");
    return false;
}

}  // namespace Vantor::Cubora
