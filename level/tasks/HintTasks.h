#pragma once

#include <vector>

#include "level/tasks/TimelineTask.h"

namespace level {

// Runs as long as the level does. When the player has done nothing for a while in his turn, it asks for a hint, and
// then for another from time to time.
class WatchPlayerActivityTask : public GameTask {
public:
    using GameTask::GameTask;

protected:
    void tickEnter(float deltaTime) override;

private:
    bool watchInactivity(float lastActivityDelay);
    bool watchHintsTime(int hintsCount, double lastHintsTime, float intervalTime) const;
    void watchMatchHints();
    void watchTutorialHints();
};

// Shakes a possible move and lets it shine; in one turn always the same.
class MatchHintTask : public TimelineTask {
public:
    MatchHintTask(GameContext& context, std::vector<engine::StepMatch> possibleMatches)
        : TimelineTask(context), _possibleMatches(std::move(possibleMatches)) {}

protected:
    void run() override;

private:
    std::vector<engine::StepMatch> _possibleMatches;
};

// The screens around the level show what a tutorial's step wants; here nothing is to be seen.
class TutorialHintTask : public GameTask {
public:
    using GameTask::GameTask;

protected:
    void run() override;
};

}  // namespace level
