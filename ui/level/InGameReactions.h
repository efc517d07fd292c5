#pragma once

#include <string_view>

#include "app/core/SoundController.h"
#include "level/core/Signals.h"
#include "ui/character/TilmoGameCharacterController.h"
#include "ui/level/EmoText.h"

// Three listeners that answer what happens on the field, by the labels of the tasks that begin to run. The window's
// mediator owns them while a level is on; each listens for as long as it lives.
namespace ui {

// Tilmo cheers at boosters and combos, gets bored with every other hint, and speaks with each of his animations.
class InGameCharacterMediator : public platform::Tracked {
public:
    InGameCharacterMediator(level::EventSignalScope& events, app::SoundController& sounds,
                            TilmoGameCharacterController& character);
};

// A sound for each kind of task and effect, and for each star.
class InGameSoundMediator : public platform::Tracked {
public:
    InGameSoundMediator(level::EventSignalScope& events, app::SoundController& sounds);

    static std::string_view soundOf(const level::TaskBase& task);  // its key; empty for a silent one
};

// Praise for long cascades, for two super boosters and for the third star; and a word before a shuffle.
class InGameEmoTextMediator : public platform::Tracked {
public:
    InGameEmoTextMediator(level::EventSignalScope& events, app::SoundController& sounds, EmoTextComponent_t& words);
};

}  // namespace ui
