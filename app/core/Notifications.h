#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

// Messages that the device shows while the game isn't running.
namespace app {

// A button on a notification.
struct NotificationAction {
    std::string identifier;
    std::string title;
    std::string icon;
    bool foreground = true;
    std::string receiver;  // the name of the object that hears of it, and its operation; both may be empty
    std::string handlerMethod;
};

struct Notification {
    int id = 0;
    std::int64_t delayMs = 0;
    std::string title;
    std::string message;
    std::uint32_t bgColor = 0;  // 0xRRGGBB
    bool sound = true;
    bool vibrate = true;
    bool lights = true;
    std::string soundName;
    std::string channel = "default";
    std::vector<NotificationAction> actions;

    // The service fills these in.
    std::string bigIcon;
    std::string smallIcon;
    std::string bundleIdentifier;
};

enum class Importance : std::int32_t { None, Min, Low, Default, High, Max };

struct NotificationChannel {
    std::string identifier;
    std::string name;
    std::string description;
    std::uint32_t lightColor = 0;
    bool enableLights = true;
    std::string soundName;
    Importance importance = Importance::Default;
    bool vibrate = true;
    std::vector<std::int64_t> vibrationPattern;
    std::string bundleIdentifier;  // the service fills it in
};

// What a device has to offer for them.
class Notifications {
public:
    virtual ~Notifications() = default;

    virtual void setNotification(const Notification& notification) = 0;  // in place of one with its id
    virtual void cancelPendingNotification(int id) = 0;
    virtual void clearShowingNotifications() = 0;
    virtual void createChannel(const NotificationChannel& channel) = 0;
    virtual int getSDKLevel() const = 0;
};

// The desktop's stand-in: it keeps the pending ones, logs each, and shows nothing.
class DesktopNotifications : public Notifications {
public:
    std::map<int, Notification> pending;  // by id
    int sdkLevel = 34;

    void setNotification(const Notification& notification) override;
    void cancelPendingNotification(int id) override;
    void clearShowingNotifications() override {}
    void createChannel(const NotificationChannel& channel) override;
    int getSDKLevel() const override { return sdkLevel; }
};

}  // namespace app
