/*
 * Carries out one piston stroke: the blocks leave their cells, are shown travelling, and are
 * written back one cell further along. A caller claims the cells with Reserve, empties them with
 * Lift, may show the journey with Start, and ends with Land, which gives the claim back itself.
 * Lift and AddHead fill _travellers, and Start, Touches and Land read it. Nothing empties that
 * list, so one object serves one stroke.
 */
#include "redstone/pistons/PistonMove.h"

#include <algorithm>
#include "common/Vector3iExtension.h"
#include "entities/ai/IDropManager.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessor.h"
#include "player/building/IBuildManager.h"
#include "redstone/IRedstoneManager.h"
#include "redstone/RedstoneBlockHelper.h"
#include "redstone/RedstoneComponent.h"
#include "shared/types/BlockDatas.h"
#include "tileentities/IBaseTileEntityManager.h"
#include "tileentities/ITileEntity.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/TileContents.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/BlockSet.h"
#include "world/blocks/kinds/RailBlocks.h"
#include "world/processes/moving/PushedBlockController.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

// Cells that move and cells that break are claimed under one id. In a group grown by a push, the
// cell ahead of each moving block is itself in one of the two lists, so the destinations are held
// as well.
bool PistonMove::Reserve(const PushedBlocksGroup& group) {
    std::vector<Vector3i> cells;
    for (const auto* part : {&group.ToMove, &group.ToDestroy})
        for (const BlockInfo& cell : *part) cells.push_back(cell.Position);
    return _container.MovingManager()->RegisterPoints(cells, _id);
}

void PistonMove::Release() {
    _container.MovingManager()->ResetId(_id);
}

// A traveller counts for the column it left and for the one it enters, which differ when it
// crosses a column's edge.
bool PistonMove::Touches(Chunk2i column) const {
    return column.Dimension == _dimension && std::ranges::any_of(_travellers, [&](const Traveller& traveller) {
               return BlockHelper::WorldToChunkPosition(traveller.From) == column.Pos ||
                      BlockHelper::WorldToChunkPosition(Shift(traveller.From, _direction)) == column.Pos;
           });
}

// A column that isn't loaded reads as void, which IsPushable refuses.
BlockData PistonMove::Read(Vector3i position) const {
    const Chunk* chunk = _container.World()->GetChunk(position, _dimension);
    return chunk ? chunk->GetBlock(BlockHelper::WorldToBlockArrayPos(position)) : BlockDatas::VoidBlock;
}

// Without a chunk the write is dropped silently. In a chunk that isn't stable the cell is stored,
// but neither rendered nor announced.
void PistonMove::Write(Vector3i position, const BlockData& cell) const {
    IWorld& world = *_container.World();
    Chunk* chunk = world.GetChunk(position, _dimension);
    if (!chunk) return;
    // Has to be read before SetBlock, because the announcement carries both the old and the new
    // block.
    const BlockData old = Read(position);
    chunk->SetBlock(BlockHelper::WorldToBlockArrayPos(position), cell, {.Render = chunk->IsStable()});
    if (chunk->IsStable()) world.RiseOnBlockChanged(chunk, {position}, {old}, {cell});
}

// --- Setting out

// All are out of the grid before anything reacts, so that none of them both travels and drops or falls.
void PistonMove::Lift(const PushedBlocksGroup& group) {
    for (const BlockInfo& cell : group.ToMove) _travellers.push_back(Take(cell));
    // Rails near all the emptied cells are gathered into one batch, so that the world is updated
    // once for the lot.
    EvolvedBlocks rails;
    for (const BlockInfo& cell : group.ToMove)
        BlockRail::CheckAndRemoveRailsNear(_container, cell.Position, rails, true);
    _container.World()->UpdateBlockWithRender(rails);
    // Breaking and the checks around emptied cells come after the last Take, or a reaction could
    // change a block that has yet to be picked up.
    for (const BlockInfo& cell : group.ToDestroy) Destroy(cell.Position);
    for (const auto* part : {&group.ToDestroy, &group.ToMove})
        for (const BlockInfo& cell : *part) CheckAroundEmptied(cell.Position);
}

PistonMove::Traveller PistonMove::Take(const BlockInfo& cell) const {
    const Vector3i from = cell.Position;
    const ItemId id = cell.BlockData.ItemId();
    IBaseTileEntityManager* tiles = _container.TileEntityManager()->GetTileEntityManager(id);
    // Without a manager for this id, or an entity in the cell, the block travels alone. Otherwise
    // the traveller's shared pointer keeps the entity alive until Land hands it to its new cell.
    const std::shared_ptr<ITileEntity> tile = tiles ? tiles->UnregisterEntity({from, _dimension}) : nullptr;
    if (tile) tile->Move(Shift(from, _direction));

    // Half a double chest has just become a single one, and a lamp travels dark.
    BlockData travelling = Read(from);
    const auto component = _container.RedstoneManager()->GetRedstone(from);
    if (component && RedstoneBlockHelper::IsBlockEqual(component->DeactivatedBlockData().ItemId(), id))
        travelling = component->DeactivatedBlockData();
    // The cell is emptied last, since the block and its redstone component are both looked up by
    // position above.
    Write(from, BlockDatas::AirBlock);
    return {from, travelling, tile};
}

