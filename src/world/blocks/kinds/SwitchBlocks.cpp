/*
 * Decides how levers, buttons, pressure plates, tripwire and tripwire hooks are placed, boxed and
 * tapped, and lists them with their properties in one table. A Construct builds a block whose
 * overlay direction points at its support, and CanStand judges the cells around it. A tap on a
 * button or lever flips the activation that the redstone manager keeps for the cell, while a tap
 * with shears removes a tripwire. The classes add no fields, so what changes lives in the cell or
 * in a manager.
 */
#include "common/DirectionExtension.h"
#include "common/Vector3Extension.h"
#include "entities/ai/IDropManager.h"
#include "environment/ISoundManager.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "items/ItemSet.h"
#include "network/p2p/ChangeOutbox.h"
#include "player/IPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "redstone/IRedstoneManager.h"
#include "redstone/RedstoneComponent.h"
#include "redstone/TripwireHookManager.h"
#include "shared/types/BlockDatas.h"
#include "shared/types/Guid.h"
#include "world/blocks/BlockActions.h"
#include "world/blocks/kinds/KindTable.h"
#include "world/blocks/kinds/MechanismBlock.h"
#include "world/storage/BoundBoxDefaults.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

using enum ItemId;

// Pressed for a moment. It is fixed to a whole side of a block.
class BlockButton : public MechanismBlock {
public:
    using MechanismBlock::MechanismBlock;

    // Shared with the lever. The state comes from the redstone component of the cell and not from
    // the block data, so a cell without a component can't be switched and the tap counts as
    // unused.
    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3,
             IServiceLocator& container) const override {
        if (BlockActions::IsPlacingAgainst(playerController)) return false;
        const auto component = container.RedstoneManager()->GetRedstone(blockWorldPos);
        if (!component) return false;
        bool isActive = component->ActivationData().IsActive();
        // A button that is still pressed uses up the tap without a second sound or activation. A
        // lever passes this test and is switched off below.
        if (isActive && !CanSwitchOff()) return true;
        // Sound and power both take the state that is about to hold, hence the negation: an
        // inactive lever sounds and is powered as active.
        container.SoundsManager()->PlayRedstoneMechanismSound(component->Block().ItemId(), Utils::ToV3(blockWorldPos),
                                                              !isActive);
        container.RedstoneManager()->Activate(blockWorldPos, RedstoneActivationData::ActivationPower(!isActive));
        return true;
    }

    Engine::Box GetBoundBox(const BlockData& data) const override {
        return BoundBoxDefaults::ButtonBounds(data.OverlayDirection());
    }

    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        Direction face = ToDirection6(placing.LookDirection), support = placing.NormalDirInv;
        // In a burning cell the tapped side is ignored, and the button turns to the first
        // neighbour that can carry it. Without such a neighbour both directions become None.
        if (placing.Position.BlockData().ItemId() == Fire) face = support = Check4Directions(placing.Position);
        newBlock = BlockData({.ItemId = placing.ItemId,
                              .DecorId = placing.DecorId,
                              .Height = 2,
                              .Width = 6,
                              .Face = face,
                              .Overlay = support});
        return true;
    }

protected:
    // The one point in which a lever's tap differs from a button's.
    virtual bool CanSwitchOff() const { return false; }

    // The anchor has to be a collider, and the target cell must not hold carpet, snow or crops.
    // Stairs and slabs are colliders with partly open sides, so they must also pass the check of
    // the side on which the button would sit.
    bool CanStand(const BlockBuilding& building) const override {
        BlockData anchor = Anchor(building);
        ItemId id = anchor.ItemId(), target = Target(building).ItemId();
        return BlockOf(anchor).IsCollider() && !IsUnfit(id) && !Is::FenceWall(id) && id != Snow && id != Piston_Head &&
               target != Carpet && target != Snow && !Is::Crops(target) &&
               (!Is::Stairs(id) || CanPlaceAtStairs(building.BlockToBuild, anchor)) &&
               (!Is::Slab(id) || CanPlaceAtSlab(building.BlockToBuild, anchor));
    }

private:
    // Tries all six sides, the walls first, so the block below is chosen only when nothing else
    // around is a collider.
    static Direction Check4Directions(const BlockDataPosition& position) {
        for (Direction side :
             {Direction::South, Direction::East, Direction::North, Direction::West, Direction::Up, Direction::Down})
            if (BlockOf(position.Shift(side).BlockData()).IsCollider()) return side;
        return Direction::None;
    }

    // The overlay points from the button to the slab, so Down means a button on top. A slab with a
    // whole top carries one only there, any other slab only on its underside, and the sides of a
    // slab never do.
    static bool CanPlaceAtSlab(const BlockData& blockToBuild, const BlockData& anchorBlock) {
        return blockToBuild.OverlayDirection() == (HasWholeTop(anchorBlock) ? Direction::Down : Direction::Up);
    }

    // Stairs have a whole side more than slabs.
    static bool CanPlaceAtStairs(const BlockData& blockToBuild, const BlockData& anchorBlock) {
        Direction support = blockToBuild.OverlayDirection();
        if (IsVertical(support)) return CanPlaceAtSlab(blockToBuild, anchorBlock);
        // Among the upright sides only one is whole. Stairs that face east accept a button whose
        // support lies to the east, which is a button on their west side.
        return support == anchorBlock.FaceDirection();
    }
};

