#include "common/pools/IPoolManager.h"

#include "pending/Pending.h"
#include "world/render/ChunkletGO.h"

namespace Vantor::Cubora {

Chunk* IPoolManager::GetChunk() {
    Pending("IPoolManager::GetChunk");
    return nullptr;
}
Engine::Ref<ChunkletGO> IPoolManager::GetChunkletGo() {
    Pending("IPoolManager::GetChunkletGo");
    return {};
}
void IPoolManager::Put(Chunk*) { Pending("IPoolManager::Put"); }

}  // namespace Vantor::Cubora
