/*
 * Registers the strips and the cheer popup with the scene's type records, so that they can be
 * found by name.
 */
#include "ui/level/Strips.h"

#include "platform/scene/Fields.h"

namespace ui {

using platform::record;
using platform::Type;

// Strip has no typeOf() here; its three fields are listed once and serve both strips as their
// base.
BOOST_DESCRIBE_STRUCT(Strip, (framework::UIPopupView), (titleText, messageText, faderButtonClicked))
BOOST_DESCRIBE_STRUCT(GoalReinforcementStrip, (Strip), (goalPanel))
BOOST_DESCRIBE_STRUCT(InGameMessageStrip, (Strip), ())
BOOST_DESCRIBE_STRUCT(PreVictoryPopup, (framework::UIPopupView), ())
const Type& typeOf(const GoalReinforcementStrip*) { return record<GoalReinforcementStrip>("GoalReinforcementStrip"); }
const Type& typeOf(const InGameMessageStrip*) { return record<InGameMessageStrip>("InGameMessageStrip"); }
const Type& typeOf(const PreVictoryPopup*) { return record<PreVictoryPopup>("PreVictoryPopup"); }

}  // namespace ui
