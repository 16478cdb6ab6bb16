/*
 * Finds obsidian frames, fills them with portal blocks, puts them out again and keeps the world's
 * list of portals in step. Lighting goes from DetectPortalPatern through the block update to
 * AddPortal; breaking goes from DestroyPortal through PutOut to Forget. For a journey,
 * TranslateCoordinates gives the target, and CreatePortal builds a partner in two scheduled steps
 * that end in the PortalCreated event. Creatures wait in a portal's record until
 * SpawnPortalEntities puts them into the world. The list is one vector in the game data, so
 * pointers into it hold only until a portal is added or removed.
 */
#include "world/processes/PortalManager.h"

#include <fmt/format.h>

#include "common/Utils.h"
#include "entities/EntityData.h"
#include "entities/ai/SpawnManagerBase.h"
#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "player/IClientPlayerController.h"
#include "shared/types/BlockDatas.h"
#include "shared/types/PlayerData.h"
#include "shared/util/Errors.h"
#include "world/blocks/BlockHelper.h"
#include "world/processes/CollectionsExtension.h"
#include "world/processes/ExplosionManager.h"
#include "world/processes/portals/PortalRecords.h"
#include "world/processes/portals/PortalSite.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr double PortalNeighbourhood = 128;  // blocks, whatever the height
constexpr float BlocksForOneInTheNether = 8;
constexpr int NoPortalHeight = -1000;

// Measures along x and z only, and the limit itself is outside: a portal 90 blocks away on both
// axes is near (about 127.3), one 128 away along x alone is not.
bool IsNearPortal(const PortalData& portal, Vector3i pos, DimensionType dimension) {
    const Vector3i way = portal.Position - pos;
    return portal.DimensionType == dimension && std::hypot(way.x, way.z) < PortalNeighbourhood;
}

// Collects changes in the batch and leaves out cells that read as Void. The callers hand the
// finished batch to UpdateBlockWithRender, so that all its cells change in one update.
void PlaceBlocks(IWorld& world, const std::vector<Vector3i>& cells, const BlockData& block, EvolvedBlocks& updated) {
    for (Vector3i cell : cells)
        if (world.GetBlockData(cell).ItemId() != ItemId::Void) world.AddUpdatedBlock(updated, cell, block);
}

}  // namespace

// The world is first asked for when the game has been injected, hence the subscription within a
// subscription. From then on a column that awakes has its listed portals compared with its blocks.
PortalManager::PortalManager(IServiceLocator* container) : _container(container) {
    if (!container) return;
    container->InjectedGame().Subscribe(
        this, [this] { _container->World()->ColumnAwoke.Add(this, [this](Chunk& column) { ForgetBroken(column); }); });
}

// --- The list

std::vector<PortalData>& PortalManager::Portals() const {
    return _container->GameData()->WorldData.Portals;
}

// Position and dimension together are the key. The pointer leads into the list itself, so use it
// before anything adds or removes a portal.
PortalData* PortalManager::Listed(const PortalData& portal) const {
    const auto found = std::ranges::find_if(Portals(), [&](const PortalData& one) {
        return one.Position == portal.Position && one.DimensionType == portal.DimensionType;
    });
    return found == Portals().end() ? nullptr : &*found;
}

// The loop runs over copies, which is why it may remove from the list as it goes. A record with
// the same key is at distance zero and is replaced too, so lighting a frame again leaves no
// duplicate. The replaced portals lose their records, but their blocks are not touched here.
void PortalManager::AddPortal(PortalData portal) {
    for (const PortalData& older : GetNearbyPortlas(portal.Position, portal.DimensionType)) {
        // Compares pointers, not contents: the same waiting creature isn't taken over twice, while
        // two with equal data both stay.
        for (const auto& waiting : older.Entities)
            if (!std::ranges::count(portal.Entities, waiting)) portal.Entities.push_back(waiting);
        RemovePortal(older.Position, older.DimensionType);
    }
    // The new record goes to the end, where FindOrCreateNew picks it up again.
    Portals().push_back(std::move(portal));
    PortalsCountChanged.Raise();
}

