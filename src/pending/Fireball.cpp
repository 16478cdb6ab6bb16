/*
 * Fixes the entity id to Fireball. The base constructor runs first, so Pending receives
 * "Entity::Entity" before "Fireball::Fireball".
 */
#include "entities/catalogue/Fireball.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

Fireball::Fireball(IServiceLocator* container) : Entity(container, EntityId::Fireball) {
    Pending("Fireball::Fireball");
}

}  // namespace Vantor::Cubora
