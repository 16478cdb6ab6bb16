/*
 * Moves one kind of liquid through the world in steps. Block changes wait in a queue until
 * ReadReports turns them into entries of the front, the cells that are due for a turn. Step
 * empties the front and lets Advance dry, drop or spread each cell that still holds the liquid,
 * which enters cells for the next step. Blocks are written at once, while _changes remembers them
 * until Flush shows and announces them. Cells that cannot be handled for want of land, or because
 * liquids are switched off, are left in the world's Unsettled. Derived classes decide what stops
 * the flow and how it reacts.
 */
#include "world/processes/liquids/BaseLiquid.h"

#include "common/Utils.h"
#include "entities/ai/IDropManager.h"
#include "environment/ISoundManager.h"
#include "frame/events/EventManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "items/ItemSet.h"
#include "shared/types/BlockDatas.h"
#include "tileentities/TileContents.h"
#include "world/blocks/Is.h"
#include "world/blocks/kinds/LiquidBlocks.h"
#include "world/processes/liquids/DropSearch.h"
#include "world/storage/CellAccess.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// Running to rest must end, whatever a player has built.
constexpr int MostStepsToRest = 1024;
// Tested between steps, so the last step may go beyond it.
constexpr size_t MostCellsToRest = 500'000;
constexpr uint8_t WetSponge = 1;

// Opposite directions cancel each other.
LiquidDirection CalcDirection(LiquidDirection a, LiquidDirection b) {
    using enum LiquidDirection;
    // The directions are bits: East and North joined with West leave North alone.
    int both = int(a) | int(b);
    for (int axis : {int(East) | int(West), int(North) | int(South)})
        if ((both & axis) == axis) both &= ~axis;
    return LiquidDirection(both);
}

}  // namespace

BaseLiquid::BaseLiquid(IServiceLocator& container, const Nature& nature) : Container(container), _nature(nature) {
    // With any kind of multiplayer nothing is subscribed, so neither ticks nor block changes reach
    // this object.
    if (container.GameData()->WorldData.MultiplayerType != MultiplayerType::None) return;
    container.World()->WorldBuilded.Subscribe(this, &BaseLiquid::AttachWorldEvents);
    container.World()->WorldDestroyed.Subscribe(this, &BaseLiquid::DetachWorldEvents);
    container.EjectedGame().Subscribe(this, [this] { DropSubscriptions(); });
}

void BaseLiquid::AttachWorldEvents() {
    // Keeps a second build without a destroy between from subscribing twice, which would run each
    // tick and report double.
    DetachWorldEvents();
    Container.EngineEvents()->OnTick().Subscribe(this, &BaseLiquid::FlowProcessing);
    Container.World()->BlockChanged.Subscribe(this, &BaseLiquid::OnBlockChanged);
}

void BaseLiquid::DetachWorldEvents() {
    Container.EngineEvents()->OnTick().Unsubscribe(this, &BaseLiquid::FlowProcessing);
    Container.World()->BlockChanged.Unsubscribe(this, &BaseLiquid::OnBlockChanged);
}

// --- Cells

BlockDataPosition BaseLiquid::PlaceOf(const Vector3iD& position) const {
    Chunk* chunk = Container.World()->GetChunk(position.Pos, position.Dim);
    // A chunk without its biomes counts as missing, and callers recognise that by the empty Chunk.
    if (!chunk || !chunk->State().IsBiomeInited()) return {};
    return {position.Pos, chunk, BlockHelper::WorldToBlockArrayPos(position.Pos)};
}

BlockDataPosition BaseLiquid::Beside(const BlockDataPosition& place, Vector3i step) {
    const BlockDataPosition side = place.Shift(step);
    return Utils::Stands(side) ? side : BlockDataPosition();
}

BlockData BaseLiquid::BlockBeside(const BlockDataPosition& place, Vector3i step) {
    // A vertical step stays within the chunk and needs no look at a neighbour.
    return step.y ? place.Chunk->GetBlock(place.InChunkPos + step) : Beside(place, step).BlockData();
}

bool BaseLiquid::HasAtItsSide(const BlockDataPosition& place, ItemId id) {
    return std::ranges::any_of(Vector3i::Directions4,
                               [&](Vector3i step) { return BlockBeside(place, step).ItemId() == id; });
}

bool BaseLiquid::IsWashedAway(ItemId id) {
    using enum ItemId;
    return Is::OneOf(id, Lily_Pad, Cocoa, Flower_Pot_Block, Carpet, Redstone_Comparator, Redstone_Repeater_inactive,
                     Redstone_Repeater_active);
}

