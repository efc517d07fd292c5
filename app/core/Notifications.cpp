#include "app/core/Notifications.h"

#include "framework/core/DebugUtils.h"
#include "framework/text/Format.h"

namespace app {

namespace {

void tell(const std::string& line) {
    framework::DebugUtils::log("Not shown on a desktop: " + line, framework::DebugGroup::LocalNotification);
}

}  // namespace

void DesktopNotifications::setNotification(const Notification& notification) {
    pending.insert_or_assign(notification.id, notification);
    tell(framework::format("notification {0} in {1} ms", {notification.id, notification.delayMs}));
}

void DesktopNotifications::cancelPendingNotification(int id) {
    if (pending.erase(id) > 0) tell(framework::format("notification {0}, called off", {id}));
}

void DesktopNotifications::createChannel(const NotificationChannel& channel) { tell("channel " + channel.identifier); }

}  // namespace app
