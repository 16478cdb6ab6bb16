/*
 * Tool kinds with fixed numbers from 1 to 12; 0 is for anything that is no tool.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(ToolType, int32_t, None = 0, Axe = 1, Hoe = 2, Shears = 3, Pickaxe = 4, Shovel = 5, Bucket = 6,
           FlintAndSteel = 7, FishingRod = 8, Lead = 9, Hammer = 10, Trowel = 11, CarrotOnStick = 12)

}  // namespace Vantor::Orbweave
