#include "entities/ai/SpawnManagerBase.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void SpawnManagerBase::ObligateSpawn(Chunk*, const EntityData&, bool, bool) {
    Pending("SpawnManagerBase::ObligateSpawn");
}
std::vector<EntityId> SpawnManagerBase::GetAgressiveNightMobs() {
    Pending("SpawnManagerBase::GetAgressiveNightMobs");
    return {};
}

}  // namespace Vantor::Cubora
