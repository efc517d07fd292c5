/*
 * Answers questions about the tutorials in `tutorialLevels` and keeps the completed ones in the
 * database. Lookups by number, id or reward walk the list, and the questions about category and
 * power-up build on them. `setTutorialProgress` matches the server's marks with the list, so the
 * list must be filled first. Whether a tutorial is completed is then read from the database.
 */
#include "app/models/TutorialModel.h"

#include <algorithm>
#include <iterator>

#include "app/models/AppModelScope.h"
#include "app/models/Lookup.h"

namespace app {

const TutorialLevel* TutorialModel::getTutorialLevel(int levelNumber) const {
    // The last match wins: with the level numbers 2, 3, 3 a search for 3 gives the third tutorial.
    // `getTutorialById` has its own search and does not follow this rule.
    const TutorialLevel* last = nullptr;
    for (const TutorialLevel& tutorial : tutorialLevels)
        if (tutorial.number == levelNumber) last = &tutorial;
    return last;
}

const TutorialLevel* TutorialModel::getTutorialById(int id) const {
    return findBy(tutorialLevels, &TutorialLevel::id, id);
}

int TutorialModel::getTutorialIdxById(int id) const {
    const TutorialLevel* tutorial = getTutorialById(id);
    // The difference of two pointers into the vector is the index, which holds because its
    // elements lie side by side.
    return tutorial ? int(tutorial - tutorialLevels.data()) : -1;
}

// Compares the ids that rewards have at present, which `nameReward` may have changed.
const TutorialLevel* TutorialModel::findTutorialLevelByReward(const Reward& reward) const {
    for (const TutorialLevel& tutorial : tutorialLevels)
        if (tutorial.reward && tutorial.reward->id == reward.id) return &tutorial;
    return nullptr;
}

std::shared_ptr<Reward> TutorialModel::nameReward(const protocol::UserTutorialReward& earned) const {
    const TutorialLevel* tutorial = getTutorialById(earned.tutorial_id);
    if (!tutorial || !tutorial->reward) return nullptr;
    // The method is const, yet this changes the reward that the list shares.
    // `findTutorialLevelByReward` finds it by the new id afterwards.
    tutorial->reward->id = earned.id;
    return tutorial->reward;
}

std::vector<TutorialLevel> TutorialModel::getTutorialLevelsByCategory(TutorialCategoryType category) const {
    std::vector<TutorialLevel> found;
    std::ranges::copy_if(tutorialLevels, std::back_inserter(found),
                         [&](const TutorialLevel& tutorial) { return tutorial.categoryType == category; });
    return found;
}

TutorialCategoryType TutorialModel::getTutorialLevelCategory(int levelNumber) const {
    const TutorialLevel* tutorial = getTutorialLevel(levelNumber);
    return tutorial ? tutorial->categoryType : TutorialCategoryType::None;
}

bool TutorialModel::hasTutorialLevelCategory(TutorialCategoryType category, int levelNumber) const {
    // Without the first check a level that has no tutorial would match the category `None`.
    return isTutorialLevel(levelNumber) && getTutorialLevelCategory(levelNumber) == category;
}

PowerUpType TutorialModel::getTutorialLevelPowerUp(int levelNumber) const {
    const TutorialLevel* tutorial = getTutorialLevel(levelNumber);
    return tutorial && tutorial->type == TutorialLevelType::Powerup ? tutorial->powerUpType : PowerUpType::None;
}

bool TutorialModel::hasTutorialLevelPowerUp(int levelNumber, PowerUpType power) const {
    // `None` stands for no tutorial as well as for one of another type, so it must not count as a
    // match.
    return power != PowerUpType::None && getTutorialLevelPowerUp(levelNumber) == power;
}

void TutorialModel::setTutorialProgress(const protocol::List<protocol::UserTutorialData>& tutorialItems) {
    // An absent list leaves the stored marks alone, while an empty one clears them.
    if (!tutorialItems) return;
    SqlGameService& database = _app.sqlGameService;
    // Deleting and refilling succeed or fail together, so a failure half way keeps the old marks.
    database.transaction([&] {
        database.deleteAllTutorialsResult();
        for (const protocol::UserTutorialData& item : *tutorialItems) {
            if (item.completion_state != _app.constantsData.tutorialCompletionStateCompleted) continue;
            // The level number comes from the static data, the server's item is matched by its id
            // alone.
            if (const TutorialLevel* tutorial = getTutorialById(item.tutorial_id))
                database.setTutorialCompleted(tutorial->id, tutorial->number);
            else
                logSkipped("an unknown tutorial", item.tutorial_id);
        }
    });
}

bool TutorialModel::hasTutorialCompleted(int levelNumber) const {
    return _app.sqlGameService.hasTutorialLevel(levelNumber);
}

bool TutorialModel::isTutorialLevelAndNotCompleted(int levelNumber) const {
    return isTutorialLevel(levelNumber) && !hasTutorialCompleted(levelNumber);
}

bool TutorialModel::isTutorialLevelAndNotCompleted() const {
    return isTutorialLevelAndNotCompleted(_app.inGameModel.levelNumber);
}

std::optional<std::vector<TutorialMark>> TutorialModel::getAllTutorialCompleted() const {
    std::vector<TutorialMark> marks;
    for (const SqlTutorialLevel& row : _app.sqlGameService.getAllTutorials()) marks.push_back({row.LevelNumber});
    // An empty list is reported as absent, so callers have one case to test.
    if (marks.empty()) return std::nullopt;
    return marks;
}

}  // namespace app
