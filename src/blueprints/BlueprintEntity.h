#pragma once

#include <vector>

#include "entities/Entity.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// Guides the player through building a blueprint by hand.
class BlueprintEntity : public Entity {
public:
    explicit BlueprintEntity(IServiceLocator* container);

    // All that are in the world.
    static const std::vector<BlueprintEntity*>& ActiveEntities();
    static void ClearActiveEntities();

    // The cell that is to be built next.
    Vector3i WorldSelectionPos() const;
};

}  // namespace Vantor::Cubora
