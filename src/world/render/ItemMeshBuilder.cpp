/*
 * Finds what to show for an item: a kind, a mesh and its materials. GetMesh goes from the special
 * to the general: furniture, blocks, tools and weapons, a short table of single models, and at
 * last the icon. GetMeshForItemFrame knows furniture, blocks and icons alone. Icons end in
 * GetSpriteMesh, which keeps its models in _sprites by name until the game is ejected; the other
 * meshes come from WorldObjects or are built anew for each call.
 */
#include "world/render/ItemMeshBuilder.h"

#include "common/ResourceManager.h"
#include "engine/graphics/Sprite.h"
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"
#include "furniture/FurnitureManager.h"
#include "items/Item.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/BlockSet.h"
#include "world/blocks/Is.h"
#include "world/render/MeshBuilder.h"
#include "world/render/MeshData.h"
#include "world/render/PixelMeshBuilder.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

namespace {

// Its place among the materials of tools.
size_t GetMaterialIndex(ItemMaterial material) {
    // The result is an index into WorldObjects' ToolMaterials, so the numbers have to follow the
    // order of that list. Materials without a case share 0.
    switch (material) {
        case ItemMaterial::Stone: return 1;
        case ItemMaterial::Iron: return 2;
        case ItemMaterial::Dimond: return 3;
        case ItemMaterial::Golden: return 4;
        case ItemMaterial::Bow: return 5;
        case ItemMaterial::Hammer: return 6;
        case ItemMaterial::Trowel: return 7;
        case ItemMaterial::Trident: return 8;
        case ItemMaterial::Crossbow: return 9;
        default: return 0;
    }
}

// These have a tool's properties, but are shown by their icon or a model of their own.
bool HasToolModel(const Item& item) {
    // The id is asked before the tool type, so these give false whatever their properties say.
    // Fishing_Rod then finds its row in GetMesh's table.
    switch (item.ItemId) {
        case ItemId::Shears:
        case ItemId::Flint_and_Steel:
        case ItemId::Fishing_Rod:
        case ItemId::Carrot_On_A_Stick:
        case ItemId::Crossbow: return false;
        default: return item.ItemProperties.Tool.ToolType != ToolType::None;
    }
}

// Crossbow has to be left out here as well as in HasToolModel: GetMesh takes the tool branch when
// either of the two says yes.
bool HasWeaponModel(const Item& item) {
    return item.ItemProperties.Weapon.WeaponType != WeaponType::None && item.ItemId != ItemId::Crossbow;
}

}  // namespace

ItemMeshBuilder::ItemMeshBuilder() {
    IServiceLocator::Current().EjectedGame().Subscribe(this, &ItemMeshBuilder::OnEjectedGame);
}

void ItemMeshBuilder::OnEjectedGame() {
    DropSubscriptions();
    // Drops the references that the cache holds to meshes and materials; the next request for a
    // name builds its model again.
    _sprites.clear();
}

bool ItemMeshBuilder::IsBlockMesh(const Item& item) {
    // The block table is asked for blocks alone. A block type that isn't listed below counts as a
    // mesh, so a new flat type needs a case here to be shown by its icon.
    if (!item.IsBlock) return false;
    switch (BlockSet::GetBlock(item.ItemId, item.DecorId).BlockType()) {
        case BlockType::Flat:
        case BlockType::Bed:
        case BlockType::Door:
        case BlockType::Torch:
        case BlockType::LilyPad:
        case BlockType::Sign:
        case BlockType::Painting:
        case BlockType::ItemFrame:
        case BlockType::Redstone:
        case BlockType::Button: return false;
        default: return true;
    }
}

ItemMeshBuilder::Mesh ItemMeshBuilder::GetBlockMesh(const BlockData& blockData) {
    // One cell in a box of 1 · 1 · 1, so the count matches what CreateMesh demands. It may still
    // give null after a failure, which is passed on.
    MeshData* data = MeshBuilder::CreateMesh({blockData}, Vector3i(1, 1, 1));
    if (!data) return nullptr;
    Mesh mesh = data->ToMesh();
    // The data goes back to its pool, so the mesh has to be made from it before this.
    data->Dispose();
    return mesh;
}

