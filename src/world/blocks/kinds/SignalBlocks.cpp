/*
 * Decides how redstone parts are laid and what a tap does to them, and lists them with their
 * properties. Construct makes the new cell from the tapped side and the look direction, CanStand
 * judges the ground and what is replaced, and Use changes a part that already lies there. The
 * classes add no fields, so their settings live in the cell: delay or mode in the additional data,
 * inversion in the decor. Lit and unlit torches, lamps and repeaters are separate ids instead.
 */
#include "common/DirectionExtension.h"
#include "common/Vector3Extension.h"
#include "environment/ISoundManager.h"
#include "frame/services/IServiceLocator.h"
#include "redstone/RedstoneSet.h"
#include "shared/types/BlockDatas.h"
#include "world/blocks/BlockActions.h"
#include "world/blocks/kinds/KindTable.h"
#include "world/blocks/kinds/LightBlocks.h"
#include "world/blocks/kinds/MechanismBlock.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

using enum ItemId;

// Dust that lies flat on a block. The replaced cell and the block it was tapped against are
// checked in Construct, the ground in CanStand.
class BlockRedstoneWire : public PlacedBlock {
public:
    using PlacedBlock::PlacedBlock;

    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        const BlockDataPosition& place = placing.Position;
        newBlock = {};
        // Here Construct itself changes the world: the fire becomes air and the false result means
        // that no dust is laid in this go.
        if (place.BlockData().ItemId() == Fire) {
            // The dust only puts it out.
            place.SetBlock(BlockDatas::AirBlock, {.Render = true, .Announce = true});
            return false;
        }
        // NormalDirInv leads from the new cell to the tapped block. A tap on top is not tested
        // here, as that block is the ground, which CanStand examines; for a side or a ceiling the
        // tapped block goes through the same test.
        if (placing.NormalDirInv != Direction::Down &&
            !CanBuildOnBlockUnder(place, place.Shift(placing.NormalDirInv).BlockData()))
            return false;
        newBlock = BlockData({.ItemId = placing.ItemId,
                              .DecorId = placing.DecorId,
                              .Height = 1,
                              .Face = Anti(ToDirection4(placing.LookDirection))});
        return true;
    }

protected:
    // Both must agree: RedstoneSet on whether the ground can carry wire, and the local rule on
    // what the dust would replace.
    bool CanStand(const BlockBuilding& building) const override {
        BlockData ground = Ground(building);
        return RedstoneSet::CouldWireBePlacedAbove(ground) && CanBuildOnBlockUnder(building.Position, ground);
    }

private:
    // `bdp` is the cell to be filled, not the one below. Most of the conditions are about its
    // present content, which must not be a plant, liquid or piston head; the last two are about
    // the ground.
    static bool CanBuildOnBlockUnder(const BlockDataPosition& bdp, const BlockData& ground) {
        BlockData target = bdp.BlockData();
        ItemId id = target.ItemId();
        // Flowers with decor 2 or 3 do not count, so dust may take their place.
        bool isFlower = Is::Flower(id) && target.DecorId() != 2 && target.DecorId() != 3;
        return !isFlower && !Is::Crops(id) && !Is::Mushroom(id) && !Is::Liquid(id) &&
               !Is::OneOf(id, Sapling, Sugar_Canes, Vines, Dead_Bush, Lily_Pad, Piston_Head) &&
               !Is::Crops(ground.ItemId()) && !Is::OneOf(ground.ItemId(), Cactus, Farmland);
    }
};

// Lies on a block. A tap sets it.
class BlockRedstoneRepeater : public MechanismBlock {
public:
    using MechanismBlock::MechanismBlock;

