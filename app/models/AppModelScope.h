#pragma once

#include <filesystem>

#include "app/models/AdsModel.h"
#include "app/models/AppSignalScope.h"
#include "app/models/BoosterModel.h"
#include "app/models/DailyBonusModel.h"
#include "app/models/LevelModel.h"
#include "app/models/OffersModel.h"
#include "app/models/PlayerModel.h"
#include "app/models/PowerUpModel.h"
#include "app/models/PurchaseModel.h"
#include "app/models/RewardModel.h"
#include "app/models/SessionModels.h"
#include "app/models/SettingsModel.h"
#include "app/models/ShopModel.h"
#include "app/models/SocialModels.h"
#include "app/models/SqlGameService.h"
#include "app/models/StaticModel.h"
#include "app/models/StorageService.h"
#include "app/models/TutorialModel.h"

namespace app {

// All that the game knows, with the signals that tell of it and the database that keeps it. It needs no screen and
// no network. Main thread only.
struct AppModelScope : AppSignalScope {
    // The database lies in the folder, and is closed until somebody opens it.
    AppModelScope(platform::World& world, platform::Resources assets, std::filesystem::path folder,
                  AppSettings settings);
    AppModelScope(const AppModelScope&) = delete;
    AppModelScope& operator=(const AppModelScope&) = delete;
    ~AppModelScope();

    Player& player() { return playerModel.currentPlayer; }
    const Player& player() const { return playerModel.currentPlayer; }
    const BuildEnvironment& environment() const { return appModel.settings.buildEnvironment; }

    platform::World& world;  // for its clock
    const platform::Resources assets;
    const std::filesystem::path folder;
    platform::Rng random;  // seeded from the world's

    protocol::ConstantsData constantsData;
    SqlGameService sqlGameService;
    StorageService storageService;

    AppModel appModel;
    ConnectionModel connectionModel;
    ServerModel serverModel;
    LoadingStatusModel loadingStatusModel;
    SettingsModel settingsModel;
    StaticModel staticModel;

    PlayerModel playerModel;
    PowerUpModel powerUpModel;
    BoosterModel boosterModel;
    RewardModel rewardModel;
    DailyBonusModel dailyBonusModel;

    LevelModel levelModel;
    TutorialModel tutorialModel;
    InGameModel inGameModel;
    EnvironmentModel environmentModel;
    TipsModel tipsModel;
    RateUsModel rateUsModel;

    ShopModel shopModel;
    PurchaseModel purchaseModel;
    OffersModel offerModel;
    AdsModel adsModel;

    FriendsModel friendModel;
    GiftsModel giftsModel;
    LeaderboardModel leaderboardModel;
};

}  // namespace app
