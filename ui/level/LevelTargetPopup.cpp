#include "ui/level/LevelTargetPopup.h"

#include "platform/scene/Fields.h"

namespace ui {

BOOST_DESCRIBE_STRUCT(LevelTargetPopup, (framework::UIPopupView),
                      (highlightImage, closeButton, boostersPanel, levelNumberText, starsPanel, infoPanel, buttonsPanel,
                       friendsScoresPanel, boosterItems, closeButtonClicked, faderButtonClicked, connectButtonClicked,
                       playButtonClicked, nextButtonClicked, retryButtonClicked))
const platform::Type& typeOf(const LevelTargetPopup*) { return platform::record<LevelTargetPopup>("LevelTargetPopup"); }

void LevelTargetPopup::initialize() {
    UIPopupView::initialize();
    for (const auto& item : boosterItems) {
        item->boosterItemSelected.connect(*this, [this](BoosterType type) { boosterSelected.raise(type); });
        item->buyBoosterClicked.connect(*this, [this](BoosterType type) { buyBoosterClicked.raise(type); });
    }
}

void LevelTargetPopup::setup(LevelTargetPopupType type) {
    using enum LevelTargetPopupType;
    _levelTargetPopupType = type;
    starsPanel->reset();
    infoPanel->setup(type);
    buttonsPanel->setup(type);
    boostersPanel->setActive(type == PreLevel || type == AfterLevelLose);
    if (type != None) highlightImage->setActive(type == AfterLevelWin);
}

BoosterItem* LevelTargetPopup::getBoosterByType(BoosterType type) const {
    for (const auto& item : boosterItems)
        if (item->boosterType == type) return item.get();
    return nullptr;
}

void LevelTargetPopup::initBooster(BoosterType type, const app::UserBooster* boosterData, bool selected,
                                   std::string hintText) {
    BoosterItem* item = getBoosterByType(type);
    if (!item) return;
    if (boosterData) {
        item->setCount(boosterData->count);
        item->setAvailable(boosterData->isAvailable);
        item->showBuyButton(boosterData->isAvailable && boosterData->count < 1);
    }
    item->setSelected(selected);
    item->showOpenAnimation(false);
    item->showHint(false);
    item->setHintText(std::move(hintText));
}

void LevelTargetPopup::selectBooster(BoosterType type, bool isSelected) {
    if (BoosterItem* item = getBoosterByType(type)) item->setSelected(isSelected);
}

void LevelTargetPopup::showBoosterHint(BoosterType type, bool isVisible) {
    if (BoosterItem* item = getBoosterByType(type)) item->showHint(isVisible && !item->hintText->text.empty());
}

void LevelTargetPopup::showBoosterOpenAnimation(BoosterType type) {
    if (BoosterItem* item = getBoosterByType(type)) item->showOpenAnimation();
}

void LevelTargetPopup::hideBoostersHints() {
    for (const auto& item : boosterItems) item->showHint(false);
}

void LevelTargetPopup::setFriendsLeaderboard(std::vector<app::LevelScore> scores) {
    if (!scores.empty()) friendsScoresPanel->friendsPanel->setData(std::move(scores));
}

void LevelTargetPopup::updateFriendAvatar(std::string_view socialId, const platform::Picture* avatar) {
    if (FriendsPanelItem* item = friendsScoresPanel->friendsPanel->getFriendItem(socialId)) item->setAvatar(avatar);
}

}  // namespace ui
