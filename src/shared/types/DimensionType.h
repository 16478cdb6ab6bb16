/*
 * Numbers two dimensions in 16 signed bits, the width of Dimension in Chunk2i.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(DimensionType, int16_t, Upper = 0, Nether = 1)

}  // namespace Vantor::Orbweave
