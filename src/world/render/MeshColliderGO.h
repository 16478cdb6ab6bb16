#pragma once
#include "common/pools/IPoolable.h"
#include "engine/core/Component.h"
#include "engine/graphics/Collider.h"

namespace Vantor::Cubora {

// A pooled collider with a generated mesh; rain and snow end on it.
class MeshColliderGO : public Engine::Component, public Pool::IPoolable {
public:
    Engine::Ref<Engine::MeshCollider> MeshCollider;

    void Fields(Engine::FieldList& fields) override { fields("MeshCollider", MeshCollider); }
    void OnGetFromPool() override;
    void OnPutToPool() override;
};

}  // namespace Vantor::Cubora
