#pragma once

#include "server/rules/Request.h"

// What is bought for coins, and what is bought in the store.
namespace server {

PowerUpDataResponse buyPowerUp(const Visit& visit);
BuyBoosterResponse buyBooster(const Visit& visit);
InternalPurchaseResponse buyLives(const Visit& visit);
InternalPurchaseResponse buyMoves(const Visit& visit);

// Each credits an order once, whichever of them brings it.
BuyShopItemAndroidResponse creditPack(const Visit& visit);
StorePurchaseResponse creditOrder(const Visit& visit);

}  // namespace server
