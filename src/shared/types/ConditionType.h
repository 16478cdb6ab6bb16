/*
 * Numbers the kinds of player action that a condition can ask for, with 0 for none.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(ConditionType, int32_t, None = 0, Collect = 1, Craft = 2, KillEntity = 3, Eat = 4, UseItemOnBlock = 5,
           UseItemOnEntity = 6, GoToPosition = 7, BuyInVillage = 8, BuyInShop = 9)

}  // namespace Vantor::Orbweave
