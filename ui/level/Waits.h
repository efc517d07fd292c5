#pragma once

#include <functional>

#include "app/commands/CommandInvoker.h"
#include "platform/scene/Routine.h"
#include "ui/base/UIContext.h"

// What the routines of a level's mediators wait for, so that nobody is left on a dead board.
namespace ui {

enum class CommandEnd { Completed, Failed, Maintenance };
using CommandSender = std::function<void(app::CommandInvoker::Action, app::CommandInvoker::OnFail)>;

// Sends a command and goes on when it has ended. One that meets maintenance never answers: that wait ends when the
// notice is closed. Name the sender in the line before the co_await.
platform::Routine commandEnded(const UIContext& context, const CommandSender& send, CommandEnd* end = nullptr);

// Goes on as soon as a popup would not be refused by a blocker, nor cover a notice.
platform::Routine roomForPopup(const UIContext& context);

}  // namespace ui
