/*
 * Keeps the lobby's strip and the folder popup in step with the signals of the app. Both read
 * lobbyOffers(), turn each offer into an OfferItem through itemOf, and hand a picked id to
 * openOffer. The strip answers a change by clearing itself and building anew, so it holds either
 * icons or the folder icon. The folder is filled when it is about to show and when an offer
 * closes; between those it only loses single rows. Timer ticks rebuild nothing, they just pass the
 * new time on.
 */
#include "ui/shop/OffersPanelMediators.h"

#include <utility>

namespace ui {

namespace {

bool isOfLobby(const app::Offer& offer) { return offer.displayType == app::OfferDisplayType::Lobby; }

OfferItem itemOf(const app::Offer& offer, OfferTime time, const app::LocalizationService& texts) {
    return {offer.id, texts.getOfferTitle(offer.titleKey), offer.iconTexture, offer.canDisplayTimer(), std::move(time)};
}

// The popup is given no offer, it depends on what the model holds, so the id has to be set before
// the popup is shown. If the model then has nothing to show, the click ends here.
void openOffer(const UIContext& context, int offerId) {
    context.app.offerModel.setOfferToShowById(offerId);
    if (context.app.offerModel.hasOfferToShow()) context.uiController.showOfferPopup();
}

}  // namespace

// --- The strip

OffersPanelMediator::OffersPanelMediator(const UIContext& context, OffersPanel& view)
    : OfferMediator("OffersPanelMediator", context, view) {
    onClick(view.offerItemClicked, {}, [this](int offerId) {
        logStep("OffersPanel_OfferItemClicked");
        openOffer(*this, offerId);
    });
    onClick(view.bundleFolderIconClicked, {}, [this] {
        logStep("OffersPanel_BundleFolderIconClicked");
        uiController.showOffersBundleFolderPopup();
    });
}

void OffersPanelMediator::subscribe() {
    whileShown(app.offersLoadedSignal, [this] { rebuild("App_OffersLoaded"); });
    whileShown(app.offerClosedSignal, [this] { rebuild("App_OfferClosed"); });
    whileShown(app.purchaseSuccessSignal, [this](const auto&) { rebuild("App_PurchaseSuccess"); });
    whileShown(app.purchaseFailedSignal, [this](const auto&, auto) { logStep("App_PurchaseFailed"); });
    whileShown(app.offerStatusChangedSignal, [this](const OfferPtr& offer) {
        logStatusChange(*offer);
        if (isOfLobby(*offer)) rebuild("UpdateOffers");
    });
    // The signal carries no number, so the offers are counted afresh. This changes the folder's
    // number only; a switch between icons and folder is left to rebuild.
    whileShown(app.offersCountUpdatedSignal, [this] {
        logStep("App_OffersCountUpdated");
        if (view.isFolder()) view.updateOffersFolderCount(int(lobbyOffers().size()));
    });
    // An offer without a slot gives index -1, which the strip passes over, so ticks need no check
    // here while the folder icon is up.
    whileShown(app.offerTimerTickedSignal, [this](const OfferPtr& offer, app::TimeSpan left) {
        view.updateIconLeftTime(view.getOfferIconIndexById(offer->id), timeOf(left));
    });
}

void OffersPanelMediator::onShowed() {
    logStep("OffersPanel_Showed");
    OfferMediator::onShowed();
}

void OffersPanelMediator::onHiding() {
    logStep("OffersPanel_Hiding");
    OfferMediator::onHiding();
}

// The icons go only once the panel is hidden, not in onHiding, so they don't vanish while it is
// still leaving. The next onShowing builds them again.
void OffersPanelMediator::onHided() {
    logStep("OffersPanel_Hided");
    view.removeAllOffersIcons();
}

void OffersPanelMediator::rebuild(const std::string& cause) {
    logStep(cause);
    view.removeAllOffersIcons();
    const app::Offers offers = lobbyOffers();
    const int count = int(offers.size());
    // It is all or nothing: if the maximum were 3, three offers would fill slots 0 to 2, while
    // four would give no icons, just the folder icon with a 4.
    if (count > app::OffersModel::maxIconsInLobby) {
        logStep("SetupBundleFolderItem " + std::to_string(count));
        view.addBundleFolderIcon(count);
    } else if (count > 0) {
        logStep("SetupOffersItems " + std::to_string(count));
        for (int slot = 0; const OfferPtr& offer : offers)
            view.setupOfferItem(slot++, itemOf(*offer, timeOf(*offer), app.localizationService));
    }
}

// --- The folder

OffersBundleFolderPopupMediator::OffersBundleFolderPopupMediator(const UIContext& context,
                                                                 OffersBundleFolderPopup& view)
    : OfferMediator("OffersBundleFolderPopupMediator", context, view) {
    onClick(view.offerIconClicked, {}, [this](int offerId) {
        logStep("OffersBundleFolderPopup_OfferIconClicked");
        openOffer(*this, offerId);
    });
    onClick(view.closeButtonClicked, app::AppSounds::CloseClick, [this] {
        logStep("OffersBundleFolderPopup_CloseClicked");
        close();
    });
}

void OffersBundleFolderPopupMediator::subscribe() {
    whileShown(app.offerTimerTickedSignal,
               [this](const OfferPtr& offer, app::TimeSpan left) { view.updateOfferTimer(offer->id, timeOf(left)); });
    whileShown(app.offerStatusChangedSignal, [this](const OfferPtr& offer) { onOfferStatusChanged(*offer); });
    whileShown(app.offerClosedSignal, [this] { fill(); });  // or it would keep the row of an offer that is gone
}

void OffersBundleFolderPopupMediator::fill() {
    logStep("SetupOffersItems");
    // fill also runs while the popup is open, and without this the offers would be listed twice.
    view.removeAllOfferItems();
    for (const OfferPtr& offer : lobbyOffers())
        view.addOfferItem(itemOf(*offer, timeOf(*offer), app.localizationService));
    view.resetScroller();
}

void OffersBundleFolderPopupMediator::onOfferStatusChanged(const app::Offer& offer) {
    logStatusChange(offer);
    if (!isOfLobby(offer)) return;
    // The row goes whatever the new status is, and only another fill can bring it back. An empty
    // folder is closed.
    view.removeOfferItem(offer.id);
    if (lobbyOffers().empty()) close();
}

void OffersBundleFolderPopupMediator::onBackButton() {
    logStep("App_BackButtonPressed");
    close();
}

}  // namespace ui
