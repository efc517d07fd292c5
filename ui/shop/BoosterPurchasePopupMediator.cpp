#include "ui/shop/BoosterPurchasePopupMediator.h"

#include <string_view>

namespace ui {

namespace {

using namespace app::AppTexts;

struct BoosterTexts {
    app::BoosterType type;
    std::string_view name, description;
};
constexpr BoosterTexts boosterTexts[] = {
    {app::BoosterType::Line, BuyBoosters_LineTitle, BuyBoosters_LineDesc},
    {app::BoosterType::Bomb, BuyBoosters_BombTitle, BuyBoosters_BombDesc},
    {app::BoosterType::Super, BuyBoosters_SuperTitle, BuyBoosters_SuperDesc},
};

BoosterTexts textsOf(app::BoosterType type) {
    for (const BoosterTexts& texts : boosterTexts)
        if (texts.type == type) return texts;
    return {};
}

}  // namespace

BoosterPurchasePopupMediator::BoosterPurchasePopupMediator(const UIContext& context, BoosterPurchasePopup& view)
    : SellerMediator(context, view, SellerKind::ForCoins) {
    onClick(view.purchaseButtonClicked, app::AppSounds::CommonClick, [this] { buy(); });
    closeOnClick(view.closeButtonClicked);
}

void BoosterPurchasePopupMediator::onShowing() {
    const app::BoosterType type = app.boosterModel.boosterToPurchase;
    const app::Booster* configuration = app.boosterModel.getBoosterConfigurationByType(type);
    const app::UserBooster* userBooster = app.boosterModel.getUserBoosterToPurchase();
    _booster = configuration ? *configuration : app::Booster{};
    _userBoosterId = configuration && userBooster ? std::optional(userBooster->id) : std::nullopt;

    view.setBoosterName(text(textsOf(type).name));
    view.setDescription(text(textsOf(type).description));
    view.setPrice(_booster.conditionGold);
    view.setBoosterAmount(_booster.rewardCount);
    view.setBoosterImage(app.spriteProvider.getBoosterResourceSprite(type));
    view.purchaseButton->isInteractable = _userBoosterId.has_value();
}

void BoosterPurchasePopupMediator::buy() {
    if (!_userBoosterId || !ensureConnected()) return;
    const auto onRequestFailed = [this](app::AppErrorStatus error) {
        endPurchase();
        onPurchaseFailed(app::purchaseFailureOf(error));
    };
    beginPurchase();
    commandInvoker.buyBoosterCommand(*_userBoosterId, tied(onRequestFailed));
}

void BoosterPurchasePopupMediator::onPurchased() {
    app.purchaseModel.setCurrentPurchase(app::BoosterModel::createPurchaseForBooster(
        app::SpriteProvider::getBoosterSpriteKey(_booster.type), _booster.rewardCount));
    closeWithSuccess();
}

}  // namespace ui
