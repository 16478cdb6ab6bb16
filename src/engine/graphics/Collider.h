#pragma once
#include "engine/core/Component.h"
#include "engine/graphics/Mesh.h"

namespace Engine {

struct ColliderHit {
    SceneObject* object = nullptr;
    Vector3 point;
    Vector3 normal = Vector3::Up;
    float way = 1;  // the part of the way that was free, 0 to 1
};

// What particles run into; nothing else does.
class Collider : public Component {
public:
    void OnEnable() override;  // call these from overrides
    void OnDisable() override;
    // Where the way from `from` to `to` first meets it from outside.
    virtual bool Cast(Vector3 from, Vector3 to, ColliderHit& hit) const = 0;

    // The first hit among the enabled colliders whose render layer the mask picks.
    static bool CastAll(Vector3 from, Vector3 to, uint32_t mask, ColliderHit& hit);
};

class BoxCollider final : public Collider {
public:
    Vector3 centre, size = Vector3::One;
    void Fields(FieldList& fields) override { fields("centre", centre)("size", size); }
    bool Cast(Vector3 from, Vector3 to, ColliderHit& hit) const override;

private:
    mutable Matrix4 _toLocal;
    mutable uint32_t _pose = ~0u;
};

// Horizontal squares, met from above and from below; the object may be moved, but not turned or scaled. Assign the
// mesh, which has to be readable, again after changing it.
class MeshCollider final : public Collider {
public:
    void Fields(FieldList& fields) override;
    void OnCreate() override { SetMesh(_mesh); }
    const Ref<Mesh>& GetMesh() const { return _mesh; }
    void SetMesh(Ref<Mesh> mesh);
    bool Cast(Vector3 from, Vector3 to, ColliderHit& hit) const override;

private:
    struct Square {
        Vector3 low, high;
        bool operator==(const Square& o) const { return low == o.low && high == o.high; }
    };
    struct Cells {
        int left, back, right, front;
    };
    Cells CellsOf(Vector3 low, Vector3 high) const;

    Ref<Mesh> _mesh;
    Box _bounds;
    mutable Vector3 _place;
    mutable uint32_t _pose = ~0u;
    // The squares over each cell of a grid, so that a drop of rain looks at a few only.
    static constexpr int GridSide = 16;
    std::vector<Square> _grid[GridSide * GridSide];
};

}  // namespace Engine