// Listeners hear of it only if something was really erased; Forget relies on the result to do
// nothing for an unlisted portal.
bool PortalManager::RemovePortal(Vector3i portalPos, DimensionType dimension) {
    auto matches = [&](const PortalData& one) { return one.Position == portalPos && one.DimensionType == dimension; };
    if (!std::erase_if(Portals(), matches)) return false;
    PortalsCountChanged.Raise();
    return true;
}

std::vector<PortalData> PortalManager::GetNearbyPortlas(Vector3i pos, DimensionType dimension) const {
    std::vector<PortalData> nearby = Portals();
    std::erase_if(nearby, [&](const PortalData& one) { return !IsNearPortal(one, pos, dimension); });
    return nearby;
}

// With several near, one is drawn at random and added anew, which removes those near it and
// gathers their creatures in it. Portals 100 blocks to either side of the position are both near
// it but 200 from each other, so in that case both stay listed.
PortalResult PortalManager::FindOrCreateNew(Vector3i pos, DimensionType dimension) {
    const std::vector<PortalData> nearby = GetNearbyPortlas(pos, dimension);
    if (nearby.empty()) return {};
    if (nearby.size() == 1) return {true, nearby.front()};
    AddPortal(GetRandom(nearby));
    return {true, Portals().back()};
}

PortalResult PortalManager::Find(Vector3i worldPos) {
    const Chunk* chunk = _container ? _container->World()->GetChunk(worldPos) : nullptr;
    return chunk ? FindOrCreateNew(worldPos, DimensionType(chunk->WorldPos().Dimension)) : PortalResult();
}

// Has no limit of distance, unlike GetNearbyPortlas. Squared distances are enough for comparing,
// and of two equally close portals the one listed first wins.
PortalResult PortalManager::FindClosestFromPos(Vector3i pos, DimensionType dimension) const {
    const PortalData* closest = nullptr;
    auto distanceOf = [&](const PortalData& portal) { return Vector3i::SqrDistance(portal.Position, pos); };
    for (const PortalData& portal : Portals())
        if (portal.DimensionType == dimension && (!closest || distanceOf(portal) < distanceOf(*closest)))
            closest = &portal;
    return closest ? PortalResult{true, *closest} : PortalResult();
}

// Trusts the recorded corners first and searches the world for a frame only if they don't fit. On
// failure the record is left as it was.
bool PortalManager::CheckPortalData(PortalData& data, bool checkPlayerPos) const {
    std::optional<PortalPatternSettings> pattern = PatternOf(data);
    if (!pattern) pattern = DetectPortalPatern(data.Position);
    if (!pattern) {
        DebugVantor::LogError("Portal is not valid");
        return false;
    }
    // Whether a player can stand there depends on the blocks around, so without the land the
    // recorded place is kept.
    if (checkPlayerPos && LandOf(data) && !pattern->IsPlayerPositionValid(pattern->PlayerPosition))
        pattern->PlayerPosition = pattern->CalucatePlayerPosition();
    // The record is built afresh from the pattern, which knows nothing of waiting creatures; they
    // have to be moved over or they would be lost.
    PortalData mended = Utils::ToPortalData(*pattern, data.DimensionType);
    mended.Entities = std::move(data.Entities);
    data = std::move(mended);
    return true;
}

// A column that is there but not filled yet counts as away, since its blocks say nothing about the
// portal so far.
const Chunk* PortalManager::LandOf(const PortalData& portal) const {
    const Chunk* column = _container->World()->GetChunk(portal.Position, int16_t(portal.DimensionType));
    return IsFilled(column) ? column : nullptr;
}

