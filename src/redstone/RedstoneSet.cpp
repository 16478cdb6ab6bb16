#include "redstone/RedstoneSet.h"

#include "world/blocks/Is.h"

namespace Vantor::Cubora::RedstoneSet {

bool IsSuitableOpaqueBlock(const BlockData& block) {
    const Block& kind = BlockOf(block);
    ItemId id = block.ItemId();
    return (kind.IsCube() && kind.IsCollider() && !kind.IsTransparent() && id != ItemId::Farmland) ||
           Is::PistonBase(id) || id == ItemId::Hopper;
}

bool CouldWireBePlacedAbove(const BlockData& block) {
    ItemId id = block.ItemId();
    return IsSuitableOpaqueBlock(block) || (Is::Stairs(id) && Is::StairsLikeBlockUpsideDown(block)) ||
           (Is::Slab(id) && Is::SlabUpsideDown(block)) || id == ItemId::Glass;
}

}  // namespace Vantor::Cubora::RedstoneSet
