#include "ui/social/Components.h"

#include "ui/social/InboxMessagesPopup.h"
#include "ui/social/RewardPopup.h"
#include "ui/social/SocialActivityPopup.h"

namespace ui {

void knowSocial(platform::Scenes& scenes) {
    scenes.know<RewardPopup, RewardPanel, CoinsRewardItem>();
    scenes.know<SocialActivityPopup, TabsPanel, SocialPointsProgressPanel, ProgressGift>();
    scenes.know<GiftPanel, GiftPanelItem, InvitePanel, InvitePanelItem>();
    scenes.know<InboxMessagesPopup, InboxContentPanel, MessagesPanel, MessagesPanelItem>();
}

}  // namespace ui
