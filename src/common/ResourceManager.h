#pragma once
#include "engine/core/Object.h"
#include "shared/types/ItemId.h"

namespace Engine {
class Sprite;
}

namespace Vantor::Cubora {
using namespace Orbweave;

// Loads the resources of blocks and creatures.
class ResourceManager {
public:
    ResourceManager();
    // Null, with a line in the log, without one.
    Engine::Ref<Engine::Sprite> GetItemIcon(ItemId itemId, int decorId);
};

}  // namespace Vantor::Cubora
