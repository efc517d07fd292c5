#include "app/protocol/AppErrorStatus.h"

#include "app/protocol/ResponseStatus.h"

namespace app {

AppErrorStatus AppError::getServerErrorStatus(std::int32_t serverErrorCode) {
    namespace Code = protocol::ResponseStatus;
    using enum AppErrorStatus;
    switch (serverErrorCode) {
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
        case Code::ServerOnMaintenance: return ServerOnMaintenance;
        case Code::VadsRewardLogicError: return ServerVadsRewardLogicError;
        case Code::RewardNotFound: return ServerRewardNotFound;
        case Code::NotEnoughGold: return ServerNotEnoughCoins;
        default: return UnknownServerError;
    }
}

}  // namespace app
