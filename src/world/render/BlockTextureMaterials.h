#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/graphics/Material.h"

namespace Vantor::Cubora {

// The material of one render layer.
struct ChunkletMaterials {
    Engine::Ref<Engine::Material> HighMaterial;

    void Fields(Engine::FieldList& fields) { fields.Optional("HighMaterial", HighMaterial); }
};

// A set of textures for blocks, with the materials that show them: one a render layer, for the world, for blueprints
// and for furniture. Sets other than the built-in one may leave textures and materials out.
class BlockTextureMaterials : public Engine::Component {
public:
    using Family = std::vector<ChunkletMaterials>;
    static constexpr const char* DefaultId = "0";

    std::string Id;
    std::string Name;  // as the player reads it
    Engine::Ref<Engine::Texture> BlockTexture, Water, Lava, Painting, Fire;
    Family Chunklet, BlueprintPreview, FurniturePreview;

    void Fields(Engine::FieldList& fields) override;
    bool IsDefault() const { return Id == DefaultId; }
    std::array<Family*, 3> Families() { return {&Chunklet, &BlueprintPreview, &FurniturePreview}; }

    // Puts the set's textures into its materials, which tell by their names what they show. Where a material is
    // missing, that of `defaults` steps in.
    void Complete(BlockTextureMaterials& defaults);

    // With materials and textures of its own; textures that can't be read are shared.
    Engine::Ref<BlockTextureMaterials> DeepCopy() const;
    // Whoever still shows one of its materials keeps that.
    void DeepDestroy();
    std::string ToString() const;  // spare

private:
    std::array<Engine::Ref<Engine::Texture>*, 5> Textures() { return {&BlockTexture, &Water, &Lava, &Painting, &Fire}; }
    Engine::Ref<Engine::Texture> TextureFor(const std::string& material) const;
};

}  // namespace Vantor::Cubora
