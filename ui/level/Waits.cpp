#include "ui/level/Waits.h"

#include <optional>

#include "ui/base/MediatorBase.h"

namespace ui {

platform::Routine commandEnded(const UIContext& context, const CommandSender& send, CommandEnd* end) {
    const platform::Lifetime asker;
    std::optional<CommandEnd> ended;
    bool hasMetMaintenance = false;
    context.app.serverOnMaintenanceSignal.connect(asker, [&](bool isOn) { hasMetMaintenance |= isOn; });
    send(platform::tiedTo(asker, [&] { ended = CommandEnd::Completed; }),
         platform::tiedTo(asker, [&](app::AppErrorStatus) { ended = CommandEnd::Failed; }));
    co_await platform::until([&] { return ended || hasMetMaintenance; });
    if (!ended) co_await roomForPopup(context);  // it may have been another command's maintenance
    if (end) *end = ended.value_or(CommandEnd::Maintenance);
}

platform::Routine roomForPopup(const UIContext& context) {
    co_await platform::until([&] {
        return !context.app.uiManager.isBlocked() && !context.uiController.views.informationPopup->isVisible();
    });
}

}  // namespace ui
