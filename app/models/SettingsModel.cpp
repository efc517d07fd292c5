/*
 * Passes the sound, music and zoom settings to the storage service and tells listeners of each
 * change. Nothing is cached here, so the row must be written before the signal: a listener who
 * queries the model then reads the new value.
 */
#include "app/models/SettingsModel.h"

#include "app/models/AppModelScope.h"

namespace app {

SqlSettings SettingsModel::loadSettings() const { return _app.storageService.getSettings(); }

void SettingsModel::setSfxEnabled(bool isEnabled) {
    _app.storageService.saveSfxSettings(isEnabled);
    _app.sfxSettingsChangedSignal.dispatch(isEnabled);
}

void SettingsModel::setMusicEnabled(bool isEnabled) {
    _app.storageService.saveMusicSettings(isEnabled);
    _app.musicSettingsChangedSignal.dispatch(isEnabled);
}

void SettingsModel::setCameraSize(float size) {
    _app.storageService.saveCameraSizeSettings(size);
    _app.cameraSettingsChangedSignal.dispatch(size);
}

bool SettingsModel::toggleSfxEnabled() {
    // Read before the change, as the setter overwrites the row.
    const bool toggled = !isSfxEnabled();
    setSfxEnabled(toggled);
    return toggled;
}

bool SettingsModel::toggleMusicEnabled() {
    const bool toggled = !isMusicEnabled();
    setMusicEnabled(toggled);
    return toggled;
}

}  // namespace app
