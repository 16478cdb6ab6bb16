/*
 * Names the kinds of extra item data; zero is a real kind, the one CrossbowItemMetaData reports.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(ItemMetaDataType, uint8_t, CrossbowProjectile = 0, Book = 1)

}  // namespace Vantor::Orbweave
