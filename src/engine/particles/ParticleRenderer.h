#pragma once
#include "engine/graphics/Renderer.h"

namespace Engine {

class ParticleSystem;

enum class ParticleRenderMode {
    Billboard,   // squares that face the camera
    Stretch,     // along their way
    Horizontal,  // flat on the ground
    Mesh,        // small copies of a mesh's first part, in its own colours
};
constexpr const char* MembersText(ParticleRenderMode) {
    return "Billboard, Stretch, Horizontal, Mesh";
}

// Shows the particles of the system on the same object. Without a material it has a plain one.
class ParticleRenderer final : public Renderer {
public:
    void Fields(FieldList& fields) override;
    void OnCreate() override;

    ParticleRenderMode Mode() const { return _mode; }
    void SetMode(ParticleRenderMode mode) { _mode = mode; }
    const Ref<Mesh>& GetMesh() const { return _model; }
    void SetMesh(Ref<Mesh> mesh) { _model = std::move(mesh); }

    Box Bounds() const override;
    Mesh* PrepareMesh(const Camera& camera) override;
    // Places are taken from the object, which keeps them exact far from the world's origin.
    Matrix4 MeshToWorld() const override;

private:
    void AddSquares(const Camera& camera);
    void AddMeshes();

    ParticleRenderMode _mode = ParticleRenderMode::Billboard;
    float _stretch = 4;        // length of stretched ones, in widths
    float _leastDistance = 0;  // squares that are nearer to the camera aren't drawn
    bool _keepsWidth = false;  // the size of meshes is their height alone
    Ref<Mesh> _model;          // for Mode Mesh
    Ref<ParticleSystem> _system;
    Ref<Mesh> _mesh;
};

}  // namespace Engine
