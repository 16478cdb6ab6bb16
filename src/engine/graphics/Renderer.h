#pragma once
#include <span>

#include "engine/core/Component.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"

namespace Engine {

class Camera;

// Whatever shows a mesh in the scene: enabled means visible. Drawn in the order of queue, sorting layer and sorting
// order; opaque things then near to far, transparent ones far to near.
//
// A renderer of your own (text, particles) overrides `Bounds` and `PrepareMesh`.
class Renderer : public Component {
public:
    enum class SortingLayer { Sky, Default };

    void Fields(FieldList& fields) override;
    void OnEnable() override;  // call these from overrides
    void OnDisable() override;

    // In the world; zero without a mesh.
    virtual Box Bounds() const;

    // Shared materials: writes reach everyone who holds them. Sub-mesh k is drawn with material k.
    Ref<Material> SharedMaterial() const;
    const std::vector<Ref<Material>>& SharedMaterials() const { return _materials; }
    void SetMaterial(Ref<Material> material);
    void SetMaterials(std::vector<Ref<Material>> materials);
    // The renderer's own copies, made on first access and kept.
    Ref<Material> OwnMaterial();
    const std::vector<Ref<Material>>& OwnMaterials();

    SortingLayer GetSortingLayer() const { return _sortingLayer; }
    void SetSortingLayer(SortingLayer layer) { _sortingLayer = layer; }
    int SortingOrder() const { return _sortingOrder; }
    void SetSortingOrder(int order) { _sortingOrder = order; }

    // The mesh to draw for this camera, which sees `Bounds`; null for nothing. It may be rebuilt here.
    virtual Mesh* PrepareMesh(const Camera& camera) { return nullptr; }
    // From the mesh's space to the world.
    virtual const Matrix4& MeshToWorld() const { return GetTransform().LocalToWorld(); }
    // For skinned meshes: from the mesh's space to the world, one for each bone.
    virtual std::span<const Matrix4> BoneMatrices() { return {}; }

protected:
    // In the space of the mesh; null without one.
    virtual const Box* LocalBounds() const { return nullptr; }
    void MaterialsChanged() { _ownsMaterials = false; }

private:
    friend class Scenery;
    std::vector<Ref<Material>> _materials;
    SortingLayer _sortingLayer = SortingLayer::Default;
    int _sortingOrder = 0;
    int _index = -1;  // among the enabled renderers
    bool _ownsMaterials = false;
    mutable Box _bounds;
    mutable Box _boundsFrom;
    mutable uint32_t _boundsPose = ~0u;
};

class MeshRenderer : public Renderer {
public:
    void Fields(FieldList& fields) override;
    const Ref<Mesh>& GetMesh() const { return _mesh; }
    void SetMesh(Ref<Mesh> mesh) { _mesh = std::move(mesh); }
    Mesh* PrepareMesh(const Camera& camera) override { return _mesh.Get(); }

protected:
    const Box* LocalBounds() const override;

private:
    Ref<Mesh> _mesh;
    mutable Box _localBounds;
};

// A mesh whose vertices follow bones. Animators move the bones' transforms; nothing else is needed.
class SkinnedMeshRenderer final : public MeshRenderer {
public:
    static constexpr int MaxBones = 48;
    void Fields(FieldList& fields) override;
    // In the order of the mesh's bind poses. Without bones the mesh stands as it is.
    const std::vector<Ref<Transform>>& Bones() const { return _bones; }
    void SetBones(std::vector<Ref<Transform>> bones) { _bones = std::move(bones); }
    std::span<const Matrix4> BoneMatrices() override;
    Box Bounds() const override;

private:
    std::vector<Ref<Transform>> _bones;
    std::vector<Matrix4> _matrices;
};

// A line through points of the world that faces the camera, with round caps.
class LineRenderer final : public Renderer {
public:
    void Fields(FieldList& fields) override;
    void SetPoints(std::span<const Vector3> points);
    const std::vector<Vector3>& Points() const { return _points; }
    void SetPoint(int index, Vector3 point);
    void SetPointCount(int count);
    void SetWidth(float start, float end);
    void SetColors(Color start, Color end);
    Box Bounds() const override;
    Mesh* PrepareMesh(const Camera& camera) override;
    const Matrix4& MeshToWorld() const override;

private:
    std::vector<Vector3> _points;
    float _startWidth = 0.1f, _endWidth = 0.1f;
    Color _startColor = Color::White, _endColor = Color::White;
    Ref<Mesh> _mesh;
};

class Sprite;

// A sprite that stands in the scene, its pivot on the object's position.
class SpriteRenderer final : public Renderer {
public:
    void Fields(FieldList& fields) override;
    const Ref<Sprite>& GetSprite() const { return _sprite; }
    void SetSprite(Ref<Sprite> sprite);
    Color GetColor() const { return _color; }
    void SetColor(Color colour);
    Mesh* PrepareMesh(const Camera& camera) override;

protected:
    const Box* LocalBounds() const override;

private:
    void Build() const;
    Ref<Sprite> _sprite;
    Color _color = Color::White;
    mutable Ref<Mesh> _mesh;
    mutable Box _localBounds;
    mutable const Sprite* _builtFrom = nullptr;
};

}  // namespace Engine
