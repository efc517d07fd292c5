#include "app/network/Transport.h"

#include <utility>

#include "app/protocol/ResponseStatus.h"
#include "app/protocol/Responses.h"
#include "framework/core/DebugUtils.h"
#include "framework/device/NetworkUtils.h"
#include "platform/data/Json.h"

namespace app {
namespace {

namespace ResponseStatus = protocol::ResponseStatus;

// Found by these very characters, wherever they stand.
constexpr std::string_view errorMarker = R"("status":"error")";

}  // namespace

void Transport::sendRequest(const std::string& url, const platform::HttpForm& form, ReplyHandler<std::string> handler) {
    logServer("Request data: " + framework::NetworkUtils::getFormData(form) + "\n");
    start(platform::HttpRequest::post(url, form),
          {[this, handler](const std::string& text) { classify(text, handler); }, handler.onFail});
}

void Transport::download(const std::string& url, ReplyHandler<std::string> handler) {
    // The address is the server's word. One without a scheme would be guessed at, so it counts as none.
    const bool isHttp = url.starts_with("http://") || url.starts_with("https://");
    start({.url = isHttp ? url : ""}, std::move(handler));
}

void Transport::cancelAll() {
    for (const auto& request : std::exchange(_requests, {}))
        if (request) request->stop();
    _underWay = 0;
    _hasMetMaintenance = false;
}

void Transport::start(platform::HttpRequest request, ReplyHandler<std::string> handler) {
    std::erase_if(_requests, [](const auto& earlier) { return !earlier; });
    _requests.push_back(_network.start(watch(_network.send(std::move(request)), std::move(handler))));
}

// The signal of maintenance ends every wait on the screen, so it comes when no request is under way any more. Else the
// player could buy again, or leave the level, before an older answer has arrived.
platform::Routine Transport::watch(platform::HttpCall call, ReplyHandler<std::string> handler) {
    ++_underWay;
    do co_await platform::frame();
    while (!call.done());
    --_underWay;

    const platform::Handle<Transport> self(this);
    if (call.failed()) {
        // What came may be half a reply with a key in it.
        logServer(" ERROR : " + call.error() + " ERROR data : " + std::to_string(call.body().size()) + " bytes");
        handler.fail(ResponseStatus::BadConnection);
    } else {
        handler.complete(call.body());
    }
    if (self && _underWay == 0 && std::exchange(_hasMetMaintenance, false)) _serverOnMaintenanceSignal.dispatch(true);
}

void Transport::classify(const std::string& text, const ReplyHandler<std::string>& handler) {
    if (text.find(errorMarker) == text.npos) return handler.complete(text);

    protocol::ErrorResponse error;
    try {
        platform::readJson(text, error, {.source = "the error reply"});
    } catch (const platform::DataError& unreadable) {
        logServer(std::string("RESPONSE ERROR : ") + unreadable.what());
        return handler.fail(ResponseStatus::BadConnection);
    }
    logServer("RESPONSE ERROR : " + platform::toJson(error));
    if (error.id != ResponseStatus::ServerOnMaintenance) return handler.fail(error.id);

    _hasMetMaintenance = true;
    if (handler.onMaintenance) handler.onMaintenance();
}

void logServer(std::string_view line) { framework::DebugUtils::log(line, framework::DebugGroup::Server); }

}  // namespace app
