#include "server/rules/Purchases.h"

#include <algorithm>

#include "app/protocol/Describe.h"
#include "platform/data/Json.h"
#include "server/rules/Belongings.h"
#include "server/rules/Offers.h"
#include "server/rules/Videos.h"

namespace server {

// What is read of the two texts that the store gives a purchase. There is no real store, and so no signature to check.
struct PurchaseData {
    std::string orderId;
    std::string productId;
    std::optional<std::int32_t> purchaseState;
};
struct Receipt {
    std::string orderId;
    std::string productId;
    std::string purchaseState;
};
DESCRIBE_RECORD(PurchaseData, (orderId, productId, purchaseState))
DESCRIBE_RECORD(Receipt, (orderId, productId, purchaseState))

namespace {

constexpr std::size_t mostKnownPurchases = 50;

// Charges and delivers, or says in the reply that coins are short. A number that is known has been charged: its reply
// was lost. A game that sends none is charged each time.
template <class Reply, class Deliver>
Reply sell(const Visit& visit, std::int32_t coins, Deliver deliver) {
    std::vector<std::string>& known = visit.account.purchases;
    const std::string number = visit.form.has("purchase_number") ? visit.form.nonEmpty("purchase_number") : "";
    if (std::ranges::count(known, number) > 0) return {.status = PurchaseStatus::Success};
    if (pay(visit, coins)) {
        if (!number.empty()) known.push_back(number);
        if (known.size() > mostKnownPurchases) known.erase(known.begin());
        deliver();
        return {.status = PurchaseStatus::Success};
    }
    Reply reply{.status = PurchaseStatus::Fail};
    if constexpr (requires { reply.offers; }) {
        reply.description = "coins are short";
        reply.offers = triggerOffer(visit, OfferTrigger::OutOfCoins);
    }
    return reply;
}

template <class Reply, class Stock, class Goods>
Reply buyUnits(const Visit& visit, Stock& stock, const std::vector<Goods>& catalogue) {
    require(isAvailable(stock), ResponseStatus::LevelContentLocked, "it is locked");
    const Goods& goods = *findById(catalogue, visit.pathId);
    return sell<Reply>(visit, goods.condition_gold, [&] { add(stock.count, goods.reward_count); });
}

template <class Text>
Text storeText(const Form& form, std::string_view field) {
    try {
        return platform::fromJson<Text>(form.base64(field));
    } catch (const platform::DataError&) {  // its message may quote the receipt
        throw Refusal{ResponseStatus::BadRequest, std::string(field) + " can't be read"};
    }
}

Receipt paidOrder(const Form& form) {
    const auto receipt = storeText<Receipt>(form, "receipt");
    requireSense(!receipt.orderId.empty() && receipt.orderId.size() <= Form::shortText, "the order has no id");
    requireSense(receipt.purchaseState == "0", "the order is not paid");
    if (form.has("signed_data")) {
        const auto data = storeText<PurchaseData>(form, "signed_data");
        requireSense(data.orderId == receipt.orderId && data.productId == receipt.productId && data.purchaseState == 0,
                     "purchase data and receipt differ");
    }
    return receipt;
}

void deliver(const Visit& visit, const ProductData& product) {
    UserProfileData& profile = visit.profile();
    const std::int32_t before = profile.gold;
    if (const ShopData* pack = findBy(visit.content.staticData.shop, &ShopData::product_id, product.id))
        giveCoins(visit, pack->gold + pack->gold_bonus);
    else
        deliverOffer(visit, *findBy(visit.content.offers, &Offer::product, product.store_package_id));
    add(profile.inapp_gold, profile.gold - before);
    add(profile.inapps_count, 1);
}

}  // namespace

PowerUpDataResponse buyPowerUp(const Visit& visit) {
    auto reply =
        buyUnits<PowerUpDataResponse>(visit, powerUpOf(visit, visit.pathId), visit.content.staticData.powerups);
    reply.vads_power_up_data = powerUpVideo(visit);
    return reply;
}

BuyBoosterResponse buyBooster(const Visit& visit) {
    return buyUnits<BuyBoosterResponse>(visit, boosterOf(visit, visit.pathId), visit.content.staticData.boosters);
}

InternalPurchaseResponse buyLives(const Visit& visit) {
    const ConstantsData& constants = visit.constants();
    if (visit.profile().lives == constants.maxLivesCount) return {.status = PurchaseStatus::Success};
    return sell<InternalPurchaseResponse>(visit, constants.fullLifesRestoreCost,
                                          [&] { setLives(visit, constants.maxLivesCount); });
}

InternalPurchaseResponse buyMoves(const Visit& visit) {
    return sell<InternalPurchaseResponse>(visit, visit.constants().movesRestoreCost, [] {});
}

BuyShopItemAndroidResponse creditPack(const Visit& visit) { return {.products = creditOrder(visit).products}; }

StorePurchaseResponse creditOrder(const Visit& visit) {
    const Receipt order = paidOrder(visit.form);
    const ProductData* product = visit.content.product(order.productId);
    requireSense(product, "there is no such product");
    if (const auto buyer = visit.ledger.buyerOf(order.orderId)) {
        requireSense(buyer == visit.profile().id, "the order is somebody else's");
    } else {
        visit.ledger.addOrder(order.orderId, order.productId, visit.profile().id);
        deliver(visit, *product);
    }
    // Named each time, or the store never closes the purchase.
    const UserInAppData bought{.product_id = order.productId, .is_test = visit.form.number("is_test_inapp", 0, 1)};
    return {.products = std::vector{bought}, .offers = activeOffers(visit)};
}

}  // namespace server
