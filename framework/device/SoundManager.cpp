#include "framework/device/SoundManager.h"

#include <stdexcept>

#include "platform/scene/Fields.h"

namespace framework {

BOOST_DESCRIBE_STRUCT(SoundManager, (), (sfxPlayer, musicPlayer, characterPlayer, defaultSounds, playSfx))
const platform::Type& typeOf(const SoundManager*) { return platform::record<SoundManager>("SoundManager"); }

void SoundManager::initialize() {
    _sounds.clear();
    for (const SoundClip& clip : defaultSounds) addSound(clip->name(), clip);
}

void SoundManager::addSound(const std::string& soundName, SoundClip clip) {
    if (!_sounds.try_emplace(soundName, std::move(clip)).second)
        throw std::invalid_argument("there is a sound " + soundName + " already");
}

SoundClip SoundManager::tryGetSound(const std::string& soundName) const {
    auto found = _sounds.find(soundName);
    return found == _sounds.end() ? nullptr : found->second;
}

void SoundManager::playSfx(const std::string& soundName, bool isOneShot) {
    sfxPlayer->play(tryGetSound(soundName), isOneShot, false);
}

void SoundManager::playCharacterAnimationSfx(const std::string& soundName, bool isOneShot, bool isLoop) {
    characterPlayer->play(tryGetSound(soundName), isOneShot, isLoop);
}

void SoundManager::playMusic(const std::string& soundName, bool continueIfEquals, bool isLoop) {
    SoundClip clip = tryGetSound(soundName);
    if (clip && !(continueIfEquals && musicPlayer->keep(clip))) musicPlayer->play(clip, false, isLoop);
}

bool SoundManager::isMusicPlaying(const std::string& soundName) const {
    SoundClip clip = tryGetSound(soundName);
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
