#pragma once
#include "entities/Entity.h"
#include "shared/types/Team.h"

namespace Vantor::Cubora {

// Another player in a world that the game server hosts.
class Spectator : public Entity {
public:
    Spectator(IServiceLocator* container, EntityId id);

    Orbweave::Team Team = Orbweave::Team::None;
};

}  // namespace Vantor::Cubora
