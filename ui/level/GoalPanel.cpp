#include "ui/level/GoalPanel.h"

#include <algorithm>
#include <string>

#include "app/models/DomainTypeConverter.h"
#include "platform/scene/Fields.h"
#include "ui/parts/Thousands.h"

namespace ui {

using engine::TrSetting;
using engine::TypeElement;
using engine::TypeTarget;
using engine::TypeTrSetting;
using framework::UIViewBase;
using platform::Type;
using platform::Vec2;

BOOST_DESCRIBE_STRUCT(GoalElement, (UIViewBase),
                      (goalElementType, icon, goalCountText, doneImage, flareAnimation, uiCollectorVFX))
BOOST_DESCRIBE_STRUCT(ElementsGoalPanel, (UIViewBase), (goalElements, collectables, trailSystem))
BOOST_DESCRIBE_STRUCT(ScoreGoalPanel, (UIViewBase), (goalScoreText, doneImage))
BOOST_DESCRIBE_STRUCT(GoalPanel, (UIViewBase), (goalsPreLevelGO, goalRetryLevelGO, scoreGoalPanel, elementsGoalPanel))
const Type& typeOf(const GoalElement*) { return platform::record<GoalElement>("GoalElement"); }
const Type& typeOf(const ElementsGoalPanel*) { return platform::record<ElementsGoalPanel>("ElementsGoalPanel"); }
const Type& typeOf(const ScoreGoalPanel*) { return platform::record<ScoreGoalPanel>("ScoreGoalPanel"); }
const Type& typeOf(const GoalPanel*) { return platform::record<GoalPanel>("GoalPanel"); }

void GoalElement::addTrails(const platform::Template& trailSystem) {
    _trailsSystem = trailSystem.create(object()).get<GoalTrailSystem>();
    _trailsSystem->targetDone.connect(*this, [this] { targetDone(); });
}

void GoalElement::setup(int needCount, bool isComplete) {
    _countsQueue.clear();
    setVisible(true);
    goalCountText->text = needCount > 0 ? std::to_string(needCount) : "";
    setGoalCountTextActive(!isComplete);
    setDoneImageActive({}, isComplete);
}

void GoalElement::setGoalCountTextValue(Vec2 elPosition, int count) {
    if (_trailsSystem)
        sendTrail(elPosition, count);
    else
        goalCountText->text = std::to_string(count);
}

void GoalElement::setDoneImageActive(Vec2 elPosition, bool isActive) {
    if (!isActive) return doneImage->object().setActive(false);
    _trailsSystem ? sendTrail(elPosition, 0) : showDone();
}

void GoalElement::sendTrail(Vec2 elPosition, int count) {
    _countsQueue.push_back(count);
    _trailsSystem->element = icon->picture;
    _trailsSystem->emite(elPosition, icon->object().worldPosition().flat());
}

void GoalElement::targetDone() {
    if (_countsQueue.empty()) return;
    const int count = _countsQueue.front();
    _countsQueue.pop_front();
    if (uiCollectorVFX) uiCollectorVFX->startCountAnimation(1);
    if (count < 1) return showDone();
    goalCountText->text = std::to_string(count);
}

void GoalElement::showDone() {
    goalCountText->text.clear();
    setGoalCountTextActive(false);
    doneImage->object().setActive(true);
    doneImage->isPlay = true;
    flareAnimation->play();
}

// ---------------------------------------------------------------------------------------------------

void ElementsGoalPanel::initialize() {
    UIViewBase::initialize();
    if (!trailSystem) return;
    for (const auto& element : goalElements) element->addTrails(trailSystem);
}

GoalElement* ElementsGoalPanel::getGoalElement(GoalElementType type) const {
    const auto found = std::ranges::find(goalElements, type, [](const auto& one) { return one->goalElementType; });
    return found == goalElements.end() ? nullptr : found->get();
}

void ElementsGoalPanel::resetGoalElements() {
    for (const auto& element : goalElements) element->setGoalElementActive(false);
}

void ElementsGoalPanel::fitSize() {
    const auto shown = std::ranges::count_if(goalElements, [](const auto& one) { return one->isVisible(); });
    const float scale = shown < 3 ? 1.15f : 1;
    object().setScale({scale, scale, 1});
}

void ElementsGoalPanel::setCollectable(TypeElement type) {
    const auto kind = std::size_t(std::ranges::find(engine::collectableKinds, type) - engine::collectableKinds);
    GoalElement* element = getGoalElement(GoalElementType::BottomRowElement);
    if (element && kind < collectables.size()) element->icon->picture = collectables[kind];
}

void ScoreGoalPanel::setGoalScoreTextValue(int goalScore) {
    if (goalScore >= 0) goalScoreText->text = withThousands(goalScore);
}

// ---------------------------------------------------------------------------------------------------

void GoalPanel::setup(GoalPanelType goalPanelType) {
    _goalPanelType = goalPanelType;
    elementsGoalPanel->resetGoalElements();
    elementsGoalPanel->setVisible(goalPanelType == GoalPanelType::ElementsGoal);
    scoreGoalPanel->setVisible(goalPanelType != GoalPanelType::ElementsGoal);
}

void GoalPanel::setupGoalElement(GoalElementType type, int needCount, bool isComplete) {
    if (GoalElement* element = elementsGoalPanel->getGoalElement(type)) element->setup(needCount, isComplete);
}

void GoalPanel::setGoalElementActive(GoalElementType type, bool isActive) {
    if (GoalElement* element = elementsGoalPanel->getGoalElement(type)) element->setGoalElementActive(isActive);
}

void GoalPanel::setElementGoalCountTextValue(GoalElementType type, Vec2 position, int count) {
    if (GoalElement* element = elementsGoalPanel->getGoalElement(type)) element->setGoalCountTextValue(position, count);
}

void GoalPanel::setElementGoalCountTextActive(GoalElementType type, bool isActive) {
    if (GoalElement* element = elementsGoalPanel->getGoalElement(type)) element->setGoalCountTextActive(isActive);
}

void GoalPanel::setElementDoneImageActive(GoalElementType type, Vec2 position, bool isActive) {
    if (GoalElement* element = elementsGoalPanel->getGoalElement(type)) element->setDoneImageActive(position, isActive);
}

// ---------------------------------------------------------------------------------------------------

void showTarget(GoalPanel& panel, const engine::Target& target) {
    panel.setup(app::DomainTypeConverter::getGoalPanelType(target.type));
    const auto show = [&](GoalElementType type, const TrSetting& setting) {
        panel.setupGoalElement(type, setting.leftOfCollected(), setting.complete);
        panel.elementsGoalPanel->fitSize();
    };

    const TrSetting* score =
        target.type == TypeTarget::HIGHT_SCORE ? target.findSetting(TypeTrSetting::SCORE) : nullptr;
    panel.setGoalScoreTextActive(score != nullptr);
    panel.setScoreDoneImageActive(false);
    if (score) panel.setGoalScoreTextValue(score->leftOfCollected());

    const TrSetting* floor = target.findSetting(TypeTrSetting::FLOOR);
    if (target.type == TypeTarget::CLEAR_FLOOR && floor) show(GoalElementType::FloorElement, *floor);

    if (target.type != TypeTarget::RECIPE && target.type != TypeTarget::RECIPE_SPECIAL) return;
    for (const TrSetting& setting : target.configuration) {
        if (setting.type != TypeTrSetting::ELEMENT || setting.optional || !setting.component) continue;
        panel.elementsGoalPanel->setCollectable(setting.component->typeElement);
        show(app::DomainTypeConverter::getGoalElementType(*setting.component), setting);
    }
}

}  // namespace ui
