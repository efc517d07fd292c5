/*
 * Settles purchases with the server and keeps the offers and their images up to date. Purchases
 * for real money send encoded verification data, the one for premium currency just the offer's id;
 * in both cases the player's belongings change only when the reply is in. Replies to offer
 * commands bring the list of offers, which goes into the offer model first and from there to the
 * image loader. Signals follow after the models have changed, so listeners read the new state.
 */
#include "app/commands/CommandRunner.h"
#include "app/commands/Replies.h"
#include "app/services/OfferImagesLoader.h"
#include "framework/device/FileUtils.h"
#include "platform/data/Base64.h"

namespace app {

using namespace protocol;

namespace {

// The order inside `data` is fixed: first the signed data, then the receipt. Swapped entries would
// be sent under the wrong names, and both have to be present.
InAppArgs inAppArgs(const Command& command, const CommandInvoker::VerificationData& data) {
    return {.userId = command.userId(),
            .signedData = platform::base64Encode(data[0]),
            .receipt = platform::base64Encode(data[1]),
            .isTestInApp = command.app.environment().iapConfiguration.isTestServerVerification,
            .platform = command.app.constantsData.inAppPlatformAndroid};
}

CommandInvoker::Products productsOf(const List<UserInAppData>& credited) {
    CommandInvoker::Products products;
    for (const UserInAppData& item : itemsOf(credited)) products.push_back({item.product_id, item.is_test});
    return products;
}

// The images are requested for what the model holds after the update, so the two calls can't
// change places.
void applyOffers(Command& command, const List<UserOfferData>& offers) {
    command.app.offerModel.applyOfferData(offers);
    command.offerImages.tryLoadImages(command.app.offerModel.allOffers());
}

// A reply without power-ups leaves the present ones untouched; the profile is applied in any case.
void applyBelongings(AppContextInject& app, const StorePurchaseResponse& reply) {
    if (reply.user_powerups) app.powerUpModel.setUserPowerUps(reply.user_powerups);
    applyProfile(app, reply);
}

// The remaining offers are in the model before the signal tells of the purchase, so a listener
// doesn't find the old list.
void announceBoughtOffer(Command& command, const List<UserOfferData>& remaining) {
    applyOffers(command, remaining);
    command.app.purchaseSuccessSignal.dispatch(nullptr);
}

void checkOfferImagesToRemove(OfferImagesLoader& images, const std::vector<UserOfferData>& offers) {
    std::vector<std::string> inUse;
    for (const UserOfferData& item : offers) {
        // Images are matched by file name alone, so two addresses that end in the same name count
        // as one image. An address that yields no name is skipped.
        for (const std::string& url : {item.offer.icon_url, item.offer.preview_url})
            if (auto name = framework::FileUtils::getFileNameFromPath(url)) inUse.push_back(std::move(*name));
    }
    images.removeImagesNotFromList(inUse);
}

// Shared by the commands for one offer and for several. The ids move into the function, which may
// run after the caller's list is gone, and nothing is read from the reply.
Command::Definition showing(std::string_view name, std::vector<int> offerIds) {
    return {name, [offerIds = std::move(offerIds)](Command& command) {
                logCommand(command.name());
                command.network.showOffers(command.userId(), offerIds, command.completeOnReply());
            }};
}

}  // namespace

void CommandInvoker::buyShopItem(VerificationData data, OnResult<Products> onCompleted, OnFail onFail) {
    const auto online = [=](Command& command) {
        logServer("InAppCommand, Android");
        const auto apply = [&](const BuyShopItemAndroidResponse& reply) {
            command.app.playerController.setGameResources(0, *reply.user_model);  // this reply has no time
            // Comes after `setGameResources`, so the gold from this reply has the last word on the
            // coins.
            command.app.playerModel.setCoins(reply.user_model->gold);
            // The products are handed over here, which is why the runner gets an empty completion
            // below. A reply without a list gives an empty one.
            if (onCompleted) onCompleted(productsOf(reply.products));
        };
        command.network.buyShopItem(inAppArgs(command, data), command.completeAfter(apply));
    };
    _runner->execute({"BuyShopItemCommand", online}, {}, onFail);
}

// Its boosters come with a later reply.
void CommandInvoker::consumePendingPurchases(VerificationData data, OnResult<Products> onCompleted, OnFail onFail) {
    const auto online = [=](Command& command) {
        const auto apply = [&](const StorePurchaseResponse& reply) {
            logServer("ConsumePendingPurchasesCommand - Success");
            applyBelongings(command.app, reply);
            // A pending purchase needn't be an offer. Without a list in the reply the known offers
            // stay and no purchase is signalled, but the products are still handed over.
            if (reply.offers) announceBoughtOffer(command, reply.offers);
            if (onCompleted) onCompleted(productsOf(reply.products));
        };
        command.network.consumePendingPurchaseAndroid(inAppArgs(command, data), command.completeAfter(apply));
    };
    _runner->execute({"ConsumePendingPurchasesCommand", online}, {}, onFail);
}

void CommandInvoker::buyOfferWithRealCurrency(VerificationData data, Action onCompleted, OnFail onFail) {
    const auto online = [data](Command& command) {
        logServer("BuyOfferWithRealCurrencyCommand, Android");
        const auto apply = [&](const StorePurchaseResponse& reply) {
            logServer("BuyOfferWithRealCurrencyCommand - Success");
            // Boosters, power-ups and profile are all set before `announceBoughtOffer` sends its
            // signal.
            command.app.boosterModel.setUserBoosters(reply.user_booster);
            applyBelongings(command.app, reply);
            announceBoughtOffer(command, reply.offers);
        };
        command.network.buyOfferWithRealCurrencyAndroid(inAppArgs(command, data), command.completeAfter(apply));
    };
    _runner->execute({"BuyOfferWithRealCurrencyCommand", online}, onCompleted, onFail);
}

void CommandInvoker::buyOfferWithPremiumCurrency(int offerId, Action onCompleted, OnFail onFail) {
    const auto online = [offerId](Command& command) {
        logCommand("BuyOfferWithPremiumCurrencyCommand");
        const auto apply = [&](const BuyOfferWithPremiumCurrencyResponse& reply) {
            command.app.powerUpModel.setUserPowerUps(reply.user_powerups);
            // The offer is paid from the player's balance, so the profile in the reply brings what
            // is left of it.
            applyProfile(command.app, reply);
            command.app.boosterModel.setUserBoosters(reply.user_booster);
            announceBoughtOffer(command, reply.offers);
        };
        command.network.buyOfferWithPremiumCurrency(command.userId(), offerId, command.completeAfter(apply));
    };
    _runner->execute({"BuyOfferWithPremiumCurrencyCommand", online}, onCompleted, onFail);
}

void CommandInvoker::loadOffers(OnFail onFail) {
    const auto online = [](Command& command) {
        logCommand("LoadOffersCommand");
        // Both ways out use this, so listeners get the signal even when no offers were requested.
        const auto finish = [&] { command.complete([&] { command.app.offersLoadedSignal.dispatch(); }); };
        // Until the hard tutorial is done, the server isn't asked and the offer model stays as it
        // is.
        if (!command.app.player().isHardTutorialCompleted) return finish();

        const auto onLoaded = [&command, finish](const LoadOffersResponse& reply) {
            // Skipped when the list was left out: it would look like a list without offers, and no
            // image would count as in use.
            if (reply.offers) checkOfferImagesToRemove(command.offerImages, *reply.offers);
            applyOffers(command, reply.offers);
            finish();
        };
        command.network.loadOffers(command.userId(), command.onReply(onLoaded));
    };
    _runner->execute({"LoadOffersCommand", online}, {}, onFail);
}

void CommandInvoker::showOffers(const Offers& offers) {
    std::vector<int> ids;
    // The pointers are read without a check, so none may be null; `showOffer` ignores a null one
    // instead.
    for (const std::shared_ptr<Offer>& offer : offers) ids.push_back(offer->id);
    _runner->execute(showing("ShowOffersCommand", std::move(ids)));
}

void CommandInvoker::showOffer(const std::shared_ptr<Offer>& offer) {
    if (offer) _runner->execute(showing("ShowOfferCommand", {offer->id}));
}

void CommandInvoker::closeOffer(int offerId, OnFail onFail) {
    const auto online = [offerId](Command& command) {
        logCommand("CloseOfferCommand");
        const auto apply = [&](const CloseOfferResponse& reply) {
            // The closed offer isn't removed by hand; the list in the reply is applied, and only
            // then is the closing signalled.
            applyOffers(command, reply.offers);
            command.app.offerClosedSignal.dispatch();
        };
        command.network.closeOffer(command.userId(), offerId, command.completeAfter(apply));
    };
    _runner->execute({"CloseOfferCommand", online}, {}, onFail);
}

}  // namespace app