// Samples the inner corners and the cell above the key block. One portal block among them is
// enough for the portal to count as standing.
bool PortalManager::IsBroken(const PortalData& portal) const {
    const Chunk* column = LandOf(portal);
    if (!column) return false;
    std::vector<Vector3i> inner = portal.Corners;
    inner.push_back(portal.Position + Vector3i::Up);
    const bool isLit = std::ranges::any_of(inner, [corner = column->WorldPos().Pos, column](Vector3i cell) {
        return column->GetBlockId(cell - corner) == ItemId::Portal;
    });
    return !isLit && LandOf(portal) == column;  // it may have left while its cells were read
}

// The predicate takes its record by value, so whatever CheckPortalData mends is dropped with the
// copy. Only the verdict counts.
void PortalManager::CheckPortals(std::vector<PortalData>& portals) const {
    std::erase_if(portals, [&](PortalData copy) { return !CheckPortalData(copy, false); });
}

// --- Frames

std::vector<PortalPatternSettings> PortalManager::Patterns(std::optional<BlockDataExt> broken) const {
    // The patterns keep this function after the call has returned, so it captures copies and no
    // references. For the changed cell it answers with the old block; otherwise a frame that has
    // just lost a block could no longer be recognised.
    auto blockAt = [container = _container, broken](Vector3i cell) {
        return broken && broken->Pos == cell ? broken->BlockData : container->World()->GetBlockData(cell);
    };
    return {{PortalPatternSettings::Axis::X, blockAt}, {PortalPatternSettings::Axis::Z, blockAt}};
}

// Tries the frame along x before the one along z and takes the first that is complete and empty
// inside. The positions are worked out only for that one.
std::optional<PortalPatternSettings> PortalManager::DetectPortalPatern(Vector3i blockWorldPos) const {
    for (PortalPatternSettings& pattern : Patterns()) {
        if (!pattern.FindPortalFrame(blockWorldPos) || !pattern.CheckIfEmptyInside()) continue;
        pattern.UpdatePositions();
        return pattern;
    }
    return std::nullopt;
}

// Finds the orientation from the corners, then takes both positions from the record instead of
// calculating them.
std::optional<PortalPatternSettings> PortalManager::PatternOf(const PortalData& portal) const {
    for (PortalPatternSettings& pattern : Patterns()) {
        if (!pattern.ValidateCorners(portal.Corners)) continue;
        pattern.PortalPosition = portal.Position;
        pattern.PlayerPosition = portal.PlayerPosition;
        return pattern;
    }
    return std::nullopt;
}

// --- Lighting and breaking

bool PortalManager::PortalIsRemovedCondition(const BlockData& oldBlock, const BlockData& newBlock) {
    return oldBlock.ItemId() == ItemId::Portal && newBlock.ItemId() != ItemId::Portal;
}

// Fire that replaces fire doesn't count, so a burning cell doesn't set off the search for a frame
// again.
bool PortalManager::PortalIsCreatedCondition(const BlockData& oldBlock, const BlockData& newBlock) {
    return oldBlock.ItemId() != ItemId::Fire && newBlock.ItemId() == ItemId::Fire;
}

// The blocks are placed before the portal is listed, so listeners of PortalsCountChanged find it
// already lit.
bool PortalManager::ActivatePortal(Vector3i blockWorldPos) {
    if (!_container || !Rules::PortalsWork(*_container->GameData()) ||
        _container->GameData()->WorldData.MultiplayerType == MultiplayerType::Spectator)
        return false;
    const std::optional<PortalPatternSettings> pattern = DetectPortalPatern(blockWorldPos);
    if (!pattern) return false;

    IWorld& world = *_container->World();
    EvolvedBlocks updated;
    PlaceBlocks(world, pattern->InnerBlocks(), BlockDatas::PortalBlock, updated);
    world.UpdateBlockWithRender(updated);
    const Chunk& chunk = Engine::Need(world.GetChunk(pattern->PortalPosition));
    AddPortal(Utils::ToPortalData(*pattern, DimensionType(chunk.WorldPos().Dimension)));
    return true;
}

// The cell is captured by value because the task may run after the caller's object is gone.
void PortalManager::DestroyPortal(const BlockDataExt& pos) {
    if (_container) InvokeInMainThread([this, pos] { DestroyPortalInternal(pos); });
}

