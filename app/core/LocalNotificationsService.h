#pragma once

#include <string_view>

#include "app/core/LocalizationService.h"
#include "app/core/Notifications.h"

namespace app {

struct AppModelScope;

// The game's notifications: two reminders to come back, the next life, all lives. Their texts are in the language of
// the moment at which they are scheduled.
class LocalNotificationsService {
public:
    enum Id { FirstRetention = 1, SecondRetention = 2, LifeRestored = 3, AllLifesRestored = 4, Test = 99 };

    LocalNotificationsService(AppModelScope& app, const LocalizationService& texts, Notifications& device)
        : _app(app), _texts(texts), _device(device) {}

    void setRetentionNotifications();  // at every start, which pushes them ahead
    void setLifesRestoredNotifications(TimeSpan oneLifeRestoreTime, TimeSpan allLifesRestoreTime);
    void cancelLifeRestoredNotification() { cancelNotification(LifeRestored); }
    void cancelAllLifesRestoredNotification() { cancelNotification(AllLifesRestored); }

    // For the cheats.
    void testLocalNofication();
    void cancelTestNotification();

    // The delay is cut to whole seconds.
    void createNotification(std::string_view title, std::string_view messageKey, TimeSpan delay, int id);
    int sendNotification(Notification notification);  // gives its id; one without gets a new one
    void cancelNotification(int id) { _device.cancelPendingNotification(id); }
    void cancelAllNotifications() { _device.clearShowingNotifications(); }
    void createChannel(NotificationChannel channel);

private:
    AppModelScope& _app;
    const LocalizationService& _texts;
    Notifications& _device;
};

}  // namespace app
