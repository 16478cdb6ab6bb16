#include "tileentities/BedManager.h"

#include "common/DirectionExtension.h"
#include "frame/services/IServiceLocator.h"
#include "world/blocks/BlockActions.h"
#include "world/blocks/Is.h"
#include "world/blocks/kinds/RailBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

using enum ItemId;

bool CanHoldHalf(const BlockDataPosition& place) {
    BlockData old = place.BlockData(), ground = place.Down().BlockData();
    ItemId id = old.ItemId(), below = ground.ItemId();
    bool isFree = !BlockOf(old).IsCollider() && !Is::Liquid(id) && !Is::Torch(id) && !BlockRail::IsRail(id) &&
                  !Is::OneOf(id, Ladder, Carpet, Flower, Sunflower, Sapling, Painting, Portal, Redstone, Lantern);
    bool isHeld = BlockOf(ground).IsCollider() && !Is::FenceOrWallUnder(ground) &&
                  (!Is::Slab(below) || Is::SlabUpsideDown(ground)) &&
                  (!Is::Stairs(below) || Is::StairsLikeBlockUpsideDown(ground)) &&
                  !Is::OneOf(below, Leaves, Glass_Pane, Iron_Bars, Piston_Head, Flower_Pot_Block, Snow, Carpet);
    return place.Chunk && isFree && isHeld;
}

}  // namespace

bool BedManager::BuildBed(const BlockDataPosition& place, const BlockData& blockData, IServiceLocator& container,
                          bool checkOnly) {
    Direction face = blockData.FaceDirection();
    BlockDataPosition foot = blockData.DecorId() == 0 ? place : place.Shift(face), head = foot.Shift(Anti(face));
    if (!CanHoldHalf(foot) || !CanHoldHalf(head)) return false;
    if (checkOnly) return true;
    for (uint8_t half : {0, 1}) {
        const BlockDataPosition& cell = half ? head : foot;
        BlockData bed({.ItemId = ItemId::Bed, .DecorId = half, .Height = 11, .Face = face});
        BlockData old = cell.SetBlock(bed, true, false, false);
        BlockActions::Announce(cell, old, bed, container);
    }
    return true;
}

}  // namespace Vantor::Cubora
