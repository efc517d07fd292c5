/*
 * Unpacks a store receipt from the outside in and builds from it the two JSON texts for the game
 * server. Each level is parsed into a record whose text field holds the next level, and a failure
 * at one of them makes the whole result absent. The descriptions at the top tell the JSON code
 * which fields the records have and which are secret.
 */
#include "app/services/Receipt.h"

#include "platform/data/Json.h"

namespace app {

// Boost.Describe knows just the members listed here, so a field added to a struct has to be added
// to its list too.
BOOST_DESCRIBE_STRUCT(PurchaseResponse, (), (Store, TransactionID, Payload))
BOOST_DESCRIBE_STRUCT(PurchasePayloadData, (), (json, signature))
BOOST_DESCRIBE_STRUCT(PurchasePayloadJson, (),
                      (orderId, packageName, productId, purchaseTime, purchaseState, developerPayload, purchaseToken))
BOOST_DESCRIBE_STRUCT(ReceiptData, (),
                      (packageName, itemType, purchaseToken, orderId, purchaseState, signature, productId,
                       purchaseTime))

const platform::Type& typeOf(const PurchaseResponse*) {
    // The payload encloses the text that holds the purchase token, so it is marked secret like the
    // token itself; the same goes for `json` one level down.
    return platform::record<PurchaseResponse>("PurchaseResponse", {{"Payload", platform::Secret}});
}
const platform::Type& typeOf(const PurchasePayloadData*) {
    return platform::record<PurchasePayloadData>("PurchasePayloadData", {{"json", platform::Secret}});
}
const platform::Type& typeOf(const PurchasePayloadJson*) {
    return platform::record<PurchasePayloadJson>("PurchasePayloadJson", {{"purchaseToken", platform::Secret}});
}
const platform::Type& typeOf(const ReceiptData*) {
    return platform::record<ReceiptData>("ReceiptData", {{"purchaseToken", platform::Secret}});
}

namespace {

// The reader's error is dropped on purpose: it may quote the text.
template <class Record>
std::optional<Record> read(std::string_view json) {
    try {
        // An absent record and a DataError look the same to the caller.
        return platform::fromJson<std::optional<Record>>(json);
    } catch (const platform::DataError&) {
        return std::nullopt;
    }
}

}  // namespace

std::optional<VerificationData> readReceipt(std::string_view receipt) {
    auto response = read<PurchaseResponse>(receipt);
    // A level is read only if the one around it was, so the single test of `purchase` below covers
    // all three.
    auto payload = response ? read<PurchasePayloadData>(response->Payload.value_or("")) : std::nullopt;
    auto purchase = payload ? read<PurchasePayloadJson>(payload->json.value_or("")) : std::nullopt;
    if (!purchase) return std::nullopt;

    // `itemType` is not set and stays absent. The numbers become decimal text, so a state of 0 is
    // sent as "0".
    ReceiptData data{.packageName = purchase->packageName,
                     .purchaseToken = purchase->purchaseToken,
                     .orderId = purchase->orderId,
                     .purchaseState = std::to_string(purchase->purchaseState),
                     .signature = payload->signature,
                     .productId = purchase->productId,
                     .purchaseTime = std::to_string(purchase->purchaseTime)};
    return VerificationData{platform::toJson(*purchase), platform::toJson(data)};
}

}  // namespace app
