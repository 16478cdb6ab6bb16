/*
 * Kinds of armour; the numbers aren't slots: Boots, 4, takes slot 0.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(ArmorType, uint8_t, None = 0, Helmet = 1, Chestplate = 2, Leggings = 3, Boots = 4, InHand = 5, Shield = 6)

}  // namespace Vantor::Orbweave
