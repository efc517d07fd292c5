#include "ui/shell/LoadingWindowMediators.h"

#include <algorithm>
#include <string>
#include <utility>

#include "app/services/AdService.h"
#include "app/services/SocialService.h"
#include "engine/core/CoreConfigurator.h"
#include "level/setup/GameController.h"
#include "platform/data/Json.h"
#include "platform/render/Graphics.h"
#include "platform/scene/Log.h"
#include "ui/shell/DrawAhead.h"

namespace ui {

using app::StateType;
using platform::Routine;

namespace {

// Seconds.
constexpr double loadingMinDuration = 0.5;
constexpr float activationInGameStateDelay = 0.5f;

Routine unloadMap(app::AppContextInject& app) {
    app.mapAdapter.clear();
    return app.sceneController.unloadLobby([] {});
}

}  // namespace

LoadingLobbyWindowMediator::LoadingLobbyWindowMediator(const UIContext& context, LoadingWindow& view)
    : ViewMediator(context, view) {
    app.accountChangedSignal.connect(*this, [this] {
        const StateType state = app.stateManager.currentStateType();
        if (state == StateType::Lobby || state == StateType::InGame) app.stateManager.activate(StateType::LoadingLobby);
    });
    // The connect that has led here may have failed behind the login.
    app.connectAsSocialFailedSignal.connect(*this, [this](app::AppErrorStatus status) {
        if (isShown()) uiController.showErrorPopup(status);
    });
}

void LoadingLobbyWindowMediator::subscribe() {
    whileShown(app.offersLoadedSignal, [this] { ++_answers; });
    whileShown(app.playerRewardCheckedSignal, [this](bool isRequired, std::shared_ptr<app::Reward> reward) {
        onRewardChecked(isRequired, std::move(reward));
    });
    whileShown(app.serverOnMaintenanceSignal, [this](bool isOnMaintenance) { _metMaintenance |= isOnMaintenance; });
    tellOfMaintenance();
}

Routine LoadingLobbyWindowMediator::load() {
    // The title's or the level's pictures make room for the pages. An old map lets go of its own when it goes.
    if (app.stateManager.previousStateType() != StateType::Lobby) world().get<platform::Graphics>().releaseUnused();
    co_await platform::frame();
    co_await noPopupLeft();  // the notice of a failed connect is read first: by then a lost line may be back
    co_await loadData();
    co_await platform::frame();
    if (app.stateManager.previousStateType() == StateType::InGame)
        app.rateUsModel.isRateUsRequired = app.playerController.isRateUsRequired();
    app.playerController.checkRewards();
    co_await unloadPreviousState();

    const double loadingStartTime = world().time();
    if (socialService.isLogged()) co_await loadSocialData();
    app.soundController.playMusic(app::AppSounds::MapMusic, true, true);
    co_await app.sceneController.loadLobbyMap([this](app::LevelMap& map) { app.mapAdapter.setup(map); });
    drawAheadForLobby(uiController.views);
    const double delay = std::max(loadingMinDuration - (world().time() - loadingStartTime), 0.0);
    co_await app.stateManager.activateWithDelay(StateType::Lobby, float(delay));
}

Routine LoadingLobbyWindowMediator::loadData() {
    _answers = 0;
    const auto answer = tiedToVisit([this](auto...) { ++_answers; });
    commandInvoker.loadOffers(answer);
    commandInvoker.getDailyBonuses(answer, answer);
    if (!adService.isRewardedVideoReady()) adService.loadRewardedVideo();
    return answers(2);
}

Routine LoadingLobbyWindowMediator::unloadPreviousState() {
    const StateType previous = app.stateManager.previousStateType();
    app.inGameModel.selectedBoosters.clear();  // who leaves a level before they are placed has them back
    if (previous == StateType::InGame) gameController.releaseGame();
    if (previous == StateType::Lobby) co_await unloadMap(app);
}

Routine LoadingLobbyWindowMediator::loadSocialData() {
    _answers = 0;
    const auto answer = tiedToVisit([this](auto...) { ++_answers; });
    commandInvoker.getSocialData(answer, answer);
    return answers(1);
}

Routine LoadingLobbyWindowMediator::answers(int count) {
    _metMaintenance = false;
    co_await platform::until([this, count] { return _answers >= count || _metMaintenance; });
    if (_metMaintenance) co_await noPopupLeft();
}

void LoadingLobbyWindowMediator::onRewardChecked(bool isRequired, std::shared_ptr<app::Reward> reward) {
    app.rewardModel.isRewardRequired = isRequired;
    if (isRequired) app.rewardModel.currentReward = std::move(reward);
}

void LoadingInGameWindowMediator::subscribe() {
    whileShown(gameController.gameEventScope().gameInitializedSignal, [this] { onGameInitialized(); });
    tellOfMaintenance();
}

Routine LoadingInGameWindowMediator::load() {
    app.inGameModel.loadLevelStartedTime = float(world().time());
    if (app.stateManager.previousStateType() == StateType::Lobby) co_await unloadMap(app);
    co_await platform::frame();
    if (setupGame()) {
        gameController.initializeGame();
        co_return;
    }
    uiController.showGeneralErrorPopup();
    co_await noPopupLeft();
    app.player().levelFocusTo = app.inGameModel.levelNumber - 1;
    app.stateManager.activate(StateType::LoadingLobby);
}

bool LoadingInGameWindowMediator::setupGame() {
    const int levelNumber = app.inGameModel.levelNumber;
    std::string fault = "it is not packaged";
    try {
        if (auto levelConfig = app.clientController.getLevel(levelNumber, 0)) {
            auto configurator =
                std::make_shared<engine::CoreConfigurator>(app.assets, platform::Rng(app.random.next()));
            configurator->loadPointerToConfig();
            configurator->loadLevelConfig(std::move(*levelConfig), app.tutorialModel.isNeedTutorial);
            app.inGameModel.levelTarget = configurator->core().target();
            gameController.setup(std::move(configurator));
            return true;
        }
    } catch (const platform::DataError& error) {
        fault = error.what();
    }
    platform::log(platform::LogLevel::Error, "level " + std::to_string(levelNumber) + " can't be loaded: " + fault);
    return false;
}

void LoadingInGameWindowMediator::onGameInitialized() {
    app.inGameModel.loadLevelFinishedTime = float(world().time());
    drawAheadForLevel(uiController.views);
    start(app.stateManager.activateWithDelay(StateType::InGame, activationInGameStateDelay));
}

}  // namespace ui
