#include "level/tasks/ShuffleTask.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "level/core/EffectConfigs.h"
#include "level/core/SortingLayers.h"

namespace level {

using platform::Vec2;

void ShuffleTask::run() {
    Presentation& presentation = _context.presentation;
    float farthest = 0;
    for (const engine::GElement& element : *_elements)
        if (const DisplayActor* view = presentation.element(element.id))
            farthest = std::max(farthest, view->object().position().flat().length());

    const TimelinePtr timeline = _context.animationManager.timeline();
    for (const engine::GElement& element : *_elements) {
        DisplayActor* view = presentation.element(element.id);
        if (!view) continue;
        _context.animationManager.stopByTargetId(view->id());
        if (!isActive()) return;
        setDepth(view, SortingLayers::shuffleAnimation);
        const Vec2 from = view->object().position().flat();
        const Vec2 to = _context.models.field.grid.position(*element.position);
        timeline->insert(farthest > 0 ? EffectConfigs::shuffleInterval * from.length() / farthest : 0,
                         presentation.shuffleMovePathAnimation(*view, spiral(from, to)));
    }
    play(timeline);
}

// With the clock, two whole turns more than needed, on a radius that swings three times.
std::vector<Vec2> ShuffleTask::spiral(Vec2 from, Vec2 to) {
    constexpr int points = 18;
    constexpr float pi = std::numbers::pi_v<float>;
    constexpr float swing = 1.1f;
    auto angleOf = [](Vec2 way) {  // from straight up, with the clock, above 0 up to a whole turn
        const float angle = std::atan2(way.x, way.y);
        return angle > 0 ? angle : angle + 2 * pi;
    };
    const float fromAngle = angleOf(from), toAngle = angleOf(to) + 4 * pi;
    std::vector<Vec2> path;
    for (int i = 0; i < points; ++i) {
        const float part = float(i) / points;
        const float angle = platform::mix(fromAngle, toAngle, part);
        const float radius = platform::mix(from.length(), to.length(), part) + swing * std::sin(3 * pi * part);
        path.push_back({radius * std::sin(angle), radius * std::cos(angle)});
    }
    path.push_back(to);
    return path;
}

void ShuffleTask::release() {
    if (_elements)
        for (const engine::GElement& element : *_elements)
            setDepth(_context.presentation.element(element.id), SortingLayers::defaultLayer);
    _elements = nullptr;
    TimelineTask::release();
}

}  // namespace level
