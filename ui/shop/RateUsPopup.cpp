#include "ui/shop/RateUsPopup.h"

#include "platform/scene/Fields.h"

namespace ui {

BOOST_DESCRIBE_STRUCT(RateUsPopup, (framework::UIPopupView),
                      (closeButtonClicked, faderButtonClicked, rateUsButtonClicked, neverButtonClicked))
const platform::Type& typeOf(const RateUsPopup*) { return platform::record<RateUsPopup>("RateUsPopup"); }

}  // namespace ui
