/*
 * Numbers the states of a friendship; a zeroed value is Pending, not an absent relation.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(FriendStatus, int32_t, Pending = 0, Accepted = 1, Rejected = 2, Request = 3, Banned = 4)

}  // namespace Vantor::Orbweave
