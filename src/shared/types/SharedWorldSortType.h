/*
 * World list orderings; None is -1 because 0 is already EditorsChoice, and the last three start at
 * 200.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(SharedWorldSortType, int32_t, None = -1, EditorsChoice = 0, TopDownloads = 1, TopLikes = 2, New = 3,
           MyUploads = 4, TopLikesLast30Days = 5, SnowballFight = 6, EggWars = 7, BedWars = 8, MyDownloads = 200,
           Upload = 201, Search = 202)

}  // namespace Vantor::Orbweave
