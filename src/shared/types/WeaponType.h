/*
 * Weapon kinds 1 to 4, with 0 for no weapon.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(WeaponType, int32_t, None = 0, Sword = 1, Bow = 2, Trident = 3, Crossbow = 4)

}  // namespace Vantor::Orbweave
