/*
 * Takes up each animation when it announces its start, so one started by a timeline is ticked here
 * too.
 */
#include "level/core/AnimationManagerService.h"

#include "level/core/GameContext.h"

namespace level {

AnimationManagerService::AnimationManagerService(GameContext& context)
    : _context(context),
      _animationStarting(context.events.animationStartingSignal.connect(
          [this](AnimationBase& animation) { _animations.add(animation.shared_from_this()); })) {}

}  // namespace level
