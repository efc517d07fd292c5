#pragma once

#include <functional>
#include <memory>
#include <variant>
#include <vector>

#include "level/core/AnimationTimeline.h"
#include "level/core/GameTypes.h"
#include "level/presentation/Views.h"
#include "platform/animation/Curve.h"
#include "platform/animation/Tween.h"

// How actors move. They are driven by the level's own clock. An animation that is stopped early leaves its actor where
// it would have ended; one whose actor was put away meanwhile touches nothing any more.
namespace level {

using Tweens = std::vector<platform::Tween>;

// Moves an actor by tweens that are made when it begins. The base is AnimationBase, or AnimationTimeline for a movement
// that also calls back on its way.
template <class Base>
class TweenAnimation : public Base {
public:
    using Make = std::function<Tweens(platform::Object&)>;

    TweenAnimation(GameContext& context, DisplayActor* actor, float duration, Make make)
        : Base(context), _actor(actor), _make(std::move(make)) {
        this->setDuration(duration);
    }

    bool containsTarget(int actorId) const override {
        const DisplayActor* actor = _actor.get();
        return actor && actor->id() == actorId;
    }

protected:
    void run() override {
        if (DisplayActor* actor = _actor.get()) _tweens = _make(actor->object());
    }
    void tickEnter(float deltaTime) override {
        if (_actor)
            for (platform::Tween& tween : _tweens) tween.advance(deltaTime);
        Base::tickEnter(deltaTime);
    }
    void release() override {
        if (_actor)
            for (platform::Tween& tween : _tweens) tween.finish();
        _tweens.clear();
        _actor = {};
        Base::release();
    }

private:
    ActorHandle<> _actor;
    Make _make;
    Tweens _tweens;
};

// How a movement proceeds: by an ease, or by a curve from the part of its time to the part of its way.
using Easing = std::variant<platform::Ease, platform::Curve>;

AnimationPtr moveAnimation(GameContext& context, DisplayActor& actor, platform::Vec2 position, float time,
                           const Easing& easing);
AnimationPtr movePathAnimation(GameContext& context, DisplayActor& actor, const std::vector<platform::Vec2>& path,
                               float time, const Easing& easing, platform::Path kind);
AnimationPtr scaleAnimation(GameContext& context, DisplayActor& actor, platform::Vec3 scale, float time,
                            platform::Ease ease);
AnimationPtr fadeAnimation(GameContext& context, SpriteActor& actor, float from, float to, float time,
                           platform::Ease ease);

AnimationPtr correctSwapMoveAnimation(GameContext& context, DisplayActor& actor, SwapMovePriority priority,
                                      platform::Vec2 position);
TimelinePtr fallingBounceAnimation(GameContext& context, DisplayActor& actor, float height);

// They move the piece in an element's view, not the view.
AnimationPtr matchHintShakeAnimation(GameContext& context, ElementView& view);
AnimationPtr matchHintShineAnimation(GameContext& context, ElementView& view,
                                     const std::shared_ptr<platform::Material>& shine);

}  // namespace level
