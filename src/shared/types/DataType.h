/*
 * Names two kinds of data, blueprints and worlds, with 0 for neither.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(DataType, int32_t, None = 0, Blueprints = 1, Worlds = 2)

}  // namespace Vantor::Orbweave
