#pragma once

#include <functional>
#include <string>
#include <vector>

#include "framework/core/Signal.h"
#include "platform/net/Network.h"

namespace app {

// Who hears how a request has ended. Exactly one of the three is called, in a later frame; each may be absent.
template <class... Reply>
struct ReplyHandler {
    std::function<void(const Reply&...)> onCompleted = {};
    std::function<void(int code)> onFail = {};  // a ResponseStatus
    // The server has done nothing. That is no failure: the player is told by a signal, once no request is under way.
    std::function<void()> onMaintenance = {};

    void complete(const Reply&... reply) const {
        if (onCompleted) onCompleted(reply...);
    }
    void fail(int code) const {
        if (onFail) onFail(code);
    }
};

// Carries forms to the game server and texts back, any number side by side, and tells its errors from its replies.
// Nothing is ever sent twice. The network service owns it. Main thread only.
class Transport : public platform::Tracked {
public:
    Transport(platform::Network& network, framework::Signal<bool>& serverOnMaintenanceSignal)
        : _network(network), _serverOnMaintenanceSignal(serverOnMaintenanceSignal) {}
    ~Transport() { cancelAll(); }

    void sendRequest(const std::string& url, const platform::HttpForm& form, ReplyHandler<std::string> handler);
    void download(const std::string& url, ReplyHandler<std::string> handler);  // whatever its text says

    // The requests under way end without calling anything.
    void cancelAll();

private:
    void start(platform::HttpRequest request, ReplyHandler<std::string> handler);
    platform::Routine watch(platform::HttpCall call, ReplyHandler<std::string> handler);
    void classify(const std::string& text, const ReplyHandler<std::string>& handler);

    platform::Network& _network;
    framework::Signal<bool>& _serverOnMaintenanceSignal;
    std::vector<platform::Handle<platform::Running>> _requests;
    int _underWay = 0;
    bool _hasMetMaintenance = false;  // and the signal is yet to come
};

// A line of the log's group "Server".
void logServer(std::string_view line);

}  // namespace app
