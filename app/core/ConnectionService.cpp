/*
 * Follows the reachability of the server's address and turns its changes into signals. A routine
 * on the host asks the device at an interval, and the answer goes through `checkConnection` to
 * `setConnectionState`, which announces the state and then the mode if the state differs from the
 * last one noted.
 */
#include "app/core/ConnectionService.h"

#include <string>
#include <utility>

#include "app/models/AppModelScope.h"
#include "app/models/Lookup.h"
#include "framework/text/Format.h"
#include "platform/device/Device.h"

namespace app {

void ConnectionService::startCheckInternetConnection() {
    stopCheckInternetConnection();
    _checking = _host.start(checkInternectConnection());
}

void ConnectionService::stopCheckInternetConnection() {
    if (_checking) _checking->stop();
    _checking = nullptr;
}

platform::Routine ConnectionService::checkInternectConnection() {
    // Read once, before the loop: a changed interval counts only after the check is started again.
    const float interval = float(_app.environment().offlineConfiguration.intervalCheckConnectionInSeconds);
    for (;;) {
        platform::guarded("the check of the connection",
                          [this] { checkConnection(); });  // it outlives a listener's fault
        co_await platform::seconds(interval);
        co_await platform::frame();
    }
}

bool ConnectionService::isReachable() const {
    return _app.world.get<platform::Device>().isReachable(_app.environment().serverConfiguration.requestURL);
}

void ConnectionService::checkConnection(const std::function<void()>& onComplete, const std::function<void()>& onFail) {
    const bool reachable = isReachable();
    setConnectionState(reachable);
    // The state is already set when the callback runs. An empty function tests as false, so either
    // may be left out.
    if (const auto& then = reachable ? onComplete : onFail) then();
}

void ConnectionService::setConnectionState(bool state) {
    ConnectionModel& model = _app.connectionModel;
    model.isConnected = state;
    // Noted before anybody hears of it: a listener may check again.
    if (std::exchange(model.lastConnected, state) == state) return;
    _app.connectionStateChangedSignal.dispatch(state);
    // Read from the model again, because a listener may have changed the state during the signal.
    // If it sets true while false is being announced, the mode ends as Online.
    changeConnectionModeType(model.isConnected ? ConnectionModeType::Online : ConnectionModeType::Offline);
    logOther(std::string("ConnectionService.ChangeConnectionState - ") + framework::flagText(state));
}

void ConnectionService::changeConnectionModeType(ConnectionModeType type) {
    _app.connectionModel.connectionMode = type;
    _app.connectionModeChangedSignal.dispatch(type);
}

void ConnectionService::toggleConnectionState() { setConnectionState(!_app.connectionModel.isConnected); }

// Switches the mode alone. The connection state stays, so a later check that finds it unchanged
// doesn't switch the mode back.
void ConnectionService::toggleConnectionModeType() {
    const bool isOnline = _app.connectionModel.connectionMode == ConnectionModeType::Online;
    changeConnectionModeType(isOnline ? ConnectionModeType::Offline : ConnectionModeType::Online);
}

}  // namespace app
