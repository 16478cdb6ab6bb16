/*
 * Gives machines that hold items, pistons and TNT their behaviour, and ties the kinds to their
 * item ids and properties in one table. Placing goes through Construct, which only fills in the
 * cell data, for most of them with a face taken from the player's look. A tap goes through Use,
 * which opens a panel or primes TNT. The piston helpers step from one half to the other along the
 * face in the cell data, so a change to how that face is chosen reaches them too.
 */
#include "world/blocks/kinds/MachineBlocks.h"

#include "common/DirectionExtension.h"
#include "common/Vector3Extension.h"
#include "common/Vector3iExtension.h"
#include "player/avatar/PlayerMob.h"
#include "shared/types/BlockDatas.h"
#include "tileentities/Dropper.h"
#include "world/blocks/kinds/KindTable.h"
#include "world/blocks/kinds/Stations.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;
using namespace Stations;

// Towards the player, also upwards and downwards.
BlockData FacingPlayer(const BlockPlacing& placing) {
    // Anti turns the look round, so a player who looks Down gets a block whose face is Up.
    return BlockData(
        {.ItemId = placing.ItemId, .DecorId = placing.DecorId, .Face = Anti(ToDirection6(placing.LookDirection))});
}

// A machine that holds items and hands them on. The kinds differ in their panel and in who keeps their content.
template <PanelType Panel, auto Find>
class BlockItemMachine : public TileEntityBlock {
public:
    using TileEntityBlock::TileEntityBlock;

    // Panel and Find are fixed at compile time, so one body serves three machines. MayOpen comes
    // first: when it refuses, the tile entity isn't looked up and no panel is taken.
    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3,
             IServiceLocator& container) const override {
        return MayOpen(playerController, container) &&
               Occupy(Panel, &DropperPanelOptions::Dropper, (container.TileEntityManager()->*Find)(blockWorldPos),
                      container.LocalPlayer());
    }

    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        newBlock = FacingPlayer(placing);
        return true;
    }
};

using BlockDispenser = BlockItemMachine<PanelType::DispenserPanel, &ITileEntityManager::GetDispenser>;
using BlockDropper = BlockItemMachine<PanelType::DropperPanel, &ITileEntityManager::GetDropper>;

class BlockHopper : public BlockItemMachine<PanelType::HopperPanel, &ITileEntityManager::GetHopper> {
public:
    using BlockItemMachine::BlockItemMachine;

    // Points into the block that it was placed against, but never upwards.
    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        // NormalDirInv leads from the new cell to the block it touches. On a floor it is Down and
        // stays so, at a wall to the North the outlet is North, and under a ceiling Up becomes
        // Down. Face and Overlay both carry the result.
        Direction out = placing.NormalDirInv == Direction::Up ? Direction::Down : placing.NormalDirInv;
        newBlock = BlockData({.ItemId = placing.ItemId, .DecorId = placing.DecorId, .Face = out, .Overlay = out});
        return true;
    }
};

// clang-format off
constexpr BlockProperties PistonBody = {.IsTransparent = Transparency::Transparent, .IsTransparentForLight = true, .Hardness = 0.5f, .BlastResistance = 2.5f, .CanGetFireFromLava = true, .Dug = DigSound::Stone, .Built = BuildSound::Stone};

constexpr BlockKind MachineKinds[] = {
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

bool BlockPiston::Construct(const BlockPlacing& placing, BlockData& newBlock) const {
    newBlock = FacingPlayer(placing);
    return true;
}

// The body lies behind the head, one step against its face: a head at (0, 5, 0) that faces Up
// gives (0, 4, 0). Only second is written; first is the input.
void BlockPistonHead::GetPistonBodyPosition(const BlockData& blockdata, Vector3i& first, Vector3i& second) {
    second = Shift(first, Anti(blockdata.FaceDirection()));
}

// Steps along the face, the other way than the head's version: a body at (0, 4, 0) that faces Up
// gives (0, 5, 0).
void BlockPistonExtended::GetPistonBodyPosition(const BlockData& blockdata, Vector3i& first, Vector3i& second) {
    second = Shift(first, blockdata.FaceDirection());
}

bool BlockTNT::Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3 normal,
                   IServiceLocator& container) const {
    // Without a player the sneaking test is skipped, and control goes on to the item check.
    if (playerController && playerController->PlayerMob().IsSneaking())
        return Block::Use(playerController, blockWorldPos, normal, container);
    // The lines below use the controller without a test of their own, so they rely on this check
    // to turn away a tap that has no player.
    if (!BlockActions::IsHolding(playerController, ItemId::Flint_and_Steel)) return false;
    playerController->UseItemInHand(false, ItemAction::Using, BlockDatas::AirBlock);
    IgniteTNT(blockWorldPos, container, playerController);
    return true;
}

// Passes on TNT and decor 0 instead of the placing's own item and decor, so the new cell doesn't
// depend on either.
bool BlockTNT::Construct(const BlockPlacing& placing, BlockData& newBlock) const {
    return Block::Construct(placing.LookDirection, ItemId::TNT, 0, newBlock);
}

// The span views the static table and copies nothing, so it stays valid as long as the program
// runs.
std::span<const BlockKind> MachineBlocks() {
    return MachineKinds;
}

}  // namespace Vantor::Cubora
