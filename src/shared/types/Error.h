/*
 * Numbers the outcomes of an operation without gaps from 0 to 18; 0 is no error, so a nonzero
 * value tells both that something failed and why.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(Error, int32_t, None = 0, ServerUnavailable = 1, InternalServerError = 2, UnauthorizedException = 3,
           InvalidParameter = 4, AccessDenied = 5, NoDataFound = 6, AlreadyExist = 7, InvalidName = 8,
           NotEnoughCoins = 9, ServerFull = 10, BlackList = 11, OnlineFromAnotherDevice = 12, AlreadyTaken = 13,
           OldVersion = 14, ServerIsBusy = 15, AlreadySent = 16, ProcessingError = 17, UserBanned = 18)

}  // namespace Vantor::Orbweave