    // Shared with the comparator, which changes only NextSetting and SoundsOn. Returns false,
    // leaving the tap unused, when the player is placing a block against it or the chunk is not
    // there.
    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3,
             IServiceLocator& container) const override {
        BlockDataPosition place = container.World()->GetBlockDataPosition(blockWorldPos, false);
        if (BlockActions::IsPlacingAgainst(playerController) || !place.Chunk) return false;
        // Two copies, because the announcement at the end needs the cell both before and after the
        // change.
        BlockData old = place.BlockData(), set = old;
        set.SetAdditionalData(NextSetting(old.AdditionalData()));
        // The sound is chosen by the new setting, not the one being left.
        container.SoundsManager()->PlayRedstoneMechanismSound(old.ItemId(), Utils::ToV3(blockWorldPos),
                                                              SoundsOn(set.AdditionalData()));
        // Written without the Announce flag, since the next call announces the change with both
        // states.
        place.SetBlock(set, {.Render = true});
        BlockActions::Announce(place, old, set, container);
        return true;
    }

    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        newBlock = {};
        // Only a tap on the top of a block will do. `newBlock` has been cleared by then, so a
        // refusal leaves an empty block behind.
        if (placing.NormalDirInv != Direction::Down) return false;
        newBlock = BlockData({.ItemId = placing.ItemId,
                              .DecorId = placing.DecorId,
                              .Height = 2,
                              .Face = Anti(ToDirection4(placing.LookDirection)),
                              .Overlay = Direction::Down});
        return true;
    }

protected:
    // The delay, 0 to 3.
    virtual uint8_t NextSetting(uint8_t setting) const { return setting >= 3 ? 0 : setting + 1; }
    // Receives the setting after the tap. Each step of the delay sounds the same, so it is ignored
    // here.
    virtual bool SoundsOn(uint8_t) const { return true; }

    bool CanStand(const BlockBuilding& building) const override {
        BlockData anchor = Anchor(building), ground = Ground(building);
        ItemId id = anchor.ItemId(), target = Target(building).ItemId();
        bool isHalf = Is::Stairs(id) || Is::Slab(id);
        // The ground must be solid to walk on and either a cube or stairs or a slab with a whole
        // top, so an upper slab passes and a lower one does not. Carpet, crops and flowers are not
        // replaced.
        return BlockOf(ground).IsCollider() && (BlockOf(ground).IsCube() || (isHalf && HasWholeTop(anchor))) &&
               !IsUnfit(id) && !IsLoose(id) && !IsBush(id) && !Is::FenceWall(id) && target != Carpet &&
               !Is::Crops(target) && !Is::Flower(target);
    }
};

// Laying, standing and tapping come from the repeater, so a change there reaches the comparator
// too. Its additional data holds a mode where the repeater's holds a delay.
class BlockRedstoneComparator : public BlockRedstoneRepeater {
public:
    using BlockRedstoneRepeater::BlockRedstoneRepeater;

protected:
    // Bit 0 is clear while it compares.
    uint8_t NextSetting(uint8_t setting) const override { return setting ^ 1; }
    // A tap from 0 to 1 passes 1 and sounds on; the tap back passes 0 and sounds off.
    bool SoundsOn(uint8_t setting) const override { return setting & 1; }
};

// The decor tells whether it is inverted.
class BlockDaylightSensor : public PlacedBlock {
public:
    using PlacedBlock::PlacedBlock;

    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3,
             IServiceLocator& container) const override {
        if (BlockActions::IsPlacingAgainst(playerController)) return false;
        BlockDataPosition place = container.World()->GetBlockDataPosition(blockWorldPos, false);
        BlockData cell = place.BlockData();
        // Flips the lowest bit alone: 0 becomes 1, the next tap brings 0 back, and higher bits of
        // the decor are kept.
        cell.SetDecorId(cell.DecorId() ^ 1);
        place.SetBlock(cell, {.Render = true, .Announce = true});
        return true;
    }

    // The decor is taken from the placed item, so a sensor can be laid already inverted.
    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        newBlock = BlockData({.ItemId = placing.ItemId, .DecorId = placing.DecorId, .Height = 6});
        return true;
    }

protected:
    // Puts no condition on the ground, unlike the wire and the repeater.
    bool CanStand(const BlockBuilding&) const override { return true; }
};

// Looks where the player looks.
class BlockObserver : public Block {
public:
    using Block::Block;

    // Six directions, so it can also face up or down. The face is the look direction itself,
    // whereas wire and repeater take its opposite.
    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        newBlock = BlockData(
            {.ItemId = placing.ItemId, .DecorId = placing.DecorId, .Face = ToDirection6(placing.LookDirection)});
        return true;
    }
};

