/*
 * Decides where plants, ladders and vines may stand, how some of them react to a tap, and which
 * properties they have. For the kinds built on PlacedBlock, Build asks CanStand and writes the
 * cell only when that agrees and it isn't a mere check. Growing wraps such a class, or Block
 * itself, and replaces nothing but the tap, so growth and standing rules combine freely in the
 * table. Vines and their like work differently: they look for support at their side, once while a
 * fitting side is sought and again when they are built.
 */
#include "world/blocks/kinds/PlantBlocks.h"

#include "common/DirectionExtension.h"
#include "common/Vector3iExtension.h"
#include "frame/services/IServiceLocator.h"
#include "world/blocks/Is.h"
#include "world/blocks/kinds/KindTable.h"
#include "world/blocks/kinds/PlacedBlock.h"
#include "world/generation/Mushroom.h"
#include "world/processes/CactusManager.h"
#include "world/processes/FarmHelper.h"
#include "world/storage/Chunk.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

using enum ItemId;

// Bone meal lets it grow. Neither furniture nor fire starts at it.
template <class Base>
class Growing : public Base {
public:
    using Base::Base;

    // Base::Use is left out on purpose of the template: the result is that of the bone meal alone.
    // Build and CanStand still come from Base.
    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3,
             IServiceLocator& container) const override {
        return FarmHelper::TryUseBoneMeal(playerController, blockWorldPos, container);
    }
};

// Stands on earth, where no other of its kind stands yet.
class BlockSapling : public PlacedBlock {
public:
    using PlacedBlock::PlacedBlock;

protected:
    // Planting the same item with the same decor again is refused, but another decor may take its
    // place: a sapling of decor 2 can replace one of decor 0, while decor 0 on decor 0 fails.
    bool CanStand(const BlockBuilding& building) const override {
        BlockData target = Target(building);
        return Is::OneOf(Ground(building).ItemId(), Dirt, Grass_Block) && target.ItemId() != Carpet &&
               !IsSame(target, building.BlockToBuild);
    }
    // A hook for derived kinds that draw the line between same and different elsewhere; CanStand
    // calls it for the cell that would be replaced.
    virtual bool IsSame(const BlockData& target, const BlockData& planned) const {
        return target.EqualBlockWithDecor(planned);
    }
};

// May also be planned where nothing stands.
class BlockFlower : public BlockSapling {
public:
    using BlockSapling::BlockSapling;

protected:
    // Counts a blueprint and a real flower as different. A real flower can thus go where the same
    // one is only planned, which the rule for saplings would refuse.
    bool IsSame(const BlockData& target, const BlockData& planned) const override {
        return target.EqualBlockWithDecor(planned) && target.IsBlueprint() == planned.IsBlueprint();
    }
};

// Serves Shrub as well as Dead_Bush. Whichever of them is placed, Construct writes Dead_Bush, and
// only the decor is taken over from the placing.
class BlockDeadBush : public PlacedBlock {
public:
    using PlacedBlock::PlacedBlock;

    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        return Block::Construct(placing.LookDirection, Dead_Bush, placing.DecorId, newBlock);
    }

protected:
    bool CanStand(const BlockBuilding& building) const override {
        return Is::OneOf(Ground(building).ItemId(), Dirt, Sand, Stained_Clay, Hardened_Clay);
    }
};

// Overriding one overload of Construct hides the others of that name in C++, so the using line
// brings the one that takes a BlockPlacing back into view.
class BlockMushroom : public PlacedBlock {
public:
    using PlacedBlock::Construct;
    using PlacedBlock::PlacedBlock;

    // The look direction is dropped, so a mushroom has the same cell data from whichever side it
    // is placed.
    bool Construct(Engine::Vector3, ItemId itemId, uint8_t decorId, BlockData& newBlock) const override {
        newBlock = BlockData(itemId, decorId);
        return true;
    }

protected:
    // Leaves the decision to the mushroom helper of the world generation, so a change there also
    // changes what players may place.
    bool CanStand(const BlockBuilding& building) const override {
        return Utils::Mushroom::CanSetMushroom(building.Position, building.Container);
    }
};

