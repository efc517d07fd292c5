/*
 * Turns the numeric code of a failed server request into the app's own error enum, and describes
 * that enum for reflection. The codes are those a ReplyHandler's onFail receives: either the id
 * from the server's error reply or one the client sets itself. The mapping keeps no state, and a
 * number it doesn't know still gives a valid status.
 */
#include "app/protocol/AppErrorStatus.h"

#include "app/protocol/ResponseStatus.h"

namespace app {

// Boost.Describe knows just the enumerators listed here, so a new one must be added by hand;
// leaving it out still compiles.
BOOST_DESCRIBE_ENUM(AppErrorStatus, UnknowApplicationError, UnknownServerError, UnknownSocialError,
                    GeneralNoInternetConnection, ServerResponseException, ServerClientVersionIsNotCorrect,
                    ServerStaticVersionIsNotCorrect, ServerIncorrectServerSecurityKey, ServerLocaleVersionIsNotCorrect,
                    ServerCantFindAccountForMerging, ServerCantFindUserWithSuchId, ServerCantFindSocialGift,
                    ServerCantSendMoreInvites, ServerApiVersionIsNotCorrect, ServerCantFindLevelWithId,
                    ServerHaveNotEnoughGoldForContentLocker, ServerCantFindUserContentLocker,
                    ServerCantFindContentLocker, ServerLevelContentLocked, ServerOnMaintenance,
                    ServerVadsRewardLogicError, ServerRewardNotFound, ServerNotEnoughCoins, SocialNotAuthenticated)
const platform::Type& typeOf(const AppErrorStatus*) { return platform::enumeration<AppErrorStatus>("AppErrorStatus"); }

// Several statuses have no server code and never come from here, such as SocialNotAuthenticated
// and ServerResponseException.
AppErrorStatus AppError::getServerErrorStatus(std::int32_t serverErrorCode) {
    namespace Code = protocol::ResponseStatus;
    using enum AppErrorStatus;
    switch (serverErrorCode) {
        // Transport also reports this code when an error reply can't be parsed, so it doesn't
        // prove that the device is offline.
        case Code::BadConnection: return GeneralNoInternetConnection;
        case Code::ClientVersionIsNotCorrect: return ServerClientVersionIsNotCorrect;
        case Code::StaticVersinIsNotCorrect: return ServerStaticVersionIsNotCorrect;
        case Code::IncorrectServerSecurityKey: return ServerIncorrectServerSecurityKey;
        case Code::LocaleVersionIsNotCorrect: return ServerLocaleVersionIsNotCorrect;
        case Code::CanotFindAccountForMerging: return ServerCantFindAccountForMerging;
        case Code::CantFindUserWithSuchId: return ServerCantFindUserWithSuchId;
        case Code::CantFindSocialGift: return ServerCantFindSocialGift;
        case Code::CantSendMoreInvites: return ServerCantSendMoreInvites;
        case Code::ApiVersionIsNotCorrect: return ServerApiVersionIsNotCorrect;
        case Code::CantFindLevelWithId: return ServerCantFindLevelWithId;
        case Code::HaveNotEnoughGoldForContentLocker: return ServerHaveNotEnoughGoldForContentLocker;
        case Code::CantFindUserContentLocker: return ServerCantFindUserContentLocker;
        case Code::CantFindContentLocker: return ServerCantFindContentLocker;
        case Code::LevelContentLocked: return ServerLevelContentLocked;
        // Transport sends this id to onMaintenance instead of onFail, so it doesn't arrive here by
        // way of its fail path.
        case Code::ServerOnMaintenance: return ServerOnMaintenance;
        case Code::VadsRewardLogicError: return ServerVadsRewardLogicError;
        case Code::RewardNotFound: return ServerRewardNotFound;
        case Code::NotEnoughGold: return ServerNotEnoughCoins;
        // A code the server adds later ends here until it gets a case of its own.
        default: return UnknownServerError;
    }
}

}  // namespace app
