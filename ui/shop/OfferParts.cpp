/*
 * Turns resources and remaining times into what the offer views show.
 */
#include "ui/shop/OfferParts.h"

#include "platform/scene/Fields.h"

namespace ui {

BOOST_DESCRIBE_STRUCT(OfferImage, (), (image, placeholder))
const platform::Type& typeOf(const OfferImage*) { return platform::record<OfferImage>("OfferImage"); }

BOOST_DESCRIBE_STRUCT(OfferCountdown, (), (timerText))
const platform::Type& typeOf(const OfferCountdown*) { return platform::record<OfferCountdown>("OfferCountdown"); }

ShownCount countOf(const app::VirtualResource& resource) {
    // An empty count becomes an empty text in countText, so a refill shows its picture without a
    // number.
    return resource.type == app::VirtualResourceType::LifesRefill ? std::nullopt : ShownCount(resource.count());
}

void OfferCountdown::setTime(const OfferTime& time) {
    // Zero is still written; it is the last text shown.
    if (time.left >= framework::TimeSpan::zero()) timerText->text = time.text;
}

}  // namespace ui
