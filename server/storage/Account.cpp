#include "server/storage/Account.h"

#include "app/protocol/Describe.h"

namespace server {

DESCRIBE_RECORD(Play, (level, boosters))
DESCRIBE_RECORD(TutorialReward, (id, tutorial, coins, isPaid))
DESCRIBE_RECORD(SocialReward, (data, isPaid))
DESCRIBE_RECORD(HeldOffer, (id, offer, level, began, isBought, isClosed))
DESCRIBE_RECORD(DailyBonus, (id, time, impressions))
DESCRIBE_RECORD(Calendar, (claimed, waiting, dayOfLastClaim, offsetDays))
DESCRIBE_RECORD(Friendship, (id, friendId, giftTime, gifts, inviteTime, invites))
DESCRIBE_RECORD(Gift, (id, senderId, time))
DESCRIBE_RECORD(Account,
                (device, isStandIn, keys, leftBy, profile, powerUps, boosters, levels, play, tutorials, tutorialRewards,
                 offers, calendar, friendships, inbox, acceptedGifts, socialRewards, purchases))

}  // namespace server
