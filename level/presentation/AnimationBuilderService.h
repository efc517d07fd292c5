#pragma once

#include "level/presentation/EffectProviderService.h"
#include "level/presentation/ViewProviders.h"

namespace level {

// Turns what the engine did in a cell into what is seen there: an effect, a change of the view at the right moment, and
// the callback when the change counts as done.
class AnimationBuilderService {
public:
    using Callback = Presentation::Callback;

    AnimationBuilderService(GameContext& context, ActorManagerService& actors, TileViewProviderService& tiles,
                            ElementViewProviderService& elements, EffectProviderService& effects)
        : _context(context), _actors(actors), _tiles(tiles), _elements(elements), _effects(effects) {}

    AnimationPtr animateElementAction(const UnitPtr& unit, Callback handled);
    AnimationPtr animateSubstrateAction(const UnitPtr& unit, Callback handled);
    AnimationPtr animateScoresAction(const UnitPtr& unit, Callback handled);
    AnimationPtr animateScoresAction(const PackagePtr& package, PackageScoresHandlingType place, Callback handled);

private:
    using View = ActorHandle<ElementView>;

    void create(AnimationTimeline& timeline, const UnitPtr& unit, Callback handled);
    void update(AnimationTimeline& timeline, const UnitPtr& unit, Callback handled);
    void updatePower(AnimationTimeline& timeline, const UnitPtr& unit, Callback handled);
    void updatePropertyLayer(AnimationTimeline& timeline, const UnitPtr& unit, Callback handled);
    void updateProperty(AnimationTimeline& timeline, const UnitPtr& unit, Callback handled);
    void remove(AnimationTimeline& timeline, const UnitPtr& unit, Callback handled);

    void appearance(AnimationTimeline& timeline, const engine::GElement& element, Callback setElement,
                    Callback handled);
    void removeReplaced(const engine::GElement& element, const ElementView& view);
    AnimationPtr scores(int scores, int color, platform::Vec2 position, float size, Callback handled);
    platform::Vec2 positionOf(const engine::GElement& element) const;

    GameContext& _context;
    ActorManagerService& _actors;
    TileViewProviderService& _tiles;
    ElementViewProviderService& _elements;
    EffectProviderService& _effects;
};

}  // namespace level
