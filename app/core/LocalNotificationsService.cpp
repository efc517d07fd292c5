/*
 * Schedules the game's local notifications under fixed ids, so that a later call can cancel and
 * replace them. The public methods choose the text, delay and id; `createNotification` looks up
 * the message, and `sendNotification` adds the icons and the bundle identifier before handing it
 * to the device.
 */
#include "app/core/LocalNotificationsService.h"

#include <chrono>
#include <limits>
#include <string>

#include "app/models/AppModelScope.h"
#include "framework/core/DebugUtils.h"
#include "framework/text/Format.h"

namespace app {

using namespace std::chrono_literals;
using namespace AppTexts;

namespace {

constexpr std::uint32_t background = 0x6399aa;
constexpr int firstSdkWithWhiteIcons = 21;

void debugLog(const std::string& line) {
    framework::DebugUtils::log("LocalNotificationsService: " + line, framework::DebugGroup::LocalNotification);
}

std::string text(TimeSpan span) { return framework::DateTimeUtils::timeSpanToFormatedString(span, ":", true); }

}  // namespace

void LocalNotificationsService::setRetentionNotifications() {
    // Both are cancelled first, so that calling this again puts the reminders off to 2 and 7 days
    // from now.
    cancelNotification(FirstRetention);
    cancelNotification(SecondRetention);
    createNotification(Game_Title, Notifications_FirstRetentionMessageKey, std::chrono::days(2), FirstRetention);
    createNotification(Game_Title, Notifications_SecondRetentionMessageKey, std::chrono::days(7), SecondRetention);
}

void LocalNotificationsService::setLifesRestoredNotifications(TimeSpan oneLifeRestoreTime,
                                                              TimeSpan allLifesRestoreTime) {
    debugLog("Life restored time 1:" + text(oneLifeRestoreTime) + "  2:" + text(allLifesRestoreTime));
    cancelLifeRestoredNotification();
    cancelAllLifesRestoredNotification();
    // The message for one life is left out when it would coincide with the one for all lives, or
    // come within 30 seconds. Times of 10 and 70 minutes give both messages; 10 and 10 minutes, or
    // 20 seconds and 50 minutes, give only the second.
    if (oneLifeRestoreTime != allLifesRestoreTime && oneLifeRestoreTime > 30s)
        createNotification(Game_Title, Notifications_LifeRestoredMessageKey, oneLifeRestoreTime, LifeRestored);
    createNotification(Game_Title, Notifications_AllLifesRestoredMessageKey, allLifesRestoreTime, AllLifesRestored);
}

void LocalNotificationsService::testLocalNofication() {
    debugLog("TestLocalNofication");
    createNotification(Game_Title, "local_notification_text", 30s, Test);
}

void LocalNotificationsService::cancelTestNotification() {
    debugLog("CancelTestNotification");
    cancelNotification(Test);
}

void LocalNotificationsService::createNotification(std::string_view title, std::string_view messageKey, TimeSpan delay,
                                                   int id) {
    const std::string message = _texts.get(messageKey);
    debugLog(framework::format("setting notification. title:{0}  message:{1} time delay: {2} id:{3}",
                               {title, message, text(delay), id}));
    // The division drops parts of a second before the change to milliseconds: 90.5 s becomes 90,
    // then 90000.
    sendNotification({id, delay / 1s * 1000, std::string(title), message, background});
}

int LocalNotificationsService::sendNotification(Notification notification) {
    // An id of 0 asks for a random one. The id in use is returned, so that the caller can learn
    // it.
    if (notification.id == 0) notification.id = _app.random.below(std::numeric_limits<int>::max());
    notification.bigIcon = "notify_icon_big";
    // Level 20 still gets the plain small icon; from 21 on it is the white one.
    notification.smallIcon =
        _device.getSDKLevel() < firstSdkWithWhiteIcons ? "notify_icon_small" : "notify_icon_small_white";
    notification.bundleIdentifier = _app.environment().clientConfiguration.bundleIdentifier;
    _device.setNotification(notification);
    return notification.id;
}

void LocalNotificationsService::createChannel(NotificationChannel channel) {
    // The channel is a copy, so the caller's own keeps its identifier; whatever it held is
    // replaced by the configured one.
    channel.bundleIdentifier = _app.environment().clientConfiguration.bundleIdentifier;
    _device.createChannel(channel);
}

}  // namespace app
