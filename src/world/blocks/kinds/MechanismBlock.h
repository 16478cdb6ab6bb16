#pragma once

#include "world/blocks/Is.h"
#include "world/blocks/kinds/PlacedBlock.h"

namespace Vantor::Cubora {

// A switch or another part of a circuit that is fixed to a block, the one in the overlay direction of its cell.
class MechanismBlock : public PlacedBlock {
public:
    using PlacedBlock::PlacedBlock;

protected:
    static BlockData Anchor(const BlockBuilding& building) {
        return building.Position.Shift(building.BlockToBuild.OverlayDirection()).BlockData();
    }

    // What carries no mechanism of any kind.
    static bool IsUnfit(ItemId anchor) {
        using enum ItemId;
        return Is::PressurePlate(anchor) || Is::Crops(anchor) ||
               Is::OneOf(anchor, Flower_Pot_Block, Cake_Block, Cactus, Iron_Bars, Glowstone, Glass_Pane, Lily_Pad,
                         Leaves, Farmland);
    }
    // What hangs or stands loosely itself.
    static bool IsLoose(ItemId anchor) {
        using enum ItemId;
        return Is::Sign(anchor) || Is::Torch(anchor) || Is::OneOf(anchor, Ladder, Lantern, Sugar_Canes);
    }
    static bool IsBush(ItemId anchor) { return Is::OneOf(anchor, ItemId::Shrub, ItemId::Dead_Bush, ItemId::Vines); }
    // Stairs and slabs have a whole top only when they lie on their heads.
    static bool HasWholeTop(const BlockData& cell) {
        return (!Is::Stairs(cell.ItemId()) || Is::StairsLikeBlockUpsideDown(cell)) &&
               (!Is::Slab(cell.ItemId()) || Is::SlabUpsideDown(cell));
    }
};

}  // namespace Vantor::Cubora
