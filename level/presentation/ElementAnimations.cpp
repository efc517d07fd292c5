#include "level/presentation/ElementAnimations.h"

#include <algorithm>

#include "level/core/AnimationConfigs.h"
#include "level/core/EntityLabels.h"
#include "level/core/GameContext.h"

namespace level {

using namespace AnimationConfigs;
using platform::Ease;
using platform::Object;
using platform::Tween;
using platform::Vec2;
using platform::Vec3;

namespace {

using Simple = TweenAnimation<AnimationBase>;

Vec3 atSameDepth(const Object& object, Vec2 position) { return Vec3(position, object.position().z); }

Tween eased(Tween::Step step, float time, const Easing& easing) {
    if (const auto* ease = std::get_if<Ease>(&easing)) return Tween(std::move(step), {.seconds = time, .ease = *ease});
    return Tween(
        [step = std::move(step), curve = std::get<platform::Curve>(easing)](float part) { step(curve.at(part)); },
        {.seconds = time});
}

Vec3 swapScaleFactor(SwapMovePriority priority) {
    if (priority == SwapMovePriority::None) return {1, 1, 1};
    return priority == SwapMovePriority::Primary ? correctSwapScaleUpFactor : correctSwapScaleDownFactor;
}

// What shakes and shines: the picture of a jewel or of a bomb.
EffectActor* bombOf(const ElementView& view) { return view.gem ? nullptr : view.bomb; }

// A band of light that runs across a picture. The picture has its own look back at the end.
class MatchHintShineAnimation : public AnimationBase {
public:
    MatchHintShineAnimation(GameContext& context, ElementView& view, const std::shared_ptr<platform::Material>& shine)
        : AnimationBase(context), _gem(view.gem), _bomb(bombOf(view)), _shine(shine) {
        setDuration(matchHintShineDuration);
    }

protected:
    void run() override {
        platform::SpriteRenderer* renderer = spriteRenderer();
        if (!renderer || !_shine) return;
        _before = renderer->material;
        _material = std::make_shared<platform::Material>(*_shine);
        _material->shineScale = matchHintShineStartTiling;
        _material->shineOffset = matchHintShineStartOffset;
        renderer->material = _material;
    }
    void tickEnter(float deltaTime) override {
        AnimationBase::tickEnter(deltaTime);
        if (!_material) return;
        auto moved = [this](float from, float to, float speed) {
            return platform::mix(from, to, std::clamp(_elapsedTime * speed, 0.f, 1.f));
        };
        _material->shineOffset = {
            moved(matchHintShineStartOffset.x, matchHintShineEndOffset.x, matchHintShineOffsetSpeed.x),
            moved(matchHintShineStartOffset.y, matchHintShineEndOffset.y, matchHintShineOffsetSpeed.y)};
    }
    void release() override {
        if (platform::SpriteRenderer* renderer = spriteRenderer(); renderer && renderer->material == _material)
            renderer->material = _before;
        _material = _before = nullptr;
        AnimationBase::release();
    }

private:
    platform::SpriteRenderer* spriteRenderer() const {
        if (const SpriteActor* gem = _gem.get()) return &gem->spriteRenderer();
        if (const EffectActor* bomb = _bomb.get()) return bomb->boosterSprite.get();
        return nullptr;
    }

