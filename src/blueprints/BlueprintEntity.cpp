/*
 * Leads the player from cell to cell of a planned box and ends the blueprint when no cell is left.
 * Each frame checks the selected cell, and only when that is no longer a visible plan does
 * FindNextBlock search the box for another. The selection is also kept in AdditionalData, from
 * which Init takes it up again. Guides lists the entities in use from Init until they go to the
 * pool or are destroyed; it has no lock, so RemoveAt moves its work to the main thread.
 */
#include "blueprints/BlueprintEntity.h"

#include <algorithm>

#include "blueprints/Blueprint.h"
#include "blueprints/BlueprintData.h"
#include "blueprints/BlueprintManager.h"
#include "blueprints/BlueprintWorldExtention.h"
#include "common/SceneCopies.h"
#include "common/Utils.h"
#include "engine/core/SceneObject.h"
#include "engine/core/Transform.h"
#include "entities/EntityData.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/views/EntityGo.h"
#include "entities/views/FireParticleSystemComponent.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/TaskErrors.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "player/IClientPlayerController.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "world/generation/GeneratorClientRemote.h"
#include "world/render/WorldObjects.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// Its additional data.
enum GuideData { PackedSize, PackedSelection, GuideDataCount };

// Never destroyed: pools may end after the statics.
std::vector<BlueprintEntity*>& Guides() {
    static auto& guides = *new std::vector<BlueprintEntity*>;
    return guides;
}

// Matches the exact corner, not the box around it. Disposed guides may still be listed and are
// skipped.
BlueprintEntity* GuideAt(Vector3i corner) {
    const auto guide = std::ranges::find_if(
        Guides(), [&](const BlueprintEntity* each) { return !each->IsDisposed() && each->VoxelPosition() == corner; });
    return guide == Guides().end() ? nullptr : *guide;
}

}  // namespace

BlueprintEntity::BlueprintEntity(IServiceLocator* container) : Entity(container, EntityId::Blueprint) {
    AddVantorComponent(
        std::make_unique<FireParticleSystemComponent>(container, *this, EntityFireParticleSystemType::Disable), false);
}

// Covers guides that are destroyed without going through the pool; for one that was pooled this
// finds nothing to erase.
BlueprintEntity::~BlueprintEntity() {
    std::erase(Guides(), this);
}

void BlueprintEntity::Spawn(IServiceLocator& container, Vector3i corner, Vector3i size, const std::string& uid) {
    // Only the size is packed, one entry where a saved guide has two. By that Init knows that this
    // one is new.
    const EntityData guide{
        .Id = EntityId::Blueprint, .Pos = corner, .AdditionalData = {CellBox::Pack(size)}, .StrData = uid};
    container.SpawnManager()->ObligateSpawn(container.World()->GetChunk(corner), guide);
}

const std::vector<BlueprintEntity*>& BlueprintEntity::ActiveEntities() {
    return Guides();
}

void BlueprintEntity::ClearActiveEntities() {
    Guides().clear();
}

// --- Life

void BlueprintEntity::Init(Cubora::Chunk* chunk, const EntityData& entityData, InitOptions options) {
    Entity::Init(chunk, entityData, {.loaded = options.loaded});
    _checkSelectionEnabled = true;
    _uid = entityData.StrData;
    Guides().push_back(this);

    // Must be read before the resize, which fills the missing entries with zeros and makes a new
    // guide look like a loaded one.
    const bool isNew = AdditionalData.size() < GuideDataCount;
    AdditionalData.resize(GuideDataCount);
    // Remembered now, because FindNextBlock may overwrite the packed selection and removes any
    // arrow. For the same reason the arrow is added last.
    const bool isAtStart = AdditionalData[PackedSelection] == 0;
    _size = CellBox::Unpack(AdditionalData[PackedSize]);
    _selectionPos = CellBox::Unpack(AdditionalData[PackedSelection]);
    UpdateSelectionView();
    // With nothing left to build it finishes in its first frame, when its instance is there.
    isNew ? FindNextBlock() : CheckSelectionPosition();
    if (isAtStart) AddArrow();
}

