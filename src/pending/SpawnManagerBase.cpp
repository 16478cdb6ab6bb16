/*
 * Supplies the spawn manager's base operations in a stopped state: Start, Stop and Executing
 * return false, and the night mob list is empty.
 */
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
// The entity pointer is neither deleted nor kept here, so ownership stays as it was before the
// call.
void SpawnManagerBase::DisposeEntity(Chunk*, Entity*, bool, bool) {
    Pending("SpawnManagerBase::DisposeEntity");
}
bool SpawnManagerBase::Start() {
    Pending("SpawnManagerBase::Start");
    return false;
}
bool SpawnManagerBase::Stop() {
    Pending("SpawnManagerBase::Stop");
    return false;
}
bool SpawnManagerBase::Executing() const {
    Pending("SpawnManagerBase::Executing");
    return false;
}

}  // namespace Vantor::Cubora
