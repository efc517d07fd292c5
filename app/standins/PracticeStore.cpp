/*
 * Plays a purchase from the question to the confirmed order. The answer on the sheet leads to
 * pay() or fail(); pay() writes the order into the ledger file before deliver() hands it to the
 * listener with a receipt. All news for the listener goes through tell(), so it comes in a later
 * frame and not inside the call that asked for it. An order stays in the ledger until it is
 * confirmed, and initialize() delivers again what is still open. That call must come first, since
 * it sets the listener.
 */
#include "app/standins/PracticeStore.h"

#include <algorithm>
#include <utility>

#include "app/services/Receipt.h"
#include "app/standins/Sheet.h"
#include "framework/text/DateTimeUtils.h"
#include "framework/text/Format.h"
#include "platform/scene/Scenes.h"

namespace app {

using Product = PracticeStore::Product;
using Catalogue = PracticeStore::Catalogue;
using Order = PracticeStore::Order;
using Ledger = PracticeStore::Ledger;

BOOST_DESCRIBE_STRUCT(Product, (), (id, name, price, amount))
BOOST_DESCRIBE_STRUCT(Catalogue, (), (packageName, products))
BOOST_DESCRIBE_STRUCT(Order, (), (orderId, productId, purchaseTime, purchaseToken))
BOOST_DESCRIBE_STRUCT(Ledger, (), (ordersMade, open))
const platform::Type& typeOf(const Product*) { return platform::record<Product>("Product"); }
const platform::Type& typeOf(const Catalogue*) { return platform::record<Catalogue>("Catalogue"); }
const platform::Type& typeOf(const Order*) {
    return platform::record<Order>("Order", {{"purchaseToken", platform::Secret}});
}
const platform::Type& typeOf(const Ledger*) { return platform::record<Ledger>("Ledger"); }

// Members are set up in the order of their declaration, so _file must stay ahead of _ledger, which
// is read from it. A missing or unreadable file gives an empty ledger.
PracticeStore::PracticeStore(platform::World& world, const Faults& faults)
    : _fault(faults.store),
      _catalogue(world.get<platform::Scenes>().read<Catalogue>("outside/store")),
      _file(outsideFile(world, "store.json")),
      _ledger(readState<Ledger>(_file)),
      _random(world.random.next()) {
    // What is taken out here is unknown to find() from then on: initialize() lists it without a
    // price, and a purchase of it fails as unavailable.
    std::erase_if(_catalogue.products,
                  [&](const Product& product) { return std::ranges::count(faults.unavailable, product.id) > 0; });
}

void PracticeStore::initialize(platform::Handle<StoreListener> listener, const std::vector<ProductDefinition>& products,
                               const std::string&) {
    // Set before the fault is looked at, because the news of a failed start needs the listener
    // too.
    _listener = std::move(listener);
    if (_fault == StoreFault::NoStart)
        return tell(
            [](StoreListener& to) { to.onInitializeFailed(InitializationFailureReason::PurchasingUnavailable); });

    std::vector<StoreListing> listings;
    for (const ProductDefinition& wanted : products) {
        const Product* product = find(wanted.id);
        // A product that the catalogue lacks still gets a listing, with its id alone, so the
        // answer has one entry for each product asked about, in the same order.
        listings.push_back(product ? StoreListing{wanted.id, true, product->price, product->amount}
                                   : StoreListing{wanted.id});
    }
    tell([listings](StoreListener& to) { to.onInitialized(listings); });
    // These were paid for in an earlier run or never confirmed. They go out as not asked for,
    // which also spares them the receipt faults in deliver().
    for (const Order& order : _ledger.open) deliver(order, false);
}

void PracticeStore::initiatePurchase(const std::string& productId) {
    const Product* product = find(productId);
    if (!product) return fail(productId, PurchaseFailureReason::ProductUnavailable);

    Sheet& sheet = Sheet::open(world(), "StoreSheet", [this, productId](bool pays) {
        pays ? pay(productId) : fail(productId, PurchaseFailureReason::UserCancelled);
    });
    // The name is a key that the label looks up, the price is shown as it stands.
    sheet.headline->key = product->name;
    sheet.detail->text = product->price;
}

void PracticeStore::confirmPendingPurchase(const std::string& transactionId) {
    // The order stays open in the ledger, so the next initialize() delivers it once more.
    if (_fault == StoreFault::ForgetsConfirmation) return;
    // The change is made on a copy, which store() puts in place only if the file takes it. An
    // unknown id removes nothing, and ordersMade stays, so numbers of confirmed orders aren't used
    // again.
    Ledger ledger = _ledger;
    std::erase_if(ledger.open, [&](const Order& order) { return order.orderId == transactionId; });
    store(ledger);  // where the disk refuses it comes again, and the server knows it then
}

const Product* PracticeStore::find(const std::string& productId) const {
    auto product = std::ranges::find(_catalogue.products, productId, &Product::id);
    // The pointer leads into _catalogue, whose products change only in the constructor, so it
    // stays valid as long as the store.
    return product == _catalogue.products.end() ? nullptr : &*product;
}

void PracticeStore::pay(const std::string& productId) {
    if (_fault == StoreFault::Declines) return fail(productId, PurchaseFailureReason::PaymentDeclined);
    // newOrder() counts from _ledger, not from this copy. With 4 orders made, the new one gets
    // number 5 and the copy's count rises to 5 as well. If the write fails, _ledger still says 4,
    // nothing is delivered, and the next try is number 5 again.
    Ledger ledger = _ledger;
    ledger.open.push_back(newOrder(productId));
    ++ledger.ordersMade;
    store(ledger) ? deliver(ledger.open.back(), true) : fail(productId, PurchaseFailureReason::Unknown);
}

// The count keeps orders apart where seed and date are the same, the time and the chance where the file was lost.
Order PracticeStore::newOrder(const std::string& productId) {
    // The braced lists below are evaluated from left to right, so the random numbers are drawn in
    // a fixed order: one for the id, then two for the token.
    std::int64_t time = framework::DateTimeUtils::getMilliseconds(world().now()), number = _ledger.ordersMade + 1;
    return {.orderId = framework::format("practice-{0}-{1}-{2}", {number, time, _random.next()}),
            .productId = productId,
            .purchaseTime = time,
            .purchaseToken = framework::format("token-{0}-{1}{2}", {number, _random.next(), _random.next()})};
}

bool PracticeStore::store(const Ledger& ledger) {
    if (!platform::writeFile(_file, platform::toJson(ledger))) return false;
    // Only after the write, so that memory and file still agree when the disk refuses.
    _ledger = ledger;
    return true;
}

void PracticeStore::deliver(const Order& order, bool isAskedFor) {
    StoreTransaction transaction{order.orderId, order.productId, receiptOf(order), isAskedFor};
    // The receipt faults touch only the first delivery. The order itself is whole in the ledger,
    // so if it is still open at the next initialize(), it comes with a good receipt.
    if (isAskedFor && _fault == StoreFault::NoReceipt) transaction.receipt.clear();
    // A receipt of 600 characters keeps its first 300, which is JSON that breaks off in the
    // middle.
    if (isAskedFor && _fault == StoreFault::BrokenReceipt) transaction.receipt.resize(transaction.receipt.size() / 2);
    tell([transaction](StoreListener& to) { to.processPurchase(transaction); });
}

// JSON inside JSON inside JSON: the purchase is a string in the payload, and the payload is a
// string in the response. Whoever reads it has to parse three times, and the order's id stands
// both outside and innermost.
std::string PracticeStore::receiptOf(const Order& order) const {
    PurchasePayloadJson purchase{.orderId = order.orderId,
                                 .packageName = _catalogue.packageName,
                                 .productId = order.productId,
                                 .purchaseTime = order.purchaseTime,
                                 .purchaseToken = order.purchaseToken};
    PurchasePayloadData payload{.json = platform::toJson(purchase), .signature = "practice"};
    return platform::toJson(PurchaseResponse{"Practice", order.orderId, platform::toJson(payload)});
}

void PracticeStore::fail(const std::string& productId, PurchaseFailureReason reason) {
    tell([productId, reason](StoreListener& to) { to.onPurchaseFailed(productId, reason); });
}

void PracticeStore::tell(std::function<void(StoreListener&)> news) {
    // The listener is captured as it is now, so a later initialize() doesn't redirect news that is
    // under way. It is tested when the news is due, and if it is empty then, the news is dropped.
    later([listener = _listener, news = std::move(news)] {
        if (listener) news(*listener);
    });
}

}  // namespace app