ItemMeshBuilder::Mesh ItemMeshBuilder::GetMeshFromBlocks(const std::vector<BlockData>& blocks, Vector3i size) {
    // size.z divides the index below, so zero can't be let through. size.y isn't read: the cells
    // form one flat layer.
    if (size.z < 1) throw std::invalid_argument("A row of blocks needs a length");
    std::vector<Engine::Vector3> vertices;
    std::vector<Engine::Color32> colours;
    std::vector<Engine::Vector2> uv;
    std::vector<int> triangles;
    for (int i = 0; i < int(blocks.size()); i++) {
        // Air and cells without a mesh add nothing, but i still counts them, so their place stays
        // empty and the others don't move up.
        const Mesh cell = blocks[size_t(i)].ItemId() == ItemId::Air ? nullptr : GetBlockMesh(blocks[size_t(i)]);
        if (!cell) continue;
        // Indices of a cell start at 0, so they are raised by the number of vertices gathered
        // before it. This has to come before the cell's own vertices are added.
        for (int part = 0; part < cell->SubMeshCount(); part++)
            for (int index : cell->Triangles(part)) triangles.push_back(int(vertices.size()) + index);
        // Whole-number division throughout. With size.x = 3 and size.z = 3, cell 5 gets x = 5 / 3
        // - 3 / 2 = 0 and z = 5 % 3 - 3 / 2 = 1. An even length of 4 runs from -2 to 1.
        const Engine::Vector3 place(float(i / size.z - size.x / 2), 0, float(i % size.z - size.z / 2));
        for (Engine::Vector3 vertex : cell->Vertices()) vertices.push_back(vertex + place);
        colours.insert(colours.end(), cell->Colors().begin(), cell->Colors().end());
        uv.insert(uv.end(), cell->Uv().begin(), cell->Uv().end());
    }
    Mesh mesh = Engine::Make<Engine::Mesh>();
    mesh->SetVertices(vertices);
    mesh->SetColors(colours);
    mesh->SetUv(uv);
    mesh->SetTriangles(triangles);
    return mesh;
}

ItemMeshBuilder::Mesh ItemMeshBuilder::GetToolMesh(const Item& item) {
    const ToolMeshes& tools = IServiceLocator::Current().WorldObjects()->Tools;
    // The tool type goes first; the weapon type counts when no case here fits. Null at the end
    // makes GetMesh fall back to the icon.
    switch (item.ItemProperties.Tool.ToolType) {
        case ToolType::Axe: return tools.Axe;
        case ToolType::Hoe: return tools.Hoe;
        case ToolType::Pickaxe: return tools.Pickaxe;
        case ToolType::Shovel: return tools.Showel;
        case ToolType::Hammer: return tools.Hammer;
        case ToolType::Trowel: return tools.Trowel;
        default: break;
    }
    switch (item.ItemProperties.Weapon.WeaponType) {
        case WeaponType::Sword: return tools.Sword;
        case WeaponType::Bow: return tools.Bow;
        case WeaponType::Trident: return tools.Trident;
        case WeaponType::Crossbow: return tools.Crossbow;
        default: return nullptr;
    }
}

