#include <gtest/gtest.h>

#include "app/services/Receipt.h"

namespace {

TEST(Receipt, BecomesTheTwoTextsThatTheServerVerifies) {
    auto data = app::readReceipt(
        R"({"Store":"S","TransactionID":"1","Payload":"{\"json\":\"{\\\"purchaseToken\\\":\\\"t\\\",\\\"orderId\\\":\\\"o\\\",)"
        R"(\\\"productId\\\":\\\"p\\\",\\\"purchaseTime\\\":1777624200000,\\\"extra\\\":1}\",\"signature\":\"s\"}"})");
    ASSERT_TRUE(data);
    EXPECT_EQ((*data)[0], R"({"orderId":"o","packageName":null,"productId":"p","purchaseTime":1777624200000,)"
                          R"("purchaseState":0,"developerPayload":null,"purchaseToken":"t"})");
    EXPECT_EQ((*data)[1],
              R"({"packageName":null,"itemType":null,"purchaseToken":"t","orderId":"o","purchaseState":"0",)"
              R"("signature":"s","productId":"p","purchaseTime":"1777624200000"})");
}

TEST(Receipt, OneThatIsBrokenAtAnyLevelIsNone) {
    for (const char* receipt : {"", "null", "paid", "{}", R"({"Payload":null})", R"({"Payload":7})",
                                R"({"Payload":"paid"})", R"({"Payload":"{}"})", R"({"Payload":"{\"json\":\"\"}"})",
                                R"({"Payload":"{\"json\":\"null\"}"})", R"({"Payload":"{\"json\":\"{\\\"orderId\"}"})"})
        EXPECT_FALSE(app::readReceipt(receipt)) << receipt;
}

}  // namespace
