#include "common/DirectionExtension.h"
#include "common/Vector3Extension.h"
#include "player/avatar/PlayerMob.h"
#include "shared/types/BlockDatas.h"
#include "tileentities/Dropper.h"
#include "world/blocks/kinds/KindTable.h"
#include "world/blocks/kinds/StationBlock.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

// Towards the player, also upwards and downwards.
BlockData FacingPlayer(const BlockPlacing& placing) {
    return BlockData(
        {.ItemId = placing.ItemId, .DecorId = placing.DecorId, .Face = Anti(ToDirection6(placing.LookDirection))});
}

class BlockPiston : public TileEntityBlock {
public:
    using TileEntityBlock::TileEntityBlock;

    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        newBlock = FacingPlayer(placing);
        return true;
    }
};

class BlockPistonHead : public Block {
public:
    using Block::Block;

    bool Use(IPlayerController*, Vector3i, Engine::Vector3, IServiceLocator&) const override { return false; }
};

class BlockTNT : public PlacedBlock {
public:
    using PlacedBlock::PlacedBlock;

    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3 normal,
             IServiceLocator& container) const override {
        if (playerController && playerController->PlayerMob().IsSneaking())
            return Block::Use(playerController, blockWorldPos, normal, container);
        if (!BlockActions::IsHolding(playerController, ItemId::Flint_and_Steel)) return false;
        playerController->UseItemInHand(false, ItemAction::Using, BlockDatas::AirBlock);
        IgniteTNT(blockWorldPos, container, playerController);
        return true;
    }

    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        return Block::Construct(placing.LookDirection, ItemId::TNT, 0, newBlock);
    }

protected:
    bool CanStand(const BlockBuilding&) const override { return true; }
};

// Moves items. Each kind looks its contents up in its own way and has a panel of its own.
template <std::shared_ptr<Dropper> (ITileEntityManager::*Find)(Vector3i), PanelType Panel>
class BlockItemMachine : public BlockStation {
public:
    using BlockStation::BlockStation;

    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        newBlock = FacingPlayer(placing);
        return true;
    }

protected:
    bool Open(Vector3i place, IClientPlayerController* player, IServiceLocator& container) const override {
        return Occupy(Panel, &DropperPanelOptions::Dropper, (container.TileEntityManager()->*Find)(place), player);
    }
};

using BlockDispenser = BlockItemMachine<&ITileEntityManager::GetDispenser, PanelType::DispenserPanel>;
using BlockDropper = BlockItemMachine<&ITileEntityManager::GetDropper, PanelType::DropperPanel>;

class BlockHopper : public BlockItemMachine<&ITileEntityManager::GetHopper, PanelType::HopperPanel> {
public:
    using BlockItemMachine::BlockItemMachine;

    // Points into the block that it was placed against, but never upwards.
    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        Direction out = placing.NormalDirInv == Direction::Up ? Direction::Down : placing.NormalDirInv;
        newBlock = BlockData({.ItemId = placing.ItemId, .DecorId = placing.DecorId, .Face = out, .Overlay = out});
        return true;
    }
};

// clang-format off
constexpr BlockProperties PistonBody = {.IsTransparent = Transparency::Transparent, .IsTransparentForLight = true, .Hardness = 0.5f, .BlastResistance = 2.5f, .CanGetFireFromLava = true, .Dug = DigSound::Stone, .Built = BuildSound::Stone};

constexpr BlockKind Kinds[] = {
    {ItemId::Dispenser, {.Hardness = 3.5f, .HarvestTools = {Tool::Pickaxe, Tool::None}, .HarvestMaterials = AllFive, .DiggingAccelerators = AllFive, .BlastResistance = 17.5f, .Dug = DigSound::Stone}, Kind<BlockDispenser>},
    {ItemId::Sticky_Piston, PistonBody, Kind<BlockPiston>},
    {ItemId::Piston, PistonBody, Kind<BlockPiston>},
    {ItemId::Piston_Head, SeeThrough({.BlockType = Shape::PistonHead, .Hardness = 0.5f, .BlastResistance = 2.5f}), Kind<BlockPistonHead>},
    {ItemId::TNT, {.Hardness = 0, .ExplosionPower = 4, .FireEncouragement = 0.15f, .Flammability = 1, .Dug = DigSound::Gravel, .BuildProtectionEnable = true, .BuildCooldown = 300}, Kind<BlockTNT>},
    {ItemId::Dropper, Mined({.Hardness = 3.5f, .BlastResistance = 17.5f}), Kind<BlockDropper>},
    {ItemId::Hopper, SeeThrough(Mined({.SkyLightReduction = 2, .BlockLightReduction = 2, .Hardness = 3.5f, .BlastResistance = 17.5f})), Kind<BlockHopper>},
};
// clang-format on

}  // namespace

std::span<const BlockKind> MachineBlocks() {
    return Kinds;
}

}  // namespace Vantor::Cubora
