/*
 * Gives a collider from the pool a mesh of its own at ZeroPos, and on return drops it, restores
 * the default layer and moves the object to CachedPos.
 */
#include "world/render/MeshColliderGO.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(MeshColliderGO);

void MeshColliderGO::OnGetFromPool() {
    GetTransform().SetLocalPosition(ZeroPos);
    if (!MeshCollider->GetMesh()) MeshCollider->SetMesh(Engine::Make<Engine::Mesh>());
}

void MeshColliderGO::Dispose() {
    GetObject().SetRenderLayer(Engine::Layer::Default);
    MeshCollider->SetMesh(nullptr);
    GetTransform().SetLocalPosition(CachedPos);
}

}  // namespace Vantor::Cubora
