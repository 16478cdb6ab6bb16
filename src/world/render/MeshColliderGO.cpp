#include "world/render/MeshColliderGO.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(MeshColliderGO);

void MeshColliderGO::OnGetFromPool() {
    GetTransform().SetLocalPosition(Engine::Vector3::Zero);
    if (!MeshCollider->GetMesh()) MeshCollider->SetMesh(Engine::Make<Engine::Mesh>());
}

void MeshColliderGO::OnPutToPool() {
    constexpr Engine::Vector3 OutOfTheWay{0, -10000, 0};
    GetObject().SetRenderLayer(Engine::Layer::Default);
    MeshCollider->SetMesh(nullptr);
    GetTransform().SetLocalPosition(OutOfTheWay);
}

}  // namespace Vantor::Cubora
