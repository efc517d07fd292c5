#pragma once

#include <cstdint>

// The codes with which a request fails. They are plain numbers, since a server may send others.
namespace app::protocol::ResponseStatus {

enum : std::int32_t {
    BadRequest = 0,     // an unknown operation, or a field that is missing or senseless
    BadConnection = 1,  // the client's own: no answer came, or none that can be read
    UserAlreadyAuthorized = 2,
    UserAuthorization = 3,
    ClientVersionIsNotCorrect = 101,
    StaticVersinIsNotCorrect = 102,
    IncorrectServerSecurityKey = 103,
    LocaleVersionIsNotCorrect = 104,
    ServerOnMaintenance = 105,
    CanotFindAccountForMerging = 106,
    ApiVersionIsNotCorrect = 107,
    NotEnoughGold = 200,
    CantFindUserWithSuchId = 201,
    CantFindLevelWithId = 205,
    HaveNotEnoughGoldForContentLocker = 211,
    CantFindSocialGift = 213,
    CantSendMoreInvites = 220,
    CantFindUserContentLocker = 221,
    CantFindContentLocker = 222,
    LevelContentLocked = 223,
    VadsRewardLogicError = 224,
    RewardNotFound = 225,
};

}  // namespace app::protocol::ResponseStatus
