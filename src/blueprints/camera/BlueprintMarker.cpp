/*
 * Holds the box that a player moves, sizes and turns to frame or place a blueprint. A centre cell,
 * a size and a rotation define it; from them follow the object's position and the origin from
 * which the cells are walked. Changes to these lead to a new check of the covered volume, whose
 * result is kept and shown as the colour. With a blueprint given to Init the checks are stricter
 * than for a plain box.
 */
#include "blueprints/camera/BlueprintMarker.h"

#include <algorithm>

#include "blueprints/camera/GridBox.h"
#include "common/Utils.h"
#include "engine/core/Engine.h"
#include "engine/graphics/Material.h"
#include "frame/DebugVantor.h"
#include "frame/records/ShaderProperties.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "player/INetworkPlayer.h"
#include "world/blocks/Is.h"
#include "world/render/MeshBuilder.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(BlueprintMarker);

constexpr float MarkerRecheckSeconds = 0.25f;  // while it stands still
constexpr float TopViewAlpha = 0.85f, HiddenEdgesAlpha = 0.3f;
constexpr Engine::Color OverBuildings{1, 0.55f, 0.1f, 1};

static bool IsLiquid(ItemId id) {
    using enum ItemId;
    return id == Flowing_Water || id == Flowing_Lava || id == Water_Bucket || id == Lava_Bucket;
}

// What land has by nature, with its trees, plants and ores. The cobblestone of a few boulders counts as built.
static bool IsLand(const BlockData& b) {
    using enum ItemId;
    const ItemId id = b.ItemId();
    // Polished stone and carved sandstone are made.
    if (id == Stone) return b.DecorId() == 0 || b.DecorId() % 2 == 1;
    if (id == Sandstone) return b.DecorId() == 0;
    return Is::GasOrLiquid(id) || Is::Ore(id) || Is::Crops(id) || Is::Flower(id) || Is::Mushroom(id) ||
           Is::OneOf(id, Bedrock, Grass_Block, Dirt, Sand, Gravel, Clay_Block, Hardened_Clay, Stained_Clay, Mycelium,
                     Snow, Snow_Block, Ice, Packed_Ice, Obsidian, Glowing_Redstone_Ore) ||
           Is::OneOf(id, Sapling, Wood, Leaves, Vines, Cocoa, Shrub, Dead_Bush, Cactus, Sugar_Canes, Lily_Pad, Pumpkin,
                     Melon_block, Fire) ||
           Is::OneOf(id, Netherrack, Soul_Sand_Block, Magma_Block, Glowstone, Nether_Wart, Nether_Wart_Block);
}

void BlueprintMarker::Fields(Engine::FieldList& fields) {
    fields("box", _box)("topView", _topView);
}

void BlueprintMarker::Init(Engine::Vector3 position, IServiceLocator& container, Blueprint* blueprint) {
    _container = &container;
    _isPlaceMode = blueprint != nullptr;
    _storedCenter = Utils::ToV3i(position);
    // The rotation has to be reset before Resize, whose position and check depend on it.
    SetRotation(Blueprint::Rotation::Degree0);
    _topView->SetMesh(nullptr);
    if (blueprint) ShowTopView(*blueprint);
    Resize(blueprint ? blueprint->Size : Vector3i(1, 1, 1));
}

void BlueprintMarker::ShowTopView(Blueprint& blueprint) {
    const Vector3i size = blueprint.Size;
    // Centres the mesh on the object: with 4 cells the shift is -1.5, so they lie from -1.5 to
    // 1.5. The height passed below is 1, as one layer is drawn.
    const Engine::Vector3 shift = (Engine::Vector3::One - Utils::ToV3(size)) / 2;
    MeshBuilder::GetBlueprintMesh(blueprint.BaseBlocks(), {size.x, 1, size.z}, *_topView, shift, 1);
    // The materials may come from the middle of a fade.
    for (const auto& material : _topView->OwnMaterials()) material->SetFloat(Constants::FadePropId, 1);
}

// --- Place and size

