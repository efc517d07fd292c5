#include "level/presentation/AnimationBuilderService.h"

#include <algorithm>
#include <vector>

#include "level/core/EffectConfigs.h"

namespace level {

using namespace EffectConfigs;
using engine::ActionUnit;
using engine::GElement;
using engine::GEProperty;
using engine::TypeElement;
using engine::TypeModified;
using engine::TypePower;
using platform::Vec2;

namespace {

// The effect that plays where something goes, when that goes from the board, and when the play goes on.
struct Destruction {
    int label = 0;
    float modifyTime = 0, actionTime = 0;
};
constexpr Destruction ofGem{EntityLabels::GemDestructionEffect, gemDestructionModifyTime, gemDestructionActionTime};
constexpr Destruction ofSuper{EntityLabels::GemDestructionSuperEffect, gemDestructionSuperModifyTime,
                              gemDestructionSuperActionTime};
constexpr Destruction ofCollectable{EntityLabels::GemBottomDestructionEffect, gemBottomDestructionModifyTime,
                                    gemBottomDestructionActionTime};
constexpr Destruction ofStone{EntityLabels::StoneDestructionEffect, stoneDestructionModifyTime,
                              stoneDestructionActionTime};
constexpr Destruction ofStopper{EntityLabels::StopperDestructionEffect, stopperDestructionModifyTime,
                                stopperDestructionActionTime};
constexpr Destruction ofLock{EntityLabels::LockDestructionEffect, lockDestructionModifyTime, lockDestructionActionTime};
constexpr Destruction ofIce{EntityLabels::FreezeDestructionEffect, freezeDestructionModifyTime,
                            freezeDestructionActionTime};
constexpr Destruction ofPlague{EntityLabels::PlagueDestructionEffect, plagueDestructionModifyTime,
                               plagueDestructionActionTime};

}  // namespace

Vec2 AnimationBuilderService::positionOf(const GElement& element) const {
    return element.position ? _context.models.field.grid.position(*element.position) : Vec2();
}

AnimationPtr AnimationBuilderService::animateElementAction(const UnitPtr& unit, Callback handled) {
    const TimelinePtr timeline = _context.animationManager.timeline();
    switch (unit->typeModified) {
        case TypeModified::CREATE: create(*timeline, unit, std::move(handled)); break;
        case TypeModified::UPDATE: update(*timeline, unit, std::move(handled)); break;
        case TypeModified::UPDATE_POWER: updatePower(*timeline, unit, std::move(handled)); break;
        case TypeModified::UPDATE_PROPERTY: updateProperty(*timeline, unit, std::move(handled)); break;
        case TypeModified::UPDATE_PROPERTY_LAYER: updatePropertyLayer(*timeline, unit, std::move(handled)); break;
        case TypeModified::DELETE: remove(*timeline, unit, std::move(handled)); break;
        default: timeline->insertCallback(0, std::move(handled));  // nothing to see
    }
    return timeline;
}

// ---------------------------------------------------------------------------------------------------
// Boosters come into being. The effect stands in for the element until that is shown.

namespace {

void show(const ActorHandle<ElementView>& handle) {
    ElementView* view = handle.get();
    if (!view) return;
    view->object().setActive(true);
    if (view->bomb) view->bomb->play();
}

}  // namespace

void AnimationBuilderService::create(AnimationTimeline& timeline, const UnitPtr& unit, Callback handled) {
    ElementView* made = _elements.createView(*unit->element, true);
    if (made) made->object().setActive(false);
    appearance(
        timeline, *unit->element,
        [this, unit, view = View(made)] {
            if (view) removeReplaced(*unit->element, *view.get());
            show(view);
        },
        std::move(handled));
}

// A piece that was held in its cell may have given its place to the booster.
void AnimationBuilderService::removeReplaced(const GElement& element, const ElementView& view) {
    const Vec2 position = positionOf(element);
    _actors.forEach(EntityLabels::ElementActor, [&](GameActor& other) {
        if (&other != &view && other.object().position().flat() == position) _actors.remove(other);
    });
}

void AnimationBuilderService::updatePower(AnimationTimeline& timeline, const UnitPtr& unit, Callback handled) {
    const View view = _elements.view(unit->element->id);
    timeline.insertCallback(0, [view] {
        if (view) view.get()->object().setActive(false);
    });
    appearance(
        timeline, *unit->element,
        [this, unit, view] {
            if (view) _elements.updateView(*view.get(), *unit->element);
            show(view);
        },
        std::move(handled));
}

void AnimationBuilderService::appearance(AnimationTimeline& timeline, const GElement& element, Callback setElement,
                                         Callback handled) {
    struct Appearance {
        int label;
        float modifyTime, setElementTime, actionTime;
    };
    Appearance as{};
    switch (element.power) {
        case TypePower::BOOSTER_LINE_VER:
        case TypePower::BOOSTER_LINE_HOR:
            as = {EntityLabels::HVBoosterAppearanceEffect, hvBoosterAppearanceModifyTime,
                  hvBoosterAppearanceSetElementTime, hvBoosterAppearanceActionTime};
            break;
        case TypePower::BOOSTER_BOMB_3x3:
            as = {EntityLabels::BBoosterAppearanceEffect, bBoosterAppearanceModifyTime,
                  bBoosterAppearanceSetElementTime, bBoosterAppearanceActionTime};
            break;
        case TypePower::BOOSTER_SUPER:
            as = {EntityLabels::SBoosterAppearanceEffect, 0, sBoosterAppearanceSetElementTime,
                  sBoosterAppearanceActionTime};
            break;
        default: break;
    }
    if (as.label) {
        const EffectPtr effect =
            _effects.effect(as.label, positionOf(element),
                            {.color = element.color, .isHorizontal = element.power == TypePower::BOOSTER_LINE_HOR});
        timeline.insert(0, effect);
        if (as.modifyTime > 0)
            timeline.insertCallback(as.modifyTime, [effect] {
                if (auto* actor = static_cast<EffectActor*>(effect->effectActor())) actor->changeSprite();
            });
    }
    timeline.insertCallback(as.setElementTime, std::move(setElement));
    timeline.insertCallback(as.actionTime, std::move(handled));
}

// ---------------------------------------------------------------------------------------------------
// What happens to those that stand there.

void AnimationBuilderService::update(AnimationTimeline& timeline, const UnitPtr& unit, Callback handled) {
    if (unit->element->type() != TypeElement::PLAGUE) {
        timeline.insertCallback(0, std::move(handled));
        return;
    }
    const View view = _elements.view((unit->lastState ? *unit->lastState : *unit->element).id);
    timeline.insert(0, _effects.effect(EntityLabels::PlagueAppearanceEffect, positionOf(*unit->element)));
    timeline.insertCallback(plagueAppearanceModifyTime, [this, unit, view] {
        if (view) _elements.updateView(*view.get(), *unit->element);
    });
    timeline.insertCallback(plagueAppearanceActionTime, std::move(handled));
}

void AnimationBuilderService::updatePropertyLayer(AnimationTimeline& timeline, const UnitPtr& unit, Callback handled) {
    struct Hit {
        Destruction effect;
        void (ElementViewProviderService::*setPart)(ElementView&, const GElement&, const GEProperty&) = nullptr;
    };
    const GElement& element = *unit->element;
    const View view = _elements.view(element.id);
    using Elements = ElementViewProviderService;
    Hit hit;
    switch (element.type()) {
        case TypeElement::JEWEL:
            if (view && view.get()->bomb) view.get()->bomb->playBlink();
            break;
        case TypeElement::STONE: hit = {ofStone, &Elements::setViewHindranceBlocker}; break;
        case TypeElement::STOPPER: hit = {ofStopper, &Elements::setViewHindranceBlocker}; break;
        case TypeElement::LOCKED: hit = {ofLock, &Elements::setViewHindranceLock}; break;
        case TypeElement::FREEZE: hit = {ofIce, &Elements::setViewHindranceFreeze}; break;
        default: break;
    }
    if (hit.setPart) {
        const GElement& last = unit->lastState ? *unit->lastState : element;
        timeline.insert(0,
                        _effects.effect(hit.effect.label, positionOf(element), {}, last.currentProperty().numberLayer));
        timeline.insertCallback(hit.effect.modifyTime, [this, unit, view, hit] {
            if (view) (_elements.*hit.setPart)(*view.get(), *unit->element, unit->element->currentProperty());
        });
    }
    timeline.insertCallback(hit.effect.actionTime, std::move(handled));
}

// What had covered a piece is gone.
void AnimationBuilderService::updateProperty(AnimationTimeline& timeline, const UnitPtr& unit, Callback handled) {
    const GElement& last = unit->lastState ? *unit->lastState : *unit->element;
    const View view = _elements.view(last.id);
    const bool isFreeze = last.type() == TypeElement::FREEZE;
    if (!isFreeze && last.type() != TypeElement::LOCKED) {
        timeline.insertCallback(0, std::move(handled));
        return;
    }
    const int layers = std::max<int>(1, last.currentProperty().numberLayer);
    const Destruction& effect = isFreeze ? ofIce : ofLock;
    timeline.insert(0, _effects.effect(effect.label, positionOf(*unit->element), {}, layers));
    timeline.insertCallback(effect.modifyTime, [this, view, isFreeze] {
        if (!view) return;
        if (isFreeze)
            _elements.removeViewHindranceFreeze(*view.get());
        else
            _elements.removeViewHindranceLock(*view.get());
    });
    timeline.insertCallback(effect.actionTime, std::move(handled));
}

void AnimationBuilderService::remove(AnimationTimeline& timeline, const UnitPtr& unit, Callback handled) {
    const GElement& last = unit->lastState ? *unit->lastState : *unit->element;
    const int layers = last.properties.empty() ? 0 : last.currentProperty().numberLayer;
    Destruction effect;
    switch (last.type()) {
        case TypeElement::JEWEL:
        case TypeElement::MOSSBEARDS:
            if (last.power == TypePower::BOOSTER_SUPER)
                effect = ofSuper;
            else
                effect = {last.color == 0 ? 0 : ofGem.label, ofGem.modifyTime, ofGem.actionTime};
            break;
        case TypeElement::STONE: effect = ofStone; break;
        case TypeElement::STOPPER: effect = ofStopper; break;
        case TypeElement::PLAGUE: effect = ofPlague; break;
        case TypeElement::GRAB:
        case TypeElement::GRAB_1:
        case TypeElement::GRAB_2:
        case TypeElement::GRAB_3: effect = ofCollectable; break;
        default: break;
    }
    if (effect.label)
        timeline.insert(0, _effects.effect(effect.label, positionOf(last), {.color = last.color}, layers));
    timeline.insertCallback(effect.modifyTime, [this, view = View(_elements.view(last.id))] {
        if (view) _actors.remove(*view.get());
    });
    timeline.insertCallback(effect.actionTime, std::move(handled));
}

// ---------------------------------------------------------------------------------------------------

AnimationPtr AnimationBuilderService::animateSubstrateAction(const UnitPtr& unit, Callback handled) {
    const TimelinePtr timeline = _context.animationManager.timeline();
    const engine::ActionUnitSub& sub = *unit->actionSubstrate;
    if (sub.substrate && sub.substrate->position) {
        const engine::GSubstrate& floor = *sub.substrate;
        timeline->insert(
            0, _effects.effect(EntityLabels::BaseDestructionEffect,
                               _context.models.field.grid.position(*floor.position), {}, floor.numberLayer + 1));
        timeline->insertCallback(baseDestructionModifyTime, [this, unit] {
            const engine::GSubstrate& floor = *unit->actionSubstrate->substrate;
            TileView* view = _tiles.view(*floor.position);
            if (!view) return;
            if (unit->actionSubstrate->typeModified == TypeModified::UPDATE)
                _tiles.setViewBase(*view, floor.numberLayer);
            else if (unit->actionSubstrate->typeModified == TypeModified::DELETE)
                _tiles.removeViewBase(*view);
        });
    }
    timeline->insertCallback(baseDestructionActionTime, std::move(handled));
    return timeline;
}

// The longer a cascade goes on, the more its matches are worth, and the larger the points stand there.
AnimationPtr AnimationBuilderService::scores(int scores, int color, Vec2 position, float size, Callback handled) {
    size *= std::min(1 + float(scores) / 1000, 1.6f);
    const TimelinePtr timeline = _context.animationManager.timeline();
    timeline->insert(0, _effects.scoresEffect(scores, color, position, size));
    timeline->insertCallback(0, std::move(handled));
    return timeline;
}

// A blast gives points in many cells at once, so these are small.
AnimationPtr AnimationBuilderService::animateScoresAction(const UnitPtr& unit, Callback handled) {
    const auto cell = unit->getPosition();
    return scores(unit->score(), unit->color, cell ? _context.models.field.grid.position(*cell) : Vec2(), 0.65f,
                  std::move(handled));
}

AnimationPtr AnimationBuilderService::animateScoresAction(const PackagePtr& package, PackageScoresHandlingType place,
                                                          Callback handled) {
    std::vector<engine::PVector2> cells;
    if (place == PackageScoresHandlingType::MatchCenter || place == PackageScoresHandlingType::CursorCenter)
        for (const ActionUnit& unit : package->packageUnits)
            if (const auto cell = unit.getPosition()) cells.push_back(*cell);
    if (place == PackageScoresHandlingType::CursorCenter && cells.size() > 1) cells.resize(1);
    return scores(package->totalScore(), package->colorMatch,
                  cells.empty() ? Vec2() : _context.models.field.grid.position(cells), 1, std::move(handled));
}

}  // namespace level
