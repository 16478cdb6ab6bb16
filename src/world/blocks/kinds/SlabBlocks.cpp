/*
 * Turns a placed slab into cell data and supplies the table rows for three slab ids. Construct
 * compares the target cell with the slab in hand: an equal one makes the pair a full block through
 * Merged, anything else yields a half block in the lower or upper half.
 */
#include "world/blocks/kinds/HalfPlacing.h"
#include "world/blocks/kinds/KindTable.h"
#include "world/blocks/kinds/PlacedBlock.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

// What two equal slabs become.
BlockData Merged(ItemId slab, uint8_t decorId) {
    if (slab == ItemId::Wood_Slab) return BlockData(ItemId::Wooden_Planks, decorId);
    if (slab == ItemId::Red_Sandstone_Slab) return BlockData(ItemId::Red_Sandstone);
    // Indexed by the decor of the stone slab, so the order is part of the stored data: decor 3
    // gives Cobblestone, decor 7 Block_of_Quartz. The eight entries match MaxDecorId = 7 in
    // SlabKinds; a higher decor falls back to Stone.
    constexpr ItemId Stones[] = {ItemId::Stone,  ItemId::Sandstone,    ItemId::Wood_Slab,    ItemId::Cobblestone,
                                 ItemId::Bricks, ItemId::Stone_Bricks, ItemId::Nether_Brick, ItemId::Block_of_Quartz};
    return BlockData(decorId < std::size(Stones) ? Stones[decorId] : ItemId::Stone);
}

class BlockSlab : public PlacedBlock {
public:
    using PlacedBlock::PlacedBlock;

    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        // Item and decor must both match, so slabs of two different woods don't merge.
        if (placing.Position.BlockData().EqualBlockWithDecor(BlockData(placing.ItemId, placing.DecorId)))
            newBlock = Merged(placing.ItemId, placing.DecorId);
        else
            newBlock = BlockData({.ItemId = placing.ItemId,
                                  .DecorId = placing.DecorId,
                                  .Height = 7,
                                  .AdditionalData = IsPlacedInUpperHalf(placing)});
        return true;
    }

protected:
    bool CanStand(const BlockBuilding&) const override { return true; }
};

// clang-format off
constexpr BlockKind SlabKinds[] = {
    {ItemId::Stone_Slab, HalfBlock(Mined({.MaxDecorId = 7, .BlastResistance = 30, .CanBeIgnited = false})), Kind<BlockSlab>},
    {ItemId::Wood_Slab, HalfBlock(Planks({.MaxDecorId = 5})), Kind<BlockSlab>},
    {ItemId::Red_Sandstone_Slab, HalfBlock(Mined({.BlastResistance = 30, .CanBeIgnited = false})), Kind<BlockSlab>},
};
// clang-format on

}  // namespace

std::span<const BlockKind> SlabBlocks() {
    return SlabKinds;
}

}  // namespace Vantor::Cubora
