#pragma once

#include <deque>
#include <memory>
#include <optional>
#include <vector>

#include "engine/core/CoreConfigurator.h"
#include "level/core/GameTypes.h"
#include "level/core/Packages.h"
#include "level/core/RectGrid.h"
#include "platform/scene/Object.h"

// What the level module knows about the level that is played. Models are plain values: whoever changes one raises the
// event for it.
namespace level {

struct DebugSettings {
    bool freeSwapEnabled = false;  // any two elements may be swapped
};

struct CoreSettings {
    std::shared_ptr<engine::CoreConfigurator> coreConfigurator;  // with the level loaded
};

struct HintsSettings {
    bool isEnabled = false;
    float lastActivityDelay = 0;  // seconds without activity before the first hint
    float intervalTime = 0;       // seconds from the end of one hint to the next
};

struct FieldSettings {
    platform::Handle<platform::Object> stage;  // what stands on the field is below it, and counts from its origin
    bool isBackdropFaceEnabled = false;
    platform::Colour backdropOutlineColor;
    platform::Colour backdropCellColor;
    platform::Vec2 tileSize{1, 1};
    platform::Vec2 tileSpacing;
};

// All that a level is initialised with.
struct InitializeGameVO {
    DebugSettings debugSettings;
    CoreSettings coreSettings;
    HintsSettings hintsSettings;          // for possible moves
    HintsSettings tutorialHintsSettings;  // for the steps of a tutorial
    FieldSettings fieldSettings;
};

struct GameStateModel {
    GameStateType state = GameStateType::None;
    GameControlType control = GameControlType::None;
    TurnLoopType turnLoop = TurnLoopType::Working;
    bool isContinue = false;     // after the moves had run out
    bool needFireworks = false;  // moves were left when the goal was reached

    // Whether a touch may change anything: the turn is the player's, and nothing is being resolved.
    bool isPlayersMove() const {
        return state == GameStateType::Started && control == GameControlType::Player &&
               turnLoop == TurnLoopType::AwaitingPlayer;
    }
};

// What the player sees of his progress. The goals are copies; the engine counts on its own.
struct GameProgressModel {
    int playerMovesCount = 0;
    int playerScoresCount = 0;
    std::vector<engine::StarBorder> playerScoresStars;
    std::vector<int> playerScoresStarsIndexes;  // of those reached
    bool playerScoresStarsSuccess = false;      // all of them
    std::optional<engine::TrSetting> targetScoresProgress;
    std::optional<engine::TrSetting> targetFloorsProgress;
    std::vector<engine::TrSetting> targetElementsProgress;
};

struct GameCacheModel {
    engine::PackageInit preset;                                     // what the play begins with
    engine::LevelState targetState = engine::LevelState::NO_STATE;  // at the last check
};

struct CoreProcessModel {
    PackageList packages;  // of the last phase that resolved something, until they are played
};

struct HandlingModel {
    std::deque<AnyPackage> handlingPackages;                 // those that are yet to be played
    std::vector<engine::StepMatch> handlingPossibleMatches;  // of this turn
    std::optional<engine::StepMatch> handlingHintMatch;      // the one that the hints of this turn show
};

struct PlayerActivityModel {
    int turnNumber = 0;
    double lastActivityTime = 0;
    bool isInactivityOccurred = false;  // since then
};

struct HighlightModel {
    HighlightType highlightType = HighlightType::None;
    bool highlightSelection = false;  // whether selected cells are highlighted
};

struct HintModel {
    double lastMatchHintsStartTime = 0;
    double lastMatchHintsEndTime = 0;
    double lastTutorialHintsEndTime = 0;
    int matchHintsCount = 0;  // in this turn
    int tutorialHintsCount = 0;
};

// The touch that is on the field, in the stage's coordinates.
struct InputModel {
    platform::Vec2 startPosition;
    platform::Vec2 currentPosition;
    std::optional<engine::PVector2> startCell;  // absent beside the field
    std::optional<engine::PVector2> currentCell;
    bool isSwipe = false;
    platform::Vec2 swipeDirection;  // from the start to here
};

struct InputSelectionModel {
    std::vector<engine::PVector2> selection;
    bool isValidated = false;  // it is an input that the engine would take

    bool isSelected(engine::PVector2 cell) const;
};

struct PowerUpModel {
    engine::TypePower activePowerUp = engine::TypePower::NO_POWER;
    bool needValidateInput = false;  // it wants a selection before it can be used

    bool hasActivePowerUp() const { return activePowerUp != engine::TypePower::NO_POWER; }
    CoreInputType inputType() const;  // what it takes; a swap without one
};

struct TutorialModel {
    bool isTutorialStarted = false;
    bool isTutorialEnded = false;
    engine::SGTutorial tutorialStep;  // of no type when there is none
    bool isFirstTutorialStep = false;
    bool isLastTutorialStep = false;
    int tutorialStartTurnNumber = 0;
    int tutorialEndTurnNumber = 0;
};

// The field as it lies on the stage.
struct FieldModel {
    RectGrid grid;
    std::vector<engine::GTile> tiles;  // row by row

    // Absent outside the field and for a hole.
    const engine::GTile* tile(engine::PVector2 cell) const;
};

// For as long as a level is loaded.
struct LevelModels {
    InitializeGameVO settings;
    FieldModel field;
    bool needTutorial = false;  // the level has one
};

// For one play of it.
struct PlayModels {
    GameStateModel gameState;
    GameProgressModel gameProgress;
    GameCacheModel gameCache;
    CoreProcessModel coreProcess;
    HandlingModel handling;
    PlayerActivityModel playerActivity;
    HighlightModel highlight;
    HintModel hint;
    InputModel input;
    InputSelectionModel inputSelection;
    PowerUpModel powerUp;
    TutorialModel tutorial;
};

struct ModelScope : LevelModels, PlayModels {
    bool isTutorialMode() const { return needTutorial && tutorial.isTutorialStarted && !tutorial.isTutorialEnded; }

    void reset() { static_cast<PlayModels&>(*this) = {}; }
    void release() { *this = {}; }
};

}  // namespace level
