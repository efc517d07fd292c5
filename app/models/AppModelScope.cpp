/*
 * Builds all the models in one go and wires them to each other. Members are initialised in the
 * order the struct declares them, not in the order of this list, so a model that takes another in
 * its constructor must be declared after it.
 */
#include "app/models/AppModelScope.h"

#include <utility>

namespace app {

namespace {

std::uint64_t seedFrom(platform::Rng& random) {
    // Two statements fix the order of the draws, which a single expression would leave open. Draws
    // of 1 and 2 give 0x100000002.
    const std::uint64_t high = random.next();
    return high << 32 | random.next();
}

}  // namespace

// The parameter folder is moved from, so later initialisers must read this->folder, the member.
AppModelScope::AppModelScope(platform::World& world, platform::Resources assets, std::filesystem::path folder,
                             AppSettings settings)
    : world(world),
      assets(std::move(assets)),
      folder(std::move(folder)),
      random(seedFrom(world.random)),
      sqlGameService(this->folder, this->assets.folder()),
      storageService(*this),
      appModel{std::move(settings)},
      serverModel(world),
      loadingStatusModel(*this),
      settingsModel(*this),
      staticModel(sqlGameService),
      playerModel(*this),
      powerUpModel(*this),
      dailyBonusModel(*this, world),
      levelModel(*this),
      tutorialModel(*this),
      environmentModel(random),
      tipsModel(random),
      rateUsModel(world),
      purchaseModel(constantsData, shopModel),
      offerModel(*this, world),
      adsModel(constantsData),
      friendModel(*this, constantsData) {}

AppModelScope::~AppModelScope() = default;

}  // namespace app
