#pragma once

#include "platform/ui/Image.h"
#include "platform/ui/Slider.h"
#include "tools/tests/game/GameTestMediator.h"

namespace tools {

// Where an element stands on a high screen and on a wide one.
struct Spot {
    platform::Vec2 anchor{0.5f, 0.5f};
    platform::Vec2 position;
    float scale = 1;
    int columns = 0;  // of its GridLayout, if it has one
};

class Placed : public platform::Component {
public:
    Spot high, wide;

protected:
    void update() override;

private:
    int _shown = -1;
};
const platform::Type& typeOf(const Placed*);

// Arms a power-up, or puts it away again.
class PowerUpButton : public platform::Component {
public:
    // Set in the scene.
    engine::TypePower typePower = engine::TypePower::NO_POWER;
    platform::Handle<GameTestMediator> mediator;
    const platform::Picture* armed = nullptr;  // instead of its own picture

    void toggle();

protected:
    void created() override;
    void update() override;

private:
    bool isArmed() const;
    const platform::Picture* _picture = nullptr;
};
const platform::Type& typeOf(const PowerUpButton*);

// Makes a game of the bench: levels begin by themselves, moves and goals are in sight, and a level that is won leads to
// the next one.
class LevelDesk : public platform::Component {
public:
    // Set in the scene.
    platform::Handle<GameTestMediator> mediator;
    platform::Handle<platform::Image> scenery;  // behind everything
    const platform::Picture* highScenery = nullptr;
    const platform::Picture* wideScenery = nullptr;
    platform::Handle<platform::Label> level;
    platform::Handle<platform::Label> moves;
    platform::Handle<platform::Label> scores;
    platform::Handle<platform::Slider> progress;  // an equal part for each star
    std::vector<platform::Handle<platform::Object>> stars;
    platform::Handle<platform::Object> goals;
    platform::Template goal;                     // an Image and a Label
    const platform::Picture* points = nullptr;   // stands for a goal of points
    platform::Handle<platform::Object> victory;  // for a second, before the fireworks
    platform::Handle<platform::Object> result;
    platform::Handle<platform::Label> resultText;
    std::string wonText, lostText;
    platform::Handle<platform::Label> resultScores;
    platform::Handle<platform::Object> next;
    std::vector<platform::Handle<platform::Object>> resultStars;

    void open(int levelNumber);
    void openNext();  // after the last one the first
    void restart();

protected:
    void started() override;
    void update() override;

private:
    struct Goal {
        platform::Handle<platform::Label> count;
        platform::Handle<platform::Object> tick;
        int left = -1;
    };

    level::GameController& game() const { return *mediator->controller->gameController; }
    void showGoals(const engine::Target& target);
    void addGoal(const platform::Picture* picture);
    void showLeft(std::size_t goal, int left);
    void showResult(bool isWon);
    void showField();
    void showProgress();
    int reachedStars() const;
    float wayToLastStar() const;  // from 0 to 1

    std::vector<platform::Connection> _connections;
    std::vector<Goal> _goals;
    platform::Vec2 _screen, _field;  // that the camera was set for
    int _unsettled = 0;              // frames until that is right
    int _levelNumber = 1;
    int _movesShown = -1;
    int _scoresShown = -1;
    bool _isWon = false;
    double _victoryEnd = 0;   // when the victory has been shown; 0 while there is none
    double _resultStart = 0;  // the same for the result, which waits a moment
};
const platform::Type& typeOf(const LevelDesk*);

// Makes the components of the bench known to scene documents.
void knowGameTest(platform::Scenes& scenes);

}  // namespace tools
