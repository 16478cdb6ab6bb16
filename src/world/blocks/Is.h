/*
 * Answers whether a block belongs to a family, often from its id alone. Those questions are
 * constexpr and touch no state; the ones that depend on a cell's state take BlockData, and where
 * they ask BlockOf or BlockHelper as well they are only inline. Larger families are put together
 * from smaller ones, so a new id in Fence, Wall or Torch also reaches FenceWall, FenceOrWallUnder
 * or TorchForAdheredBlock.
 */
#pragma once

#include "shared/types/BlockData.h"
#include "shared/types/Vector3i.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/BlockSet.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// The families of blocks that are treated alike. A planned block reads as air.
namespace Is {

// An empty list of ids gives false, as a fold over || does.
template <class... Ids>
constexpr bool OneOf(ItemId id, Ids... ids) {
    return ((id == ids) || ...);
}

constexpr bool Stairs(ItemId id) {
    using enum ItemId;
    return OneOf(id, Oak_Wood_Stairs, Cobblestone_Stairs, Brick_Stairs, Stone_Brick_Stairs, Nether_Brick_Stairs,
                 Sandstone_Stairs, Spruce_Wood_Stairs, Birch_Wood_Stairs, Jungle_Wood_Stairs, Quartz_Stairs,
                 Acacia_Wood_Stairs, Dark_Oak_Wood_Stairs, Red_Sandstone_Stairs);
}
// Also a slope that lies on its head.
inline bool StairsLikeBlockUpsideDown(const BlockData& b) {
    // Stairs keep the half in their state: 5 and up is upside down, 4 is still upright. A slope
    // tells it by its face instead.
    if (Stairs(b.ItemId())) return b.AdditionalData() > 4;
    return BlockHelper::IsSlope(b) && b.FaceDirection() == Direction::Up;
}
// Whether a stairs cell's state goes with this half.
constexpr bool StairsCompatible(bool up, uint8_t additionalData) {
    return up == (additionalData > 4);
}

// Of oak; BlockHelper::IsFence means all fences, walls and gates.
constexpr bool Fence(ItemId id) {
    return id == ItemId::Oak_Fence;
}
constexpr bool NetherFence(ItemId id) {
    return id == ItemId::Nether_Brick_Fence;
}
constexpr bool Wall(ItemId id) {
    return id == ItemId::Cobblestone_Wall;
}
constexpr bool FenceGate(ItemId id) {
    // The range leans on the order of ItemId: an id put between these two gates becomes a gate
    // too. Oak is asked for on its own.
    return id == ItemId::Oak_fence_gate || (id >= ItemId::Spruce_fence_gate && id <= ItemId::Acacia_fence_gate);
}
constexpr bool FenceWall(ItemId id) {
    return Fence(id) || NetherFence(id) || Wall(id);
}
// False for panes, and for the fence of the Nether.
constexpr bool FenceWallPane(ItemId id) {  // spare
    return Fence(id) || Wall(id);
}
constexpr bool FenceOrWallUnder(const BlockData& underBlock) {
    // Gates count here, though not in FenceWall.
    return FenceWall(underBlock.ItemId()) || FenceGate(underBlock.ItemId());
}
// See-through blocks that fences join, and whole ones that they don't.
constexpr bool FanceAdhesive(ItemId item) {
    return FenceGate(item) || item == ItemId::Piston || item == ItemId::Piston_Extension;
}
constexpr bool NotFanceAdhesive(ItemId item) {
    using enum ItemId;
    return OneOf(item, Bed, TNT, Chest, Crafting_Table, Furnace, Burning_Furnace, Cactus, Pumpkin, Melon_block);
}

constexpr bool PressurePlate(ItemId id) {
    using enum ItemId;
    return OneOf(id, Stone_Pressure_Plate, Wooden_Pressure_Plate, Weighted_Pressure_Plate_Light,
                 Weighted_Pressure_Plate_Heavy);
}
constexpr bool DoorType(ItemId id) {
    return id == ItemId::Wooden_door || id == ItemId::Iron_Door;
}
inline bool TrapDoorType(const BlockData& blockData) {
    // Goes by the block type rather than a list of ids, so a new block of that type counts without
    // a change here.
    return BlockOf(blockData).BlockType() == BlockType::TrapDoor;
}
constexpr bool Button(ItemId id) {
    return id == ItemId::Stone_Button || id == ItemId::Wooden_Button;
}
constexpr bool Sign(ItemId id) {
    return id == ItemId::Standing_Sign || id == ItemId::Wall_Sign;
}
constexpr bool Torch(ItemId id) {
    return OneOf(id, ItemId::Torch, ItemId::Redstone_Torch_inactive, ItemId::Redstone_Torch_active);
}
constexpr bool TorchForAdheredBlock(ItemId itemId) {
    return Torch(itemId);
}
constexpr bool Piston(ItemId item) {
    return item == ItemId::Sticky_Piston || item == ItemId::Piston;
}
constexpr bool PistonBase(ItemId item) {
    // Also takes the extension, which Piston leaves out.
    return Piston(item) || item == ItemId::Piston_Extension;
}

constexpr bool Slab(ItemId id) {
    return OneOf(id, ItemId::Stone_Slab, ItemId::Wood_Slab, ItemId::Red_Sandstone_Slab);
}
// Only says something of a slab.
constexpr bool SlabUpsideDown(const BlockData& b) {
    // The id isn't looked at here, so Slab has to be asked first.
    return b.AdditionalData() == 1;
}

constexpr bool Crops(ItemId id) {
    using enum ItemId;
    return OneOf(id, ItemId::Crops, Pumpkin_Stem, Melon_Stem, Carrot_Block, Potato_Block, Beetroot_Block);
}
constexpr bool Flower(ItemId id) {
    // Sees only the id, so a Sunflower of decor 2 or 3 counts as a flower here, though
    // DoubleFlower turns it down.
    return OneOf(id, ItemId::Dandelion, ItemId::Flower, ItemId::Sunflower);
}
constexpr bool DoubleFlower(const BlockData& data) {
    // Decors 2 and 3 of Sunflower belong to FernOrTallGrass; each Sunflower cell is in just one of
    // the two.
    return data.ItemId() == ItemId::Sunflower && data.DecorId() != 2 && data.DecorId() != 3;
}
constexpr bool FernOrTallGrass(const BlockData& b) {
    return (b.ItemId() == ItemId::Sunflower && (b.DecorId() == 2 || b.DecorId() == 3)) ||
           (b.ItemId() == ItemId::Shrub && (b.DecorId() == 1 || b.DecorId() == 2));
}
constexpr bool Mushroom(ItemId itemId) {
    return itemId == ItemId::Brown_Mushroom || itemId == ItemId::Red_Mushroom;
}
constexpr bool Ore(ItemId itemId) {
    using enum ItemId;
    return OneOf(itemId, Gold_Ore, Iron_Ore, Coal_Ore, Lapis_Lazuli_Ore, Diamond_Ore, Redstone_Ore, Emerald_Ore,
                 Nether_Quartz_Ore);
}
constexpr bool Liquid(ItemId itemId) {
    return itemId == ItemId::Flowing_Water || itemId == ItemId::Flowing_Lava;
}
constexpr bool GasOrLiquid(ItemId itemId) {
    return itemId == ItemId::Air || Liquid(itemId);
}

// Of a hit on the block.
inline bool UpperPartOfTheBlock(Engine::Vector3 hitPoint, Vector3i worldblockpos) {
    // The cell's y is taken as the height of its middle: for a block at 64, a hit at 64 or 64.3 is
    // in the upper part, one at 63.8 in the lower.
    return hitPoint.y >= static_cast<float>(worldblockpos.y);
}

}  // namespace Is

}  // namespace Vantor::Cubora
