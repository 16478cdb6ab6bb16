/*
 * Up to four teams in one byte, with 0 for no team.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(Team, uint8_t, None = 0, Team_1 = 1, Team_2 = 2, Team_3 = 3, Team_4 = 4)

}  // namespace Vantor::Orbweave
