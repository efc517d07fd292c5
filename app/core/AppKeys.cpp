#include "app/core/AppKeys.h"

namespace app::AppSprites {

std::string_view getSpriteByVirtualResourceType(VirtualResourceType type) {
    switch (type) {
        case VirtualResourceType::PowerupRemoveOne: return RewardPowerupRemoveOne;
        case VirtualResourceType::PowerupRemoveLine: return RewardPowerupRemoveLine;
        case VirtualResourceType::PowerupSwapTwo: return RewardPowerupSwapTwo;
        case VirtualResourceType::PowerupRemove3Area3x3: return PowerupPurchaseRemove3Area3x3;  // the shop's own
        case VirtualResourceType::PowerupShuffle: return RewardPowerupShuffle;
        case VirtualResourceType::Coins: return RewardCoins;
        case VirtualResourceType::Lifes: return RewardLife;
        default: return AvatarDefaultPlayer;
    }
}

}  // namespace app::AppSprites
