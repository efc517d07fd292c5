#include "platform/render/ParticleSystem.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "platform/scene/World.h"

namespace platform {

BOOST_DESCRIBE_STRUCT(ParticleSystem, (Visible),
                      (picture, playsAtOnce, loops, delay, duration, rate, burst, most, startColour, lifetime,
                       startSize, speed, direction, startRotation, area, radius, isLocal, gravity, drag, spin, sizes,
                       colours, play, stop, clear))
const Type& typeOf(const ParticleSystem*) { return record<ParticleSystem>("ParticleSystem"); }

namespace {

constexpr float degrees = std::numbers::pi_v<float> / 180;

Vec2 turned(float angle) { return {std::cos(angle * degrees), std::sin(angle * degrees)}; }

// The value at a part of the way through a list of even steps.
template <class T>
T along(const std::vector<T>& steps, float part) {
    if (steps.empty()) return T{1};
    float place = part * float(steps.size() - 1);
    auto step = std::size_t(place);
    return step + 1 < steps.size() ? mix(steps[step], steps[step + 1], place - float(step)) : steps.back();
}

}  // namespace

void ParticleSystem::created() { _rng.reseed(object().id()); }

void ParticleSystem::enabled() {
    if (playsAtOnce) play();
}

void ParticleSystem::disabled() {
    stop();
    clear();
}

void ParticleSystem::play() {
    _isOn = true;
    _time = -delay;
    _due = 0;
    _particles.reserve(std::size_t(most));
    _dots.reserve(std::size_t(most));
}

void ParticleSystem::stop() { _isOn = false; }

void ParticleSystem::clear() { _particles.clear(); }

void ParticleSystem::update() {
    float delta = world().delta();
    float left = std::max(0.0f, 1 - drag * delta);
    std::erase_if(_particles, [&](Particle& particle) {
        particle.age += delta;
        particle.speed = (particle.speed + gravity * delta) * left;
        particle.at += particle.speed * delta;
        particle.rotation += particle.spin * delta;
        return particle.age >= particle.lifetime;
    });
    if (!_isOn) return;
    if (_time < 0) {
        _time = std::min(_time + delta, 0.0f);
        if (_time < 0) return;
    }

    // The first come with an update, and not with `play`: whoever made the object may still put it in its place.
    if (_time == 0)
        for (int i = 0; i < burst; ++i) add();
    for (_due += rate * std::min(delta, duration - _time); _due >= 1; --_due) add();
    _time += delta;
    if (_time < duration) return;
    if (loops)
        play();
    else
        stop();
}

void ParticleSystem::add() {
    if (int(_particles.size()) >= most) return;
    Vec2 way = turned(within(direction));
    Vec2 at = way * radius + Vec2{within({-0.5f, 0.5f}), within({-0.5f, 0.5f})} * area;
    float fast = within(speed), size = within(startSize);
    if (!isLocal) {
        // From here on the object may go where it likes.
        const Affine& place = object().place();
        Vec2 origin = place.origin.flat();
        at = place(at);
        way = place(way) - origin;
        size *= std::sqrt(std::abs(place.area()));
    }
    _particles.push_back({at, way * fast, 0, within(lifetime), size, within(startRotation), within(spin), startColour});
}

void ParticleSystem::draw(Painter& painter) {
    if (!picture || _particles.empty()) return;
    _dots.clear();
    for (const Particle& particle : _particles) {
        float part = particle.age / particle.lifetime;
        _dots.push_back({particle.at, turned(particle.rotation) * (particle.size * along(sizes, part) / 2),
                         particle.colour * along(colours, part)});
    }
    float largest = startSize.y * (sizes.empty() ? 1 : *std::max_element(sizes.begin(), sizes.end()));
    painter.dots(*picture, _dots, largest, isLocal ? Painter::Within::Thing : Painter::Within::World);
}

}  // namespace platform
