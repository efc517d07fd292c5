/*
 * Filters keys before they reach the sound manager: an empty one is dropped here, the others are
 * passed on with their flags. The click and star effects go through `playSfx`, and so share its
 * check.
 */
#include "app/core/SoundController.h"

#include <iterator>

namespace app {

void SoundController::playSfx(std::string_view key, bool isOneShot) {
    if (!key.empty()) _sounds.playSfx(key, isOneShot);
}

void SoundController::playClickSfxUnlessAnswered() {
    if (!_sounds.hasPlayedSfxInThisFrame()) playClickSfx();
}

void SoundController::playStarsSfx(int starId) {
    using namespace AppSounds;
    constexpr std::string_view stars[] = {StarWinAppearance1, StarWinAppearance2, StarWinAppearance3};
    // Counted from 1: star 3 plays `stars[2]`, while 0 or 4 is silent.
    if (starId >= 1 && starId <= std::ssize(stars)) playSfx(stars[starId - 1]);
}

void SoundController::playCharacterAnimationSfx(std::string_view key, bool isOneShot, bool isLoop) {
    if (!key.empty()) _sounds.playCharacterAnimationSfx(key, isOneShot, isLoop);
}

void SoundController::playMusic(std::string_view key, bool continueIfEquals, bool isLoop) {
    if (!key.empty()) _sounds.playMusic(key, continueIfEquals, isLoop);
}

}  // namespace app
