/*
 * Fits a texture set with materials for each render layer and puts its textures into them.
 * Complete fills the gaps of each family from a default set, then asks TextureFor, which picks a
 * texture by the material's name. DeepCopy gives a set whose materials can be changed without
 * touching those of the source, and DeepDestroy ends a set together with its scene object.
 */
#include "world/render/BlockTextureMaterials.h"

#include <fmt/format.h>

#include "engine/resources/Assets.h"
#include "world/render/MeshData.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(BlockTextureMaterials);

void BlockTextureMaterials::Fields(Engine::FieldList& fields) {
    fields("Id", Id)("Name", Name);
    fields.Optional("BlockTexture", BlockTexture).Optional("Water", Water).Optional("Lava", Lava);
    fields.Optional("Painting", Painting).Optional("Fire", Fire);
    fields("Chunklet", Chunklet)("BlueprintPreview", BlueprintPreview)("FurniturePreview", FurniturePreview);
}

Engine::Ref<Engine::Texture> BlockTextureMaterials::TextureFor(const std::string& material) const {
    auto has = [&](const char* part) { return material.find(part) != std::string::npos; };
    const bool showsBlocks =
        has("BlueprintBlocks") || has("BlueprintMarkerBlocks") || has("BlueprintPreviewCamera") || has("BlocksTexture");
    const bool showsCells = has("Preview") || has("Chunklet");
    // This test comes first because "BlueprintPreviewCamera" also contains "Preview": a name with
    // that and "Water" gets the block texture, and Water only if the set has no block texture. A
    // bare "Water", without "Preview" or "Chunklet", gets none.
    if (BlockTexture && showsBlocks) return BlockTexture;
    if (Water && has("Water") && showsCells) return Water;
    if (Lava && has("Lava") && showsCells) return Lava;
    if (Painting && has("Painting")) return Painting;
    if (Fire && has("Fire")) return Fire;
    return {};
}

void BlockTextureMaterials::Complete(BlockTextureMaterials& defaults) {
    for (size_t family = 0; family < Families().size(); family++) {
        Family& own = *Families()[family];
        const Family& fallback = *defaults.Families()[family];
        // Resized first, so that layers which the set never listed exist as empty slots and can be
        // filled below; a longer list is cut.
        own.resize(MeshData::SubMeshCount);
        for (size_t layer = 0; layer < own.size(); layer++) {
            auto& material = own[layer].HighMaterial;
            // A copy: the texture that it gets is this set's.
            if (!material && layer < fallback.size() && fallback[layer].HighMaterial)
                material = fallback[layer].HighMaterial->Copy();
            if (!material) continue;
            // Without a match the material keeps the texture it has.
            if (auto texture = TextureFor(material->name)) material->SetMainTexture(texture);
        }
    }
}

Engine::Ref<BlockTextureMaterials> BlockTextureMaterials::DeepCopy() const {
    auto copy = Engine::Instantiate(GetObject())->GetComponent<BlockTextureMaterials>();
    copy->GetObject().KeepAcrossScenes();
    for (Family* family : copy->Families())
        for (ChunkletMaterials& slot : *family)
            if (slot.HighMaterial) slot.HighMaterial = slot.HighMaterial->Copy();
    for (auto* texture : copy->Textures())
        if (*texture && (*texture)->Readable()) *texture = (*texture)->Copy();
    return copy;
}

void BlockTextureMaterials::DeepDestroy() {
    Engine::Destroy(&GetObject());
}

std::string BlockTextureMaterials::ToString() const {
    return fmt::format("{}: '{}', '{}'", GetObject().Name(), Id, Name);
}

}  // namespace Vantor::Cubora
