/*
 * Names the encryption choices; All is the plain value 1, not a mask of the others.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(EncryptionMode, int32_t, None = 0, All = 1, Base64 = 2)

}  // namespace Vantor::Orbweave
