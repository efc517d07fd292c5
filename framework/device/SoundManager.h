#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "framework/device/SoundPlayer.h"

namespace framework {

// All sounds of the game by their names, on three players: effects, music, and the title character's voice.
// A name that nobody has added is silent.
class SoundManager : public platform::Component {
public:
    // Set in the scene.
    platform::Handle<SoundPlayer> sfxPlayer;
    platform::Handle<SoundPlayer> musicPlayer;
    platform::Handle<SoundPlayer> characterPlayer;
    std::vector<SoundClip> defaultSounds;  // under their own names

    void initialize();  // adds the scene's sounds; nothing is heard before
    void release() { _sounds.clear(); }

    void addSound(std::string_view soundName, SoundClip clip);  // refuses a name that is taken
    SoundClip tryGetSound(std::string_view soundName) const;    // absent for an unknown name

    void playSfx(std::string_view soundName, bool isOneShot);
    bool hasPlayedSfxInThisFrame() const;
    void playCharacterAnimationSfx(std::string_view soundName, bool isOneShot, bool isLoop);
    void stopCharacterAnimationSfx() { characterPlayer->stop(); }

    // With `continueIfEquals` music that is there already goes on, and one that was stopped stays silent.
    void playMusic(std::string_view soundName, bool continueIfEquals, bool isLoop);
    void stopMusic() { musicPlayer->stop(); }
    bool isMusicPlaying(std::string_view soundName) const;  // also while it is stopped or muted

    void setMusicMute(bool isMute) { musicPlayer->setPlayerMute(isMute); }
    void setMusicVolume(float volume) { musicPlayer->setPlayerVolume(volume); }
    bool getMusicMute() const { return musicPlayer->getPlayerMute(); }

    // Of the effects and of the character.
    void setSfxMute(bool isMute);
    void setSfxVolume(float volume);
    bool getSfxMute() const { return sfxPlayer->getPlayerMute(); }

private:
    std::map<std::string, SoundClip, std::less<>> _sounds;
    std::int64_t _lastSfxFrame = -1;
};
const platform::Type& typeOf(const SoundManager*);

}  // namespace framework
