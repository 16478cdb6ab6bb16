/*
 * Lists the effects that templates and requests refer to, each with its number written out, so
 * that a new one needn't shift the others.
 */
#pragma once
#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {

NAMED_ENUM(ParticleType, int32_t, TNT = 0, BurningFurnace = 1, Fishing = 2, Potion = 3, EnchantmentTable = 4,
           TraderLvlup = 5, Torch = 6, TorchElectrium = 7, Love = 8, Fireworks = 9, WaterSplash = 10,
           BubblesSplash = 11, SnowballHit = 12, SignalSmoke = 13, PlayerDeath = 14, PlayerDeathInWater = 15,
           BeaconBeam = 16, TorchInHand = 17, TorchElectriumInHand = 18)

}  // namespace Vantor::Cubora
