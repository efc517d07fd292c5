#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "level/presentation/AnimationBuilderService.h"

namespace level {

// A level as it is seen. Its actors come from the pools and stand on the stage of the level's settings.
class LevelPresentation final : public Presentation {
public:
    LevelPresentation(framework::PoolManager& pools, const LevelAssets& assets) : _pools(pools), _assets(assets) {}

    void preload(const engine::LevelDescription& level, Callback ready) override;
    void unload() override;

    void initialize(GameContext& context) override;
    void tick() override;
    void removeElements() override;
    void removeAll() override;

    void createBackdrop() override;
    void createTile(const engine::GTile& tile, bool isBottomMarker) override;
    void setFloor(const engine::GSubstrate& floor) override;
    void setHighlight(engine::PVector2 cell, HighlightType highlight) override;
    void setMasked(engine::PVector2 cell, bool isMasked) override;

    DisplayActor* createElement(const engine::GElement& element, bool isBound) override;
    DisplayActor* element(int elementId) override;
    void remove(DisplayActor& actor) override;

    AnimationPtr animateElementAction(const UnitPtr& unit, Callback handled) override;
    AnimationPtr animateSubstrateAction(const UnitPtr& unit, Callback handled) override;
    AnimationPtr animateScoresAction(const UnitPtr& unit, Callback handled) override;
    AnimationPtr animateScoresAction(const PackagePtr& package, PackageScoresHandlingType place,
                                     Callback handled) override;

    EffectPtr effect(int label, platform::Vec2 position, const EffectLook& look) override;
    std::shared_ptr<RemoveLinePowerupEffect> removeLinePowerupEffect(platform::Vec2 position,
                                                                     bool isHorizontal) override;
    std::shared_ptr<SwapTwoPowerupEffect> swapTwoPowerupEffect(platform::Vec2 position) override;

    AnimationPtr correctSwapMoveAnimation(DisplayActor& actor, SwapMovePriority priority,
                                          platform::Vec2 position) override;
    TimelinePtr fallingBounceAnimation(DisplayActor& actor, float height) override;
    AnimationPtr removeLinePowerupMoveAnimation(DisplayActor& actor, platform::Vec2 position) override;
    AnimationPtr shuffleMovePathAnimation(DisplayActor& actor, std::vector<platform::Vec2> path) override;
    AnimationPtr matchHintShakeAnimation(DisplayActor& element) override;
    AnimationPtr matchHintShineAnimation(DisplayActor& element) override;

    const ActorManagerService& actors() const { return _level->actors; }

private:
    // For one level.
    struct Services {
        Services(GameContext& context, framework::PoolManager& pools, const LevelAssets& assets);

        GameContext& context;
        ActorManagerService actors;
        TileViewProviderService tiles;
        ElementViewProviderService elements;
        EffectProviderService effects;
        AnimationBuilderService builder;
        platform::Handle<platform::Object> board;  // what the masked pieces are seen on
    };

    framework::PoolManager& _pools;
    const LevelAssets& _assets;
    std::optional<Services> _level;
};

}  // namespace level
