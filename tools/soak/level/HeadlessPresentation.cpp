#include "tools/soak/level/HeadlessPresentation.h"

#include <optional>
#include <stdexcept>

#include "level/core/AnimationConfigs.h"
#include "level/core/EffectConfigs.h"

namespace tools {

using engine::GElement;
using engine::PVector2;
using engine::TypeElement;
using engine::TypeModified;
using level::AnimationPtr;
using level::DisplayActor;
using level::GameContext;
using level::TimelinePtr;
using level::UnitPtr;
using platform::Vec2;
using platform::Vec3;
namespace AnimationConfigs = level::AnimationConfigs;
namespace EffectConfigs = level::EffectConfigs;
namespace EntityLabels = level::EntityLabels;

namespace {

// Takes its time; at the end, however it comes, the actor is where it was to go.
class Jump : public level::AnimationBase {
public:
    Jump(GameContext& context, DisplayActor* actor, std::optional<Vec2> position, float duration)
        : AnimationBase(context), _actor(actor), _position(position) {
        setDuration(duration);
    }
    bool containsTarget(int actorId) const override {
        const DisplayActor* actor = _actor.get();
        return actor && actor->id() == actorId;
    }

protected:
    void release() override {
        if (DisplayActor* actor = _actor.get(); actor && _position) actor->object().setPosition(*_position);
        _actor = {};
        AnimationBase::release();
    }

private:
    level::ActorHandle<> _actor;
    std::optional<Vec2> _position;
};

// A timeline that belongs to an actor.
class Bounce : public level::AnimationTimeline {
public:
    Bounce(GameContext& context, DisplayActor& actor) : AnimationTimeline(context), _actor(actor) {}
    bool containsTarget(int actorId) const override {
        const DisplayActor* actor = _actor.get();
        return actor && actor->id() == actorId;
    }

private:
    level::ActorHandle<> _actor;
};

class RemoveLine : public level::RemoveLinePowerupEffect {
public:
    using RemoveLinePowerupEffect::RemoveLinePowerupEffect;
    void playHide() override {}
};

class SwapTwo : public level::SwapTwoPowerupEffect {
public:
    using SwapTwoPowerupEffect::SwapTwoPowerupEffect;

    void setTarget(DisplayActor* element) override {
        resetTarget();
        _target = element;
        if (element && effectActor()) place(effectActor()->object());
    }
    void resetTarget() override {
        if (_target) place(*_context.models.settings.fieldSettings.stage);
        _target = {};
    }

protected:
    void release() override {
        resetTarget();
        SwapTwoPowerupEffect::release();
    }

private:
    void place(platform::Object& parent) {
        platform::Object& object = _target.get()->object();
        object.setParent(parent);
        object.setPosition(Vec3(object.position().flat()));
    }

