#include "ui/level/InGameReactions.h"

#include <algorithm>
#include <array>
#include <span>
#include <string_view>
#include <utility>
#include <vector>

#include "level/core/EffectAnimation.h"
#include "level/core/EntityLabels.h"
#include "level/tasks/ActionPackageTask.h"

namespace ui {

using namespace app::AppSounds;
using namespace level::EntityLabels;
using State = TilmoGameCharacterState;
using EmoType = EmoTextComponent_t::EmoType;

namespace {

template <class Key, class Value, std::size_t count>
Value lookUp(const std::pair<Key, Value> (&table)[count], std::type_identity_t<Key> key) {
    const auto found = std::ranges::find(table, key, &std::pair<Key, Value>::first);
    return found == std::end(table) ? Value{} : found->second;
}

std::string_view soundAt(std::span<const std::string_view> sounds, int index) {
    return index >= 0 && index < int(sounds.size()) ? sounds[std::size_t(index)] : "";
}

constexpr std::pair<int, State> cheers[] = {
    {HVBoosterTask, State::Booster}, {BBoosterTask, State::Booster}, {SBoosterTask, State::Booster},
    {HVHVComboTask, State::Combo},   {HVBComboTask, State::Combo},   {HVSComboTask, State::Combo},
    {BBComboTask, State::Combo},     {BSComboTask, State::Combo},    {SSComboTask, State::Combo},
};

constexpr std::pair<State, std::string_view> voices[] = {
    {State::Idle, CharacterIdle},
    {State::Booster, CharacterBooster},
    {State::Combo, CharacterCombo},
    {State::Waiting, CharacterWaiting},
    {State::WithHammer, CharacterHammer},
    {State::WithTeeth, CharacterTeeth},
    {State::WithPaw, CharacterPaw},
    {State::Popper, CharacterPopper},
    {State::Whisk, CharacterWhisk},
    {State::Tap, CharacterTap},
    {State::VictoryBegin, CharacterVictory1},
    {State::VictoryLoop, CharacterVictory2},
};

constexpr std::pair<int, std::string_view> taskSounds[] = {
    {CorrectSwapInputTask, CorrectSwap},
    {IdleSwapInputTask, IdleSwap},
    {ShuffleTask, Shuffling},
    {HVHVComboTask, HVHVComboActivation},
    {HVBComboTask, HVBComboActivation},
    {HVSComboTask, HVSComboActivation},
    {BBComboTask, BBComboActivation},
    {BSComboTask, BSComboActivation},
    {SSComboTask, SSComboActivation},
    {RemoveOnePowerupTask, RemoveOnePowerupActivation},
    {RemoveLinePowerupTask, RemoveLinePowerupActivation},
    {Remove3Group3x3PowerupTask, Remove3GroupPowerupActivation},
    {SwapTwoPowerupTask, SwapPowerupActivation},
    {ShufflePowerupTask, ShufflePowerupActivation},
    {FallingBounceAnimation, FallingBounce},
    {HintAnimation, PossibleMatchHint},
    {LockDestructionEffect, LockDestruction},
    {PlagueDestructionEffect, PlagueDestruction},
    {PlagueAppearanceEffect, PlagueAppearance},
    {HVBoosterAppearanceEffect, HVBoosterAppearance},
    {BBoosterAppearanceEffect, BBoosterAppearance},
    {SBoosterAppearanceEffect, SBoosterAppearance},
    {HVBoosterActivationEffect, HVBoosterActivation},
    {BBoosterActivationEffect, BBoosterActivation},
    {SBoosterActivationEffect, SBoosterActivation},
};

// By the level of what is destroyed.
constexpr std::pair<int, std::array<std::string_view, 3>> layerSounds[] = {
    {BaseDestructionEffect, {BaseDestruction1, BaseDestruction2, BaseDestruction3}},
    {StoneDestructionEffect, {StoneDestruction1, StoneDestruction2, StoneDestruction3}},
    {FreezeDestructionEffect, {FreezeDestruction1, FreezeDestruction2, FreezeDestruction3}},
    {StopperDestructionEffect, {StopperDestruction1, StopperDestruction2, StopperDestruction3}},
};

// A cascade climbs this scale, and stays at its top.
constexpr std::array passiveMatchSounds{PassiveMatch1, PassiveMatch2, PassiveMatch3, PassiveMatch4,
                                        PassiveMatch5, PassiveMatch6, PassiveMatch7, PassiveMatch8};
constexpr std::array starSounds{StarAppearance1, StarAppearance2, StarAppearance3};

constexpr int greatCascade = 4, superCascade = 8;  // a match's place in it
constexpr int lastStar = 2;

const engine::Package* matchOf(const level::TaskBase& task) {
    if (task.label() < Match3Task || task.label() > Match5Task) return nullptr;
    const auto* match = dynamic_cast<const level::ActionPackageTask*>(&task);
    return match ? match->package().get() : nullptr;
}

std::string_view soundOfMatch(const engine::Package& match) {
    if (match.packageState == engine::PackageState::ACTIVE) return ActiveMatch;
    if (match.packageState != engine::PackageState::PASSIVE) return {};
    return soundAt(passiveMatchSounds, std::min(match.packageIndex, int(passiveMatchSounds.size()) - 1));
}

EmoType wordOf(const level::TaskBase& task) {
    if (task.label() == ShuffleTask) return EmoType::NoMoves;
    if (task.label() == SSComboTask) return EmoType::Amazing;
    const engine::Package* match = matchOf(task);
    if (match && match->numberIteration == greatCascade) return EmoType::Great;
    if (match && match->numberIteration == superCascade) return EmoType::Super;
    return EmoType::Empty;
}

// A listener of the score that hears of the highest star which a change has reached.
template <class F>
auto atNewStar(F listener) {
    return [listener](int, bool starsWasChecked, const std::vector<int>& stars, bool) {
        if (starsWasChecked && !stars.empty()) listener(stars.back());
    };
}

}  // namespace

InGameCharacterMediator::InGameCharacterMediator(level::EventSignalScope& events, app::SoundController& sounds,
                                                 TilmoGameCharacterController& character) {
    events.taskRunningSignal.connect(*this, [&character](level::TaskBase& task) {
        if (const State cheer = lookUp(cheers, task.label()); cheer != State::None) character.changeState(cheer, false);
    });
    events.matchHintHandlingStartedSignal.connect(*this, [&character](int hintCount) {
        if (hintCount % 2 == 1) character.changeState(State::Waiting, false);
    });
    events.tutorialStartedSignal.connect(*this, [&character](int) { character.lockInput(true); });
    events.tutorialEndedSignal.connect(*this, [&character](int) { character.lockInput(false); });
    character.actionCharacterTap.connect(*this, [&character] { character.changeState(State::Tap, true); });
    character.onAnimationStateChanged.connect(*this, [&sounds](State state) {
        sounds.stopCharacterAnimationSfx();
        sounds.playCharacterAnimationSfx(lookUp(voices, state), true, state == State::VictoryLoop);
    });
}

InGameSoundMediator::InGameSoundMediator(level::EventSignalScope& events, app::SoundController& sounds) {
    events.taskRunningSignal.connect(*this, [&sounds](level::TaskBase& task) { sounds.playSfx(soundOf(task)); });
    events.playerScoresCountChangedSignal.connect(
        *this, atNewStar([&sounds](int star) { sounds.playSfx(soundAt(starSounds, star)); }));
}

std::string_view InGameSoundMediator::soundOf(const level::TaskBase& task) {
    if (const engine::Package* match = matchOf(task)) return soundOfMatch(*match);
    if (const std::string_view sound = lookUp(taskSounds, task.label()); !sound.empty()) return sound;
    const auto* effect = dynamic_cast<const level::EffectAnimation*>(&task);
    return effect ? soundAt(lookUp(layerSounds, task.label()), effect->level() - 1) : "";
}

InGameEmoTextMediator::InGameEmoTextMediator(level::EventSignalScope& events, app::SoundController& sounds,
                                             EmoTextComponent_t& words) {
    const auto show = [&sounds, &words](EmoType word) {
        if (word == EmoType::Empty) return;
        const bool isExtra = word == EmoType::Amazing || word == EmoType::Awesome;
        words.showMessage(word, isExtra, [&sounds] { sounds.playSfx(EmotionalTextAppearance); });
    };
    events.taskRunningSignal.connect(*this, [show](level::TaskBase& task) { show(wordOf(task)); });
    events.playerScoresCountChangedSignal.connect(*this, atNewStar([show](int star) {
        if (star == lastStar) show(EmoType::Awesome);
    }));
}

}  // namespace ui
