/*
 * Gives carpet and snow their behaviour as layers on the ground, and hands out their rows together
 * with the ladder's, which uses a class from elsewhere. Construct works out the block data for the
 * cell, while CanStand answers whether the cell and the ground below allow it. For snow the two
 * belong together: Construct counts on from the snow already in the cell, so CanStand has to
 * accept a cell that holds snow.
 */
#include "shared/types/BlockDatas.h"
#include "world/blocks/Is.h"
#include "world/blocks/kinds/MaterialProperties.h"
#include "world/blocks/kinds/PlacedBlock.h"
#include "world/blocks/kinds/PlantBlocks.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

using enum ItemId;

class BlockCarpet : public PlacedBlock {
public:
    using PlacedBlock::PlacedBlock;

    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        newBlock = BlockData({.ItemId = placing.ItemId, .DecorId = placing.DecorId, .Height = 1});
        return true;
    }

protected:
    // Anything but air below will do, whatever its shape.
    bool CanStand(const BlockBuilding& building) const override { return Ground(building).ItemId() != Air; }
};

// Grows by a layer each time snow is placed on it; the eighth makes it a block.
class BlockSnowlayer : public PlacedBlock {
public:
    using PlacedBlock::PlacedBlock;

    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        constexpr int WholeBlock = 8;
        BlockData target = placing.Position.BlockData();
        // The additional data holds the number of layers. A cell without snow gets 1 layer of
        // height 2, one with 3 layers gets 4 of height 8, and one with 7 reaches 8 and becomes
        // Snow_Block.
        int layers = target.ItemId() == Snow ? (target.AdditionalData() + 1) % 256 : 1;
        newBlock =
            layers < WholeBlock
                ? BlockData({.ItemId = Snow, .Height = 2 * layers, .AdditionalData = static_cast<uint8_t>(layers)})
                : BlockData(Snow_Block);
        return true;
    }

protected:
    bool CanStand(const BlockBuilding& building) const override {
        ItemId target = Target(building).ItemId();
        if (target == Fire) {
            // Snow puts it out, also when only asked.
            building.Position.SetBlock(BlockDatas::AirBlock, {.Render = true, .Announce = true});
            // This attempt still fails. The cell is air from now on, so the next one is judged by
            // the ground.
            return false;
        }
        // Snow in the cell is enough by itself; the ground is looked at only for a first layer.
        return target == Snow || (target != Carpet && CarriesSnow(Ground(building)));
    }

private:
    static bool CarriesSnow(const BlockData& ground) {
        ItemId id = ground.ItemId();
        // Stairs and slabs are settled here by their orientation alone: upside down, their full
        // side is on top. They don't reach the collider test below.
        if (Is::Stairs(id)) return Is::StairsLikeBlockUpsideDown(ground);
        if (Is::Slab(id)) return Is::SlabUpsideDown(ground);
        return BlockOf(ground).IsCollider() && !Is::FenceWall(id) &&
               !Is::OneOf(id, Flower_Pot_Block, Glass, Lily_Pad, Ice, Packed_Ice, Carpet, Glass_Pane, Piston_Head,
                          Farmland, Cactus, Iron_Bars, Cauldron, Tripwire, Glowstone);
    }
};

// clang-format off
constexpr BlockKind LayerKinds[] = {
    {ItemId::Ladder, Thin(Chopped({.IsCollider = false, .BlockType = Shape::Flat, .IsLikeVines = true, .Hardness = 0.4f, .BlastResistance = 2, .CanGetFireFromLava = true}, DigSound::Ladder)), Kind<BlockVines>},
    {ItemId::Snow, HalfBlock(Snowy({.IsCollider = false, .IsTransparent = Transparency::Transparent, .CanLevitate = false, .Hardness = 0.1f, .BlastResistance = 0.5f, .CanBeIgnited = false})), Kind<BlockSnowlayer>},
    {ItemId::Carpet, Thin(Loose({.SlabType = Slab::Down, .MaxDecorId = 15, .Hardness = 0.1f, .BlastResistance = 0.5f, .FireEncouragement = 0.6f, .Flammability = 0.2f, .Dug = DigSound::Wool})), Kind<BlockCarpet>},
};
// clang-format on

}  // namespace

std::span<const BlockKind> LayerBlocks() {
    return LayerKinds;
}

}  // namespace Vantor::Cubora
