#include "app/commands/PurchaseService.h"

#include <algorithm>

#include "app/commands/CommandInvoker.h"
#include "app/core/AppContextInject.h"
#include "app/services/AnalyticsService.h"
#include "app/services/ServiceLog.h"
#include "framework/text/Format.h"
#include "platform/scene/Lifetime.h"

namespace app {
namespace {

// What is left of "$0.99" without its number. A price that is written in another way stays whole.
std::string currencyCodeOf(const StoreListing& product) {
    std::string code = product.localizedPriceString, number = product.localizedPrice.text();
    for (std::size_t at = 0; (at = code.find(number, at)) != code.npos;) code.erase(at, number.size());
    return code;
}

}  // namespace

PurchaseFailTypes purchaseFailureOf(AppErrorStatus error) {
    switch (error) {
        case AppErrorStatus::GeneralNoInternetConnection: return PurchaseFailTypes::NoConnection;
        case AppErrorStatus::ServerNotEnoughCoins: return PurchaseFailTypes::NotEnoughCoins;
        default: return PurchaseFailTypes::ServerFailed;
    }
}

void PurchaseService::initialize(const IAPConfiguration& configuration) {
    _useServerVerification = configuration.useServerVerification;
    IAPAdapter& adapter = _adapter.emplace(_app.host, _store);
    adapter.androdPublicKey = configuration.googlePlayStorePublicKey;

    adapter.onPurchaseVerification = [this](const auto& transaction, const auto& data) { verify(transaction, data); };
    adapter.onProductPurchased = [this](const PurchasedProductData& product) { onExternalProductPurchased(product); };
    adapter.onInited.connect(adapter, [this](const std::vector<StoreListing>& products) { applyPrices(products); });
    adapter.onPurchaseFailed.connect(adapter, [this] { reportFailure(); });
    adapter.onPurchaseCancelled.connect(adapter, [this] { reportFailure(); });
    // A command that is answered with maintenance never reports.
    _app.serverOnMaintenanceSignal.connect(adapter, [this](bool isOnMaintenance) {
        if (isOnMaintenance) dropPurchaseInHand();
    });
}

void PurchaseService::tryInitializeProducts() {
    if (std::exchange(_initied, true)) return;
    iapLog("InitializeProducts");
    adapter().initializePurchasesManager(_useServerVerification, getProductsData());
}

std::vector<ProductDefinition> PurchaseService::getProductsData() const {
    std::vector<ProductDefinition> products;
    for (const StaticProduct& product : _app.purchaseModel.staticProducts())
        if (!std::ranges::count(products, product.storePackageId, &ProductDefinition::id))
            products.push_back({product.storePackageId, product.productType});
    return products;
}

void PurchaseService::applyPrices(const std::vector<StoreListing>& products) {
    iapLog("IAPManager_OnInited - {0}", products.size());
    for (const StoreListing& product : products) {
        if (!product.availableToPurchase) continue;
        int productId = _app.purchaseModel.getProductIdByStorePackageId(product.id);
        auto price = float(product.localizedPrice.real());
        std::string code = currencyCodeOf(product);
        _app.shopModel.updateModelWithStoreData(productId, product.id, product.localizedPriceString, price, code);
        _app.purchaseModel.addStoreProduct(productId, product.id, code, price, product.localizedPriceString);
    }
    _app.purchaseModel.storeDataLoaded = true;
    _app.storeDataLoadedSignal.dispatch();
}

void PurchaseService::purchaseItem(const std::string& id) { processPurchase(_app.purchaseModel.getPurchaseByID(id)); }

void PurchaseService::processPurchase(std::shared_ptr<Purchase> purchase) {
    if (!purchase) return;
    if (purchase->targetType == PurchaseTargetType::Internal) processInternalPurchase(purchase);
    if (purchase->targetType == PurchaseTargetType::External) processExternalPurchase(*purchase);
    iapLog("StoreService: Purchase {0} Item: {1}", platform::nameOf(purchase->targetType), purchase->product.id);
}

// Too few coins end in neither action: the command signals that itself.
void PurchaseService::processInternalPurchase(const std::shared_ptr<Purchase>& purchase) {
    auto onComplete = [this, purchase] {
        _app.storageService.savePlayer();
        _analytics.sendSpendVirtualCurrency(*purchase);
        _app.purchaseSuccessSignal.dispatch(purchase);
    };
    auto onFail = [this, purchase](AppErrorStatus error) {
        _app.purchaseFailedSignal.dispatch(purchase, purchaseFailureOf(error));
    };
    _commands.internalPurchaseCommon(*purchase, platform::tiedTo(adapter(), onComplete),
                                     platform::tiedTo(adapter(), onFail));
}

void PurchaseService::processExternalPurchase(const Purchase& purchase) {
    otherLog("ProcessExternalPurchase - {0}", purchase.product.id);
    adapter().buy(purchase.product.id);
}

// Each answer names its transaction: a maintenance reply to some other request may have ended that one meanwhile.
void PurchaseService::verify(const StoreTransaction& transaction, const VerificationData& data) {
    iapLog("OnExternalPurchaseVerification - {0}. UserAction - {1}", transaction.productId,
           framework::flagText(transaction.isAskedFor));
    std::string id = transaction.id;
    auto onProducts = platform::tiedTo(adapter(), [this, id](const std::vector<PurchasedProductData>& products) {
        onShopItemPurchased(id, products);
    });
    auto onFail = platform::tiedTo(adapter(), [this, id](AppErrorStatus) {
        if (adapter().isInHand(id)) failPurchaseInHand();
    });

    if (!transaction.isAskedFor) {
        otherLog("Calling ConsumePendingPurchases");
        _commands.consumePendingPurchases(data, onProducts, onFail);
    } else if (_app.shopModel.isShopProduct(transaction.productId)) {
        otherLog("Calling BuyShopItem");
        _commands.buyShopItem(data, onProducts, onFail);
    } else if (_app.offerModel.isOfferProduct(transaction.productId)) {
        otherLog("Calling BuyOfferItem");
        _commands.buyOfferWithRealCurrency(data, platform::tiedTo(adapter(), [this, id] { onOfferPurchased(id); }),
                                           onFail);
    } else {
        iapLog("Unknown purchase Type!");
        dropPurchaseInHand();
    }
}

void PurchaseService::onShopItemPurchased(const std::string& transactionId,
                                          const std::vector<PurchasedProductData>& boughtProducts) {
    iapLog("OnItemPurchased - {0}", boughtProducts.size());
    adapter().consumePurchasedProduct(transactionId);
    if (!adapter().isInHand(transactionId)) return;

    // However many products the reply names, the purchase ends once.
    for (const PurchasedProductData& product : boughtProducts) {
        if (_app.purchaseModel.getPurchaseByID(product.productId)) {
            iapLog("Purchase Verification{0}\n IsTest = {1}\n\n\n", product.productId, product.isTest);
            return adapter().purchasedDone(product);
        }
        iapLog("OnItemPurchased - IAPManager_PurchaseFailed");
    }
    boughtProducts.empty() ? dropPurchaseInHand() : failPurchaseInHand();
}

// The command has signalled the success itself.
void PurchaseService::onOfferPurchased(const std::string& transactionId) {
    iapLog("OnOfferPurchased");
    adapter().consumePurchasedProduct(transactionId);
    if (adapter().isInHand(transactionId)) adapter().purchaseCompleted();
}

void PurchaseService::onExternalProductPurchased(const PurchasedProductData& productData) {
    std::shared_ptr<Purchase> purchase = _app.purchaseModel.getPurchaseByID(productData.productId);
    if (!purchase) return reportFailure();
    _app.storageService.savePlayer();
    _app.purchaseSuccessSignal.dispatch(purchase);
}

void PurchaseService::failPurchaseInHand() {
    adapter().purchaseCompleted();
    reportFailure();
}

// Tells of it only where a popup is waiting.
void PurchaseService::dropPurchaseInHand() {
    adapter().wasPurchaseInitedByUser() ? failPurchaseInHand() : adapter().purchaseCompleted();
}

void PurchaseService::reportFailure() {
    iapLog("IAPManager_PurchaseFailed");
    _app.purchaseFailedSignal.dispatch(_app.purchaseModel.currentPurchase(), PurchaseFailTypes::PurchaseCancelled);
}

}  // namespace app
