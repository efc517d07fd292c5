/*
 * Finds clips by name in one map and sends them to the player for effects, music or the character.
 * The map is empty until `initialize` or `addSound` fills it. An unknown name becomes a null clip,
 * which the players ignore.
 */
#include "framework/device/SoundManager.h"

#include <stdexcept>

#include "platform/scene/Fields.h"

namespace framework {

BOOST_DESCRIBE_STRUCT(SoundManager, (), (sfxPlayer, musicPlayer, characterPlayer, defaultSounds))
const platform::Type& typeOf(const SoundManager*) { return platform::record<SoundManager>("SoundManager"); }

void SoundManager::initialize() {
    _sounds.clear();
    // Two default clips of the same name make this throw, with the earlier ones already added.
    for (const SoundClip& clip : defaultSounds) addSound(clip->name(), clip);
}

void SoundManager::addSound(std::string_view soundName, SoundClip clip) {
    if (!_sounds.try_emplace(std::string(soundName), std::move(clip)).second)
        throw std::invalid_argument("there is a sound " + std::string(soundName) + " already");
}

SoundClip SoundManager::tryGetSound(std::string_view soundName) const {
    // The map's transparent comparison finds a view without building a string.
    auto found = _sounds.find(soundName);
    return found == _sounds.end() ? nullptr : found->second;
}

void SoundManager::playSfx(std::string_view soundName, bool isOneShot) {
    sfxPlayer->play(tryGetSound(soundName), isOneShot, false);
    // Set for an unknown name too, so it records the request rather than a sound.
    _lastSfxFrame = world().frame();
}

bool SoundManager::hasPlayedSfxInThisFrame() const { return _lastSfxFrame == world().frame(); }

void SoundManager::playCharacterAnimationSfx(std::string_view soundName, bool isOneShot, bool isLoop) {
    characterPlayer->play(tryGetSound(soundName), isOneShot, isLoop);
}

void SoundManager::playMusic(std::string_view soundName, bool continueIfEquals, bool isLoop) {
    SoundClip clip = tryGetSound(soundName);
    // An unknown name leaves the current music alone. `keep` is more than a test: it also calls
    // off a fade to another clip.
    if (clip && !(continueIfEquals && musicPlayer->keep(clip))) musicPlayer->play(clip, false, isLoop);
}

bool SoundManager::isMusicPlaying(std::string_view soundName) const {
    SoundClip clip = tryGetSound(soundName);
    // A clip that still waits for the fade-out counts as playing, and the one fading out no longer
    // does.
    return clip && musicPlayer->sourceClip() == clip;
}

void SoundManager::setSfxMute(bool isMute) {
    sfxPlayer->setPlayerMute(isMute);
    characterPlayer->setPlayerMute(isMute);
}

void SoundManager::setSfxVolume(float volume) {
    sfxPlayer->setPlayerVolume(volume);
    characterPlayer->setPlayerVolume(volume);
}

}  // namespace framework
