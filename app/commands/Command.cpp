#include "app/commands/Command.h"

#include <stdexcept>
#include <string>

#include "app/commands/CommandRunner.h"
#include "app/protocol/ResponseStatus.h"
#include "framework/core/DebugUtils.h"

namespace app {

Command::Command(CommandRunner& runner, Definition definition, Actions actions)
    : CommandContext(runner.context()),
      _runner(runner),
      _definition(std::move(definition)),
      _actions(std::move(actions)) {}

void Command::execute(bool isOnline) {
    if (_isRunning) throw std::logic_error("Double command executing");
    _isRunning = true;
    _isOffline = !isOnline;
    if (_isOffline) logServer("Execute in offline " + std::string(name()));
    if (_actions.onStart) _actions.onStart();
    if (!_runner) return;

    if (isOnline) return _definition.online(*this);
    if (_definition.offline && app.environment().offlineConfiguration.isCanUseOfflineCommands)
        return _definition.offline(*this);
    fail(AppErrorStatus::GeneralNoInternetConnection);
}

// Any action and any listener may release the context, so the runner is looked at after each.
void Command::complete(const Action& afterwards) {
    _isRunning = false;
    if (_runner && _actions.onComplete) _actions.onComplete();
    if (_runner && _isOffline && _definition.code) record();
    if (_runner && afterwards) afterwards();
}

void Command::fail(AppErrorStatus status, const Action& afterwards) {
    _isRunning = false;
    const bool hasLostConnection = status == AppErrorStatus::GeneralNoInternetConnection && !_isOffline;
    if (_runner && hasLostConnection) _runner->onLoseInternetConnection();
    if (!_runner) return;

    if (hasLostConnection && _definition.code)
        execute(false);
    else if (_actions.onFail)
        _actions.onFail(status);
    if (_runner && afterwards) afterwards();
}

Command::Action Command::completion() {
    return then([this] { complete(); });
}

Command::OnFail Command::failure() {
    return then([this](AppErrorStatus status) { fail(status); });
}

std::function<void(int)> Command::requestFailure(Action onFailing) {
    return then([this, key = network.authKey(), onFailing = std::move(onFailing)](int code) {
        if (code == protocol::ResponseStatus::UserAuthorization) {
            keepForLater();
            // Only for a press: by what they ask for by themselves, two devices would log each other out for ever.
            if (_actions.onFail) _runner->renewKey(key);
        }
        if (onFailing) onFailing();
        fail(AppError::getServerErrorStatus(code));
    });
}

Command::Action Command::maintenance() {
    return then([this] { keepForLater(); });
}

void Command::keepForLater() {
    if (_definition.code && _definition.code->mustReachServer(app.constantsData)) record();
}

void Command::record() {
    app.offlineService.tryAddOfflineCommandResult(
        {framework::DateTimeUtils::getCurrentMilliseconds(app.world), _definition.code->text()});
    if (!_definition.code->isWin(app.constantsData)) return;
    app.player().announcedWin.clear();  // the buffer has it now
    app.storageService.savePlayer();
}

void logCommand(std::string_view line) { framework::DebugUtils::log(line, framework::DebugGroup::Other); }

}  // namespace app
