#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "platform/data/Record.h"

// A store's receipt is three JSON texts, one within the other. None of them belongs in a log.
namespace app {

struct PurchaseResponse {
    std::optional<std::string> Store;
    std::optional<std::string> TransactionID;
    std::optional<std::string> Payload;  // a PurchasePayloadData
};

struct PurchasePayloadData {
    std::optional<std::string> json;  // a PurchasePayloadJson
    std::optional<std::string> signature;
};

struct PurchasePayloadJson {
    std::optional<std::string> orderId;
    std::optional<std::string> packageName;
    std::optional<std::string> productId;
    std::int64_t purchaseTime = 0;  // Unix milliseconds
    std::int32_t purchaseState = 0;
    std::optional<std::string> developerPayload;
    std::optional<std::string> purchaseToken;
};

// The same once more, in the form that the game server verifies.
struct ReceiptData {
    std::optional<std::string> packageName, itemType, purchaseToken, orderId, purchaseState, signature, productId,
        purchaseTime;
};

const platform::Type& typeOf(const PurchaseResponse*);
const platform::Type& typeOf(const PurchasePayloadData*);
const platform::Type& typeOf(const PurchasePayloadJson*);
const platform::Type& typeOf(const ReceiptData*);

// What the game server gets: the JSON of the PurchasePayloadJson, and that of the ReceiptData.
using VerificationData = std::array<std::string, 2>;

// Absent where the receipt is no JSON or lacks its inner text, at any of the three levels.
std::optional<VerificationData> readReceipt(std::string_view receipt);

}  // namespace app
