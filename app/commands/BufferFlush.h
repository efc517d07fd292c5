#pragma once

#include <functional>
#include <optional>

#include "app/commands/CommandContext.h"
#include "app/commands/OfflineCode.h"
#include "app/network/Transport.h"
#include "app/protocol/AppErrorStatus.h"
#include "app/protocol/Responses.h"

namespace app {

class CommandRunner;

// Sends what must reach the server from the offline buffer, oldest first and one at a time, and drops the other
// records. A record leaves the buffer when the server has answered it, also with an error. For a new key it logs in
// first. The runner owns it.
class BufferFlush {
public:
    struct Outcome {
        bool hasSent = false;
        // No connection, a refused key or maintenance: the record is still in the buffer, with all behind it.
        std::optional<AppErrorStatus> failure = {};
    };
    using OnEnd = std::function<void(const Outcome&)>;
    enum class Key { Valid, New };

    explicit BufferFlush(CommandRunner& runner) : _runner(runner) {}

    bool isRunning() const { return _onEnd != nullptr; }
    void start(Key key, OnEnd onEnd);  // with nothing to send it ends inside the call

private:
    void renewKey();
    void takeNews(const protocol::LoginResponse& reply);
    void sendOldest();
    void send(const OfflineCode& code);
    void sendWin(const OfflineCode& code);
    void sendTutorial(const OfflineCode& code);
    void claimReward(const OfflineCode& code);
    template <class Reply>
    ReplyHandler<Reply> handler(std::function<void(const Reply&)> apply);
    void goOnAfter(const std::function<void()>& apply);
    void onFail(int code);
    std::function<void()> onMaintenance();
    void end(std::optional<AppErrorStatus> failure);

    CommandRunner& _runner;
    OnEnd _onEnd;
    bool _hasSent = false;
};

}  // namespace app
