#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

// The shape that a block kind is drawn with.
NAMED_ENUM(BlockType, uint8_t, Regular = 0, Liquid = 1, Cross = 2, Flat = 3, Bed = 4, Door = 5, Stairs = 6,
           FlatInMiddle = 7, Slab = 8, VerticalSlab = 9, SlabInMiddle = 10, Torch = 11, Fire = 12, Fence = 13,
           FenceGate = 14, BackFace = 15, TrapDoor = 16, Cocoa = 17, LilyPad = 18, Sign = 19, WallSign = 20,
           FlowerPot = 21, Cake = 22, Painting = 23, GlassPlane = 24, ItemFrame = 25, Anvil = 26, Lever = 27,
           Redstone = 28, Redstone_Repeater = 29, Button = 30, Tripwire_Hook = 31, Tripwire = 32, Piston = 33,
           PistonHead = 34, Cauldron = 35, BrewingStand = 36, RedstoneComparator = 37, Rail = 38, Hopper = 39,
           Furniture = 40, Slope = 41, Lantern = 42, Campfire = 43)

}  // namespace Vantor::Orbweave
