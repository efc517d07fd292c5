/*
 * Plays the edited level inside the tool. load() hands a configurator to the game, whose signals
 * then drive the rest: one marks the game as initialised, others set the state, the target and the
 * messages. Start begins a play only after that initialisation. Signals that change the figures
 * merely set a flag, and update(), called by the window, refreshes the form once for all of them.
 * endTest() brings every flag back to the start, and load() relies on it.
 */
#include "tools/leveltool/window/TestPlay.h"

#include <algorithm>
#include <utility>

#include "platform/input/Input.h"
#include "platform/render/Graphics.h"

namespace tools {

using namespace engine;
using platform::Vec2;
using std::to_string;

namespace {

constexpr float startDelay = 0.5f;

constexpr std::pair<std::string_view, TypePower> powerUps[] = {{"Remove One", TypePower::POWER_UP_REMOVE_ONE},
                                                               {"Line", TypePower::POWER_UP_LINE},
                                                               {"Swap", TypePower::POWER_UP_SWAP},
                                                               {"Area 3x3", TypePower::POWER_UP_AREA_3},
                                                               {"Shuffle", TypePower::POWER_UP_SHUFFLE}};

// A score goal of 500 reads "[ 500 ]", as the score has a label of its own. Another goal with 3 of
// 10 collected reads "[ 3 / 10 ]".
std::string progressText(const TrSetting& goal) {
    const std::string collected = goal.type == TypeTrSetting::SCORE ? "" : to_string(goal.collected) + " / ";
    return "[ " + collected + to_string(goal.needToCollected) + " ]";
}

// As in the game, where any other step that speaks of cells lights the whole board.
bool lightsSingleCells(const SGTutorial& step) {
    const bool isMove = step.type == TypeTutorial::MATCH_SET || step.type == TypeTutorial::POWER_UP_SET;
    return isMove && !step.backlightElements.empty();
}

}  // namespace

TestPlay::TestPlay(level::GameController& game, Form& window, const CellPictures& pictures)
    : _game(game),
      _form(window.part("Playing", [this] { return _isShown; })),
      _stage(_form.get<platform::Element>("Stage")),
      _mask(*window.object().parent()->child("Mask")) {
    listen();
    bindGoals(pictures);
    bindButtons();
}

void TestPlay::load(std::shared_ptr<CoreConfigurator> configurator) {
    // Releases the test before and clears its flags. It must come before _isShown is set, which it
    // would undo, and before initializeGame(), whose signal sets _isInitialized. It also runs when
    // no test was open.
    endTest();
    _isShown = true;
    _game.setup(std::move(configurator));
    _game.initializeGame();
}

Outcome TestPlay::restartTest() {
    if (!_isInitialized) throw Refusal("The level is still being loaded");
    // The state stays NO_STATE until the game signals its start, so power-ups are refused in
    // between and "Try again" disappears.
    _state = LevelState::NO_STATE;
    _mask.setActive(false);
    play().start(startDelay);
    return "The play begins";
}

Outcome TestPlay::endTest() {
    _game.releaseGame();
    _isShown = _isInitialized = false;
    _mask.setActive(false);
    _target = {};
    _state = LevelState::NO_STATE;
    return "The test play has ended";
}

// Each check throws a Refusal before anything is changed, up to the point where the old power-up
// is put away. Whether the engine accepted the new one is learnt by asking which is active
// afterwards.
Outcome TestPlay::activatePowerUp(TypePower power) {
    if (_state != LevelState::STILL_PLAYING) throw Refusal("A power-up needs a play that is running");
    if (!isBoardStill()) throw Refusal("The board is still moving");
    play().deactivatePowerUp();
    play().activatePowerUp(power);
    if (play().activatedPowerUp() != power) throw Refusal("This power-up can't be used now");
    if (models().powerUp.needValidateInput) return "Choose its cells, then approve";

    // What works on the whole board needs no cell: it goes on as if the player had touched one.
    const auto tile = std::ranges::find(models().field.tiles, false, &GTile::isEmpty);
    if (tile != models().field.tiles.end()) play().input.touchUp(play().position(tile->position()));
    return "Approve it, or cancel";
}

Outcome TestPlay::approveInput() {
    if (play().gameControl() != level::GameControlType::Approving) throw Refusal("First choose the power-up's cells");
    play().approveInput();
    return "The power-up is used";
}

Outcome TestPlay::cancelInput() {
    play().cancelInput();
    play().deactivatePowerUp();
    return "The power-up is put back";
}

void TestPlay::update() {
    // Nothing below may touch the play before the game has signalled that it is initialised, or
    // after endTest().
    if (!_isInitialized) return;
    fitField();
    // A level that is won waits until its victory has been shown, and here there is none to show.
    play().checkGameTargetState();
    // While the board moves no step is under way, and the engine belongs to its thread.
    if (models().isTutorialMode() && isBoardStill() &&
        _game.world().get<platform::Input>().isPressed(platform::Key('c')))
        play().changeTutorialStep();
    // Reads the flag and clears it in one step. However many signals came since the last call, the
    // form is shown once.
    if (std::exchange(_isStale, false)) _form.show();
}

// ---------------------------------------------------------------------------------------------------

void TestPlay::listen() {
    level::EventSignalScope& events = _game.gameEventScope();
    events.gameInitializedSignal.connect(*this, [this] { _isInitialized = true; });
    events.gameStartedSignal.connect(*this, [this](const Target& target, bool) { started(target); });
    events.playerTurnStartedSignal.connect(*this, [this](int turnNumber, bool) {
        // Only the first turn starts the tutorial. A restart begins the count of turns again if
        // the engine does, and later turns pass by here.
        if (turnNumber == 1) play().startTutorial();
    });
    events.tutorialStepStartedSignal.connect(*this, [this](int, const SGTutorial& step, bool) {
        _mask.setActive(lightsSingleCells(step));
        tell("Tutorial: " + std::string(platform::nameOf(step.type)) + ". The key C goes on");
    });
    events.tutorialStepEndedSignal.connect(*this, [this](int, const SGTutorial&, bool) { _mask.setActive(false); });
    events.gameTargetCompletedSignal.connect(*this, [this](const Target&, LevelState state) {
        _state = state;
        tell("The level is won");
    });
    events.gameTargetFailedSignal.connect(*this, [this](const Target&, LevelState state) {
        _state = state;
        // Both outcomes arrive by this signal. Only FAIL brings up the "Try again" part; the other
        // state leaves the general Start button.
        tell(state == LevelState::FAIL ? "The level is lost" : "The board has no move left");
    });

    // Connects one handler to any number of signals, whatever their arguments. The handler only
    // sets the flag, so a burst of changes costs one refresh in update().
    auto showAfter = [this](auto&... signals) {
        (signals.connect(*this, [this](const auto&...) { _isStale = true; }), ...);
    };
    showAfter(events.gameStartedSignal, events.gameControlChangedSignal, events.playerMovesCountChangedSignal,
              events.playerScoresCountChangedSignal, events.targetFloorsProgressChangedSignal,
              events.targetElementsProgressChangedSignal, events.powerUpDeactivationSuccessSignal);
}

void TestPlay::started(const Target& target) {
    // Keeps a copy, since the labels and goals() read the target long after the signal has passed.
    _target = target;
    _state = LevelState::STILL_PLAYING;
}

void TestPlay::tell(Outcome outcome) {
    _form.act([&] { return outcome; });
}

void TestPlay::bindGoals(const CellPictures& pictures) {
    // The label callbacks keep this reference from one test to the next, so the model must remain
    // the same object when another level is loaded.
    const level::GameProgressModel& progress = models().gameProgress;
    _form.label("Score", [&] { return to_string(progress.playerScoresCount); });
    _form.label("Steps", [&] {
        // playerMovesCount is what remains. With a base of 20 and 15 remaining the label reads "5
        // : 15". Without a target the count is ignored, so the figure of an earlier test isn't
        // shown.
        const int left = _target.configuration.empty() ? 0 : progress.playerMovesCount;
        return to_string(_target.limitation.baseValue - left) + " : " + to_string(left);
    });
    auto bindGoal = [&](Form& view, std::size_t index) {
        view.object().setName("TrSetting");
        view.icon("", [&, index] { return pictures.goalIcon(goals()[index]); });
        view.label("", [this, index] { return progressText(goals()[index]); });
    };
    _form.rows("Goals", "leveltool/GoalView", [this] { return goals().size(); }, bindGoal);
}

void TestPlay::bindButtons() {
    _form.button("Start", [this] { return restartTest(); });
    _form.button("End", [this] { return endTest(); });
    _form.part("Try again", [this] { return _state == LevelState::FAIL; }).button("", [this] { return restartTest(); });
    for (const auto& powerUp : powerUps)
        _form.choice(
            powerUp.first, [&] { return play().activatedPowerUp() == powerUp.second; },
            [&] { return activatePowerUp(powerUp.second); });

    // Approve and Cancel appear only while a power-up is active and the board is still.
    // approveInput() has a check of its own on top, because cells may not have been chosen yet.
    Form& input =
        _form.part("Power-up input", [this] { return models().powerUp.hasActivePowerUp() && isBoardStill(); });
    input.button("Approve", [this] { return approveInput(); });
    input.button("Cancel", [this] { return cancelInput(); });
}

// Joins the target's settings with the progress so far. Both the row count and each row call it,
// so it must give the same order and number until the target changes.
std::vector<TrSetting> TestPlay::goals() const {
    const level::GameProgressModel& progress = models().gameProgress;
    // Walks beside the settings and moves on only at an ELEMENT. With SCORE, ELEMENT, FLOOR,
    // ELEMENT the two elements take the first and second progress entries, so both lists must have
    // the elements in the same order.
    auto element = progress.targetElementsProgress.begin();
    std::vector<TrSetting> shown;
    for (TrSetting goal : _target.configuration) {
        // Optional goals are hidden, but optional elements stay. Skipping them here would leave
        // the iterator behind and give the next element the wrong count.
        if (goal.optional && goal.type != TypeTrSetting::ELEMENT) continue;
        if (goal.type == TypeTrSetting::FLOOR) goal.collected = progress.targetFloorsProgress.value_or(goal).collected;
        if (goal.type == TypeTrSetting::ELEMENT && element != progress.targetElementsProgress.end())
            goal.collected = element++->collected;
        shown.push_back(goal);
    }
    return shown;
}

// Scales and places the playing field so that it fits the stage's rectangle in the window. It is
// repeated at each update, so it follows a change of window size or field.
void TestPlay::fitField() {
    const platform::World& world = _game.world();
    const platform::Camera& window = *world.get<platform::Graphics>().cameraOf(_stage.object());
    const platform::Affine toScreen = window.toScreen() * _stage.object().place();
    const Vec2 room = _stage.size() * toScreen.right.x, field = play().fieldSize();
    // Keeps zero sizes out of the divisions below; the camera then stays as it was.
    if (field.x <= 0 || room.x <= 0 || room.y <= 0) return;

    platform::Camera& camera = *_game.inputCamera;
    // The smaller ratio is the number of pixels per unit at which the whole field fits. With a
    // screen 1080 high, a room of 600 by 600 and a field of 6 by 8 it is 75, and the camera's size
    // becomes 540 / 75 = 7.2.
    camera.size = world.screen.y / 2 / std::min(room.x / field.x, room.y / field.y);
    // Comes after the new size, because toWorld() depends on it. The centre of the stage on the
    // screen is turned into a point of the game's world.
    _game.fieldSettings.stage->setPosition(camera.toWorld(toScreen(_stage.rect().centre())).flat());
}

}  // namespace tools
