/*
 * Writes the designer's choices for the goal straight into the level's target. Rows count only the
 * ELEMENT goals, and setting() turns a row into its entry, while goals of score or floor are found
 * by their type. New goals go through add() and changed amounts through setAmount(), which both
 * call afterRead() to bring the entry up to date. Changing the kind of goal parks the present
 * goals in a map, from which they return. updateViewInfo() has to run before stars are edited,
 * because it fills their list.
 */
#include "tools/leveltool/editors/TargetConstructor.h"

#include <algorithm>
#include <limits>
#include <optional>

#include "platform/data/Trim.h"

namespace tools {

using namespace engine;

namespace {

using Steps = decltype(TrComponent::stepsEjection)::value_type;
// The largest value a stored step can hold, so that the casts to Steps::value_type below lose
// nothing.
constexpr int mostStep = std::numeric_limits<Steps::value_type>::max();

TrSetting elementGoal(int color, TypeElement kind) {
    return {.type = TypeTrSetting::ELEMENT,
            .component = TrComponent{.colorCmp = color, .typeElement = kind, .color = color}};
}

// With which a kind begins when it is chosen for the first time.
TrSetting firstGoal(TypeTarget type) {
    switch (type) {
        case TypeTarget::RECIPE: return elementGoal(1, TypeElement::JEWEL);
        case TypeTarget::RECIPE_SPECIAL: return elementGoal(0, TypeElement::GRAB);
        case TypeTarget::CLEAR_FLOOR: return {.type = TypeTrSetting::FLOOR};
        case TypeTarget::STANDOFF: return {.type = TypeTrSetting::UNION, .needToCollected = 1};
        default: return {.type = TypeTrSetting::SCORE};
    }
}

Outcome setAmount(TrSetting& setting, int amount) {
    setting.needToCollected = amount;
    setting.afterRead();  // whether it is complete follows from the amount
    return "The goal asks for " + std::to_string(amount);
}

// Lets a minus sign through on purpose: "-3" then reaches parseCount and is refused, where "x"
// only ends the reading.
bool isNumber(std::string_view text) {
    if (text.starts_with('-')) text.remove_prefix(1);
    return !text.empty() && text.find_first_not_of("0123456789") == text.npos;
}

}  // namespace

void TargetConstructor::updateViewInfo() {
    Target& target = _level.levelTarget;
    target.limitation.extraValue = extraMoves;
    // A level without stars counts as a new one. This has to be asked before the loop below, after
    // which the list is never empty.
    if (target.stars.empty()) _backupTargetConfig.clear();
    while (!target.stars.full()) target.stars.push_back({});
}

Outcome TargetConstructor::changeTypeTarget(TypeTarget type) {
    Target& target = _level.levelTarget;
    // Stored under the old kind before the type changes. From SCORE to CLEAR_FLOOR and back, the
    // score goal returns with its amount; choosing the present kind again stores its goals and
    // puts the same ones back.
    _backupTargetConfig[target.type] = target.configuration;
    target.type = type;
    if (const auto kept = _backupTargetConfig.find(type); kept != _backupTargetConfig.end()) {
        target.configuration = kept->second;
    } else {
        target.configuration = {};
        target.defaultConfiguration();
        add(firstGoal(type));
    }
    return "The kind of goal: " + std::string(platform::nameOf(type));
}

Outcome TargetConstructor::actionChangeColorPalette(bool value) {
    _level.colorChange = value;
    return value ? "The colours may change from play to play" : "The colours stay as they are designed";
}

// An empty field gives 0 moves. Refused text throws before the assignment, so the old number
// stays.
Outcome TargetConstructor::changeNumberSteps(std::string_view text) {
    const int moves = _level.levelTarget.limitation.baseValue = parseInt(text, mostPoints);
    return "The level has " + countText(std::size_t(moves), "move");
}

Outcome TargetConstructor::changeNumberExtraStep() {
    _level.levelTarget.limitation.extraValue = extraMoves;
    return "Extra moves are always " + std::to_string(extraMoves);
}

// `star` counts from 0 and has to lie within the list; the message counts from 1.
Outcome TargetConstructor::changeScoreStar(std::size_t star, std::string_view text) {
    const int points = _level.levelTarget.stars[star].numberPoints = parseInt(text, mostPoints);
    return "Star " + std::to_string(star + 1) + " takes " + countText(std::size_t(points), "point");
}

Outcome TargetConstructor::changeValueHightScore(std::string_view text) {
    return changeAmount(TypeTrSetting::SCORE, parseInt(text, mostPoints));
}

// Unlike the score, an empty field is refused here and doesn't count as 0.
Outcome TargetConstructor::changeNumberFloor(std::string_view text) {
    return changeAmount(TypeTrSetting::FLOOR, parseCount(text, 0, mostPoints));
}

Outcome TargetConstructor::changeNumberBoots(std::string_view text) { return changeNeedToCollect(0, text); }

int TargetConstructor::amount(TypeTrSetting type) const {
    const TrSetting* setting = target().findSetting(type);
    return setting ? setting->needToCollected : 0;
}

float TargetConstructor::getValidPrecent(float value) { return std::clamp(value, 0.f, 1.f); }

// ---------------------------------------------------------------------------------------------------
// Rows.

std::size_t TargetConstructor::numberRows() const {
    // Goals of other types are left out, so a row is not an index into the configuration.
    return std::size_t(std::ranges::count(target().configuration, TypeTrSetting::ELEMENT, &TrSetting::type));
}

Outcome TargetConstructor::addRecipeComponent(int color, TypeElement kind) {
    add(elementGoal(color, kind));
    return "Added a goal";
}

Outcome TargetConstructor::removeRecipeComponent(std::size_t row) {
    // The reference from setting() leads into the list itself, so its address serves as the place
    // to erase. Rows after it move up by one.
    _level.levelTarget.configuration.erase(&setting(row));
    return "Removed a goal";
}

Outcome TargetConstructor::changeNeedToCollect(std::size_t row, std::string_view text) {
    return setAmount(setting(row), parseCount(text, 0, mostPoints));
}

// Reads through setting() and not component(), which would add a missing component to the level
// just by being asked.
bool TargetConstructor::hasColorButton(std::size_t row) const {
    const std::optional<TrComponent>& component = setting(row).component;
    return component && component->typeElement == TypeElement::JEWEL && component->colorCmp >= 1 &&
           component->colorCmp < colorMossbeards;
}

Outcome TargetConstructor::changeColor(std::size_t row) {
    if (!hasColorButton(row)) throw Refusal("Only a goal of jewels has a colour");
    TrComponent& goal = component(row);
    // Goes round the colours from 1 to colorMossbeards - 1 and keeps both fields equal. With
    // colorMossbeards at 7, colour 3 gives 3 % 6 + 1 = 4 and colour 6 gives 6 % 6 + 1 = 1.
    goal.color = goal.colorCmp = goal.colorCmp % (colorMossbeards - 1) + 1;
    return "The goal collects colour " + std::to_string(goal.colorCmp);
}

Outcome TargetConstructor::changeTypeGrabElement(std::size_t row) {
    // Only the kind changes; both colour fields keep their values.
    component(row).typeElement = TypeElement::GRAB;
    return "The goal collects the first collectable";
}

std::string TargetConstructor::stepInjects(std::size_t row) const {
    std::string text;
    // A missing component or missing steps read as an empty list, and the level is not touched.
    for (int step : setting(row).component.value_or(TrComponent()).stepsEjection.value_or(Steps()))
        text += (text.empty() ? "" : ",") + std::to_string(step);
    return text;
}

// Collects the steps aside and stores them only at the end, so a refusal leaves the old ones. From
// "5,10,x,20" it stores 5 and 10 and reports "x,20" as not read. Empty text stores an empty list.
Outcome TargetConstructor::updateStepInjection(std::size_t row, std::string_view text) {
    Steps steps;
    std::string_view rest = platform::trimmed(text);
    while (!rest.empty()) {
        const std::string_view part = rest.substr(0, rest.find(','));
        if (!isNumber(platform::trimmed(part))) break;
        if (steps.full()) throw Refusal("A goal has " + countText(Steps::most, "step") + " at most");
        steps.push_back(Steps::value_type(parseCount(part, 0, mostStep)));
        // Takes the comma away with the part. The last part has no comma, and without the minimum
        // more would be removed than is left.
        rest.remove_prefix(std::min(part.size() + 1, rest.size()));
    }
    component(row).stepsEjection = steps;
    return both("The goal has " + countText(steps.size(), "step"),
                rest.empty() ? "" : '"' + std::string(rest) + "\" was not read");
}

// `idx` counts from 0 and must name a step that is there: this changes steps but adds none. An
// empty field sets the step to 0.
Outcome TargetConstructor::changeStepInjection(std::size_t idx, std::string_view text) {
    std::optional<Steps>& steps = component(0).stepsEjection;
    if (!steps || idx >= steps->size()) throw Refusal("The goal has no step " + std::to_string(idx));
    (*steps)[idx] = Steps::value_type(parseInt(text, mostStep));
    return "The goal's steps: " + stepInjects(0);
}

// ---------------------------------------------------------------------------------------------------

TrSetting& TargetConstructor::setting(std::size_t row) const {
    // `row` goes down only at ELEMENT goals, as && stops at other types. With SCORE, ELEMENT,
    // ELEMENT and row 1, the first ELEMENT lowers it to 0 and the second is returned.
    for (TrSetting& setting : _level.levelTarget.configuration)
        if (setting.type == TypeTrSetting::ELEMENT && row-- == 0) return setting;
    throw Refusal("There is no such goal");
}

// An opened level may have a goal that doesn't say what it collects.
TrComponent& TargetConstructor::component(std::size_t row) const {
    std::optional<TrComponent>& component = setting(row).component;
    // An empty component is put into the level itself, so that callers can assign to its fields at
    // once.
    return component ? *component : component.emplace();
}

// Returns the entry in the list and not the parameter, so that changeAmount can go on to write to
// it.
TrSetting& TargetConstructor::add(TrSetting setting) {
    Settings& settings = _level.levelTarget.configuration;
    if (settings.full()) throw Refusal("A level has " + countText(Settings::most - 1, "goal") + " at most");
    setting.afterRead();
    return settings.push_back(setting);
}

// An opened level may lack the goal of its kind.
Outcome TargetConstructor::changeAmount(TypeTrSetting type, int amount) {
    TrSetting* setting = _level.levelTarget.findSetting(type);
    // Both branches give a reference into the level, so the amount doesn't land in a copy. Callers
    // have parsed the amount by now, so refused text adds no goal.
    return setAmount(setting ? *setting : add({.type = type}), amount);
}

Outcome validMussbeards(LevelConfig& config) {
    for (TrSetting& setting : config.levelTarget.configuration) {
        if (setting.type != TypeTrSetting::ELEMENT || !setting.component) continue;
        if (setting.component->colorCmp != colorMossbeards) continue;
        // Kept for the comparison below: a goal that already has these values gives an empty
        // outcome, so a second call reports nothing. Either way the search ends at this goal.
        const TrSetting before = setting;
        setting.component->typeElement = TypeElement::MOSSBEARDS;
        setting.complete = false;
        setting.optional = true;
        setting.needToCollected = 0;
        return setting == before ? "" : "The goal of colour 7 became an optional count of mossy stones";
    }
    return "";
}

}  // namespace tools
