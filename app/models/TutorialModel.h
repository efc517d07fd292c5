#pragma once

#include <optional>
#include <vector>

#include "app/models/Records.h"
#include "app/protocol/UserData.h"
#include "engine/model/Types.h"

namespace app {

struct AppModelScope;

// The tutorials of the static data, and the flags that the screens share. Which are completed stands in the database.
// Pointers into it are good until static data is applied again.
class TutorialModel {
public:
    static constexpr int tutorialLevelsCount = 5;  // the opening stretch

    explicit TutorialModel(AppModelScope& app) : _app(app) {}

    std::vector<TutorialLevel> tutorialLevels;

    bool isNeedTutorial = false;
    bool isGameTutorialStarted = false;  // on the field
    bool isUITutorialEnabled = false;    // an arrow points at a control
    bool isNeedTutorialArrowAfterLevel = false;
    bool isHardTutorialComplete = false;  // both are set by `PlayerController::isTutorialCompleted`
    bool isSoftTutorialComplete = false;
    engine::TypeTutorial typeTutorial = engine::TypeTutorial::NO_TYPE;  // of the running step

    bool isTutorialEnabled() const { return isGameTutorialStarted || isUITutorialEnabled; }
    bool isNeedTutorialByType(engine::TypeTutorial type) const { return isNeedTutorial && typeTutorial == type; }
    static bool isTutorialLevels(int levelNumber) { return levelNumber <= tutorialLevelsCount; }

    const TutorialLevel* getTutorialLevel(int levelNumber) const;
    bool isTutorialLevel(int levelNumber) const { return getTutorialLevel(levelNumber) != nullptr; }
    const TutorialLevel* getTutorialById(int id) const;
    int getTutorialIdxById(int id) const;  // -1 for an unknown one
    const TutorialLevel* findTutorialLevelByReward(const Reward& reward) const;
    // What the tutorial pays, which has the server's id from now on. Null where it pays nothing.
    std::shared_ptr<Reward> nameReward(const protocol::UserTutorialReward& earned) const;
    std::vector<TutorialLevel> getTutorialLevelsByCategory(TutorialCategoryType category) const;

    TutorialCategoryType getTutorialLevelCategory(int levelNumber) const;
    bool hasTutorialLevelCategory(TutorialCategoryType category, int levelNumber) const;
    PowerUpType getTutorialLevelPowerUp(int levelNumber) const;
    bool hasTutorialLevelPowerUp(int levelNumber, PowerUpType power) const;

    // The server's completed tutorials take the place of the stored ones.
    void setTutorialProgress(const protocol::List<protocol::UserTutorialData>& tutorialItems);
    bool hasTutorialCompleted(int levelNumber) const;
    bool isTutorialLevelAndNotCompleted(int levelNumber) const;
    bool isTutorialLevelAndNotCompleted() const;                               // the level that is played
    std::optional<std::vector<TutorialMark>> getAllTutorialCompleted() const;  // absent while there is none

private:
    AppModelScope& _app;
};

}  // namespace app
