/*
 * Keeps count of what a placed blueprint still lacks, by cell and by kind of block, and compares
 * its plan with the world. Construction marks the planned cells as waiting, drops those that can't
 * count and sums up the rest. Use then counts down as cells get built, while Replan and Revert put
 * cells back and count up again. The cell map and the kinds in _blocks must agree, so the building
 * methods change them together under _lock. World reads over many cells, as in IsSpoilt and
 * RemoveAll, walk a copied list without holding the lock.
 */
#include "blueprints/BlueprintData.h"

#include <fmt/format.h>

#include <algorithm>
#include <ranges>

#include "blueprints/Blueprint.h"
#include "blueprints/BlueprintManager.h"
#include "blueprints/BlueprintWorldExtention.h"
#include "common/PathHelper.h"
#include "frame/DebugVantor.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/TaskErrors.h"
#include "player/building/IBuildManager.h"
#include "shared/types/BlockDatas.h"
#include "shared/util/Errors.h"
#include "world/blocks/Is.h"
#include "world/persistence/DataCache.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// The start has depth 0. A cell at depth 8 is still checked itself, but its neighbours are not, so
// hiding reaches at most 8 steps from the reverted cell.
constexpr int32_t DeepestVisibilityCheck = 8;

// A cell that is only planned has to count as not real here: CheckVisibility looks for planned
// blocks only after this has said no.
bool IsRealBlock(const BlockData& cell) {
    return cell.ItemId() != ItemId::Air;
}

// Grass dies under a house.
bool IsBasement(ItemId id) {
    using enum ItemId;
    return Is::OneOf(id, Grass_Block, Dirt, Sand, Snow_Block, Ice, Netherrack);
}

// It turns from one into the other by itself.
bool IsSoil(const BlockData& cell) {
    using enum ItemId;
    return Is::OneOf(cell.ItemId(), Grass_Block, Dirt, Farmland);
}

}  // namespace

// Depth is counted from the start of the whole search, not from the caller, so it takes the
// maximum while the other two add up.
void CheckVisibiliryStats::Add(const CheckVisibiliryStats& other) {
    ModifiedBlocks += other.ModifiedBlocks;
    QueriedBlocks += other.QueriedBlocks;
    MaxDepth = std::max(MaxDepth, other.MaxDepth);
}

std::string CheckVisibiliryStats::ToString() const {
    return fmt::format("'ModifiedBlocks={}, QueriedBlocks={} MaxDepth={}'", ModifiedBlocks, QueriedBlocks, MaxDepth);
}

// Members are set in the order of their declaration, so Need gets the blueprint pointer before the
// plain dereferences that follow. Pos, Size and BlueprintBlocks must be set before the body runs,
// because CorrectBlueprintData looks up every cell through them.
BlueprintData::BlueprintData(IServiceLocator* container, Orbweave::Guid guid, const BlueprintInfo& info,
                             DimensionType dimension)
    : Guid(guid),
      Name(PathHelper::GetPureName(Engine::Need(info.Blueprint.get()).Name())),
      Uid(info.Blueprint->Uid()),
      DimType(dimension),
      Pos(info.Blueprint->EntityPos),
      Size(info.Blueprint->EntitySize),
      Direction(info.Direction),
      BlueprintBlocks(info.Blueprint->Items),
      Blueprint(info.Blueprint),
      _container(container),
      _basementPositions(info.BasementPositions.begin(), info.BasementPositions.end()) {
    for (Vector3i position : info.Positions) _positions.emplace(position, true);
    CorrectBlueprintData();
    TotalBlockCount = InitialBlockCount = SumOfBlocks();
}

// --- Counts

void BlueprintData::ImportBlocks(std::span<const BlueprintBlockData> kinds) {
    std::lock_guard lock(_lock);
    for (const BlueprintBlockData& kind : kinds)
        if (!_blocks.emplace(kind.RichItemId, kind.Count).second)
            throw FormatError("A blueprint lists " + kind.RichItemId.ToString() + " twice");
}

