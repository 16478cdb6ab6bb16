/*
 * Turns a sprite into a mesh and gives it, with a material, to the MeshRenderer that GetComponent
 * finds. GenerateMesh does the work, from OnStart when RunOnStart is set or when it is called
 * directly. If the renderer, the sprite or the built mesh is missing, it returns before touching
 * the renderer. The material is chosen last, by code that uses the sprite without checking it
 * again.
 */
#include "world/spare/PMBComponent.h"

#include "engine/graphics/Renderer.h"
#include "frame/DebugVantor.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(PMBComponent);

void PMBComponent::Fields(Engine::FieldList& fields) {
    fields.Optional("Sprite", Sprite)("Scale", Scale)("Quality", Quality)("RecalcNormals", RecalcNormals);
    fields("RunOnStart", RunOnStart).Optional("Material", Material)("UseAutoMaterial", UseAutoMaterial);
    fields.Optional("Shader", Shader)("UseUnlit", UseUnlit);
}

void PMBComponent::OnStart() {
    if (RunOnStart) GenerateMesh();
}

void PMBComponent::GenerateMesh() {
    const auto renderer = GetComponent<Engine::MeshRenderer>();
    if (!renderer) {
        return DebugVantor::LogError(
            "Pixel Mesh Builder.MeshRenderer component could not be found! Mesh will not be build!");
    }
    if (!Sprite) return DebugVantor::LogError("Pixel Mesh Builder. Source sprite is null! Mesh will not be build!");
    const auto mesh = PixelMeshBuilder(Quality).BuildMesh(Sprite, Scale, RecalcNormals);
    if (!mesh) return;
    mesh->name = "mesh_" + Sprite->name;
    renderer->SetMesh(mesh);
    renderer->SetMaterial(ChooseMaterial());
}

Engine::Ref<Engine::Material> PMBComponent::ChooseMaterial() const {
    if (!UseAutoMaterial) {
        // A given material is used as it is: its texture isn't replaced by that of the sprite.
        if (Material) return Material;
        DebugVantor::LogWarning("Pixel Mesh Builder. Material is set to null! Using default material!");
    } else if (!UseUnlit) {
        if (Shader) return GenerateMaterial(Shader);
        DebugVantor::LogWarning("Pixel Mesh Builder. Shader is set to null! Using default material!");
    }
    // Reached for UseUnlit and also after either warning, so a missing Material or Shader still
    // ends in a material with the sprite's texture.
    return GenerateMaterial(Engine::Shader::Find("UnlitTextured"));
}

Engine::Ref<Engine::Material> PMBComponent::GenerateMaterial(const Engine::Ref<Engine::Shader>& shader) const {
    auto material = Engine::Make<Engine::Material>(shader);
    material->SetMainTexture(Sprite->GetTexture());
    return material;
}

}  // namespace Vantor::Cubora
