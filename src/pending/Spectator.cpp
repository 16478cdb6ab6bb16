/*
 * Constructs a Spectator with the entity id its caller picks, passed on to Entity.
 */
#include "network/minigames/Spectator.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

Spectator::Spectator(IServiceLocator* container, EntityId id) : Entity(container, id) {
    Pending("Spectator::Spectator");
}

}  // namespace Vantor::Cubora
