#include "app/core/PlayerController.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "app/core/AppContextInject.h"
#include "app/models/Bounded.h"
#include "app/models/DomainTypeConverter.h"
#include "app/models/Lookup.h"

namespace app {

using protocol::List;

namespace {

constexpr int noStatus = -1;  // of a video: the profile has only its time

// A copy to walk: a command that is started on the way may end at once, and change the list.
template <class Item>
std::vector<Item> copyOf(const List<Item>& list) {
    return list.value_or(std::vector<Item>());
}

}  // namespace

SqlDescription PlayerController::loadDescription() {
    SqlDescription description = _app.sqlGameService.getDescription();
    description.StaticVersion = _app.staticModel.staticVersion();
    saveDescription(description);
    return description;
}

void PlayerController::saveDescription(const SqlDescription& sqlDescription) {
    _app.sqlGameService.setDescription(sqlDescription);
}

void PlayerController::loadLocalPlayer(std::int64_t timeFromServer) {
    Player& player = _app.player();
    if (!player.avatar) player.photo = player.avatar = _app.spriteProvider.getDefaultAvatar(false);
    if (_app.storageService.loadPlayer()) {
        _app.timeLifeController.updateTimeProgressAndLifes(timeFromServer);
        _app.levelModel.setLevelCurrent(player.lastUnlockedLevel, true);
        // The game stopped in the middle of a level.
        if (_app.clientController.takeLife(false)) _app.clientController.removeLife(timeFromServer);
        if (!_app.playerModel.hasFullLifes()) _app.clientController.startTimerOfLife(timeFromServer);
        keepAnnouncedWin();
    }
    savePlayer();
}

void PlayerController::savePlayer() { _app.storageService.savePlayer(); }

void PlayerController::keepAnnouncedWin() {
    if (_app.player().announcedWin.empty()) return;
    _app.offlineService.tryAddOfflineCommandResult(
        {framework::DateTimeUtils::getCurrentMilliseconds(_app.world), std::exchange(_app.player().announcedWin, {})});
    savePlayer();
}

void PlayerController::setGameProgress(std::int64_t timeFromServer, const protocol::UserData& gameState) {
    _app.sqlGameService.transaction([&] {
        _app.rewardModel.playerRewardsList.clear();
        _app.player().isTester = gameState.is_admin == 1;
        _app.tutorialModel.setTutorialProgress(gameState.user_tutorial);
        setLevelProgress(gameState.user_level);
        if (gameState.user_model) setGameResources(timeFromServer, *gameState.user_model);
        _app.powerUpModel.setUserPowerUps(gameState.user_powerup);
        _app.boosterModel.setUserBoosters(gameState.user_booster);
        loadGifts(gameState.social_gifts);
        _app.rewardModel.loadRewards(gameState.social_rewards);
        if (gameState.user_model) setAdsData(*gameState.user_model);
        checkTutorialReward(gameState.user_tutorial_rewards);
        checkSocialReward(gameState.social_rewards);
    });
    _app.serverModel.setServerTime(timeFromServer);
}

void PlayerController::setGameResources(std::int64_t timeFromServer, const protocol::UserProfileData& userModel) {
    _app.sqlGameService.transaction([&] {
        _app.playerModel.setCoins(userModel.gold);
        Player& player = _app.player();
        player.inAppsCount = userModel.inapps_count;
        player.rateUsChoice = DomainTypeConverter::getRateUsChoiceType(_app.constantsData, userModel.rate_accept);
        player.rateUsTimestamp = boundedSeconds(userModel.rate_accept_timestamp) * 1000;
        player.age = userModel.age;
        player.gdprStatus = userModel.gdpr_status;
        player.lastLevel = userModel.last_level;
        player.isHardTutorialCompleted = userModel.hard_tutor_complete == 1;

        _app.timeLifeController.updateLifesByTimeServer(timeFromServer, userModel.lives_timestamp, userModel.lives);
        // They may hold that of a video whose answer was lost, and no other is on offer before its cooldown has ended.
        const std::int64_t nextVideo =
            boundedSeconds(userModel.vads_life_timestamp) + _app.constantsData.vadsLifeCooldown;
        if (nextVideo > _app.adsModel.lifeAdsAvailableTime())
            _app.adsModel.initLivesAdsData(noStatus, userModel.vads_life_timestamp);
        if (!_app.playerModel.hasFullLifes()) _app.clientController.startTimerOfLife(timeFromServer);
        _app.playerLifesChangedSignal.dispatch(player.lifes);
        savePlayer();
    });
}

void PlayerController::setLevelProgress(const List<protocol::UserLevelData>& levelItems) {
    if (!levelItems) return;
    LevelModel& levels = _app.levelModel;
    levels.resetLevelsProgress();

    int unlocked = 1;
    for (const protocol::UserLevelData& item : *levelItems) {
        Level* level = levels.getLevel(item.level_id);
        if (!level) {
            logSkipped("the result of an unknown level", item.level_id);
            continue;
        }
        LevelResult& result = level->ensureResult();
        result.isCompleted = true;
        result.scores = item.score;
        result.amountStars = item.stars;
        if (item.statistics) applyStatistics(result, *item.statistics);
        // In the server's order: a level that is listed before its turn doesn't count.
        if (level->number == unlocked && level->isCompleted() && unlocked < levels.getLevelsCount()) ++unlocked;
    }
    _app.player().lastUnlockedLevel = unlocked;
    savePlayer();
    levels.setLevelCurrent(unlocked, true);
}

void PlayerController::setAdsData(const protocol::UserProfileData& userModel) {
    _app.adsModel.initLivesAdsData(noStatus, userModel.vads_life_timestamp);
    _app.adsModel.initMovesAdsData(noStatus, userModel.vads_moves_timestamp);
    _app.adsModel.initPowerUpAdsData(noStatus, PowerUpType::None, userModel.vads_powerup_timestamp);
}

void PlayerController::loadGifts(const List<protocol::UserSocialGiftData>& socialGifts) {
    const auto reward = _app.rewardModel.getRewardByActionType(RewardForActionType::GiftFromFriend);
    std::vector<Gift> gifts;
    for (const auto& item : copyOf(socialGifts)) gifts.push_back({item.id, senderOf(item), reward});
    std::ranges::stable_sort(gifts, isNameBefore,
                             [](const Gift& gift) -> const std::string& { return gift.sender->name; });
    _app.giftsModel.incomingGifts = std::move(gifts);
}

std::shared_ptr<Friend> PlayerController::senderOf(const protocol::UserSocialGiftData& gift) {
    FriendsModel& friends = _app.friendModel;
    if (gift.sender_user_model)
        if (auto known = friends.getFriendBySocialId(gift.sender_user_model->facebook_id)) return known;

    std::shared_ptr<Friend>& anonymous = friends.friends[""];
    if (!anonymous) {
        const platform::Picture* avatar = _app.spriteProvider.getDefaultAvatar(true);
        const std::string name = _app.localizationService.get(AppTexts::InboxPopup_FacebookFriend);
        anonymous = FriendsModel::createFriend("", name, avatar, avatar);
        anonymous->isAnonymous = true;
    }
    return anonymous;
}

void PlayerController::checkTutorialReward(const List<protocol::UserTutorialReward>& tutorialRewards) {
    for (const auto& item : copyOf(tutorialRewards)) {
        if (!_app.tutorialModel.getTutorialById(item.tutorial_id))
            logSkipped("the reward of an unknown tutorial", item.tutorial_id);
        else if (const auto reward = _app.tutorialModel.nameReward(item))
            _app.rewardModel.playerRewardsList.push_back(reward);  // claimed once the player has been shown it
        else
            _app.uplink.tutorialReceiveReward(item.id);
    }
}

void PlayerController::checkSocialReward(const List<protocol::UserSocialRewardData>& socialRewards) {
    for (const auto& item : copyOf(socialRewards)) _app.uplink.socialRewardClaim(item.id);
}

void PlayerController::addVirtualResource(const VirtualResource& resource) {
    addVirtualResource(resource.type, resource.count());
    savePlayer();
}

void PlayerController::addVirtualResource(VirtualResourceType type, int amount) {
    switch (type) {
        case VirtualResourceType::Coins: return _app.playerModel.addCoins(amount);
        case VirtualResourceType::Lifes: return _app.clientController.addLifes(amount);
        case VirtualResourceType::LifesRefill: return _app.clientController.refillLifes();
        case VirtualResourceType::Moves: return _app.playerExtraMovesAddedSignal.dispatch(amount);
        default:
            if (const PowerUpType powerUp = DomainTypeConverter::getPowerUpType(type); powerUp != PowerUpType::None)
                _app.powerUpModel.addToPowerUp(powerUp, amount);
    }
}

template <class Grant>
bool PlayerController::receive(const std::shared_ptr<Reward>& reward, Grant grant) {
    if (!reward) {
        _app.rewardFailedSignal.dispatch(nullptr);
        return false;
    }
    _app.sqlGameService.transaction([&] {
        grant();
        _app.sqlGameService.setReward(reward->id);
    });
    _app.rewardSuccessSignal.dispatch(reward);
    return true;
}

bool PlayerController::receiveReward(std::shared_ptr<Reward> reward) {
    return receive(reward, [&] { addVirtualResource(reward->resource); });
}

bool PlayerController::receiveTemporaryReward(std::shared_ptr<Reward> reward) {
    return receive(reward, [&] { _app.powerUpModel.addTemporaryPowerUp(reward->resource); });
}

void PlayerController::checkRewards() {
    const std::shared_ptr<Reward> reward = dueReward();
    _app.playerRewardCheckedSignal.dispatch(reward != nullptr, reward);
}

std::shared_ptr<Reward> PlayerController::dueReward() const {
    const TutorialModel& tutorials = _app.tutorialModel;
    if (!_app.connectionService.isReachable()) {  // the server's list is not to be had: the database has to do
        const TutorialLevel* last = tutorials.getTutorialLevel(_app.player().lastCompletedLevel());
        return last && last->reward && !_app.sqlGameService.hasReward(last->reward->id) ? last->reward : nullptr;
    }
    for (const auto& reward : _app.rewardModel.playerRewardsList) {
        if (reward->rewardForAction != RewardForActionType::CompletedHardTutorial) continue;
        const TutorialLevel* tutorial = tutorials.findTutorialLevelByReward(*reward);
        if (tutorial && _app.levelModel.isLevelComplete(tutorial->number)) return reward;
    }
    return nullptr;
}

void PlayerController::setTutorialCompleted(int numberLevel) {
    const TutorialLevel* found = _app.tutorialModel.getTutorialLevel(numberLevel);
    if (!found) return logSkipped("the tutorial of a level that has none", numberLevel);
    const TutorialLevel tutorial = *found;

    _app.sqlGameService.transaction([&] {
        if (tutorial.type == TutorialLevelType::Powerup) {
            _app.powerUpModel.transferFreeToPermanentPowerUp(tutorial.powerUpType);
            _app.powerUpModel.setPowerUpStatus(tutorial.powerUpType, PowerUpStatus::Available);
        }
        trySendHardTutorialCompleteEvent(numberLevel);
        _app.sqlGameService.setTutorialCompleted(tutorial.id, numberLevel);
    });
    _app.uplink.tutorialCompletedRecord(tutorial);
}

void PlayerController::trySendHardTutorialCompleteEvent(int numberLevel) {
    const auto hard = _app.tutorialModel.getTutorialLevelsByCategory(TutorialCategoryType::Hard);
    const bool wasCompleted = isTutorialCompleted(TutorialCategoryType::Hard);
    if (!wasCompleted && !hard.empty() && hard.back().number == numberLevel) _app.uplink.sendTutorialComplete();
}

bool PlayerController::isTutorialCompleted(TutorialCategoryType category) {
    TutorialModel& model = _app.tutorialModel;
    const auto marks = model.getAllTutorialCompleted();
    if (!marks) return false;

    const bool isCompleted = std::ranges::all_of(model.getTutorialLevelsByCategory(category), [&](const auto& each) {
        return findBy(*marks, &TutorialMark::numberLevel, each.number) != nullptr;
    });
    if (category == TutorialCategoryType::Soft) model.isSoftTutorialComplete = isCompleted;
    if (category == TutorialCategoryType::Hard) model.isHardTutorialComplete = isCompleted;
    return isCompleted;
}

bool PlayerController::checkTutorialArrowAfterLevel(int levelNumber) {
    const auto result = _app.levelModel.getLevelResult(levelNumber);
    const bool wasFirstPlay = result && result->playedTimes == 1;
    TutorialModel& model = _app.tutorialModel;
    return model.isNeedTutorialArrowAfterLevel = wasFirstPlay || !model.hasTutorialCompleted(levelNumber);
}

const Level* PlayerController::getLastHardTutorialLevel() const {
    const auto hard = _app.tutorialModel.getTutorialLevelsByCategory(TutorialCategoryType::Hard);
    return hard.empty() ? nullptr : _app.levelModel.getLevel(hard.back().number);
}

bool PlayerController::isRateUsRequired() const {
    const InGameModel& played = _app.inGameModel;
    return _app.rateUsModel.checkRateUs(played.levelNumber, played.levelResult.get(), _app.player().rateUsChoice,
                                        _app.player().rateUsTimestamp);
}

bool PlayerController::isCheatsAvailable() const {
    const BuildEnvironment& environment = _app.environment();
    const bool isForMakers =
        environment.type == BuildEnvironmentType::Development || environment.type == BuildEnvironmentType::Staging;
    return isForMakers && environment.testingConfiguration.isCheatsEnabled;
}

}  // namespace app
