#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "platform/render/Pixels.h"

namespace app {

// What the network answers to anything.
struct SocialResult {
    std::string error = {};      // empty where there was none
    std::string rawResult = {};  // a JSON object
    bool isCancelled = false;
    std::optional<platform::Pixels> texture = {};  // of a picture's query; absent where the bytes were no picture
};

// A gift or an invitation.
struct AppRequest {
    std::string title;
    std::string message;
    std::vector<std::string> recipients = {};  // without any the player chooses,
    std::string filter = {};                   // among "app_users" or "app_non_users"
};

struct Share {
    enum class Kind { Link, Feed };

    Kind kind;
    std::string link;
    std::string title;
    std::string description = {};
    std::string picture = {};
};

// What the game shares of itself.
struct ShareSettings {
    std::string link;
    std::string linkName;
    std::string picture;
};

// A social network. It answers each call once, on the main thread, and never within the call.
class SocialSdk {
public:
    using Answer = std::function<void(const SocialResult&)>;

    // `onInit` comes when the start has ended, well or not; `onHide` tells whether the game is shown, around a dialog.
    virtual void init(std::function<void()> onInit, std::function<void(bool isShown)> onHide) = 0;
    virtual bool isInitialized() const = 0;
    virtual void activateApp() = 0;

    virtual bool isLoggedIn() const = 0;  // false until it is started
    virtual void logInWithReadPermissions(const std::vector<std::string>& permissions, Answer answer) = 0;
    virtual void logOut() = 0;

    virtual void get(const std::string& query, Answer answer) = 0;
    virtual void appRequest(const AppRequest& request, Answer answer) = 0;
    virtual void share(const Share& share, Answer answer) = 0;  // the result's "id" is that of the post
    virtual ShareSettings shareSettings() const = 0;

protected:
    ~SocialSdk() = default;
};

}  // namespace app
