#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include "engine/core/Component.h"
#include "engine/graphics/Material.h"
#include "world/render/PixelMeshBuilder.h"

namespace Vantor::Cubora {

// Gives the mesh renderer beside it a sprite as a solid thing.
class PMBComponent : public Engine::Component {
public:
    Engine::Ref<Engine::Sprite> Sprite;
    Engine::Vector3 Scale = Engine::Vector3::One;
    MeshQuality Quality = MeshQuality::High;
    bool RecalcNormals = true;
    bool RunOnStart = false;
    // This material, or one that is made: of the unlit shader, or of this one.
    Engine::Ref<Engine::Material> Material;
    bool UseAutoMaterial = true;
    Engine::Ref<Engine::Shader> Shader;
    bool UseUnlit = true;

    void Fields(Engine::FieldList& fields) override;
    void OnStart() override;
    void GenerateMesh();

private:
    Engine::Ref<Engine::Material> ChooseMaterial() const;
    Engine::Ref<Engine::Material> GenerateMaterial(const Engine::Ref<Engine::Shader>& shader) const;
};

}  // namespace Vantor::Cubora
