/*
 * The reasons for a notification, numbered 0 to 12; there is no None, and a zeroed field reads as
 * AccessRequest.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(NotificationAction, int32_t, AccessRequest = 0, AccessGranted = 1, AccessRejected = 2, AccessRevoked = 3,
           WorldDeleted = 4, Removed = 5, PlayerJoined = 6, FriendRequest = 7, FriendRequestApproved = 8,
           FriendRequestRejected = 9, FriendInWorld = 10, RequestWritePermission = 11, FriendRemoved = 12)

}  // namespace Vantor::Orbweave
