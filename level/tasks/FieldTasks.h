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

}  // namespace level
