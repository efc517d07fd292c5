/*
 * Puts the store's purchases through a queue and lets one at a time be in hand. An arriving
 * transaction is queued, then taken out, its receipt read, and either reported at once or given to
 * the verification callback. Ending the one in hand, through `purchasedDone` or
 * `purchaseCompleted`, is what lets the next one start, so a verification that never ends holds up
 * the queue.
 */
#include "app/services/IAPAdapter.h"

#include "app/services/ServiceLog.h"
#include "framework/text/Format.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Label.h"

namespace app {
namespace {

constexpr float reloadSeconds = 5;

platform::Routine reloadLater(platform::Handle<IAPAdapter> adapter) {
    co_await platform::seconds(reloadSeconds);
    // The routine belongs to the host, so the adapter may be gone when the five seconds are over.
    if (adapter) adapter->createListOfProducts();
}

}  // namespace

IAPAdapter::IAPAdapter(platform::Component& host, StoreSdk& store) : _host(host), _wrapper(store) {
    _wrapper.onInitializedEvent.connect(*this, [this] {
        iapLog("OnInitializedCallback - {0}", _wrapper.getLoadedProducts().size());
        onInited.raise(_wrapper.getLoadedProducts());
    });
    // While another purchase is in hand this only queues the transaction, and `purchaseCompleted`
    // picks it up later.
    _wrapper.onPurchaseCompletedEvent.connect(*this, [this](const StoreTransaction& transaction) {
        _pendingPurchases.push_back(transaction);
        takeNextPurchases();
    });
    _wrapper.onPurchaseFailedEvent.connect(*this, [this](PurchaseFailureReason reason) {
        iapLog("OnPurchaseFailedCallback - {0}", platform::nameOf(reason));
        (reason == PurchaseFailureReason::UserCancelled ? onPurchaseCancelled : onPurchaseFailed).raise();
    });
}

IAPAdapter::~IAPAdapter() {
    if (_debugLabel) _debugLabel->destroy();
}

void IAPAdapter::initializePurchasesManager(bool useVerification,
                                            const std::optional<std::vector<ProductDefinition>>& products) {
    if (isDebug && !_debugLabel) showDebugLabel();
    _useVerification = useVerification;
    _wrapper.setGooglePublicKey(androdPublicKey);
    _wrapper.initializePurchasing(products);
}

void IAPAdapter::buy(const std::string& identifier) {
    // Goes past the queue: nothing comes in hand, and the report carries just the identifier.
    if (emulateValidationFromServer) {
        if (onProductPurchased) onProductPurchased({identifier});
        return;
    }
    otherLog("IAPAdapter. Buy - {0} By user", identifier);
    _wrapper.buyProduct(identifier);
}

void IAPAdapter::takeNextPurchases() {
    while (!_inHand && !_pendingPurchases.empty()) {
        // Taken out before it is handled, because handling can end the purchase and enter this
        // method again. With A and B queued and no verification, handling A leads through
        // `purchaseCompleted` to B, and the outer loop then finds the queue empty.
        StoreTransaction next = std::move(_pendingPurchases.front());
        _pendingPurchases.pop_front();
        otherLog("PendingCount left - {0}", _pendingPurchases.size());
        handle(next);
    }
}

void IAPAdapter::handle(const StoreTransaction& transaction) {
    iapLog("OnPurchaseCompletedCallback - {0}", transaction.productId);
    std::optional<VerificationData> data = readReceipt(transaction.receipt);
    if (!data) otherLog("No receipt - RETURN");
    // Tested before the missing receipt is reported, so a blocked purchase raises no failure
    // either. Nothing is in hand here, and the loop goes on to the next.
    if (_blockPurchases) return;
    if (!data) {
        if (transaction.isAskedFor) onPurchaseFailed.raise();  // the popup that bought is waiting
        return;
    }

    // Set before anything is called, since `purchasedDone` and `isInHand` look at it.
    _inHand = transaction;
    otherLog("WasPurchaseInitedByUser - {0}", framework::flagText(transaction.isAskedFor));
    if (!_useVerification) return purchasedDone({transaction.productId});
    // The callback gets a reference to a local of `takeNextPurchases`, so it must copy what it
    // needs after the call.
    onPurchaseVerification ? onPurchaseVerification(transaction, *data) : purchaseCompleted();
}

void IAPAdapter::purchasedDone(const PurchasedProductData& productData) {
    otherLog("PurchasedDone. PendingCount - {0}", _pendingPurchases.size());
    // An exception from the report must not skip the next step, or the purchase would stay in hand
    // and block the queue.
    if (wasPurchaseInitedByUser() && onProductPurchased)
        platform::guarded("a purchase's report", [&] { onProductPurchased(productData); });
    purchaseCompleted();
}

void IAPAdapter::purchaseCompleted() {
    // Has to come first, as the loop takes nothing while a purchase is in hand.
    _inHand.reset();
    takeNextPurchases();
}

void IAPAdapter::blockPurchases() {
    _blockPurchases = !_blockPurchases;
    _wrapper.makePurchasesPending(_blockPurchases);
    otherLog("BlockPurchases - {0}", framework::flagText(_blockPurchases));
}

void IAPAdapter::reloadProductList() { _host.start(reloadLater(this)); }

void IAPAdapter::showDebugLabel() {
    _debugLabel = _host.world().get<platform::Scenes>().create("outside/StoreDebugLabel");
    _debugLabel->find<platform::Label>()->text = debug;
}

}  // namespace app
