/*
 * Numbers item materials, with 0 for none; from 7 on the names are kinds of item rather than
 * substances.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(ItemMaterial, int32_t, None = 0, Wooden = 1, Stone = 2, Iron = 3, Dimond = 4, Golden = 5, Leather = 6,
           Bow = 7, Hammer = 8, Trowel = 9, Trident = 10, Crossbow = 11)

}  // namespace Vantor::Orbweave
