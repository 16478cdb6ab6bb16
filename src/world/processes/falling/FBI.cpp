/*
 * Judges a meeting of a falling block and a resting one by their item ids and by whether the
 * resting one is a cube, and keeps no state. Two verdicts carry the rest: whether the lower block
 * breaks and whether the falling one does. AllowFallThrough weighs one against the other, and
 * IsStopsFalling adds what already stands in the cell being entered.
 */
#include "world/processes/falling/FBI.h"

#include "world/blocks/Is.h"

namespace Vantor::Cubora {

namespace {

bool IsLowOrStepped(ItemId id) {
    return id == ItemId::Lily_Pad || Is::Slab(id) || Is::Stairs(id);
}

// It carries the falling block although it is no cube.
bool CarriesFalling(ItemId falling, ItemId id) {
    using enum ItemId;
    return Is::OneOf(id, Anvil, Monster_Spawner, Piston_Head) ||
           (falling == Snow && (Is::Fence(id) || Is::NetherFence(id) || Is::FenceGate(id)));
}

bool ShattersFalling(ItemId falling, ItemId id) {
    using enum ItemId;
    if (IsLowOrStepped(id) || id == Farmland) return true;
    const bool isTrapdoor = Is::OneOf(id, Iron_Trapdoor, Wooden_Trapdoor);
    if (falling == Anvil)
        return isTrapdoor || Is::PressurePlate(id) || Is::Sign(id) || Is::DoorType(id) ||
               Is::OneOf(id, Cake_Block, Item_Frame, Bed, Daylight_Sensor, Oak_Fence, Nether_Brick_Fence);
    if (falling == Snow) return isTrapdoor || Is::OneOf(id, Cactus, Chest, Enchantment_Table, Sapling, Carpet);
    return id == Cactus;
}

}  // namespace

bool FBI::DropsGroundedBlock(const BlockData& falling, const BlockData& grounded) {
    using enum ItemId;
    const ItemId id = grounded.ItemId();
    // An anvil breaks what is neither a cube, a carrier nor the void, and a cactus in any case.
    if (falling.ItemId() == Anvil)
        return (!BlockOf(grounded).IsCube() && !CarriesFalling(Anvil, id) && id != Void) || id == Cactus ||
               DestroysFallingThroughBlock(falling, grounded);
    return Is::OneOf(id, Shrub, Sunflower, Vines) ||
           (falling.ItemId() == Snow ? Is::Torch(id) : Is::OneOf(id, Snow, Fire));
}

bool FBI::DropsFallingBlock(const BlockData& falling, const BlockData& grounded) {
    // This comes first because both blocks may break: an anvil over a slab passes here and in
    // DropsGroundedBlock too, so AllowFallThrough gives false and the anvil stops.
    if (ShattersFalling(falling.ItemId(), grounded.ItemId())) return true;
    return !BlockOf(grounded).IsCube() && !CarriesFalling(falling.ItemId(), grounded.ItemId()) &&
           !DropsGroundedBlock(falling, grounded);
}

bool FBI::AllowFallThrough(const BlockData& falling, const BlockData& grounded) {
    return Is::GasOrLiquid(grounded.ItemId()) ||
           (DropsGroundedBlock(falling, grounded) && !DropsFallingBlock(falling, grounded));
}

bool FBI::DestroysFallingThroughBlock(const BlockData& falling, const BlockData& blockOnSamePosition) {
    const ItemId id = blockOnSamePosition.ItemId();
    if (IsLowOrStepped(id) || id == ItemId::Daylight_Sensor) return true;
    if (falling.ItemId() == ItemId::Snow) return Is::Torch(id) || id == ItemId::Lantern;
    return Is::Fence(id) || Is::NetherFence(id);
}

bool FBI::IsStopsFalling(const BlockData& falling, const BlockData& blockUnder, const BlockData& blockOnSamePosition) {
    // Two cells count: the one below must let it through, and the one it enters must not break it.
    return !AllowFallThrough(falling, blockUnder) || DestroysFallingThroughBlock(falling, blockOnSamePosition);
}

}  // namespace Vantor::Cubora