void PistonMove::Destroy(Vector3i position) const {
    // The other half of a door or a bed has gone with the first.
    const BlockDataPosition place = _container.World()->GetBlockDataPosition(position, false);
    // A copy, taken before ProcessDestroy changes the cell, because the item to drop is made from
    // it.
    const BlockData cell = place.BlockData();
    if (cell.ItemId() == ItemId::Air) return;
    EvolvedBlocks updated;
    // The build manager is told not to drop anything, as DropAsItem does that below. Cake_Block,
    // for one, is destroyable but not in the dropping list, so it breaks and leaves nothing.
    _container.GeneralBuildManager()->ProcessDestroy(place, nullptr, updated, {.drop = false});
    _container.World()->UpdateBlockWithRender(updated);
    if (PistonBlocksInteractions::IsDropping(cell.ItemId())) DropAsItem(position, cell);
}

void PistonMove::DropAsItem(Vector3i position, const BlockData& cell) const {
    _container.DropManager()->DropItem(position, BrokenBlock{.ItemId = cell.ItemId(),
                                                             .DecorId = cell.DecorId(),
                                                             .SilkTouch = BlockOf(cell).SilkTouch(),
                                                             .AdditionalData = cell.AdditionalData()});
}

// The block above may have lost its support now that this cell is empty.
void PistonMove::CheckAroundEmptied(Vector3i position) const {
    IBuildManager& builder = *_container.GeneralBuildManager();
    builder.CheckFallingBlock(position + Vector3i::Up, true);
    builder.CheckAndRemoveFire(position);
}

// Counts the controllers that accepted their block and calls `onArrived` when the last one
// finishes: with three under way the count goes 2, 1, 0. If none accepts, the result is false and
// `onArrived` never comes, so the caller has to go on by itself.
bool PistonMove::Start(std::function<void()> onArrived) {
    const auto underWay = std::make_shared<int>(0);
    for (const Traveller& traveller : _travellers) {
        auto controller = PushedBlockControllerFactory::Get();
        // A block that can't be shown is only skipped here. It stays in _travellers, so Land still
        // writes it.
        if (!controller->Init(traveller.From, traveller.Cell, _container, _direction)) continue;
        ++*underWay;
        // This relies on no controller finishing inside the loop: if the first ended before the
        // second was counted, the count would reach 0 too early.
        controller->FallFinished.Add([underWay, onArrived](auto&&...) {
            if (--*underWay == 0) onArrived();
        });
        _pushedBlocks.push_back(std::move(controller));
    }
    return *underWay > 0;
}

// --- Arriving

void PistonMove::Land(bool withHead) {
    const bool isOnMain = ThreadProcessor::IsInMainThread();
    // What stands on another comes after it.
    std::ranges::stable_sort(_travellers, {}, [](const Traveller& traveller) { return traveller.From.y; });
    // Lower blocks are placed first, so one from y 64 is already there when the one from y 65
    // needs it as a floor. Blocks of equal height keep the order of the group.
    for (const Traveller& traveller : _travellers) {
        const Vector3i destination = Shift(traveller.From, _direction);
        const ItemId id = traveller.Cell.ItemId();
        if (id == ItemId::Piston_Head && !withHead) continue;
        // Build needs the main thread and a stable chunk. Elsewhere the cell is written directly,
        // and the tile entity has to be registered by hand, which is why both steps follow below.
        if (isOnMain && IsStable(_container.World()->GetChunk(destination, _dimension))) {
            Build(traveller, destination);
            continue;
        }
        Write(destination, traveller.Cell);
        if (traveller.Tile)
            Engine::Need(_container.TileEntityManager()->GetTileEntityManager(id))
                .RegisterEntity(traveller.Tile, {destination, _dimension}, traveller.Tile->TileName());
    }
    // The claim ends after the last write and before the falling checks, which need the cells to
    // be free.
    Release();
    if (!isOnMain) return;
    for (const auto& controller : _pushedBlocks) controller->SetFallingBlock();
    // Nothing could fall into the cells while they were held.
    for (const Traveller& traveller : _travellers) {
        // Two places can start a fall: the block that has just arrived, and whatever stood above
        // the cell it left.
        _container.GeneralBuildManager()->CheckFallingBlock(Shift(traveller.From, _direction), false);
        _container.GeneralBuildManager()->CheckFallingBlock(traveller.From + Vector3i::Up, false);
    }
}

// Land calls this only after finding a stable chunk at the destination, so the chunk is used
// without a test.
void PistonMove::Build(const Traveller& traveller, Vector3i destination) const {
    IWorld& world = *_container.World();
    const BlockDataPosition place{destination, world.GetChunk(destination, _dimension),
                                  BlockHelper::WorldToBlockArrayPos(destination)};
    // Copied before building. The announcement reads the place again afterwards, so it reports
    // what the build really left there and not what was asked for.
    const BlockData found = place.BlockData();
    bool sendChanges = false;
    const BlockBuilding building{.BlockToBuild = traveller.Cell,
                                 .Position = place,
                                 .Container = _container,
                                 .IsPlayer = true,
                                 .TileEntity = traveller.Tile};
    // A rail pushed over an edge, say.
    if (!BlockOf(traveller.Cell).Build(building, sendChanges)) {
        TileContents::Spill(traveller.Tile, destination, _container);
        return DropAsItem(destination, traveller.Cell);
    }
    // Sand that would fall leaves the news to its fall, which can't begin yet.
    world.RiseOnBlockChanged(place.Chunk, {destination}, {found}, {place.BlockData()});
}

}  // namespace Vantor::Cubora
