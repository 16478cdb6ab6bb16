/*
 * Access rights as single bits that combine: Write with Read is 12.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(AccessMode, int32_t, None = 0, Owner = 1, Admin = 2, Write = 4, Read = 8, Request = 16)
ENUM_FLAGS(AccessMode)

}  // namespace Vantor::Orbweave
