/*
 * Declares the game's client for a social network that is reached through a SocialSdk held by
 * reference. State questions and the logout go straight to that interface, while the login and the
 * two data queries report through a success or a failure callback. Picture requests are kept as
 * owned records, in a queue while they wait and in a list while they load, so their callbacks live
 * as long as the record does.
 */
#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "app/services/FacebookResult.h"
#include "app/services/SocialSdk.h"
#include "platform/scene/Handle.h"

namespace app {

// Renaming an enumerator changes the text that goes to the network, whereas its number does not
// matter for that.
enum class PictureSizes : std::int32_t { small, normal, album, large, square };  // sent by name

struct LoginResponse {
    SocialUser socialUser;
    std::vector<SocialUser> friends;
};

// Drives the social network: its start, the login, the queries, and pictures a few at a time. Any callback may be
// absent; an answer that comes when the client is gone calls nobody. A failure tells no reason.
class FacebookSocialClient : public platform::Tracked {
public:
    using OnLogin = std::function<void(const app::LoginResponse&)>;
    using OnFail = std::function<void()>;
    using OnText = std::function<void(const std::string&)>;
    using OnPicture = std::function<void(const platform::Pixels&)>;

    static constexpr const char* getProfileQuery = "me?fields=id,name,picture";
    // Extends the profile query with a nested one: up to 100 friends, each with the same three
    // fields as the player.
    static constexpr const char* getFriendsQuery =
        "me?fields=id,name,picture,friends.limit(100).fields(id,name,picture)";
    static constexpr std::size_t maxPictureLoaders = 5;

    // Only stores the reference, so the SDK has to outlive the client, and nothing is started
    // until `initialize`.
    explicit FacebookSocialClient(SocialSdk& sdk) : _sdk(sdk) {}

    bool isInitialized() const { return _sdk.isInitialized(); }
    bool isLoggedIn() const { return _sdk.isLoggedIn(); }

    void initialize(std::function<void()> onComplete, std::function<void(bool isShown)> onHide, OnFail onFail);
    void logIn(OnLogin onComplete, OnFail onFail);
    // Passes on without asking whether anybody is logged in.
    void logOut() { _sdk.logOut(); }
    void getProfile(std::function<void(const SocialUser&)> onComplete, OnFail onFail);
    void getFriends(std::function<void(const std::vector<SocialUser>&)> onComplete, OnFail onFail);

    // Calls neither before the network is started.
    void loadPicture(const std::string& profileId, OnPicture onPictureLoaded, OnText onPictureLoadFail,
                     PictureSizes imageSize);
    void cancelAllPicturesLoading();

    // Takes no callback, so the caller cannot learn from it how the request ended.
    void sendGiftToFriend(const std::string& title, const std::string& message, const std::string& friendId);
    void inviteFriends(OnText callback);
    void testAppRequestInGameFriends();
    void testShareLink();
    void testFeedShare();

private:
    struct FacebookPictureLoader final : platform::Tracked {
        std::string query;
        OnPicture onSuccess;
        OnText onFail;
    };

    void query(const std::string& query, std::function<void(const FacebookResult&)> onComplete, OnFail onFail);
    void getProfileAndFriends(OnLogin onComplete, OnFail onFail);
    void startWaitingPictures();
    void onLoadingFinished(FacebookPictureLoader& loader, const SocialResult& result);
    void share(const Share& share);

    SocialSdk& _sdk;
    // Owning pointers keep a loader at its address when it moves between the two containers or
    // when one of them grows, so references to it stay valid.
    std::deque<std::unique_ptr<FacebookPictureLoader>> _pendingPictures;  // oldest first
    std::vector<std::unique_ptr<FacebookPictureLoader>> _loadingPictures;
};

}  // namespace app