// A broken frame block may border the inside in any of six directions. From any other cell the way
// leads down to the first obsidian and then one step up: for a portal block broken at height 66
// over a frame block at 64, the search starts from 65.
void PortalManager::DestroyPortalInternal(const BlockDataExt& broken) {
    IWorld& world = *_container->World();
    const Chunk* chunk = world.GetChunk(broken.Pos);
    if (!chunk) return;

    // A frame is found from the inner cell beside one of its blocks.
    Vector3i frameBlock = broken.Pos;
    std::span<const Vector3i> inwards = Vector3i::Directions6;
    if (broken.BlockData.ItemId() != ItemId::Obsidian) {
        do {
            frameBlock.y--;
        } while (frameBlock.y > 0 && world.GetBlockData(frameBlock).ItemId() != ItemId::Obsidian);
        inwards = {&Vector3i::Up, 1};
    }
    // Doesn't stop at the first match, since one block can belong to several frames. A frame
    // counts only if the block is really part of it, not just close by.
    for (Vector3i step : inwards)
        for (PortalPatternSettings& pattern : Patterns(broken))
            if (pattern.FindPortalFrame(frameBlock + step) &&
                std::ranges::count(pattern.ExpectedOuterFrameBlocks(), frameBlock))
                PutOut(pattern, DimensionType(chunk->WorldPos().Dimension));
    // Also catches listed portals of this column whose blocks are gone though no frame was found
    // for them.
    ForgetBroken(*chunk);
}

void PortalManager::PutOut(const PortalPatternSettings& pattern, DimensionType dimension) {
    Forget(pattern.CalculatePortalPosition(), dimension);
    IWorld& world = *_container->World();
    std::vector<Vector3i> lit = pattern.InnerBlocks();
    // Only cells that still hold a portal block turn to air; whatever else has been put inside
    // stays.
    std::erase_if(lit, [&](Vector3i cell) { return world.GetBlockData(cell).ItemId() != ItemId::Portal; });
    EvolvedBlocks updated;
    PlaceBlocks(world, lit, BlockDatas::AirBlock, updated);
    world.UpdateBlockWithRender(updated);
}

void PortalManager::Forget(Vector3i portalPos, DimensionType dimension) {
    if (!RemovePortal(portalPos, dimension)) return;
    // RemovePortal has raised its event before this height is set, so listeners that read the
    // player's data need the second one below.
    if (const auto player = _container->LocalPlayer()) player->PlayerData()->PortalPosition.y = NoPortalHeight;
    PortalsCountChanged.Raise();  // again, for whoever shows the way there
}

// The broken ones are copied out first, because Forget erases from the list that is being
// searched.
void PortalManager::ForgetBroken(const Chunk& column) {
    std::vector<PortalData> broken;
    std::ranges::copy_if(Portals(), std::back_inserter(broken), [&](const PortalData& portal) {
        return BlockHelper::WorldToChunk2iPosition(portal.Position, int16_t(portal.DimensionType)) ==
                   column.WorldPos() &&
               IsBroken(portal);
    });
    for (const PortalData& portal : broken) Forget(portal.Position, portal.DimensionType);
}

// --- Journeys

PortalData PortalManager::TranslateCoordinates(Vector3i position, DimensionType dimension) {
    using enum DimensionType;
    if (dimension != Upper && dimension != Nether) throw ArgumentError("Unexpected argument value");
    // Upper x = 800 becomes 100 in the Nether, and 100 there becomes 800 again. The product scales
    // the height as well, so the next line puts it back.
    Vector3i there = position * (dimension == Upper ? 1 / BlocksForOneInTheNether : BlocksForOneInTheNether);
    there.y = position.y;
    return {.DimensionType = dimension == Upper ? Nether : Upper, .Position = there};
}

