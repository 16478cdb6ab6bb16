/*
 * Removes blocks that were held by a neighbour once that neighbour is gone, and drops them as
 * items where their kind does so. DetachFrom looks at the cells around the lost support and passes
 * on each one that pointed at it. DestroyAdheredBlock then chooses the way of removal by item id,
 * sending vines and garlands down a whole strand. VinesHasTrunk is the shared test for whether a
 * strand cell still has something to hold on to.
 */
#include "player/building/AttachedBlocks.h"

#include <algorithm>

#include "common/DirectionExtension.h"
#include "entities/ai/IDropManager.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "shared/types/BlockDatas.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/ItemFrame.h"
#include "tileentities/TileContents.h"
#include "world/blocks/BlockActions.h"
#include "world/blocks/Is.h"

namespace Vantor::Cubora {

namespace {

void TakeOff(const BlockDataPosition& position) {
    position.SetBlock(BlockDatas::AirBlock, {.Render = true, .Announce = true});
}

bool IsSwitchHeldTowards(const BlockData& cell, Direction hold) {
    return cell.OverlayDirection() == hold && (cell.ItemId() == ItemId::Lever || Is::Button(cell.ItemId()));
}

bool HoldsVines(const BlockDataPosition& position) {
    return position.BlockData().ItemId() == ItemId::Vines;
}

}  // namespace

void AttachedBlocks::DetachFrom(const BlockDataPosition& support) const {
    auto isAttached = [](const BlockDataPosition& side) { return BlockOf(side.BlockData()).IsLikeVines(); };
    // Nothing is touched unless at least one of the six neighbours is of a kind for which
    // IsLikeVines holds.
    if (std::ranges::none_of(support.Neighbors6(), isAttached)) return;

    const BlockDataPosition above = support.Up(), below = support.Down();
    const BlockData standing = above.BlockData();
    if ((standing.OverlayDirection() == Direction::None && Is::TorchForAdheredBlock(standing.ItemId())) ||
        IsSwitchHeldTowards(standing, Direction::Down))
        DestroyAdheredBlock(above);
    if ((HoldsVines(below) && !VinesHasTrunk(below, {})) || IsSwitchHeldTowards(below.BlockData(), Direction::Up))
        DestroyAdheredBlock(below);
    for (Direction hold : All4()) {
        // OverlayDirection points from the attached block to its support, so the cell to look at
        // lies the opposite way: what holds on towards north stands south of the support.
        const BlockDataPosition side = support.Shift(Anti(hold));
        if (side.BlockData().OverlayDirection() == hold) DestroyAdheredBlock(side);
    }
}

void AttachedBlocks::DestroyAdheredBlock(const BlockDataPosition& position) const {
    using enum ItemId;
    const BlockData cell = position.BlockData();
    const ItemId id = cell.ItemId();
    // Strands leave here, before the drop at the end, so they yield no item.
    if (id == Vines || id == Garland) return RemoveHanging(position, id);

    if (id == Painting) {
        _builder.RemovePainting(position, cell);
        BlockActions::Announce(position, cell, BlockDatas::AirBlock, _container);
    } else if (Is::Torch(id) || Is::OneOf(id, Wall_Sign, Lantern, Item_Frame)) {
        // Unregister reads the cell and its tile entity from the world, so it has to run before
        // TakeOff turns the cell into air.
        Unregister(position);
        TakeOff(position);
    } else if (Is::Button(id) || Is::OneOf(id, Ladder, Lever, Cocoa, Tripwire_Hook)) {
        TakeOff(position);
    } else {
        return;
    }
    _container.DropManager()->DropItem(position.WorldPos, BrokenBlock{.ItemId = id});
}

void AttachedBlocks::Unregister(const BlockDataPosition& position) const {
    ITileEntityManager& tiles = *_container.TileEntityManager();
    const BlockData cell = position.BlockData();
    const auto frame = cell.ItemId() == ItemId::Item_Frame ? tiles.GetItemFrame(position.WorldPos) : nullptr;
    TileContents::Spill(frame, position.WorldPos, _container);
    tiles.UnregisterTileEntity(cell, position.WorldPos);
}

void AttachedBlocks::RemoveHanging(BlockDataPosition position, ItemId id) const {
    // Works downwards on its own copy of the position. Each cell taken off leaves air above the
    // next one, so the strand goes until another id or a cell that still holds.
    for (; position.BlockData().ItemId() == id; position = position.Down()) {
        // With a falling height of 20, cells at y 20 and higher can't count on their side support;
        // a cell at y 19 still can.
        const bool upIsFalling = _fallingHeight && position.WorldPos.y >= *_fallingHeight;
        if (HoldsVines(position.Up()) || VinesHasTrunk(position, {.upIsFalling = upIsFalling})) return;
        TakeOff(position);
    }
}

bool AttachedBlocks::VinesHasTrunk(const BlockDataPosition& position, TrunkFlags flags) {
    if (!position.Chunk) return false;
    const BlockData cell = position.BlockData();
    // A cell with no strand in it counts as held, since there is nothing to take off.
    if (!BlockOf(cell).IsLikeVines() || (flags.checkUpper && HoldsVines(position.Up()))) return true;
    const Direction hold = cell.OverlayDirection();
    if (IsVertical(hold) || flags.upIsFalling) return false;
    const BlockDataPosition support = position.Shift(hold);
    return BlockOf(support.BlockData()).IsCollider() || (flags.checkUpper && HoldsVines(support));
}

void AttachedBlocks::CheckLantern(const BlockDataPosition& support, IServiceLocator& container) {
    const auto detach = [&](const BlockDataPosition& place, std::initializer_list<Direction> holds) {
        const BlockData cell = place.BlockData();
        if (cell.ItemId() != ItemId::Lantern || !std::ranges::count(holds, cell.OverlayDirection())) return;
        TakeOff(place);
        container.DropManager()->DropItem(place.WorldPos, BrokenBlock{.ItemId = ItemId::Lantern});
    };
    detach(support.Down(), {Direction::Up});
    // A lantern on top may be stored with no direction or with Down; both mean that it stood on
    // this block.
    detach(support.Up(), {Direction::None, Direction::Down});
}

}  // namespace Vantor::Cubora
