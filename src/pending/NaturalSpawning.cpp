/*
 * Spawn requests and biome events only note the call. AddEntityToChunk and CheckGlobalCap return
 * false whatever chunk or numbers come in, so no entity is added and no cap is worked out.
 */
#include "entities/ai/SpawnManagerBase.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void SpawnManagerBase::SpawnMessageHandler(Chunk*, MobType, bool) {
    Pending("SpawnManagerBase::SpawnMessageHandler");
}
bool SpawnManagerBase::AddEntityToChunk(Chunk*, Vector3i, MobType, RepeatableSpawnData, bool) {
    Pending("SpawnManagerBase::AddEntityToChunk");
    return {};
}
bool SpawnManagerBase::CheckGlobalCap(int, Chunk*, EntityId, int, bool) {
    Pending("SpawnManagerBase::CheckGlobalCap");
    return {};
}
void SpawnManagerBase::OnBiomeInited(Chunk*) {
    Pending("SpawnManagerBase::OnBiomeInited");
}

}  // namespace Vantor::Cubora
