#pragma once
#include "engine/core/Component.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"

namespace Vantor::Cubora {

class BlockTextureMaterials;

// The models of the tool kinds.
struct ToolMeshes {
    Engine::Ref<Engine::Mesh> Pickaxe, Showel, Axe, Hoe, Sword, Bow, Hammer, Trowel, Trident, Crossbow;
    void Fields(Engine::FieldList& fields);
};

// The shaders, and the materials of the interface, that code puts on things.
struct ShaderBox {
    Engine::Ref<Engine::Shader> UnlitColoredSkylighted, UnlitColoredTextured, UnlitColoredTextureColorizer, HandItem,
        HandItemOpaque, HandItemTransparent, FireSelf, HandItemOpaqueEnchanted, ArmorEnchanted, ShadowFast,
        ShadowCircle;
    Engine::Ref<Engine::Material> UIItem, UIItemEnchanted, MaskUIMaterial;
    Engine::Ref<Engine::Texture> EnchantTex;
    void Fields(Engine::FieldList& fields);
};

struct MobSkinSet {
    Engine::Ref<Engine::Texture> WolfNormal, WolfTammed;
    void Fields(Engine::FieldList& fields);
};

// What outlives the scenes and many share: the templates of pooled scene objects and their parents, the models of tools
// and projectiles, and the materials of everything that is made of blocks. What its template leaves out is null, but
// for the parents: those are made.
class WorldObjects : public Engine::Component {
public:
    using Object = Engine::Ref<Engine::SceneObject>;
    using Mesh = Engine::Ref<Engine::Mesh>;
    using Material = Engine::Ref<Engine::Material>;

    // --- Templates
    Object ChunkletGO, MovingGo, ItemGO, SignGo, Shadow, SimpleItemViewer, NewSurvivalItemViewer,
        foldedCreativeItemViewer, RecipeOutputItemViewer, CreativeItemViewerContainer, ItemViewer, NewShopItemViewer,
        CreativeItemViewer, WorldBanner, BlueprintBanner, WikiBanner, BargainViewer, MeshCollider, CubeCursor,
        TeammateBanner, FlyingSpriteView, SkinBanner, DummyPlayer, NetworkPlayer, LanguageBanner;
    Object ExplosionEffects, Weather, BlueprintArrow, InLoveParticle, EntityFireParticles, TraderTexturesSet;

    // --- Parents of what is made from them
    Object WorldBannersContainer, BlueprintBannersContainer, WikiBannersContainer, TradeBannersContainer,
        BargainViewersContainer, MeshCollidersContainer, HitIndicatorsContainer, AudioSourceContainer,
        TeammateBannersContainer, DroppableItemsContainer, FallingItemsContainer, SimpleItemViewersContainer,
        NewSurvivalItemViewersContainer, FoldedCreativeItemViewersContainer, CreativeItemViewerContainersContainer,
        RecipeOutputItemViewersContainer, ItemViewersContainer, NewShopItemViewersContainer,
        CreativeItemViewersContainer, ShopItemViewersContainer, SignsContainer, ChunksContainer, EntitiesContainer,
        BuildingBlueprintsContainer, SkinBannersContainer, LanguageBannerContainer, FlyingSpritesContainer;

    // --- Models
    ToolMeshes Tools;
    std::vector<Material> ToolMaterials;
    Mesh Bobber, FishingRod, Arrow, Rocket, Boat, Shield, PumpkinProjectile;
    Material BobberMaterial, FishingRodMaterial, ArrowMaterial, RocketMaterial, BoatMaterial, ShieldMaterial,
        PumpkinProjectileMaterial;
    ShaderBox Shaders;
    MobSkinSet MobSkins;
    Engine::Ref<Engine::Texture> GetPlayerDeathTexture(bool isGirl) const {
        return isGirl ? _playerGirlDeathTexture : _playerBoyDeathTexture;
    }

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnStart() override;

    // --- Block materials, by render layer. Renderers share them.
    // When a world starts; they go when it is left.
    void LoadMaterials();
    // `transparent`: with gaps between the leaves.
    Material ChunkletMaterial(int index, bool transparent) const;
    Material BlueprintPreviewMaterial(int index) const;
    Material FurniturePreviewMaterial(int index) const;
    int GetChunkletMaterialsCount() const;  // spare

    // The built-in set, and the one in use.
    Engine::Ref<BlockTextureMaterials> BlockTextureMaterialsDefaults() const { return _defaults; }
    Engine::Ref<BlockTextureMaterials> BlockTextureMaterialsCurrent() const { return _current; }
    // Shows the whole world with a copy of another set; what that leaves out is taken from the built-in one.
    void ApplyBlocksTextureChanges(Engine::Ref<BlockTextureMaterials> newBlockTextureMaterials);
    void ResetToDefaultBlocksTexture() { ApplyBlocksTextureChanges(_defaults); }
    // Renderers get copies of the materials of the set in use, which outlast the set.
    void UpdateCurrentBlockMaterials();

private:
    template <class Visit>
    void ForEachContainer(Visit visit);
    void ChangeUIMaterials();
    void OnEjectedGame();
    void RefreshChunks();

    Engine::Ref<Engine::Texture> _playerBoyDeathTexture, _playerGirlDeathTexture;
    Engine::Ref<BlockTextureMaterials> _defaults, _current;
    std::vector<Material> _chunkletMaterials, _blueprintPreviewMaterials, _furnitureMaterials;
};

}  // namespace Vantor::Cubora
