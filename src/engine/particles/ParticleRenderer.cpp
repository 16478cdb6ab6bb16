/*
 * Turns the living particles of a ParticleSystem into one mesh, anew for each camera that asks.
 * PrepareMesh fills the scratch lists through AddSquares or AddMeshes, then hands them to the
 * renderer's own mesh. Vertices are relative to the object's position but already turned and
 * scaled, so MeshToWorld adds the translation alone. Sizes, colours and bounds come from the
 * system, which OnCreate looks up; without it nothing is drawn.
 */
#include "engine/particles/ParticleRenderer.h"

#include <cmath>

#include "engine/graphics/Camera.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/resources/Assets.h"

namespace Engine {

REGISTER_COMPONENT(ParticleRenderer);

namespace {

// Filled anew for each renderer that a camera sees.
std::vector<Vector3> vertices;
// The lists are shared by all renderers, so one PrepareMesh must finish before another starts.
// Entries with the same index belong to one vertex.
std::vector<Color32> colours;
std::vector<Vector2> uv;
std::vector<int> triangles;

// Adding 127 rounds to the nearest: 128 times 128 gives 16511 / 255 = 64. A factor of 255 changes
// nothing.
Color32 Times(Color32 a, Color32 b) {
    auto part = [](int x, int y) { return static_cast<uint8_t>((x * y + 127) / 255); };
    return {part(a.r, b.r), part(a.g, b.g), part(a.b, b.b), part(a.a, b.a)};
}

}  // namespace

void ParticleRenderer::Fields(FieldList& fields) {
    Renderer::Fields(fields);
    fields("mode", _mode)("stretch", _stretch)("leastDistance", _leastDistance)("keepsWidth", _keepsWidth);
    fields.Optional("mesh", _model);
}

void ParticleRenderer::OnCreate() {
    _system = GetComponent<ParticleSystem>();
}

Box ParticleRenderer::Bounds() const {
    return _system ? _system->Bounds() : Box{};
}

Matrix4 ParticleRenderer::MeshToWorld() const {
    return Matrix4::Pose(GetTransform().Position(), Quat::Identity, Vector3::One);
}

// Returns null when there is nothing to draw. Squares depend on where the camera stands, so the
// mesh is refilled at each call.
Mesh* ParticleRenderer::PrepareMesh(const Camera& camera) {
    if (!_system || _system->Particles().empty()) return nullptr;
    if (!SharedMaterial()) {
        static const Ref<Material> plain = Make<Material>("Particles");
        SetMaterial(plain);
    }
    if (!_mesh) _mesh = Make<Mesh>();
    vertices.clear();
    colours.clear();
    uv.clear();
    triangles.clear();
    if (_mode == ParticleRenderMode::Mesh) {
        AddMeshes();
    } else {
        AddSquares(camera);
    }
    _mesh->Clear(true);
    _mesh->SetVertices(vertices);
    _mesh->SetColors(std::span<const Color32>(colours));
    _mesh->SetUv(uv);
    _mesh->SetTriangles(triangles);
    return _mesh.Get();
}

void ParticleRenderer::AddSquares(const Camera& camera) {
    const Transform& place = GetTransform();
    const Vector3 origin = place.Position(), eye = camera.GetTransform().Position();
    // The x scale serves for all axes, so particles keep their proportions when the object is
    // scaled unevenly.
    const float scale = place.LossyScale().x;
    const Quat turn =
        _mode == ParticleRenderMode::Horizontal ? Quat::Euler(90, 0, 0) : camera.GetTransform().Rotation();
    const Vector3 right = turn * Vector3::Right, up = turn * Vector3::Up;
    for (const auto& particle : _system->Particles()) {
        Vector3 at = (_system->worldSpace ? particle.position : place.ToWorld(particle.position)) - origin;
        if (Distance(at + origin, eye) < _leastDistance) continue;
        float half = _system->SizeOf(particle) * scale / 2;
        Vector3 x, y;
        if (_mode == ParticleRenderMode::Stretch) {
            Vector3 way = particle.velocity.Normalised();
            if (!_system->worldSpace) way = place.Rotation() * way;
            // At right angles to both the way and the line of sight, which turns the flat side to
            // the camera. A resting particle, or one flying straight along that line, gets no
            // width.
            x = Cross(way, at + origin - eye).Normalised() * half;
            y = way * (half * _stretch);
        } else {
            float angle = particle.angle * DegreesToRadians, c = std::cos(angle) * half, s = std::sin(angle) * half;
            x = right * c + up * s;
            y = up * c - right * s;
        }
        int first = static_cast<int>(vertices.size());
        // Lower left, upper left, upper right, lower right; the texture corners and both triangles
        // below rely on this order.
        vertices.insert(vertices.end(), {at - x - y, at - x + y, at + x + y, at + x - y});
        colours.insert(colours.end(), 4, _system->ColorOf(particle));
        uv.insert(uv.end(), {{0, 0}, {0, 1}, {1, 1}, {1, 0}});
        triangles.insert(triangles.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    }
}

void ParticleRenderer::AddMeshes() {
    const Mesh* model = _model.Get();
    if (!model || !model->SubMeshCount() || model->Vertices().empty()) return;
    const Transform& place = GetTransform();
    const Vector3 origin = place.Position();
    const float scale = place.LossyScale().x;
    for (const auto& particle : _system->Particles()) {
        Vector3 at = (_system->worldSpace ? particle.position : place.ToWorld(particle.position)) - origin;
        float size = _system->SizeOf(particle) * scale;
        Quat turn = Quat::AngleAxis(particle.angle, particle.axis);
        if (!_system->worldSpace) turn = place.Rotation() * turn;
        Matrix4 pose = Matrix4::Pose(at, turn, _keepsWidth ? Vector3(scale, size, scale) : Vector3::One * size);
        Color32 tint = _system->ColorOf(particle);
        int first = static_cast<int>(vertices.size());
        for (size_t i = 0; i < model->Vertices().size(); i++) {
            vertices.push_back(pose.Point(model->Vertices()[i]));
            colours.push_back(model->Colors().empty() ? tint : Times(model->Colors()[i], tint));
            uv.push_back(model->Uv().empty() ? Vector2() : model->Uv()[i]);
        }
        // The model's indices count from its own first vertex, so each copy shifts them: with 24
        // vertices in a model, the third copy starts at 48.
        for (int index : model->Triangles()) triangles.push_back(first + index);
    }
}

}  // namespace Engine
