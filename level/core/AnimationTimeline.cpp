/*
 * Holds animations and callbacks as entries with a time, and sets each off when the elapsed time
 * has reached it. Adding an entry stretches the duration where needed; `start` sorts them once, so
 * all must be in by then, and `_next` walks through them. The animations aren't ticked here: they
 * announce their own start, and the manager ticks them.
 */
#include "level/core/AnimationTimeline.h"

#include <algorithm>

#include "level/core/GameContext.h"

namespace level {

float AnimationTimeline::insert(float atTime, AnimationPtr animation) {
    if (!animation) return 0;
    // The length never shrinks: at 1 s so far, an animation of 0.5 s placed at 0.8 s makes it 1.3
    // s.
    setDuration(std::max(duration(), atTime + animation->delay() + animation->duration()));
    _entries.push_back({atTime, std::move(animation), {}});
    return atTime;
}

float AnimationTimeline::insertCallback(float atTime, Callback callback) {
    if (!callback) return 0;
    setDuration(std::max(duration(), atTime));
    _entries.push_back({atTime, nullptr, std::move(callback)});
    return atTime;
}

float AnimationTimeline::append(AnimationPtr animation) {
    if (!animation) return 0;
    // The delay counts in the entry's time, so it has to be set before anything is appended.
    const float atTime = delay() + duration();
    setDuration(duration() + animation->totalDuration());
    _entries.push_back({atTime, std::move(animation), {}});
    return atTime;
}

float AnimationTimeline::appendCallback(Callback callback) {
    return insertCallback(delay() + duration(), std::move(callback));
}

float AnimationTimeline::prepend(AnimationPtr animation) {
    if (!animation) return 0;
    const float length = animation->totalDuration();
    // Callbacks move back as well, which keeps their distance to the animations.
    for (Entry& entry : _entries) entry.atTime += length;
    setDuration(duration() + length);
    _entries.push_back({0, std::move(animation), {}});
    return 0;
}

float AnimationTimeline::totalDuration() const {
    float end = 0;
    for (const Entry& entry : _entries)
        end = std::max(end, entry.atTime + (entry.animation ? entry.animation->totalDuration() : 0));
    return delay() + end;
}

void AnimationTimeline::setTickOnStart(bool tickOnStart) {
    AnimationBase::setTickOnStart(tickOnStart);
    for (const Entry& entry : _entries)
        if (entry.animation) entry.animation->setTickOnStart(tickOnStart);
}

void AnimationTimeline::start() {
    std::stable_sort(_entries.begin(), _entries.end(),
                     [](const Entry& a, const Entry& b) { return a.atTime < b.atTime; });
    _next = 0;
    initialize();
    call(std::move(_callbacks.initialize));
    changeState(TaskState::Started);
    // Whoever hears of the start may stop the timeline at once, and then it must not be set
    // running again.
    if (state() == TaskState::Started) changeState(TaskState::Running);
    if (isTickOnStart()) tick();
}

void AnimationTimeline::tick() {
    while (isActive() && _next < _entries.size() && _entries[_next].atTime <= _elapsedTime) {
        // `_next` moves on before the call, so a nested tick can't set the same entry off twice.
        Entry& entry = _entries[_next++];
        // A copy, since a start that stops this timeline can clear the entries while the animation
        // is still at work.
        if (const AnimationPtr animation = entry.animation)
            animation->start();
        else
            call(std::move(entry.callback));
    }
    if (!isActive()) return;
    tickEnter(_context.deltaTime());
    if (checkCompletion()) stop(true);
}

bool AnimationTimeline::checkCompletion() const {
    // Time alone isn't enough: an animation that runs longer than planned holds the timeline open.
    return AnimationBase::checkCompletion() && _next == _entries.size() &&
           std::none_of(_entries.begin(), _entries.end(),
                        [](const Entry& entry) { return entry.animation && entry.animation->isActive(); });
}

void AnimationTimeline::stop(bool complete) {
    if (state() == TaskState::Stopped || state() == TaskState::Completed) return;
    // By index: whoever hears of a stop may stop this timeline as well.
    for (std::size_t i = 0; i < _entries.size(); ++i)
        if (const AnimationPtr animation = _entries[i].animation) animation->stop(complete);
    TaskBase::stop(complete);
}

void AnimationTimeline::release() {
    _entries.clear();
    _next = 0;
    AnimationBase::release();
}

}  // namespace level
