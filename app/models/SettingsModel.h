#pragma once

#include "app/models/SqlRows.h"

namespace app {

struct AppModelScope;

// Sound, music and the map's zoom, read from their row at every query. A change is stored and then signalled.
// "Enabled" is said of the muting: true is silent.
class SettingsModel {
public:
    explicit SettingsModel(AppModelScope& app) : _app(app) {}

    SqlSettings loadSettings() const;
    bool isSfxEnabled() const { return loadSettings().IsSfxEnabled; }
    bool isMusicEnabled() const { return loadSettings().IsMusicEnabled; }
    float getCameraSize() const { return loadSettings().CameraSize; }  // 0 until one was stored

    void setSfxEnabled(bool isEnabled);
    void setMusicEnabled(bool isEnabled);
    void setCameraSize(float size);

    // They give the new value.
    bool toggleSfxEnabled();
    bool toggleMusicEnabled();

private:
    AppModelScope& _app;
};

}  // namespace app
