#include <gmock/gmock.h>

#include "Field.h"
#include "level/core/SortingLayers.h"
#include "level/presentation/Backdrop.h"
#include "level/presentation/ElementAnimations.h"
#include "level/presentation/PoolConfigurator.h"
#include "tools/levels/text/LevelText.h"

// What a player sees of a level, with its real templates and on boards as they are drawn.
namespace level {
namespace {

using engine::ActionUnit;
using engine::GElement;
using engine::TypeElement;
using engine::TypeModified;
using engine::TypePower;
using platform::Object;
using testing::ElementsAre;

constexpr float step = 1.f / 64;  // adds up exactly

class OnScreen : public Field {
protected:
    // The level is there, and nothing stands on it yet.
    void open(const std::string& drawing) {
        const auto core = makeCore(1);
        core->loadLevelConfig(tools::readLevelText("moves 9\ngoal score 100\nrepaint no\n" + drawing, 1, "test"),
                              false);
        _controller->setup(core);
        _controller->initializeGame();
        for (int i = 0; i < 60 && context().models.gameState.state == GameStateType::None; ++i) run(step);
        ASSERT_EQ(context().models.gameState.state, GameStateType::Initialized);
    }
    void run(float seconds) {
        for (float time = 0; time < seconds; time += step) _program->world().step(step);
    }

    Presentation& presentation() { return context().presentation; }
    Object& stage() { return *_controller->fieldSettings.stage; }

    static GElement element(int id, engine::PVector2 cell, int color, std::vector<engine::GEProperty> layers,
                            TypePower power = TypePower::NO_POWER) {
        GElement made{.id = id, .color = color, .power = power, .position = cell};
        for (const engine::GEProperty& layer : layers) made.properties.push_back(layer);
        return made;
    }
    ElementView& put(const GElement& element) {
        return static_cast<ElementView&>(*presentation().createElement(element, true));
    }

    // Plays what happens in a cell, and notes when it counts as done.
    void animate(TypeModified modified, const GElement& after, const std::optional<GElement>& before = {}) {
        auto unit = std::make_shared<ActionUnit>();
        unit->typeModified = modified;
        unit->element = after;
        unit->lastState = before;
        const double start = _program->world().time();
        _handled.clear();
        context().animationManager.start(presentation().animateElementAction(
            unit, [this, start] { _handled.push_back(float(_program->world().time() - start)); }));
    }

    // The effect that is seen now, by the name of its template.
    Object* effect(const std::string& prefab) {
        for (const auto& child : stage().children())
            if (child->isActive() && child->name().starts_with(prefab)) return child.get();
        return nullptr;
    }
    static std::string shown(const SpriteActor* part) {
        const platform::Picture* picture = part ? part->spriteRenderer().picture : nullptr;
        return picture ? picture->name() : "nothing";
    }

