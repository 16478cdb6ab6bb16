/*
 * Names the template's fields for the engine, makes the parents it lacks, and keeps the block
 * materials in step with the texture set in use. For each game LoadMaterials comes first: it
 * copies the built-in set, which completes whatever set is applied later. Applying a set refills
 * three lists of material copies, from which the accessors serve by layer, and then refreshes the
 * chunks. Leaving the game destroys the sets and empties the lists, so the accessors throw until
 * the next load.
 */
#include "world/render/WorldObjects.h"

#include <fmt/format.h>

#include "engine/resources/Assets.h"
#include "frame/events/Signal.h"
#include "frame/records/FixedConstants.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/TaskErrors.h"
#include "shared/types/SubmeshID.h"
#include "shared/util/EnumNames.h"
#include "world/render/BlockTextureMaterials.h"
#include "world/render/ChunkletGO.h"
#include "world/storage/Chunk.h"
#include "world/storage/Chunklet.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(WorldObjects);

// --- The template

#define FIELD(name) fields(#name, name)
// Until its content is made.
#define MAY_BE_EMPTY(name) fields.Optional(#name, name)

// FIELD uses the member's own name as its key, so renaming a member, odd spelling or not, also
// changes the key that the template has to carry.
void ToolMeshes::Fields(Engine::FieldList& fields) {
    FIELD(Pickaxe), FIELD(Showel), FIELD(Axe), FIELD(Hoe), FIELD(Sword), FIELD(Bow), FIELD(Hammer), FIELD(Trowel),
        FIELD(Trident), FIELD(Crossbow);
}

void ShaderBox::Fields(Engine::FieldList& fields) {
    FIELD(UnlitColoredSkylighted), FIELD(UnlitColoredTextured), FIELD(UnlitColoredTextureColorizer), FIELD(HandItem),
        FIELD(HandItemOpaque), FIELD(HandItemTransparent), FIELD(FireSelf), FIELD(HandItemOpaqueEnchanted),
        FIELD(ArmorEnchanted), FIELD(ShadowFast), FIELD(ShadowCircle), FIELD(UIItem), FIELD(UIItemEnchanted),
        FIELD(MaskUIMaterial), FIELD(EnchantTex);
}

void MobSkinSet::Fields(Engine::FieldList& fields) {
    MAY_BE_EMPTY(WolfNormal), MAY_BE_EMPTY(WolfTammed);
}

#define VISIT(name) visit(#name, name)

// The one list of parents, used both to read them in Fields and to make them in OnCreate. A parent
// added to the class but not here would be neither read nor made.
template <class Visit>
void WorldObjects::ForEachContainer(Visit visit) {
    VISIT(WorldBannersContainer), VISIT(BlueprintBannersContainer), VISIT(WikiBannersContainer),
        VISIT(TradeBannersContainer), VISIT(BargainViewersContainer), VISIT(MeshCollidersContainer),
        VISIT(HitIndicatorsContainer), VISIT(AudioSourceContainer), VISIT(TeammateBannersContainer),
        VISIT(DroppableItemsContainer), VISIT(FallingItemsContainer), VISIT(SimpleItemViewersContainer),
        VISIT(NewSurvivalItemViewersContainer), VISIT(FoldedCreativeItemViewersContainer),
        VISIT(CreativeItemViewerContainersContainer), VISIT(RecipeOutputItemViewersContainer),
        VISIT(ItemViewersContainer), VISIT(NewShopItemViewersContainer), VISIT(CreativeItemViewersContainer),
        VISIT(ShopItemViewersContainer), VISIT(SignsContainer), VISIT(ChunksContainer), VISIT(EntitiesContainer),
        VISIT(BuildingBlueprintsContainer), VISIT(SkinBannersContainer), VISIT(LanguageBannerContainer);
    // Written out because its key differs from the member's name, which VISIT would have used.
    visit("FlyingCoinsContainer", FlyingSpritesContainer);
}