    level::ActorHandle<> _target;
};

float durationOf(int label) {
    switch (label) {
        case EntityLabels::HVBoosterActivationEffect: return EffectConfigs::hvBoosterActivationDuration;
        case EntityLabels::BBoosterActivationEffect: return EffectConfigs::bBoosterActivationDuration;
        case EntityLabels::SBoosterActivationEffect: return EffectConfigs::sBoosterActivationDuration;
        case EntityLabels::SSComboActivationEffect: return EffectConfigs::ssComboActivationDuration;
        case EntityLabels::Remove3Group3x3PowerupEffect: return EffectConfigs::remove3Group3x3PowerupDuration;
        case EntityLabels::RemoveOnePowerupEffect: return EffectConfigs::removeOnePowerupDuration;
        case EntityLabels::RemoveLinePowerupEffect: return EffectConfigs::removeLinePowerupDuration;
        case EntityLabels::ShufflePowerupEffect: return EffectConfigs::shufflePowerupDuration;
        case EntityLabels::SwapTwoPowerupEffect: return EffectConfigs::swapTwoPowerupDuration;
        default: return 0;
    }
}

// When a unit counts as handled.
float actionTimeOf(const engine::ActionUnit& unit) {
    switch (unit.typeModified) {
        case TypeModified::CREATE:
        case TypeModified::UPDATE_POWER:
            return unit.element->power == engine::TypePower::BOOSTER_SUPER
                       ? EffectConfigs::sBoosterAppearanceActionTime
                       : EffectConfigs::hvBoosterAppearanceActionTime;
        case TypeModified::UPDATE:
            return unit.element->type() == TypeElement::PLAGUE ? EffectConfigs::plagueAppearanceActionTime : 0;
        case TypeModified::UPDATE_PROPERTY:
        case TypeModified::UPDATE_PROPERTY_LAYER: return EffectConfigs::freezeDestructionActionTime;
        case TypeModified::DELETE:
            return unit.lastState && unit.lastState->type() == TypeElement::PLAGUE
                       ? EffectConfigs::plagueDestructionActionTime
                       : EffectConfigs::gemDestructionActionTime;
        default: return 0;
    }
}

}  // namespace

HeadlessPresentation::HeadlessPresentation()
    : highlights([](PVector2 a, PVector2 b) { return std::pair(a.i, a.j) < std::pair(b.i, b.j); }),
      _stage(&_world.root().addChild("Stage")) {}

DisplayActor& HeadlessPresentation::newActor() {
    ++_inUse;
    if (_pool.empty()) {
        DisplayActor& actor = _stage->addChild("Actor").add<DisplayActor>();
        actor.setId(++_actors);
        return actor;
    }
    DisplayActor& actor = *_pool.back();
    _pool.pop_back();
    actor.object().setPosition(Vec3());
    actor.object().setActive(true);
    return actor;
}

void HeadlessPresentation::remove(DisplayActor& actor) {
    --_inUse;
    std::erase_if(_views, [&](const auto& view) { return view.second == &actor; });
    actor.endUse();
    actor.object().setParent(*_stage);
    actor.object().setActive(false);
    _pool.push_back(&actor);
}

void HeadlessPresentation::removeElements() {
    while (!_views.empty()) remove(*_views.begin()->second);
}

void HeadlessPresentation::removeAll() {
    removeElements();
    highlights.clear();
    floors.clear();
    tiles = bottomMarkers = 0;
}

void HeadlessPresentation::createTile(const engine::GTile&, bool isBottomMarker) {
    ++tiles;
    bottomMarkers += isBottomMarker;
}

void HeadlessPresentation::setHighlight(PVector2 cell, level::HighlightType highlight) {
    highlights.erase(cell);
    if (highlight != level::HighlightType::None) highlights[cell] = highlight;
}

DisplayActor* HeadlessPresentation::createElement(const GElement& element, bool isBound) {
    DisplayActor& actor = newActor();
    if (isBound && !_views.emplace(element.id, &actor).second) throw std::logic_error("an element has a view already");
    actor.setLabel(EntityLabels::ElementActor);
    actor.object().setPosition(_context->models.field.grid.position(*element.position));
    return &actor;
}

DisplayActor* HeadlessPresentation::element(int elementId) {
    auto found = _views.find(elementId);
    return found == _views.end() ? nullptr : found->second;
}

DisplayActor* HeadlessPresentation::viewAt(PVector2 cell) {
    const Vec3 position(_context->models.field.grid.position(cell));
    for (const auto& [id, view] : _views)
        if (view->object().position() == position) return view;
    return nullptr;
}

AnimationPtr HeadlessPresentation::animateElementAction(const UnitPtr& unit, Callback handled) {
    TimelinePtr timeline = _context->animationManager.timeline();
    if (unit->typeModified == TypeModified::CREATE) {
        // A new booster may stand in the place of a piece that was held there.
        if (DisplayActor* replaced = viewAt(*unit->element->position)) remove(*replaced);
        createElement(*unit->element, true);
    }
    if (unit->typeModified == TypeModified::DELETE) {
        timeline->insertCallback(0, [this, unit] {
            if (DisplayActor* view = element((unit->lastState ? *unit->lastState : *unit->element).id)) remove(*view);
        });
    }
    timeline->insertCallback(actionTimeOf(*unit), std::move(handled));
    return timeline;
}

AnimationPtr HeadlessPresentation::animateSubstrateAction(const UnitPtr&, Callback handled) {
    TimelinePtr timeline = _context->animationManager.timeline();
    timeline->insertCallback(EffectConfigs::baseDestructionActionTime, std::move(handled));
    return timeline;
}

AnimationPtr HeadlessPresentation::showScores(int points, Callback handled) {
    TimelinePtr timeline = _context->animationManager.timeline();
    timeline->insertCallback(0, [this, points, handled = std::move(handled)] {
        scores.push_back({_context->time(), points});
        handled();
    });
    timeline->insert(0, std::make_shared<Jump>(*_context, nullptr, std::nullopt, EffectConfigs::scoresDuration));
    return timeline;
}

AnimationPtr HeadlessPresentation::animateScoresAction(const UnitPtr& unit, Callback handled) {
    return showScores(unit->score(), std::move(handled));
}

AnimationPtr HeadlessPresentation::animateScoresAction(const level::PackagePtr& package,
                                                       level::PackageScoresHandlingType, Callback handled) {
    return showScores(package->totalScore(), std::move(handled));
}

template <class Effect>
std::shared_ptr<Effect> HeadlessPresentation::makeEffect(int label, Vec2 position, const level::EffectLook& look) {
    auto effect = std::make_shared<Effect>(*_context);
    effect->setLabel(label);
    effect->setDuration(durationOf(label));
    effect->setRemoveOnRelease(true);
    effect->setup(&newActor(), Vec3(position));
    effects.push_back({_context->time(), label, position, look});
    return effect;
}

level::EffectPtr HeadlessPresentation::effect(int label, Vec2 position, const level::EffectLook& look) {
    return makeEffect<level::EffectAnimation>(label, position, look);
}

std::shared_ptr<level::RemoveLinePowerupEffect> HeadlessPresentation::removeLinePowerupEffect(Vec2 position,
                                                                                              bool isHorizontal) {
    return makeEffect<RemoveLine>(EntityLabels::RemoveLinePowerupEffect, position, {.isHorizontal = isHorizontal});
}

std::shared_ptr<level::SwapTwoPowerupEffect> HeadlessPresentation::swapTwoPowerupEffect(Vec2 position) {
    return makeEffect<SwapTwo>(EntityLabels::SwapTwoPowerupEffect, position, {});
}

AnimationPtr HeadlessPresentation::correctSwapMoveAnimation(DisplayActor& actor, level::SwapMovePriority,
                                                            Vec2 position) {
    return std::make_shared<Jump>(*_context, &actor, position, AnimationConfigs::correctSwapMoveDuration);
}

TimelinePtr HeadlessPresentation::fallingBounceAnimation(DisplayActor& actor, float) {
    auto bounce = std::make_shared<Bounce>(*_context, actor);
    bounce->setLabel(EntityLabels::FallingBounceAnimation);
    bounce->setDuration(AnimationConfigs::fallingBounceDuration);
    return bounce;
}

AnimationPtr HeadlessPresentation::removeLinePowerupMoveAnimation(DisplayActor& actor, Vec2 position) {
    return std::make_shared<Jump>(*_context, &actor, position, AnimationConfigs::removeLinePowerupMoveTime);
}

AnimationPtr HeadlessPresentation::shuffleMovePathAnimation(DisplayActor& actor, std::vector<Vec2> path) {
    return std::make_shared<Jump>(*_context, &actor, path.back(), AnimationConfigs::shufflePowerupForwardMoveDuration);
}

AnimationPtr HeadlessPresentation::matchHintShakeAnimation(DisplayActor& element) {
    return std::make_shared<Jump>(*_context, &element, std::nullopt, AnimationConfigs::matchHintShakeDuration);
}

AnimationPtr HeadlessPresentation::matchHintShineAnimation(DisplayActor& element) {
    return std::make_shared<Jump>(*_context, &element, std::nullopt, AnimationConfigs::matchHintShineDuration);
}

}  // namespace tools