bool BlueprintMarker::IsCrosswise() const {
    return _rotation == Blueprint::Rotation::Degree90 || _rotation == Blueprint::Rotation::Degree270;
}

Vector3i BlueprintMarker::Turned(Vector3i offset) const {
    // One quarter turn a step: (3, 0, 1) becomes (1, 0, -3), then (-3, 0, -1).
    for (int turn = 0; turn < int(_rotation); turn++) offset = {offset.z, offset.y, -offset.x};
    return offset;
}

Vector3i BlueprintMarker::Origin() const {
    // The cell where the blueprint's own (0, 0, 0) lands, which after a turn needn't be the lowest
    // corner. With 4 cells along x and the middle at 10.5, it is 9 unturned and 12 after a half
    // turn.
    return Utils::ToV3i(Position() - Utils::ToV3(Turned(_size - Vector3i(1, 1, 1))) / 2);
}

void BlueprintMarker::Place(Vector3i cell, const BlockData& surface) {
    const Vector3i centre = cell + Vector3i(0, _size.y / 2, 0);
    // A resting marker is still checked again now and then, since blocks and players around it
    // change.
    if (centre == _storedCenter && Engine::Clock::Now() - _lastPlaceTime < MarkerRecheckSeconds) return;
    _lastPlaceTime = Engine::Clock::Now();
    _storedCenter = centre;
    AdjustPosition();
    // Such ground rules the place out whatever the volume holds, so the walk through the cells is
    // spared.
    if (surface.IsBlueprint() || IsLiquid(surface.ItemId())) return SetValid(false);
    CheckVolume();
}

// The middle of an even number of cells lies between two.
void BlueprintMarker::AdjustPosition() {
    const auto between = [](int cells) { return cells % 2 == 0 && cells != 0 ? 0.5f : 0.0f; };
    const int alongX = IsCrosswise() ? _size.z : _size.x, alongZ = IsCrosswise() ? _size.x : _size.z;
    // Along y the half is taken off, because Place has gone up by half the size: for 4 layers, 2 -
    // 0.5 = 1.5 is the middle of layers 0 to 3.
    GetTransform().SetPosition(Utils::ToV3(_storedCenter) +
                               Engine::Vector3(between(alongX), -between(_size.y), between(alongZ)));
}

void BlueprintMarker::Resize(Vector3i size) {
    _size = size;
    _box->SetMesh(MakeGridBox(Utils::ToV3(size)));
    AdjustPosition();
    CheckVolume();
}

void BlueprintMarker::SizeY(int delta) {
    // At least one layer, at most what the settings allow.
    Resize({_size.x, std::min(std::max(_size.y + delta, 1), _container->GameSettings()->MaxBlueprintSizeY()), _size.z});
}

bool BlueprintMarker::IsWidthAlongX() const {
    const float yaw = _camera->EulerAngles().y;
    // Yaws near 0 and 180 look along z, which puts the world's x across the view. A quarter turn
    // of the box swaps its own sides, hence the comparison below.
    const bool looksAlongZ = yaw > 315 || yaw < 45 || (yaw > 135 && yaw < 225);
    return looksAlongZ != IsCrosswise();
}

Vector3i BlueprintMarker::SizeInView() const {
    return IsWidthAlongX() ? _size : Vector3i{_size.z, _size.y, _size.x};
}

void BlueprintMarker::SizeXZ(int delta, bool horizontal) {
    Vector3i size = _size;
    // At a yaw of 90 on an unturned box the width is z, so a horizontal change goes to z and the
    // other to x.
    int32_t& side = horizontal == IsWidthAlongX() ? size.x : size.z;
    side = std::min(std::max(side + delta, 1), _container->GameSettings()->MaxBlueprintSizeXZ());
    Resize(size);
}

void BlueprintMarker::SetRotation(Blueprint::Rotation rotation) {
    _rotation = rotation;
    GetTransform().SetLocalEulerAngles({0, 90.0f * float(rotation), 0});
}

