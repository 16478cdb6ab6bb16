/*
 * Gathering events of the seasons, numbered 1 to 6, with 0 for no event.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(SeasonEventType, int32_t, None = 0, ChristmasBellsItemGathering = 1, ChristmasGiftBoxGathering = 2,
           SpringGiftBoxGathering = 3, StarWarsGiftBoxGathering = 4, EasterEggsItemGathering = 5,
           ButterfliesItemGathering = 6)

}  // namespace Vantor::Orbweave