void BlueprintEntity::InitView() {
    View()->GetTransform().SetPosition(Position());
    _selection = View()->GetTransform().Child(0);
}

// The arrow hangs on the selection, so it goes first, while that is still there.
void BlueprintEntity::OnPutToPool() {
    RemoveArrow();
    _selection = nullptr;
    Entity::OnPutToPool();
    std::erase(Guides(), this);
}

void BlueprintEntity::GetEntityData(EntityData& entityData) const {
    Entity::GetEntityData(entityData);
    entityData.StrData = _uid;
}

// A box without extent in the corner; the size of the blueprint plays no part in it.
Engine::Box BlueprintEntity::BoundBox() const {
    return {Utils::ToV3(VoxelPosition()), Engine::Vector3::Zero};
}

void BlueprintEntity::OnUpdate() {
    // Outside creative worlds the plan can't be finished by hand, so its cells are erased along
    // with the guide.
    if (Container->GameData()->WorldData.GameType != GameType::Creative) return Destroy();
    // Finishing disposes of this entity, so nothing after it may run in this frame.
    if (_checkSelectionEnabled && !CheckSelectionPosition()) return DoOnFinishActions();
    if (!_arrow) return;
    Engine::Transform& arrow = _arrow->GetTransform();
    const Engine::Vector3 player = Container->LocalPlayer()->TrPosition();
    // The target has the arrow's own height, so it turns towards the player without tilting up or
    // down.
    arrow.LookAt({player.x, arrow.Position().y, player.z});
}

// --- The next cell

bool BlueprintEntity::CheckSelectionPosition() {
    const BlockData selected = BlueprintWorldExtention::PlaceOf(*Container->World(), WorldSelectionPos()).BlockData();
    return selected.IsVisibleBlueprint() || FindNextBlock();
}

// True means that the blueprint isn't finished, whether or not a cell was found; false makes
// OnUpdate finish it. So each case in which the cells can't be judged has to return true.
bool BlueprintEntity::FindNextBlock() {
    IWorld& world = *Container->World();
    const Vector3i corner = VoxelPosition();
    // Visitors can't build, and from the other dimension its cells can't be seen.
    if (Container->InMultiplayerWorld() || world.GetChunk(corner) != Chunk()) return true;
    RemoveArrow();

    // The first hidden cell that could be built, used only if the search finds no visible one.
    std::optional<Vector3i> hidden;
    const Cubora::Chunk* column = nullptr;
    // From the bottom up, so lower layers are offered first. Layers above the top of the world are
    // left out, as they could never be built.
    for (int y = 0; y < _size.y && corner.y + y < Cubora::Chunk::SIZE_Y; y++)
        for (int x = 0; x < _size.x; x++)
            for (int z = 0; z < _size.z; z++) {
                const BlockDataPosition place = BlueprintWorldExtention::PlaceOf(world, corner + Vector3i(x, y, z));
                // A column that isn't there or is still awaited may hold planned cells, so the
                // search gives up for now. The exchange asks about a column only when it differs
                // from that of the cell before.
                if (!place.Chunk || (std::exchange(column, place.Chunk) != place.Chunk &&
                                     GeneratorClientRemote::IsAwaited(place.Chunk->WorldPos())))
                    return true;
                const BlockData cell = place.BlockData();
                // Cells that can't be built are passed over, so they alone don't keep the
                // blueprint open. CanBuildBlock comes last and is asked only for cells that would
                // be chosen.
                if (!cell.IsBlueprint() || (hidden && !cell.IsVisible()) ||
                    !BlueprintWorldExtention::CanBuildBlock(*Container, place.WorldPos))
                    continue;
                if (cell.IsVisible()) {
                    SetSelectionPos({x, y, z});
                    return true;
                }
                hidden = {x, y, z};
            }
    if (!hidden) return false;

    const BlockDataPosition place = BlueprintWorldExtention::PlaceOf(world, corner + *hidden);
    BlockData cell = place.BlockData();
    // Without this the player would have nothing to aim at when all that is left is hidden.
    cell.SetIsVisible(true);
    if (cell.IsBlueprint()) place.SetBlock(cell, {.Render = true});
    SetSelectionPos(*hidden);
    return true;
}

