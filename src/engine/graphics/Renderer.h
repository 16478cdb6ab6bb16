#pragma once
#include <span>

#include "engine/core/Component.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"

namespace Engine {

class Camera;
class Sprite;

enum class SortingLayer { Sky, Default };
constexpr const char* MembersText(SortingLayer) {
    return "Sky, Default";
}

// Whatever shows a mesh in the scene: enabled means visible. Drawn in the order of queue, sorting layer and sorting
// order; opaque things then near to far, transparent ones far to near.
//
// A renderer of your own (text, particles) overrides `Bounds` and `PrepareMesh`, and stands in the scene with materials
// like any other.
class Renderer : public Component {
public:
    void Fields(FieldList& fields) override;
    void OnEnable() override;  // call these from overrides
    void OnDisable() override;

    // In the world; zero without a mesh.
    virtual Box Bounds() const { return {}; }

    // Shared materials: writes reach everyone who holds them. Sub-mesh k is drawn with material k.
    Ref<Material> SharedMaterial() const { return _materials.empty() ? nullptr : _materials[0]; }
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
    // A camera closer to its object than this doesn't see it.
    void SetLeastDistance(float distance) { _leastDistance = distance; }

    // Whether a camera saw it in the last frame; always without graphics.
    bool Seen() const;

    // The mesh to draw for this camera, which sees `Bounds`; null for nothing. It may be rebuilt here.
    virtual Mesh* PrepareMesh(const Camera& camera) = 0;
    // From the mesh's space to the world.
    virtual Matrix4 MeshToWorld() const { return GetTransform().LocalToWorld(); }
    // For skinned meshes: one way from the mesh's space to the world for each bone.
    virtual std::span<const Matrix4> BoneMatrices() { return {}; }

private:
    friend class Scenery;
    std::vector<Ref<Material>> _materials;
    SortingLayer _sortingLayer = SortingLayer::Default;
    int _sortingOrder = 0;
    float _leastDistance = 0;
    int _index = -1;  // among the enabled renderers
    int _seenFrame = -1;
    bool _ownsMaterials = false;
};

class MeshRenderer : public Renderer {
public:
    void Fields(FieldList& fields) override;
    const Ref<Mesh>& GetMesh() const { return _mesh; }
    void SetMesh(Ref<Mesh> mesh) { _mesh = std::move(mesh); }
    Box Bounds() const override;
    Mesh* PrepareMesh(const Camera& camera) override { return _mesh.Get(); }

private:
    Ref<Mesh> _mesh;
};

// A mesh whose vertices follow bones. Whoever moves the bones' transforms moves the mesh; nothing else is needed.
class SkinnedMeshRenderer final : public MeshRenderer {
public:
    void Fields(FieldList& fields) override;
    // In the order of the mesh's bind poses, at most MaxBones. Without bones the mesh stands as it is.
    const std::vector<Ref<Transform>>& Bones() const { return _bones; }
    void SetBones(std::vector<Ref<Transform>> bones) { _bones = std::move(bones); }
    Box Bounds() const override;
    std::span<const Matrix4> BoneMatrices() override;

private:
    std::vector<Ref<Transform>> _bones;
    std::vector<Matrix4> _matrices;
};

// A line through points of the world that faces the camera, with round caps. Without a material it has a plain one.
class LineRenderer final : public Renderer {
public:
    void Fields(FieldList& fields) override;
    const std::vector<Vector3>& Points() const { return _points; }
    void SetPoints(std::span<const Vector3> points) { _points.assign(points.begin(), points.end()); }
    void SetWidth(float start, float end);
    void SetColors(Color start, Color end);
    Box Bounds() const override;
    Mesh* PrepareMesh(const Camera& camera) override;
    Matrix4 MeshToWorld() const override;

private:
    std::vector<Vector3> _points;
    float _startWidth = 0.1f, _endWidth = 0.1f;
    Color _startColor = Color::White, _endColor = Color::White;
    Ref<Mesh> _mesh;
};

// A sprite that stands in the scene, its pivot on the object's place. Without a material it has a plain one.
class SpriteRenderer final : public Renderer {
public:
    void Fields(FieldList& fields) override;
    const Ref<Sprite>& GetSprite() const { return _sprite; }
    void SetSprite(Ref<Sprite> sprite);  // for tests
    Color GetColor() const { return _color; }
    void SetColor(Color colour);  // for tests
    Box Bounds() const override;
    Mesh* PrepareMesh(const Camera& camera) override;

private:
    Ref<Sprite> _sprite;
    Color _color = Color::White;
    Ref<Mesh> _mesh;
};

}  // namespace Engine
