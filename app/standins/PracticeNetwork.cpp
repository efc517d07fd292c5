#include "app/standins/PracticeNetwork.h"

#include <utility>

#include "app/standins/Sheet.h"
#include "platform/net/Http.h"
#include "platform/scene/Scenes.h"

namespace app {

// A line of "requests.jsonl".
struct PracticeNetwork::Post {
    std::string time;
    std::string kind;  // "gift", "invitation" or "share"
    std::string title;
    std::string message;
    std::vector<std::string> to = {};
    std::string filter = {};
    std::string link = {};

    BOOST_DESCRIBE_CLASS(Post, (), (time, kind, title, message, to, filter, link), (), ())
};

namespace {

using Account = PracticeNetwork::Account;
using Settings = PracticeNetwork::Settings;

constexpr int portraitPixels = 256;

struct Session {
    bool isLoggedIn = false;
};
BOOST_DESCRIBE_STRUCT(Session, (), (isLoggedIn))
const platform::Type& typeOf(const Session*) { return platform::record<Session>("Session"); }

// Of the server's document, which has their scores too.
struct Circle {
    std::vector<Account> friends;
};
BOOST_DESCRIBE_STRUCT(Circle, (), (friends))
const platform::Type& typeOf(const Circle*) { return platform::record<Circle>("Circle"); }

std::vector<Account> readFriends(const platform::Resources& assets) {
    const char* path = "server/friends";
    return platform::fromJson<Circle>(assets.text(path).value_or(""), {.source = path, .comments = true}).friends;
}

}  // namespace

BOOST_DESCRIBE_STRUCT(Account, (), (id, name))
BOOST_DESCRIBE_STRUCT(ShareSettings, (), (link, linkName, picture))
BOOST_DESCRIBE_STRUCT(Settings, (), (player, portraits, translations, share))
const platform::Type& typeOf(const Account*) { return platform::record<Account>("Account"); }
const platform::Type& typeOf(const ShareSettings*) { return platform::record<ShareSettings>("ShareSettings"); }
const platform::Type& typeOf(const Settings*) { return platform::record<Settings>("Settings"); }
const platform::Type& typeOf(const PracticeNetwork::Post*) { return platform::record<PracticeNetwork::Post>("Post"); }

PracticeNetwork::PracticeNetwork(platform::World& world, NetworkFault fault)
    : _fault(fault),
      _settings(world.get<platform::Scenes>().read<Settings>("outside/network")),
      _friends(readFriends(world.get<platform::Scenes>().assets())),
      _file(outsideFile(world, "social.json")),
      _requests(outsideFile(world, "requests.jsonl")),
      _isLoggedIn(readState<Session>(_file).isLoggedIn) {}

void PracticeNetwork::init(std::function<void()> onInit, std::function<void(bool)> onHide) {
    _onHide = std::move(onHide);
    later([this, onInit = std::move(onInit)] {
        _isInitialized = _fault != NetworkFault::NoStart;
        onInit();
    });
}

void PracticeNetwork::logInWithReadPermissions(const std::vector<std::string>&, Answer answer) {
    if (!_isInitialized) return reply(std::move(answer), {.error = "The network is not started"});
    ask("LoginSheet", std::move(answer), [this]() -> SocialResult {
        if (_fault == NetworkFault::Refuses) return {.error = "The login is refused"};
        setLoggedIn(true);
        return {.rawResult = R"({"user_id":)" + platform::toJson(_settings.player.id) + "}"};
    });
}

void PracticeNetwork::get(const std::string& query, Answer answer) {
    later([this, query, answer = std::move(answer)] { answer(resultOf(query)); });
}

void PracticeNetwork::appRequest(const AppRequest& request, Answer answer) {
    bool isGift = !request.recipients.empty();
    Post post{.kind = isGift ? "gift" : "invitation",
              .title = request.title,
              .message = request.message,
              .to = request.recipients,
              .filter = request.filter};
    isGift ? reply(std::move(answer), send(post)) : askToSend(post, std::move(answer));
}

void PracticeNetwork::share(const Share& share, Answer answer) {
    askToSend({.kind = "share", .title = share.title, .message = share.description, .link = share.link},
              std::move(answer));
}

Sheet& PracticeNetwork::ask(std::string_view document, Answer answer, std::function<SocialResult()> onConfirmed) {
    if (_onHide) _onHide(false);
    return Sheet::open(world(), document, [=, this](bool isConfirmed) {
        if (_onHide) _onHide(true);
        reply(answer,
              isConfirmed ? onConfirmed() : SocialResult{.rawResult = R"({"cancelled":true})", .isCancelled = true});
    });
}

void PracticeNetwork::askToSend(const Post& post, Answer answer) {
    Sheet& sheet = ask("RequestSheet", std::move(answer), [this, post] { return send(post); });
    auto show = [this](platform::Label& label, const std::string& text) {
        label.text = text;
        if (const std::string* key = _settings.translations.find(text)) label.key = *key;
    };
    show(*sheet.headline, post.title);
    show(*sheet.detail, post.message.empty() ? post.link : post.message);
}

SocialResult PracticeNetwork::send(Post post) {
    post.time = timeText(world().now());
    _requests.append(platform::toJson(post));
    return {.rawResult =
                R"({"id":"practice-)" + std::to_string(++_postsSent) + R"(","to":)" + platform::toJson(post.to) + "}"};
}

SocialResult PracticeNetwork::resultOf(const std::string& query) const {
    if (!isLoggedIn()) return {.error = "Nobody is logged in"};
    if (query.starts_with("me?")) {
        if (query.find("friends") == query.npos) return {.rawResult = profileOf(_settings.player)};
        if (_fault == NetworkFault::NoFriends) return {.error = "The friends can't be listed"};
        std::string friends;
        for (const Account& account : _friends) friends += (friends.empty() ? "" : ",") + profileOf(account);
        return {.rawResult = profileOf(_settings.player, R"(,"friends":{"data":[)" + friends + "]}")};
    }

    auto asksFor = [&](const Account& account) {
        return query.starts_with("/" + platform::percentEncoded(account.id) + "/picture");
    };
    if (asksFor(_settings.player)) return portraitOf(_settings.player);
    for (const Account& account : _friends)
        if (asksFor(account)) return portraitOf(account);
    return {.error = "There is no such thing"};
}

SocialResult PracticeNetwork::portraitOf(const Account& account) const {
    const std::string* picture = _settings.portraits.find(account.id);
    if (!picture || _fault == NetworkFault::NoPictures) return {.error = "There is no picture"};
    auto svg = platform::readFile(world().get<platform::Scenes>().assets().folder() / "pictures" / (*picture + ".svg"));
    if (!svg) return {.error = "The picture can't be read"};
    return {.texture = platform::drawSvg(*svg, portraitPixels, portraitPixels)};
}

std::string PracticeNetwork::profileOf(const Account& account, const std::string& more) const {
    bool isSilhouette = !_settings.portraits.find(account.id);
    return R"({"id":)" + platform::toJson(account.id) + R"(,"name":)" + platform::toJson(account.name) +
           R"(,"picture":{"data":{"is_silhouette":)" + platform::toJson(isSilhouette) + R"(,"url":)" +
           platform::toJson("practice:" + account.id) + "}}" + more + "}";
}

void PracticeNetwork::setLoggedIn(bool isLoggedIn) {
    _isLoggedIn = isLoggedIn;
    platform::writeFile(_file, platform::toJson(Session{isLoggedIn}));  // without it the next start asks again
}

void PracticeNetwork::reply(Answer answer, SocialResult result) {
    later([answer = std::move(answer), result = std::move(result)] { answer(result); });
}

}  // namespace app