BlockData BaseLiquid::LiquidBlock(Level level) const {
    const int height = _nature.Id == ItemId::Flowing_Water ? BlockData::GetWaterHeightFromDepth(level.Depth)
                                                           : BlockData::GetLavaHeightFromDepth(level.Depth);
    // The direction travels in the additional data, from where LookAround and AddNewLiquid read it
    // back.
    return BlockData({.ItemId = _nature.Id, .Height = height, .AdditionalData = uint8_t(level.Direction)});
}

// --- Changes that others made

void BaseLiquid::OnBlockChanged(Chunk* chunk, const std::vector<Vector3i>& positions,
                                const std::vector<BlockData>& oldBlocks, const std::vector<BlockData>& newBlocks) {
    if (TileContents::AreAllThatChanged(oldBlocks, newBlocks)) return;
    Report report;
    // The dimension is kept instead of the chunk pointer, since the chunk may be gone when the
    // report is read. PlaceOf finds it anew.
    report.Dimension = chunk->WorldPos().Dimension;
    for (size_t i = 0; i < std::min({positions.size(), oldBlocks.size(), newBlocks.size()}); i++)
        report.Changes.Add(positions[i], oldBlocks[i], newBlocks[i]);
    _reports.Enqueue(std::move(report));
}

void BaseLiquid::ReadReports() {
    for (Report report; _reports.TryDequeue(report);) {
        const UpdatedBlocks& changes = report.Changes;
        for (size_t i = 0; i < changes.WorldPositions.size(); i++) {
            const Vector3iD cell(changes.WorldPositions[i], report.Dimension);
            const BlockDataPosition place = PlaceOf(cell);
            if (!place.Chunk)
                Container.World()->Unsettled.Add(cell);
            else if (Chunk::IsInRange(place.InChunkPos))
                CheckFlow(place, changes.OldBlocks[i], changes.NewBlocks[i]);
        }
    }
}

bool BaseLiquid::IsDam(const BlockData& block) const {
    const ItemId id = block.ItemId();
    if (id == ItemId::Lily_Pad || id == ItemId::Cocoa) return BlockOf(block).IsCollider();
    // A wall sign holds liquid back whatever the derived class says, and a blueprint does not.
    return id == ItemId::Wall_Sign || (!block.IsBlueprint() && IsCollider(block));
}

void BaseLiquid::CheckFlow(const BlockDataPosition& place, const BlockData& old, const BlockData& block) {
    auto holdsLiquid = [&](Vector3i step) { return Holds(BlockBeside(place, step)); };
    // Most building happens away from this liquid and ends here, when neither the cell nor its six
    // neighbours hold any.
    if (!Holds(old) && !Holds(block) && std::ranges::none_of(Vector3i::Directions6, holdsLiquid)) return;
    if (!Rules::LiquidsFlow(*Container.GameData())) return Container.World()->Unsettled.Add(place.Address());
    // A report comes late: the liquid that it tells of may be gone.
    if (Holds(block) && Holds(place.BlockData())) TryInteraction(place, block, old);

    // Liquid that has come gets a turn, unless it replaces a source of its own kind. Then the
    // neighbours alone are roused.
    if (Holds(block) && !(Holds(old) && old.Depth() == 0))
        AddCollectionItem(place, {block.Depth()});
    else if (Holds(old) && !Holds(block) && (IsDam(block) || Is::GasOrLiquid(block.ItemId())))
        _front.Remove(place.Address());
    else if (IsDam(block) || !(IsDam(old) || Holds(old)))
        return;
    // Reached when liquid came or went, or when a dam was opened. A new dam in a dry cell returns
    // above, as it opens no way.
    AddNeighbourLiquids(place);
}

void BaseLiquid::LookAround(const Vector3iD& cell) {
    const BlockDataPosition place = PlaceOf(cell);
    if (!place.Chunk) return;
    const BlockData block = place.BlockData();
    if (!Holds(block)) return AddNeighbourLiquids(place);
    // What it changes beside it follows from its step. With its neighbours, each look would rouse more of a sea.
    TryInteraction(place, block, BlockDatas::AirBlock);
    AddCollectionItem(place, {block.Depth(), LiquidDirection(block.AdditionalData())});
}

// --- Steps

void BaseLiquid::FlowProcessing(int64_t tickCount) {
    // Read on each tick, also between steps and while liquids are switched off, so that the queue
    // does not grow.
    ReadReports();
    if (!Rules::LiquidsFlow(*Container.GameData()) || tickCount % _nature.TickCount != 0) return;
    Step();
    Flush();
}