// Stands on its like, or on ground beside water.
class BlockCane : public PlacedBlock {
public:
    using PlacedBlock::PlacedBlock;

protected:
    // Cane on cane is accepted before water is looked for, so only the lowest one needs it. The
    // water has to touch the ground cell, not the cane: for a cane at height 5 the four neighbours
    // at height 4 are searched, and one with Flowing_Water is enough.
    bool CanStand(const BlockBuilding& building) const override {
        ItemId ground = Ground(building).ItemId();
        if (ground == Sugar_Canes) return true;
        if (!Is::OneOf(ground, Dirt, Grass_Block, Sand)) return false;
        for (const BlockDataPosition& side : building.Position.Down().Neighbors4())
            if (side.BlockData().ItemId() == Flowing_Water) return true;
        return false;
    }
};

class BlockCactus : public PlacedBlock {
public:
    using PlacedBlock::PlacedBlock;

protected:
    // Here the neighbours are those of the cactus cell itself, not of its ground as with cane. A
    // single one that can destroy a cactus is enough to refuse.
    bool CanStand(const BlockBuilding& building) const override {
        if (!Is::OneOf(Ground(building).ItemId(), Cactus, Sand)) return false;
        for (const BlockDataPosition& side : building.Position.Neighbors4())
            if (CactusManager::CanDestroyCactus(side.BlockData())) return false;
        return Target(building).ItemId() != Carpet;
    }
};

// Only a tap on water lays it.
class BlockLilyPad : public Block {
public:
    using Block::Block;

    // Always refuses and clears newBlock, so a caller that reads it in spite of the result finds
    // no half-filled block.
    bool Construct(const BlockPlacing&, BlockData& newBlock) const override {
        newBlock = {};
        return false;
    }
};

class BlockCobweb : public Block {
public:
    using Block::Block;

protected:
    // Any sword gets 15, whatever it is made of. Shears and axes, though listed as harvest tools
    // in the table, go through the ordinary speed.
    float DiggingSpeed(ToolType toolType, WeaponType weaponType, ItemMaterial itemMaterial) const override {
        return weaponType == WeaponType::Sword ? 15 : Block::DiggingSpeed(toolType, weaponType, itemMaterial);
    }
};

// Works by exclusion: a support that isn't listed will do, so a new block with an odd shape has to
// be added here. The lists for ladders and vines differ: Leaves, Wool and Glass refuse a ladder
// but hold vines.
bool CanHoldLadder(const BlockData& support) {
    const Block& kind = BlockOf(support);
    return kind.BlockType() != BlockType::Stairs && kind.SlabType() == SlabType::None &&
           !Is::OneOf(support.ItemId(), Leaves, Chest, Furnace, Crafting_Table, Cactus, Cake_Block, Glass_Pane,
                      Flower_Pot_Block, Wool, Glass, SlopeGlass, TNT, Packed_Ice, Burning_Furnace, Piston_Head,
                      Campfire, Iron_Door, Wooden_door, Anvil, Cauldron, Hopper, Brewing_stand, Bed, Iron_Bars,
                      Enchantment_Table);
}

// Also a list of exceptions, with Carpet in it, which the ladder's list doesn't name. Fences and
// walls are missing because CanPlaceBlock has already turned them away.
bool CanHoldVines(const BlockData& support) {
    ItemId id = support.ItemId();
    return !Is::Slab(id) && !Is::Stairs(id) &&
           !Is::OneOf(id, Cake_Block, Glass_Pane, Cactus, Carpet, Crafting_Table, Chest, Furnace, Flower_Pot_Block,
                      Piston_Head, Campfire, Iron_Door, Wooden_door, Anvil, Cauldron, Hopper, Brewing_stand, Bed,
                      Iron_Bars, Enchantment_Table);
}

