/*
 * Keeps the tutorial's steps beside a saved copy, and comparing the two tells whether anything is
 * unsaved. Buttons step a type or a power-up on to the next one, and each change of type sets the
 * power-up anew. The cell picker remembers a step's index and which of its lists is meant, so
 * loading and removing steps have to keep it in line.
 */
#include "tools/leveltool/editors/TutorialConstructor.h"

#include <algorithm>
#include <iterator>

#include "tools/leveltool/editors/Cells.h"

namespace tools {

using engine::Direction;
using engine::PVector2;
using engine::SGTutorialConfig;
using engine::TypePower;
using engine::TypeTutorial;

namespace {

struct PowerUp {
    TypePower power;
    std::string_view text;
};
// In the order of the button.
constexpr PowerUp powerUps[] = {
    {TypePower::POWER_UP_REMOVE_ONE, "Remove One"},
    {TypePower::POWER_UP_LINE, "Line"},
    {TypePower::POWER_UP_SWAP, "Swap"},
    {TypePower::POWER_UP_AREA_3, "Area 3 at 3x3"},
    {TypePower::POWER_UP_SHUFFLE, "Shuffle"},
};

// Gives the end of the table, not null, for a power that isn't in it; callers compare with that
// before they read.
const PowerUp* findPowerUp(TypePower power) { return std::ranges::find(powerUps, power, &PowerUp::power); }

std::string stepText(std::size_t step) { return "Step " + std::to_string(step + 1); }

}  // namespace

void TutorialConstructor::loadConfig(Steps steps) {
    // Done before both copies are made, so that dropping a power-up the type doesn't use leaves
    // the document without unsaved changes.
    for (SGTutorialConfig& step : steps)
        if (!hasPowerUp(step.type)) step.activePowerUp = TypePower::NO_POWER;
    _saved = _configs = std::move(steps);
    closePicker();
}

Outcome TutorialConstructor::actionCreateConfig() {
    _configs.push_back({.type = TypeTutorial::MATCH_SET});
    return stepText(_configs.size() - 1) + " added";
}

Outcome TutorialConstructor::actionRemoveConfig(std::size_t step) {
    _configs.erase(_configs.begin() + std::ptrdiff_t(step));
    if (_picker && _picker->step == step) closePicker();
    // Later steps have moved down by one, and the picker has to follow: open at index 3, it goes
    // to 2 when index 1 is removed.
    if (_picker && _picker->step > step) --_picker->step;
    return stepText(step) + " removed";
}

Outcome TutorialConstructor::actionChangeTypeTutorial(std::size_t step) {
    SGTutorialConfig& config = _configs[step];
    // Goes through the types by their values, and after BACKLIGHT starts again at MATCH_SET.
    config.type = config.type == TypeTutorial::BACKLIGHT ? TypeTutorial::MATCH_SET : TypeTutorial(int(config.type) + 1);
    config.activePowerUp = hasPowerUp(config.type) ? TypePower::POWER_UP_SHUFFLE : TypePower::NO_POWER;
    return stepText(step) + ": " + std::string(platform::nameOf(config.type));
}

// Goes round the table: "Area 3 at 3x3" at index 3 leads to (3 + 1) % 5 = 4, "Shuffle", and from
// there to 0, "Remove One". A power outside the table stays as it is.
Outcome TutorialConstructor::actionChangeTypePowerUp(std::size_t step) {
    TypePower& power = _configs[step].activePowerUp;
    if (power == TypePower::NO_POWER)
        power = powerUps[0].power;
    else if (const PowerUp* found = findPowerUp(power); found != std::end(powerUps))
        power = powerUps[std::size_t(found - powerUps + 1) % std::size(powerUps)].power;
    return stepText(step) + ": " + std::string(converPowerUp(power));
}

Outcome TutorialConstructor::actionSelectItems(std::size_t step, CellsOfStep list) {
    // An index and a member pointer remain usable when the vector of steps moves its contents, as
    // a plain pointer to the list would not.
    _picker = {step, list};
    return stepText(step) + ": click the cells that " +
           (list == &SGTutorialConfig::inputPosition ? "the player may use" : "are lit");
}

Outcome TutorialConstructor::actionOnClickItem(PVector2 cell) {
    if (!_picker) throw Refusal("First choose a step's input cells or its lit cells");
    Cells& cells = _configs[_picker->step].*_picker->list;
    return cellText(cell) + (toggleCell(cells, cell) ? " added" : " removed");
}

const TutorialConstructor::Cells* TutorialConstructor::currList() const {
    // The pointer leads into the steps, so it shouldn't be kept across adding, removing or loading
    // them.
    return _picker ? &(_configs[_picker->step].*_picker->list) : nullptr;
}

bool TutorialConstructor::hasPowerUp(TypeTutorial type) {
    // Names the types without a power-up, so a type added to the enum counts as having one until
    // it is listed here.
    return type != TypeTutorial::MATCH_SET && type != TypeTutorial::HINT && type != TypeTutorial::BACKLIGHT;
}

std::string_view TutorialConstructor::converPowerUp(TypePower power) {
    const PowerUp* found = findPowerUp(power);
    return found != std::end(powerUps) ? found->text : "No Power";
}

std::string_view TutorialConstructor::converDirection(Direction direction) {
    constexpr std::string_view texts[] = {"LEFT", "UP", "RIGHT", "DOWN"};
    // The diagonals fall outside the four texts, and so does a negative value, which the cast
    // makes huge.
    return std::size_t(direction) < std::size(texts) ? texts[std::size_t(direction)] : "NOT DIRECTION";
}

}  // namespace tools
