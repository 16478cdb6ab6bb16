/*
 * Writes one kind of block into the world, for a single cell or for a box. Each changed cell is
 * recorded in the batch _evolved, and Apply hands the batch to the world in one go, after which
 * rails are joined in a second pass. Fill first lists the cells of its box, then treats shell and
 * inside differently, while SetBlock goes straight to the build method for its item. Chests are
 * the exception, as they are written at once and not through the batch. The batch and the list of
 * rails gather over the builder's life, and the controller makes a new builder for each command.
 */
#include "console/ConsoleBuilder.h"

#include <ranges>

#include "frame/services/IServiceLocator.h"
#include "frame/texts/ILocalizationController.h"
#include "player/IClientPlayerController.h"
#include "player/building/IBuildManager.h"
#include "shared/types/BlockDatas.h"
#include "tileentities/ITileEntityManager.h"
#include "world/blocks/BlockSet.h"
#include "world/blocks/Is.h"
#include "world/blocks/kinds/RailBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// Fill silently clips its layers to these heights. The lowest is 1, so the cell that IsSupported
// looks at below has a y of at least 0.
constexpr int LowestFilled = 1, HighestFilled = 126;

bool IsColliderAt(const BlockDataPosition& position) {
    return BlockOf(position.BlockData()).IsCollider();
}

}  // namespace

ConsoleBuilder::ConsoleBuilder(IServiceLocator& container, ItemId itemId, uint8_t decorId)
    : _container(container), _itemId(itemId), _decorId(decorId), _block(BlockSet::GetBlock(itemId, decorId)) {}

// False means that nothing could be placed: the chunk is missing, the block has no support or it
// refuses the cell. A chest on an existing chest changes nothing and still gives true.
bool ConsoleBuilder::SetBlock(Vector3i cell) {
    const BlockDataPosition position = _container.World()->GetBlockDataPosition(cell, false);
    if (!position.Chunk || !IsSupported(position)) return false;
    if (_itemId == ItemId::Air)
        BuildAir(position);
    else if (_itemId == ItemId::Chest)
        BuildChest(position);
    else if (!BuildBlock(position))
        return false;
    Apply();
    return true;
}

// Expects from to be the lower corner on each axis. With the corners swapped on any axis the loops
// of CellsOf find no cells.
ConsoleBuilder::Outcome ConsoleBuilder::Fill(Vector3i from, Vector3i to, FillMode mode) {
    const std::vector<FillCell> cells = CellsOf(from, to, mode);
    if (_itemId == ItemId::Chest) {
        // Tries shell cells from the lowest layer up and stops at the first that takes the chest.
        for (const FillCell& cell : cells)
            if (cell.IsShell && SetBlock(cell.Position.WorldPos)) return Outcome::OneBlockSet;
        return Outcome::Failed;
    }

    // From the top, so that no sand starts to fall into what was just cleared.
    if (_block.IsLikeVines() || !_block.IsCube())
        for (const FillCell& cell : cells | std::views::reverse)
            if (cell.IsShell) BuildAir(cell.Position);
    // Cells that the block refuses are passed over, as the result of BuildBlock isn't looked at,
    // so one bad cell doesn't stop the fill.
    for (const FillCell& cell : cells)
        if (IsSupported(cell.Position)) cell.IsShell ? FillShell(cell.Position) : Hollow(cell.Position);

    // Without a recorded success the fill still counts as done if the lowest corner already holds
    // this block. The comparison is by address, against the block object that the constructor
    // looked up.
    if (!_evolved.Success && &BlockOf(_container.World()->GetBlockData(from)) != &_block) return Outcome::Failed;
    Apply();
    return Outcome::Filled;
}

// Layer by layer from below. To a fill of the whole box every cell is shell.
std::vector<ConsoleBuilder::FillCell> ConsoleBuilder::CellsOf(Vector3i from, Vector3i to, FillMode mode) const {
    std::vector<FillCell> cells;
    const Vector3i span = to - from;
    // Here y is a world height, while x and z are offsets from the lower corner.
    for (int y = std::max(from.y, LowestFilled); y <= std::min(to.y, HighestFilled); y++)
        for (int x = 0; x <= span.x; x++)
            for (int z = 0; z <= span.z; z++) {
                // A box from 0,10,0 to 2,12,2 has 27 cells: 26 of shell and one inside, at 1,11,1.
                // Destroy lists all 27 as shell, Hollow lists 26 and the one inside, Outline only
                // the 26. A layer is floor or roof by the unclipped heights: from y -3, layer 1 is
                // no floor.
                const bool isShell = mode == FillMode::Destroy || y == from.y || y == to.y || x == 0 || x == span.x ||
                                     z == 0 || z == span.z;
                const auto position = _container.World()->GetBlockDataPosition({from.x + x, y, from.z + z}, false);
                if (position.Chunk && (isShell || mode == FillMode::Hollow)) cells.push_back({position, isShell});
            }
    return cells;
}

// For blocks that aren't like vines the answer is always Down. For vines the first side with a
// collider wins, in the order of the list, and Down means that there is none.
Direction ConsoleBuilder::FindAdheredBlock(const BlockDataPosition& position) const {
    if (_block.IsLikeVines())
        for (Direction side : {Direction::North, Direction::South, Direction::West, Direction::East})
            if (IsColliderAt(position.Shift(side))) return side;
    return Direction::Down;
}

