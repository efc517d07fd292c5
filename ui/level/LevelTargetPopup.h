#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "framework/view/UIPopupView.h"
#include "ui/level/BoosterItem.h"
#include "ui/level/FriendsScoresPanel.h"
#include "ui/level/LevelTargetPanels.h"

namespace ui {

// The one popup before and after every level: its goal or its result, the stars, the boosters to take along, and how
// the friends have done.
class LevelTargetPopup : public framework::UIPopupView {
public:
    platform::Handle<platform::Object> highlightImage, closeButton, boostersPanel;
    platform::Handle<platform::Label> levelNumberText;
    platform::Handle<StarsPanel> starsPanel;
    platform::Handle<LevelTargetInfoPanel> infoPanel;
    platform::Handle<ButtonsPanel> buttonsPanel;
    platform::Handle<FriendsScoresPanel> friendsScoresPanel;
    std::vector<platform::Handle<BoosterItem>> boosterItems;

    platform::Event<> closeButtonClicked, faderButtonClicked, connectButtonClicked;
    platform::Event<> playButtonClicked, nextButtonClicked, retryButtonClicked;
    platform::Event<BoosterType> boosterSelected, buyBoosterClicked;

    void setup(LevelTargetPopupType type);  // shows the panels of that type, without stars
    LevelTargetPopupType levelTargetPopupType() const { return _levelTargetPopupType; }
    void setLevelNumberTextValue(std::string title) { levelNumberText->text = std::move(title); }
    void setCloseButtonActive(bool isActive) { closeButton->setActive(isActive); }

    // What is said of a type without an item is passed over. Without data an item keeps its stock and its lock.
    BoosterItem* getBoosterByType(BoosterType type) const;
    void initBooster(BoosterType type, const app::UserBooster* boosterData, bool selected, std::string hintText);
    void selectBooster(BoosterType type, bool isSelected);
    void showBoosterHint(BoosterType type, bool isVisible);
    void showBoosterOpenAnimation(BoosterType type);
    void hideBoostersHints();

    void setFriendsLeaderboard(std::vector<app::LevelScore> scores);  // an empty one changes nothing
    void updateFriendAvatar(std::string_view socialId, const platform::Picture* avatar);
    void resetAllFriends() { friendsScoresPanel->friendsPanel->resetAllFriends(); }

protected:
    void initialize() override;

private:
    LevelTargetPopupType _levelTargetPopupType = LevelTargetPopupType::None;
};
const platform::Type& typeOf(const LevelTargetPopup*);

}  // namespace ui
