#pragma once

#include <cstdint>

#include "shared/types/EntityId.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class SpawnEgg {
public:
    // The creature in an egg; throws for an unknown decor.
    static EntityId GetEntityId(uint8_t decorId);
    // Whether players can have this egg; throws for an unknown decor.
    static bool IsDecorAllowed(uint8_t decorId);
};

}  // namespace Vantor::Cubora
