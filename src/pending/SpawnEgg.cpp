#include "entities/SpawnEgg.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

EntityId SpawnEgg::GetEntityId(uint8_t) {
    Pending("SpawnEgg::GetEntityId");
    return EntityId::Pig;
}

}  // namespace Vantor::Cubora
