#include "common/pools/IPoolManager.h"

#include "pending/Pending.h"
#include "world/render/ChunkletGO.h"
#include "world/render/MeshColliderGO.h"

namespace Vantor::Cubora {

Chunk* IPoolManager::GetChunk() {
    Pending("IPoolManager::GetChunk");
    return nullptr;
}
void IPoolManager::Put(Chunk*) { Pending("IPoolManager::Put"); }
MeshData* IPoolManager::GetMeshData(int) {
    Pending("IPoolManager::GetMeshData");
    return nullptr;
}
void IPoolManager::Put(MeshData*) { Pending("IPoolManager::Put"); }
ArrayList<int>* IPoolManager::GetIntArrayList(int) {
    Pending("IPoolManager::GetIntArrayList");
    return nullptr;
}
void IPoolManager::Put(ArrayList<int>*) { Pending("IPoolManager::Put"); }
ArrayList<Engine::Vector3>* IPoolManager::GetVector3ArrayList(int) {
    Pending("IPoolManager::GetVector3ArrayList");
    return nullptr;
}
void IPoolManager::Put(ArrayList<Engine::Vector3>*) { Pending("IPoolManager::Put"); }
Engine::Ref<ChunkletGO> IPoolManager::GetChunkletGo() {
    Pending("IPoolManager::GetChunkletGo");
    return {};
}
void IPoolManager::Put(ChunkletGO*) { Pending("IPoolManager::Put"); }
Engine::Ref<MeshColliderGO> IPoolManager::GetMeshCollider() {
    Pending("IPoolManager::GetMeshCollider");
    return {};
}
void IPoolManager::Put(MeshColliderGO*) { Pending("IPoolManager::Put"); }

}  // namespace Vantor::Cubora
