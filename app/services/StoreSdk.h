#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "app/models/AppTypes.h"
#include "platform/data/Decimal.h"
#include "platform/scene/Handle.h"

namespace app {

struct ProductDefinition {
    std::string id;  // the store's package id
    ProductType type = ProductType::Consumable;
};

// A product as the store lists it.
struct StoreListing {
    std::string id;
    bool availableToPurchase = false;
    std::string localizedPriceString;  // "$0.99"
    platform::Decimal localizedPrice;
};

// A purchase that is paid and not yet confirmed.
struct StoreTransaction {
    std::string id;
    std::string productId;
    std::string receipt;      // a secret; its form is told in Receipt.h
    bool isAskedFor = false;  // answers an `initiatePurchase` of this run; otherwise it was left open by an earlier one
};

enum class InitializationFailureReason : std::int32_t { PurchasingUnavailable, NoProductsAvailable };
enum class PurchaseFailureReason : std::int32_t { Unknown, ProductUnavailable, UserCancelled, PaymentDeclined };

// Whom a store tells what happened: on the main thread, and never within the call that caused it.
class StoreListener : public platform::Tracked {
public:
    virtual void onInitializeFailed(InitializationFailureReason reason) = 0;
    virtual void processPurchase(const StoreTransaction& transaction) = 0;
    virtual void onPurchaseFailed(const std::string& productId, PurchaseFailureReason reason) = 0;
    virtual void onInitialized(const std::vector<StoreListing>& products) = 0;

protected:
    ~StoreListener() = default;
};

// The device's store. A transaction stays open until it is confirmed, and those that are open are delivered again after
// each start, oldest first.
class StoreSdk {
public:
    virtual void initialize(platform::Handle<StoreListener> listener, const std::vector<ProductDefinition>& products,
                            const std::string& publicKey) = 0;
    // Ends in exactly one `processPurchase` or `onPurchaseFailed`.
    virtual void initiatePurchase(const std::string& productId) = 0;
    virtual void confirmPendingPurchase(const std::string& transactionId) = 0;

protected:
    ~StoreSdk() = default;
};

}  // namespace app
