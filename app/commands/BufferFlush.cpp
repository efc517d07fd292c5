#include "app/commands/BufferFlush.h"

#include <stdexcept>
#include <utility>

#include "app/commands/CommandRunner.h"
#include "app/commands/Replies.h"
#include "app/protocol/ResponseStatus.h"
#include "platform/scene/Lifetime.h"

namespace app {

using namespace protocol;
using LoginReply = protocol::LoginResponse;

void BufferFlush::start(Key key, OnEnd onEnd) {
    const OfflineService& buffer = _runner.context().app.offlineService;
    if (!buffer.isEmptyBuffer()) logServer("Send to server: " + buffer.getBufferCodes());
    _onEnd = std::move(onEnd);
    _hasSent = false;
    key == Key::Valid ? sendOldest() : renewKey();
}

void BufferFlush::renewKey() {
    AppContextInject& app = _runner.context().app;
    const auto onLogin = [this](const LoginReply& reply) { goOnAfter([&] { takeNews(reply); }); };
    const auto onFail = [this](int code) { end(AppError::getServerErrorStatus(code)); };
    _runner.context().network.login(
        app.player().userId, app.constantsData.inAppPlatformAndroid, app.appModel.getClientFullVersion(),
        {platform::tiedTo(_runner, onLogin), platform::tiedTo(_runner, onFail), onMaintenance()});
}

// What the player has done on another device. While a level is played only the numbers on the bar of its power-ups
// change: a refused use has emptied it.
void BufferFlush::takeNews(const LoginReply& reply) {
    AppContextInject& app = _runner.context().app;
    const bool isInLevel = _runner.isInLevel(), lacksWhatWasWon = !app.offlineService.isEmptyBuffer();
    _runner.session.isBehind = isInLevel || lacksWhatWasWon;
    if (lacksWhatWasWon) return;
    if (isInLevel) return app.powerUpModel.setPowerUpsLiteWithSignal(reply.gamestate->user_powerup);
    app.playerController.setGameProgress(reply.timestamp, *reply.gamestate);
    app.playerLevelsProgressUpdatedSignal.dispatch();
}

void BufferFlush::sendOldest() {
    AppContextInject& app = _runner.context().app;
    while (const std::optional<OfflineCommandData> record = app.offlineService.oldestRecord()) {
        const std::optional<OfflineCode> code = OfflineCode::parse(record->CommandCode);
        if (code && code->mustReachServer(app.constantsData)) {
            _hasSent = true;
            return send(*code);
        }
        app.offlineService.removeOldestRecord();
    }
    end(std::nullopt);
}

void BufferFlush::send(const OfflineCode& code) {
    switch (code.letter) {
        case OfflineCode::SendLevelRecord: return sendWin(code);
        case OfflineCode::TutorialCompletedRecord: return sendTutorial(code);
        case OfflineCode::TutorialReceiveReward: return claimReward(code);
        default: throw std::logic_error("No request sends the offline record " + code.text());
    }
}

void BufferFlush::sendWin(const OfflineCode& code) {
    const CommandContext& context = _runner.context();
    const LevelArgs args{.userId = context.app.player().userId,
                         .levelid = code.parameters[1],
                         .stars = code.parameters[2],
                         .score = code.parameters[3],
                         .completionState = code.parameters[0]};
    context.network.levelRecord(args, handler<LevelRecordResponse>([&context, args](const auto& reply) {
                                    applyLevelRecord(context.app, reply);
                                    takeOffer(context, reply.offers);
                                    context.app.levelModel.updateLevelsResults(args.levelid, reply.user_level);
                                }));
}

void BufferFlush::sendTutorial(const OfflineCode& code) {
    const CommandContext& context = _runner.context();
    const int id = code.parameters[0], spentPowerUps = code.parameters.size() > 1 ? code.parameters[1] : 0;
    const TutorialLevel* known = context.app.tutorialModel.getTutorialById(id);
    const TutorialArgs args = tutorialArgs(context.app, known ? *known : TutorialLevel{.id = id}, spentPowerUps);
    context.network.tutorialRecord(args, handler<TutorialResponse>([&context](const auto& reply) {
                                       if (const auto toClaim = applyTutorialRecord(context.app, reply))
                                           context.invoker.tutorialReceiveReward(*toClaim);
                                   }));
}

void BufferFlush::claimReward(const OfflineCode& code) {
    const CommandContext& context = _runner.context();
    const int id = serverIdOf(context.app, code.parameters[0]);
    const auto apply = [&context, id](const auto& reply) { applyTutorialReward(context.app, id, reply); };
    context.network.tutorialReward(context.app.player().userId, id, handler<TutorialResponse>(apply));
}

template <class Reply>
ReplyHandler<Reply> BufferFlush::handler(std::function<void(const Reply&)> apply) {
    const auto onCompleted = [this, apply = std::move(apply)](const Reply& reply) {
        _runner.context().app.offlineService.removeOldestRecord();
        goOnAfter([&] { apply(reply); });
    };
    return {platform::tiedTo(_runner, onCompleted), platform::tiedTo(_runner, [this](int code) { onFail(code); }),
            onMaintenance()};
}

// Whatever listeners do: every command waits for the end.
void BufferFlush::goOnAfter(const std::function<void()>& apply) {
    const platform::Handle<CommandRunner> runner(_runner);
    platform::guarded("a reply during the flush", apply);
    if (runner) sendOldest();
}

void BufferFlush::onFail(int code) {
    if (code == ResponseStatus::BadConnection || code == ResponseStatus::UserAuthorization)
        return end(AppError::getServerErrorStatus(code));
    _runner.context().app.offlineService.removeOldestRecord();
    sendOldest();
}

std::function<void()> BufferFlush::onMaintenance() {
    return platform::tiedTo(_runner, [this] { end(AppErrorStatus::ServerOnMaintenance); });
}

void BufferFlush::end(std::optional<AppErrorStatus> failure) { std::exchange(_onEnd, nullptr)({_hasSent, failure}); }

}  // namespace app
