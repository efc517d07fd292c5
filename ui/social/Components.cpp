#include "ui/social/Components.h"

#include "ui/social/InboxMessagesPopup.h"
#include "ui/social/RewardPopup.h"
#include "ui/social/SocialActivityPopup.h"

namespace ui {

void registerSocialComponents(platform::Scenes& scenes) {
    scenes.registerComponents<RewardPopup, RewardPanel, CoinsRewardItem>();
    scenes.registerComponents<SocialActivityPopup, TabsPanel, SocialPointsProgressPanel, ProgressGift>();
    scenes.registerComponents<GiftPanel, GiftPanelItem, InvitePanel, InvitePanelItem>();
    scenes.registerComponents<InboxMessagesPopup, InboxContentPanel, MessagesPanel, MessagesPanelItem>();
}

}  // namespace ui
