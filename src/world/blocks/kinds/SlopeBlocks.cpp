#include "common/DirectionExtension.h"
#include "common/Vector3Extension.h"
#include "environment/ISoundManager.h"
#include "frame/services/IServiceLocator.h"
#include "world/blocks/BlockActions.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/kinds/KindTable.h"
#include "world/blocks/kinds/Materials.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

// A ramp in one of twenty shapes. The first four look in a direction, the others up.
class BlockSlopeBase : public Block {
public:
    using Block::Block;

    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3 normal,
             IServiceLocator& container) const override {
        if (Block::Use(playerController, blockWorldPos, normal, container)) return true;
        BlockDataPosition position = container.World()->GetBlockDataPosition(blockWorldPos, false);
        BlockData slope = position.BlockData();
        if (!BlockActions::IsHolding(playerController, ItemId::Trowel) || !BlockHelper::IsSlope(slope)) return false;

        slope.SetAdditionalData(static_cast<uint8_t>((slope.AdditionalData() + 1) % ShapesCount));
        slope.SetFaceDirection(AdditionalToDir(slope.AdditionalData()));
        bool sendChanges;
        Build({.BlockToBuild = slope, .Position = position, .Container = container, .IsPlayer = true}, sendChanges);
        container.SoundsManager()->PlayTrowelUse(Utils::ToV3(blockWorldPos));
        return true;
    }

    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        Direction face = Anti(ToDirection4(placing.LookDirection));
        newBlock = BlockData({.ItemId = placing.ItemId,
                              .DecorId = placing.DecorId,
                              .Face = face,
                              .AdditionalData = DirToAdditional(face)});
        return true;
    }

private:
    static constexpr int ShapesCount = 20;

    static Direction AdditionalToDir(uint8_t additional) {
        return additional < 4 ? Anti(static_cast<Direction>(additional)) : Direction::Up;
    }
    static uint8_t DirToAdditional(Direction dir) { return static_cast<uint8_t>(Anti(dir)); }
};

class BlockSlopeSoulSand : public BlockSlopeBase {
public:
    using BlockSlopeBase::BlockSlopeBase;

    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3 normal,
             IServiceLocator& container) const override {
        return BlockSlopeBase::Use(playerController, blockWorldPos, normal, container) ||
               BlockActions::PlantNetherWart(playerController, blockWorldPos, container);
    }
};