void WorldObjects::Fields(Engine::FieldList& fields) {
    FIELD(ChunkletGO), FIELD(MeshCollider);
    MAY_BE_EMPTY(MovingGo), MAY_BE_EMPTY(ItemGO), MAY_BE_EMPTY(SignGo), MAY_BE_EMPTY(Shadow),
        MAY_BE_EMPTY(SimpleItemViewer), MAY_BE_EMPTY(NewSurvivalItemViewer), MAY_BE_EMPTY(foldedCreativeItemViewer),
        MAY_BE_EMPTY(RecipeOutputItemViewer), MAY_BE_EMPTY(CreativeItemViewerContainer), MAY_BE_EMPTY(ItemViewer),
        MAY_BE_EMPTY(NewShopItemViewer), MAY_BE_EMPTY(CreativeItemViewer), MAY_BE_EMPTY(WorldBanner),
        MAY_BE_EMPTY(BlueprintBanner), MAY_BE_EMPTY(WikiBanner), MAY_BE_EMPTY(BargainViewer), MAY_BE_EMPTY(CubeCursor),
        MAY_BE_EMPTY(TeammateBanner), MAY_BE_EMPTY(FlyingSpriteView), MAY_BE_EMPTY(SkinBanner),
        MAY_BE_EMPTY(DummyPlayer), MAY_BE_EMPTY(NetworkPlayer), MAY_BE_EMPTY(LanguageBanner);
    MAY_BE_EMPTY(ExplosionEffects), MAY_BE_EMPTY(Weather), MAY_BE_EMPTY(BlueprintArrow), MAY_BE_EMPTY(InLoveParticle),
        MAY_BE_EMPTY(EntityFireParticles), MAY_BE_EMPTY(TraderTexturesSet);
    // Optional, since OnCreate makes those that are left out.
    ForEachContainer([&](const char* name, Object& container) { fields.Optional(name, container); });

    FIELD(Tools), FIELD(ToolMaterials), FIELD(Bobber), FIELD(BobberMaterial), FIELD(FishingRod),
        FIELD(FishingRodMaterial), FIELD(Arrow), FIELD(ArrowMaterial), FIELD(Rocket), FIELD(RocketMaterial),
        FIELD(Boat), FIELD(BoatMaterial), FIELD(Shield), FIELD(ShieldMaterial), FIELD(Shaders), FIELD(MobSkins);
    MAY_BE_EMPTY(PumpkinProjectile), MAY_BE_EMPTY(PumpkinProjectileMaterial);
    // Written out because the keys lack the members' leading underscore.
    fields("PlayerBoyDeathTexture", _playerBoyDeathTexture)("PlayerGirlDeathTexture", _playerGirlDeathTexture);
}

void WorldObjects::OnCreate() {
    ForEachContainer([this](const char* name, Object& container) {
        // A parent that the template gave is kept. A new one becomes a child of this object, named
        // by its key.
        if (!container) container = Engine::SceneObject::Create(name, &GetTransform());
    });
}

void WorldObjects::OnStart() {
    // Both events are needed, as the interface is there in the menu and in the game. Without a
    // locator the materials keep their own render queue.
    if (IServiceLocator* locator = IServiceLocator::Instance()) {
        locator->InjectedMenu().Subscribe(this, &WorldObjects::ChangeUIMaterials);
        locator->InjectedGame().Subscribe(this, &WorldObjects::ChangeUIMaterials);
    }
}

// They stand among the interface's other pictures.
void WorldObjects::ChangeUIMaterials() {
    // Changes the shared materials themselves, so everything that uses them follows. Either may be
    // null.
    for (const Material& material : {Shaders.UIItemEnchanted, Shaders.MaskUIMaterial})
        if (material) material->SetRenderQueue(Engine::Material::DefaultUI()->RenderQueue());
}

// --- Block materials

void WorldObjects::LoadMaterials() {
    const std::string name =
        fmt::format("Art/{}/MaterialTextures/BlockTextureMaterialsDefault", NameOf(Constants::CLONE));
    // A copy, because OnEjectedGame destroys this set and the loaded asset must survive for the
    // next game.
    _defaults = Engine::Need(Engine::Assets::Load<BlockTextureMaterials>(name).Get()).DeepCopy();
    // Needs _defaults to be set, as the set being applied is also the one that fills the gaps.
    ResetToDefaultBlocksTexture();
    IServiceLocator::Current().EjectedGame().Subscribe(this, &WorldObjects::OnEjectedGame);
}