// Field, packed data and view must change together: the field answers WorldSelectionPos, the data
// restores the cell in Init, and the view shows it. The cell is relative to the corner: (1, 0, 2)
// from a corner at (10, 64, 20) is (11, 64, 22) in the world.
void BlueprintEntity::SetSelectionPos(Vector3i cell) {
    _selectionPos = cell;
    AdditionalData[PackedSelection] = CellBox::Pack(cell);
    OnAdditionalDataChanged();
    UpdateSelectionView();
}

void BlueprintEntity::UpdateSelectionView() {
    if (_selection) _selection->SetLocalPosition(Utils::ToV3(_selectionPos));
}

void BlueprintEntity::AddArrow() {
    const auto& arrow = Container->WorldObjects()->BlueprintArrow;
    if (arrow && _selection) _arrow = Helper::AddChild(_selection.Get(), *arrow);
}

void BlueprintEntity::RemoveArrow() {
    // The field is emptied before the arrow is destroyed, so calling this again does nothing.
    if (const auto arrow = std::exchange(_arrow, nullptr)) Engine::Destroy(arrow);
}

// --- Its ends

void BlueprintEntity::RemoveAt(IServiceLocator& container, Vector3i corner) {
    // The guide is looked up inside the task, since it may be gone by the time that runs. The
    // container is held by reference and must outlive the task.
    InvokeInMainThread([&container, corner] {
        BlueprintEntity* guide = GuideAt(corner);
        if (!guide) return;
        // Otherwise an update before the disposal could find no planned cells left and finish the
        // blueprint.
        guide->SetCheckSelectionState(false);
        container.SpawnManager()->DisposeEntity(guide->Chunk(), guide);
    });
}

// True only says that there was a guide; it may still have been destroyed as spoilt or left to the
// worker.
bool BlueprintEntity::FinishAt(Vector3i corner) {
    BlueprintEntity* guide = GuideAt(corner);
    if (guide) guide->DoOnFinishActions();
    return guide != nullptr;
}

void BlueprintEntity::Destroy() {
    // Taken before the disposal, as the later steps need the corner to find the planned cells and
    // the instance.
    const Vector3i corner = VoxelPosition();
    LogErrorsOf([&] { RaiseDeathDisposedAction(); });
    LogErrorsOf([&] { Container->SpawnManager()->DisposeEntity(Chunk(), this); });
    LogErrorsOf([&] { BlueprintWorldExtention::EraceBlueprintBlocks(corner, _size, *Container); });
    GameAnalyticsController::Instance().SendBlueprintBuildManualDestroy(_uid);
    Container->BlueprintManager()->RemoveBlueprintInstance(corner);
}

void BlueprintEntity::DoOnFinishActions() {
    BlueprintManager& manager = *Container->BlueprintManager();
    const auto instance =
        manager.GetBlueprintDataAt(VoxelPosition(), static_cast<DimensionType>(Chunk()->WorldPos().Dimension));
    // A worker is wiping or completing it, and has asked for this entity's removal.
    if (instance && instance->Removing) return;
    // Has to come before the merge, which would complete a blueprint that was mostly cleared or
    // built over.
    if (instance && instance->IsSpoilt()) return Destroy();
    BlueprintWorldExtention::MergeWithWorld(*Container, VoxelPosition(), _size, BlueprintRotation::Degree0);
    GameAnalyticsController::Instance().SendBlueprintBuildManualFinish(_uid);
    if (instance)
        FirebaseAnalyticsController::Instance().SendBlueprintBuildFinish(
            instance->BpCategory(), _uid, instance->InitialBlockCount, instance->TotalBlockCount, "Manual",
            Blueprint::InstantPlacePrice);
    BlueprintWorldExtention::BlueprintBuilded();
    RaiseDeathDisposedAction();
    // Stops OnUpdate from finishing the same blueprint a second time.
    _checkSelectionEnabled = false;
    Container->SpawnManager()->DisposeEntity(Chunk(), this);
    // The instance may be null here, when the manager knew none in this corner and dimension.
    manager.CompleteBlueprintFromEntity(instance);
}

}  // namespace Vantor::Cubora
