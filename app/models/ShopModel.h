#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "app/models/Records.h"
#include "app/protocol/StaticData.h"

namespace app {

// The packs of coins. A pack has no store id and no price until the store has answered.
class ShopModel {
public:
    std::vector<ShopProduct> shopProducts;

    void applyShopItemsData(std::span<const protocol::ShopData> shopItems);
    static std::shared_ptr<Purchase> createPurchase(const protocol::ShopData& shopItem);
    void updateModelWithStoreData(int productId, std::string storePackageId, std::string formattedPrice, float price,
                                  std::string currencyCode);

    const ShopProduct* getItemByPackageId(std::string_view storePackageId) const;
    bool isShopProduct(std::string_view productId) const { return getItemByPackageId(productId) != nullptr; }
};

}  // namespace app
