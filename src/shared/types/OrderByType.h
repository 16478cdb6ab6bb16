/*
 * Sort keys and directions as single bits that can be combined: Descending | Likes is 2 + 8 = 10.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(OrderByType, int32_t, None = 0, Ascending = 1, Descending = 2, Downloads = 4, Likes = 8, Size = 16,
           Name = 32, BlocksCount = 64)
ENUM_FLAGS(OrderByType)

}  // namespace Vantor::Orbweave
