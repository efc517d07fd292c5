#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>

#include "ui/base/MediatorBase.h"
#include "ui/parts/CheckTimer.h"
#include "ui/shop/OfferParts.h"

namespace ui {

// What the mediators that show offers have in common. While one of them is shown the offers count down, and run out.
template <class Base>
class OfferMediator : public Base {
public:
    // The name is for the log; the rest goes to the base.
    template <class... Args>
    explicit OfferMediator(std::string_view name, Args&&... args) : Base(std::forward<Args>(args)...), _name(name) {}

protected:
    using OfferPtr = std::shared_ptr<app::Offer>;

    void onShowed() override {
        logStep("StartCheckOffersTimer");
        _checkTimer.start(*this, [this] { this->app.offerModel.updateTimer(); });
    }
    void onHiding() override {
        logStep("StopCheckOffersTimer");
        _checkTimer.stop();
    }

    app::Offers lobbyOffers() const { return this->app.offerModel.getActiveOffers(app::OfferDisplayType::Lobby); }
    OfferTime timeOf(app::TimeSpan left) const {
        return {left, this->app.localizationService.getFormattedOfferTime(left)};
    }
    OfferTime timeOf(const app::Offer& offer) const { return timeOf(this->app.offerModel.getOfferLeftTime(offer)); }

    void logStep(const std::string& step) const { this->log(std::string(_name) + ", " + step); }
    void logStatusChange(const app::Offer& offer) const {
        logStep("App_OfferStatusChanged " + std::to_string(offer.id));
    }

private:
    std::string_view _name;
    CheckTimer _checkTimer;
};

}  // namespace ui
