#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/models/AppTypes.h"
#include "app/protocol/AppErrorStatus.h"
#include "app/services/IAPAdapter.h"

namespace app {

struct AppContextInject;
struct IAPConfiguration;
class AnalyticsService;
class CommandInvoker;

// Why a purchase for coins has failed. Without a connection nobody knows whether it has.
PurchaseFailTypes purchaseFailureOf(AppErrorStatus error);

// The one way to buy anything: with coins on the game server, or with money in the store, whose receipt the server then
// verifies. The outcome is `purchaseSuccessSignal` or `purchaseFailedSignal`. A store purchase that the player started
// ends in exactly one of them, unless purchases are blocked; every failure of it is `PurchaseCancelled`.
class PurchaseService {
public:
    PurchaseService(AppContextInject& app, CommandInvoker& commands, AnalyticsService& analytics, StoreSdk& store)
        : _app(app), _commands(commands), _analytics(analytics), _store(store) {}

    void initialize(const IAPConfiguration& configuration);
    void release() { _adapter.reset(); }  // answers that come later call nobody

    // Starts the store, once a run, even if that fails. Its prices go into the models; then `storeDataLoadedSignal`.
    void tryInitializeProducts();

    // An unknown id and an absent purchase are nothing to do, and raise no signal.
    void purchaseItem(const std::string& id);
    void purchaseItem(const std::shared_ptr<Purchase>& purchase) { processPurchase(purchase); }
    void processPurchase(std::shared_ptr<Purchase> purchase);

    // For the makers: what is paid while this is on is credited at the next start. Toggles.
    void blockPurchases() { adapter().blockPurchases(); }
    bool isPurchasesBlocked() const { return _adapter && _adapter->isPurchasesBlocked(); }

    void restorePurchases() { adapter().restorePurchases(); }

private:
    IAPAdapter& adapter() { return _adapter.value(); }
    std::vector<ProductDefinition> getProductsData() const;
    void applyPrices(const std::vector<StoreListing>& products);

    void processInternalPurchase(const std::shared_ptr<Purchase>& purchase);
    void processExternalPurchase(const Purchase& purchase);
    void verify(const StoreTransaction& transaction, const VerificationData& data);
    void onShopItemPurchased(const std::string& transactionId, const std::vector<PurchasedProductData>& boughtProducts);
    void onOfferPurchased(const std::string& transactionId);
    void onExternalProductPurchased(const PurchasedProductData& productData);
    void failPurchaseInHand();
    void dropPurchaseInHand();
    void reportFailure();

    AppContextInject& _app;
    CommandInvoker& _commands;
    AnalyticsService& _analytics;
    StoreSdk& _store;
    std::optional<IAPAdapter> _adapter;  // from `initialize` until `release`; every callback is tied to it
    bool _useServerVerification = false;
    bool _initied = false;
};

}  // namespace app
