#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "platform/animation/Curve.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Image.h"

// Small behaviours that a document gives to an effect or a control.
namespace ui {

// Lets a clip dim or light the image on its object through one number, without touching others of its material.
class UIButtonAnimationControl : public platform::Component {
public:
    platform::Handle<platform::Image> image;
    float highlight = 1;  // multiplies all four channels

protected:
    void started() override;
    void lateUpdate() override;

private:
    platform::Colour _color;
};
const platform::Type& typeOf(const UIButtonAnimationControl*);

// Fades, scales and moves its elements along curves that run from 0 to 1.
class CurvesAnimationControl : public platform::Component {
public:
    struct CustomElement {
        platform::Handle<platform::Object> transform;
        platform::Handle<platform::Visible> renderer;
        std::string alphaChannelName = "_Alpha";  // a number of the renderer's material
        platform::Curve alpahaACurve, scaleXCurve, scaleYCurve;
        platform::Curve translateXCurve, translateYCurve;  // the way of each frame, along the element's own axes
    };

    bool isPlay = false;
    float lifetime = 0;  // seconds from its first play to its object's end; 0: it stays
    float animationSpeed = 1;
    std::vector<CustomElement> elements;

protected:
    void update() override;

private:
    void playAnimation();
    void setDestroyTime();

    float _step = 0;
    bool _isDeathTimeSet = false;
};
const platform::Type& typeOf(const CurvesAnimationControl::CustomElement*);
const platform::Type& typeOf(const CurvesAnimationControl*);

// A place for each colour of jewel.
class ComponentPositions : public platform::Component {
public:
    enum class ItemType : std::int32_t { Pink, Red, Green, Blue, Orange, Yellow };

    std::vector<platform::Vec3> positionsList;  // by `ItemType`

    platform::Vec3 getPosition(ItemType type) const { return positionsList.at(std::size_t(type)); }
};
const platform::Type& typeOf(const ComponentPositions*);

// Keeps a cloud of coloured points for whoever draws it, and says for one frame that it is new.
class ParticlesControl : public platform::Component {
public:
    struct Point {
        platform::Vec3 position;
        platform::Colour colour;
        float size = 0.1f;
    };

    void setPoints(std::span<const platform::Vec3> positions, std::span<const platform::Colour> colors);
    const std::vector<Point>& cloud() const { return _cloud; }
    bool arePointsUpdated() const { return _arePointsUpdated; }

protected:
    void update() override { _arePointsUpdated = false; }

private:
    std::vector<Point> _cloud;
    bool _arePointsUpdated = false;
};
const platform::Type& typeOf(const ParticlesControl*);

class Rotator : public platform::Component {
public:
    static constexpr float stepsPerSecond = 50;

    float speedRotate = 0;  // degrees a step

protected:
    void update() override;
};
const platform::Type& typeOf(const Rotator*);

// Has pictures drawn before they are first seen, so that no frame of the game waits for them.
class ShadersWarmup : public platform::Component {
public:
    std::vector<const platform::Picture*> pictures;
    float density = 1;  // pixels for each unit of a picture's size

    void startShadersWarmup();  // only the first call counts

private:
    bool _isShadersWarmedUp = false;
};
const platform::Type& typeOf(const ShadersWarmup*);

}  // namespace ui
