/*
 * Numbers sixteen colours from 0 to 15, with -1 for no colour, hence the signed base type.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(ColorId, int16_t, None = -1, White = 0, Orange = 1, Magenta = 2, LightBlue = 3, Yellow = 4, Lime = 5,
           Pink = 6, Gray = 7, LightGray = 8, Cyan = 9, Purple = 10, Blue = 11, Brown = 12, Green = 13, Red = 14,
           Black = 15)

}  // namespace Vantor::Orbweave
