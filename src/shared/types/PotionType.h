/*
 * Potion kinds with fixed numbers. Zero is WaterBottle, while None is 100, so a zeroed field does
 * not mean no potion; the last two values jump to 1024 and 1025.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(PotionType, int32_t, None = 100, WaterBottle = 0, Akward = 1, Thick = 2, Mundane = 3, Uncraftable = 4,
           Regeneration = 5, Swiftness = 6, FireResistance = 7, Poison = 8, Healing = 9, NightVision = 10,
           Weakness = 11, Strength = 12, Slowness = 13, Leaping = 14, Harming = 15, WaterBreathing = 16,
           Invisibility = 17, Luck = 18, Decay = 19, Experience = 20, Haste = 21, Hunger = 1024, Absorption = 1025)

}  // namespace Vantor::Orbweave
