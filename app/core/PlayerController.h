#pragma once

#include <cstdint>
#include <memory>

#include "app/models/Records.h"
#include "app/models/SqlRows.h"
#include "app/protocol/UserData.h"

namespace app {

struct AppContextInject;

// Keeps the player the same in the database, in the models and in the server's replies, and grants what he has earned.
// What names a level or a tutorial that the static data doesn't know is passed over, with a line in the log.
// `timeFromServer` is in Unix seconds; with 0 the local count of lives wins over the server's.
class PlayerController {
public:
    explicit PlayerController(AppContextInject& app) : _app(app) {}

    SqlDescription loadDescription();  // with the version of the static data that is in the model
    void saveDescription(const SqlDescription& sqlDescription);
    void loadLocalPlayer(std::int64_t timeFromServer = 0);
    void savePlayer();
    void keepAnnouncedWin();  // in the offline buffer, if it is still to be recorded

    // The whole state, in one transaction; then its parts.
    void setGameProgress(std::int64_t timeFromServer, const protocol::UserData& gameState);
    void setGameResources(std::int64_t timeFromServer, const protocol::UserProfileData& userModel);
    void setLevelProgress(const protocol::List<protocol::UserLevelData>& levelItems);
    void setAdsData(const protocol::UserProfileData& userModel);
    void loadGifts(const protocol::List<protocol::UserSocialGiftData>& socialGifts);
    std::shared_ptr<Friend> senderOf(const protocol::UserSocialGiftData& gift);  // a stranger is the anonymous friend
    void checkTutorialReward(const protocol::List<protocol::UserTutorialReward>& tutorialRewards);
    void checkSocialReward(const protocol::List<protocol::UserSocialRewardData>& socialRewards);

    void addVirtualResource(const VirtualResource& resource);       // and saves
    void addVirtualResource(VirtualResourceType type, int amount);  // doesn't
    // They grant, note and signal. An absent reward fails.
    bool receiveReward(std::shared_ptr<Reward> reward);
    bool receiveTemporaryReward(std::shared_ptr<Reward> reward);  // as lent power-ups
    void checkRewards();                                          // signals once whether a tutorial's reward is due

    void setTutorialCompleted(int numberLevel);
    void trySendHardTutorialCompleteEvent(int numberLevel);
    bool isTutorialCompleted(TutorialCategoryType category);  // also leaves the answer in the tutorial model
    bool checkTutorialArrowAfterLevel(int levelNumber);       // likewise
    const Level* getLastHardTutorialLevel() const;

    bool isRateUsRequired() const;
    bool isCheatsAvailable() const;

private:
    template <class Grant>
    bool receive(const std::shared_ptr<Reward>& reward, Grant grant);
    std::shared_ptr<Reward> dueReward() const;

    AppContextInject& _app;
};

}  // namespace app
