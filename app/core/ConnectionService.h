#pragma once

#include <functional>

#include "app/models/AppTypes.h"
#include "platform/scene/Component.h"

namespace app {

struct AppModelScope;

// Watches whether the device has a network, and switches between online and offline when that changes. It asks the
// device and sends nothing.
class ConnectionService {
public:
    // The periodic check runs on the host.
    ConnectionService(AppModelScope& app, platform::Component& host) : _app(app), _host(host) {}

    void startCheckInternetConnection();
    void stopCheckInternetConnection();

    bool isReachable() const;  // only asks; a server on this machine always is
    // Asks, takes the answer and calls one of the two, before it returns.
    void checkConnection(const std::function<void()>& onComplete = {}, const std::function<void()>& onFail = {});

    void setConnectionState(bool state);  // signals, and switches the mode, when it differs from the last
    void changeConnectionModeType(ConnectionModeType type);
    void toggleConnectionState();
    void toggleConnectionModeType();

private:
    platform::Routine checkInternectConnection();

    AppModelScope& _app;
    platform::Component& _host;
    platform::Handle<platform::Running> _checking;
};

}  // namespace app
