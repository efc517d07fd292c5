#pragma once

#include <cstdint>

#include "platform/data/Record.h"

namespace app {

// Why a command failed. The player is shown these numbers; from 105 on they are not the server's.
enum class AppErrorStatus : std::int32_t {
    UnknowApplicationError = -3,
    UnknownServerError = -2,
    UnknownSocialError = -1,
    GeneralNoInternetConnection = 0,
    ServerResponseException = 100,
    ServerClientVersionIsNotCorrect = 101,
    ServerStaticVersionIsNotCorrect = 102,
    ServerIncorrectServerSecurityKey = 103,
    ServerLocaleVersionIsNotCorrect = 104,
    ServerCantFindAccountForMerging = 105,
    ServerCantFindUserWithSuchId = 106,
    ServerCantFindSocialGift = 107,
    ServerCantSendMoreInvites = 108,
    ServerApiVersionIsNotCorrect = 109,
    ServerCantFindLevelWithId = 110,
    ServerHaveNotEnoughGoldForContentLocker = 111,
    ServerCantFindUserContentLocker = 112,
    ServerCantFindContentLocker = 113,
    ServerLevelContentLocked = 114,
    ServerOnMaintenance = 115,
    ServerVadsRewardLogicError = 116,
    ServerRewardNotFound = 117,
    ServerNotEnoughCoins = 200,
    SocialNotAuthenticated = 500,
};
const platform::Type& typeOf(const AppErrorStatus*);

namespace AppError {

// What a ResponseStatus means; UnknownServerError for a code that has no meaning of its own.
AppErrorStatus getServerErrorStatus(std::int32_t serverErrorCode);

}  // namespace AppError

}  // namespace app
