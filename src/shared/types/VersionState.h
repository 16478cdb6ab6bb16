/*
 * States of the version check, numbered from None to NewVersionRequired.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(VersionState, int32_t, None = 0, NewVersionAvailable = 1, NewVersionDesired = 2, NewVersionRequired = 3)

}  // namespace Vantor::Orbweave
