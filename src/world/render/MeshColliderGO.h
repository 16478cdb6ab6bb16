#pragma once
#include "common/pools/IPoolable.h"
#include "engine/core/Component.h"
#include "engine/graphics/Collider.h"

namespace Vantor::Cubora {

// A pooled collider with a generated mesh; rain and snow end on it.
class MeshColliderGO : public Engine::Component, public Pool::IPoolable {
public:
    static constexpr Engine::Vector3 CachedPos{0, -10000, 0}, ZeroPos{0, 0, 0};

    Engine::Ref<Engine::MeshCollider> MeshCollider;

    void Fields(Engine::FieldList& fields) override { fields("MeshCollider", MeshCollider); }
    void OnGetFromPool() override;
    void OnPutToPool() override { Dispose(); }
    // Empty and out of the way.
    void Dispose();
};

}  // namespace Vantor::Cubora
