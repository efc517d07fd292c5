/*
 * Translates the game's social requests into calls of the Facebook client and puts the photos that
 * come back into the player and friend models. The client exists between `initialize` and
 * `release`; outside that span `client()` throws, as it reads an empty optional. A login starts
 * the network first and asks for the account only when that has succeeded.
 */
#include "app/services/SocialService.h"

#include <utility>

#include "app/models/AppModelScope.h"
#include "app/services/ServiceLog.h"
#include "platform/render/Graphics.h"

namespace app {

void SocialService::login(FacebookSocialClient::OnLogin onSuccess, FacebookSocialClient::OnFail onFail) {
    auto onStartFailed = [onFail] {
        socialLog("SocialService. Login. Fail. Error - FailResponse");
        if (onFail) onFail();
    };
    // The login waits for the start to end, and its callbacks are copied because this call has
    // returned by then. Nobody is told when the game is hidden or shown.
    client().initialize([=, this] { client().logIn(onSuccess, onFail); }, {}, onStartFailed);
}

void SocialService::logout() {
    // Without a client `isLogged` is false, so this call does nothing after `release`.
    if (isLogged()) client().logOut();
}

void SocialService::downloadPlayerPhoto() {
    if (_app.player().isDefaultPicture) return;
    downloadPhoto(_app.player().socialId,
                  [this](const platform::Picture* photo) { _app.playerModel.updatePhoto(photo); });
}

void SocialService::downloadFriendsPhotos() {
    for (const auto& user : _app.friendModel.getAllFriends()) {
        // Friends with the default picture or without a social id have no photo to fetch.
        if (user->isDefaultPicture || !user->hasSocialId()) continue;
        // Keeps the id rather than the friend, so the model looks the friend up when the photo
        // arrives.
        downloadPhoto(user->socialId, [this, id = user->socialId](const platform::Picture* photo) {
            _app.friendModel.updateFriendPhoto(id, photo);
        });
    }
}

void SocialService::downloadPhoto(const std::string& profileId, OnPhoto onComplete,
                                  FacebookSocialClient::OnText onFail) {
    auto onLoaded = [this, profileId, onComplete = std::move(onComplete)](const platform::Pixels& pixels) {
        // The photo of profile "42" is stored as "photos/42". Without a callback the pixels are
        // dropped and nothing is stored.
        if (onComplete) onComplete(_app.world.get<platform::Graphics>().pictures().add("photos/" + profileId, pixels));
    };
    client().loadPicture(profileId, onLoaded, std::move(onFail), PictureSizes::large);
}

void SocialService::sendGift(const std::string& title, const std::string& message, const std::string& socialId,
                             const std::function<void(std::shared_ptr<Friend>)>& onSuccess) {
    client().sendGiftToFriend(title, message, socialId);
    // The friend comes from the local model, not from the network's answer.
    if (onSuccess) onSuccess(_app.friendModel.getFriendBySocialId(socialId));
}

void SocialService::testInviteFriends(FacebookSocialClient::OnText callback) {
    socialLog("TestInviteFriends");
    client().inviteFriends(std::move(callback));
}

void SocialService::testAppRequestNotInGameFriends(FacebookSocialClient::OnText callback) {
    socialLog("TestAppRequestNotInGameFriends");
    // Makes the same request as `testInviteFriends`; only the log line differs.
    client().inviteFriends(std::move(callback));
}

void SocialService::testAppRequestInGameFriends() {
    socialLog("TestAppRequestInGameFriends");
    client().testAppRequestInGameFriends();
}

void SocialService::testShareLink() {
    socialLog("TestShareLink");
    client().testShareLink();
}

void SocialService::testFeedShare() {
    socialLog("TestFeedShare");
    client().testFeedShare();
}

void SocialService::testLogin() {
    socialLog("TestLogin");
    // Unlike `login`, this does not start the network first.
    client().logIn([](const LoginResponse&) { socialLog("Login 1- LoginResponse"); },
                   [] { socialLog("Login 2- FailResponse"); });
}

void SocialService::testLogOut() {
    socialLog("TestLogOut");
    client().logOut();
}

}  // namespace app
