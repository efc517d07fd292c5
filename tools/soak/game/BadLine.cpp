#include "tools/soak/game/BadLine.h"

#include "app/protocol/NetworkRequests.h"
#include "platform/net/Network.h"
#include "server/rules/Form.h"
#include "tools/soak/game/Spoiler.h"
#include "tools/soak/game/WatchedGame.h"

namespace tools {
namespace {

using platform::HttpMishap;
using Kind = Entry::Kind;

constexpr int mostFramesLate = 600;

// A form's "cmd_id", the path behind "/api/", or a document's name.
std::string operationOf(const platform::HttpRequest& request) {
    const std::string url = request.url.substr(0, request.url.find('?'));
    if (request.method != "POST") return "GET " + url.substr(url.rfind('/') + 1);
    const std::size_t api = url.find("/api/");
    return api == url.npos ? server::Form(request.body).text("cmd_id") : url.substr(api + 5);
}

}  // namespace

BadLine::BadLine(WatchedGame& game, std::uint32_t seed, std::optional<Spoiling> spoiling)
    : _game(game), _random(spoiling ? spoiling->seed : seed), _spoiling(spoiling) {
    game.world().get<platform::Network>().http.mishapOf = [this](const auto& request) { return mishapOf(request); };
}

void BadLine::calmDown() {
    mishapChance = 0;
    _spoiling.reset();
    ++_calms;
}

HttpMishap BadLine::mishapOf(const platform::HttpRequest& request) {
    if (!platform::isOnThisMachine(request.url)) return {.losesRequest = true};  // a spoilt address
    const std::string operation = operationOf(request);
    HttpMishap mishap = _random.fraction() < mishapChance ? drawMishap(operation) : HttpMishap{};
    checkPurchase(operation, mishap);
    if (mishap.losesRequest || mishap.answer) return mishap;

    const bool isPost = request.method == "POST";
    const bool bringsGameState = operation.starts_with(app::protocol::NetworkRequests::Login) && !mishap.losesAnswer;
    _game.note(isPost ? Kind::Sent : Kind::Fetched, operation, request.body);
    mishap.spoil = [=, this, isSpoilt = isToBeSpoilt()](std::string& reply) {
        if (isPost) _game.note(Kind::Answered, operation, reply);
        _game.hasNewLogin |= bringsGameState;
        if (isSpoilt) _game.note(Kind::Spoilt, operation, spoil(reply, _random));
    };
    return mishap;
}

HttpMishap BadLine::drawMishap(const std::string& operation) {
    HttpMishap mishap;
    const int lot = _random.below(10);
    std::string what = "is answered";
    if (lot < 3) mishap.losesRequest = true, what = "is lost";
    if (lot >= 3 && lot < 6) mishap.losesAnswer = true, what = "loses its answer";
    if (lot == 6) mishap.answer = R"({"id":105,"status":"error"})", what = "meets maintenance";
    if (lot > 6 || _random.below(4) == 0) {
        const int frames = 1 + _random.below(1 + _random.below(mostFramesLate));
        mishap.isLate = [this, calms = _calms, due = _game.world().frame() + frames] {
            return _calms == calms && _game.world().frame() < due;
        };
        what += ", " + std::to_string(frames) + " frames late";
    }
    _game.note(Kind::Mishap, operation, what);
    return mishap;
}

bool BadLine::isToBeSpoilt() {
    const int number = _replies++;
    if (!_spoiling || number < _spoiling->first || _spoiling->count == 0) return false;
    if (number > _spoiling->first && _random.below(4) == 0) return false;
    --_spoiling->count;
    _lastSpoiltFrame = _game.world().frame();
    return true;
}

// An impatient finger must not buy a second time.
void BadLine::checkPurchase(const std::string& operation, const HttpMishap& mishap) {
    if (!operation.starts_with("purchase/")) return;
    if (_isPurchaseLate && _isPurchaseLate()) _game.fail(operation + " is sent while a purchase waits for its answer");
    _isPurchaseLate = mishap.isLate;
}

}  // namespace tools
