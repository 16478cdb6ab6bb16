/*
 * Places ramps facing the player and lets a trowel step them through their shapes, and lists the
 * materials ramps are made of. The shape number lives in the cell's additional data and the face
 * is derived from it, so both have to be written together, as Construct and Use do. Materials that
 * share SlopeSpecial are told apart by decor ranges.
 */
#include "world/blocks/kinds/SlopeBlocks.h"

#include "common/DirectionExtension.h"
#include "common/Vector3Extension.h"
#include "environment/ISoundManager.h"
#include "frame/services/IServiceLocator.h"
#include "world/blocks/BlockActions.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/kinds/MaterialProperties.h"
#include "world/blocks/kinds/Materials.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

constexpr uint8_t ShapesCount = 20, FirstUpwardShape = 4;

// Tries the inherited actions first, the trowel among them; nether wart is planted only if those
// leave the tap unused.
class BlockSlopeSoulSand : public BlockSlopeBase {
public:
    using BlockSlopeBase::BlockSlopeBase;

    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3 normal,
             IServiceLocator& container) const override {
        return BlockSlopeBase::Use(playerController, blockWorldPos, normal, container) ||
               BlockActions::PlantNetherWart(playerController, blockWorldPos, container);
    }
};

// The materials without an id of their own share one, each with its decors.
constexpr BlockKind Special(uint8_t firstDecor, uint8_t lastDecor, const BlockProperties& material,
                            decltype(BlockKind::Make) make = Kind<BlockSlopeBase>) {
    return {ItemId::SlopeSpecial, Slope(material), make, firstDecor, lastDecor};
}

// clang-format off
constexpr BlockProperties SlopeOfSnow = Snowy({.Hardness = 0.2f, .BlastResistance = 1, .CanBeIgnited = false});
// Has the hardness, blast resistance and grass sounds of the full Mycelium block in SoilKinds, but
// doesn't set SilkTouch.
constexpr BlockProperties SlopeOfMycelium = Shovelled({.Hardness = 0.6f, .HarvestMaterials = AllFive, .BlastResistance = 2.5f, .Destroyed = BreakSound::Grass, .Built = BuildSound::Grass});

// The Special rows divide decors 0 to 34 without a gap or an overlap; decor 12, for example, lies
// in 11 to 14 and so is stone brick. A new material should continue at 35, because the decor in
// stored cells selects the row.
constexpr BlockKind SlopeKinds[] = {
    {ItemId::SlopeWood,           Slope(Of::Wood), Kind<BlockSlopeBase>},
    {ItemId::SlopeStone,          Slope(Of::Stone), Kind<BlockSlopeBase>},
    {ItemId::SlopeGlass,          Slope(Of::Glass), Kind<BlockSlopeBase>},
    {ItemId::SlopeStainedClay,    Slope(Of::StainedClay), Kind<BlockSlopeBase>},
    {ItemId::SlopeConcrete,       Slope(Of::Concrete), Kind<BlockSlopeBase>},
    {ItemId::SlopeConcretePowder, Slope(Of::ConcretePowder), Kind<ConcretePowder<BlockSlopeBase, ItemId::SlopeConcrete>>},
    {ItemId::SlopeWoodenPlanks,   Slope(Of::WoodenPlanks), Kind<BlockSlopeBase>},
    {ItemId::SlopeWool,           Slope(Of::Wool), Kind<BlockSlopeBase>},
    Special( 0,  2, Of::Dirt),
    Special( 3,  4, Of::Sand),
    Special( 5, 10, Of::Sandstone),
    Special(11, 14, Of::StoneBricks),
    Special(15, 15, Of::SoulSand, Kind<BlockSlopeSoulSand>),
    Special(16, 16, SlopeOfSnow),
    Special(17, 17, Of::Ice),
    Special(18, 18, Of::PackedIce),
    Special(19, 19, Of::Obsidian, Kind<Obsidian<BlockSlopeBase>>),
    Special(20, 20, Of::Glowstone),
    Special(21, 21, Of::Clay),
    Special(22, 22, Of::Masonry),  // moss stone
    Special(23, 23, SlopeOfMycelium),
    Special(24, 24, Of::Netherrack),
    Special(25, 25, Of::Masonry),  // bricks
    Special(26, 26, Of::Magma),
    Special(27, 27, Of::NetherWart),
    Special(28, 30, Of::Quartz),
    Special(31, 33, Of::Masonry),  // nether brick, red nether brick, cobblestone
    Special(34, 34, Of::HardenedClay),
};
// clang-format on

}  // namespace

// Returns true once the tap is used up. Whatever Block::Use handles takes precedence over
// reshaping.
bool BlockSlopeBase::Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3 normal,
                         IServiceLocator& container) const {
    if (Block::Use(playerController, blockWorldPos, normal, container)) return true;
    BlockDataPosition position = container.World()->GetBlockDataPosition(blockWorldPos, false);
    BlockData slope = position.BlockData();
    if (!BlockActions::IsHolding(playerController, ItemId::Trowel) || !BlockHelper::IsSlope(slope)) return false;

    // Wraps around: shape 19 becomes 20 % 20 = 0, and shape 3 becomes 4, the first that faces up.
    slope.SetAdditionalData(static_cast<uint8_t>(slope.AdditionalData() + 1) % ShapesCount);
    // The face has to follow the new shape, or the two would disagree after the step from 3 to 4
    // or from 19 to 0.
    slope.SetFaceDirection(AdditionalToDir(slope.AdditionalData()));
    bool sendChanges;
    Build({.BlockToBuild = slope, .Position = position, .Container = container, .IsPlayer = true}, sendChanges);
    container.SoundsManager()->PlayTrowelUse(Utils::ToV3(blockWorldPos));
    return true;
}

bool BlockSlopeBase::Construct(const BlockPlacing& placing, BlockData& newBlock) const {
    Direction face = Anti(ToDirection4(placing.LookDirection));
    // Starts from the face opposite to the look direction and derives the shape from it, the
    // reverse of what Use does.
    newBlock = BlockData(
        {.ItemId = placing.ItemId, .DecorId = placing.DecorId, .Face = face, .AdditionalData = DirToAdditional(face)});
    return true;
}

Direction BlockSlopeBase::AdditionalToDir(uint8_t additional) {
    return additional < FirstUpwardShape ? Anti(static_cast<Direction>(additional)) : Direction::Up;
}

// Undoes AdditionalToDir for shapes 0 to 3 only. Shapes 4 to 19 share the face Up, so shape 7 goes
// to Up and comes back as 4; don't use this to recover a stored shape.
uint8_t BlockSlopeBase::DirToAdditional(Direction dir) {
    return dir <= Direction::West ? static_cast<uint8_t>(Anti(dir)) : FirstUpwardShape;
}

std::span<const BlockKind> SlopeBlocks() {
    return SlopeKinds;
}

}  // namespace Vantor::Cubora
