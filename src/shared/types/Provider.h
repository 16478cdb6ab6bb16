/*
 * Providers as single bits in one byte, so a set fits one value: Google | Apple is 3.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(Provider, uint8_t, None = 0, Google = 1, Apple = 2, PC = 4, Amazon = 8, Oculus = 16, AUSP = 32, Steam = 64)
ENUM_FLAGS(Provider)

}  // namespace Vantor::Orbweave
