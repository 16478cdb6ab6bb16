#include "entities/SpawnEgg.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

EntityId SpawnEgg::GetEntityId(uint8_t) {
    Pending("SpawnEgg::GetEntityId");
    return EntityId::Pig;
}

EntityId SpawnEgg::GetRandomTrader() {
    Pending("SpawnEgg::GetRandomTrader");
    return EntityId::NotSet;
}

}  // namespace Vantor::Cubora
