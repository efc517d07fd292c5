#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "app/services/FacebookSocialClient.h"

namespace platform {
class Picture;
}

namespace app {

struct AppModelScope;
struct Friend;

// The social network as the game sees it: the login, the photos of the player and his friends, gifts and invitations.
// Any callback may be absent, and none is called after `release`.
class SocialService {
public:
    using OnPhoto = std::function<void(const platform::Picture*)>;

    SocialService(AppModelScope& app, SocialSdk& sdk) : _app(app), _sdk(sdk) {}

    void initialize() { _facebookClient.emplace(_sdk); }
    void release() { _facebookClient.reset(); }

    // False until the first `login` has started the network, whatever that remembers.
    bool isLogged() const { return _facebookClient && _facebookClient->isLoggedIn(); }
    // Asks the player unless he is logged in, then fetches his profile and his friends. Calling it off is a failure.
    void login(FacebookSocialClient::OnLogin onSuccess, FacebookSocialClient::OnFail onFail);
    void logout();

    // These two put what comes into the models.
    void downloadPlayerPhoto();
    void downloadFriendsPhotos();
    void downloadPhoto(const std::string& profileId, OnPhoto onComplete, FacebookSocialClient::OnText onFail = {});
    void cancelAllPhotosLoading() { client().cancelAllPicturesLoading(); }

    // Succeeds at once, before the network has answered. The friend is absent where the model doesn't know him.
    void sendGift(const std::string& title, const std::string& message, const std::string& socialId,
                  const std::function<void(std::shared_ptr<Friend>)>& onSuccess);

    // Invites friends who don't play. The callback gets the network's raw result, also when the player calls it off.
    void testInviteFriends(FacebookSocialClient::OnText callback = {});

    // The makers' tests.
    void testAppRequestNotInGameFriends(FacebookSocialClient::OnText callback = {});
    void testAppRequestInGameFriends();
    void testShareLink();
    void testFeedShare();
    void testLogin();
    void testLogOut();

private:
    FacebookSocialClient& client() { return _facebookClient.value(); }

    AppModelScope& _app;
    SocialSdk& _sdk;
    std::optional<FacebookSocialClient> _facebookClient;
};

}  // namespace app
