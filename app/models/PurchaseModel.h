#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "app/models/ShopModel.h"
#include "app/protocol/ConstantsData.h"

namespace app {

// What is bought with coins, the store's products, and the purchase that the open popup is about.
// A look-up gives the first that fits, or nothing.
class PurchaseModel {
public:
    using Purchases = std::vector<std::shared_ptr<Purchase>>;

    PurchaseModel(const protocol::ConstantsData& constants, const ShopModel& shop)
        : _constants(constants), _shop(shop) {}

    bool storeDataLoaded = false;

    // A purchase with coins that gives way to another is remembered: the player goes to the shop, and comes back to it.
    const std::shared_ptr<Purchase>& currentPurchase() const { return _currentPurchase; }
    void setCurrentPurchase(std::shared_ptr<Purchase> purchase);
    const Purchases& previousInternalPurchases() const { return _previousInternalPurchases; }  // the last is on top
    std::shared_ptr<Purchase> popPreviousInternalPurchase();
    void removePreviousInternalPurchase(const std::shared_ptr<Purchase>& purchase);

    // With coins: the power-ups, then the lives and the moves.
    const Purchases& internalPurchasesList() const { return _internalPurchases; }
    void applyStaticInternalPurchases(std::span<const protocol::PowerUpData> powerUps);
    void addInternalPurchase(std::shared_ptr<Purchase> purchase) { _internalPurchases.push_back(std::move(purchase)); }
    void addInternalPuchase(std::string id, std::string tag, int amount, int cost, VirtualResourceType type);
    void resetInternalPurchase() { _internalPurchases.clear(); }
    std::shared_ptr<Purchase> getInternalPurchaseById(std::string_view id) const;
    std::shared_ptr<Purchase> getPurchaseByType(VirtualResourceType type) const;

    // In the store.
    const std::vector<StaticProduct>& staticProducts() const { return _staticProducts; }
    void applyStaticProducts(std::span<const protocol::ProductData> productItems);
    const StaticProduct* getProductItemById(int id) const;
    int getProductIdByStorePackageId(std::string_view storeId) const;  // 0 for an unknown one
    void addStoreProduct(int productId, std::string storeProductId, std::string currencyCode, float price,
                         std::string formattedPrice);
    const StoreProduct* getStoreProduct(std::string_view storeProductId) const;
    std::shared_ptr<Purchase> getProductPurchaseById(std::string_view id) const;  // a new one at every call
    std::shared_ptr<Purchase> getShopPurchaseById(std::string_view id) const;

    // A product, or else a pack of the shop, or else a purchase with coins.
    std::shared_ptr<Purchase> getPurchaseByID(std::string_view id) const;

private:
    const protocol::ConstantsData& _constants;
    const ShopModel& _shop;
    std::shared_ptr<Purchase> _currentPurchase;
    Purchases _previousInternalPurchases;
    Purchases _internalPurchases;
    std::vector<StaticProduct> _staticProducts;
    std::vector<StoreProduct> _storeProducts;
};

}  // namespace app
