#pragma once

#include <memory>

#include "level/core/Presentation.h"
#include "level/presentation/ActorManagerService.h"
#include "level/presentation/LevelAssets.h"

namespace level {

// Makes effects: a table says what each is called, how long it lasts, how deep it lies and which template shows it. An
// effect whose template doesn't exist takes its time all the same.
class EffectProviderService {
public:
    EffectProviderService(GameContext& context, ActorManagerService& actors, const LevelAssets& assets)
        : _context(context), _actors(actors), _assets(assets) {}

    // By one of the EntityLabels. The layers are those of what is destroyed.
    EffectPtr effect(int label, platform::Vec2 position, const EffectLook& look = {}, int layers = 0);
    EffectPtr scoresEffect(int scores, int color, platform::Vec2 position, float size);

    std::shared_ptr<RemoveLinePowerupEffect> removeLinePowerupEffect(platform::Vec2 position, bool isHorizontal);
    std::shared_ptr<SwapTwoPowerupEffect> swapTwoPowerupEffect(platform::Vec2 position);

private:
    struct Kind;
    static const Kind& kindOf(int label);

    void setup(EffectAnimation& effect, int label, platform::Vec2 position, const EffectLook& look, int layers = 0);
    void configure(EffectActor& actor, int label, const EffectLook& look) const;

    GameContext& _context;
    ActorManagerService& _actors;
    const LevelAssets& _assets;
};

}  // namespace level
