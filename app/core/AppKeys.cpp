/*
 * Turns a resource type into the key of the picture that shows it as a reward, with one fixed key
 * per case and no state.
 */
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
        case VirtualResourceType::LifesRefill: return PurchaseLives;
        case VirtualResourceType::Moves: return PurchaseMoves;
        // The booster keys are written out here and have no constant in the header; the views stay
        // valid because literals live as long as the program.
        case VirtualResourceType::BoosterLine: return "boosters_line";
        case VirtualResourceType::BoosterBomb: return "boosters_bomb";
        case VirtualResourceType::BoosterSuper: return "boosters_super";
        // A type without a case gets the default avatar, so the caller never receives an empty
        // key.
        default: return AvatarDefaultPlayer;
    }
}

}  // namespace app::AppSprites
