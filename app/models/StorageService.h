#pragma once

#include <string>

#include "app/models/SqlRows.h"

namespace app {

struct AppModelScope;

// Turns the current player and his power-ups into their row and back, and keeps the row of settings.
class StorageService {
public:
    explicit StorageService(AppModelScope& app) : _app(app) {}

    void savePlayer();         // the whole row; a player without a local id gets one
    bool loadPlayer();         // false, and nothing changes, when there is no row
    std::string getLocalId();  // a new UUID at every call

    SqlSettings getSettings();  // makes the row if there is none
    void saveSfxSettings(bool isEnabled);
    void saveMusicSettings(bool isEnabled);
    void saveCameraSizeSettings(float size);

private:
    void loadPowerUps(const std::string& json);
    template <class Value>
    void saveSetting(Value SqlSettings::* column, Value value);

    AppModelScope& _app;
};

}  // namespace app
