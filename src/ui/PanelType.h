/*
 * Numbers kinds of panels with explicit 32-bit values, so adding one between them doesn't shift
 * the others; None is zero.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {

NAMED_ENUM(PanelType, int32_t,
           None = 0, AlertPanel = 36, ChestPanel = 38, DropperPanel = 39, DispenserPanel = 40, HopperPanel = 41,
           FurnacePanel = 42, BrewingStandPanel = 43, EnchantmentTablePanel = 44, SignPanel = 54, FurniturePanel = 55,
           InventoryPanel = 67, AnvilPanel = 77, BeaconPanel = 82)

}  // namespace Vantor::Cubora
