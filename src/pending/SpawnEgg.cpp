/*
 * Translates between egg decor bytes and entity ids with fixed answers; EggSpawn calls Pending and
 * spawns nothing itself.
 */
#include "entities/SpawnEgg.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

// Pig is the answer for any byte: 0 and 200 both give it.
EntityId SpawnEgg::GetEntityId(uint8_t) {
    Pending("SpawnEgg::GetEntityId");
    return EntityId::Pig;
}

EntityId SpawnEgg::GetRandomTrader() {
    Pending("SpawnEgg::GetRandomTrader");
    return EntityId::NotSet;
}
void SpawnEgg::EggSpawn(uint8_t, Vector3i, Direction, Vector3i, const std::function<void()>&, IServiceLocator&) {
    Pending("SpawnEgg::EggSpawn");
}

// Gives 255, the largest uint8_t, for every entity.
uint8_t SpawnEgg::GetDecorId(EntityId) {
    Pending("SpawnEgg::GetDecorId");
    return 255;
}

}  // namespace Vantor::Cubora
