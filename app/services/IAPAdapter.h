#pragma once

#include <deque>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "app/models/Records.h"
#include "app/services/CorraPurchasesWrapper.h"
#include "app/services/Receipt.h"
#include "platform/scene/Component.h"

namespace app {

// Takes the store's purchases one at a time, in the order in which they arrive, and reads their receipts. The one in
// hand goes to `onPurchaseVerification`, whose owner has to end it. It is confirmed only when the game server has
// credited it; whatever ends otherwise is delivered again at the next start.
class IAPAdapter : public platform::Tracked {
public:
    // The host runs its routines.
    IAPAdapter(platform::Component& host, StoreSdk& store);
    ~IAPAdapter();

    std::string androdPublicKey;  // a secret
    // For the makers: a purchase ends at once, without the store; a label in the corner shows `debug`.
    bool emulateValidationFromServer = false;
    bool isDebug = false;
    std::string debug;

    // Without verification a purchase is reported as it arrives, and nobody credits or confirms it.
    void initializePurchasesManager(bool useVerification,
                                    const std::optional<std::vector<ProductDefinition>>& products);
    void buy(const std::string& identifier);

    bool isInHand(const std::string& transactionId) const { return _inHand && _inHand->id == transactionId; }
    bool wasPurchaseInitedByUser() const { return _inHand && _inHand->isAskedFor; }  // the one in hand
    void consumePurchasedProduct(const std::string& transactionId) { _wrapper.consumePurchasedProduct(transactionId); }
    // Both end the purchase in hand and take the next. The first reports it, if the player started it.
    void purchasedDone(const PurchasedProductData& productData);
    void purchaseCompleted();

    // For the makers: while blocked, what arrives is neither reported nor confirmed. Toggles.
    void blockPurchases();
    bool isPurchasesBlocked() const { return _blockPurchases; }

    void restorePurchases() { _wrapper.restorePurchases(); }
    void createListOfProducts() { onProductLoaded.raise(); }
    void reloadProductList();  // the same, five seconds later

    platform::Event<const std::vector<StoreListing>&> onInited;
    platform::Event<> onProductLoaded;
    platform::Event<> onPurchaseFailed, onPurchaseCancelled;
    std::function<void(const PurchasedProductData&)> onProductPurchased;
    std::function<void(const StoreTransaction&, const VerificationData&)> onPurchaseVerification;

private:
    void takeNextPurchases();
    void handle(const StoreTransaction& transaction);
    void showDebugLabel();

    platform::Component& _host;
    CorraPurchasesWrapper _wrapper;
    std::deque<StoreTransaction> _pendingPurchases;  // oldest first
    std::optional<StoreTransaction> _inHand;
    platform::Handle<platform::Object> _debugLabel;
    bool _useVerification = false;
    bool _blockPurchases = false;
};

}  // namespace app