// Only what was really planned is counted, or the count could never reach zero.
void BlueprintData::CorrectBlueprintData() {
    std::vector<BlockData> waitedFor;
    for (auto& [position, waits] : _positions) {
        BlockData kind = GetBluprintBlock(position);
        // CorrectBlockData may change the kind and returns true for one that can't be counted.
        // Such a cell stays in _positions as not waiting, so Positions still lists it and
        // RemoveAll can still dig it out.
        waits = waits && !BlueprintManager::CorrectBlockData(kind);
        if (waits) waitedFor.push_back(kind);
    }
    _blocks.clear();
    ImportBlocks(BlueprintManager::Convert(waitedFor));
}

// Sums in 64 bits and clamps, so two kinds of 2000000000 each give 2147483647 instead of
// overflowing. It takes no lock itself; Replan calls it with _lock held.
int32_t BlueprintData::SumOfBlocks() const {
    int64_t sum = 0;
    for (const auto& [kind, count] : _blocks) sum += count;
    return static_cast<int32_t>(std::clamp<int64_t>(sum, 0, INT32_MAX));
}

CountBlocksData BlueprintData::CountBlocks() const {
    std::lock_guard lock(_lock);
    return {Name, Uid, InitialBlockCount, TotalBlockCount, _blocks, BuildAll};
}

// --- Cells

BlockData BlueprintData::GetBluprintBlock(Vector3i position) const {
    // The box is tested first because the index means nothing outside it. The second test covers
    // records without BlueprintBlocks, where each cell reads as air.
    if (!PosInRangeOfBlueprint(position)) return BlockDatas::AirBlock;
    const size_t index = CellBox::IndexOf(Size, position - Pos);
    return index < BlueprintBlocks.size() ? BlueprintBlocks[index] : BlockDatas::AirBlock;
}

// A copy, so callers can read the world or dig while other threads change the map. RemoveAll
// relies on its order from the bottom up.
std::vector<Vector3i> BlueprintData::Positions() const {
    std::lock_guard lock(_lock);
    const auto keys = std::views::keys(_positions);
    return {keys.begin(), keys.end()};
}

std::vector<Vector3i> BlueprintData::WaitingPositions() const {
    std::lock_guard lock(_lock);
    std::vector<Vector3i> waiting;
    for (const auto& [position, waits] : _positions)
        if (waits) waiting.push_back(position);
    return waiting;
}

std::vector<Vector3i> BlueprintData::BasementPositions() const {
    std::lock_guard lock(_lock);
    return {_basementPositions.begin(), _basementPositions.end()};
}

bool BlueprintData::HasPosition(Vector3i position) const {
    std::lock_guard lock(_lock);
    return _positions.contains(position);
}

bool BlueprintData::QueryPos(Vector3i position) const {
    std::lock_guard lock(_lock);
    const auto found = _positions.find(position);
    return !Removing && found != _positions.end() && found->second;
}

// Visits the whole box even after a hit. Blocks that stood there before the blueprint count as
// well, since nothing is compared with the plan.
bool BlueprintData::HasBegun() const {
    bool hasBegun = false;
    CellBox::ForEach(Size, [&](Vector3i cell) {
        hasBegun |= IsRealBlock(BlueprintWorldExtention::PlaceOf(*_container->World(), Pos + cell).BlockData());
    });
    return hasBegun;
}

// A cell is lost when it is neither planned any more nor built as planned. More than half must be
// lost: of 10 cells, 5 are not enough and 6 are. With nothing left to place it is never spoilt.
bool BlueprintData::IsSpoilt() const {
    const std::vector<Vector3i> cells = Positions();
    const auto lost = std::ranges::count_if(cells, [this](Vector3i cell) {
        return !BlueprintWorldExtention::PlaceOf(*_container->World(), cell).BlockData().IsBlueprint() &&
               !IsAsPlanned(cell);
    });
    return TotalBlockCount > 0 && 2 * size_t(lost) > cells.size();
}

// --- Building

