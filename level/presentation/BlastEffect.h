#pragma once

#include <vector>

#include "level/core/EffectAnimation.h"
#include "level/presentation/ActorManagerService.h"
#include "level/presentation/Views.h"

namespace level {

// Runs out from a blast over the pieces around it.
struct BlastWave {
    float start = 0;  // seconds after the effect's own start
    float speed = 0;  // cells a second
    float reach = 0;  // cells; the weaker, the farther
};

// An effect that shakes what stands around it: its wave pushes each piece away, and the piece swings back into its
// cell. It moves the parts of a view, as the view itself may be falling.
class BlastEffect : public EffectAnimation {
public:
    BlastEffect(GameContext& context, ActorManagerService& actors, BlastWave wave, platform::Vec2 line)
        : EffectAnimation(context), _actors(actors), _wave(wave), _line(line) {}

protected:
    void run() override;
    void tickEnter(float deltaTime) override;
    void release() override;

private:
    struct Pushed {
        ActorHandle<ElementView> view;
        platform::Vec2 push;
        float start, time;
    };

    ActorManagerService& _actors;
    BlastWave _wave;
    platform::Vec2 _line;  // the direction in which the whole blast runs; none for one that goes out from a point
    std::vector<Pushed> _pushed;
};

}  // namespace level
