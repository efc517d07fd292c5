#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "app/services/StoreSdk.h"
#include "app/standins/Faults.h"
#include "app/standins/StandIn.h"
#include "platform/data/Rng.h"

namespace app {

// A store that charges nothing. It sells what "outside/store" of the assets lists, asks on a sheet, and keeps the open
// transactions in "store.json": one is written there before it is announced, and leaves when it is confirmed.
class PracticeStore final : public StandIn, public StoreSdk {
public:
    struct Product {
        std::string id;
        std::string name;  // a text's key
        std::string price;
        platform::Decimal amount;
    };
    struct Catalogue {
        std::string packageName;
        std::vector<Product> products;
    };
    struct Order {
        std::string orderId;
        std::string productId;
        std::int64_t purchaseTime = 0;
        std::string purchaseToken;
    };
    struct Ledger {
        std::int64_t ordersMade = 0;
        std::vector<Order> open;  // oldest first
    };

    PracticeStore(platform::World& world, const Faults& faults);

    void initialize(platform::Handle<StoreListener> listener, const std::vector<ProductDefinition>& products,
                    const std::string& publicKey) override;
    void initiatePurchase(const std::string& productId) override;
    void confirmPendingPurchase(const std::string& transactionId) override;

private:
    const Product* find(const std::string& productId) const;
    void pay(const std::string& productId);
    Order newOrder(const std::string& productId);
    bool store(const Ledger& ledger);
    void deliver(const Order& order, bool isAskedFor);
    std::string receiptOf(const Order& order) const;
    void fail(const std::string& productId, PurchaseFailureReason reason);
    void tell(std::function<void(StoreListener&)> news);

    StoreFault _fault;
    Catalogue _catalogue;
    std::filesystem::path _file;
    Ledger _ledger;  // as the file has it
    platform::Rng _random;
    platform::Handle<StoreListener> _listener;
};

}  // namespace app
