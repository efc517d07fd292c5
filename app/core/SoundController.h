#pragma once

#include <string_view>

#include "app/core/AppKeys.h"
#include "framework/device/SoundManager.h"

namespace app {

// Effects, the cat's voice and music, by their keys (`AppSounds`). A key that is empty or unknown is silent.
class SoundController {
public:
    explicit SoundController(framework::SoundManager& soundManager) : _sounds(soundManager) {}

    void initialize() { _sounds.initialize(); }
    void release() { _sounds.release(); }

    void playSfx(std::string_view key, bool isOneShot = true);
    void playClickSfx() { playSfx(AppSounds::CommonClick); }
    void playCloseClickSfx() { playSfx(AppSounds::CloseClick); }
    void playOpenPopupSfx() { playSfx(AppSounds::PopupOpen); }
    void playClosePopupSfx() { playSfx(AppSounds::PopupClose); }
    void playClickSfxUnlessAnswered();  // by another effect of this frame
    void playStarsSfx(int starId);      // 1 to 3

    void playCharacterAnimationSfx(std::string_view key, bool isOneShot, bool isLoop);
    void stopCharacterAnimationSfx() { _sounds.stopCharacterAnimationSfx(); }

    void playMusic(std::string_view key, bool continueIfEquals, bool isLoop);
    void stopMusic() { _sounds.stopMusic(); }
    bool isMusicPlaying(std::string_view key) const { return _sounds.isMusicPlaying(key); }  // also stopped or muted

    void setMusicMute(bool isMute) { _sounds.setMusicMute(isMute); }
    void setMusicVolume(float volume) { _sounds.setMusicVolume(volume); }
    bool getMusicMute() const { return _sounds.getMusicMute(); }
    // Of the effects and of the cat.
    void setSfxMute(bool isMute) { _sounds.setSfxMute(isMute); }
    void setSfxVolume(float volume) { _sounds.setSfxVolume(volume); }
    bool getSfxMute() const { return _sounds.getSfxMute(); }

private:
    framework::SoundManager& _sounds;
};

}  // namespace app
