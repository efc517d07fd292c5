#pragma once

#include <string>
#include <vector>

#include "app/services/SocialSdk.h"
#include "app/standins/Faults.h"
#include "app/standins/StandIn.h"

namespace app {

class Sheet;

// A social network of made-up friends: those that the game server knows too. It has one account for the player,
// remembers in "social.json" whether he is logged in, and notes what he sends in "requests.jsonl".
class PracticeNetwork final : public StandIn, public SocialSdk {
public:
    struct Account {
        std::string id;
        std::string name;
    };
    // "outside/network" of the assets.
    struct Settings {
        Account player;
        platform::OrderedMap<std::string, std::string> portraits;     // pictures by id; who has none has the silhouette
        platform::OrderedMap<std::string, std::string> translations;  // keys for the texts of requests
        ShareSettings share;
    };

    PracticeNetwork(platform::World& world, NetworkFault fault);

    void init(std::function<void()> onInit, std::function<void(bool isShown)> onHide) override;
    bool isInitialized() const override { return _isInitialized; }
    void activateApp() override {}

    bool isLoggedIn() const override { return _isInitialized && _isLoggedIn; }
    void logInWithReadPermissions(const std::vector<std::string>& permissions, Answer answer) override;
    void logOut() override { setLoggedIn(false); }

    void get(const std::string& query, Answer answer) override;
    void appRequest(const AppRequest& request, Answer answer) override;
    void share(const Share& share, Answer answer) override;
    ShareSettings shareSettings() const override { return _settings.share; }

private:
    struct Post;
    friend const platform::Type& typeOf(const Post*);

    Sheet& ask(std::string_view document, Answer answer, std::function<SocialResult()> onConfirmed);
    void askToSend(const Post& post, Answer answer);
    SocialResult send(Post post);
    SocialResult resultOf(const std::string& query) const;
    SocialResult portraitOf(const Account& account) const;
    std::string profileOf(const Account& account, const std::string& more = {}) const;
    void setLoggedIn(bool isLoggedIn);
    void reply(Answer answer, SocialResult result);

    NetworkFault _fault;
    Settings _settings;
    std::vector<Account> _friends;
    std::filesystem::path _file;
    JsonLines _requests;
    std::function<void(bool)> _onHide;
    int _postsSent = 0;
    bool _isInitialized = false;
    bool _isLoggedIn;
};

}  // namespace app
