/*
 * Constructs a Rocket by passing the locator and EntityId::Rocket to Entity.
 */
#include "entities/catalogue/Rocket.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

Rocket::Rocket(IServiceLocator* container) : Entity(container, EntityId::Rocket) {
    Pending("Rocket::Rocket");
}

}  // namespace Vantor::Cubora