// clang-format off
constexpr BlockProperties DeadBush = Plant({.HarvestTools = {Tool::None, Tool::Shears}, .FireEncouragement = 0.6f, .Flammability = 1, .CanGetFireFromLava = true, .Dug = DigSound::Wood, .Stepped = DigSound::Grass});
constexpr BlockProperties TallGrass = Plant({.MaxDecorId = 2, .FireEncouragement = 0.6f, .Flammability = 1, .Destroyed = BreakSound::Grass, .Built = BuildSound::Grass});
constexpr BlockProperties FieldCrop = Plant({.MaxDecorId = 7, .Destroyed = BreakSound::Grass, .Built = BuildSound::None});
// Belongs to the second row of the pumpkin and the melon stem. Unlike FieldCrop it sets its shape
// itself, flat in the middle.
constexpr BlockProperties RipeStem = Thin(Loose({.IsCollider = false, .BlockType = Shape::FlatInMiddle, .MaxDecorId = 7, .Hardness = 0, .Destroyed = BreakSound::Grass, .Built = BuildSound::None}));
// Written out without a builder and shared by Vines and Garland, so a change for one of them needs
// a copy first.
constexpr BlockProperties Vine = {.IsCube = false, .IsCollider = false, .IsTransparentForLight = true, .IsSolid = SolidSides::None, .BlockType = Shape::Flat, .DestroyAfterFall = true, .IsLikeVines = true, .Hardness = 0.2f, .HarvestTools = {Tool::None, Tool::Axe, Tool::Shears}, .DiggingAccelerators = AllFive, .BlastResistance = 1, .FireEncouragement = 0.15f, .Flammability = 1, .Dug = DigSound::Leaves, .Destroyed = BreakSound::Grass, .Built = BuildSound::Grass};

// Shrub and both stems stand in two rows each, with different properties, and Shrub also with
// different classes. Whoever changes one of these items has to look at both of its rows.
constexpr BlockKind PlantKinds[] = {
    {ItemId::Sapling, Plant({.MaxDecorId = 5, .CanGetFireFromLava = true, .Destroyed = BreakSound::Grass, .Built = BuildSound::Grass}), Kind<Growing<BlockSapling>>},
    {ItemId::Cobweb, SeeThrough({.IsCollider = false, .Hardness = 4, .HarvestTools = {Tool::Shears, Tool::Axe}, .HarvestWeapons = {WeaponType::Sword}, .HarvestMaterials = {Material::None, Material::Wooden, Material::Stone, Material::Iron, Material::Dimond, Material::Golden}, .SilkTouch = true, .BlastResistance = 20}), Kind<BlockCobweb>},
    {ItemId::Shrub, DeadBush, Kind<BlockDeadBush>},
    {ItemId::Shrub, TallGrass, Kind<Growing<BlockFlower>>, 1, 15},
    {ItemId::Dead_Bush, DeadBush, Kind<BlockDeadBush>},
    {ItemId::Dandelion, SeeThrough(Loose({.IsCollider = false, .BlockType = Shape::Cross, .Hardness = 0, .Destroyed = BreakSound::Grass, .Built = BuildSound::Grass})), Kind<Growing<BlockSapling>>},
    {ItemId::Flower, Plant({.MaxDecorId = 8, .FireEncouragement = 0.6f, .Flammability = 1, .Destroyed = BreakSound::Grass, .Built = BuildSound::Grass}), Kind<Growing<BlockFlower>>},
    {ItemId::Brown_Mushroom, Plant({.LightLevel = 1, .Destroyed = BreakSound::Grass, .Built = BuildSound::Grass}), Kind<BlockMushroom>},
    {ItemId::Red_Mushroom, Plant({.Destroyed = BreakSound::Grass, .Built = BuildSound::Grass}), Kind<BlockMushroom>},
    {ItemId::Crops, FieldCrop, Kind<Growing<Block>>},
    {ItemId::Cactus, Loose({.IsSolid = SolidSides::NotBelow, .Hardness = 0.4f, .BlastResistance = 2, .CanBeIgnited = false, .Dug = DigSound::Grass, .Destroyed = BreakSound::Pumpking}), Kind<BlockCactus>},
    {ItemId::Sugar_Canes, Plant({.Destroyed = BreakSound::Grass, .Built = BuildSound::Grass}), Kind<Growing<BlockCane>>},
    {ItemId::Pumpkin_Stem, FieldCrop, Kind<Growing<Block>>},
    {ItemId::Pumpkin_Stem, RipeStem, Kind<Growing<Block>>, 8, 8},
    {ItemId::Melon_Stem, FieldCrop, Kind<Growing<Block>>},
    {ItemId::Melon_Stem, RipeStem, Kind<Growing<Block>>, 8, 8},
    {ItemId::Vines, Vine, Kind<BlockVines>},
    {ItemId::Lily_Pad, Thin({.BlockType = Shape::LilyPad, .SlabType = Slab::Down, .Hardness = 0, .Dug = DigSound::Wool, .Built = BuildSound::Lilipad}), Kind<BlockLilyPad>},
    {ItemId::Nether_Wart, Plant({.MaxDecorId = 3, .Destroyed = BreakSound::Grass, .Built = BuildSound::None})},
    {ItemId::Cocoa, Thin(Chopped({.BlockType = Shape::Cocoa, .IsLikeVines = true, .MaxDecorId = 2, .Hardness = 0.2f, .BlastResistance = 15}, DigSound::None)), Kind<Growing<Block>>},
    {ItemId::Carrot_Block, FieldCrop, Kind<Growing<Block>>},
    {ItemId::Potato_Block, FieldCrop, Kind<Growing<Block>>},
    {ItemId::Garland, Vine, Kind<BlockVines>},
    {ItemId::Sunflower, TallGrass, Kind<Growing<BlockFlower>>},
    {ItemId::Beetroot_Block, FieldCrop, Kind<Growing<Block>>},
};
// clang-format on

}  // namespace

