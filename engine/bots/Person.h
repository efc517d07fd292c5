#pragma once

#include <array>
#include <optional>
#include <vector>

#include "engine/core/CoreLoop.h"

namespace engine {

// Who plays a level. The persons see what a person sees.
enum class Bot {
    Random,    // any move that the search offers: the least that a level must bear
    Beginner,  // a person who takes what catches his eye: boosters, and matches near the last one
    Learner,   // the same, but he minds the goal
    Regular,   // a person who takes what looks best for the goal, and overlooks one move in four
    Careful    // looks two moves ahead, and knows what will fall in
};

// Chooses moves as a person does: by the board as it stands and by what a swap itself takes off it, never by what falls
// in or follows. One person plays one level.
class Person {
public:
    Person(CoreLogic& core, CoreLoop& loop, Bot who) : _core(core), _loop(loop), _who(who) {}

    // For a board at rest that has a move.
    std::array<PVector2, 2> choose(platform::Rng& rng);

private:
    struct Seen;

    std::vector<Seen> look();
    const Seen* tempted(const std::vector<Seen>& moves, platform::Rng& rng) const;
    const Seen* best(const std::vector<Seen>& moves, platform::Rng& rng) const;

    CoreLogic& _core;
    CoreLoop& _loop;
    Bot _who;
    std::optional<PVector2> _last;  // where he moved last, and looks first
};

}  // namespace engine
