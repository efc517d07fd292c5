#include "ui/shell/SystemPopups.h"

#include "platform/scene/Fields.h"

namespace ui {

using framework::UIPopupView;
using platform::record;
using platform::Type;

BOOST_DESCRIBE_STRUCT(ForceToUpdatePopup, (UIPopupView), (updateButtonClicked))
const Type& typeOf(const ForceToUpdatePopup*) { return record<ForceToUpdatePopup>("ForceToUpdatePopup"); }

BOOST_DESCRIBE_STRUCT(LoadingPopup, (UIPopupView), (descriptionText))
const Type& typeOf(const LoadingPopup*) { return record<LoadingPopup>("LoadingPopup"); }

BOOST_DESCRIBE_STRUCT(NoInternetConnectionPopup, (UIPopupView),
                      (tryAgainButton, closeButtonClicked, faderButtonClicked, tryAgainButtonClicked))
const Type& typeOf(const NoInternetConnectionPopup*) {
    return record<NoInternetConnectionPopup>("NoInternetConnectionPopup");
}

BOOST_DESCRIBE_STRUCT(QuitGamePopup, (UIPopupView), (playOnButtonClicked, faderButtonClicked, quitGameButtonClicked))
const Type& typeOf(const QuitGamePopup*) { return record<QuitGamePopup>("QuitGamePopup"); }

}  // namespace ui