int32_t BlueprintData::Use(RichItemId kind, Vector3i position) {
    std::unique_lock lock(_lock);
    const auto missing = _blocks.find(kind);
    // Nothing has been changed yet, so a block of a kind that isn't missing leaves the cell
    // waiting.
    if (missing == _blocks.end()) return 1;
    _positions[position] = false;
    // The last one removes its entry instead of leaving a zero, so that the next block of this
    // kind is refused above.
    if (missing->second <= 1)
        _blocks.erase(missing);
    else
        missing->second--;
    TotalBlockCount--;
    _waitList.erase(position);
    if (!_waitList.empty()) return 0;
    // The handlers run without _lock, so they can't hold up other threads or deadlock by waiting
    // for one that needs it.
    lock.unlock();
    RemovedFromWaitlist.Raise(Dimensions());
    return 0;
}

void BlueprintData::AddToWaitList(Vector3i position) {
    std::lock_guard lock(_lock);
    _waitList.insert(position);
}

bool BlueprintData::Replan(EvolvedBlocks& updated, Vector3i position) {
    const BlockDataPosition place = BlueprintWorldExtention::PlaceOf(*_container->World(), position);
    // The kind only counts; the cell comes back with its colour, its half and its side.
    const BlockData planned = GetBluprintBlock(position);
    BlockData kind = planned;
    // The chunk must be tested before its block is read. The kind is tested for air after the
    // correction, because that is the form in which it would be counted.
    if (!place.Chunk || place.BlockData().InnerItemId() != ItemId::Air || BlueprintManager::CorrectBlockData(kind) ||
        kind.ItemId() == ItemId::Air)
        return false;

    BlueprintWorldExtention::PlaceBlueprintBlock(updated, place, planned, {.visible = IsHeld(position)});
    std::lock_guard lock(_lock);
    // Only a cell that wasn't waiting raises the count, so planning the same cell twice counts it
    // once. A cell that was unknown starts as false and is counted too.
    if (!std::exchange(_positions[position], true)) _blocks[RichItemId(kind)]++;
    TotalBlockCount = SumOfBlocks();
    return true;
}

bool BlueprintData::Revert(EvolvedBlocks& updated, Vector3i position) {
    if (!Replan(updated, position)) return false;
    // One mark for each cell of the box, all unset. The start has a mark of its own, because
    // Replan refuses cells outside the box, where the plan is air.
    std::vector<bool> visited(CellBox::Volume(Size));
    const CheckVisibiliryStats stats = CheckVisibility(position, visited, 0);
    DebugVantor::Log("BlueprintEntity.CheckVisibility(): result: " + stats.ToString());
    return true;
}

// By the ground, or by something real beside or under it; else it isn't shown yet.
bool BlueprintData::IsHeld(Vector3i position) const {
    // The lowest layer always holds. Higher up, one real block on any side but the top is enough;
    // planned neighbours hold nothing.
    return position.y == Pos.y || std::ranges::any_of(Vector3i::Directions6, [&](Vector3i step) {
               const Vector3i side = position + step;
               return step != Vector3i::Up &&
                      IsRealBlock(BlueprintWorldExtention::PlaceOf(*_container->World(), side).BlockData());
           });
}

// Hides the planned blocks around a cell that nothing holds.
CheckVisibiliryStats BlueprintData::CheckVisibility(Vector3i position, std::vector<bool>& visited, int32_t depth) {
    CheckVisibiliryStats stats{.MaxDepth = depth};
    const auto read = [&](Vector3i cell) {
        stats.QueriedBlocks++;
        return BlueprintWorldExtention::PlaceOf(*_container->World(), cell);
    };
    // Returns a reference into the bit vector, so it can be assigned to. The cell must lie in the
    // box, which is why each use on a neighbour follows a range test.
    const auto seen = [&](Vector3i cell) { return visited[CellBox::IndexOf(Size, cell - Pos)]; };

    const BlockDataPosition place = read(position);
    BlockData cell = place.BlockData();
    if (IsRealBlock(cell)) return stats;
    if (cell.IsVisibleBlueprint() && !IsHeld(position)) {
        cell.SetIsVisible(false);
        place.SetBlock(cell, BlueprintWorldExtention::DirtyWrite);
        stats.ModifiedBlocks++;
        // The neighbours lose their marks, so those that were visited before are looked at again
        // now that this cell has changed. A cell is hidden only while visible, so this can't
        // repeat for the same cell.
        for (Vector3i step : Vector3i::Directions6)
            if (PosInRangeOfBlueprint(position + step)) seen(position + step) = false;
    }
    // Has to come before the recursion, or the neighbours would lead straight back here.
    seen(position) = true;
    if (depth >= DeepestVisibilityCheck) return stats;
    for (Vector3i step : Vector3i::Directions6)
        if (PosInRangeOfBlueprint(position + step) && !seen(position + step))
            stats.Add(CheckVisibility(position + step, visited, depth + 1));
    return stats;
}

