#pragma once

#include "framework/view/UIPopupView.h"

namespace ui {

// Asks for a rating in the store: now, never, or by closing it later.
class RateUsPopup : public framework::UIPopupView {
public:
    platform::Event<> closeButtonClicked, faderButtonClicked, rateUsButtonClicked, neverButtonClicked;
};
const platform::Type& typeOf(const RateUsPopup*);

}  // namespace ui
