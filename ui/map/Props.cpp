#include "ui/map/Props.h"

#include <cmath>
#include <numbers>

#include "platform/scene/Fields.h"

namespace ui {

using namespace platform;

BOOST_DESCRIBE_STRUCT(CloudsMoving, (), ())
BOOST_DESCRIBE_STRUCT(FreeClouds, (), (spriteRenderer, clouds))
BOOST_DESCRIBE_STRUCT(StarShine, (), (spriteRenderer, startColor, endColor))
const Type& typeOf(const CloudsMoving*) { return record<CloudsMoving>("CloudsMoving"); }
const Type& typeOf(const FreeClouds*) { return record<FreeClouds>("FreeClouds"); }
const Type& typeOf(const StarShine*) { return record<StarShine>("StarShine"); }

constexpr float pi = std::numbers::pi_v<float>;

void MapProp::created() { _random.reseed(world().random.next()); }

void CloudsMoving::started() {
    _home = object().position();
    _speed = random(0.011f, 0.033f);
    _amount = random(40, 55);
}

void CloudsMoving::update() {
    _timer += world().delta() * _speed;
    if (_timer > 1) _timer = 0;
    object().setPosition(_home + Vec3(_amount * std::sin(2 * pi * _timer), 0));
}

void FreeClouds::started() {
    _startHeight = object().position().y;
    _scale = object().scale();
    setUp(random(-edge, edge));
}

void FreeClouds::update() {
    object().setPosition(object().position() - Vec3(world().delta() * _speed, 0));
    if (object().position().x < -edge) setUp(edge + random(-250, 250));
}

void FreeClouds::setUp(float x) {
    if (!clouds.empty()) spriteRenderer->picture = clouds[std::size_t(_random.below(int(clouds.size())))];
    spriteRenderer->colour.a = random(0.7f, 0.84f);
    spriteRenderer->mirrored = _random.below(2) == 0;
    _speed = random(28, 36);
    const float growth = random(-15, 15);
    object().setPosition(Vec2{x, _startHeight + random(-90, 90)});
    object().setScale({_scale.x + growth, _scale.y + growth + random(-3, 3), 1});
}

void StarShine::started() {
    setUp();
    _wait = random(1, 16);
}

void StarShine::update() {
    const float delta = world().delta();
    if (_wait > 0) {
        _wait -= delta;
        return;
    }
    if (_timer > _duration) return setUp();
    _timer += delta;
    const float part = _timer / _duration, light = std::fmax(0.0f, std::sin(pi * part));
    spriteRenderer->setEnabled(true);
    spriteRenderer->colour = mix(startColor, endColor, part);
    spriteRenderer->colour.a = light;
    object().setScale(_minSize + light * _maxSize);
    object().setRotation(object().rotation() + delta * _rotationSpeed);
}

void StarShine::setUp() {
    spriteRenderer->setEnabled(false);
    _wait = random(9, 18);
    _duration = random(0.7f, 1.1f);
    _minSize = random(4, 7);
    _maxSize = random(14, 24);
    _rotationSpeed = random(220, 350);
    if (_random.below(2) == 0) _rotationSpeed = -_rotationSpeed;
    _timer = 0;
}

}  // namespace ui