// clang-format off
constexpr BlockKind Kinds[] = {
    {ItemId::SlopeWood, Slope(Chopped({.MaxDecorId = 5, .BlastResistance = 10, .FireEncouragement = 0.05f, .Flammability = 0.05f})), Kind<BlockSlopeBase>},
    {ItemId::SlopeStone, Slope(Mined({.MaxDecorId = 6, .Hardness = 1.5f, .BlastResistance = 30})), Kind<BlockSlopeBase>},
    {ItemId::SlopeGlass, Slope({.IsTransparent = Transparency::Transparent, .SubMeshId = SubmeshID::BlocksTranspert, .MaxDecorId = 16, .Hardness = 0.3f, .BlastResistance = 1.5f, .CanBeIgnited = false, .Dug = DigSound::Glass, .Destroyed = BreakSound::Glass}), Kind<BlockSlopeBase>},
    {ItemId::SlopeStainedClay, Slope(Mined({.MaxDecorId = 15, .Hardness = 1.25f, .BlastResistance = 4.2f})), Kind<BlockSlopeBase>},
    {ItemId::SlopeConcrete, Slope(Mined({.MaxDecorId = 15, .Hardness = 1.25f, .BlastResistance = 1.8f})), Kind<BlockSlopeBase>},
    {ItemId::SlopeConcretePowder, Slope(Mined({.CanLevitate = false, .MaxDecorId = 15, .Hardness = 1.25f, .BlastResistance = 0.5f})), Kind<ConcretePowder<BlockSlopeBase, ItemId::SlopeConcrete>>},
    {ItemId::SlopeWoodenPlanks, Slope(Planks({.MaxDecorId = 5})), Kind<BlockSlopeBase>},
    {ItemId::SlopeWool, Slope({.MaxDecorId = 15, .Hardness = 0.8f, .HarvestTools = {Tool::None, Tool::Shears}, .BlastResistance = 4, .FireEncouragement = 0.3f, .Flammability = 0.6f, .Dug = DigSound::Wool}), Kind<BlockSlopeBase>},
    {ItemId::SlopeSpecial, Slope(Shovelled({.MaxDecorId = 2, .Hardness = 0.6f, .BlastResistance = 2.5f, .Destroyed = BreakSound::Grass, .Built = BuildSound::Grass})), Kind<BlockSlopeBase>, 0, 2},
    {ItemId::SlopeSpecial, Slope(Shovelled({.CanLevitate = false, .MaxDecorId = 1, .Hardness = 0.5f, .BlastResistance = 2.5f, .Destroyed = BreakSound::Grass}, DigSound::Sand)), Kind<BlockSlopeBase>, 3, 4},
    {ItemId::SlopeSpecial, Slope(Mined({.MaxDecorId = 2, .Hardness = 0.8f, .BlastResistance = 4}, DigSound::Sand)), Kind<BlockSlopeBase>, 5, 10},
    {ItemId::SlopeSpecial, Slope(Mined({.MaxDecorId = 3, .Hardness = 1.5f, .BlastResistance = 30})), Kind<BlockSlopeBase>, 11, 14},
    {ItemId::SlopeSpecial, Slope(Shovelled({.Hardness = 0.5f, .BlastResistance = 2.5f, .Destroyed = BreakSound::Grass}, DigSound::Sand)), Kind<BlockSlopeSoulSand>, 15, 15},
    {ItemId::SlopeSpecial, Slope({.Hardness = 0.2f, .HarvestTools = {Tool::Shovel}, .HarvestMaterials = AllFive, .DiggingAccelerators = AllFive, .BlastResistance = 1, .CanBeIgnited = false, .Dug = DigSound::Snow}), Kind<BlockSlopeBase>, 16, 16},
    {ItemId::SlopeSpecial, Slope({.Hardness = 0.5f, .HarvestTools = {Tool::None, Tool::Pickaxe}, .DiggingAccelerators = AllFive, .BlastResistance = 2.5f, .CanBeIgnited = false, .Dug = DigSound::Ice}), Kind<BlockSlopeBase>, 17, 17},
    {ItemId::SlopeSpecial, Slope({.Hardness = 0.5f, .HarvestTools = {Tool::None, Tool::Pickaxe}, .DiggingAccelerators = AllFive, .BlastResistance = 2.5f, .Dug = DigSound::Ice}), Kind<BlockSlopeBase>, 18, 18},
    {ItemId::SlopeSpecial, Slope({.Hardness = 50, .HarvestTools = {Tool::Pickaxe}, .HarvestMaterials = {Material::Dimond}, .DiggingAccelerators = {Material::Dimond}, .BlastResistance = 6000, .Dug = DigSound::Stone}), Kind<Obsidian<BlockSlopeBase>>, 19, 19},
    {ItemId::SlopeSpecial, Slope({.LightLevel = 15, .Hardness = 0.3f, .BlastResistance = 1.5f, .Dug = DigSound::Glass, .Destroyed = BreakSound::Glass}), Kind<BlockSlopeBase>, 20, 20},
    {ItemId::SlopeSpecial, Slope(Shovelled({.Hardness = 0.6f, .BlastResistance = 3})), Kind<BlockSlopeBase>, 21, 21},
    {ItemId::SlopeSpecial, Slope(Mined({.BlastResistance = 30})), Kind<BlockSlopeBase>, 22, 22},
    {ItemId::SlopeSpecial, Slope(Shovelled({.Hardness = 0.6f, .HarvestMaterials = AllFive, .BlastResistance = 2.5f, .Destroyed = BreakSound::Grass, .Built = BuildSound::Grass})), Kind<BlockSlopeBase>, 23, 23},
    {ItemId::SlopeSpecial, Slope(Mined({.Hardness = 0.4f, .BlastResistance = 2})), Kind<BlockSlopeBase>, 24, 24},
    {ItemId::SlopeSpecial, Slope(Mined({.BlastResistance = 30})), Kind<BlockSlopeBase>, 25, 25},
    {ItemId::SlopeSpecial, Slope(Mined({.LightLevel = 3, .Hardness = 0.4f, .BlastResistance = 2})), Kind<BlockSlopeBase>, 26, 26},
    {ItemId::SlopeSpecial, Slope({.Hardness = 1, .BlastResistance = 5, .Dug = DigSound::Stone, .Built = BuildSound::Stone}), Kind<BlockSlopeBase>, 27, 27},
    {ItemId::SlopeSpecial, Slope(Mined({.MaxDecorId = 2, .Hardness = 0.8f, .BlastResistance = 4})), Kind<BlockSlopeBase>, 28, 30},
    {ItemId::SlopeSpecial, Slope(Mined({.BlastResistance = 30})), Kind<BlockSlopeBase>, 31, 31},
    {ItemId::SlopeSpecial, Slope(Mined({.BlastResistance = 30})), Kind<BlockSlopeBase>, 32, 32},
    {ItemId::SlopeSpecial, Slope(Mined({.BlastResistance = 30})), Kind<BlockSlopeBase>, 33, 33},
    {ItemId::SlopeSpecial, Slope(Mined({.Hardness = 1.25f, .BlastResistance = 30})), Kind<BlockSlopeBase>, 34, 34},
};
// clang-format on

}  // namespace

std::span<const BlockKind> SlopeBlocks() {
    return Kinds;
}

}  // namespace Vantor::Cubora
