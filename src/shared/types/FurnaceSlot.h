/*
 * Numbers the three slots of a furnace from 0: ingredient, fuel, product.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(FurnaceSlot, uint8_t, Ingredient = 0, Fuel = 1, Product = 2)

}  // namespace Vantor::Orbweave
