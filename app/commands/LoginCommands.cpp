#include "app/commands/CommandRunner.h"
#include "app/commands/PurchaseService.h"
#include "app/commands/Replies.h"
#include "app/services/AnalyticsService.h"
#include "app/services/SocialService.h"
#include "platform/data/Json.h"

namespace app {

using protocol::UserFriendshipData;
using protocol::UserProfileData;
using LoginReply = protocol::LoginResponse;

namespace {

// What both logins share --------------------------------------------------------------------------------------------

using AskForLogin = std::function<void(ReplyHandler<LoginReply>)>;
using OnLogin = std::function<void(const LoginReply&)>;

// What can neither be sent, claimed nor bought from the next one.
void leaveAccount(Command& command) {
    AppContextInject& app = command.app;
    command.runner().session = {.hasChangedAccount = true};
    app.offlineService.clearBuffer();
    app.offerModel.forgetOffers();
    app.dailyBonusModel.reset();
    app.dailyBonusModel.lastModelUpdate = {};  // or its own would be asked for a minute later
    app.player().isMoveToNextNode = false;
    app.player().levelFocusTo = -1;
}

// Hands over a game state that holds everything the player has won: what waits in the offline buffer can only be sent
// with the key of a first reply, and then the login is asked for again.
void logIn(Command& command, const AskForLogin& ask, const OnLogin& onLogin) {
    ask(command.onReply([=, &command](const LoginReply& reply) {
        command.runner().session.isLoginCompleted = false;
        if (reply.gamestate->user_model->id != command.userId()) leaveAccount(command);
        // The buffer may claim a reward that was collected before the server had named it.
        for (const auto& earned : itemsOf(reply.gamestate->user_tutorial_rewards))
            command.app.tutorialModel.nameReward(earned);

        command.runner().sendBufferToServer(command.then([=, &command](const BufferFlush::Outcome& flush) {
            if (flush.failure == AppErrorStatus::ServerOnMaintenance) return;
            if (flush.failure) return command.fail(*flush.failure);
            flush.hasSent ? logIn(command, ask, onLogin) : onLogin(reply);
        }));
    }));
}

void applyGameState(Command& command, const LoginReply& reply) {
    CommandRunner::Session& session = command.runner().session;
    session.loggedInUserId = command.userId();
    session.isBehind = false;
    command.app.playerController.setGameProgress(reply.timestamp, *reply.gamestate);
}

bool isLoggedIn(const Command& command) {
    return command.network.hasAuth() && command.runner().session.isLoginCompleted;
}

// Friends -----------------------------------------------------------------------------------------------------------

Friends toFriends(const AppContextInject& app, const std::vector<SocialUser>& users) {
    Friends friends;
    for (const SocialUser& user : users) {
        Friend& made = *friends.emplace_back(std::make_shared<Friend>());
        made.hasGame = true;
        made.socialId = user.id;
        made.isFakeName = user.name.empty();
        made.name = made.isFakeName ? app.localizationService.getFriendNamePlaceholder() : user.name;
        made.photo = made.avatar = app.spriteProvider.getDefaultAvatar(true);
        made.photoUrl = user.pictureUrl;
        made.isDefaultPicture = user.isDefaultPicture;
    }
    return friends;
}

void synchronizeFriendship(AppContextInject& app, std::int64_t timeFromServer,
                           const protocol::List<UserFriendshipData>& friendships) {
    protocol::ConstantsData& constants = app.constantsData;
    constants.socialGiftTimeStamp = TimeLifeController::getLongTime(constants.socialGiftCooldown);
    constants.socialInviteTimeStamp = TimeLifeController::getLongTime(constants.socialInviteCooldown);
    for (const UserFriendshipData& friendship : itemsOf(friendships)) {
        const std::shared_ptr<Friend> known = app.friendModel.getFriendBySocialId(friendship.friend_facebook_id);
        if (!known) continue;
        known->friendshipId = friendship.id;
        applyFriendship(app, timeFromServer, *known, friendship);
    }
}

// The new friendships, the gifts with which these friends greet, and then how far all of them have come.
void meetFriends(Command& command) {
    const auto finish = command.then([&command] {
        command.runner().session.isLoginCompleted = true;
        command.complete();
    });
    const auto loadProgress = command.then(
        [&command, finish](const auto&...) { command.invoker.socialRatingProgress(finish, command.failure()); });
    const auto loadGifts =
        command.then([&command, loadProgress] { command.invoker.getSocialGiftList(loadProgress, loadProgress); });
    const std::vector<std::string> newFriends = command.app.friendModel.getFriendsSocialIdsWithoutFriendship();
    if (newFriends.empty()) return loadProgress();
    command.invoker.registrationFriends(newFriends, loadGifts, command.failure());
}

// How connecting ends -----------------------------------------------------------------------------------------------

void guestConnected(Command& command) {
    command.purchases.tryInitializeProducts();
    command.analytics.sendGuestConnect();
    command.complete([&] { command.app.connectAsGuestCompletedSignal.dispatch(); });
}

void guestFailed(Command& command, AppErrorStatus status) {
    command.fail(status, [&] { command.app.connectAsGuestFailedSignal.dispatch(status); });
}

void socialConnected(Command& command) {
    command.social.downloadPlayerPhoto();
    command.social.downloadFriendsPhotos();
    command.purchases.tryInitializeProducts();
    command.analytics.sendFacebookConnectSuccess();
    command.complete([&] { command.app.connectAsSocialCompletedSignal.dispatch(); });
}

void socialFailed(Command& command, AppErrorStatus status) {
    command.analytics.sendFacebookConnectFail();
    command.fail(status, [&] { command.app.connectAsSocialFailedSignal.dispatch(status); });
}

}  // namespace

void CommandInvoker::registerPlayer(int age, int gdprStatus, Action onComplete, OnFail onFail) {
    const auto online = [=](Command& command) {
        const auto apply = [&](const protocol::RegisterResponse& reply) {
            Player& player = command.app.player();
            player.userId = reply.user_id;
            player.countryCode = reply.country_code;
            player.gdprStatus = gdprStatus;  // or who quits before his first login would be asked again
            player.socialId = player.name = player.photoUrl = "";
            player.avatar = nullptr;
            command.app.storageService.savePlayer();
            command.analytics.sendRegister();
        };
        const AppContextInject& app = command.app;
        command.network.registerPlayer(app.player().localId, age, gdprStatus, app.constantsData.inAppPlatformAndroid,
                                       app.appModel.getClientFullVersion(), command.completeAfter(apply));
    };
    _runner->execute({"RegisterCommand", online}, onComplete, onFail);
}

void CommandInvoker::connectAsGuest(Action onStart, Action onComplete, OnFail onFail) {
    const auto online = [](Command& command) {
        if (isLoggedIn(command)) return guestConnected(command);
        command.invoker.loginAsGuest(command.then([&] { guestConnected(command); }),
                                     command.then([&](AppErrorStatus status) { guestFailed(command, status); }));
    };
    const auto offline = [](Command& command) { guestFailed(command, AppErrorStatus::GeneralNoInternetConnection); };
    _runner->execute({"ConnectAsGuestCommand", online, offline}, onComplete, onFail, onStart);
}

void CommandInvoker::loginAsGuest(Action onComplete, OnFail onFail) {
    const auto online = [](Command& command) {
        const auto ask = [&](ReplyHandler<LoginReply> handler) {
            command.network.login(command.userId(), command.app.constantsData.inAppPlatformAndroid,
                                  command.app.appModel.getClientFullVersion(), std::move(handler));
        };
        logIn(command, ask, [&](const LoginReply& reply) {
            command.runner().session.isLoginCompleted = true;
            applyGameState(command, reply);
            command.complete();
        });
    };
    _runner->execute({"LoginAsGuestCommand", online}, onComplete, onFail);
}

void CommandInvoker::connectAsFacebook(Action onStart, Action onComplete, OnFail onFail) {
    const auto online = [](Command& command) {
        const OnFail failed = command.then([&](AppErrorStatus status) { socialFailed(command, status); });
        const Action loadBonuses = command.then([&command, failed] {
            command.invoker.getDailyBonuses(command.then([&] { socialConnected(command); }), failed);
        });
        if (isLoggedIn(command) && command.app.player().hasSocialId() && command.social.isLogged())
            return loadBonuses();

        const auto onLoggedIn = [&command, loadBonuses, failed](const app::LoginResponse& network) {
            const SocialUser& user = network.socialUser;
            command.invoker.loginAsFacebook(user.id, user.name, user.isDefaultPicture,
                                            toFriends(command.app, network.friends), loadBonuses, failed);
        };
        command.social.login(command.then(onLoggedIn), [failed] { failed(AppErrorStatus::SocialNotAuthenticated); });
    };
    const auto offline = [](Command& command) { socialFailed(command, AppErrorStatus::GeneralNoInternetConnection); };
    _runner->execute({"ConnectAsFacebookCommand", online, offline}, onComplete, onFail, onStart);
}

void CommandInvoker::loginAsFacebook(std::string socialId, std::string socialName, bool isDefaultPicture,
                                     Friends friends, Action onComplete, OnFail onFail) {
    const auto online = [=](Command& command) {
        if (!command.social.isLogged()) return command.fail(AppErrorStatus::SocialNotAuthenticated);
        const auto ask = [&](ReplyHandler<LoginReply> handler) {
            command.network.loginFacebook(command.userId(), socialId, socialName,
                                          command.app.constantsData.inAppPlatformAndroid,
                                          command.app.appModel.getClientFullVersion(), std::move(handler));
        };
        logIn(command, ask, [&](const LoginReply& reply) {
            const UserProfileData& profile = *reply.gamestate->user_model;
            Player& player = command.app.player();
            player.userId = profile.id;  // of the account that has this social id, which may be another
            player.socialId = profile.facebook_id;
            player.name = profile.name;
            player.isDefaultPicture = isDefaultPicture;
            command.app.friendModel.addFriends(friends);  // who have sent the game state's gifts
            synchronizeFriendship(command.app, reply.timestamp, reply.gamestate->user_friends);
            // First of all: in another account he can't play without it, and what follows may fail.
            applyGameState(command, reply);
            command.then([&command] { meetFriends(command); })();  // unless a listener has ended the application
        });
    };
    _runner->execute({"LoginAsFacebookCommand", online}, onComplete, onFail);
}

void CommandInvoker::registrationFriends(std::vector<std::string> socialIds, Action onComplete, OnFail onFail) {
    const auto online = [socialIds](Command& command) {
        if (socialIds.empty()) return command.complete();
        const auto apply = [&](const protocol::FriendsRegisterResponse& reply) {
            synchronizeFriendship(command.app, reply.timestamp, reply.user_friends);
        };
        command.network.registerSocialFriends(command.userId(), socialIds, command.completeAfter(apply));
    };
    _runner->execute({"RegisterSocialFriendsCommand", online}, onComplete, onFail);
}

void CommandInvoker::logoutAsFacebook(Action onComplete, OnFail onFail) {
    const auto online = [](Command& command) {
        const auto apply = [&](const protocol::LogoutResponse& reply) {
            logCommand("LogoutAsFacebookCommand - " + platform::toJson(*reply.user_model, platform::Shown::Openly));
            unlinkPlayer(command.app, *reply.user_model);
        };
        command.network.logoutFacebook(command.userId(), command.completeAfter(apply));
    };
    _runner->execute({"LogoutAsFacebookCommand", online}, onComplete, onFail);
}

void CommandInvoker::disconnectAsFacebook(Action onStart, Action onComplete, OnFail onFail) {
    const auto online = [](Command& command) {
        if (!command.app.player().hasSocialId()) return command.fail(AppErrorStatus::SocialNotAuthenticated);
        const auto onLoggedOut = [&] {
            command.app.friendModel.resetFriends();
            command.social.logout();
            command.app.storageService.savePlayer();
            command.app.disconnectAsSocialCompletedSignal.dispatch();
            command.complete();
        };
        const auto onFailed = [&](AppErrorStatus status) {
            command.app.disconnectAsSocialFailedSignal.dispatch(status);
            command.fail(status);
        };
        command.invoker.logoutAsFacebook(command.then(onLoggedOut), command.then(onFailed));
    };
    _runner->execute({"DisconnectAsFacebookCommand", online}, onComplete, onFail, onStart);
}

void CommandInvoker::socialDisconnect(Action onStart, Action onComplete, OnFail onFail) {
    disconnectAsFacebook(std::move(onStart), std::move(onComplete), std::move(onFail));
}

}  // namespace app
