#pragma once

#include <map>
#include <memory>
#include <vector>

#include "level/core/GameContext.h"
#include "platform/scene/World.h"

namespace tools {

// A level without pictures, for long runs and tests. Everything takes its time and calls back as it does on the
// screen, and elements have places, so that a run can tell whether what would be seen agrees with the board.
class HeadlessPresentation : public level::Presentation {
public:
    HeadlessPresentation();

    platform::Object& stage() { return *_stage; }

    // Of every element that has one.
    const std::map<int, level::DisplayActor*>& views() const { return _views; }
    std::map<engine::PVector2, level::HighlightType, bool (*)(engine::PVector2, engine::PVector2)> highlights;
    std::vector<engine::PVector2> masks;
    std::vector<engine::GSubstrate> floors;
    int tiles = 0;
    int bottomMarkers = 0;
    int actorsInUse() const { return _inUse; }

    // What was asked for, with the time of the context.
    struct Shown {
        double time;
        int label;
        platform::Vec2 position;
        level::EffectLook look;
    };
    std::vector<Shown> effects;
    struct Scored {
        double time;
        int points;
    };
    std::vector<Scored> scores;

    void preload(const engine::LevelDescription&, Callback ready) override { ready(); }
    void unload() override {}
    void initialize(level::GameContext& context) override { _context = &context; }
    void tick() override {}
    void removeElements() override;
    void removeAll() override;

    void createBackdrop() override {}
    void createTile(const engine::GTile& tile, bool isBottomMarker) override;
    void setFloor(const engine::GSubstrate& floor) override { floors.push_back(floor); }
    void setHighlight(engine::PVector2 cell, level::HighlightType highlight) override;
    void setMasked(engine::PVector2 cell, bool isMasked) override {
        std::erase(masks, cell);
        if (isMasked) masks.push_back(cell);
    }

    level::DisplayActor* createElement(const engine::GElement& element, bool isBound) override;
    level::DisplayActor* element(int elementId) override;
    void remove(level::DisplayActor& actor) override;

    level::AnimationPtr animateElementAction(const level::UnitPtr& unit, Callback handled) override;
    level::AnimationPtr animateSubstrateAction(const level::UnitPtr& unit, Callback handled) override;
    level::AnimationPtr animateScoresAction(const level::UnitPtr& unit, Callback handled) override;
    level::AnimationPtr animateScoresAction(const level::PackagePtr& package, level::PackageScoresHandlingType place,
                                            Callback handled) override;

    level::EffectPtr effect(int label, platform::Vec2 position, const level::EffectLook& look) override;
    std::shared_ptr<level::RemoveLinePowerupEffect> removeLinePowerupEffect(platform::Vec2 position,
                                                                            bool isHorizontal) override;
    std::shared_ptr<level::SwapTwoPowerupEffect> swapTwoPowerupEffect(platform::Vec2 position) override;

    level::AnimationPtr correctSwapMoveAnimation(level::DisplayActor& actor, level::SwapMovePriority priority,
                                                 platform::Vec2 position) override;
    level::TimelinePtr fallingBounceAnimation(level::DisplayActor& actor, float height) override;
    level::AnimationPtr removeLinePowerupMoveAnimation(level::DisplayActor& actor, platform::Vec2 position) override;
    level::AnimationPtr shuffleMovePathAnimation(level::DisplayActor& actor, std::vector<platform::Vec2> path) override;
    level::AnimationPtr matchHintShakeAnimation(level::DisplayActor& element) override;
    level::AnimationPtr matchHintShineAnimation(level::DisplayActor& element) override;

private:
    level::DisplayActor& newActor();
    level::DisplayActor* viewAt(engine::PVector2 cell);
    template <class Effect>
    std::shared_ptr<Effect> makeEffect(int label, platform::Vec2 position, const level::EffectLook& look);
    level::AnimationPtr showScores(int points, Callback handled);

    platform::World _world;
    platform::Object* _stage;
    level::GameContext* _context = nullptr;
    std::map<int, level::DisplayActor*> _views;
    std::vector<level::DisplayActor*> _pool;  // put away, and given out again
    int _actors = 0;
    int _inUse = 0;
};

}  // namespace tools
