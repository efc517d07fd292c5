#pragma once

#include <vector>

#include "platform/data/Rng.h"
#include "platform/render/SpriteRenderer.h"

// What moves in the map's sky. Lengths are units of the canvas, in which a sprite stands at scale 100.
namespace ui {

// Each has chance of its own, seeded by the world's.
class MapProp : public platform::Component {
protected:
    void created() override;
    float random(float from, float to) { return platform::mix(from, to, float(_random.fraction())); }

    platform::Rng _random;
};

// Sways slowly around its place.
class CloudsMoving : public MapProp {
protected:
    void started() override;
    void update() override;

private:
    platform::Vec3 _home;
    float _speed = 0, _amount = 0, _timer = 0;
};

// Drifts to the left, and comes back from the right as another cloud.
class FreeClouds : public MapProp {
public:
    static constexpr float edge = 1350;

    platform::Handle<platform::SpriteRenderer> spriteRenderer;
    std::vector<const platform::Picture*> clouds;

protected:
    void started() override;
    void update() override;

private:
    void setUp(float x);

    float _speed = 30, _startHeight = 0;
    platform::Vec3 _scale;
};

// Flashes now and then.
class StarShine : public MapProp {
public:
    platform::Handle<platform::SpriteRenderer> spriteRenderer;
    platform::Colour startColor, endColor;

protected:
    void started() override;
    void update() override;

private:
    void setUp();

    float _wait = 0, _timer = 0, _duration = 0;
    float _minSize = 0, _maxSize = 0, _rotationSpeed = 0;
};

const platform::Type& typeOf(const CloudsMoving*);
const platform::Type& typeOf(const FreeClouds*);
const platform::Type& typeOf(const StarShine*);

}  // namespace ui