ItemMeshBuilder::Model ItemMeshBuilder::GetMesh(const Item* item) {
    if (!item) return {};
    if (item->ItemId == ItemId::Furniture) {
        Model model{.Type = MeshType::Furniture};
        IServiceLocator::Current().FurnitureManager()->GetFurnitureItemMesh(*item, model.Mesh, model.Materials);
        return model;
    }
    if (IsBlockMesh(*item)) return {MeshType::Block, GetBlockMesh(item->MakeBlockData()), {}};

    const WorldObjects& objects = *IServiceLocator::Current().WorldObjects();
    if (HasToolModel(*item) || HasWeaponModel(*item)) {
        // An item that is both tool and weapon takes its material from the tool. The cast gives
        // both arms the base type, without which the two wouldn't fit into one expression.
        const BaseProperties& properties = HasToolModel(*item)
                                               ? static_cast<const BaseProperties&>(item->ItemProperties.Tool)
                                               : item->ItemProperties.Weapon;
        Mesh mesh = GetToolMesh(*item);
        // The index is checked against the list below: Trident has 8, so it needs at least nine
        // materials there.
        const size_t material = GetMaterialIndex(properties.ItemMaterial);
        // Without a model, the icon is better than an empty hand.
        if (mesh && material < objects.ToolMaterials.size())
            return {MeshType::Tool, mesh, {objects.ToolMaterials[material]}};
        return GetIconMesh(*item);
    }
    // The rows refer to the current WorldObjects, so the table is put together for each call. A
    // row whose mesh is null is passed over, and the item gets its icon.
    const struct {
        Orbweave::ItemId id;
        MeshType type;
        const Mesh& mesh;
        const Material& material;
    } models[] = {
        {ItemId::Bobber, MeshType::None, objects.Bobber, objects.BobberMaterial},
        {ItemId::Arrow, MeshType::Tool, objects.Arrow, objects.ArrowMaterial},
        {ItemId::PumpkinProjectile, MeshType::Tool, objects.PumpkinProjectile, objects.PumpkinProjectileMaterial},
        {ItemId::Fishing_Rod, MeshType::Tool, objects.FishingRod, objects.FishingRodMaterial},
        {ItemId::Rocket, MeshType::Entity, objects.Rocket, objects.RocketMaterial},
        {ItemId::Boat, MeshType::Entity, objects.Boat, objects.BoatMaterial},
        {ItemId::Shield, MeshType::Tool, objects.Shield, objects.ShieldMaterial},
    };
    for (const auto& model : models)
        if (model.id == item->ItemId && model.mesh) return {model.type, model.mesh, {model.material}};
    return GetIconMesh(*item);
}

ItemMeshBuilder::Model ItemMeshBuilder::GetMeshForItemFrame(const Item* item, Direction frameFaceDirection) {
    if (!item) return {};
    if (item->ItemId == ItemId::Furniture) return GetMesh(item);
    // Tools and the table's models are shown flat in a frame, unlike in GetMesh.
    if (!IsBlockMesh(*item)) return GetIconMesh(*item);
    // The turns below are made on this cell before its mesh is built, since the model carries no
    // rotation of its own.
    BlockData cell = item->MakeBlockData();
    if (Is::Stairs(item->ItemId)) cell.SetFaceDirection(BlockHelper::GetMinus90Direction(frameFaceDirection));
    if (item->ItemId == ItemId::Piston) cell.SetFaceDirection(Direction::Up);
    return {MeshType::Block, GetBlockMesh(cell), {}};
}

ItemMeshBuilder::Model ItemMeshBuilder::GetIconMesh(const Item& item) {
    auto icon = IServiceLocator::Current().ResourceManager()->GetItemIcon(item.ItemId, item.DecorId);
    // GetSpriteMesh reads the sprite's name at once, so a missing icon has to be caught here. The
    // empty model has a null mesh.
    return icon ? GetSpriteMesh(icon) : Model{};
}

ItemMeshBuilder::Model ItemMeshBuilder::GetSpriteMesh(const Engine::Ref<Engine::Sprite>& sprite) {
    // The depth factor is six times the other two: 0.140625 / 0.0234375 = 6.
    constexpr Engine::Vector3 IconScale{0.0234375f, 0.0234375f, 0.140625f};
    return GetSpriteMesh(sprite, IconScale, false);
}

ItemMeshBuilder::Model ItemMeshBuilder::GetSpriteMesh(const Engine::Ref<Engine::Sprite>& sprite, Engine::Vector3 scale,
                                                      bool forClouds) {
    // The name alone is the key: a later call with another scale or another forClouds gets the
    // model of the first. One lookup both finds and inserts.
    auto [entry, isNew] = _sprites.try_emplace(sprite->name);
    Model& model = entry->second;
    if (isNew) {
        // The colour is the light: none of its own, all of the sky's and of the blocks'.
        constexpr Engine::Color FullLight{0, 1, 1, 1};
        auto material =
            Engine::Make<Engine::Material>(IServiceLocator::Current().WorldObjects()->Shaders.UnlitColoredSkylighted);
        material->SetMainTexture(sprite->GetTexture());
        material->SetColor(FullLight);
        model = {MeshType::Sprite,
                 PixelMeshBuilder(MeshQuality::Medium).BuildMesh(sprite, scale, true, forClouds),
                 {material}};
    }
    return model;
}

}  // namespace Vantor::Cubora