// Finds the support from the block's own overlay direction and applies the tests that all these
// kinds share, then those of the single kind. A support must have a chunk, be a collider and be
// neither fence nor wall.
bool BlockVines::CanPlaceBlock(const BlockData& blockToBuild, const BlockDataPosition& bdp,
                               IServiceLocator& container) {
    Direction side = blockToBuild.OverlayDirection();
    // Leans on the order of the Direction values: whatever is declared after West is refused, so
    // reordering them would change which sides count.
    if (side > Direction::West) return false;
    // Asked of the world and not of the chunk of bdp, since the support can lie across a chunk
    // border.
    BlockDataPosition position = container.World()->GetBlockDataPosition(Shift(bdp.WorldPos, side), false);
    BlockData support = position.BlockData();
    if (!position.Chunk || !BlockOf(support).IsCollider() || Is::FenceOrWallUnder(support)) return false;
    // Only Ladder and Vines have lists of their own. Garland takes the default, so the shared
    // tests above are enough for it.
    switch (blockToBuild.ItemId()) {
        case Ladder: return CanHoldLadder(support);
        case Vines: return CanHoldVines(support);
        default: return true;
    }
}

// A tap on a wall decides the side at once. A tap on a floor or a ceiling names no wall, so the
// four sides are searched for one that holds.
bool BlockVines::ConstructVinesLikeBlock(const BlockPlacing& placing, BlockData& newBlock) {
    auto against = [&](Direction side) { return BlockData({.ItemId = placing.ItemId, .Width = 1, .Overlay = side}); };
    // Support isn't tested on this path; Build does that before anything is written.
    if (!IsVertical(placing.NormalDirInv)) {
        newBlock = against(placing.NormalDirInv);
        return true;
    }
    // The order settles ties: with fitting walls to the East and the North the block goes to the
    // East. When no side holds, newBlock is left empty and the result is false.
    for (Direction side : {Direction::South, Direction::East, Direction::North, Direction::West}) {
        newBlock = against(side);
        if (CanPlaceBlock(newBlock, placing.Position, placing.Container)) return true;
    }
    newBlock = {};
    return false;
}

// Tests the support again, because a block made from a tap on a wall arrives untested and the
// world may have changed since. Only then does the ordinary Build run, which gets sendChanges by
// reference and may still change it.
bool BlockVines::Build(const BlockBuilding& building, bool& sendChanges) const {
    sendChanges = true;
    return CanPlaceBlock(building.BlockToBuild, building.Position, building.Container) &&
           Block::Build(building, sendChanges);
}

// Looks up to three cells down and keeps the deepest cane found. For a cane at height 10 with
// canes at 9 and 8 and sand at 7 the result is height 8; with no cane below it is the cell itself.
// The position must have a chunk, since it is read without a test.
Vector3i BlockSugarCane::GetLowerSugarCaneWorldPos(const BlockDataPosition& bdp) {
    constexpr int Reach = 3;
    Vector3i lowest = bdp.WorldPos;
    for (int depth = 1; depth <= Reach; ++depth) {
        Vector3i below(0, -depth, 0);
        if (bdp.Chunk->GetBlockId(bdp.InChunkPos + below) == Sugar_Canes) lowest = bdp.WorldPos + below;
    }
    return lowest;
}

// Hands out a view of the static table, which outlives every caller.
std::span<const BlockKind> PlantBlocks() {
    return PlantKinds;
}

}  // namespace Vantor::Cubora
