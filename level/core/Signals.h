#pragma once

#include <string>
#include <vector>

#include "framework/core/Signal.h"
#include "level/core/CorePackets.h"
#include "level/core/Models.h"

// How the parts of the level module speak to each other and to the application. A dispatch calls its listeners before
// it returns, and those of the module come first, so the application hears of consequences before it hears of their
// cause. A listener may do anything, also restart or leave the level.
namespace level {

class AnimationBase;
class TaskBase;

template <class... Args>
using Signal = framework::Signal<Args...>;

// What happens.
struct EventSignalScope {
    Signal<> gameInitializedSignal;
    Signal<const engine::Target&, bool /*isContinue*/> gameStartedSignal;
    Signal<const engine::Target&> gameFinishedSignal;
    Signal<> gameReleasedSignal;
    Signal<GameControlType> gameControlChangedSignal;
    Signal<const engine::Target&> gameTargetStateCheckedSignal;
    Signal<const engine::Target&, engine::LevelState> gameTargetCompletedSignal;
    Signal<const engine::Target&, engine::LevelState> gameTargetFailedSignal;
    Signal<const PackageList&> gameStillPlayingSignal;
    Signal<const PackageList&> gameSuccessCompletionSignal;
    Signal<const PackageList&, bool /*finish*/> gameFailureCompletionSignal;

    Signal<engine::TypePower, bool /*isActivated*/, bool /*needValidate*/> powerUpActivationSuccessSignal;
    Signal<engine::TypePower> powerUpDeactivationSuccessSignal;
    Signal<> inputSelectionChangedSignal;
    Signal<CoreInputType, bool /*isValidated*/> inputSelectionValidationSuccessSignal;
    Signal<> inputSelectionResetSuccessSignal;
    Signal<CoreInputType> inputApprovingAwaitingSignal;
    Signal<const CoreInput&, bool /*isApproved*/> inputSelectionApprovingSuccessSignal;

    Signal<TaskBase&> taskStartingSignal;
    Signal<TaskBase&> taskRunningSignal;  // of animations too
    Signal<TaskBase&> taskStoppingSignal;
    Signal<TaskBase&> taskCompletingSignal;  // likewise
    Signal<AnimationBase&> animationStartingSignal;
    Signal<AnimationBase&> animationStoppingSignal;

    Signal<const CoreFillPacket&> fillProcessSuccessSignal;
    Signal<const CoreShufflePacket&> shuffleProcessSuccessSignal;
    Signal<const CoreInputPacket&> inputProcessSuccessSignal;
    Signal<const CorePossibleStepsPacket&> possibleStepsProcessSuccessSignal;
    Signal<const CorePackagesPacket&> matchesProcessSuccessSignal;
    Signal<const CorePackagesPacket&> boostersProcessSuccessSignal;
    Signal<const CorePackagesPacket&> fireworksProcessSuccessSignal;
    Signal<const CorePlaceBoostersPacket&> placeBoostersProcessSuccessSignal;
    Signal<const std::string& /*error*/> coreProcessFailedSignal;  // the level can only be left or restarted

    Signal<> fillHandlingSuccessSignal;
    Signal<> shuffleHandlingSuccessSignal;
    Signal<> placeBoostersHandlingSuccessSignal;
    Signal<CoreInputType, bool /*isCorrect*/> inputHandlingStartedSignal;
    Signal<CoreInputType, bool /*isCorrect*/> inputHandlingSuccessSignal;
    Signal<const AnyPackage&> packageHandlingStartedSignal;
    Signal<const AnyPackage&> packageHandlingSuccessSignal;
    Signal<> packagesHandlingSuccessSignal;
    Signal<int /*turnHintNumber*/> matchHintHandlingStartedSignal;

    Signal<int /*moves*/, int /*delta*/, MovesChangeType> playerMovesCountChangedSignal;
    // With the borders that were reached by this change, and whether all are reached.
    Signal<int /*scores*/, bool /*starsWasChecked*/, const std::vector<int>& /*starsCheckedIndexes*/,
           bool /*starsSuccess*/>
        playerScoresCountChangedSignal;
    Signal<int /*scores*/, const engine::TrSetting&> targetScoresProgressChangedSignal;
    Signal<const engine::GSubstrate&, const engine::TrSetting&> targetFloorsProgressChangedSignal;
    Signal<const engine::GElement&, const engine::TrSetting&> targetElementsProgressChangedSignal;

    Signal<int /*turnNumber*/, bool /*isTutorial*/> playerTurnStartedSignal;
    Signal<int /*turnNumber*/, bool /*isTutorial*/> playerTurnEndedSignal;
    Signal<float /*delay*/> playerInactivityOccurredSignal;

    Signal<int /*turnNumber*/> tutorialStartedSignal;
    Signal<int /*turnNumber*/> tutorialEndedSignal;
    Signal<int /*turnNumber*/, const engine::SGTutorial&, bool /*isFirst*/> tutorialStepStartedSignal;
    Signal<int /*turnNumber*/, const engine::SGTutorial&, bool /*isLast*/> tutorialStepEndedSignal;
    Signal<int /*turnNumber*/, bool /*needContinue*/, const engine::SGTutorial&> tutorialStepChangedSignal;
};

}  // namespace level
