#pragma once
#include "shared/types/EntityId.h"

namespace Vantor::Cubora {

// Fixed knowledge about the kinds of entities. Any thread.
struct SpawnManagerExtentions {
    // Whether this edition pools and spawns the kind at all.
    static bool IsAllowedEntityId(Orbweave::EntityId id);
};

}  // namespace Vantor::Cubora
