/*
 * Components that give the scene something to draw: materials, a box in the world and a mesh. They
 * are listed in Scenery from OnEnable to OnDisable. Mesh renderers draw an asset they refer to,
 * and skinned ones add a matrix for each bone. Lines and sprites make their own mesh in
 * PrepareMesh: a line anew for each call, because it turns towards the camera, a sprite only after
 * its image or colour was set.
 */
#include "engine/graphics/Renderer.h"

#include "engine/core/Engine.h"
#include "engine/graphics/Scenery.h"
#include "engine/graphics/Sprite.h"
#include "engine/resources/Assets.h"

namespace Engine {

REGISTER_COMPONENT(MeshRenderer);
REGISTER_COMPONENT(SkinnedMeshRenderer);
REGISTER_COMPONENT(LineRenderer);
REGISTER_COMPONENT(SpriteRenderer);

void Renderer::Fields(FieldList& fields) {
    fields.Optional("materials", _materials)("sortingLayer", _sortingLayer)("sortingOrder", _sortingOrder);
}

void Renderer::OnEnable() {
    Scenery::Get().Add(*this);
}
void Renderer::OnDisable() {
    Scenery::Get().Remove(*this);
}

bool Renderer::Seen() const {
    // The frame before still counts: in frame 10, 9 is seen and 8 is not. Without active graphics
    // everything counts as seen.
    return !Graphics::Active() || _seenFrame >= Clock::Frame() - 1;
}

void Renderer::SetMaterial(Ref<Material> material) {
    SetMaterials({std::move(material)});
}

void Renderer::SetMaterials(std::vector<Ref<Material>> materials) {
    _materials = std::move(materials);
    // The new materials may be shared with others, so the next OwnMaterial has to copy them before
    // they are changed.
    _ownsMaterials = false;
}

Ref<Material> Renderer::OwnMaterial() {
    OwnMaterials();
    return SharedMaterial();
}

// Copies the materials on the first call only, so that changes to them stay with this renderer.
// Empty slots stay empty. References taken from the renderer earlier still lead to the shared
// ones.
const std::vector<Ref<Material>>& Renderer::OwnMaterials() {
    if (!_ownsMaterials) {
        for (Ref<Material>& material : _materials) {
            if (material) material = material->Copy();
        }
        _ownsMaterials = true;
    }
    return _materials;
}

// The axis-aligned box around a turned one.
static Box Around(const Matrix4& place, const Box& box) {
    // Each world axis adds up how far the three turned half-sides reach along it, without their
    // signs, so that none cancels another. A box with extents of 1, turned by 45 degrees about z,
    // gets about 1.41 in x and y and keeps 1 in z.
    const float* m = place.m;
    Vector3 e = box.extents;
    return {place.Point(box.centre),
            {std::fabs(m[0]) * e.x + std::fabs(m[4]) * e.y + std::fabs(m[8]) * e.z,
             std::fabs(m[1]) * e.x + std::fabs(m[5]) * e.y + std::fabs(m[9]) * e.z,
             std::fabs(m[2]) * e.x + std::fabs(m[6]) * e.y + std::fabs(m[10]) * e.z}};
}

void MeshRenderer::Fields(FieldList& fields) {
    Renderer::Fields(fields);
    fields.Optional("mesh", _mesh);
}

Box MeshRenderer::Bounds() const {
    const Mesh* mesh = _mesh.Get();
    return mesh && mesh->VertexCount() ? Around(GetTransform().LocalToWorld(), mesh->Bounds()) : Box{};
}

void SkinnedMeshRenderer::Fields(FieldList& fields) {
    MeshRenderer::Fields(fields);
    fields.Optional("bones", _bones);
}

Box SkinnedMeshRenderer::Bounds() const {
    const Mesh* mesh = GetMesh().Get();
    // Skinned vertices follow the bones and not this object, so the box moves with the first bone.
    // The bind pose leads from the mesh into that bone's space, and the bone from there into the
    // world. Where one of these is missing, the object's own place has to do.
    if (!mesh || _bones.empty() || mesh->BindPoses().empty() || !_bones[0]) return MeshRenderer::Bounds();
    Box box = Around(_bones[0]->LocalToWorld() * mesh->BindPoses()[0], mesh->Bounds());
    box.extents *= 1.5f;  // room for stretched limbs
    return box;
}

// The result points into _matrices, so the next call overwrites it. It is as long as the shorter
// of the bones and the bind poses, and a missing bone is replaced by this object's transform.
std::span<const Matrix4> SkinnedMeshRenderer::BoneMatrices() {
    const Mesh* mesh = GetMesh().Get();
    if (!mesh || _bones.empty() || !mesh->HasBoneWeights()) return {};
    const auto& poses = mesh->BindPoses();
    _matrices.resize(std::min(_bones.size(), poses.size()));
    for (size_t i = 0; i < _matrices.size(); i++) {
        const Transform* bone = _bones[i].Get();
        _matrices[i] = (bone ? *bone : GetTransform()).LocalToWorld() * poses[i];
    }
    return _matrices;
}

// One material for all lines and sprites that have none. It must not be changed in place;
// SpriteRenderer goes through OwnMaterial, which copies it first.
static const Ref<Material>& PlainMaterial() {
    static const Ref<Material> material = Make<Material>("Sprite");
    return material;
}

void LineRenderer::Fields(FieldList& fields) {
    Renderer::Fields(fields);
    fields("points", _points)("startWidth", _startWidth)("endWidth", _endWidth)("startColor", _startColor)("endColor",
                                                                                                           _endColor);
}

void LineRenderer::SetWidth(float start, float end) {
    _startWidth = start;
    _endWidth = end;
}

void LineRenderer::SetColors(Color start, Color end) {
    _startColor = start;
    _endColor = end;
}

Box LineRenderer::Bounds() const {
    if (_points.size() < 2) return {};
    Box box(_points[0], {});
    for (Vector3 point : _points) box.Include(point);
    // The strip can turn any way and its round ends reach beyond the points, so half the larger
    // width is added on all axes: 0.3 for widths of 0.2 and 0.6.
    box.extents += Vector3::One * (std::max(_startWidth, _endWidth) / 2);
    return box;
}

// Points are taken from the first one, which keeps them exact far from the world's origin.
Matrix4 LineRenderer::MeshToWorld() const {
    // Has to match PrepareMesh, which subtracts the same point from each vertex.
    return Matrix4::Pose(_points.at(0), Quat::Identity, Vector3::One);
}

// Builds a flat strip facing the camera, with a round cap at both ends. The points are in world
// space already. The mesh is reused, so a call for another camera replaces what this one returned.
Mesh* LineRenderer::PrepareMesh(const Camera& camera) {
    constexpr int CapSteps = 6;
    if (_points.size() < 2) return nullptr;
    if (!SharedMaterial()) SetMaterial(PlainMaterial());
    if (!_mesh) _mesh = Make<Mesh>();
    // Shared by all lines to save allocations, so two threads must not be in here at once. The
    // mesh's setters copy, which leaves the lists free for the next line.
    static std::vector<Vector3> vertices;
    static std::vector<Color32> colours;
    static std::vector<Vector2> uv;
    static std::vector<int> triangles;
    vertices.clear();
    colours.clear();
    uv.clear();
    triangles.clear();
    Vector3 eye = camera.GetTransform().Position();
    auto add = [&](Vector3 point, float along, float across) {
        vertices.push_back(point - _points[0]);
        colours.push_back(Lerp(_startColor, _endColor, along));
        uv.push_back({along, across});
        return static_cast<int>(vertices.size()) - 1;
    };
    int count = static_cast<int>(_points.size()), lastLeft = 0, lastRight = 0;
    for (int i = 0; i < count; i++) {
        Vector3 point = _points[i];
        // From the point before to the point after, so a corner gets the direction between its two
        // sides. The ends have one neighbour and use themselves as the other.
        Vector3 way = (_points[std::min(i + 1, count - 1)] - _points[std::max(i - 1, 0)]).Normalised();
        float along = static_cast<float>(i) / static_cast<float>(count - 1);
        float radius = Lerp(_startWidth, _endWidth, along) / 2;
        // In perspective each point is seen from a different angle, while an orthographic camera
        // looks the same way everywhere.
        Vector3 look = camera.Orthographic() ? camera.GetTransform().Forward() : point - eye;
        Vector3 side = Cross(way, look).Normalised() * radius;
        int left = add(point - side, along, 0);
        int right = add(point + side, along, 1);
        if (i > 0) triangles.insert(triangles.end(), {lastLeft, left, right, lastLeft, right, lastRight});
        lastLeft = left;
        lastRight = right;
        // Only the first and the last point go on to get a cap.
        if (i > 0 && i < count - 1) continue;
        // Half a disc over each end, with the texture's middle in its own.
        Vector3 outwards = way * (i == 0 ? -radius : radius);
        // A fan around the end point, in six steps of 30 degrees. It starts at the left edge, is
        // farthest out at 90 degrees and arrives at the right edge at 180.
        int middle = add(point, along, 0.5f), last = left;
        for (int step = 1; step <= CapSteps; step++) {
            float angle = Pi * static_cast<float>(step) / CapSteps;
            int next = add(point - side * std::cos(angle) + outwards * std::sin(angle), along, 0);
            triangles.insert(triangles.end(), {middle, last, next});
            last = next;
        }
    }
    _mesh->SetVertices(vertices);
    _mesh->SetColors(colours);
    _mesh->SetUv(uv);
    _mesh->SetTriangles(triangles);
    return _mesh.Get();
}

void SpriteRenderer::Fields(FieldList& fields) {
    Renderer::Fields(fields);
    fields.Optional("sprite", _sprite)("color", _color);
}

void SpriteRenderer::SetSprite(Ref<Sprite> sprite) {
    _sprite = std::move(sprite);
    // Makes PrepareMesh build the mesh again, and with it compare the material's texture with the
    // new sprite's.
    _mesh = nullptr;
}

void SpriteRenderer::SetColor(Color colour) {
    _color = colour;
    _mesh = nullptr;
}

Box SpriteRenderer::Bounds() const {
    if (!_sprite) return {};
    Vector2 size = _sprite->Pixels().Size() / _sprite->PixelsPerUnit();
    // The pivot lies at the object's origin. With 64 x 128 pixels, 64 a unit and the pivot at
    // (0.5, 0), the size is (1, 2) and the centre (0, 1).
    Vector2 centre = (Vector2{0.5f, 0.5f} - _sprite->Pivot()) * size;
    return Around(GetTransform().LocalToWorld(), {Vector3(centre), Vector3(size / 2)});
}

Mesh* SpriteRenderer::PrepareMesh(const Camera&) {
    if (!_sprite) return nullptr;
    if (_mesh) return _mesh.Get();
    Vector2 size = _sprite->Pixels().Size() / _sprite->PixelsPerUnit(), low = -(_sprite->Pivot() * size),
            high = low + size;
    // Clockwise from the lower left, so that the front faces the viewer. The sprite's Uv has to
    // list its corners in this order.
    Vector3 corners[] = {Vector3(low), {low.x, high.y}, Vector3(high), {high.x, low.y}};
    Color32 colours[] = {_color, _color, _color, _color};
    static constexpr int Triangles[] = {0, 1, 2, 0, 2, 3};
    _mesh = Make<Mesh>();
    _mesh->SetVertices(corners);
    _mesh->SetUv(_sprite->Uv());
    _mesh->SetColors(std::span<const Color32>(colours));
    _mesh->SetTriangles(Triangles);
    if (!SharedMaterial()) SetMaterial(PlainMaterial());
    // The texture goes into a copy, as other renderers may use the same material. Where it already
    // fits, the material stays shared.
    if (SharedMaterial()->MainTexture() != _sprite->GetTexture()) OwnMaterial()->SetMainTexture(_sprite->GetTexture());
    return _mesh.Get();
}

}  // namespace Engine
