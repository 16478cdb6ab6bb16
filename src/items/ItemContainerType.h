#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {

// The groups of the creative inventory.
NAMED_ENUM(ItemContainerType, uint8_t, None, Vegetables, Meat, Fish, Swords, Axes, Pickaxes, Shovels, Hoes, Helmets,
           Chestplates, Leggings, Boots, HorseArmor, ElephantArmor, Potions, SplashPotions, TippedArrows,
           EnchantedBooks, Plants, Saplings, Leaves, FenceGates, Fences, Slabs, Stairs, GlassPanes, Carpets, Wood,
           WoodPlanks, Stones, Sand, Bricks, Clay, Ores, Glass, OreBlocks, Concrete, ConcretePowder, Wool, SlopeStone,
           SlopeWood, SlopeConcrete, SlopeConcretePowder, SlopeClay, SlopeWoodenPlanks, SlopeGlass, SlopeWool,
           SlopeSpecial, SlopeSand, SlopeBrick, Seeds, Dyes, OreItems, Rockets, Rails, Carts, PressurePlates, SpawnEgg,
           GiftBox)

}  // namespace Vantor::Cubora