// The partner takes orientation and size from the existing portal, with width and height capped
// separately. If its corners fit no pattern, the error is logged and the smallest frame along x is
// built instead.
void PortalManager::CreatePortal(Vector3i desiredPosition, const PortalData& inPortal) {
    using Pattern = PortalPatternSettings;
    const std::optional<Pattern> model = PatternOf(inPortal);
    if (!model) DebugVantor::LogError("Portal creation failed");
    Pattern::Size size = model ? model->CalculatePortalSize() : Pattern::Smallest;
    size = {std::min(size.Width, Pattern::LargestBuilt.Width), std::min(size.Height, Pattern::LargestBuilt.Height)};

    // The world isn't left while tasks wait.
    Schedule(
        [this, pattern = model.value_or(Patterns().front()), size, desiredPosition, inPortal]() mutable {
            // Works on the captured pattern, which then carries the chosen site on to BuildPortal.
            // The building is a task of its own because it changes blocks and belongs on the main
            // thread.
            FindSpaceForPortal(pattern, size, desiredPosition, *_container->World());
            Schedule([this, pattern, inPortal] { BuildPortal(pattern, inPortal); }, Priority::MainThreadLow);
        },
        Priority::High);
}

// Hollow, gap, frame and inside go into one batch in that order and are applied together.
void PortalManager::BuildPortal(PortalPatternSettings pattern, const PortalData& inPortal) {
    IWorld& world = *_container->World();
    EvolvedBlocks updated;
    const Vector3i site = pattern.CalculatePortalPosition();
    _container->ExplosionManager()->ActivateController().ExcavateSemisphere(Utils::ToV3(site), updated);
    PlaceBlocks(world, pattern.SpaceGapForFrame(), BlockDatas::AirBlock, updated);
    PlaceBlocks(world, pattern.FrameBlocks(), BlockDatas::ObsidianBlock, updated);
    PlaceBlocks(world, pattern.InnerBlocks(), BlockDatas::PortalBlock, updated);
    world.UpdateBlockWithRender(updated);

    pattern.UpdatePositions();
    // Only the dimension of the translation is used; the position comes from the pattern that was
    // built.
    const PortalData built =
        Utils::ToPortalData(pattern, TranslateCoordinates(site, inPortal.DimensionType).DimensionType);
    // A record with this key may already be listed and hold waiting creatures, so it goes out in
    // preference to the fresh one.
    const PortalData* listed = Listed(built);
    PortalCreated.Raise(inPortal, {.PortalData = listed ? *listed : built});
}

// Stores its own copy behind a new pointer. That pointer is the creature's identity in
// RemovePortalEntity, where equal data alone doesn't match.
bool PortalManager::AddPortalEntity(const PortalData& portal, const EntityData& entityData) {
    PortalData* listed = Listed(portal);
    if (listed) listed->Entities.push_back(std::make_shared<EntityData>(entityData));
    return listed;
}

bool PortalManager::RemovePortalEntity(const PortalData& portal, const std::shared_ptr<EntityData>& entityData) {
    PortalData* listed = Listed(portal);
    return listed && std::erase(listed->Entities, entityData) > 0;
}

// Walks over a copy of the waiting list, as inPortal may be the listed record from which
// RemovePortalEntity erases. Creatures bound for another dimension keep waiting, and so do those
// whose column isn't there.
void PortalManager::SpawnPortalEntities(const PortalData& inPortal, const PortalData& outPortal) {
    for (const std::shared_ptr<EntityData>& waiting : std::vector(inPortal.Entities)) {
        if (waiting->dimension != outPortal.DimensionType) continue;
        EntityData arriving = *waiting;
        arriving.Pos = outPortal.PlayerPosition;
        if (Chunk* chunk = _container->World()->GetChunk(arriving.Pos)) {
            _container->SpawnManager()->SpawnEntity(chunk, arriving, {.stored = true});
            chunk->MarkAsChanged(true);  // from now on the column's file has it, not the portal's record
            RemovePortalEntity(inPortal, waiting);
        } else {
            DebugVantor::LogError(fmt::format("Can't find chunk for {} position", waiting->Pos.ToString()));
        }
    }
}

}  // namespace Vantor::Cubora
