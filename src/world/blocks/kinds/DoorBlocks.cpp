/*
 * Defines how doors, trapdoors and fence gates answer taps and are placed, and ties them to their
 * item ids in one table. Construct turns the look direction or the tapped side into block data;
 * Build then hands doors to the door manager and gates to the fence builder, while trapdoors only
 * answer whether they can stand. The iron variants hold the placing rules and swallow taps, and
 * the wooden ones inherit those rules and replace only Use. The classes add no fields of their
 * own, so a door's state is looked up by position on each tap.
 */
#include "common/DirectionExtension.h"
#include "frame/services/IServiceLocator.h"
#include "player/building/FenceBuilder.h"
#include "shared/types/BlockDatas.h"
#include "tileentities/Door.h"
#include "tileentities/DoorManager.h"
#include "tileentities/TrapdoorHelper.h"
#include "world/blocks/BlockActions.h"
#include "world/blocks/Is.h"
#include "world/blocks/kinds/KindTable.h"
#include "world/blocks/kinds/TileEntityBlock.h"
#include "world/processes/FenceGateHelper.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

using enum ItemId;

// Only signals open it; a tap is taken all the same.
class BlockIronDoor : public Block {
public:
    using Block::Block;

    bool Use(IPlayerController*, Vector3i, Engine::Vector3, IServiceLocator&) const override { return true; }

    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        newBlock = DoorManager::Construct(placing.Position, placing.LookDirection, placing.ItemId);
        return true;
    }

    // A check-only call ends with the manager's answer. The tile entity is registered only after a
    // real build has succeeded, so a refused door leaves no entry behind.
    bool Build(const BlockBuilding& building, bool& sendChanges) const override {
        sendChanges = false;
        if (!DoorManager::Build(building.BlockToBuild, building.Position, building.Container, building.CheckOnly))
            return false;
        if (!building.CheckOnly) RegisterTileEntity(building, TileEntitiesOf(building));
        return true;
    }
};

// Inherits Construct and Build from the iron door, so a change to the placing rules there reaches
// wooden doors too.
class BlockWoodenDoor : public BlockIronDoor {
public:
    using BlockIronDoor::BlockIronDoor;

    // False lets the tap go on to placing the held item, which is why that case is tested before
    // the door is touched. Once a door is found the tap counts as used, whatever TryOpenCloseDoor
    // achieves; a cell without a registered door gives false.
    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3,
             IServiceLocator& container) const override {
        if (BlockActions::IsPlacingAgainst(playerController)) return false;
        std::shared_ptr<Door> door = container.TileEntityManager()->GetDoor(blockWorldPos);
        if (door) door->TryOpenCloseDoor();
        return door != nullptr;
    }
};

// Hangs on the side of a block. Only signals open it.
class BlockIronTrapdoor : public PlacedBlock {
public:
    using PlacedBlock::PlacedBlock;

    bool Use(IPlayerController*, Vector3i, Engine::Vector3, IServiceLocator&) const override { return true; }

    // Tapping a block that lies to the east gives Overlay East (the side it hangs on) and Face
    // West (away from it). A hit in the upper half of the cell stores 0 in the additional data,
    // one in the lower half stores 2.
    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        Direction wall = placing.NormalDirInv;
        // Written before the refusal below, so a tap on a floor or ceiling hands back a void block
        // and not whatever the caller had in the variable.
        newBlock = BlockDatas::VoidBlock;
        if (IsVertical(wall)) return false;
        bool isUpper = Is::UpperPartOfTheBlock(placing.HitPoint, placing.Position.WorldPos);
        newBlock = BlockData({.ItemId = placing.ItemId,
                              .Height = 2,
                              .Face = Anti(wall),
                              .Overlay = wall,
                              .AdditionalData = static_cast<uint8_t>(isUpper ? 0 : 2)});
        return true;
    }

protected:
    // Two cells matter: the one to be filled must not hold a flower, fern, tall grass or snow, and
    // the one the face points to, on the side away from the wall, must not hold a cactus.
    bool CanStand(const BlockBuilding& building) const override {
        BlockData target = Target(building);
        BlockDataPosition inFront = building.Position.Shift(building.BlockToBuild.FaceDirection());
        return !Is::Flower(target.ItemId()) && !Is::FernOrTallGrass(target) && target.ItemId() != Snow &&
               inFront.BlockData().ItemId() != Cactus;
    }
};

