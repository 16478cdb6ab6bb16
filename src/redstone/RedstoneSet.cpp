/*
 * Decides by block id, and where needed by direction, which part a cell plays in circuits.
 * GetRedstoneComponent looks the id up in one fixed table, has the row's check approve the cell
 * and lets the row's maker build the component; ids without a row fall back to the opaque block
 * rule. The other functions are plain tests on a cell or an id, built on top of each other, with
 * IsSuitableOpaqueBlock at the bottom. Nothing here keeps state.
 */
#include "redstone/RedstoneSet.h"

#include "redstone/components/Mechanisms.h"
#include "redstone/components/PowerSources.h"
#include "redstone/components/RedstoneComparator.h"
#include "redstone/components/RedstoneDayLightSensor.h"
#include "redstone/components/RedstonePiston.h"
#include "redstone/components/RedstoneRail.h"
#include "redstone/components/RedstoneRepeater.h"
#include "redstone/components/RedstoneTorch.h"
#include "redstone/components/RedstoneWire.h"
#include "world/blocks/Is.h"

namespace Vantor::Cubora {

namespace {

// The check of the rows that name none: every direction will do.
bool IsAnyhow(const BlockData&) {
    return true;
}
bool FacesASide(const BlockData& cell) {
    // Compares by the order of the enum: Up and whatever comes after it is refused.
    return cell.FaceDirection() < Direction::Up;
}
bool FacesACell(const BlockData& cell) {
    return cell.FaceDirection() <= Direction::Down;
}
bool HangsOrStands(const BlockData& cell) {
    // Like FacesASide, but on the overlay direction, and None passes as well. Up and Down are
    // refused.
    return cell.OverlayDirection() < Direction::Up || cell.OverlayDirection() == Direction::None;
}

// Gives every kind a maker of the same signature, so that a plain function pointer fits in the
// constant table.
template <class Kind>
std::shared_ptr<RedstoneComponent> MakeComponent(const RedstoneSettings& settings) {
    return std::make_shared<Kind>(settings);
}

// One row of the table. IsSound is asked before Make, so a component is never built for a cell
// that its check refuses.
struct ComponentKind {
    ItemId Id;
    std::shared_ptr<RedstoneComponent> (*Make)(const RedstoneSettings&);
    bool (*IsSound)(const BlockData&) = IsAnyhow;
};

// Each id stands here once. Blocks that come as two ids, an inactive and an active one, need a row
// for both, with the same class; an id that is left out would be treated as an opaque block or as
// nothing.
constexpr ComponentKind ComponentKinds[] = {
    {ItemId::Redstone, MakeComponent<RedstoneWire>},
    {ItemId::Redstone_Torch_inactive, MakeComponent<RedstoneTorch>, HangsOrStands},
    {ItemId::Redstone_Torch_active, MakeComponent<RedstoneTorch>, HangsOrStands},
    {ItemId::Redstone_Repeater_inactive, MakeComponent<RedstoneRepeater>, FacesASide},
    {ItemId::Redstone_Repeater_active, MakeComponent<RedstoneRepeater>, FacesASide},
    {ItemId::Redstone_Comparator, MakeComponent<RedstoneComparator>, FacesASide},
    {ItemId::Block_of_Redstone, MakeComponent<RedstoneBlock>},
    {ItemId::Lever, MakeComponent<RedstoneLever>},
    {ItemId::Stone_Button, MakeComponent<RedstoneStoneButton>},
    {ItemId::Wooden_Button, MakeComponent<RedstoneWoodenButton>},
    {ItemId::Stone_Pressure_Plate, MakeComponent<RedstonePressurePlate>},
    {ItemId::Wooden_Pressure_Plate, MakeComponent<RedstonePressurePlate>},
    {ItemId::Weighted_Pressure_Plate_Light, MakeComponent<RedstonePressurePlate>},
    {ItemId::Weighted_Pressure_Plate_Heavy, MakeComponent<RedstonePressurePlate>},
    {ItemId::Tripwire_Hook, MakeComponent<TripwireHookMechanismComponent>},
    {ItemId::Daylight_Sensor, MakeComponent<RedstoneDayLightSensor>},
    {ItemId::Observer, MakeComponent<RedstoneObserver>, FacesACell},
    {ItemId::Detector_Rail, MakeComponent<RedstoneRailDetector>},
    {ItemId::Powered_Rail, MakeComponent<RedstoneRail>},
    {ItemId::Activator_Rail, MakeComponent<RedstoneRail>},
    {ItemId::Rail, MakeComponent<RailMechanismComponent>},
    {ItemId::Piston, MakeComponent<RedstonePiston>, FacesACell},
    {ItemId::Sticky_Piston, MakeComponent<RedstonePiston>, FacesACell},
    {ItemId::Piston_Extension, MakeComponent<RedstonePiston>, FacesACell},
    {ItemId::Inactive_Redstone_Lamp, MakeComponent<RedstoneLamp>},
    {ItemId::Active_Redstone_Lamp, MakeComponent<RedstoneLamp>},
    {ItemId::Dropper, MakeComponent<DropperMechanismComponent>},
    {ItemId::Dispenser, MakeComponent<DispenserMechanismComponent>},
    {ItemId::Hopper, MakeComponent<HopperMechanismComponent>},
    {ItemId::TNT, MakeComponent<TntMechanismComponent>},
    {ItemId::Wooden_door, MakeComponent<DoorMechanismComponent>},
    {ItemId::Iron_Door, MakeComponent<DoorMechanismComponent>},
    {ItemId::Wooden_Trapdoor, MakeComponent<TrapdoorMechanismComponent>},
    {ItemId::Iron_Trapdoor, MakeComponent<TrapdoorMechanismComponent>},
    {ItemId::Oak_fence_gate, MakeComponent<FenceGateMechanismComponent>},
    {ItemId::Spruce_fence_gate, MakeComponent<FenceGateMechanismComponent>},
    {ItemId::Birch_fence_gate, MakeComponent<FenceGateMechanismComponent>},
    {ItemId::Jungle_fence_gate, MakeComponent<FenceGateMechanismComponent>},
    {ItemId::Dark_Oak_fence_gate, MakeComponent<FenceGateMechanismComponent>},
    {ItemId::Acacia_fence_gate, MakeComponent<FenceGateMechanismComponent>},
};

}  // namespace

namespace RedstoneSet {

std::shared_ptr<RedstoneComponent> GetRedstoneComponent(const RedstoneSettings& settings) {
    const BlockData& cell = settings.BlockData;
    // The row that matches has the last word. A repeater facing Up fails FacesASide and gives
    // null; it doesn't go on to the opaque rule below.
    for (const ComponentKind& kind : ComponentKinds)
        if (kind.Id == cell.ItemId()) return kind.IsSound(cell) ? kind.Make(settings) : nullptr;
    // Reached only by ids without a row, so hoppers and pistons, which the opaque test also
    // accepts, keep their own components.
    return IsSuitableOpaqueBlock(cell) ? MakeComponent<RedstoneOpaqueBlock>(settings) : nullptr;
}

// Goes by the id alone, so an inactive torch or repeater counts just as an active one does. Plain
// Rail isn't in the list, unlike the three other rails.
bool IsPoweredRedstoneItemId(ItemId id) {
    using enum ItemId;
    return Is::PressurePlate(id) || Is::Button(id) ||
           Is::OneOf(id, Lever, Redstone_Repeater_active, Redstone_Repeater_inactive, Redstone_Comparator,
                     Redstone_Torch_active, Redstone_Torch_inactive, Redstone, Observer, Tripwire_Hook,
                     Block_of_Redstone, Daylight_Sensor, Activator_Rail, Detector_Rail, Powered_Rail);
}

bool IsSuitableOpaqueBlock(const BlockData& block) {
    // Farmland is refused whatever its kind says, while piston bases and hoppers are accepted even
    // if they are no full cubes.
    const Block& kind = BlockOf(block);
    ItemId id = block.ItemId();
    return (kind.IsCube() && kind.IsCollider() && !kind.IsTransparent() && id != ItemId::Farmland) ||
           Is::PistonBase(id) || id == ItemId::Hopper;
}

// Wider than the opaque test: stairs and slabs count once they are upside down, and glass counts
// in any case.
bool CouldWireBePlacedAbove(const BlockData& block) {
    ItemId id = block.ItemId();
    return IsSuitableOpaqueBlock(block) || (Is::Stairs(id) && Is::StairsLikeBlockUpsideDown(block)) ||
           (Is::Slab(id) && Is::SlabUpsideDown(block)) || id == ItemId::Glass;
}

bool CouldSpreadSignalUp(const BlockData& block) {
    return CouldWireBePlacedAbove(block);
}

// Glowstone is the one block that lets a signal up but not down.
bool CouldSpreadSignalDown(const BlockData& block) {
    return CouldSpreadSignalUp(block) && block.ItemId() != ItemId::Glowstone;
}

// Glass is let through first, whatever the opaque test would say of it. Of the rest, a suitable
// block stops the signal, unless it is a slab with the overlay direction Up.
bool IsBlockerForSpreadingSignalDown(const BlockData& block) {
    if (block.ItemId() == ItemId::Glass || !IsSuitableOpaqueBlock(block)) return false;
    return !Is::Slab(block.ItemId()) || block.OverlayDirection() != Direction::Up;
}

}  // namespace RedstoneSet

}  // namespace Vantor::Cubora
