#include "app/commands/CommandRunner.h"
#include "app/commands/Replies.h"
#include "app/models/DomainTypeConverter.h"
#include "platform/data/Rng.h"

namespace app {

using namespace protocol;

namespace {

// What is sold: its request, what the reply brings, and what only the game can hand over. `owned` is how many the
// player sees that he has; nobody keeps moves.
struct PowerUpPack {
    using Reply = PowerUpDataResponse;
    PowerUpType type;

    std::string name() const { return "power-up " + std::to_string(int(type)); }
    std::optional<int> owned(const AppContextInject& app) const { return app.powerUpModel.getPowerUpAmount(type); }
    void send(Command& command, const std::string& number, const ReplyHandler<Reply>& handler) const {
        const int id = DomainTypeConverter::getPowerUpIdByType(command.app.constantsData, type);
        command.network.purchasePowerUp(command.userId(), id, number, handler);
    }
    void apply(AppContextInject& app, const Reply& reply) const {
        applyProfile(app, reply);
        app.powerUpModel.setPowerUpsLiteWithSignal(reply.user_powerups);
        if (reply.vads_power_up_data) signalPowerUpVideo(app, *reply.vads_power_up_data);
    }
    void handOver(AppContextInject&) const {}
};

struct BoosterPack {
    using Reply = BuyBoosterResponse;
    int userBoosterId;

    std::string name() const { return "booster " + std::to_string(userBoosterId); }
    std::optional<int> owned(const AppContextInject& app) const {
        for (const auto& [type, booster] : app.boosterModel.getUserBoosters())
            if (booster.id == userBoosterId) return booster.count;
        return 0;
    }
    void send(Command& command, const std::string& number, const ReplyHandler<Reply>& handler) const {
        command.network.buyBooster(command.userId(), userBoosterId, number, handler);
    }
    void apply(AppContextInject& app, const Reply& reply) const {
        app.boosterModel.setUserBoosters(reply.user_booster);
        applyProfile(app, reply);
    }
    void handOver(AppContextInject& app) const { app.purchaseSuccessSignal.dispatch(nullptr); }
};

struct MovesOrRefill {
    using Reply = InternalPurchaseResponse;
    VirtualResource resource;

    std::string name() const { return std::string(platform::nameOf(resource.type)); }
    std::optional<int> owned(const AppContextInject& app) const {
        return resource.type == VirtualResourceType::LifesRefill ? std::optional(app.player().lifes) : std::nullopt;
    }
    void send(Command& command, const std::string& number, const ReplyHandler<Reply>& handler) const {
        command.network.internalPurchase(command.userId(), resource.type, number, handler);
    }
    void apply(AppContextInject& app, const Reply& reply) const { applyProfile(app, reply); }
    void handOver(AppContextInject& app) const { app.playerController.addVirtualResource(resource); }
};

// The server charges a number once. The goods keep theirs until the purchase is answered, also over a restart: who
// presses again after a lost answer gets what he has paid for. Nothing is sent again without a press: a server that
// doesn't know the numbers would charge for it.
struct CoinOrder {
    std::string goods;  // and whose
    std::string number;
    bool isFromBefore = false;  // from an earlier press
    std::optional<int> owned;   // at the press
};

// From the system's entropy: a game that is played again with its seed must not seem to repeat itself.
std::string newNumber() {
    platform::Rng chance = platform::Rng::unseeded();
    return std::to_string(chance.next()) + "-" + std::to_string(chance.next());
}

template <class Goods>
void buy(Command& command, const Goods& goods, const std::shared_ptr<CoinOrder>& order) {
    const auto onAnswer = [&command, goods, order](const auto& reply) {
        AppContextInject& app = command.app;
        if (reply.status == PurchaseStatus::Fail) {
            // Too few coins are told by the signal alone: the caller would tell it again.
            logCommand(std::string(command.name()) + ".ProcessFailPurchase - Fail");
            if constexpr (requires { reply.offers; }) takeOffer(command, reply.offers);
            return app.purchaseFailedSignal.dispatch(nullptr, PurchaseFailTypes::NotEnoughCoins);
        }
        if (reply.status != PurchaseStatus::Success) return command.fail(AppErrorStatus::UnknownServerError);

        goods.apply(app, reply);
        // The earlier purchase was carried out, and the player has seen it since. So he wants more.
        const bool isNothingNew = order->isFromBefore && order->owned && goods.owned(app) <= order->owned;
        if (isNothingNew) *order = {order->goods, newNumber()};
        app.sqlGameService.setOpenPurchase(order->goods, isNothingNew ? order->number : "");
        if (isNothingNew) return buy(command, goods, order);
        goods.handOver(app);
        command.complete();
    };
    goods.send(command, order->number, command.onReply(onAnswer));
}

template <class Goods>
Command::Definition purchaseOf(std::string_view name, AppContextInject& app, const Goods& goods) {
    const std::string whose = goods.name() + " for " + std::to_string(app.player().userId);
    const std::string open = app.sqlGameService.getOpenPurchase(whose);
    const auto order =
        std::make_shared<CoinOrder>(whose, open.empty() ? newNumber() : open, !open.empty(), goods.owned(app));
    if (open.empty()) app.sqlGameService.setOpenPurchase(whose, order->number);
    return {.name = name, .online = [=](Command& command) { buy(command, goods, order); }};
}

}  // namespace

// Never offline: nobody could know whether the server has charged.
void CommandInvoker::internalPurchaseCommon(const Purchase& purchase, Action onComplete, OnFail onFail) {
    constexpr std::string_view name = "InternalPurchaseCommonCommand";
    AppContextInject& app = _runner->context().app;
    const VirtualResource& resource = purchase.product.resource;
    const PowerUpType powerUp = DomainTypeConverter::getPowerUpType(resource.type);
    _runner->execute(powerUp != PowerUpType::None ? purchaseOf(name, app, PowerUpPack{powerUp})
                                                  : purchaseOf(name, app, MovesOrRefill{resource}),
                     onComplete, onFail);
}

void CommandInvoker::buyBoosterCommand(int userBoosterId, OnFail onPurchaseFailed) {
    logCommand("BuyBoosterCommand");
    _runner->execute(purchaseOf("BuyBoosterCommand", _runner->context().app, BoosterPack{userBoosterId}), {},
                     onPurchaseFailed);
}

}  // namespace app
