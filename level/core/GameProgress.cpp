#include "level/core/GameProgress.h"

#include <algorithm>
#include <optional>

#include "level/core/GameContext.h"

namespace level {

using engine::TrSetting;
using engine::TypeElement;
using engine::TypeModified;
using engine::TypeTrSetting;

GameProgress::GameProgress(GameContext& context) : _context(context), _progress(context.models.gameProgress) {}

void GameProgress::begin(const engine::Target& target) {
    _progress = {};
    _progress.playerMovesCount = target.limitation.baseValue;
    _progress.playerScoresCount = target.score();
    _progress.playerScoresStars.assign(target.stars.begin(), target.stars.end());
    if (const auto* scores = target.findSetting(TypeTrSetting::SCORE)) _progress.targetScoresProgress = *scores;
    if (const auto* floors = target.findSetting(TypeTrSetting::FLOOR)) _progress.targetFloorsProgress = *floors;
    for (const TrSetting& setting : target.configuration)
        if (setting.type == TypeTrSetting::ELEMENT) _progress.targetElementsProgress.push_back(setting);
}

void GameProgress::changePlayerMoves(int deltaCount, MovesChangeType changeType) {
    int& moves = _progress.playerMovesCount;
    moves = std::max(moves + deltaCount, 0);
    _context.events.playerMovesCountChangedSignal.dispatch(moves, deltaCount, changeType);
}

void GameProgress::changePlayerScores(int deltaCount) {
    const int scores = _progress.playerScoresCount = std::max(_progress.playerScoresCount + deltaCount, 0);
    std::vector<int> reached;
    std::vector<int>& indexes = _progress.playerScoresStarsIndexes;
    if (!_progress.playerScoresStarsSuccess) {
        for (int i = 0; i < int(_progress.playerScoresStars.size()); ++i)
            if (_progress.playerScoresStars[std::size_t(i)].numberPoints <= scores &&
                std::ranges::count(indexes, i) == 0)
                reached.push_back(i);
        indexes.insert(indexes.end(), reached.begin(), reached.end());
        _progress.playerScoresStarsSuccess = indexes.size() == _progress.playerScoresStars.size();
    }
    const auto isOn = _context.thisPlay();
    _context.events.playerScoresCountChangedSignal.dispatch(scores, !reached.empty(), reached,
                                                            _progress.playerScoresStarsSuccess);
    if (isOn()) updateTargetScoresProgress(deltaCount);
}

void GameProgress::updateTargetScoresProgress(int deltaCount) {
    std::optional<TrSetting>& progress = _progress.targetScoresProgress;
    if (!progress || progress->complete) return;
    progress->setCollected(progress->collected + deltaCount);
    _context.events.targetScoresProgressChangedSignal.dispatch(deltaCount, TrSetting(*progress));
}

void GameProgress::updateTargetFloorsProgress(const engine::ActionUnitSub& packageUnitSubstrate) {
    std::optional<TrSetting>& progress = _progress.targetFloorsProgress;
    const TypeModified modified = packageUnitSubstrate.typeModified;
    if (!progress || progress->complete || !packageUnitSubstrate.substrate) return;
    if (modified != TypeModified::DELETE && modified != TypeModified::UPDATE) return;
    progress->setCollected(progress->collected + 1);
    _context.events.targetFloorsProgressChangedSignal.dispatch(*packageUnitSubstrate.substrate, TrSetting(*progress));
}

namespace {

// Collectables count whenever they leave, the others only when the engine says so.
bool isCounted(const engine::ActionUnit& unit, TypeElement type) {
    if (engine::isCollectable(type)) return true;
    switch (type) {
        case TypeElement::JEWEL:
        case TypeElement::MOSSBEARDS:
        case TypeElement::STONE:
        case TypeElement::STOPPER: return unit.isChangeRecipeTarget;
        default: return false;
    }
}

}  // namespace

void GameProgress::updateTargetElementsProgress(const engine::ActionUnit& packageUnit) {
    const std::optional<engine::GElement>& element =
        packageUnit.lastState ? packageUnit.lastState : packageUnit.element;
    if (packageUnit.typeModified != TypeModified::DELETE || !element) return;
    if (!isCounted(packageUnit, element->type())) return;
    for (TrSetting& setting : _progress.targetElementsProgress) {
        if (!setting.component || setting.component->typeElement != element->type() ||
            setting.component->color != element->color)
            continue;
        if (setting.complete) return;
        setting.setCollected(setting.collected + 1);
        return _context.events.targetElementsProgressChangedSignal.dispatch(*element, TrSetting(setting));
    }
}

}  // namespace level
