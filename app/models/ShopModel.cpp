/*
 * Builds the coin packs from the server's data and later completes them with what the store says.
 * applyShopItemsData comes first, since updateModelWithStoreData fills in only packs that are
 * already listed. A pack can be found by its store id only after that second step. Applying new
 * data starts over: store ids and prices are gone until they are set again, and pointers from
 * getItemByPackageId no longer hold.
 */
#include "app/models/ShopModel.h"

#include <utility>

#include "app/models/Lookup.h"

namespace app {

void ShopModel::applyShopItemsData(std::span<const protocol::ShopData> shopItems) {
    shopProducts.clear();
    for (const protocol::ShopData& item : shopItems)
        shopProducts.push_back({createPurchase(item), item.product_id, item.created_at, item.updated_at});
}

std::shared_ptr<Purchase> ShopModel::createPurchase(const protocol::ShopData& shopItem) {
    // Added in 64 bits, so that two large amounts can't overflow before the conversion. Gold 1000
    // with a bonus of 250 gives a resource of 1250, a base of 1000 and an addition of 250.
    const float coins = float(std::int64_t(shopItem.gold) + shopItem.gold_bonus);
    return std::make_shared<Purchase>(Purchase{.targetType = PurchaseTargetType::External,
                                               .product = {.tag = shopItem.tag,
                                                           .resource = {coins, VirtualResourceType::Coins},
                                                           .baseAmount = float(shopItem.gold),
                                                           .additionalAmount = float(shopItem.gold_bonus),
                                                           .bonusPercent = float(shopItem.gold_bonus_percent)},
                                               .price = {.type = VirtualResourceType::Cash}});
}

void ShopModel::updateModelWithStoreData(int productId, std::string storePackageId, std::string formattedPrice,
                                         float price, std::string currencyCode) {
    const ShopProduct* product = findBy(shopProducts, &ShopProduct::productId, productId);
    if (!product) return;
    // The pack is const, but the purchase behind its pointer isn't. Whoever shares that purchase
    // sees the price too.
    Purchase& purchase = *product->purchase;
    purchase.product.id = std::move(storePackageId);
    purchase.price.formattedPrice = std::move(formattedPrice);
    purchase.price.price = price;
    purchase.price.code = std::move(currencyCode);
}

const ShopProduct* ShopModel::getItemByPackageId(std::string_view storePackageId) const {
    if (storePackageId.empty()) return nullptr;  // as the packs are that the store doesn't know
    // The return type is spelled out so that the search compares views; a deduced one would copy
    // each id.
    auto storeId = [](const ShopProduct& product) -> std::string_view { return product.purchase->product.id; };
    return findBy(shopProducts, storeId, storePackageId);
}

}  // namespace app
