#include "level/presentation/BlastEffect.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace level {

using platform::Vec2;
using platform::Vec3;

namespace {

constexpr float strength = 0.28f;  // in cells
constexpr float swingTime = 0.4f;  // at most: all is quiet when the effect ends

void moveParts(const ElementView& view, Vec2 offset) {
    for (const auto& part : view.object().children()) part->setPosition(Vec3(offset, part->position().z));
}

}  // namespace

void BlastEffect::run() {
    EffectAnimation::run();
    if (!effectActor()) return;
    const Vec2 middle = effectActor()->object().position().flat();
    _actors.forEach(EntityLabels::ElementActor, [&](GameActor& actor) {
        const Vec2 way = actor.object().position().flat() - middle;
        const float alongLine = way.x * _line.x + way.y * _line.y;
        const Vec2 away = way - _line * alongLine;
        const float distance = away.length();
        if (distance == 0 || distance >= _wave.reach) return;
        const Vec2 push = away / distance * (strength * (1 - distance / _wave.reach));
        const float start = _wave.start + std::max(std::abs(alongLine), distance) / _wave.speed;
        const float time = std::min(swingTime, duration() - start);
        if (time > 0) _pushed.push_back({static_cast<ElementView&>(actor), push, start, time});
    });
}

void BlastEffect::tickEnter(float deltaTime) {
    EffectAnimation::tickEnter(deltaTime);
    std::erase_if(_pushed, [this](const Pushed& pushed) {
        const float part = std::min((_elapsedTime - pushed.start) / pushed.time, 1.f);
        if (part <= 0) return false;
        const float swing = std::sin(part * 3 * std::numbers::pi_v<float>) * (1 - part) * (1 - part);
        if (const ElementView* view = pushed.view.get()) moveParts(*view, part < 1 ? pushed.push * swing : Vec2());
        return part == 1;
    });
}

void BlastEffect::release() {
    for (const Pushed& pushed : _pushed)
        if (const ElementView* view = pushed.view.get()) moveParts(*view, {});
    _pushed.clear();
    EffectAnimation::release();
}

}  // namespace level
