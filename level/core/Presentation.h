#pragma once

#include <memory>
#include <vector>

#include "engine/config/LevelConfig.h"
#include "level/core/AnimationTimeline.h"
#include "level/core/EffectAnimation.h"
#include "level/core/EntityLabels.h"
#include "level/core/GameTypes.h"
#include "level/core/Packages.h"

namespace level {

// What an effect looks like, as far as it has a choice.
struct EffectLook {
    int color = 0;
    bool isHorizontal = false;
    bool isLarge = false;
};

// The line power-up's own actor.
class RemoveLinePowerupEffect : public EffectAnimation {
public:
    using EffectAnimation::EffectAnimation;
    virtual void playHide() = 0;
};

// Carries an element inside its actor.
class SwapTwoPowerupEffect : public EffectAnimation {
public:
    using EffectAnimation::EffectAnimation;
    virtual void setTarget(DisplayActor* element) = 0;  // lets go of an earlier one
    virtual void resetTarget() = 0;                     // puts it back on the stage, also at the effect's end
};

// Everything that is drawn of a level, as far as its course needs it. The course knows when something happens, and the
// presentation what it looks like.
//
// What is asked of an element or a cell that has no view does nothing. But every animation takes its time and every
// `handled` is called, whether there is something to see or not: the game waits for them.
class Presentation {
public:
    using Callback = AnimationTimeline::Callback;

    virtual ~Presentation() = default;

    // --- the life of a level

    // Makes the objects that a level needs, over some frames, and then calls back; at once if they are there already.
    virtual void preload(const engine::LevelDescription& level, Callback ready) = 0;
    virtual void unload() = 0;

    virtual void initialize(GameContext& context) = 0;  // its settings, its grid and its tiles are there
    virtual void tick() = 0;                            // every frame, after the animations
    virtual void removeElements() = 0;                  // for another play
    virtual void removeAll() = 0;                       // the level is over

    // --- the field

    virtual void createBackdrop() = 0;
    virtual void createTile(const engine::GTile& tile, bool isBottomMarker) = 0;
    virtual void setFloor(const engine::GSubstrate& floor) = 0;
    virtual void setHighlight(engine::PVector2 cell, HighlightType highlight) = 0;  // None takes it away
    virtual void setMasked(engine::PVector2 cell, bool isMasked) = 0;               // darkens the tile

    // --- the elements. Their views stand on the stage, at the centre of their cell and at depth 0.

    // A view that isn't bound is a mere double: it is not found by the element's id.
    virtual DisplayActor* createElement(const engine::GElement& element, bool isBound) = 0;
    virtual DisplayActor* element(int elementId) = 0;
    virtual void remove(DisplayActor& actor) = 0;  // with all that it holds

    // --- what happens in a cell. Each gives an animation that is yet to be started and calls `handled` exactly once,
    // when the change counts as done; effects may go on after that. If it is stopped before, it calls nothing.

    virtual AnimationPtr animateElementAction(const UnitPtr& unit, Callback handled) = 0;  // by the unit's typeModified
    virtual AnimationPtr animateSubstrateAction(const UnitPtr& unit, Callback handled) = 0;  // the unit's floor
    virtual AnimationPtr animateScoresAction(const UnitPtr& unit, Callback handled) = 0;  // at once: the points count
    virtual AnimationPtr animateScoresAction(const PackagePtr& package, PackageScoresHandlingType place,
                                             Callback handled) = 0;

    // --- effects, by their EntityLabels. They know their depth and length, and put their actor away at the end.

    virtual EffectPtr effect(int label, platform::Vec2 position, const EffectLook& look) = 0;
    virtual std::shared_ptr<RemoveLinePowerupEffect> removeLinePowerupEffect(platform::Vec2 position,
                                                                             bool isHorizontal) = 0;
    virtual std::shared_ptr<SwapTwoPowerupEffect> swapTwoPowerupEffect(platform::Vec2 position) = 0;

    // --- movements. Positions are those in the actor's parent; its depth stays.

    virtual AnimationPtr correctSwapMoveAnimation(DisplayActor& actor, SwapMovePriority priority,
                                                  platform::Vec2 position) = 0;
    virtual TimelinePtr fallingBounceAnimation(DisplayActor& actor, float height) = 0;  // labelled
    virtual AnimationPtr removeLinePowerupMoveAnimation(DisplayActor& actor, platform::Vec2 position) = 0;
    virtual AnimationPtr shuffleMovePathAnimation(DisplayActor& actor, std::vector<platform::Vec2> path) = 0;
    virtual AnimationPtr matchHintShakeAnimation(DisplayActor& element) = 0;
    virtual AnimationPtr matchHintShineAnimation(DisplayActor& element) = 0;
};

}  // namespace level
