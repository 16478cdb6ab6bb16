/*
 * Both functions pass their own names to Pending; GetSpawnPosition leaves the caller's vector
 * unchanged.
 */
#include "world/generation/WorldHelper.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void WorldHelper::PrepareLoadWorld() {
    Pending("WorldHelper::PrepareLoadWorld");
}
void WorldHelper::GetSpawnPosition(Vector3i&) {
    Pending("WorldHelper::GetSpawnPosition");
}

}  // namespace Vantor::Cubora