bool BlueprintData::TryRemoveBlockAtPos(Vector3i position) {
    std::lock_guard lock(_lock);
    const auto found = _positions.find(position);
    if (found == _positions.end()) _basementPositions.erase(position);
    if (found == _positions.end() || found->second) return false;
    _positions.erase(found);
    InitialBlockCount--;
    TotalBlockCount--;
    return true;
}

// Older records don't tell what was planned.
bool BlueprintData::IsAsPlanned(Vector3i position) const {
    BlockData now = BlueprintWorldExtention::PlaceOf(*_container->World(), position).BlockData();
    BlockData planned = GetBluprintBlock(position);
    if (!IsRealBlock(now)) return false;
    if (!PosInRangeOfBlueprint(position)) return IsBasement(now.ItemId());
    // Compared before the correction, so planned grass that is dirt or farmland by now still
    // counts as built.
    if (IsSoil(now) && IsSoil(planned)) return true;
    BlueprintManager::CorrectBlockData(now);
    BlueprintManager::CorrectBlockData(planned);
    // Without recorded blocks, any real block in the box passes as planned.
    return BlueprintBlocks.empty() || RichItemId(now) == RichItemId(planned);
}

void BlueprintData::RemoveAll() {
    // Set before the digging, so that QueryPos and QueryBlueprintInRange already answer false
    // while the blocks disappear.
    Removing = true;
    // From the top down, so that nothing falls.
    for (const std::vector<Vector3i>& cells : {Positions(), BasementPositions()})
        for (Vector3i position : std::views::reverse(cells))
            LogErrorsOf([&] {
                // Asked again right before each dig, so a block that was swapped for something
                // else in the meantime stays.
                if (IsAsPlanned(position)) _container->GeneralBuildManager()->Dig(position, nullptr, true);
            });
    std::lock_guard lock(_lock);
    _positions.clear();
    _basementPositions.clear();
    _blocks.clear();
}

// --- What it was made from

bool BlueprintData::IsLocal() const {
    try {
        return Uid.empty() || Orbweave::Guid(Uid) != Orbweave::Guid::Empty;
    } catch (const FormatError&) {
        return false;
    }
}

// Prefers the blueprint it already holds, then a local one by id, then by name if the id is
// unknown, and last the cached ones. The find isn't stored, so each call searches again, and
// callers must expect null.
std::shared_ptr<Blueprint> BlueprintData::GetBlueprint() const {
    if (Blueprint) return Blueprint;
    if (IsLocal()) {
        const auto own = DataCache::GetBlueprints(true);
        if (const auto byId = own.find(Uid); byId != own.end()) return byId->second;
        for (const auto& [id, blueprint] : own)
            if (blueprint->Name() == Name) return blueprint;
    }
    return DataCache::GetCachedBlueprintById(Uid);
}

std::string BlueprintData::BpCategory() const {
    if (IsLocal()) return "Local";
    const auto source = GetBlueprint();
    return source ? source->SharedInfo.Category : "";
}

std::string BlueprintData::BpCategoryIndex() const {
    const auto source = IsLocal() ? nullptr : GetBlueprint();
    return source ? source->SharedInfo.CategorySortingIndex : "";
}

bool BlueprintData::Free() const {
    const auto source = IsLocal() ? nullptr : GetBlueprint();
    return !source || source->SharedInfo.IsFree();
}

}  // namespace Vantor::Cubora
