#include "Field.h"

// Whole levels with their pictures. Whenever it is the player's turn, what is seen has to be what the engine has.
namespace level {
namespace {

using engine::GElement;
using engine::TypePower;
using platform::Object;
using platform::Vec2;

class Levels : public Field {
protected:
    Levels() {
        EventSignalScope& events = _controller->gameEventScope();
        _connections.push_back(events.gameInitializedSignal.connect([this] { game().start(0); }));
        _connections.push_back(events.gameFinishedSignal.connect([this](const engine::Target&) { _isOver = true; }));
        _connections.push_back(events.gameTargetCompletedSignal.connect(
            [this](const engine::Target&, engine::LevelState) { _isVictoryToShow = true; }));
        _connections.push_back(
            events.inputApprovingAwaitingSignal.connect([this](CoreInputType) { _isToApprove = true; }));
    }

    void play(int level) {
        const auto core = makeCore(_rng.next());
        ASSERT_TRUE(core->loadLevel(level));
        _controller->setup(core);
        _controller->initializeGame();
        _isOver = false;
        for (int frame = 0; !_isOver; ++frame) {
            ASSERT_LT(frame, 60'000) << "level " << level << " never ends";
            _program->world().step(1.f / 60);
            if (std::exchange(_isVictoryToShow, false)) game().checkGameTargetState();
            if (std::exchange(_isToApprove, false)) game().approveInput();
            if (!context().models.gameState.isPlayersMove()) continue;
            look();
            if (HasFailure()) return;
            move();
        }
    }

    // The views and the elements of the board are the same, and each view shows its element.
    void look() {
        std::size_t elements = 0;
        for (const engine::GTile& tile : context().models.field.tiles) {
            const std::optional<GElement> element = context().core.core().getGElement(tile.position());
            if (!element) continue;
            ++elements;
            const auto* view = static_cast<const ElementView*>(context().presentation.element(element->id));
            ASSERT_TRUE(view) << where(*element);
            EXPECT_EQ(view->object().parent(), _controller->fieldSettings.stage.get()) << where(*element);
            EXPECT_EQ(view->object().position().z, 0) << where(*element);
            EXPECT_EQ(view->object().scale(), platform::Vec3(1, 1, 1)) << where(*element);
            EXPECT_EQ(view->object().rotation(), 0) << where(*element);
            EXPECT_TRUE(view->object().isActive()) << where(*element);
            const Vec2 off = view->object().position().flat() - game().position(*element->position);
            EXPECT_LE(std::abs(off.x) + std::abs(off.y), 0.21f) << where(*element) << " may still bounce";

            const LevelAssets& assets = *_controller->assets;
            const engine::GEProperty& lowest = element->properties[0];
            const platform::Picture* seen = nullptr;
            for (const SpriteActor* part : {view->gem, view->bottomRow, view->hindranceBlocker})
                if (part) seen = part->spriteRenderer().picture;
            if (view->bomb) seen = view->bomb->boosterSprite->picture;
            EXPECT_EQ(seen, assets.elementSprite(element->color, element->power, lowest)) << where(*element);
            const bool isCovered = element->properties.size() > 1;
            EXPECT_EQ(view->hindranceLock || view->hindranceFreeze, isCovered) << where(*element);
        }
        std::size_t views = 0;
        _controller->actors().forEach(EntityLabels::ElementActor, [&](GameActor&) { ++views; });
        EXPECT_EQ(views, elements) << "something is seen that isn't there";
        EXPECT_LT(_controller->actors().pending(), 50u) << "what has left the field goes back to its pool";

        _controller->actors().forEach(EntityLabels::TileActor, [&](GameActor& actor) {
            const auto& tile = static_cast<const TileView&>(actor);
            const auto cell = context().models.field.grid.coordsByPosition(tile.object().position().flat());
            const auto floor = context().core.core().getGSubstrate(*cell);
            const platform::Picture* seen = tile.base ? tile.base->spriteRenderer().picture : nullptr;
            EXPECT_EQ(seen, _controller->assets->tileBaseSprite(floor ? floor->numberLayer : 0))
                << "floor of " << cell->text();
            EXPECT_EQ(tile.baseRim ? tile.baseRim->spriteRenderer().picture : nullptr,
                      _controller->assets->tileBaseRimSprite(floor ? floor->numberLayer : 0))
                << "rim of " << cell->text();
        });
    }
    std::string where(const GElement& element) {
        return "element " + std::to_string(element.id) + " at " + std::to_string(element.position->i) + ", " +
               std::to_string(element.position->j);
    }

    void move() {
        const auto& steps = context().models.handling.handlingPossibleMatches;
        if (!context().models.powerUp.hasActivePowerUp() && _rng.below(6) == 0) {
            constexpr TypePower powerUps[]{TypePower::POWER_UP_REMOVE_ONE, TypePower::POWER_UP_LINE,
                                           TypePower::POWER_UP_SWAP, TypePower::POWER_UP_AREA_3,
                                           TypePower::POWER_UP_SHUFFLE};
            game().togglePowerUp(powerUps[_rng.below(5)]);
        }
        const engine::StepMatch& step = steps[std::size_t(_rng.below(int(steps.size())))];
        const Vec2 from = game().position(step.actionElements);
        const Vec2 to = game().position(step.partner());
        game().input.touchStart(from);
        if (game().activatedPowerUp() == TypePower::POWER_UP_SWAP) {
            game().input.touchUp(from);
            game().input.touchStart(to);
        } else {
            game().input.swipeStart();
            game().input.swipe(to);
            game().input.swipeEnd();
        }
        game().input.touchUp(to);
    }

    static std::size_t objects(const Object& object) {
        std::size_t count = 1;
        for (const auto& child : object.children()) count += objects(*child);
        return count;
    }

    std::vector<platform::Connection> _connections;
    platform::Rng _rng{7};
    bool _isOver = false;
    bool _isVictoryToShow = false;
    bool _isToApprove = false;
};

TEST_F(Levels, ShowWhatIsThereAndLeaveNothingBehind) {
    const std::size_t before = objects(_program->world().root());
    for (int level = 1; level <= 60; level += 3) {  // these have every kind of piece between them
        play(level);
        if (HasFailure()) FAIL() << "in level " << level;
        game().release();
        _program->world().step(1.f / 60);
        EXPECT_EQ(_controller->actors().inUse(), 0u) << "level " << level;
        EXPECT_EQ(context().animationManager.count(), 0u) << "level " << level;
        _controller->releaseGame();
        _program->world().step(1.f / 60);
        EXPECT_EQ(objects(_program->world().root()), before) << "level " << level;
    }
}

}  // namespace
}  // namespace level