// Vines are kept out of the levitating case, so they need a collider below or at one side.
bool ConsoleBuilder::IsSupported(const BlockDataPosition& position) const {
    return _block.IsCube() || (_block.CanLevitate() && !_block.IsLikeVines()) || IsColliderAt(position.Down()) ||
           FindAdheredBlock(position) != Direction::Down;
}

void ConsoleBuilder::FillShell(const BlockDataPosition& position) {
    if (_itemId == ItemId::Air) return Hollow(position);
    const BlockData old = position.BlockData();
    const bool isFlowing = old.Depth() > 0;  // and no source
    // A cell that already holds this block and decor is left alone, unless it is flowing: with a
    // depth of 3 it is built anew and so becomes what was asked for.
    if (isFlowing || !old.EqualBlockWithDecor(BlockData(_itemId, _decorId))) BuildBlock(position);
}

// Blocks that can levitate are destroyed through the build manager. The others are recorded as air
// directly, which is why their tile entity has to be unregistered here.
void ConsoleBuilder::Hollow(const BlockDataPosition& position) {
    const BlockData old = position.BlockData();
    if (old.ItemId() == ItemId::Air) return;
    if (BlockOf(old).CanLevitate()) return BuildAir(position);
    _container.TileEntityManager()->UnregisterTileEntity(old, position.WorldPos);
    Record(position, old, BlockDatas::AirBlock);
}

void ConsoleBuilder::BuildAir(const BlockDataPosition& position) {
    const BlockData old = position.BlockData();
    if (old.ItemId() == ItemId::Air) return;
    if (old.ItemId() == ItemId::Bedrock) return Record(position, old, BlockDatas::AirBlock);
    // A player's digging is heard: once is enough for a whole box.
    IPlayerController* digger = _evolved.Success ? nullptr : &*_container.LocalPlayer();
    _container.GeneralBuildManager()->ProcessDestroy(position, digger, _evolved,
                                                     {.drop = false, .ignoreCheckNeighbours = true});
}

bool ConsoleBuilder::BuildBlock(const BlockDataPosition& position) {
    // IsSupported lets through blocks that can levitate, so fire gets a check of its own for a
    // collider below.
    if (_itemId == ItemId::Fire && !IsColliderAt(position.Down())) return false;
    const BlockData old = position.BlockData();
    BlockData cell;
    const BlockPlacing placing{.Position = position,
                               .LookDirection = Engine::Vector3::Forward,
                               .ItemId = _itemId,
                               .DecorId = _decorId,
                               .NormalDirInv = FindAdheredBlock(position),
                               .Container = _container};
    if (!_block.Construct(placing, cell)) return false;
    bool sendChanges = false;
    const bool isRail = BlockRail::IsRail(_itemId);
    // Pouring would announce each cell by itself, and splash for each.
    const BlockBuilding building{.BlockToBuild = cell,
                                 .Position = position,
                                 .Container = _container,
                                 .CheckOnly = isRail || Is::Liquid(_itemId)};
    // Only these kinds are asked through Build. For rails and liquids that is a mere check, and
    // the cell is written by Record below.
    if ((_block.CanLevitate() || _block.IsLikeVines() || isRail) && !_block.Build(building, sendChanges)) return false;
    if (isRail) _rails.push_back(position.WorldPos);

    ITileEntityManager& tiles = *_container.TileEntityManager();
    // The old tile entity goes before the change is recorded and the new one is registered after
    // it, so the two never share the position.
    tiles.UnregisterTileEntity(old, position.WorldPos);
    _container.GeneralBuildManager()->TryUpdateNeighbors(position.WorldPos, position.Chunk, old, cell, _evolved, {});
    Record(position, old, cell);
    tiles.RegisterTileEntity(_itemId, position.WorldPos, cell,
                             _container.LocalizationController()->GetDescription(_itemId, _decorId));
    return true;
}

// Past the batch, which would write over the cell that the chests' manager pairs with its neighbour.
void ConsoleBuilder::BuildChest(const BlockDataPosition& position) {
    const BlockData old = position.BlockData();
    if (old.ItemId() == ItemId::Chest) return;
    BlockData cell;
    _block.Construct(Engine::Vector3::Forward, ItemId::Chest, 0, cell);
    ITileEntityManager& tiles = *_container.TileEntityManager();
    tiles.UnregisterTileEntity(old, position.WorldPos);
    // Written to the world at once, so the cell is there when the tile entity is registered for it
    // on the next line.
    position.SetBlock(cell, {.Render = true, .Deferred = true, .Announce = true});
    tiles.RegisterTileEntity(ItemId::Chest, position.WorldPos, cell,
                             _container.LocalizationController()->GetDescription(ItemId::Chest, 0));
}

void ConsoleBuilder::Record(const BlockDataPosition& position, const BlockData& old, const BlockData& cell) {
    IWorld::AddUpdatedBlock(_evolved, position.Chunk, position.WorldPos, old, cell);
}

// The batch has to reach the world before JoinRails, which works on rails that are already in
// place.
void ConsoleBuilder::Apply() {
    _container.World()->UpdateBlockWithRender(_evolved);
    if (!_rails.empty()) JoinRails();
}

// Their shapes follow from those around them, so all have to lie there first.
void ConsoleBuilder::JoinRails() {
    // A batch of its own, since _evolved has been handed to the world by now. Here only the events
    // are raised for it.
    EvolvedBlocks turned;
    for (Vector3i cell : _rails)
        BlockRail::BuildRails(_container, cell, turned, _itemId, _decorId, {.Check = true, .Force = true});
    _container.World()->RaiseUpdatedBlockEvents(turned);
}

}  // namespace Vantor::Cubora
