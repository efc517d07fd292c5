#include "ui/level/GoalTrailSystem.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

#include "platform/scene/Fields.h"

namespace ui {

using namespace platform;

BOOST_DESCRIBE_STRUCT(GoalTrailElement, (), (image, particleSystem))
BOOST_DESCRIBE_STRUCT(GoalTrailSystem, (), (goalTrailPrefub, element, targetDone))
const Type& typeOf(const GoalTrailElement*) { return record<GoalTrailElement>("GoalTrailElement"); }
const Type& typeOf(const GoalTrailSystem*) { return record<GoalTrailSystem>("GoalTrailSystem"); }

namespace {

// In units of the window's world, of which a screen is 100 high.
constexpr float wayPerSecond = 45;
constexpr float arch = 40;
constexpr float shortestWay = 0.001f;

constexpr float reportsAt = 0.85f;

}  // namespace

void GoalTrailElement::startMove(const Picture* picture, Vec2 startPos, Vec2 targetPos, float z) {
    image->picture = picture;
    _startPos = startPos;
    _targetPos = targetPos;
    _z = z;
    updateMove(0);
    setActive(true);
}

void GoalTrailElement::updateMove(float t) {
    const float angle = t * std::numbers::pi_v<float>;
    const Vec2 raised = _startPos + Vec2{0, arch * std::sin(angle)};
    object().setWorldPosition(Vec3(mix(raised, _targetPos, 0.5f - 0.5f * std::cos(angle)), _z));
    image->colour = particleSystem->startColour = {1, 1, 1, 1 - t * t * t * t * t};
    const float scale = 1 - 0.2f * t * t;
    object().setScale({scale, scale, 1});
}

// ---------------------------------------------------------------------------------------------------

void GoalTrailSystem::created() {
    for (Trail& trail : _trails) trail.copy = goalTrailPrefub.create(object()).get<GoalTrailElement>();
}

void GoalTrailSystem::emite(Vec2 startPos, Vec2 targetPos) {
    Trail& trail = _trails[_currentTrail];
    _currentTrail = (_currentTrail + 1) % _trails.size();
    report(trail);
    trail.lerpFactor = 0;
    trail.speed = wayPerSecond / std::max((targetPos - startPos).length(), shortestWay);
    trail.isReported = false;
    trail.copy->startMove(element, startPos, targetPos, object().worldPosition().z);
}

void GoalTrailSystem::update() {
    for (Trail& trail : _trails) {
        if (trail.lerpFactor >= 1) {
            trail.copy->setActive(false);
            continue;
        }
        trail.lerpFactor = std::min(trail.lerpFactor + world().delta() * trail.speed, 1.0f);
        trail.copy->updateMove(trail.lerpFactor);
        if (trail.lerpFactor >= reportsAt) report(trail);
    }
}

void GoalTrailSystem::disabled() {
    for (Trail& trail : _trails) trail = {.copy = trail.copy};
}

void GoalTrailSystem::report(Trail& trail) {
    if (!std::exchange(trail.isReported, true)) targetDone.raise();
}

}  // namespace ui