// Takes the tap and the rules for its support from the button, but can be switched off again and
// keeps the axis of its swing.
class BlockLever : public BlockButton {
public:
    using BlockButton::BlockButton;

    // Its face is the axis in which it swings.
    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        Direction axis = ToDirection6(placing.LookDirection), support = placing.NormalDirInv;
        // Opposite looks mean the same swing, so they are stored alike: East becomes West and
        // North becomes South. Up and Down stay as they are.
        if (axis == Direction::East || axis == Direction::North) axis = Anti(axis);
        newBlock = BlockData({.ItemId = placing.ItemId,
                              .DecorId = placing.DecorId,
                              .Height = IsVertical(support) ? 7 : 15,
                              .Face = axis,
                              .Overlay = support});
        return true;
    }

    Engine::Box GetBoundBox(const BlockData& data) const override {
        Direction support = data.OverlayDirection(), axis = data.FaceDirection();
        // Directions beyond Down in the enum have no box. The axis is tested only on floor and
        // ceiling, because on a wall the size depends on the support alone.
        if (support > Direction::Down || (IsVertical(support) && axis > Direction::Down)) return {};
        bool swingsAlongX = axis == Direction::East || axis == Direction::West;
        // This first size suits a wall to the north or south. For east and west the x and z sizes
        // change places, and on floor or ceiling the longest edge, 0.77, follows the swing.
        Engine::Vector3 size(0.51f, 0.77f, 0.54f);
        if (support == Direction::East || support == Direction::West) size = {0.54f, 0.77f, 0.51f};
        if (IsVertical(support))
            size = swingsAlongX ? Engine::Vector3(0.77f, 0.54f, 0.51f) : Engine::Vector3(0.51f, 0.54f, 0.77f);
        // The box is moved towards the support and given half its size. Along that direction it is
        // 0.54 thick, so 0.23 + 0.27 = 0.5 brings it exactly to the face of the support.
        return {Utils::ToV3(Utils::ToV3i(support)) * 0.23f, size * 0.5f};
    }

protected:
    bool CanSwitchOff() const override { return true; }
};

class BlockPressurePlate : public MechanismBlock {
public:
    using MechanismBlock::MechanismBlock;

    // The side of the support serves as face and overlay alike; where the player looks makes no
    // difference.
    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        newBlock = BlockData({.ItemId = placing.ItemId,
                              .DecorId = placing.DecorId,
                              .Height = 2,
                              .Face = placing.NormalDirInv,
                              .Overlay = placing.NormalDirInv});
        return true;
    }

protected:
    // Anchor and ground are judged separately, and each needs a whole top. A good anchor therefore
    // doesn't help a plate with air or a partial block under it.
    bool CanStand(const BlockBuilding& building) const override {
        BlockData anchor = Anchor(building), ground = Ground(building);
        ItemId id = anchor.ItemId(), target = Target(building).ItemId();
        return !IsUnfit(id) && !IsLoose(id) && !IsBush(id) && id != Cobweb && id != Cauldron && HasWholeTop(anchor) &&
               HasWholeTop(ground) && ground.ItemId() != Air && target != Carpet && !Is::Crops(target) &&
               !Is::Flower(target);
    }
};

class BlockTripwire : public PlacedBlock {
public:
    using PlacedBlock::PlacedBlock;

    // Shears cut it; the tap still counts as one that did nothing.
    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3,
             IServiceLocator& container) const override {
        // A sneaking player doesn't cut, even with shears in hand.
        if (!BlockActions::IsHolding(playerController, Shears) || playerController->PlayerMob().IsSneaking())
            return false;
        BlockDataPosition place = container.World()->GetBlockDataPosition(blockWorldPos, false);
        // Without a chunk there is no cell to change, so this has to come before the drop;
        // otherwise string would appear for a wire that stays.
        if (!place.Chunk) return false;
        // In creative mode the wire vanishes without leaving string.
        if (container.GameData()->WorldData.GameType != GameType::Creative) {
            const auto string = ItemSet::GetItemClone(String, 0, 1);
            ChangeOutbox::NoteGot(place.Address(), {string});
            container.DropManager()->Drop(Utils::ToV3(blockWorldPos), string, DropType::InstantPlace, Guid(), false,
                                          Engine::Vector3::Zero);
        }
        // The previous block is kept because the announcement needs both the old and the new one.
        // The cell is already air when the hook manager hears of the cut.
        BlockData old = place.SetBlock(BlockDatas::AirBlock, {.Render = true});
        container.TripwireHookManager()->CutWire(blockWorldPos);
        BlockActions::Announce(place, old, BlockDatas::AirBlock, container);
        return false;
    }

    // The item id is fixed instead of taken from the placing, since the table gives this kind to
    // String as well: string in the hand becomes Tripwire in the world. The face looks back at the
    // player.
    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        newBlock = BlockData({.ItemId = Tripwire,
                              .Height = 1,
                              .Width = 0,
                              .Face = Anti(ToDirection4(placing.LookDirection)),
                              .Overlay = Direction::Down});
        return true;
    }

