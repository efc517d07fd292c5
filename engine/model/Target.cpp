/*
 * Counts what has been collected against a level's goals and derives completion, stars and
 * progress from it. The incValue overloads pick a setting, and its setCollected caps the count and
 * updates that setting's flag. checkTarget and checkStars read these results, so they have to run
 * after the counts change. The player's score is itself a setting, USER_SCORE, which feeds the
 * stars and, for some target types, a SCORE goal as well.
 */
#include "engine/model/Target.h"

#include <algorithm>

#include "platform/data/Record.h"

namespace engine {

BOOST_DESCRIBE_STRUCT(TrComponent, (), (colorCmp, typeElement, stepsEjection, color))
BOOST_DESCRIBE_STRUCT(TrSetting, (), (complete, optional, type, component, needToCollected, collected, leftOfCollected))
BOOST_DESCRIBE_STRUCT(TrLimitation, (), (type, optional, extraValue, baseValue, currentValue, howMuchLeft, howMuchTake))
BOOST_DESCRIBE_STRUCT(StarBorder, (), (complet, numberPoints))
BOOST_DESCRIBE_STRUCT(Target, (), (complete, type, limitation, stars, configuration, userScore))

const platform::Type& typeOf(const TrComponent*) {
    // The position in the ejection list is left out of the record. The colour is read-only there
    // because showColors derives it from colorCmp.
    return platform::record<TrComponent, platform::LeftOut<&TrComponent::indexEjection>>(
        "TrComponent", {{"color", platform::ReadOnly}});
}
const platform::Type& typeOf(const TrSetting*) { return platform::record<TrSetting>("TrSetting"); }
const platform::Type& typeOf(const TrLimitation*) { return platform::record<TrLimitation>("TrLimitation"); }
const platform::Type& typeOf(const StarBorder*) { return platform::record<StarBorder>("StarBorder"); }
const platform::Type& typeOf(const Target*) { return platform::record<Target>("Target"); }

// Gives -1 both without a list and once the index has run past its end.
int TrComponent::getStepsEnjection() const {
    return stepsEjection && indexEjection < stepsEjection->size() ? (*stepsEjection)[indexEjection] : -1;
}

// An optional setting counts without a cap and its complete flag is not touched. Otherwise a value
// of 12 against a need of 10 is stored as 10 and completes the goal, a later lower value clears
// the flag again, and a need of 0 is complete at once.
void TrSetting::setCollected(std::int32_t value) {
    collected = std::max(value, 0);
    if (optional) return;
    collected = std::min(collected, needToCollected);
    complete = collected == needToCollected;
}

// `procent` is this goal's share of the whole. With a share of 0.25 and 5 of 20 collected the
// result is 0.0625; a goal that needs nothing yields its full share.
double TrSetting::calculateProgress(double procent) const {
    if (optional) return 0;
    return needToCollected > 0 ? procent / needToCollected * collected : procent;
}

void TrSetting::reset() {
    if (component) component->reset();
    // Going through setCollected also recomputes the complete flag of a goal that is not optional.
    setCollected(0);
}

double TrLimitation::calculateProgress(double procent) const {
    if (optional) return 0;
    return baseValue > 0 ? procent / baseValue * howMuchTake() : procent;
}

bool TrLimitation::decValue() {
    if (currentValue == 0) return false;
    --currentValue;
    return true;
}

std::string StarBorder::text() const {
    return std::string("StarBorder [ complet = ") + (complet ? "True" : "False") +
           ",  numberPoints = " + std::to_string(numberPoints) + " ]";
}

// Being optional, the score counter neither blocks completion nor weighs in the progress. Each
// call appends another entry, of which findSetting sees only the first.
void Target::defaultConfiguration() { configuration.push_back({.optional = true, .type = TypeTrSetting::USER_SCORE}); }

std::optional<TrSetting> Target::userScore() const {
    const TrSetting* setting = findSetting(TypeTrSetting::USER_SCORE);
    return setting ? std::optional(*setting) : std::nullopt;
}

std::int32_t Target::score() const {
    const TrSetting* setting = findSetting(TypeTrSetting::USER_SCORE);
    return setting ? setting->collected : 0;
}

void Target::resetProgress() {
    complete = false;
    limitation.reset();
    for (StarBorder& star : stars) star.complet = false;
    for (TrSetting& setting : configuration) setting.reset();
}

void Target::checkTarget() {
    // With no mandatory setting the condition holds at once, since all_of is true for an empty
    // range.
    complete = std::all_of(configuration.begin(), configuration.end(),
                           [](const TrSetting& setting) { return setting.optional || setting.complete; });
}

void Target::checkStars() {
    for (StarBorder& star : stars) star.checkStart(score());
}

double Target::calculateProgress() const {
    // The limitation weighs as much as one goal. A mandatory limitation and three mandatory goals
    // get 0.25 each, so a half-collected goal adds 0.125.
    int important = !limitation.optional;
    for (const TrSetting& setting : configuration) important += !setting.optional;
    if (important == 0) return 0;

    double procent = 1.0 / important;
    double progress = limitation.calculateProgress(procent);
    for (const TrSetting& setting : configuration) progress += setting.calculateProgress(procent);
    return progress;
}

// Returns the raw collected amount, not a fraction; its unit depends on the target type, such as
// points or floors.
int Target::calculationProgressValue() const {
    auto collectedOf = [](const TrSetting* setting) { return setting ? setting->collected : 0; };
    int sum = 0;
    switch (type) {
        case TypeTarget::HIGHT_SCORE: return collectedOf(findSetting(TypeTrSetting::SCORE));
        case TypeTarget::CLEAR_FLOOR: return collectedOf(findSetting(TypeTrSetting::FLOOR));
        case TypeTarget::RECIPE:
            for (const TrSetting& setting : configuration)
                if (setting.type == TypeTrSetting::ELEMENT) sum += setting.collected;
            return sum;
        case TypeTarget::RECIPE_SPECIAL:
            for (TypeElement kind : collectableKinds) sum += collectedOf(findSettingByArgs(0, kind));
            return sum;
        default: return 0;
    }
}

// The fraction of the goal that one step is worth. For a score goal of 1000 and 50 points a jewel
// it is 0.05; for a floor goal of 40 it is 0.025. A total need of 0 gives 0 and avoids the
// division.
float Target::calculationPercentStep(int pointsOfJewel) const {
    auto needOf = [](const TrSetting* setting) { return setting ? setting->needToCollected : 0; };
    int worth = 1;
    int need = 0;
    switch (type) {
        case TypeTarget::HIGHT_SCORE:
            worth = pointsOfJewel;
            need = needOf(findSetting(TypeTrSetting::SCORE));
            break;
        case TypeTarget::CLEAR_FLOOR: need = needOf(findSetting(TypeTrSetting::FLOOR)); break;
        case TypeTarget::RECIPE:
            for (const TrSetting& setting : configuration)
                if (setting.type == TypeTrSetting::ELEMENT) need += setting.needToCollected;
            break;
        case TypeTarget::RECIPE_SPECIAL:
            for (TypeElement kind : collectableKinds) need += needOf(findSettingByArgs(0, kind));
            break;
        default: break;
    }
    return need > 0 ? float(worth) / float(need) : 0;
}

// The result tells whether a goal took the value, not whether anything changed: a USER_SCORE value
// can raise the score and still return false.
bool Target::incValue(TypeTrSetting kind, std::int32_t value) {
    TrSetting* setting = findSetting(kind);
    if (kind == TypeTrSetting::USER_SCORE) {
        if (setting) setting->setCollected(setting->collected + value);
        // Where the score is the goal, it counts there too.
        bool isGoal = type == TypeTarget::HIGHT_SCORE || type == TypeTarget::STANDOFF;
        // From here on `setting` is the SCORE goal instead of the score counter, so the shared
        // lines at the end add the same value a second time, to the goal.
        setting = isGoal ? findSetting(TypeTrSetting::SCORE) : nullptr;
        if (!setting) return false;
    } else if (!setting || setting->complete) {
        return false;
    }
    setting->setCollected(setting->collected + value);
    return true;
}

bool Target::incValue(int color, TypeElement typeElement, std::int32_t value) {
    for (TrSetting& setting : configuration) {
        // What a finished goal no longer needs goes to the next one of its kind.
        if (setting.type != TypeTrSetting::ELEMENT || setting.complete) continue;
        if (!setting.isValidElement(color, typeElement)) continue;
        // The whole value goes to this one setting. At 9 of 10 a mandatory goal takes 1 out of a
        // value of 3, and the remaining 2 are not passed on.
        setting.setCollected(setting.collected + value);
        return true;
    }
    return false;
}

TrSetting* Target::findSetting(TypeTrSetting kind) {
    for (TrSetting& setting : configuration)
        if (setting.type == kind) return &setting;
    return nullptr;
}

// Unlike incValue, this also finds finished settings, which the progress totals need.
TrSetting* Target::findSettingByArgs(int color, TypeElement kind) {
    for (TrSetting& setting : configuration)
        if (setting.type == TypeTrSetting::ELEMENT && setting.isValidElement(color, kind)) return &setting;
    return nullptr;
}

// Clears only the target's flag and the stars. The settings keep their counts and their own flags,
// so checkTarget on the copy can set it complete again; resetProgress is the one that starts from
// zero.
Target Target::clone() const {
    Target copy = *this;
    copy.complete = false;
    for (StarBorder& star : copy.stars) star.complet = false;
    return copy;
}

void Target::showColors(const ColorRotation& rotation) {
    // Starts from colorCmp, not from the colour shown last, so repeated calls do not add up
    // rotations.
    for (TrSetting& setting : configuration)
        if (setting.component) setting.component->color = rotation.shown(setting.component->colorCmp);
}

int Target::getStarsCount() const {
    return int(std::count_if(stars.begin(), stars.end(), [](const StarBorder& star) { return star.complet; }));
}

// Works from the borders alone and ignores the stored flags. The comparison is strict: a score of
// 1000 does not count a border of 1000, 1001 does.
int Target::getStarsCount(std::int32_t score) const {
    return int(
        std::count_if(stars.begin(), stars.end(), [&](const StarBorder& star) { return star.numberPoints < score; }));
}

}  // namespace engine
