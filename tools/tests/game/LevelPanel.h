#pragma once

#include <vector>

#include "level/setup/GameController.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/Slider.h"

namespace tools {

// What the player keeps an eye on beside the board: the moves, the points with their stars, and what is left to do.
class LevelPanel : public platform::Component {
public:
    // Set in the scene.
    platform::Handle<level::GameController> game;
    platform::Handle<platform::Label> moves;
    platform::Handle<platform::Label> scores;
    platform::Handle<platform::Slider> progress;  // an equal part for each star
    std::vector<platform::Handle<platform::Object>> stars;
    platform::Handle<platform::Object> goals;
    platform::Template goal;                    // an Image and a Label
    const platform::Picture* points = nullptr;  // stands for a goal of points

    void showGoals(const engine::Target& target);  // of a level that begins
    int scoresShown() const { return _scoresShown; }
    int reachedStars() const;

protected:
    void update() override;

private:
    struct Goal {
        platform::Handle<platform::Label> count;
        platform::Handle<platform::Object> tick;
        int left = -1;
    };

    void addGoal(const platform::Picture* picture);
    void showMoves(int count);
    void showScores(int count);
    void showLeft(Goal& goal, int left);
    float wayToLastStar() const;  // from 0 to 1
    const std::vector<engine::StarBorder>& borders() const;

    engine::TypeTarget _typeTarget{};
    std::vector<Goal> _goals;
    int _movesShown = -1;
    int _scoresShown = -1;
};
const platform::Type& typeOf(const LevelPanel*);

}  // namespace tools
