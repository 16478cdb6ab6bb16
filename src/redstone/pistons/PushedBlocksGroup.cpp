/*
 * Works out which cells a piston stroke moves, which it breaks, and whether it can happen at all.
 * The constructor does the whole job: it finds the first cell and Grow walks along ToMove while
 * PushInto and DragAlong append to that same list, until nothing new joins or a block refuses. The
 * results are the public fields, and the lists are a usable plan only when CanMove is true.
 */
#include "redstone/pistons/PushedBlocksGroup.h"

#include <algorithm>
#include "common/Utils.h"
#include "frame/records/Constants.h"
#include "world/blocks/Is.h"
#include "world/blocks/kinds/RailBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// Shared by IsDestroyable and IsDropping, so a kind added here both breaks in front of a piston
// and leaves an item.
bool BreaksWithDrop(ItemId id) {
    using enum ItemId;
    return Is::Sign(id) || Is::Button(id) || Is::DoorType(id) || Is::Mushroom(id) || Is::PressurePlate(id) ||
           Is::Torch(id) ||
           Is::OneOf(id, Apple, Shrub, Bed, Cactus, Cocoa, Crops, Fire, Flower, Flower_Pot_Block, Ladder, Leaves, Lever,
                     Lily_Pad, Melon_block, Nether_Wart, Painting, Pumpkin, Redstone, Redstone_Repeater_active,
                     Redstone_Repeater_inactive, Redstone_Comparator, Snow, String, Sugar_Canes, Tripwire_Hook,
                     Tripwire, Vines, Dead_Bush, Cobweb, Lantern);
}

}  // namespace

namespace PistonBlocksInteractions {

// The void is what lies outside of the loaded world.
bool IsPushable(ItemId itemId) {
    using enum ItemId;
    // True only means that the kind doesn't block the stroke. Kinds that break pass as well, so
    // callers ask IsDestroyable next.
    return !Is::OneOf(itemId, Bedrock, Obsidian, Enchantment_Table, Portal, Monster_Spawner, Piston_Extension,
                      Piston_Head, Beacon, Void);
}

bool IsDestroyable(ItemId itemId, Direction direction) {
    if (BlockRail::IsRail(itemId)) return direction == Direction::Up || direction == Direction::Down;
    return BreaksWithDrop(itemId) || Is::GasOrLiquid(itemId) ||
           Is::OneOf(itemId, ItemId::Cake_Block, ItemId::Item_Frame);
}

bool IsDropping(ItemId itemId) {
    return BreaksWithDrop(itemId) || BlockRail::IsRail(itemId);
}

bool IsSticky(ItemId itemId) {
    return itemId == ItemId::Slime;
}

}  // namespace PistonBlocksInteractions

PushedBlocksGroup::PushedBlocksGroup(IWorld& world, Vector3i start, Direction faceDir, Stroke stroke)
    : _world(&world), _start(start), _faceDirection(faceDir), _stroke(stroke) {
    const Vector3i front = start + Utils::ToV3i(faceDir);
    // A pull starts from the cell in front, where the head is, and takes it without asking whether
    // it can be pushed.
    if (!stroke.Push) ToMove.push_back({front, world.GetBlockData(front)});
    CanMove = (!stroke.Push || PushInto(front)) && Grow();
}

// The list grows during the walk, so it is indexed, and each entry is copied out: a push_back may
// move the elements and leave references dangling.
bool PushedBlocksGroup::Grow() {
    const Vector3i way = Utils::ToV3i(_faceDirection) * (_stroke.Push ? 1 : -1);
    // A pull has the head itself in the list, so it gets one entry more. Were the power 12, a push
    // could hold 12 cells and a pull 13.
    const size_t limit = _stroke.Push ? Constants::PISTON_POWER : Constants::PISTON_POWER + 1;
    for (size_t i = 0; i < ToMove.size(); i++) {
        const auto [position, cell] = ToMove[i];
        if (cell.ItemId() == ItemId::Piston_Head) {
            // The cell beyond the head. For a piston at x 0 that faces +x, the head is at 1, `way`
            // is -1, and the cell dragged is at 2.
            if (_stroke.Sticky) DragAlong(position - way);
        } else if (!PushInto(position + way)) {
            return false;
        }
        if (PistonBlocksInteractions::IsSticky(cell.ItemId()))
            for (Vector3i side : Vector3i::Directions6)
                if (side != way) DragAlong(position + side);
        if (ToMove.size() > limit) return false;
    }
    return true;
}

// Void inside a loaded chunk doesn't count as cut off. The flag stays set even if the stroke is
// refused afterwards.
BlockData PushedBlocksGroup::Look(Vector3i position) {
    const BlockData cell = _world->GetBlockData(position);
    if (cell.ItemId() == ItemId::Void && !_world->GetChunk(position)) IsCutOff = true;
    return cell;
}

bool PushedBlocksGroup::PushInto(Vector3i position) {
    // A cell already in the list will be vacated, so it is no obstacle.
    if (IsMoving(position)) return true;
    const BlockData cell = Look(position);
    if (position == _start || !PistonBlocksInteractions::IsPushable(cell.ItemId())) return false;
    if (PistonBlocksInteractions::IsDestroyable(cell.ItemId(), _faceDirection))
        Break({position, cell});
    else
        ToMove.push_back({position, cell});
    return true;
}

// Unlike PushInto, this can't refuse the stroke: bedrock beside a slime block just stays behind.
// Beds and signs break, and other destroyable kinds are left where they are.
void PushedBlocksGroup::DragAlong(Vector3i position) {
    if (position == _start || IsMoving(position)) return;
    const BlockData cell = Look(position);
    const ItemId id = cell.ItemId();
    if (PistonBlocksInteractions::IsPushable(id) && !PistonBlocksInteractions::IsDestroyable(id, _faceDirection))
        ToMove.push_back({position, cell});
    else if (id == ItemId::Bed || Is::Sign(id))
        Break({position, cell});
}

// Two blocks can reach the same cell, such as a sign between two slime blocks, and it must be
// listed once.
void PushedBlocksGroup::Break(const BlockInfo& cell) {
    if (std::ranges::count(ToDestroy, cell.Position, &BlockInfo::Position) == 0) ToDestroy.push_back(cell);
}

bool PushedBlocksGroup::IsMoving(Vector3i position) const {
    return std::ranges::count(ToMove, position, &BlockInfo::Position) > 0;
}

}  // namespace Vantor::Cubora
