#include "Field.h"
#include "tools/soak/level/LevelRun.h"

namespace level {
namespace {

struct DisturbedLevels : Field {};

// Whatever a player or a screen asks for, and whenever: the field stands it, and the next level is played as if nothing
// had happened.
TEST_F(DisturbedLevels, ArePlayedToTheirEnd) {
    auto countElements = [&] {
        int count = 0;
        _controller->actors().forEach(EntityLabels::ElementActor, [&](GameActor&) { ++count; });
        return count;
    };
    tools::LevelRun run(_program->scenes().assets(), 1,
                        {.game = game(),
                         .field = _controller->fieldSettings,
                         .frame = [&] { _program->world().step(1.f / 60); },
                         .elements = countElements,
                         .actors = [&] { return int(_controller->actors().inUse()); }});
    for (int level = 3; level <= 60; level += 3) {  // level_soak takes them all
        run.disturb(level, 500);
        run.play(level);
    }
}

}  // namespace
}  // namespace level