void WorldObjects::OnEjectedGame() {
    // Drops this one subscription only. DropSubscriptions would also end those of OnStart, which
    // are made once and serve every later game; LoadMaterials makes this one anew.
    IServiceLocator::Instance()->EjectedGame().Unsubscribe(this, &WorldObjects::OnEjectedGame);
    // Right after a reset both may be the same set, which must be destroyed only once.
    if (_current && _current != _defaults) _current->DeepDestroy();
    if (_defaults) _defaults->DeepDestroy();
    _current = _defaults = nullptr;
    _chunkletMaterials = _blueprintPreviewMaterials = _furnitureMaterials = {};
}

static std::vector<WorldObjects::Material> CopiesOf(const BlockTextureMaterials::Family& family) {
    std::vector<WorldObjects::Material> copies;
    // An empty slot still takes its place as null. If it were skipped, each later layer would move
    // down by one and the accessors would give the wrong material.
    for (const ChunkletMaterials& slot : family)
        copies.push_back(slot.HighMaterial ? slot.HighMaterial->Copy() : nullptr);
    return copies;
}

// Fills the lists only. Chunks already on show keep their former copies until RefreshChunks runs.
void WorldObjects::UpdateCurrentBlockMaterials() {
    _chunkletMaterials = CopiesOf(_current->Chunklet);
    _blueprintPreviewMaterials = CopiesOf(_current->BlueprintPreview);
    _furnitureMaterials = CopiesOf(_current->FurniturePreview);
}

// Of leaves without gaps, the one with gaps.
static int WithGaps(int layer) {
    return layer == int(SubmeshID::Leaves) ? int(SubmeshID::Blocks) : layer;
}

WorldObjects::Material WorldObjects::ChunkletMaterial(int index, bool transparent) const {
    // Asked for leaves with gaps, it gives the entry of Blocks; without, the leaves' own. An index
    // beyond the list throws, as does any index before LoadMaterials.
    return _chunkletMaterials.at(size_t(transparent ? WithGaps(index) : index));
}

// Previews show leaves with gaps in every case, so there is no choice as in ChunkletMaterial.
WorldObjects::Material WorldObjects::BlueprintPreviewMaterial(int index) const {
    return _blueprintPreviewMaterials.at(size_t(WithGaps(index)));
}

WorldObjects::Material WorldObjects::FurniturePreviewMaterial(int index) const {
    return _furnitureMaterials.at(size_t(WithGaps(index)));
}

int WorldObjects::GetChunkletMaterialsCount() const {
    return int(_chunkletMaterials.size());
}

void WorldObjects::ApplyBlocksTextureChanges(Engine::Ref<BlockTextureMaterials> newBlockTextureMaterials) {
    if (!newBlockTextureMaterials) return;
    // Held until the end, so that the old set is still whole while the chunks change over.
    const auto previous = _current;
    // Another set is copied because Complete changes it and a later call destroys it; the caller's
    // own stays as it was.
    _current = newBlockTextureMaterials->IsDefault() ? newBlockTextureMaterials : newBlockTextureMaterials->DeepCopy();
    // Must come before the lists are filled, or the gaps would be copied as null materials.
    _current->Complete(*_defaults);
    UpdateCurrentBlockMaterials();
    RefreshChunks();
    // There is no previous set on the first call. Applying the same set again must not destroy it,
    // and a default one is spared because later sets are completed from it.
    if (previous && previous != _current && !previous->IsDefault()) previous->DeepDestroy();
}

void WorldObjects::RefreshChunks() {
    const IServiceLocator* locator = IServiceLocator::Instance();
    // LoadMaterials may get here before there is a world, and then no chunk needs refreshing.
    if (!locator || !locator->GameInjected() || !locator->World()) return;
    for (const Chunk* chunk : locator->World()->GetAllChunks()) {
        if (!chunk->IsStable()) continue;
        // A section without a view has no renderer to update.
        for (const auto& chunklet : chunk->Chunklets())
            if (auto view = chunklet->ChunkletGo()) LogErrorsOf([&] { view->RefreshMaterials(); });
    }
}

}  // namespace Vantor::Cubora
