#pragma once
#include "engine/core/Component.h"
#include "engine/graphics/Mesh.h"

namespace Engine {

struct ColliderHit {
    SceneObject* object = nullptr;
    Vector3 point;
    Vector3 normal = Vector3::Up;
};

// What particles run into; nothing else does.
class Collider : public Component {
public:
    void OnEnable() override;  // call these from overrides
    void OnDisable() override;
    // Where the way from `from` to `to` first enters.
    virtual bool Cast(Vector3 from, Vector3 to, ColliderHit& hit) const = 0;

    // The first hit among the enabled colliders whose render layer the mask picks.
    static bool CastAll(Vector3 from, Vector3 to, uint32_t mask, ColliderHit& hit);

private:
    int _index = -1;
};

class BoxCollider final : public Collider {
public:
    void Fields(FieldList& fields) override;
    Vector3 centre, size = Vector3::One;
    bool Cast(Vector3 from, Vector3 to, ColliderHit& hit) const override;
};

// Horizontal squares, met from above or below. Assign the mesh again after changing it.
class MeshCollider final : public Collider {
public:
    void Fields(FieldList& fields) override;
    const Ref<Mesh>& GetMesh() const { return _mesh; }
    void SetMesh(Ref<Mesh> mesh);
    bool Cast(Vector3 from, Vector3 to, ColliderHit& hit) const override;

private:
    struct Square {
        Vector2 min, max;  // x and z
        float height;
    };
    Ref<Mesh> _mesh;
    std::vector<Square> _squares;  // by column
    std::vector<int> _columns;     // of whole units, where each one's squares start
    int _left = 0, _back = 0, _width = 0, _depth = 0;
};

}  // namespace Engine
