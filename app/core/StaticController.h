#pragma once

namespace app {

struct AppModelScope;
class TimeLifeController;

// Turns the document in the static model into constants, levels, tutorials, rewards and things to buy.
class StaticController {
public:
    StaticController(AppModelScope& app, TimeLifeController& lives) : _app(app), _lives(lives) {}

    void applyData();             // in place of what an earlier document gave; levels lose their results
    int currentPlatform() const;  // the server's code for our store

private:
    void applyConstants();
    void applySocialRewards();
    void applyRewards();
    void applyLevels();

    AppModelScope& _app;
    TimeLifeController& _lives;
};

}  // namespace app
