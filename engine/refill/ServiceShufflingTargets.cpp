#include <algorithm>

#include "engine/refill/ServiceShufflingField.h"

// Where a shuffle plants its moves and matches for each kind of target.
namespace engine {

int ServiceShufflingField::plantByTarget(Plant plant, int count) {
    switch (_play.state.target.type) {
        case TypeTarget::HIGHT_SCORE: return plantAnywhere(plant, count);
        case TypeTarget::RECIPE: return plantByRecipe(plant, count);
        case TypeTarget::RECIPE_SPECIAL: return plantBeside(plant, count, getBootsBottomElements());
        case TypeTarget::CLEAR_FLOOR: return plantBeside(plant, count, getSubstrateElements());
        default: return 0;  // such levels get nothing planted at all
    }
}

// In the colours that the player still collects, each at most once.
int ServiceShufflingField::plantByRecipe(Plant plant, int count) {
    int missing = count;
    for (int color : getTargetsColors()) {
        if (missing == 0) break;
        missing -=
            replaceElements(plant, getElementsByColor(color), getPlaceStepMatch(ShufflePlaceType::PLACE_LEFT_TOP));
    }
    return missing;
}

int ServiceShufflingField::plantBeside(Plant plant, int count, const std::vector<int>& special) {
    int missing = count;
    for (int k = 0; k < count; ++k)
        missing -= replaceElements(plant, getElementsByAnyColor(), getPlaceStepMatch(special));
    return missing;
}

// The colours of the open goals, the least collected first; among equals in the level's order.
std::vector<int> ServiceShufflingField::getTargetsColors() const {
    std::vector<const TrSetting*> goals;
    for (const TrSetting& setting : _play.state.target.configuration)
        if (setting.type == TypeTrSetting::ELEMENT && setting.component && !setting.complete) goals.push_back(&setting);
    std::stable_sort(goals.begin(), goals.end(),
                     [](const TrSetting* a, const TrSetting* b) { return a->collected < b->collected; });
    std::vector<int> colors;
    for (const TrSetting* goal : goals) colors.push_back(goal->component->colorCmp);
    return colors;
}

// The elements below the collectables, which a match would let fall; without any below the inputs where they enter.
std::vector<int> ServiceShufflingField::getBootsBottomElements() const {
    std::vector<int> above;
    for (int cell = 0; cell < board().size(); ++cell)
        if (board()[cell].hasElement() && board()[cell].element.has(canGrab)) above.push_back(cell);
    if (above.empty())
        for (int tile : _play.layout->getInputTiles())
            if ((*_play.layout)[tile].typeTile == TypeTile::INPUT_SPECIAL) above.push_back(tile);

    std::vector<int> below;
    for (int cell : above) {
        const Tile& tile = (*_play.layout)[cell];
        const TileLink* main = tile.link(tile.findMainLink());
        if (main && main->tile >= 0 && board()[main->tile].hasElement()) below.push_back(main->tile);
    }
    return below;
}

std::vector<int> ServiceShufflingField::getSubstrateElements() const {
    std::vector<int> cells;
    for (int cell = 0; cell < board().size(); ++cell)
        if (board()[cell].hasElement() && board()[cell].floor.numberLayer > 0) cells.push_back(cell);
    return cells;
}

// The first possible move through one of the special elements; without such elements the place nearest the top left.
std::optional<StepMatch> ServiceShufflingField::getPlaceStepMatch(const std::vector<int>& special) {
    if (special.empty()) return getPlaceStepMatch(ShufflePlaceType::PLACE_LEFT_TOP);
    for (int cell : special) {
        if (!isValidElement(cell) || board()[cell].element.type() != TypeElement::JEWEL) continue;
        if (auto place = _searchSteps.findStepMatch(board(), cell, false, TypePriority::LOW)) return place;
    }
    return std::nullopt;
}

}  // namespace engine
