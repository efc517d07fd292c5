#include "app/services/CorraPurchasesWrapper.h"

#include <algorithm>

#include "app/services/ServiceLog.h"
#include "framework/text/Format.h"

namespace app {

BOOST_DESCRIBE_ENUM(InitializationFailureReason, PurchasingUnavailable, NoProductsAvailable)
static const platform::Type& typeOf(const InitializationFailureReason*) {
    return platform::enumeration<InitializationFailureReason>("InitializationFailureReason");
}
BOOST_DESCRIBE_ENUM(PurchaseFailureReason, Unknown, ProductUnavailable, UserCancelled, PaymentDeclined)
const platform::Type& typeOf(const PurchaseFailureReason*) {
    return platform::enumeration<PurchaseFailureReason>("PurchaseFailureReason");
}

namespace {

constexpr const char* productTypeNames[] = {"Consumable", "NonConsumable", "Subscription"};

}  // namespace

void CorraPurchasesWrapper::initializePurchasing(const std::optional<std::vector<ProductDefinition>>& products) {
    iapLog("InitializePurchasing");
    if (isInitialized()) return;
    if (!products) return iapLog("CorraPurchasesWrapper. No products to add!");
    for (const ProductDefinition& product : *products)
        iapLog("Adding products - {0} | {1}", product.id, productTypeNames[int(product.type)]);
    _store.initialize(this, *products, _googlePublicKey);
}

void CorraPurchasesWrapper::onInitialized(const std::vector<StoreListing>& products) {
    iapLog("CorraPurchasesWrapper. OnInitialized: PASS");
    _products = products;
    onInitializedEvent.raise();
}

void CorraPurchasesWrapper::onInitializeFailed(InitializationFailureReason reason) {
    onInitializedFailedEvent.raise();
    iapLog("CorraPurchasesWrapper. OnInitializeFailed InitializationFailureReason:{0}", platform::nameOf(reason));
}

void CorraPurchasesWrapper::buyProduct(const std::string& productId) {
    if (!isInitialized()) {
        onPurchaseFailedEvent.raise(PurchaseFailureReason::Unknown);
        return iapLog("CorraPurchasesWrapper. BuyProductID FAIL. Not initialized.");
    }
    auto product = std::ranges::find(*_products, productId, &StoreListing::id);
    if (product == _products->end() || !product->availableToPurchase) {
        onPurchaseFailedEvent.raise(PurchaseFailureReason::ProductUnavailable);
        return iapLog(
            "CorraPurchasesWrapper. BuyProductID: FAIL. Not purchasing product, either is not found or is not "
            "available for purchase");
    }
    iapLog("CorraPurchasesWrapper. Purchasing product asychronously: '{0}'", productId);
    _store.initiatePurchase(productId);
}

void CorraPurchasesWrapper::onPurchaseFailed(const std::string& productId, PurchaseFailureReason reason) {
    iapLog("CorraPurchasesWrapper.OnPurchaseFailed");
    iapLog("CorraPurchasesWrapper. OnPurchaseFailed: FAIL. Product: '{0}', PurchaseFailureReason: {1}", productId,
           platform::nameOf(reason));
    onPurchaseFailedEvent.raise(reason);
}

void CorraPurchasesWrapper::processPurchase(const StoreTransaction& transaction) {
    otherLog("CorraPurchasesWrapper. ProcessPurchase - {0}", transaction.productId);
    otherLog("CorraPurchasesWrapper. transactionID - {0}", transaction.id);
    _unconfirmed.push_back(transaction.id);
    onPurchaseCompletedEvent.raise(transaction);
}

void CorraPurchasesWrapper::consumePurchasedProduct(const std::string& transactionId) {
    if (std::erase(_unconfirmed, transactionId) == 0)
        return iapLog("CorraPurchasesWrapper.ConsumeLastPurchasedProduct. _lastPurchasedProduct == NULL");
    _store.confirmPendingPurchase(transactionId);
}

void CorraPurchasesWrapper::makePurchasesPending(bool isPending) {
    otherLog("MakePurchasesPending - {0}", framework::flagText(isPending));
}

void CorraPurchasesWrapper::restorePurchases() { iapLog("CorraPurchasesWrapper. RestorePurchases"); }

void CorraPurchasesWrapper::onTransactionsRestored(bool isRestored) {
    iapLog("OnTransactionsRestored - {0}", framework::flagText(isRestored));
    onTransactionRestoredEvent.raise();
}

}  // namespace app
