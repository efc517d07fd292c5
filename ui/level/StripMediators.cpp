/*
 * Runs the strips that cross the field: fills in their texts, lets them go and tells what follows.
 * The timer begins once the strip is shown, and both it and a tap end in leave(), which hides the
 * strip and then calls onLeft().
 */
#include "ui/level/StripMediators.h"

#include <string_view>

#include "ui/level/Waits.h"

namespace ui {

using namespace app::AppTexts;

namespace {

constexpr float stripSeconds = 1.5f;

// An empty key means that there is no message for this kind of goal; the caller then shows an
// empty text and looks nothing up.
std::string_view messageKeyOf(engine::TypeTarget type) {
    switch (type) {
        case engine::TypeTarget::HIGHT_SCORE: return GoalReinforcement_HighScore;
        case engine::TypeTarget::RECIPE: return LevelTargetGoal_Recipe;
        case engine::TypeTarget::RECIPE_SPECIAL: return LevelTargetGoal_BottomRow;
        case engine::TypeTarget::CLEAR_FLOOR: return GoalReinforcement_ClearFloor;
        default: return {};
    }
}

}  // namespace

StripMediator::StripMediator(const UIContext& context, Strip& strip) : MediatorBase(context, strip), _strip(strip) {
    strip.faderButtonClicked.connect(*this, [this] { leave(); });
}

void StripMediator::onShowed() {
    if (leavesByItself()) start(leaveSoon());
}

platform::Routine StripMediator::leaveSoon() {
    co_await platform::seconds(stripSeconds);
    co_await roomForPopup(*this);
    leave();
}

// Tap and timer can both arrive, so the second is dropped here; otherwise onLeft() would run
// twice.
void StripMediator::leave() {
    if (isClosing()) return;
    uiController.hide(_strip);
    onLeft();
}

void GoalReinforcementStripMediator::onShowing() {
    const engine::Target target = app.inGameModel.currentTarget();
    const std::string_view key = messageKeyOf(target.type);
    showTarget(*_view.goalPanel, target);
    _view.setup(text(GoalReinforcement_Title), key.empty() ? "" : text(key));
}

// Other message types show no text, have no timer and lead nowhere when they leave.
void InGameMessageStripMediator::onShowing() {
    if (isNoPossibleMoves())
        _view.setup(text(NoPossibleMoves_Title), text(NoPossibleMoves_Message));
    else
        _view.setup("", "");
}

void InGameMessageStripMediator::onLeft() {
    if (isNoPossibleMoves()) uiController.showLevelTargetPopup();
}

bool InGameMessageStripMediator::isNoPossibleMoves() const {
    return uiController.arguments().messageStripType == InGameMessageStripType::NoPossibleMoves;
}

}  // namespace ui