void BaseLiquid::SimulateLiquidsBeforeExit() {
    if (!Rules::LiquidsFlow(*Container.GameData())) return;
    size_t cells = 0;
    for (int step = 0; step < MostStepsToRest && cells < MostCellsToRest; step++) {
        ReadReports();
        const size_t moved = Step();
        // Cells that wait for land are not counted as moved, so they cannot keep the loop going.
        if (moved == 0) break;
        cells += moved;
    }
    // Shown once for all steps: Write has merged repeated changes of a cell by then.
    Flush();
}

size_t BaseLiquid::Step() {
    // The front is emptied before the turns, so that cells entered during them wait for the next
    // step and liquid advances one cell at a time.
    _front.TakeAll(_stepping);
    size_t moved = 0;
    for (const Liquid& liquid : _stepping) {
        const BlockDataPosition place = PlaceOf(liquid.Position);
        // No land may be missing that decides its way.
        if (!place.Chunk || !Utils::StandsAllAround(place, _nature.DropSearchRadius - 1)) {
            Container.World()->Unsettled.Add(liquid.Position);
        } else if (Holds(place.BlockData())) {
            // A cell without the liquid, dried or replaced since it was entered, gets no turn and
            // simply leaves the front. One that has nothing more to do leaves it as well, until a
            // change beside it enters it again.
            Advance(place, liquid);
            moved++;
        }
    }
    return moved;
}

std::vector<Vector3iD> BaseLiquid::Moving() {
    // Changes still in the queue may rouse cells, which would otherwise be left out of the answer.
    ReadReports();
    std::vector<Vector3iD> cells;
    for (const Liquid& liquid : _front.Cells())
        if (!liquid.IsRemoved) cells.push_back(liquid.Position);
    return cells;
}

void BaseLiquid::Flush() {
    if (_changes.empty()) return;
    std::vector<std::pair<Chunk*, UpdatedBlocks>> byChunk;
    Chunk::UpdateBuffer buffer(Container);
    for (const Change& change : _changes) {
        const BlockDataPosition place = PlaceOf(change.Position);
        // Whoever has changed the cell since then has shown and announced that.
        if (!place.Chunk || place.BlockData() != change.New) continue;
        buffer.SetBlock(*place.Chunk, place.WorldPos, change.New, true);
        auto group = std::ranges::find_if(byChunk, [&](const auto& one) { return one.first == place.Chunk; });
        if (group == byChunk.end()) group = byChunk.insert(group, {place.Chunk, {}});
        group->second.Add(place.WorldPos, change.Old, change.New);
    }
    // Emptied before the events, because a listener may cause new writes, and clearing afterwards
    // would lose them.
    _changes.clear();
    _changeIndex.clear();
    buffer.Flush();
    for (auto& [chunk, changes] : byChunk)
        Container.World()->RiseOnLiquidBlockChanged(chunk, std::move(changes.WorldPositions),
                                                    std::move(changes.OldBlocks), std::move(changes.NewBlocks));
}

// --- The turn of one cell

void BaseLiquid::Advance(const BlockDataPosition& place, const Liquid& liquid) {
    if (IsSponge(BlockBeside(place, Vector3i::Up))) return SpongeDryWater(place.Up());
    if (IsSourceDriedUp(place, liquid.Depth)) return DryUp(place, liquid);

    const bool falls = CanSpread(BlockBeside(place, Vector3i::Down));
    auto isOpen = [&](Vector3i step) { return CanSpread(BlockBeside(place, step)); };
    // Flowing liquid spreads sideways only where it cannot fall. A source with an open side does
    // both.
    if (!falls || (liquid.Depth == 0 && std::ranges::any_of(Vector3i::Directions4, isOpen)))
        SpreadHorizontally(place, liquid.Depth + 1);
    // A fall starts again at depth 1: liquid of depth 5 that drops over an edge can spread from
    // the bottom at depth 2.
    if (falls) AddNewLiquid(place.Down(), {1});
}

bool BaseLiquid::CanSpread(const BlockData& block) const {
    // A sponge and things that wash away count as open although they may be colliders, so that
    // AddNewLiquid reaches them and can soak the one or replace the other.
    if (IsCollider(block) && !IsSponge(block) && !IsWashedAway(block.ItemId())) return false;
    return !Is::Sign(block.ItemId());
}

