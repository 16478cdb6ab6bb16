/*
 * Shows a single moving block with its own small mesh, materials and light. The pool switches the
 * object on and off, Init places it, SetMesh builds the mesh and a material for each layer in use,
 * and UpdateLight writes the light around the current position into the colours of those
 * materials. A new mesh therefore needs another UpdateLight, and so does a new position if the
 * light is to follow.
 */
#include "world/processes/moving/MovingGO.h"

#include <algorithm>
#include "common/Utils.h"
#include "engine/core/Engine.h"
#include "engine/graphics/Renderer.h"
#include "frame/services/IServiceLocator.h"
#include "world/blocks/BlockHelper.h"
#include "world/render/MeshBuilder.h"
#include "world/render/MeshData.h"
#include "world/render/WorldObjects.h"
#include "world/storage/IWorld.h"
#include "world/storage/LightController.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(MovingGO);

void MovingGO::OnGetFromPool() {
    GetObject().SetActive(true);
}

void MovingGO::OnPutToPool() {
    GetObject().SetActive(false);
}

void MovingGO::Init(Engine::Vector3 pos, Engine::Vector3 scale) {
    SetPosition(pos);
    GetTransform().SetLocalScale(scale);
}

Engine::Vector3 MovingGO::Position() const {
    return GetTransform().Position();
}

void MovingGO::SetPosition(Engine::Vector3 position) {
    GetTransform().SetPosition(position);
}

// The materials have the pictures that the world is shown in, and their colour is their light.
void MovingGO::SetMesh(Vector3i, const BlockData& block) {
    Engine::MeshRenderer& renderer = *GetComponent<Engine::MeshRenderer>();
    // Built as a world of one block, 1 by 1 by 1. The result can be null, and then the renderer is
    // left without a mesh.
    MeshData* data = MeshBuilder::CreateMesh({block}, Vector3i::One);
    renderer.SetMesh(data ? data->ToMesh() : nullptr);
    if (!data) return;
    // Read before Dispose, since the materials are chosen from it afterwards.
    const uint16_t layers = data->Layers();
    data->Dispose();

    const WorldObjects& objects = *IServiceLocator::Current().WorldObjects();
    std::vector<Engine::Ref<Engine::Material>> materials;
    ForEachLayer(layers, [&](int layer, int) {
        // A new material for each layer, with only the picture taken over from the chunk's
        // material. Sharing that one would tint the world with this block's light.
        materials.push_back(Engine::Make<Engine::Material>(objects.Shaders.UnlitColoredSkylighted));
        materials.back()->SetMainTexture(objects.ChunkletMaterial(layer, true)->MainTexture());
    });
    renderer.SetMaterials(std::move(materials));
}

void MovingGO::UpdateLight() {
    const IServiceLocator& container = IServiceLocator::Current();
    const Vector3i cell = Utils::ToV3i(Position());
    // Starting at 1 keeps the subtraction below from wrapping round to 255 when no neighbour gives
    // any light.
    uint8_t block = 1, sky = 1;
    for (Vector3i side : Vector3i::Directions6) {
        const Chunk* chunk = container.World()->GetChunk(cell + side);
        const Vector3i inChunk = BlockHelper::WorldToBlockArrayPos(cell + side);
        // Neighbours without a chunk or outside its range are left out, so they don't darken the
        // block.
        if (!chunk || !Chunk::IsInRange(inChunk)) continue;
        const LightController::RR light = LightController::GetLightIntensity(
            chunk->GetLightData(inChunk), Direction::None, inChunk, chunk, {}, {}, container);
        block = std::max(block, light.Block);
        sky = std::max(sky, light.Sky);
    }
    // Green carries block light and blue sky light, both less 1: a brightest block light of 14 is
    // written as 13.
    for (const auto& material : GetComponent<Engine::MeshRenderer>()->SharedMaterials())
        material->SetColor(Engine::Color32(0, uint8_t(block - 1), uint8_t(sky - 1), 255));
}

}  // namespace Vantor::Cubora