// clang-format off
constexpr BlockProperties Repeater = Thin(Loose({.BlockType = Shape::Redstone_Repeater, .SlabType = Slab::Down, .Hardness = 0, .Dug = DigSound::Stone, .Built = BuildSound::Stone}));

// Where a part has an active and an inactive id, both rows must stay alike except for what the
// state changes: the active torch adds light 7 and power 15, the active lamp light 15. The
// repeaters share one set of properties. Rows without a Kind name no class of their own.
constexpr BlockKind SignalKinds[] = {
    {ItemId::Redstone, Thin(Loose({.IsCollider = false, .BlockType = Shape::Redstone, .SlabType = Slab::Down, .Hardness = 0, .Dug = DigSound::Wool, .Built = BuildSound::Stone})), Kind<BlockRedstoneWire>},
    {ItemId::Redstone_Ore, {.LightLevel = 9, .Hardness = 3, .HarvestTools = {Tool::Pickaxe}, .HarvestMaterials = {Material::Iron, Material::Dimond}, .DiggingAccelerators = {Material::Iron, Material::Dimond, Material::Golden}, .SilkTouch = true, .BlastResistance = 15, .Dug = DigSound::Stone}},
    {ItemId::Redstone_Torch_inactive, Thin({.IsCollider = false, .BlockType = Shape::Torch, .DestroyAfterFall = true, .IsLikeVines = true, .MaxDecorId = 1, .Hardness = 0, .CanGetFireFromLava = true, .Dug = DigSound::Wood}), Kind<BlockTorch>},
    {ItemId::Redstone_Torch_active, Thin({.IsCollider = false, .BlockType = Shape::Torch, .LightLevel = 7, .DestroyAfterFall = true, .IsLikeVines = true, .MaxDecorId = 1, .Hardness = 0, .CanGetFireFromLava = true, .PowerLevel = 15, .Dug = DigSound::Wood}), Kind<BlockTorch>},
    {ItemId::Redstone_Repeater_inactive, Repeater, Kind<BlockRedstoneRepeater>},
    {ItemId::Redstone_Repeater_active, Repeater, Kind<BlockRedstoneRepeater>},
    {ItemId::Inactive_Redstone_Lamp, {.Hardness = 0.3f, .BlastResistance = 1.5f, .Dug = DigSound::Glass, .Destroyed = BreakSound::Glass, .Built = BuildSound::Stone}},
    {ItemId::Active_Redstone_Lamp, {.IsTransparentForLight = true, .LightLevel = 15, .BlockLightReduction = 1, .Hardness = 0.3f, .BlastResistance = 1.5f, .Dug = DigSound::Glass, .Destroyed = BreakSound::Glass, .Built = BuildSound::Stone}},
    {ItemId::Redstone_Comparator, Thin(Loose({.BlockType = Shape::RedstoneComparator, .SlabType = Slab::Down, .Hardness = 0, .TransmissionDelay = 1, .Dug = DigSound::Stone, .Built = BuildSound::Stone})), Kind<BlockRedstoneComparator>},
    {ItemId::Daylight_Sensor, SeeThrough(Chopped({.BlockType = Shape::Slab, .SlabType = Slab::Down, .Hardness = 0.2f, .BlastResistance = 1}, DigSound::None)), Kind<BlockDaylightSensor>},
    {ItemId::Block_of_Redstone, Mined({.Hardness = 5, .BlastResistance = 30, .PowerLevel = 15, .Built = BuildSound::Stone})},
    {ItemId::Observer, {.IsSolid = SolidSides::None, .Hardness = 3.5f, .HarvestTools = {Tool::Pickaxe}, .HarvestMaterials = AllFive, .BlastResistance = 17.5f, .TransmissionDelay = 2, .Dug = DigSound::Stone, .Built = BuildSound::Stone}, Kind<BlockObserver>},
};
// clang-format on

}  // namespace

// The span points into a constant array that lives as long as the program, so callers may keep it.
std::span<const BlockKind> SignalBlocks() {
    return SignalKinds;
}

}  // namespace Vantor::Cubora
