#pragma once
#include "entities/Entity.h"

namespace Vantor::Cubora {

// Another player in a world that the game server hosts.
class Spectator : public Entity {
public:
    Spectator(IServiceLocator* container, EntityId id);
};

}  // namespace Vantor::Cubora
