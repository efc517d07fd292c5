#pragma once

#include <optional>
#include <string>
#include <vector>

#include "app/services/StoreSdk.h"
#include "platform/scene/Event.h"

namespace app {

// The store's listener: it starts the store and purchases, passes on what the store tells, and knows which transactions
// await their confirmation. A member of the `IAPAdapter`.
class CorraPurchasesWrapper final : public StoreListener {
public:
    explicit CorraPurchasesWrapper(StoreSdk& store) : _store(store) {}

    void setGooglePublicKey(std::string key) { _googlePublicKey = std::move(key); }
    void initializePurchasing(const std::optional<std::vector<ProductDefinition>>& products);
    bool isInitialized() const { return _products.has_value(); }
    const std::vector<StoreListing>& getLoadedProducts() const { return _products.value(); }

    void buyProduct(const std::string& productId);
    void consumePurchasedProduct(const std::string& transactionId);

    // These only log.
    void makePurchasesPending(bool isPending);
    void restorePurchases();
    void onTransactionsRestored(bool isRestored);

    platform::Event<> onInitializedEvent, onInitializedFailedEvent;
    platform::Event<const StoreTransaction&> onPurchaseCompletedEvent;
    platform::Event<PurchaseFailureReason> onPurchaseFailedEvent;
    platform::Event<> onTransactionRestoredEvent;

private:
    void onInitializeFailed(InitializationFailureReason reason) override;
    void processPurchase(const StoreTransaction& transaction) override;
    void onPurchaseFailed(const std::string& productId, PurchaseFailureReason reason) override;
    void onInitialized(const std::vector<StoreListing>& products) override;

    StoreSdk& _store;
    std::string _googlePublicKey;
    std::optional<std::vector<StoreListing>> _products;  // absent until the store is ready
    std::vector<std::string> _unconfirmed;               // ids of transactions
};

const platform::Type& typeOf(const PurchaseFailureReason*);

}  // namespace app
