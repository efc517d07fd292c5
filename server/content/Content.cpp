#include "server/content/Content.h"

#include <array>

#include "server/content/ContentReader.h"

namespace server {

Content Content::load(const std::filesystem::path& assets, std::int32_t lastLevel) {
    return ContentReader(assets).read(lastLevel);
}

std::int32_t Content::packagedLevels(const std::filesystem::path& assets) {
    const platform::Resources resources(assets);
    std::int32_t count = 0;
    while (resources.has("GameData/lv" + std::to_string(count + 1) + "/config")) ++count;
    return count;
}

const protocol::ProductData* Content::product(const std::string& storeId) const {
    return findBy(staticData.products, &protocol::ProductData::store_package_id, storeId);
}

const protocol::RewardData& Content::videoReward(std::int32_t rewardType) const {
    return *findBy(staticData.rewards, &protocol::RewardData::type, rewardType);
}

std::int32_t Content::rewardTypeOfPowerUp(std::int32_t powerUpId) const {
    const auto& c = constants;
    return std::array{c.rewardTypePowerUp1, c.rewardTypePowerUp2, c.rewardTypePowerUp3, c.rewardTypePowerUp4,
                      c.rewardTypePowerUp5}
        .at(powerUpId - 1);
}

std::int32_t Content::secondsToLife(std::int32_t life) const {
    const auto& c = constants;
    return std::array{c.live1RegenerationTimer, c.live2RegenerationTimer, c.live3RegenerationTimer,
                      c.live4RegenerationTimer, c.live5RegenerationTimer}
        .at(life - 1);
}

}  // namespace server
