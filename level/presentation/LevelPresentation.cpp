#include "level/presentation/LevelPresentation.h"

#include "level/core/AnimationConfigs.h"
#include "level/presentation/Backdrop.h"
#include "level/presentation/ElementAnimations.h"
#include "level/presentation/PoolConfigurator.h"
#include "platform/render/Graphics.h"

namespace level {

using engine::PVector2;
using platform::Vec2;

LevelPresentation::Services::Services(GameContext& context, framework::PoolManager& pools, const LevelAssets& assets)
    : context(context),
      actors(context, pools),
      tiles(context, actors, assets),
      elements(context, actors, assets),
      effects(context, actors, assets),
      builder(context, actors, tiles, elements, effects) {}

void LevelPresentation::preload(const engine::LevelDescription& level, Callback ready) {
    if (_pools.isPreloaded()) return ready();
    const bool isOnItsWay = _pools.isPreloading();
    _pools.onPreloadingFinished = std::move(ready);
    if (isOnItsWay) return;
    addObjectPools(_pools, _pools.world().get<platform::Scenes>(), level);
    _pools.preload();
}

void LevelPresentation::unload() {
    _level.reset();
    _pools.unload();
}

void LevelPresentation::initialize(GameContext& context) { _level.emplace(context, _pools, _assets); }

void LevelPresentation::tick() { _level->actors.tick(); }

void LevelPresentation::removeElements() { _level->actors.removeByLabel(EntityLabels::ElementActor, true); }

void LevelPresentation::removeAll() {
    _level->actors.removeAll();
    if (_level->board) _level->board->destroy();
}

// ---------------------------------------------------------------------------------------------------

void LevelPresentation::createBackdrop() {
    level::createBackdrop(_level->context, _level->actors);

    const ModelScope& models = _level->context.models;
    platform::Object& board = models.settings.fieldSettings.stage->addChild("Board");
    board.setPosition({0, 0, 1});  // it comes first, so that it holds for all that follows
    auto& renderer = board.add<platform::MeshRenderer>();
    renderer.mesh = std::make_shared<platform::Mesh>(boardShape(models.field));
    renderer.material = board.world().get<platform::Graphics>().material("level/board");
    _level->board = board;
}

void LevelPresentation::createTile(const engine::GTile& tile, bool isBottomMarker) {
    _level->tiles.createView(tile, isBottomMarker);
}

void LevelPresentation::setFloor(const engine::GSubstrate& floor) {
    if (!floor.position) return;
    if (TileView* view = _level->tiles.view(*floor.position)) _level->tiles.setViewBase(*view, floor.numberLayer);
}

void LevelPresentation::setHighlight(PVector2 cell, HighlightType highlight) {
    if (TileView* view = _level->tiles.view(cell)) _level->tiles.setViewHighlight(*view, highlight);
}

void LevelPresentation::setMasked(PVector2 cell, bool isMasked) {
    if (TileView* view = _level->tiles.view(cell)) view->setMask(isMasked);
}

DisplayActor* LevelPresentation::createElement(const engine::GElement& element, bool isBound) {
    return _level->elements.createView(element, isBound);
}

DisplayActor* LevelPresentation::element(int elementId) {
    return _level ? _level->elements.view(elementId) : nullptr;  // a task may end with the level
}

void LevelPresentation::remove(DisplayActor& actor) { _level->actors.remove(static_cast<GameActor&>(actor)); }

// ---------------------------------------------------------------------------------------------------

AnimationPtr LevelPresentation::animateElementAction(const UnitPtr& unit, Callback handled) {
    return _level->builder.animateElementAction(unit, std::move(handled));
}

AnimationPtr LevelPresentation::animateSubstrateAction(const UnitPtr& unit, Callback handled) {
    return _level->builder.animateSubstrateAction(unit, std::move(handled));
}

AnimationPtr LevelPresentation::animateScoresAction(const UnitPtr& unit, Callback handled) {
    return _level->builder.animateScoresAction(unit, std::move(handled));
}

AnimationPtr LevelPresentation::animateScoresAction(const PackagePtr& package, PackageScoresHandlingType place,
                                                    Callback handled) {
    return _level->builder.animateScoresAction(package, place, std::move(handled));
}

EffectPtr LevelPresentation::effect(int label, Vec2 position, const EffectLook& look) {
    return _level->effects.effect(label, position, look);
}

std::shared_ptr<RemoveLinePowerupEffect> LevelPresentation::removeLinePowerupEffect(Vec2 position, bool isHorizontal) {
    return _level->effects.removeLinePowerupEffect(position, isHorizontal);
}

std::shared_ptr<SwapTwoPowerupEffect> LevelPresentation::swapTwoPowerupEffect(Vec2 position) {
    return _level->effects.swapTwoPowerupEffect(position);
}

// ---------------------------------------------------------------------------------------------------

AnimationPtr LevelPresentation::correctSwapMoveAnimation(DisplayActor& actor, SwapMovePriority priority,
                                                         Vec2 position) {
    return level::correctSwapMoveAnimation(_level->context, actor, priority, position);
}

TimelinePtr LevelPresentation::fallingBounceAnimation(DisplayActor& actor, float height) {
    return level::fallingBounceAnimation(_level->context, actor, height);
}

AnimationPtr LevelPresentation::removeLinePowerupMoveAnimation(DisplayActor& actor, Vec2 position) {
    return moveAnimation(_level->context, actor, position, AnimationConfigs::removeLinePowerupMoveTime,
                         platform::Ease(AnimationConfigs::removeLinePowerupMoveEase));
}

AnimationPtr LevelPresentation::shuffleMovePathAnimation(DisplayActor& actor, std::vector<Vec2> path) {
    return movePathAnimation(_level->context, actor, path, AnimationConfigs::shufflePowerupForwardMoveDuration,
                             platform::Ease(AnimationConfigs::shufflePowerupMoveEase), platform::Path::Smooth);
}

AnimationPtr LevelPresentation::matchHintShakeAnimation(DisplayActor& element) {
    return level::matchHintShakeAnimation(_level->context, static_cast<ElementView&>(element));
}

AnimationPtr LevelPresentation::matchHintShineAnimation(DisplayActor& element) {
    return level::matchHintShineAnimation(_level->context, static_cast<ElementView&>(element), _assets.hintShine());
}

}  // namespace level