void BlueprintMarker::Rotate() {
    // For a plain box the swapped sides cancel the turn: 4 by 2 becomes 2 by 4, turned crosswise,
    // and still covers 4 along x.
    SetRotation(Blueprint::Rotation((int(_rotation) + 1) % 4));
    // A box keeps the cells that it frames.
    if (!_isPlaceMode) return Resize({_size.z, _size.y, _size.x});
    AdjustPosition();
    CheckVolume();
}

std::shared_ptr<Blueprint> BlueprintMarker::CaptureBlueprint() const {
    auto blueprint = std::make_shared<Blueprint>();
    blueprint->Take(Origin(), _size, _rotation);
    return blueprint;
}

// --- Where it may stand

void BlueprintMarker::CheckVolume() {
    // A check that throws is logged and counts as a failed one, so the marker turns red and the
    // frame goes on.
    try {
        SetValid(CheckSelectionValidPlace() && CheckSelectionInRange());
    } catch (const std::exception&) {
        DebugVantor::LogException();
        SetValid(false);
    }
}

bool BlueprintMarker::CheckSelectionValidPlace() {
    // The columns can only set this flag, so each check must begin by clearing it.
    _coversBuildings = false;
    const Vector3i origin = Origin();
    if (origin.y < 0 || origin.y + _size.y >= Chunk::SIZE_Y) return false;

    // Gathered once for the whole check and not for each column.
    std::vector<Vector3i> playerCells;
    for (const INetworkPlayer* player : _container->Network()->PlayerManager()->GetPlayers())
        playerCells.insert(playerCells.end(), {player->CurrentPosWorld(), player->CurrentPosWorld() + Vector3i::Up});

    for (int x = 0; x < _size.x; x++) {
        for (int z = 0; z < _size.z; z++)
            if (!IsColumnFree(origin + Turned({x, 0, z}), playerCells)) return false;
    }
    return true;
}

bool BlueprintMarker::IsColumnFree(Vector3i bottom, const std::vector<Vector3i>& playerCells) {
    IWorld& world = *_container->World();
    // All cells of a column share x and z, so one chunk serves them all.
    const Chunk* chunk = world.GetChunk(bottom);
    if (!chunk || !chunk->IsRendered() || !world.CanChangeBlock(bottom)) return false;

    for (Vector3i cell = bottom; cell.y < bottom.y + _size.y; cell.y++) {
        // The mask gives the place within the chunk for negative cells too: -1 & 15 is 15.
        const BlockData block = chunk->GetBlock(cell.x & 15, cell.y, cell.z & 15);
        if (block.IsBlueprint() || block.ItemId() == ItemId::Bedrock) return false;
        // A plain box may frame liquids and players; blueprints and bedrock rule it out as well.
        if (!_isPlaceMode) continue;
        if (IsLiquid(block.ItemId()) || std::ranges::count(playerCells, cell)) return false;
        // Covered buildings don't forbid the place, they merely change the colour.
        _coversBuildings |= !IsLand(block);
    }
    return true;
}

// Both corners keep away from the edge of the loaded world.
bool BlueprintMarker::CheckSelectionInRange() const {
    const auto inRange = [this](Vector3i cell) {
        const Chunk* chunk = _container->World()->GetChunk(cell);
        return chunk && !chunk->IsEdgeChunk();
    };
    // The far corner is taken one step past the last cell along x and z.
    return inRange(Origin()) && inRange(Origin() + Turned({_size.x, 0, _size.z}));
}

void BlueprintMarker::SetValid(bool valid) {
    _valid = valid;
    // Red outranks the warning colour, so a flag left from a check that broke off early doesn't
    // show.
    Engine::Color colour = !valid ? Engine::Color::Red : _coversBuildings ? OverBuildings : Engine::Color::White;
    _box->OwnMaterials()[0]->SetColor(colour);
    colour.a = HiddenEdgesAlpha;
    _box->OwnMaterials()[1]->SetColor(colour);
    colour.a = TopViewAlpha;
    for (const auto& material : _topView->OwnMaterials()) material->SetColor(colour);
}

}  // namespace Vantor::Cubora