    std::vector<float> _handled;
};

constexpr const char* board = "board\n. . .\n. . .\n. . .";

TEST_F(OnScreen, AStoneLosesALayer) {
    open("board\n. . .\n. s .\n. . .");
    const GElement before = element(900, {1, 1}, 0, {{.type = TypeElement::STONE, .numberLayer = 3}});
    const GElement after = element(900, {1, 1}, 0, {{.type = TypeElement::STONE, .numberLayer = 2}});
    const ElementView& view = put(before);
    EXPECT_EQ(shown(view.hindranceBlocker), "level/hindrance_stone_3");

    animate(TypeModified::UPDATE_PROPERTY_LAYER, after, before);
    EXPECT_EQ(shown(view.hindranceBlocker), "level/hindrance_stone_2") << "at once";
    ASSERT_TRUE(effect("stone_destruction_3"));
    EXPECT_FLOAT_EQ(effect("stone_destruction_3")->position().z, -17.5f);
    run(0.25f);
    ASSERT_EQ(_handled.size(), 1u);
    EXPECT_NEAR(_handled[0], 0.1f, 2 * step);
    EXPECT_TRUE(effect("stone_destruction_3"));
    run(0.2f);
    EXPECT_FALSE(effect("stone_destruction_3"));
}

TEST_F(OnScreen, AnEffectTellsItsSoundWhatItDestroys) {
    open(board);
    std::vector<int> levels;
    auto heard = context().events.taskRunningSignal.connect([&](TaskBase& task) {
        if (task.label() == EntityLabels::StoneDestructionEffect)
            levels.push_back(static_cast<EffectAnimation&>(task).level());
    });
    for (std::uint8_t layers : {3, 0}) {
        const GElement stone = element(900, {1, 1}, 0, {{.type = TypeElement::STONE, .numberLayer = layers}});
        animate(TypeModified::DELETE, stone, stone);
    }
    EXPECT_THAT(levels, ElementsAre(3, 1));
}

TEST_F(OnScreen, ABlastShakesWhatStandsAroundIt) {
    open("board\n. . .\n. . .\n. . .\n. . .");
    const ElementView& below = put(element(900, {3, 1}, 1, {{.type = TypeElement::JEWEL}}));
    const platform::Vec3 cell = below.object().position(), rest = below.gem->object().position();
    const struct {
        int label;
        bool isHorizontal, isPushed;
    } cases[] = {{EntityLabels::BBoosterActivationEffect, false, true},
                 {EntityLabels::HVBoosterActivationEffect, true, true},
                 {EntityLabels::HVBoosterActivationEffect, false, false}};  // the line runs through it
    for (const auto& [label, isHorizontal, isPushed] : cases) {
        const platform::Vec2 blast = context().models.field.grid.position(engine::PVector2{1, 1});
        context().animationManager.start(
            presentation().effect(label, blast, {.color = 1, .isHorizontal = isHorizontal}));
        float lowest = 0;
        for (float time = 0; time < 1.5f; time += step) {
            run(step);
            lowest = std::min(lowest, below.gem->object().position().y);
            ASSERT_EQ(below.object().position(), cell) << "the piece itself stays where the game has put it";
        }
        EXPECT_EQ(lowest < -0.03f, isPushed) << label;
        EXPECT_EQ(below.gem->object().position(), rest) << label;
    }
}

TEST_F(OnScreen, ABoosterIsMadeByAMatch) {
    open(board);
    const GElement line = element(901, {1, 1}, 5, {{.type = TypeElement::JEWEL}}, TypePower::BOOSTER_LINE_HOR);
    ElementView& replaced = put(element(900, {1, 1}, 2, {{.type = TypeElement::JEWEL}}));
    const ActorHandle<ElementView> old(replaced);
    animate(TypeModified::CREATE, line);
    Object* appearance = effect("hv_booster_appearance");
    ASSERT_TRUE(appearance);
    EXPECT_FLOAT_EQ(appearance->position().z, -25);
    auto* piece = appearance->get<EffectActor>()->boosterSprite.get();
    EXPECT_EQ(piece->picture->name(), "level/gem_red");
    run(0.25f);
    EXPECT_EQ(piece->picture->name(), "level/gem_hbooster_red");
    const DisplayActor* view = presentation().element(901);
    EXPECT_FALSE(view->object().isActive()) << "the effect stands in for it";
    run(0.3f);
    EXPECT_TRUE(view->object().isActive());
    EXPECT_FALSE(old) << "the piece that was held there is gone";
    EXPECT_TRUE(_handled.empty());
    run(0.125f);
    ASSERT_EQ(_handled.size(), 1u);
    EXPECT_NEAR(_handled[0], 0.6f, 2 * step);
    EXPECT_FALSE(effect("hv_booster_appearance"));
}

TEST_F(OnScreen, WhatLeavesTheFieldIsGone) {
    open(board);
    const struct {
        TypeElement type;
        int color;
        float handled;
    } cases[] = {{TypeElement::GRAB_2, 0, 0},   {TypeElement::GRAB, 0, 0},     {TypeElement::MOSSBEARDS, 7, 0.1f},
                 {TypeElement::JEWEL, 3, 0.1f}, {TypeElement::STONE, 0, 0.1f}, {TypeElement::STOPPER, 0, 0.1f},
                 {TypeElement::PLAGUE, 0, 0.9f}};
    int id = 900;
    for (const auto& [type, color, handled] : cases) {
        const GElement piece = element(++id, {0, 0}, color, {{.type = type, .numberLayer = 1}});
        const ActorHandle<ElementView> view(put(piece));
        animate(TypeModified::DELETE, piece, piece);
        EXPECT_FALSE(view) << platform::nameOf(type);
        run(1);
        ASSERT_EQ(_handled.size(), 1u) << platform::nameOf(type);
        EXPECT_NEAR(_handled[0], handled, 2 * step) << platform::nameOf(type);
    }
}

TEST_F(OnScreen, IceMeltsFromAJewel) {
    open("board\n(.) . .\n. . .");
    const GElement frozen =
        element(900, {0, 0}, 1, {{.type = TypeElement::JEWEL}, {.type = TypeElement::FREEZE, .numberLayer = 1}});
    const GElement free = element(900, {0, 0}, 1, {{.type = TypeElement::JEWEL}});
    const ElementView& view = put(frozen);
    EXPECT_EQ(shown(view.hindranceFreeze), "level/hindrance_freeze_1");
    animate(TypeModified::UPDATE_PROPERTY, free, frozen);
    EXPECT_TRUE(effect("freeze_destruction_1"));
    EXPECT_FALSE(view.hindranceFreeze);
    EXPECT_EQ(shown(view.gem), "level/gem_blue");
    run(0.5f);
    ASSERT_EQ(_handled.size(), 1u);
    EXPECT_NEAR(_handled[0], 0.3f, 2 * step);
}

TEST_F(OnScreen, PointsFlyUpAndTheFloorWearsDown) {
    open("board\n.__ .\n. .");
    presentation().setFloor({.id = 1, .numberLayer = 2, .position = engine::PVector2{0, 0}});
    auto unit = std::make_shared<ActionUnit>();
    unit->element = element(900, {0, 0}, 1, {{.type = TypeElement::JEWEL}});
    unit->numberPoints = 30;
    unit->numberIteration = 2;
    unit->actionSubstrate = engine::ActionUnitSub{
        TypeModified::UPDATE, 10, engine::GSubstrate{.id = 1, .numberLayer = 1, .position = engine::PVector2{0, 0}}};
    int handled = 0;
    context().animationManager.start(presentation().animateScoresAction(unit, [&] { ++handled; }));
    context().animationManager.start(presentation().animateSubstrateAction(unit, [&] { ++handled; }));
    EXPECT_EQ(handled, 2) << "both at once";

    ASSERT_TRUE(effect("scores_text"));
    EXPECT_EQ(effect("scores_text")->find<platform::TextMesh>()->text, "70");
    EXPECT_FLOAT_EQ(effect("scores_text")->position().z, -30);
    EXPECT_TRUE(effect("base_destruction_2"));
    const auto* tile = stage().find<TileView>();
    EXPECT_EQ(shown(tile->base), "level/tile_base_1");
    run(1.25f);
    EXPECT_TRUE(effect("scores_text"));
    run(0.5f);
    EXPECT_FALSE(effect("scores_text"));
}

TEST_F(OnScreen, ABounceThatIsStoppedLeavesThePieceAtRest) {
    open(board);
    ElementView& view = put(element(900, {0, 0}, 1, {{.type = TypeElement::JEWEL}}));
    view.object().setPosition(platform::Vec2(0, 2));
    const TimelinePtr bounce = presentation().fallingBounceAnimation(view, 0.1f);
    context().animationManager.start(bounce);
    run(0.05f);
    EXPECT_GT(view.object().position().y, 2.05f);
    EXPECT_LT(view.object().scale().y, 1) << "it is heavy";
    context().animationManager.stopByLabelAndTargetId(EntityLabels::FallingBounceAnimation, view.id());
    EXPECT_EQ(view.object().position().y, 2);
    EXPECT_EQ(view.object().scale(), platform::Vec3(1, 1, 1));
}

TEST_F(OnScreen, ASwapScalesAPieceByItsPriority) {
    open(board);
    ElementView& view = put(element(900, {0, 0}, 1, {{.type = TypeElement::JEWEL}}));
    for (auto [priority, scale] : {std::pair{SwapMovePriority::None, 1.f},
                                   {SwapMovePriority::Primary, 1.35f},
                                   {SwapMovePriority::Secondary, 0.35f}}) {
        context().animationManager.start(presentation().correctSwapMoveAnimation(view, priority, {}));
        run(0.09f);
        EXPECT_NEAR(view.object().scale().x, scale, 0.1f);
        run(0.3f);
        EXPECT_EQ(view.object().scale().x, 1);
    }
}

TEST_F(OnScreen, AMovementMayFollowACurve) {
    open(board);
    ElementView& view = put(element(900, {0, 0}, 1, {{.type = TypeElement::JEWEL}}));
    const auto rests = platform::fromJson<platform::Curve>("[[0, 0], [0.1, 0.25], [0.9, 0.25], [1, 1]]");
    for (const AnimationPtr& move :
         {moveAnimation(context(), view, {4, 0}, 1, rests),
          movePathAnimation(context(), view, {{2, 0}, {4, 0}}, 1, rests, platform::Path::Straight)}) {
        view.object().setPosition(platform::Vec2());
        context().animationManager.start(move);
        run(0.6f);
        EXPECT_NEAR(view.object().position().x, 1, 1e-4);
        run(0.6f);
        EXPECT_EQ(view.object().position().x, 4);
    }
}

// The view goes back to its pool while it moves, and shows another piece.
TEST_F(OnScreen, AMovementLeavesOthersAlone) {
    open(board);
    ElementView& view = put(element(900, {0, 0}, 1, {{.type = TypeElement::JEWEL}}));
    context().animationManager.start(presentation().fallingBounceAnimation(view, 0.2f));
    run(0.05f);
    presentation().removeElements();
    for (int i = 0; i < 18; ++i) put(element(901 + i, {2, 2}, 1, {{.type = TypeElement::JEWEL}}));
    const platform::Vec2 place = context().models.field.grid.position({2, 2});
    run(0.6f);
    for (int i = 0; i < 18; ++i) EXPECT_EQ(presentation().element(901 + i)->object().position().flat(), place);
}

TEST_F(OnScreen, APieceThatWasMaskedComesBackWhole) {
    open("board\n. .");
    for (int i = 0; i < 8; ++i) {
        const TypePower power = i % 2 ? TypePower::BOOSTER_BOMB_3x3 : TypePower::NO_POWER;
        ElementView& view = put(element(900, {0, 0}, 1, {{.type = TypeElement::JEWEL}}, power));
        const platform::SpriteRenderer& sprite = view.bomb ? *view.bomb->boosterSprite : view.gem->spriteRenderer();
        EXPECT_EQ(sprite.material, nullptr) << i;
        view.setMask(true);
        EXPECT_NE(sprite.material, nullptr) << i;
        presentation().removeElements();
    }
}

// ---------------------------------------------------------------------------------------------------

TEST_F(OnScreen, ActorsAreUsedAgainAndAgain) {
    open("board\n. .");
    const auto pools = _controller->poolManager;
    auto pool =
        std::make_unique<framework::GameObjectPool>(_program->scenes().parse("test/lonely", R"({"GameActor": {}})"));
    pool->limitObjects = true;
    pool->limitCount = 1;
    pool->limitStrategy = framework::PoolLimitStrategy::Recycle;
    pools->addPool(std::move(pool));

    ActorManagerService actors(context(), *pools);
    auto* actor = actors.create<GameActor>("test/lonely");
    EXPECT_EQ(actor->id(), 1);
    actor->setLabel(EntityLabels::ElementActor);
    actor->object().setPosition({1, 2, 3});
    actors.remove(*actor, true);
    EXPECT_EQ(actors.create<GameActor>("test/lonely"), actor);
    EXPECT_EQ(actor->id(), 1);
    EXPECT_EQ(actor->label(), 0);
    EXPECT_EQ(actor->object().position(), platform::Vec3());
    EXPECT_THAT([&] { actors.create<GameActor>("test/lonely"); },
                testing::ThrowsMessage<std::runtime_error>("Actor with same Id already exists in registry"));
}

TEST_F(OnScreen, ManyActorsThatAreRemovedLeaveOverSomeFrames) {
    open(board);
    ActorManagerService actors(context(), *_controller->poolManager);
    std::vector<GameActor*> made;
    for (int i = 0; i < 25; ++i) made.push_back(actors.create<SpriteActor>("level/sprite"));
    for (GameActor* actor : made) actors.remove(*actor);
    for (GameActor* actor : made) actors.remove(*actor);  // once is enough
    std::vector<std::size_t> left;
    for (int i = 0; i < 9; ++i) {
        actors.tick();
        left.push_back(actors.pending());
    }
    EXPECT_THAT(left, ElementsAre(22, 19, 17, 15, 13, 11, 9, 8, 7));
    actors.removeAll();
    EXPECT_EQ(actors.pending(), 0u);
}

TEST_F(OnScreen, PoolsAreAsLargeAsTheLevelNeeds) {
    auto poolsOf = [&](const engine::LevelDescription& level) {
        auto& pools = _program->world().root().addChild("Pools").add<framework::PoolManager>();
        addObjectPools(pools, _program->scenes(), level);
        return &pools;
    };
    auto instances = [](const framework::PoolManager& pools) {
        int all = 0;
        for (const auto& group : pools.object().children()) {
            const std::string key = group->name().substr(0, group->name().size() - std::string("_group").size());
            all += pools.findPoolByName("level/" + key)->preloadCount;
        }
        return all;
    };
    const auto* plain = poolsOf({.numberTiles = 45});
    EXPECT_EQ(plain->object().children().size(), 52u);
    EXPECT_EQ(instances(*plain), 882);
    const auto* stony = poolsOf({.numberTiles = 45, .numberStone = 1});
    EXPECT_EQ(stony->object().children().size(), 55u);
    EXPECT_EQ(instances(*stony), 882 + 4);
}

TEST_F(OnScreen, ALevelOfOneCellStarts) { open("board\n. "); }

TEST_F(OnScreen, TheGroundFollowsTheShapeOfTheField) {
    open("board\n. . -\n. . -");
    const std::vector<engine::GTile>& tiles = context().models.field.tiles;
    EXPECT_THAT(backdropPieces(tiles[0]), ElementsAre("corner_fill_t_l", "border_t_l_r", "border_l_t_b", "inner_b_r"));
    int pieces = 0;
    for (const engine::GTile& tile : tiles) pieces += int(backdropPieces(tile).size());
    EXPECT_EQ(pieces, 16);

    const auto* cells = effect("container")->children()[0]->get<MeshActor>();
    EXPECT_EQ(cells->meshRenderer().mesh->triangles.size(), 4u * 6);
    for (const auto& child : stage().children())
        EXPECT_FALSE(child->name().starts_with("backdrop_")) << "pieces go back to their pools";

    open("board\n. . .\n. - .\n. . .");
    EXPECT_THAT(backdropPieces(context().models.field.tiles[4]),
                ElementsAre("corner_empty_t_l", "corner_empty_t_r", "corner_empty_b_l", "corner_empty_b_r"));

    open("board\n. - .<a\n.>a - .");
    EXPECT_THAT(backdropPieces(context().models.field.tiles[3]),
                ElementsAre("border_l_b_t", "border_r_b_t", "corner_fill_b_l", "corner_fill_b_r"))
        << "a portal leaves the frame closed";
}

// A tutorial's dark leaves out the board, but not the round corners of its frame.
TEST_F(OnScreen, TheShapeOfTheBoardHasNoCorners) {
    open("board\n. . .\n. - -");
    const FieldModel& field = context().models.field;
    const platform::Mesh shape = boardShape(field);
    const auto isOn = [&](engine::PVector2 cell, Vec2 fromItsMiddle) {
        const Vec2 at = field.grid.position(cell) + fromItsMiddle * field.grid.tileSize().x;
        for (std::size_t i = 0; i < shape.points.size(); i += 4) {
            const Vec2 low = shape.points[i].at, size = shape.points[i + 2].at - low;
            if (platform::Rect{low.x, low.y, size.x, size.y}.contains(at)) return true;
        }
        return false;
    };
    for (const engine::PVector2 cell : {engine::PVector2{0, 0}, {0, 1}, {0, 2}, {1, 0}})
        for (const Vec2 side : {Vec2{0, 0}, {0, 0.48f}, {0, -0.48f}, {0.48f, 0}, {-0.48f, 0}})
            EXPECT_TRUE(isOn(cell, side)) << cell.i << ' ' << cell.j << ' ' << side.x << ' ' << side.y;
    EXPECT_FALSE(isOn({0, 0}, {-0.48f, 0.48f}));
    EXPECT_FALSE(isOn({0, 2}, {0.48f, -0.48f}));
    EXPECT_FALSE(isOn({1, 0}, {-0.48f, -0.48f}));
    EXPECT_TRUE(isOn({0, 0}, {0.48f, -0.48f})) << "the board goes on there";
    EXPECT_FALSE(isOn({1, 1}, {}));
}

}  // namespace
}  // namespace level
