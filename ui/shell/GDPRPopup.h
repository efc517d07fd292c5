#pragma once

#include <vector>

#include "framework/view/UIPopupView.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/ScrollList.h"

namespace ui {

// A wheel of numbers that always comes to rest on one of them.
class GdprAgeSpinner : public platform::Component {
public:
    platform::Handle<platform::ScrollList> scroller;
    platform::Template ageNumberPrefab;  // a label

    void initialize(std::vector<int> data, int cellSize);
    void jumpToNumber(int jumpToIndex) { scroller->jumpTo(jumpToIndex); }
    int number() const { return _data[std::size_t(scroller->nearestRow())]; }  // in the middle, also while it turns

private:
    std::vector<int> _data;
};

// Asks for the player's age, and for his consent to what the game stores.
class GDPRPopup : public framework::UIPopupView {
public:
    platform::Handle<GdprAgeSpinner> firstDigitSpinner, secondDigitSpinner;
    platform::Event<> privacyPolicyButtonClicked, okButtonClicked;

    void initSpinners(const std::vector<int>& data, int cellSize);
    void jumpToNumbers(int firstDigit, int secondDigit);
    int age() const { return 10 * firstDigitSpinner->number() + secondDigitSpinner->number(); }
};

class WithdrawGdprConfirmPopup : public framework::UIPopupView {
public:
    platform::Event<> okButtonClicked, cancelButtonClicked;
};

const platform::Type& typeOf(const GdprAgeSpinner*);
const platform::Type& typeOf(const GDPRPopup*);
const platform::Type& typeOf(const WithdrawGdprConfirmPopup*);

}  // namespace ui
