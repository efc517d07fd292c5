#pragma once

#include <memory>
#include <set>
#include <string>
#include <vector>

#include "app/commands/BufferFlush.h"
#include "app/commands/Command.h"

namespace app {

// Decides when and how a command runs: online or offline, at once or after the offline buffer has been sent.
// The invoker owns it. Main thread only.
class CommandRunner : public platform::Tracked {
public:
    // What commands have to know of the ones before them.
    struct Session {
        int loggedInUserId = 0;          // whose game state has been applied; without one the buffer is kept
        bool isLoginCompleted = false;   // the last one, with the friends
        bool hasChangedAccount = false;  // and the screens have yet to hear of it
        bool isBehind = false;           // what was won on another device is yet to be shown
        std::set<int> rewardsGivenOffline, giftsGivenOffline;
    };

    explicit CommandRunner(const CommandContext& context);

    Session session;

    const CommandContext& context() const { return _context; }
    void release();

    void execute(Command::Definition definition, Command::Action onComplete = {}, Command::OnFail onFail = {},
                 Command::Action onStart = {});

    // Online commands wait until it has ended, and then run in their order.
    void sendBufferToServer(BufferFlush::OnEnd onEnd = {});
    // Logs in anew and then does the same. Once for each key, however many requests it was refused for.
    void renewKey(const std::string& refusedKey);
    void onLoseInternetConnection();
    bool isInLevel() const;

private:
    bool isOnlineMode() const { return _context.app.connectionModel.connectionMode == ConnectionModeType::Online; }
    bool isConnected() const { return _context.app.connectionModel.isConnected; }
    bool isLoggedIn() const;
    bool isNeedDispatchBuffer() const;
    void runOrWait(const std::shared_ptr<Command>& command);
    void flush(BufferFlush::Key key);
    void onFlushEnded(const BufferFlush::Outcome& outcome);

    CommandContext _context;
    BufferFlush _flush;
    std::vector<BufferFlush::OnEnd> _afterFlush;
    std::vector<std::shared_ptr<Command>> _waiting;
};

}  // namespace app