protected:
    bool CanStand(const BlockBuilding& building) const override {
        BlockData ground = Ground(building);
        // Wire is no collider, so wire as ground needs its own exception.
        return BlockOf(ground).IsCollider() || ground.ItemId() == Tripwire;
    }
};

// Hangs on upright sides only; the overlay holds the wall.
class BlockTripwireHook : public MechanismBlock {
public:
    using MechanismBlock::MechanismBlock;

    Engine::Box GetBoundBox(const BlockData&) const override { return {{}, Engine::Vector3::One * 0.5f}; }

    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        Direction wall = placing.NormalDirInv;
        // Emptied before the refusal, so that a caller who gets false doesn't keep an older block
        // in the output.
        newBlock = {};
        if (IsVertical(wall)) return false;
        newBlock = BlockData({.ItemId = placing.ItemId, .DecorId = placing.DecorId, .Width = 8, .Overlay = wall});
        return true;
    }

protected:
    bool CanStand(const BlockBuilding& building) const override {
        BlockData anchor = Anchor(building), target = Target(building);
        ItemId id = anchor.ItemId();
        // On stairs only the side that matches their face is whole, the same rule that buttons
        // follow on upright sides.
        bool isSideOfStairs = Is::Stairs(id) && anchor.FaceDirection() != building.BlockToBuild.OverlayDirection();
        return !IsUnfit(id) && !IsLoose(id) && !IsBush(id) && !Is::FenceWall(id) && !Is::Slab(id) && !isSideOfStairs &&
               !Is::OneOf(id, Ice, Packed_Ice, Piston_Head, Tripwire_Hook) &&
               !Is::OneOf(target.ItemId(), Carpet, Snow) && !Is::Crops(target.ItemId()) &&
               !Is::Flower(target.ItemId()) && !Is::FernOrTallGrass(target);
    }
};

// clang-format off
constexpr BlockProperties HardPlate = HalfBlock(Loose(Mined({.IsTransparent = Transparency::Transparent, .Hardness = 0.5f, .BlastResistance = 2.5f, .Built = BuildSound::Stone})));
// Shared by Tripwire and String, which must behave alike once they stand in a cell.
constexpr BlockProperties Wire = {.IsCube = false, .IsCollider = false, .IsTransparentForLight = true, .Hardness = 0, .Dug = DigSound::Wool};

// Joins each item id to its properties and to the class that handles it. Stone and wooden variants
// share a class and differ only in their properties, so a new variant needs just a row here.
constexpr BlockKind SwitchKinds[] = {
    {ItemId::Lever, SeeThrough({.IsCollider = false, .IsLikeVines = true, .Hardness = 0.5f, .BlastResistance = 2.5f, .CanGetFireFromLava = true, .Dug = DigSound::Stone, .Built = BuildSound::Stone}), Kind<BlockLever>},
    {ItemId::Stone_Pressure_Plate, HardPlate, Kind<BlockPressurePlate>},
    {ItemId::Wooden_Pressure_Plate, HalfBlock(Loose(Chopped({.IsTransparent = Transparency::Transparent, .Hardness = 0.5f, .BlastResistance = 2.5f, .CanGetFireFromLava = true}))), Kind<BlockPressurePlate>},
    {ItemId::Stone_Button, Thin({.IsCollider = false, .BlockType = Shape::Button, .DestroyAfterFall = true, .IsLikeVines = true, .Hardness = 0.5f, .BlastResistance = 2.5f, .Dug = DigSound::Stone, .Built = BuildSound::Stone}), Kind<BlockButton>},
    {ItemId::Tripwire_Hook, {.IsCube = false, .IsCollider = false, .IsTransparentForLight = true, .IsSolid = SolidSides::None, .IsLikeVines = true, .Hardness = 0, .CanGetFireFromLava = true, .Dug = DigSound::Stone, .Built = BuildSound::Stone}, Kind<BlockTripwireHook>},
    {ItemId::Tripwire, Wire, Kind<BlockTripwire>},
    {ItemId::Wooden_Button, Thin({.IsCollider = false, .BlockType = Shape::Button, .DestroyAfterFall = true, .IsLikeVines = true, .Hardness = 0.5f, .BlastResistance = 2.5f, .CanGetFireFromLava = true, .Dug = DigSound::Wood}), Kind<BlockButton>},
    {ItemId::Weighted_Pressure_Plate_Light, HardPlate, Kind<BlockPressurePlate>},
    {ItemId::Weighted_Pressure_Plate_Heavy, HardPlate, Kind<BlockPressurePlate>},
    {ItemId::String, Wire, Kind<BlockTripwire>},
};
// clang-format on

}  // namespace

// The span points into a constant array with static lifetime, so it may be kept without a copy.
std::span<const BlockKind> SwitchBlocks() {
    return SwitchKinds;
}

}  // namespace Vantor::Cubora
