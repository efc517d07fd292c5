#include "app/commands/CommandRunner.h"
#include "app/commands/Replies.h"
#include "app/models/DomainTypeConverter.h"

namespace app {

using namespace protocol;

namespace {

// Ends a purchase as its status says. Too few coins are told by the signal alone: the caller would tell it again.
void settle(Command& command, PurchaseStatus status, const std::optional<UserOfferData>& offer,
            const Command::Action& deliver) {
    if (status == PurchaseStatus::Success) {
        deliver();
        command.complete();
    } else if (status == PurchaseStatus::Fail) {
        logCommand(std::string(command.name()) + ".ProcessFailPurchase - Fail | " + (offer ? "an offer" : "no offer"));
        takeOffer(command, offer);
        command.app.purchaseFailedSignal.dispatch(nullptr, PurchaseFailTypes::NotEnoughCoins);
    } else {
        command.fail(AppErrorStatus::UnknownServerError);
    }
}

// Power-ups come with the reply.
void purchasePowerUp(Command& command, PowerUpType type) {
    const auto onAnswer = [&command](const PowerUpDataResponse& reply) {
        settle(command, reply.status, reply.offers, [&] {
            applyProfile(command.app, reply);
            command.app.powerUpModel.setPowerUpsLiteWithSignal(reply.user_powerups);
            if (reply.vads_power_up_data) signalPowerUpVideo(command.app, *reply.vads_power_up_data);
        });
    };
    const int powerUpId = DomainTypeConverter::getPowerUpIdByType(command.app.constantsData, type);
    command.network.purchasePowerUp(command.userId(), powerUpId, command.onReply(onAnswer));
}

// Moves and the refill are granted here.
void internalPurchase(Command& command, VirtualResource resource) {
    const auto onAnswer = [&command, resource](const InternalPurchaseResponse& reply) {
        settle(command, reply.status, reply.offers, [&] {
            applyProfile(command.app, reply);
            command.app.playerController.addVirtualResource(resource);
        });
    };
    command.network.internalPurchase(command.userId(), resource.type, command.onReply(onAnswer));
}

}  // namespace

// Never offline: nobody could know whether the server has charged.
void CommandInvoker::internalPurchaseCommon(const Purchase& purchase, Action onComplete, OnFail onFail) {
    const auto online = [resource = purchase.product.resource](Command& command) {
        const PowerUpType powerUp = DomainTypeConverter::getPowerUpType(resource.type);
        powerUp != PowerUpType::None ? purchasePowerUp(command, powerUp) : internalPurchase(command, resource);
    };
    _runner->execute({"InternalPurchaseCommonCommand", online}, onComplete, onFail);
}

void CommandInvoker::buyBoosterCommand(int userBoosterId, OnFail onPurchaseFailed) {
    const auto online = [userBoosterId](Command& command) {
        logCommand("BuyBoosterCommand");
        const auto onAnswer = [&](const BuyBoosterResponse& reply) {
            settle(command, reply.status, std::nullopt, [&] {
                command.app.boosterModel.setUserBoosters(reply.user_booster);
                applyProfile(command.app, reply);
                command.app.purchaseSuccessSignal.dispatch(nullptr);
            });
        };
        command.network.buyBooster(command.userId(), userBoosterId, command.onReply(onAnswer));
    };
    _runner->execute({"BuyBoosterCommand", online}, {}, onPurchaseFailed);
}

}  // namespace app
