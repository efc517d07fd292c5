#pragma once

#include <array>
#include <cstddef>

#include "platform/render/ParticleSystem.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Image.h"

namespace ui {

// A small copy of a piece on its way from the field to its goal. Points are those of the window's world.
class GoalTrailElement : public platform::Component {
public:
    platform::Handle<platform::Image> image;
    platform::Handle<platform::ParticleSystem> particleSystem;

    void setActive(bool isActive) { object().setActive(isActive); }
    void startMove(const platform::Picture* picture, platform::Vec2 startPos, platform::Vec2 targetPos, float z);
    void updateMove(float lerpFactor);  // from 0 to 1, along an arc that is slow at both ends

private:
    platform::Vec2 _startPos, _targetPos;
    float _z = 0;
};
const platform::Type& typeOf(const GoalTrailElement*);

// The flying copies of one goal: a pool that is used in turn. Switched off, it drops those that are under way.
class GoalTrailSystem : public platform::Component {
public:
    platform::Template goalTrailPrefub;
    const platform::Picture* element = nullptr;

    // Once for each trail: shortly before it arrives, or when its copy is needed for another.
    platform::Event<> targetDone;

    void emite(platform::Vec2 startPos, platform::Vec2 targetPos);

protected:
    void created() override;
    void update() override;
    void disabled() override;

private:
    struct Trail {
        platform::Handle<GoalTrailElement> copy;
        float lerpFactor = 1;
        float speed = 1;  // of the factor, in a second
        bool isReported = true;
    };
    void report(Trail& trail);

    std::array<Trail, 16> _trails;
    std::size_t _currentTrail = 0;
};
const platform::Type& typeOf(const GoalTrailSystem*);

}  // namespace ui
