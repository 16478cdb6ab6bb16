/*
 * Holds the server's refusals in a form the game can test. RecordJson fills an ErrorViewModel from
 * the answer, Has looks for one code in it, and ToString joins the errors for the log. Codes
 * travel as numbers, and one without a name here is stored all the same.
 */
#pragma once
#include <string>
#include <vector>

#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {

// The JSON carries these numbers, so a code has to keep its value; 23, 24, 41 and 42 are left out.
NAMED_ENUM(ErrorCode, int32_t, InternalServerError = -2147483648, UndefinedException = -1, None = 0, NotFound = 1,
           NotEnoughCoins = 2, AlreadyBought = 3, SearchStringIsEmpty = 4, TransactionTypeIsNotSupported = 5,
           TransactionHasBeenAlreadyCompleted = 6, UserNotFound = 7, EmptyIp = 8, ConfigNotFound = 9, EmptyWorldId = 10,
           EmptyWorldName = 11, EmptyIconDigest = 12, UserWasBanned = 13, InvalidWorldId = 14,
           WorldNameBlacklisted = 15, InvalidWorldSize = 16, WorldIsTooBig = 17, CannotCreateUserIdentity = 18,
           InvalidUsernameOrPassword = 19, WrongCategory = 20, WorldNotFound = 21, ProviderNotSupported = 22,
           DailyRewardWasAlreadyTaken = 25, NotAvailableForSlaveMode = 26, UnsupportedWorldType = 27, SshError = 28,
           EmptyVersion = 29, InvalidVersion = 30, EmptyTransactionId = 31, InvalidTransactionType = 32,
           EmptyLogin = 33, EmptyPassword = 34, EmptyClientId = 35, EmptyProtocolVersion = 36, EmptyClone = 37,
           EmptyProvider = 38, EmptyProviderKey = 39, EmptyMultiplayerType = 40, EmptyQuestIds = 43, EmptyCategory = 44,
           NoBlueprintsForUnlock = 45)

struct ApiError {
    // The namespace is spelled out because the member hides the enum's name inside the struct.
    Cubora::ErrorCode ErrorCode = Cubora::ErrorCode::None;
    std::string ExtraMessage;

    std::string ToString() const;
};

// Why the server refused a request with status 400. Empty for other failures, and when it didn't say.
struct ErrorViewModel {
    std::vector<ApiError> Errors;

    bool Has(ErrorCode code) const;
    // All of them, for the log.
    std::string ToString() const;
};

}  // namespace Vantor::Cubora