class BlockTrapdoor : public BlockIronTrapdoor {
public:
    using BlockIronTrapdoor::BlockIronTrapdoor;

    // The helper runs only if the player isn't placing something against the trapdoor; its result
    // then decides whether the tap is used up.
    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3,
             IServiceLocator& container) const override {
        return !BlockActions::IsPlacingAgainst(playerController) &&
               TrapdoorHelper::UseTrapdoor(blockWorldPos, container, playerController);
    }
};

class BlockFenceGate : public Block {
public:
    using Block::Block;

    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3,
             IServiceLocator& container) const override {
        return !BlockActions::IsPlacingAgainst(playerController) &&
               FenceGateHelper::UseFenceGate(blockWorldPos, container);
    }

    // The base fills the block data first and the width code is set on the result, so the order
    // matters. The base's own answer is not passed on.
    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        Block::Construct(placing, newBlock);
        newBlock.CodeWidth(1);
        return true;
    }

    // The two cheap refusals come first: a fence wall or flower pot below, or a carpet in the cell
    // itself. The builder then collects the cells it touches in the batch, which is announced once
    // at the end, and only for a real build.
    bool Build(const BlockBuilding& building, bool& sendChanges) const override {
        sendChanges = false;
        BlockData ground = building.Position.Down().BlockData();
        if (Is::FenceWall(ground.ItemId()) || ground.ItemId() == Flower_Pot_Block ||
            building.Position.BlockData().ItemId() == Carpet)
            return false;
        EvolvedBlocks updated;
        if (!FenceBuilder::BuildGate(building.Position.WorldPos, building.BlockToBuild, updated, building.Container,
                                     building.CheckOnly))
            return false;
        if (!building.CheckOnly) building.Container.World()->RaiseUpdatedBlockEvents(updated);
        return true;
    }
};

// clang-format off
constexpr BlockProperties Gate = SeeThrough(Planks({.BlockType = Shape::FenceGate}));

// The six gates share one set of properties, so an edit to Gate changes all of them. The last
// entry of a row picks the class whose Use, Construct and Build serve that id.
constexpr BlockKind DoorKinds[] = {
    {ItemId::Wooden_door, Thin(Loose(Chopped({.BlockType = Shape::Door, .Hardness = 3, .BlastResistance = 15, .CanGetFireFromLava = true}))), Kind<BlockWoodenDoor>},
    {ItemId::Iron_Door, Thin(Loose(Mined({.BlockType = Shape::Door, .Hardness = 5, .BlastResistance = 25, .Destroyed = BreakSound::Solid, .Built = BuildSound::Spawner}))), Kind<BlockIronDoor>},
    {ItemId::Wooden_Trapdoor, SeeThrough(Chopped({.BlockType = Shape::TrapDoor, .SlabType = Slab::Up, .IsLikeVines = true, .Hardness = 3, .BlastResistance = 15, .CanGetFireFromLava = true})), Kind<BlockTrapdoor>},
    {ItemId::Oak_fence_gate, Gate, Kind<BlockFenceGate>},
    {ItemId::Iron_Trapdoor, SeeThrough(Mined({.BlockType = Shape::TrapDoor, .SlabType = Slab::Up, .IsLikeVines = true, .Hardness = 5, .BlastResistance = 25, .CanGetFireFromLava = true, .Destroyed = BreakSound::Solid, .Built = BuildSound::Spawner})), Kind<BlockIronTrapdoor>},
    {ItemId::Spruce_fence_gate, Gate, Kind<BlockFenceGate>},
    {ItemId::Birch_fence_gate, Gate, Kind<BlockFenceGate>},
    {ItemId::Jungle_fence_gate, Gate, Kind<BlockFenceGate>},
    {ItemId::Dark_Oak_fence_gate, Gate, Kind<BlockFenceGate>},
    {ItemId::Acacia_fence_gate, Gate, Kind<BlockFenceGate>},
};
// clang-format on

}  // namespace

std::span<const BlockKind> DoorBlocks() {
    return DoorKinds;
}

}  // namespace Vantor::Cubora
