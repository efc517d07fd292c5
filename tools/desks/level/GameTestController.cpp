#include "tools/desks/level/GameTestController.h"

#include <algorithm>
#include <stdexcept>

#include "framework/core/DebugUtils.h"
#include "platform/render/Graphics.h"
#include "platform/scene/Fields.h"

namespace tools {

using platform::Element;
using platform::Rect;
using platform::Vec2;
using platform::Vec3;

BOOST_DESCRIBE_STRUCT(GameTestController, (), (gameController, levelNumber, isTutorialMode, logEnabled))
const platform::Type& typeOf(const GameTestController*) {
    return platform::record<GameTestController>("GameTestController");
}

void GameTestController::started() {
    framework::DebugUtils::log("GameTestController Start", framework::DebugGroup::Other);
}

void GameTestController::switchLogOn() { logEnabled = framework::DebugUtils::logEnabled = true; }

void GameTestController::log(const std::string& text) const {
    if (logEnabled) framework::DebugUtils::log(text, framework::DebugGroup::Other);
}

bool GameTestController::hasLevel(int number) const {
    return engine::LoaderLevelDataFromResource(world().get<platform::Scenes>().assets()).hasLevel(number);
}

void GameTestController::initializeGame() {
    log("InitializeGame");
    auto configurator = std::make_shared<engine::CoreConfigurator>(world().get<platform::Scenes>().assets(),
                                                                   platform::Rng(world().random.next()));
    configurator->loadPointerToConfig();
    if (!configurator->loadLevel(levelNumber))
        throw std::invalid_argument("there is no level " + std::to_string(levelNumber));
    configurator->setTutorialMode(isTutorialMode);
    gameController->setup(std::move(configurator));
    gameController->initializeGame();
}

void GameTestController::startGame(float delay) {
    log("StartGame");
    game().start(delay);
}

void GameTestController::restartGame(float delay) {
    log("RestartGame");
    game().start(delay);
}

void GameTestController::continueGame(float delay) {
    log("ContinueGame");
    game().continueGame(3, delay);
}

void GameTestController::releaseGame() {
    log("ReleaseGame");
    gameController->releaseGame();
}

void GameTestController::activatePowerUp(engine::TypePower typePower) {
    log("ActivatePowerUp, typePower = " + std::string(platform::nameOf(typePower)));
    game().activatePowerUp(typePower);
}

void GameTestController::deactivatePowerUp() {
    log("DeactivatePowerUp");
    game().deactivatePowerUp();
}

void GameTestController::approveInput() {
    log("ApproveInput");
    game().approveInput();
}

void GameTestController::cancelInput() {
    log("CancelInput");
    game().cancelInput();
}

// ---------------------------------------------------------------------------------------------------

Rect GameTestController::onScreen(const Element& rectPanel) const {
    const platform::Camera& camera = *world().get<platform::Graphics>().cameraOf(rectPanel.object());
    const Rect rect = rectPanel.rect();
    const Vec2 low = camera.toScreen(rectPanel.object().toWorld({rect.x, rect.y}));
    const Vec2 high = camera.toScreen(rectPanel.object().toWorld({rect.right(), rect.top()}));
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void GameTestController::show(float pixelsPerUnit, const Rect& place) {
    platform::Camera& camera = *gameController->inputCamera;
    camera.size = world().screen.y / 2 / pixelsPerUnit;
    gameController->fieldSettings.stage->setPosition(camera.toWorld(place.centre()).flat());
}

void GameTestController::test1() {
    log("Test1");
    gameController->inputCamera->size = game().fieldSize().y / 2;
}

void GameTestController::test2(const Element& rectPanel) {
    log("Test2");
    const Rect place = onScreen(rectPanel);
    show(place.height / game().fieldSize().y, place);
}

void GameTestController::test3(const Element& rectPanel) {
    log("Test3");
    const Rect place = onScreen(rectPanel);
    show(place.width / game().fieldSize().x, place);
}

void GameTestController::fit(const Element& rectPanel) {
    const Rect place = onScreen(rectPanel);
    const Vec2 field = game().fieldSize();
    if (field.x > 0) show(std::min(place.width / field.x, place.height / field.y), place);
}

}  // namespace tools