bool BaseLiquid::IsSourceDriedUp(const BlockDataPosition& place, int depth) const {
    // Sources and cells with the same liquid above are fed and do not dry.
    if (depth == 0 || place.BlockData().Depth() == 0 || Holds(BlockBeside(place, Vector3i::Up))) return false;
    // Otherwise some side has to be nearer to a source. At depth 3 a neighbour of depth 2 keeps
    // the cell alive, while neighbours of depth 3 and 4 do not.
    return std::ranges::none_of(Vector3i::Directions4, [&](Vector3i step) {
        const BlockData side = BlockBeside(place, step);
        return Holds(side) && side.Depth() < depth;
    });
}

void BaseLiquid::DryUp(const BlockDataPosition& place, const Liquid& liquid) {
    const Level thinner{liquid.Depth + 1, liquid.Direction};
    // Drying takes one depth per turn. If MaxDepth were 8, a cut-off cell of depth 5 would become
    // 6, then 7, then air. AddCollectionItem also enters the cell for its next turn, and its
    // merged direction goes into the block.
    if (thinner.Depth < _nature.MaxDepth)
        Pour(place, LiquidBlock({thinner.Depth, AddCollectionItem(place, thinner).value_or(thinner).Direction}));
    else
        Pour(place, BlockDatas::AirBlock);
    // Neighbours that lived on this cell have to check whether they are still fed.
    AddNeighbourLiquids(place);
}

void BaseLiquid::SpreadHorizontally(const BlockDataPosition& place, int newDepth) {
    int open = 0;
    for (const FlowSide& side : FlowSides) {
        const BlockDataPosition target = Beside(place, side.Step);
        const BlockData block = target.BlockData();
        // Flows that reach a cell in the same step both give it their direction.
        const bool joins = Holds(block) && block.Depth() == newDepth && _front.Find(target.Address());
        if (joins || IsFlowToBlock(block, newDepth)) open |= int(side.Direction);
    }
    if (!open) return;
    // No direction from the search means no preference, and all open sides are used. Otherwise the
    // two sets are intersected: East and North open with a drop to the East leave East. If nothing
    // is left, the liquid stays where it is.
    if (int downhill = int(DropSearch::GetWaterDirections(place, _nature.DropSearchRadius, Container)))
        open &= downhill;
    for (const FlowSide& side : FlowSides)
        if (open & int(side.Direction)) AddNewLiquid(Beside(place, side.Step), {newDepth, side.Direction});
}

void BaseLiquid::AddNewLiquid(const BlockDataPosition& place, Level level) {
    if (!place.Chunk) return;
    const BlockData old = place.BlockData();
    if (IsSponge(old)) return SpongeDryWater(place);
    if (!Container.World()->CanChangeBlock(place.WorldPos)) return;
    // The front decides before the block is written, as it may turn the level into a source, merge
    // directions or refuse because a stronger flow has the cell.
    const std::optional<Level> entered = AddCollectionItem(place, level);
    if (!entered) return;
    const bool isAsStrong = Holds(old) && old.Depth() <= entered->Depth;
    // A source, or liquid at least as strong that runs the same way, needs no new block. The cell
    // keeps its entry and still gets its turn.
    if (isAsStrong && (old.Depth() == 0 || old.AdditionalData() == uint8_t(entered->Direction))) return;
    // Where a firm collider stands nothing is poured, and Step later passes over the entry because
    // the cell holds no liquid.
    if (!BlockOf(old).IsCollider() || IsWashedAway(old.ItemId())) Pour(place, LiquidBlock(*entered));
}

void BaseLiquid::Pour(const BlockDataPosition& place, const BlockData& block) {
    const BlockData old = place.BlockData();
    if (Holds(block)) TryInteraction(place, block, old);
    if (!Is::GasOrLiquid(old.ItemId()) && old.ItemId() != ItemId::Cocoa)
        Container.EventManager()->RaiseNonSolidBlockDestroyedByWater(place.WorldPos, old, true);
    if (Holds(block)) OnFlowsInto(place, old);
    // The calls above may have turned the cell into something else, such as rock. The block is
    // read again so that the liquid does not overwrite that.
    const bool becameRock = place.BlockData() != old;
    if (!becameRock) Write(place, block);
}

void BaseLiquid::Write(const BlockDataPosition& place, const BlockData& block) {
    const BlockData old = place.SetBlock(block);
    // The first write of a cell fixes its old block and later ones replace the new block: air to
    // depth 3 to depth 2 is announced as air to depth 2.
    const auto [entry, isNew] = _changeIndex.try_emplace(place.Address(), _changes.size());
    if (isNew)
        _changes.push_back({entry->first, old, block});
    else
        _changes[entry->second].New = block;
}

