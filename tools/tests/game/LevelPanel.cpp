#include "tools/tests/game/LevelPanel.h"

#include <algorithm>

#include "platform/scene/Fields.h"

namespace tools {

using engine::Target;
using engine::TrSetting;
using engine::TypeTarget;
using platform::Object;

BOOST_DESCRIBE_STRUCT(LevelPanel, (), (game, moves, scores, progress, stars, goals, goal, points))
const platform::Type& typeOf(const LevelPanel*) { return platform::record<LevelPanel>("LevelPanel"); }

namespace {

constexpr int fewMoves = 5;
constexpr platform::Colour warning{1, 0.82f, 0.25f};

// What has changed draws the eye for a moment.
void jump(Object& object) { object.setScale(1.2f); }
void settle(Object& object) {
    if (const float scale = object.scale().x; scale > 1) object.setScale(std::max(1.f, scale - object.world().delta()));
}

// Some entries only say that such pieces are on the field.
bool isGoal(const TrSetting& setting) {
    return setting.type == engine::TypeTrSetting::ELEMENT && setting.component && setting.needToCollected > 0;
}

}  // namespace

void LevelPanel::showGoals(const Target& target) {
    goals->destroyChildren();
    _goals.clear();
    _typeTarget = target.type;
    const level::LevelAssets& assets = *game->assets;
    switch (target.type) {
        case TypeTarget::HIGHT_SCORE: return addGoal(points);
        case TypeTarget::CLEAR_FLOOR: return addGoal(assets.tileBaseSprite(1));
        default: break;
    }
    for (const TrSetting& setting : target.configuration)
        if (isGoal(setting))
            addGoal(assets.elementSprite(setting.component->color, engine::TypePower::NO_POWER,
                                         {.type = setting.component->typeElement, .numberLayer = 1}));
}

void LevelPanel::addGoal(const platform::Picture* picture) {
    Object& made = goal.create(*goals);
    made.get<platform::Image>()->picture = picture;
    _goals.push_back({made.find<platform::Label>(platform::Among::All), made.child("Tick")});
}

void LevelPanel::update() {
    const level::ModelScope& models = game->gameProxy().context().models;
    if (models.gameState.state == level::GameStateType::None) return;
    const level::GameProgressModel& now = models.gameProgress;
    showMoves(now.playerMovesCount);
    showScores(now.playerScoresCount);

    std::size_t goal = 0;
    auto show = [&](const TrSetting& setting) {
        if (goal < _goals.size()) showLeft(_goals[goal++], std::max(setting.leftOfCollected(), 0));
    };
    switch (_typeTarget) {
        case TypeTarget::HIGHT_SCORE:
            if (now.targetScoresProgress) show(*now.targetScoresProgress);
            break;
        case TypeTarget::CLEAR_FLOOR:
            if (now.targetFloorsProgress) show(*now.targetFloorsProgress);
            break;
        default:
            for (const TrSetting& setting : now.targetElementsProgress)
                if (isGoal(setting)) show(setting);
    }
}

void LevelPanel::showMoves(int count) {
    settle(moves->object());
    if (std::exchange(_movesShown, count) == count) return;
    moves->text = std::to_string(count);
    moves->style.colour = count <= fewMoves ? warning : platform::Colour();
    jump(moves->object());
}

void LevelPanel::showScores(int count) {
    if (std::exchange(_scoresShown, count) == count) return;
    scores->text = std::to_string(count);
    progress->setValue(wayToLastStar());
    for (std::size_t i = 0; i < stars.size(); ++i) stars[i]->setActive(int(i) < reachedStars());
}

void LevelPanel::showLeft(Goal& goal, int left) {
    Object& picture = *goal.tick->parent();
    settle(picture);
    if (std::exchange(goal.left, left) == left) return;
    goal.count->text = left > 0 ? std::to_string(left) : "";
    goal.tick->setActive(left == 0);
    jump(picture);
}

// ---------------------------------------------------------------------------------------------------

const std::vector<engine::StarBorder>& LevelPanel::borders() const {
    return game->gameProxy().context().models.gameProgress.playerScoresStars;
}

int LevelPanel::reachedStars() const {
    return int(std::ranges::count_if(borders(), [&](const auto& star) { return _scoresShown >= star.numberPoints; }));
}

// Most points come at the very end, so by points alone the bar would stand still until then.
float LevelPanel::wayToLastStar() const {
    const auto& borders = this->borders();
    const auto reached = std::size_t(reachedStars());
    if (reached == borders.size()) return 1;
    const int last = reached > 0 ? borders[reached - 1].numberPoints : 0;
    const float part = float(_scoresShown - last) / float(borders[reached].numberPoints - last);
    return (float(reached) + part) / float(borders.size());
}

}  // namespace tools
