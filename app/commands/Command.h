#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string_view>
#include <type_traits>
#include <utility>

#include "app/commands/CommandContext.h"
#include "app/commands/CommandInvoker.h"
#include "app/commands/OfflineCode.h"
#include "app/core/AppContextInject.h"
#include "app/network/NetworkService.h"

namespace app {

// One run of one command: it starts, works online or offline, and reports once. An online run that loses the connection
// switches the game to offline, and then fails, or runs again offline if the command has a code for the buffer.
//
// Whatever it waits for keeps it alive, and with it all that its steps have captured: a continuation may refer to
// both. Once the invoker is released no continuation runs. Main thread only.
class Command : public CommandContext, public std::enable_shared_from_this<Command> {
public:
    using Action = CommandInvoker::Action;
    using OnFail = CommandInvoker::OnFail;
    using Step = std::function<void(Command&)>;

    struct Definition {
        std::string_view name;  // for the log
        Step online;
        Step offline = {};                     // absent: it fails
        std::optional<OfflineCode> code = {};  // what an offline run leaves in the buffer
    };
    struct Actions {
        Action onStart;
        Action onComplete;
        OnFail onFail;
    };

    Command(CommandRunner& runner, Definition definition, Actions actions);

    std::string_view name() const { return _definition.name; }
    CommandRunner& runner() const { return *_runner; }
    int userId() const { return app.player().userId; }

    void execute(bool isOnline);  // throws while it runs

    // The ends of a step. `afterwards` follows the caller's action and the offline record.
    void complete(const Action& afterwards = {});
    void fail(AppErrorStatus status, const Action& afterwards = {});
    // For a command that has results to hand over, to an action that may be absent.
    template <class... Results>
    void completeWith(const std::function<void(const Results&...)>& action,
                      const std::type_identity_t<Results>&... results) {
        complete([&] {
            if (action) action(results...);
        });
    }

    // For the commands and services that a step calls.
    template <class Function>
    auto then(Function function);
    Action completion();
    OnFail failure();

    // For a request. The command fails when that does, after `onFailing`. With the first it is up to `function` to end
    // the command; with the second it completes when `function` has applied the reply.
    template <class Function>
    auto onReply(Function function, Action onFailing = {});
    template <class Function>
    auto completeAfter(Function function, Action onFailing = {});
    auto completeOnReply();

private:
    template <class Function>
    struct Handler;

    std::function<void(int)> requestFailure(Action onFailing);
    Action maintenance();
    void keepForLater();  // what must reach the server
    void record();

    platform::Handle<CommandRunner> _runner;  // absent once that is released
    Definition _definition;
    Actions _actions;
    bool _isRunning = false;
    bool _isOffline = false;
};

// A line of the log's group "Other".
void logCommand(std::string_view line);

template <class Function>
auto Command::then(Function function) {
    return [self = shared_from_this(), function = std::move(function)](const auto&... results) {
        if (self->_runner) function(results...);
    };
}

// Becomes the handler of whichever reply the request has.
template <class Function>
struct Command::Handler {
    Function onCompleted;
    std::function<void(int)> onFail;
    Action onMaintenance;

    template <class... Reply>
    operator ReplyHandler<Reply...>() const {
        return {onCompleted, onFail, onMaintenance};
    }
};

template <class Function>
auto Command::onReply(Function function, Action onFailing) {
    auto onCompleted = then(std::move(function));
    return Handler<decltype(onCompleted)>{std::move(onCompleted), requestFailure(std::move(onFailing)), maintenance()};
}

template <class Function>
auto Command::completeAfter(Function function, Action onFailing) {
    const auto apply = [this, function = std::move(function)](const auto&... reply) {
        function(reply...);
        complete();
    };
    return onReply(apply, std::move(onFailing));
}

inline auto Command::completeOnReply() {
    return completeAfter([](const auto&...) {});
}

}  // namespace app
