#include "app/commands/CommandRunner.h"

#include <utility>

#include "framework/text/Format.h"

namespace app {

CommandInvoker::CommandInvoker(const CommandContext& context) : _runner(std::make_unique<CommandRunner>(context)) {}
CommandInvoker::~CommandInvoker() = default;
void CommandInvoker::release() { _runner->release(); }

CommandRunner::CommandRunner(const CommandContext& context) : _context(context), _flush(*this) {
    AppContextInject& app = _context.app;
    const auto tellOfAccount = [this, &app](const auto&...) {
        if (std::exchange(session.hasChangedAccount, false)) app.accountChangedSignal.dispatch();
    };
    app.connectAsSocialCompletedSignal.connect(*this, tellOfAccount);
    app.connectAsSocialFailedSignal.connect(*this, tellOfAccount);
    app.serverOnMaintenanceSignal.connect(*this, tellOfAccount);  // a connect that meets it never ends
}

void CommandRunner::release() {
    vanish();
    _afterFlush.clear();
    _waiting.clear();
}

void CommandRunner::execute(Command::Definition definition, Command::Action onComplete, Command::OnFail onFail,
                            Command::Action onStart) {
    const platform::Handle<CommandRunner> self(this);
    if (!self) return;
    const bool isForPress = onFail != nullptr;
    const auto command = std::make_shared<Command>(
        *this, std::move(definition), Command::Actions{std::move(onStart), std::move(onComplete), std::move(onFail)});
    logCommand(
        framework::format("ExecuteCommand = {0}\nIsOnlineMode = {1}\nIsConnected = {2}",
                          {command->name(), framework::flagText(isOnlineMode()), framework::flagText(isConnected())}));

    if (isOnlineMode() && isConnected()) {
        // The way back from a level is the first chance to show it.
        if (isForPress && session.isBehind && isLoggedIn() && !isInLevel()) flush(BufferFlush::Key::New);
        if (self && isNeedDispatchBuffer()) sendBufferToServer();
    }
    if (self) runOrWait(command);
}

bool CommandRunner::isInLevel() const {
    const StateType state = _context.app.stateManager.currentStateType();
    return state == StateType::LoadingInGame || state == StateType::InGame;
}

bool CommandRunner::isLoggedIn() const {
    const Player& player = _context.app.player();
    return player.hasUserId() && session.loggedInUserId == player.userId;
}

bool CommandRunner::isNeedDispatchBuffer() const {
    return isLoggedIn() && !_context.app.offlineService.isEmptyBuffer();
}

void CommandRunner::runOrWait(const std::shared_ptr<Command>& command) {
    const bool isOnline = isOnlineMode() && isConnected();
    if (isOnline && _flush.isRunning())
        _waiting.push_back(command);
    else
        command->execute(isOnline);
}

void CommandRunner::sendBufferToServer(BufferFlush::OnEnd onEnd) {
    if (onEnd) _afterFlush.push_back(std::move(onEnd));
    flush(BufferFlush::Key::Valid);
}

void CommandRunner::renewKey(const std::string& refusedKey) {
    if (isLoggedIn() && refusedKey == _context.network.authKey()) flush(BufferFlush::Key::New);
}

void CommandRunner::flush(BufferFlush::Key key) {
    if (!_flush.isRunning()) _flush.start(key, [this](const BufferFlush::Outcome& outcome) { onFlushEnded(outcome); });
}

void CommandRunner::onFlushEnded(const BufferFlush::Outcome& outcome) {
    const platform::Handle<CommandRunner> self(this);
    const auto afterFlush = std::exchange(_afterFlush, {});
    const auto waiting = std::exchange(_waiting, {});

    // Offline, a later win goes into the buffer behind the one that could not be sent.
    if (outcome.failure == AppErrorStatus::GeneralNoInternetConnection) onLoseInternetConnection();
    for (const auto& command : waiting)
        if (self) platform::guarded(command->name(), [&] { runOrWait(command); });
    for (const auto& onEnd : afterFlush) onEnd(outcome);
}

void CommandRunner::onLoseInternetConnection() {
    const platform::Handle<CommandRunner> self(this);
    _context.app.connectionService.setConnectionState(false);
    if (self && isOnlineMode()) _context.app.connectionService.changeConnectionModeType(ConnectionModeType::Offline);
}

}  // namespace app
