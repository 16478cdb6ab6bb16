/*
 * Numbers the causes of a player's exhaustion; there is no value for none, so a zeroed one means
 * swimming.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(ExhaustionType, int32_t, Swimming = 0, BreakingABlock = 1, Sprinting = 2, Jumping = 3, AttackingAnEnemy = 4,
           TakingDamageThatIsNormallyProtectedByArmor = 5, HungerStatusEffect = 6, JumpingWhileSprinting = 7,
           RegeneratingHealth = 8, FoodPoisoning = 9, FoodPoisoningFromPufferfish = 10)

}  // namespace Vantor::Orbweave
