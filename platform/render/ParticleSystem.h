#pragma once

#include <vector>

#include "platform/data/Rng.h"
#include "platform/render/Visible.h"

namespace platform {

// Many small pictures that fly out of a place and fade away. Where two numbers are given, each particle
// takes one between them.
class ParticleSystem : public Visible {
public:
    const Picture* picture = nullptr;

    // --- when
    bool playsAtOnce = true;  // when its object becomes active
    bool loops = false;
    float delay = 0;     // seconds until the first come
    float duration = 1;  // seconds in which particles come
    float rate = 0;      // of them a second
    int burst = 0;       // and so many at once when it begins
    int most = 200;      // that live at the same time

    // --- how they begin
    Colour startColour;  // changing it changes later particles only
    Vec2 lifetime{1, 1};
    Vec2 startSize{0.3f, 0.3f};
    Vec2 speed{1, 1};
    Vec2 direction{0, 360};  // degrees against the clock from the right
    Vec2 startRotation;      // degrees
    Vec2 area;               // they begin anywhere in a box of this size
    float radius = 0;        // or that far away in their direction
    bool isLocal = false;    // they stay with the object when it moves

    // --- what becomes of them
    Vec2 gravity;                     // change of their speed in a second
    float drag = 0;                   // the part of their speed that they lose in a second
    Vec2 spin;                        // degrees a second
    std::vector<float> sizes{1};      // factors in even steps over their life
    std::vector<Colour> colours{{}};  // the same for their colour

    void play();
    void stop();  // those that live fly on
    void clear();
    bool isPlaying() const { return _isOn || !_particles.empty(); }

    void draw(Painter& painter) override;

protected:
    void created() override;
    void enabled() override;
    void update() override;
    void disabled() override;

private:
    struct Particle {
        Vec2 at, speed;
        float age, lifetime;
        float size, rotation, spin;
        Colour colour;
    };

    void add();
    float within(Vec2 range) { return mix(range.x, range.y, float(_rng.fraction())); }

    std::vector<Particle> _particles;
    std::vector<Painter::Dot> _dots;
    Rng _rng;
    bool _isOn = false;
    float _time = 0;  // since it began; below zero it waits
    float _due = 0;   // particles that should have come by now
};
const Type& typeOf(const ParticleSystem*);

}  // namespace platform