void BaseLiquid::SpongeDryWater(const BlockDataPosition& sponge) {
    EvolvedBlocks soaked;
    // A sponge that finds nothing to soak up stays dry and unchanged.
    if (!BlockSponge::TryDryWater(soaked, sponge.Chunk, sponge.InChunkPos, Container)) return;
    constexpr BlockData Wet(ItemId::Sponge, WetSponge);
    // SetBlock returns the block it replaces, which makes the sponge's own change part of the same
    // event as the dried cells.
    IWorld::AddUpdatedBlock(soaked, sponge.Chunk, sponge.WorldPos, sponge.SetBlock(Wet, {.Render = true}), Wet);
    Container.World()->RaiseUpdatedBlockEvents(soaked);
}

void BaseLiquid::ProcessInteraction(const BlockDataPosition& place, InteractionType type) {
    const BlockData old = place.BlockData();
    BlockData rock(type == InteractionType::LavaAndWaterVerticaly ? ItemId::Stone : ItemId::Cobblestone);
    // A lava source outranks the kind of meeting: it becomes obsidian even where liquids meet
    // vertically, which otherwise gives stone.
    if (type == InteractionType::LavaSourceAndWater || (old.ItemId() == ItemId::Flowing_Lava && old.Depth() == 0))
        rock = BlockDatas::ObsidianBlock;

    if (const BlockDataPosition above = place.Up(); above.BlockData().ItemId() == ItemId::Lily_Pad) {
        above.SetBlock(BlockDatas::AirBlock, {.Render = true});
        Container.DropManager()->DropItem(above.WorldPos, ItemSet::GetItemClone(ItemId::Lily_Pad, 0, 1));
    }
    Container.SoundsManager()->PlayExtinguish(Utils::ToV3(place.WorldPos));
    Write(place, rock);
    // Raised at once as an ordinary block change. Write has also put the rock among the changes of
    // the step, so Flush reports it as a liquid change if it still stands.
    Container.World()->RiseOnBlockChanged(place.Chunk, {place.WorldPos}, {old}, {rock});
}

// --- The front

std::optional<BaseLiquid::Level> BaseLiquid::AddCollectionItem(const BlockDataPosition& place, Level level) {
    // This ends the spread: liquid that would arrive at MaxDepth is not entered at all.
    if (level.Depth >= _nature.MaxDepth) return std::nullopt;
    Liquid* known = _front.Find(place.Address());
    if (!known) {
        if (BecomesSource(place)) level = {0};
        _front.Add({place.Address(), level.Depth, level.Direction});
        return level;
    }
    // A known source is never weakened. From depth 2 on, a thinner flow also gives way: 4 does not
    // replace 3. Depth 1, which comes from a fall, passes this test.
    if (known->Depth == 0 || (level.Depth >= 2 && known->Depth < level.Depth)) return std::nullopt;
    const LiquidDirection merged = CalcDirection(known->Direction, level.Direction);
    // Two flows of equal depth share the cell: East and North give both, while East and West
    // cancel out.
    if (level.Depth >= 2 && known->Depth == level.Depth) {
        known->Direction = merged;
        return Level{level.Depth, merged};
    }
    if (BecomesSource(place)) {
        known->Depth = 0;
        return Level{0};
    }
    known->Depth = level.Depth;
    // Under liquid of the same kind the cell is part of a fall and gets no sideways direction.
    return Level{level.Depth, Holds(BlockBeside(place, Vector3i::Up)) ? LiquidDirection::None : merged};
}

void BaseLiquid::AddNeighbourLiquids(const BlockDataPosition& place) {
    using enum LiquidDirection;
    static constexpr FlowSide Neighbours[] = {{Vector3i::Left, West},  {Vector3i::Right, East},
                                              {Vector3i::Back, South}, {Vector3i::Forward, North},
                                              {Vector3i::Down, None},  {Vector3i::Up, None}};
    // Neighbours are entered at the depth they already have. That gives them a turn but writes
    // nothing yet, and sides that are not loaded read as air and are passed over.
    for (const FlowSide& neighbour : Neighbours) {
        const BlockDataPosition side = Beside(place, neighbour.Step);
        if (const BlockData block = side.BlockData(); Holds(block))
            AddCollectionItem(side, {block.Depth(), neighbour.Direction});
    }
}

}  // namespace Vantor::Cubora
