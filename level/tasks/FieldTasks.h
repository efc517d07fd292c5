#pragma once

#include "level/core/GameContext.h"

namespace level {

// Builds what stands still on the field, once for a level: the backdrop and the tiles.
class PrepareFieldTask : public GameTask {
public:
    explicit PrepareFieldTask(GameContext& context) : GameTask(context) { setOneShot(true); }

protected:
    void execute() override;
};

// Shows what a play begins with: floors and elements.
class PresetFieldTask : public GameTask {
public:
    explicit PresetFieldTask(GameContext& context) : GameTask(context) { setOneShot(true); }

protected:
    void execute() override;
};

// Sets the turn loop going after its delay: with the first fill, or, when play goes on after extra moves, with another
// look at the goal.
class StartGamePlayTask : public GameTask {
public:
    StartGamePlayTask(GameContext& context, bool isContinue, float delay) : GameTask(context), _isContinue(isContinue) {
        setOneShot(true);
        setDelay(delay);
    }

protected:
    void execute() override;

private:
    bool _isContinue;
};

}  // namespace level
