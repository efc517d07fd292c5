#include "app/models/PurchaseModel.h"

#include <utility>

#include "app/models/DomainTypeConverter.h"
#include "app/models/Lookup.h"

namespace app {

namespace {

// The picture goes by the server's id itself, whichever power-up that stands for.
std::string tagOfPowerUp(int id) {
    constexpr const char* tags[] = {"purchase_powerup_remove_one", "purchase_powerup_remove_line",
                                    "purchase_powerup_swap_two", "purchase_powerup_remove_3area3x3",
                                    "purchase_powerup_shuffle"};
    return id >= 1 && id <= std::ssize(tags) ? tags[id - 1] : "";
}

}  // namespace

void PurchaseModel::setCurrentPurchase(std::shared_ptr<Purchase> purchase) {
    const bool givesWay = purchase && _currentPurchase && purchase != _currentPurchase;
    if (givesWay && _currentPurchase->targetType == PurchaseTargetType::Internal)
        _previousInternalPurchases.push_back(_currentPurchase);
    _currentPurchase = std::move(purchase);
}

std::shared_ptr<Purchase> PurchaseModel::popPreviousInternalPurchase() {
    if (_previousInternalPurchases.empty()) return nullptr;
    std::shared_ptr<Purchase> top = std::move(_previousInternalPurchases.back());
    _previousInternalPurchases.pop_back();
    return top;
}

void PurchaseModel::removePreviousInternalPurchase(const std::shared_ptr<Purchase>& purchase) {
    std::erase(_previousInternalPurchases, std::shared_ptr(purchase));  // a copy: it may be one of the list
}

void PurchaseModel::applyStaticInternalPurchases(std::span<const protocol::PowerUpData> powerUps) {
    resetInternalPurchase();
    for (const protocol::PowerUpData& data : powerUps)
        addInternalPuchase("purchase_powerup_" + std::to_string(data.id), tagOfPowerUp(data.id), data.reward_count,
                           data.condition_gold, DomainTypeConverter::getResourcePowerUpTypeById(_constants, data.id));
    addInternalPuchase("lifesRefillPurchase", "purchase_lives", 0, _constants.fullLifesRestoreCost,
                       VirtualResourceType::LifesRefill);
    addInternalPuchase("movesPurchase", "purchase_moves", _constants.movesRestoreCount, _constants.movesRestoreCost,
                       VirtualResourceType::Moves);
}

void PurchaseModel::addInternalPuchase(std::string id, std::string tag, int amount, int cost,
                                       VirtualResourceType type) {
    addInternalPurchase(std::make_shared<Purchase>(Purchase{
        .targetType = PurchaseTargetType::Internal,
        .product = {std::move(id), std::move(tag), {float(amount), type}, float(amount)},
        .price = {float(cost), VirtualResourceType::Coins},
    }));
}

std::shared_ptr<Purchase> PurchaseModel::getInternalPurchaseById(std::string_view id) const {
    auto idOf = [](const Purchase& purchase) -> std::string_view { return purchase.product.id; };
    return findShared(_internalPurchases, idOf, id);
}

std::shared_ptr<Purchase> PurchaseModel::getPurchaseByType(VirtualResourceType type) const {
    auto resourceOf = [](const Purchase& purchase) { return purchase.product.type(); };
    return findShared(_internalPurchases, resourceOf, type);
}

void PurchaseModel::applyStaticProducts(std::span<const protocol::ProductData> productItems) {
    _staticProducts.clear();
    for (const protocol::ProductData& item : productItems) _staticProducts.push_back({item.id, item.store_package_id});
}

const StaticProduct* PurchaseModel::getProductItemById(int id) const {
    return findBy(_staticProducts, &StaticProduct::id, id);
}

int PurchaseModel::getProductIdByStorePackageId(std::string_view storeId) const {
    const StaticProduct* product = findBy(_staticProducts, &StaticProduct::storePackageId, storeId);
    return product ? product->id : 0;
}

void PurchaseModel::addStoreProduct(int productId, std::string storeProductId, std::string currencyCode, float price,
                                    std::string formattedPrice) {
    _storeProducts.push_back(
        {productId, std::move(storeProductId), std::move(currencyCode), price, std::move(formattedPrice)});
}

const StoreProduct* PurchaseModel::getStoreProduct(std::string_view storeProductId) const {
    return findBy(_storeProducts, &StoreProduct::storeProductId, storeProductId);
}

std::shared_ptr<Purchase> PurchaseModel::getProductPurchaseById(std::string_view id) const {
    if (!findBy(_staticProducts, &StaticProduct::storePackageId, id)) return nullptr;
    return std::make_shared<Purchase>(Purchase{PurchaseTargetType::External, {.id = std::string(id)}});
}

std::shared_ptr<Purchase> PurchaseModel::getShopPurchaseById(std::string_view id) const {
    const ShopProduct* product = _shop.getItemByPackageId(id);
    return product ? product->purchase : nullptr;
}

std::shared_ptr<Purchase> PurchaseModel::getPurchaseByID(std::string_view id) const {
    if (auto product = getProductPurchaseById(id)) return product;
    if (auto pack = getShopPurchaseById(id)) return pack;
    return getInternalPurchaseById(id);
}

}  // namespace app