    ActorHandle<SpriteActor> _gem;
    ActorHandle<EffectActor> _bomb;
    std::shared_ptr<platform::Material> _shine, _material, _before;
};

}  // namespace

AnimationPtr moveAnimation(GameContext& context, DisplayActor& actor, Vec2 position, float time, const Easing& easing) {
    return std::make_shared<Simple>(context, &actor, time, [=](Object& object) -> Tweens {
        return {eased(moveTo(object, atSameDepth(object, position)), time, easing)};
    });
}

AnimationPtr movePathAnimation(GameContext& context, DisplayActor& actor, const std::vector<Vec2>& path, float time,
                               const Easing& easing, platform::Path kind) {
    return std::make_shared<Simple>(context, &actor, time, [=](Object& object) -> Tweens {
        std::vector<Vec3> points;
        for (Vec2 point : path) points.push_back(atSameDepth(object, point));
        return {eased(follow(object, std::move(points), kind), time, easing)};
    });
}

AnimationPtr scaleAnimation(GameContext& context, DisplayActor& actor, Vec3 scale, float time, Ease ease) {
    return std::make_shared<Simple>(context, &actor, time, [=](Object& object) -> Tweens {
        return {Tween(scaleTo(object, scale), {.seconds = time, .ease = ease})};
    });
}

AnimationPtr fadeAnimation(GameContext& context, SpriteActor& actor, float from, float to, float time, Ease ease) {
    return std::make_shared<Simple>(context, &actor, time, [=](Object& object) -> Tweens {
        auto set = [&material = object.get<platform::SpriteRenderer>()->ownMaterial()](float opacity) {
            material.opacity = opacity;
        };
        set(from);
        return {Tween(platform::change(from, to, set), {.seconds = time, .ease = ease})};
    });
}

AnimationPtr correctSwapMoveAnimation(GameContext& context, DisplayActor& actor, SwapMovePriority priority,
                                      Vec2 position) {
    return std::make_shared<Simple>(context, &actor, correctSwapMoveDuration, [=](Object& object) -> Tweens {
        const Vec3 scale = object.scale();
        const Vec3 factor = swapScaleFactor(priority);
        return {Tween(moveTo(object, atSameDepth(object, position)),
                      {.seconds = correctSwapMoveTime, .ease = Ease(correctSwapMoveEase)}),
                Tween(scaleTo(object, {scale.x * factor.x, scale.y * factor.y, scale.z * factor.z}),
                      {.seconds = correctSwapScaleTime,
                       .ease = Ease(correctSwapScaleEase),
                       .loops = 2,
                       .thereAndBack = true})};
    });
}

TimelinePtr fallingBounceAnimation(GameContext& context, DisplayActor& actor, float height) {
    auto bounce = std::make_shared<TweenAnimation<AnimationTimeline>>(
        context, &actor, fallingBounceDuration, [height](Object& object) -> Tweens {
            const float rest = object.position().y, squash = 0.08f + height * 0.8f;
            return {Tween(scaleTo(object, {1 + squash, 1 - squash, 1}),
                          {.seconds = 0.06f, .ease = Ease::OutQuad, .loops = 2, .thereAndBack = true}),
                    Tween(riseTo(object, rest + height),
                          {.seconds = fallingBounceUpTime, .ease = Ease(fallingBounceUpEase)}),
                    Tween(riseTo(object, rest), {.seconds = fallingBounceDownTime,
                                                 .ease = Ease(fallingBounceDownEase),
                                                 .delay = fallingBounceUpTime})};
        });
    bounce->setLabel(EntityLabels::FallingBounceAnimation);
    return bounce;
}

AnimationPtr matchHintShakeAnimation(GameContext& context, ElementView& view) {
    DisplayActor* piece = view.gem;
    if (!piece) piece = view.bomb;
    return std::make_shared<Simple>(context, piece, matchHintShakeDuration, [](Object& object) -> Tweens {
        auto leg = [&](float angle, float delay) {
            return Tween(turnBy(object, angle), {.seconds = matchHintShakeRotationTime,
                                                 .ease = Ease(matchHintShakeRotationEase),
                                                 .delay = delay,
                                                 .loops = 2,
                                                 .thereAndBack = true});
        };
        return {leg(matchHintShakeRotationAngle, 0), leg(-matchHintShakeRotationAngle, 2 * matchHintShakeRotationTime)};
    });
}

AnimationPtr matchHintShineAnimation(GameContext& context, ElementView& view,
                                     const std::shared_ptr<platform::Material>& shine) {
    return std::make_shared<MatchHintShineAnimation>(context, view, shine);
}

}  // namespace level
