#include "app/services/FacebookSocialClient.h"

#include <utility>

#include "app/services/ServiceLog.h"
#include "platform/data/Record.h"
#include "platform/net/Http.h"
#include "platform/scene/Lifetime.h"

namespace app {

BOOST_DESCRIBE_ENUM(PictureSizes, small, normal, album, large, square)
static const platform::Type& typeOf(const PictureSizes*) { return platform::enumeration<PictureSizes>("PictureSizes"); }

namespace {

template <class Function, class... Args>
void tell(const Function& callback, const Args&... args) {
    if (callback) callback(args...);
}

}  // namespace

void FacebookSocialClient::initialize(std::function<void()> onComplete, std::function<void(bool)> onHide,
                                      OnFail onFail) {
    auto onStarted = [this, onComplete = std::move(onComplete), onFail = std::move(onFail)] {
        if (!isInitialized()) return tell(onFail);
        _sdk.activateApp();
        tell(onComplete);
    };
    if (isInitialized()) return onStarted();
    _sdk.init(platform::tiedTo(*this, onStarted),
              platform::tiedTo(*this, [onHide = std::move(onHide)](bool isShown) { tell(onHide, isShown); }));
}

void FacebookSocialClient::logIn(OnLogin onComplete, OnFail onFail) {
    if (isLoggedIn()) return getProfileAndFriends(std::move(onComplete), std::move(onFail));
    // A login that was called off has no error text: it is the query after it that fails.
    _sdk.logInWithReadPermissions({"public_profile", "user_friends"},
                                  platform::tiedTo(*this, [=, this](const SocialResult& result) {
                                      result.error.empty() ? getProfileAndFriends(onComplete, onFail) : tell(onFail);
                                  }));
}

void FacebookSocialClient::getProfileAndFriends(OnLogin onComplete, OnFail onFail) {
    auto onProfile = [=, this](const SocialUser& user) {
        getFriends([=](const std::vector<SocialUser>& friends) { tell(onComplete, LoginResponse{user, friends}); },
                   onFail);
    };
    getProfile(onProfile, onFail);
}

void FacebookSocialClient::getProfile(std::function<void(const SocialUser&)> onComplete, OnFail onFail) {
    query(
        getProfileQuery, [=](const FacebookResult& result) { tell(onComplete, result.getUser()); }, std::move(onFail));
}

void FacebookSocialClient::getFriends(std::function<void(const std::vector<SocialUser>&)> onComplete, OnFail onFail) {
    query(
        getFriendsQuery, [=](const FacebookResult& result) { tell(onComplete, result.getUserFriends()); },
        std::move(onFail));
}

void FacebookSocialClient::query(const std::string& query, std::function<void(const FacebookResult&)> onComplete,
                                 OnFail onFail) {
    _sdk.get(query, platform::tiedTo(*this, [=](const SocialResult& result) {
                 result.error.empty() ? onComplete(FacebookResult(result.rawResult)) : tell(onFail);
             }));
}

void FacebookSocialClient::loadPicture(const std::string& profileId, OnPicture onPictureLoaded,
                                       OnText onPictureLoadFail, PictureSizes imageSize) {
    if (!isInitialized()) return;
    auto& loader = *_pendingPictures.emplace_back(std::make_unique<FacebookPictureLoader>());
    loader.query =
        "/" + platform::percentEncoded(profileId) + "/picture?type=" + std::string(platform::nameOf(imageSize));
    loader.onSuccess = std::move(onPictureLoaded);
    loader.onFail = std::move(onPictureLoadFail);
    startWaitingPictures();
}

void FacebookSocialClient::cancelAllPicturesLoading() {
    _loadingPictures.clear();
    _pendingPictures.clear();
}

void FacebookSocialClient::startWaitingPictures() {
    while (_loadingPictures.size() < maxPictureLoaders && !_pendingPictures.empty()) {
        FacebookPictureLoader& loader = *_loadingPictures.emplace_back(std::move(_pendingPictures.front()));
        _pendingPictures.pop_front();
        _sdk.get(loader.query, platform::tiedTo(loader, [this, &loader](const SocialResult& result) {
                     onLoadingFinished(loader, result);
                 }));
    }
}

// The caller is told last: he may cancel everything, throw, or end the client.
void FacebookSocialClient::onLoadingFinished(FacebookPictureLoader& loader, const SocialResult& result) {
    OnPicture onSuccess = std::move(loader.onSuccess);
    OnText onFail = std::move(loader.onFail);
    std::erase_if(_loadingPictures, [&](const auto& other) { return other.get() == &loader; });
    startWaitingPictures();

    if (!result.error.empty()) return tell(onFail, result.error);
    result.texture ? tell(onSuccess, *result.texture) : tell(onFail, std::string("The answer is no picture"));
}

void FacebookSocialClient::sendGiftToFriend(const std::string& title, const std::string& message,
                                            const std::string& friendId) {
    socialLog("SendGiftToFriend. friendId - {0}", friendId);
    _sdk.appRequest({.title = title, .message = message, .recipients = {friendId}},
                    [](const SocialResult& result) { socialLog("SendGiftRequestCallback - {0}", result.rawResult); });
}

void FacebookSocialClient::inviteFriends(OnText callback) {
    _sdk.appRequest(
        {.title = "Invite your friends!", .message = "Come play this great game!", .filter = "app_non_users"},
        platform::tiedTo(*this, [callback = std::move(callback)](const SocialResult& result) {
            tell(callback, result.rawResult);
            socialLog("{0}", result.rawResult);
        }));
}

void FacebookSocialClient::testAppRequestInGameFriends() {
    _sdk.appRequest(
        {.title = "Communicate with your friends!", .message = "Here is a free gift!", .filter = "app_users"},
        [](const SocialResult& result) { socialLog("{0}", result.rawResult); });
}

void FacebookSocialClient::testShareLink() {
    ShareSettings settings = _sdk.shareSettings();
    share({Share::Kind::Link, settings.link, "Check it out!", "Good programming tutorials lol!", settings.picture});
}

void FacebookSocialClient::testFeedShare() {
    ShareSettings settings = _sdk.shareSettings();
    share({Share::Kind::Feed, settings.link, settings.linkName});
}

void FacebookSocialClient::share(const Share& share) {
    _sdk.share(share, [](const SocialResult& result) {
        if (result.isCancelled || !result.error.empty()) return socialLog("ShareLink Error: {0}", result.error);
        std::string postId = FacebookResult(result.rawResult).getText("id");
        socialLog(postId.empty() ? "ShareLink success!" : "{0}", postId);
    });
}

}  // namespace app
