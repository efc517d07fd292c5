#include "ui/shop/RewardedVideo.h"

#include <string>
#include <utility>

#include "app/core/AppContextInject.h"
#include "app/services/AdService.h"
#include "app/services/ServiceLog.h"
#include "framework/text/Format.h"
#include "ui/base/UIController.h"
#include "ui/shop/PurchasePopups.h"

namespace ui {

using app::otherLog;
using framework::flagText;

using app::AppErrorStatus;
using app::CommandInvoker;

const RewardedVideo::Kind RewardedVideo::forLives{
    .check = &CommandInvoker::vadsExtraLiveCheck,
    .accept = &CommandInvoker::vadsExtraLiveAccept,
    .mediator = "GetLivesPopupMediator",
    .clicked = "GetLivesPopup_GetFreeClicked",
    .tryShow = "TryShowAds, adsVideoReady = ",
    .adAvailable = "AdService_AdAvailable",
    .validated = "AdService_RewardVideoValidated, isValid - ",
    .checked = "App_VadsExtraliveChecked, isAvailable - ",
    .accepted = "App_VadsExtraliveAccepted, acceptStatus - ",
};
const RewardedVideo::Kind RewardedVideo::forMoves{
    .check = &CommandInvoker::vadsExtraMovesCheck,
    .accept = &CommandInvoker::vadsExtraMovesAccept,
    .mediator = "OutOfMovesPopupMediator",
    .clicked = "OutOfMovesPopup_WatchVideoClicked",
    .tryShow = "ShowVideoAds, adsVideoReady = ",
    .adAvailable = "AdService_AdAvailable",
    .validated = "AdService_RewardVideoValidated, isValid = ",
    .checked = "App_VadsExtraMovesChecked, isAvailable = ",
    .accepted = "App_VadsExtraMovesAccepted, acceptStatus = ",
};
const RewardedVideo::Kind RewardedVideo::forPowerUp{
    .check = nullptr,
    .accept = &CommandInvoker::vadsExtraPowerUpAccept,
    .mediator = "PowerupPurchasePopupMediator",
    .clicked = "PowerupPurchasePopup_WatchVideoClicked",
    .tryShow = "ShowVideoAds, adsVideoReady = ",
    .adAvailable = "AdAvailable",
    .validated = "AdService_RewardVideoValidated, isValid = ",
    .checked = "VadsExtraPowerUpChecked, isAvailable = ",
    .accepted = "App_VadsExtraPowerupAccepted, acceptStatus = ",
};

RewardedVideo::RewardedVideo(const UIContext& context, VideoOfferPopup& popup, const Kind& kind)
    : UIContext(context), _popup(popup), _kind(kind) {
    popup.watchVideoButtonClicked.connect(*this, [this] { watch(); });
    popup.hiding.connect(*this, [this] {
        _offer.reset();
        if (!_isPlaying) _video.reset();  // it never came: the next one is another popup's
    });
}

void RewardedVideo::check() {
    const auto onFail = platform::tiedTo(*this, [this](AppErrorStatus error) {
        log("OnVadsCheckFail, error = ", platform::nameOf(error));
        uiController.showErrorPopup(error);
    });
    (commandInvoker.*_kind.check)({}, onFail);
}

void RewardedVideo::onChecked(bool isAvailable) {
    log(_kind.checked, flagText(isAvailable));
    if (isAvailable) tryLoad();
    _popup.setAdVideoButtonVisible(isAvailable);
}

void RewardedVideo::tryLoad() {
    adService.adAvailable.connect(_offer.emplace(), [this](const std::string& adType, const std::string& adTag) {
        log(_kind.adAvailable);
        otherLog("adType - {0}", adType);
        otherLog("adTag - {0}", adTag);
        _popup.setAdVideoButtonIconActive(true);
    });
    const bool isReady = adService.isRewardedVideoReady();
    _popup.setAdVideoButtonIconActive(isReady);
    log("TryLoadAds, adsVideoReady = ", flagText(isReady));
    if (!isReady) adService.loadRewardedVideo();
}

void RewardedVideo::watch() {
    if (_isPlaying || app.uiManager.isClosing(&_popup)) return;
    log(_kind.clicked);
    app.soundController.playClickSfx();
    app.connectionService.checkConnection([this] { tryShow(); },
                                          [this] { uiController.showNoInternetConnectionPopup(); });
}

void RewardedVideo::tryShow() {
    const bool isReady = adService.isRewardedVideoReady();
    log(_kind.tryShow, flagText(isReady));
    if (!isReady) return uiController.showNoAdsMessage();
    _isRewardVideoValidated = false;
    follow(_video.emplace());
    adService.showRewardedVideo();
}

void RewardedVideo::follow(const platform::Lifetime& video) {
    adService.adWillDisplay.connect(video, [this] { log("AdWillDisplay"); });
    adService.adDidDisplay.connect(video, [this] {
        log("AdService_AdDidDisplay");
        _isPlaying = true;
        setVolume(0);
    });
    adService.adClicked.connect(video, [this] { log("AdService_AdClicked"); });
    adService.rewardVideoValidated.connect(video, [this](bool isValid) {
        log(_kind.validated, flagText(isValid));
        _isRewardVideoValidated = isValid;
    });
    adService.adClosed.connect(video, [this] { onClosed(); });
}

void RewardedVideo::onClosed() {
    log("AdService_AdClosed");
    _video.reset();
    _isPlaying = false;
    _popup.setAdVideoButtonIconActive(adService.isRewardedVideoReady());
    setVolume(1);
    if (!std::exchange(_isRewardVideoValidated, false)) return;

    const auto onFail = platform::tiedTo(*this, [this](AppErrorStatus error) {
        log("OnVadsRewardAcceptFail, error = ", platform::nameOf(error));
        uiController.hideLoadingPopup();
        uiController.showErrorPopup(error);
    });
    uiController.showLoadingPopup();
    (commandInvoker.*_kind.accept)({}, onFail);
}

void RewardedVideo::onAccepted(bool isAccepted, const std::shared_ptr<app::Reward>& reward) {
    log(_kind.accepted, flagText(isAccepted));
    uiController.hideLoadingPopup();
    if (!isAccepted) return;
    const bool isCollected = reward->collectedStatus == app.constantsData.rewardCollected;
    uiController.showRewardPopup(isCollected ? RewardPopupTypes::Collected : RewardPopupTypes::NotCollected);
}

void RewardedVideo::setVolume(float volume) {
    app.soundController.setMusicVolume(volume);
    app.soundController.setSfxVolume(volume);
}

void RewardedVideo::log(std::string_view line, std::string_view value) const {
    otherLog("{0}.{1}{2}", _kind.mediator, line, value);
}

}  // namespace ui
