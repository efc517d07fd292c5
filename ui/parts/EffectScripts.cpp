#include "ui/parts/EffectScripts.h"

#include <cmath>
#include <numbers>
#include <utility>

#include "platform/render/Graphics.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

namespace ui {

using platform::record;
using platform::Type;
using platform::Vec3;
using CustomElement = CurvesAnimationControl::CustomElement;

BOOST_DESCRIBE_STRUCT(UIButtonAnimationControl, (), (image, highlight))
const Type& typeOf(const UIButtonAnimationControl*) {
    return record<UIButtonAnimationControl>("UIButtonAnimationControl");
}

BOOST_DESCRIBE_STRUCT(CustomElement, (),
                      (transform, renderer, alphaChannelName, alpahaACurve, scaleXCurve, scaleYCurve, translateXCurve,
                       translateYCurve))
const Type& typeOf(const CustomElement*) { return record<CustomElement>("CustomElement"); }

BOOST_DESCRIBE_STRUCT(CurvesAnimationControl, (), (isPlay, lifetime, animationSpeed, elements))
const Type& typeOf(const CurvesAnimationControl*) { return record<CurvesAnimationControl>("CurvesAnimationControl"); }

BOOST_DESCRIBE_STRUCT(ComponentPositions, (), (positionsList))
const Type& typeOf(const ComponentPositions*) { return record<ComponentPositions>("ComponentPositions"); }

BOOST_DESCRIBE_STRUCT(ParticlesControl, (), ())
const Type& typeOf(const ParticlesControl*) { return record<ParticlesControl>("ParticlesControl"); }

BOOST_DESCRIBE_STRUCT(Rotator, (), (speedRotate))
const Type& typeOf(const Rotator*) { return record<Rotator>("Rotator"); }

BOOST_DESCRIBE_STRUCT(ShadersWarmup, (), (pictures, density, startShadersWarmup))
const Type& typeOf(const ShadersWarmup*) { return record<ShadersWarmup>("ShadersWarmup"); }

void UIButtonAnimationControl::started() {
    _color = image->ownMaterial().colour;
    highlight = 1;
}

void UIButtonAnimationControl::lateUpdate() {
    image->ownMaterial().colour = {_color.r * highlight, _color.g * highlight, _color.b * highlight,
                                   _color.a * highlight};
}

void CurvesAnimationControl::update() {
    if (!isPlay) return;
    playAnimation();
    if (!_isDeathTimeSet) setDestroyTime();
}

void CurvesAnimationControl::playAnimation() {
    if (_step > 1) {
        isPlay = false;
        _step = 0;
        return;
    }
    for (const CustomElement& element : elements) {
        if (float* alpha = element.renderer->ownMaterial().number(element.alphaChannelName))
            *alpha = element.alpahaACurve.at(_step);
        platform::Object& moved = *element.transform;
        const float angle = moved.worldRotation() * std::numbers::pi_v<float> / 180;
        const float cos = std::cos(angle), sin = std::sin(angle);
        const float x = element.translateXCurve.at(_step), y = element.translateYCurve.at(_step);
        moved.setWorldPosition(moved.worldPosition() + Vec3{x * cos - y * sin, x * sin + y * cos, 0});
        moved.setScale({element.scaleXCurve.at(_step), element.scaleYCurve.at(_step), 0});
    }
    _step += world().delta() * animationSpeed;
}

void CurvesAnimationControl::setDestroyTime() {
    if (lifetime == 0) return;
    _isDeathTimeSet = true;
    start([this]() -> platform::Routine {
        co_await platform::seconds(lifetime);
        object().destroy();
    });
}

void ParticlesControl::setPoints(std::span<const Vec3> positions, std::span<const platform::Colour> colors) {
    _cloud.clear();
    for (std::size_t i = 0; i < positions.size(); ++i)
        _cloud.push_back({positions[i], i < colors.size() ? colors[i] : platform::Colour{}});
    _arePointsUpdated = true;
}

void Rotator::update() {
    object().setRotation(std::fmod(object().rotation() + speedRotate * stepsPerSecond * world().delta(), 360.0f));
}

void ShadersWarmup::startShadersWarmup() {
    if (std::exchange(_isShadersWarmedUp, true)) return;
    for (const platform::Picture* picture : pictures)
        world().get<platform::Graphics>().pictures().patch(*picture, density);
}

}  // namespace ui
