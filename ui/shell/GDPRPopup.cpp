#include "ui/shell/GDPRPopup.h"

#include <string>
#include <utility>

#include "platform/scene/Fields.h"
#include "platform/ui/Label.h"

namespace ui {

using platform::record;
using platform::Type;

BOOST_DESCRIBE_STRUCT(GdprAgeSpinner, (), (scroller, ageNumberPrefab))
const Type& typeOf(const GdprAgeSpinner*) { return record<GdprAgeSpinner>("GdprAgeSpinner"); }

BOOST_DESCRIBE_STRUCT(GDPRPopup, (framework::UIPopupView),
                      (firstDigitSpinner, secondDigitSpinner, privacyPolicyButtonClicked, okButtonClicked))
const Type& typeOf(const GDPRPopup*) { return record<GDPRPopup>("GDPRPopup"); }

BOOST_DESCRIBE_STRUCT(WithdrawGdprConfirmPopup, (framework::UIPopupView), (okButtonClicked, cancelButtonClicked))
const Type& typeOf(const WithdrawGdprConfirmPopup*) {
    return record<WithdrawGdprConfirmPopup>("WithdrawGdprConfirmPopup");
}

void GdprAgeSpinner::initialize(std::vector<int> data, int cellSize) {
    _data = std::move(data);
    if (scroller->hasRows()) return;
    scroller->setRows({.count = [this] { return int(_data.size()); },
                       .height = [cellSize](int) { return float(cellSize); },
                       .cell = [this](int row) -> platform::Object& {
                           platform::Object& cell = scroller->cellFor(ageNumberPrefab);
                           cell.get<platform::Label>()->text = std::to_string(_data[std::size_t(row)]);
                           return cell;
                       }});
}

void GDPRPopup::initSpinners(const std::vector<int>& data, int cellSize) {
    firstDigitSpinner->initialize(data, cellSize);
    secondDigitSpinner->initialize(data, cellSize);
}

void GDPRPopup::jumpToNumbers(int firstDigit, int secondDigit) {
    firstDigitSpinner->jumpToNumber(firstDigit);
    secondDigitSpinner->jumpToNumber(secondDigit);
}

}  // namespace ui
