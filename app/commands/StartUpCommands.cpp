/*
 * Brings the game from launch to a playable state, and handles consent, ping and log messages
 * besides. Online, `loadApp` greets the server and then checks the client version, the API
 * version, the static data together with the texts, and finally the consent, where a new player is
 * registered. Each step starts the next from its completion and passes the chain's failure along,
 * so a failed check stops everything behind it. The static data and the texts keep their versions
 * in one stored description, which both checks read and write while they run side by side. Trouble
 * with the texts doesn't stop the start, whereas unusable static data does.
 */
#include <algorithm>
#include <filesystem>

#include "app/commands/CommandRunner.h"
#include "app/commands/Replies.h"
#include "app/protocol/ResponseStatus.h"
#include "app/services/CrashService.h"
#include "app/services/SocialService.h"
#include "framework/text/Format.h"
#include "platform/data/Number.h"
#include "platform/data/Resources.h"

namespace app {

using namespace protocol;
using framework::format;

namespace {

// Relative to the application's folder. `loadApp` creates the directory, so it has to run before
// the texts are written there.
constexpr std::string_view localizationPath = "shared/localization.csv";

// Versions ----------------------------------------------------------------------------------------------------------

using Version = std::vector<std::uint64_t>;

// Absent for a text that is not numbers with dots between them.
std::optional<Version> parseVersion(std::string_view text) {
    Version numbers;
    // Each round takes the piece up to the next dot: "1.12.3" gives 1, 12 and 3. For the last
    // piece `find` returns `npos`; `substr` then cuts the oversized length down to what is left,
    // and the loop ends before the wrapped `begin` is used.
    for (std::size_t begin = 0, end = 0; end != text.npos; begin = end + 1) {
        end = text.find('.', begin);
        const auto number = platform::parseNumber<std::uint64_t>(text.substr(begin, end - begin));
        if (!number) return std::nullopt;
        numbers.push_back(*number);
    }
    return numbers;
}

// How much of a version has to match: the client version is compared in full, the API version by
// its first number only.
enum class Compared { AllNumbers, MajorNumber };

// Number by number, a missing one as 0. Nobody is locked out for a version that can't be read.
bool isOutdated(std::string_view client, std::string_view server, Compared compared) {
    std::optional<Version> ours = parseVersion(client), theirs = parseVersion(server);
    if (!ours || !theirs) {
        logCommand(format("The versions \"{0}\" and \"{1}\" can't be compared", {client, server}));
        return false;
    }
    // With all numbers, "1.9" against "1.10.0" becomes 1, 9, 0 against 1, 10, 0 and is outdated,
    // since 9 is less than 10. With the major number alone, "2.1" against "2.7" is 2 against 2 and
    // passes.
    const std::size_t count = compared == Compared::MajorNumber ? 1 : std::max(ours->size(), theirs->size());
    // Equal lengths matter because a vector that is the beginning of a longer one compares as
    // less: without the padding, "1.2" would be older than "1.2.0".
    ours->resize(count);
    theirs->resize(count);
    return *ours < *theirs;
}

// Static data and texts ---------------------------------------------------------------------------------------------

std::string addressOf(const std::string& url, int version) { return format("{0}?version={1}", {url, version}); }

// The least that the game needs to run. The same test decides whether a download is accepted,
// whether old data can stand in for a failed one, and whether a start without a network is
// possible.
bool isPlayable(const StaticData& data) { return !data.locations.empty() && !data.constants.empty(); }

// The two checks run side by side and share the row, so it is read at the last moment.
void storeVersion(AppContextInject& app, std::int32_t SqlDescription::* field, int version) {
    // `field` picks the one version to change. With a row read before a download, saving would put
    // back the old version of the other document if that one had finished in the meantime.
    SqlDescription description = app.playerController.loadDescription();
    description.*field = version;
    app.playerController.saveDescription(description);
}

void applyStaticData(AppContextInject& app, const StaticData& data, const std::string& text) {
    // Records the version that the data itself carries, not the one that was asked for.
    // `checkStaticVersion` compares this number with the server's at the next start.
    storeVersion(app, &SqlDescription::StaticVersion, data.static_version);
    if (!app.clientController.saveLocalStaticConfig(text)) logCommand("The static data can't be stored");
    app.staticModel.init(data);
    app.staticController.applyData();
}

void downloadStaticData(Command& command, const std::string& url) {
    // A failed download ends the command with success as long as playable data is in memory; the
    // player then goes on with the older data. Only without it does the code become an error for
    // the caller.
    const auto onFail = [&command](int code) {
        logCommand(format("CheckStaticVersionCommand. Error loading static file - {0}", {code}));
        if (isPlayable(command.app.staticModel.data())) return command.complete();
        command.fail(AppError::getServerErrorStatus(code));
    };
    const auto onLoaded = [&command, onFail](const StaticData& data, const std::string& text) {
        // Data without locations or constants is treated like a failed download, before anything
        // is stored, so it can't replace data that works.
        if (!isPlayable(data)) return onFail(ResponseStatus::BadRequest);
        applyStaticData(command.app, data, text);
        command.complete();
    };
    command.network.downloadStatic(url, {command.then(onLoaded), command.then(onFail)});
}

// False, and nothing changes, for a text that is no table.
bool applyLocalization(AppContextInject& app, const std::string& csv) {
    // An empty text is what `checkLocalization` passes when the local file can't be read; it is
    // turned down without an import.
    if (csv.empty()) return false;
    // `import` answers with the reason for a failure, so an empty reason means success.
    const std::string reason = app.world.get<platform::Localization>().import(csv);
    logCommand("CheckLocalizationCommand.ApplyLoadedLocalization result - " + (reason.empty() ? "DONE" : reason));
    return reason.empty();
}

void storeLocalization(AppContextInject& app, const std::string& csv, int version) {
    // The file is written before the version. If writing fails, the old version stays on record
    // and the next start downloads the texts again, while the ones just imported remain in use for
    // this run.
    if (!platform::writeFile(app.folder / localizationPath, csv)) return logCommand("The texts can't be stored");
    storeVersion(app, &SqlDescription::LocaleVersion, version);
    logCommand("CheckLocalizationCommand.Localization Updated");
}

void downloadLocalization(Command& command, const std::string& url, int version) {
    logCommand("CheckLocalizationCommand.LoadLocalizationFromServer");
    const auto onLoaded = [&command, version](const std::string& csv) {
        // Only texts that could be imported reach the disk, so a broken download doesn't overwrite
        // the stored file or raise its version. The command completes either way.
        if (applyLocalization(command.app, csv)) storeLocalization(command.app, csv, version);
        command.complete();
    };
    const auto onFail = [&command](int code) {
        logCommand(format("CheckLocalizationCommand. Error loading localization - {0}", {code}));
        command.complete();
    };
    command.network.downloadLocalization(addressOf(url, version), {command.then(onLoaded), command.then(onFail)});
}

// The chain ---------------------------------------------------------------------------------------------------------

// Both documents side by side; whichever is second goes on to the consent.
void refreshDocuments(Command& chain, int gdprStatus, const AppData& server) {
    // The counter is shared because `onChecked` is handed to both checks, and copies of it must
    // count down the same number: 2, then 1 after the first, then 0 after the second, which starts
    // the consent check. If the static data fails, the count doesn't reach 0 and the chain ends
    // through its failure.
    const auto onChecked = chain.then([&chain, gdprStatus, open = std::make_shared<int>(2)] {
        if (--*open == 0) chain.invoker.checkGdpr(gdprStatus, chain.completion(), chain.failure());
    });
    chain.invoker.checkStaticVersion(server.static_url, server.static_version, onChecked, chain.failure());
    // Takes no failure handler: this check completes even if the texts can't be loaded, and so it
    // always counts down.
    chain.invoker.checkLocalization(server.locale_url, server.locale_version, onChecked);
}

void checkVersions(Command& chain, int gdprStatus, const AppData& server) {
    // Built from the last step to the first, as each one needs its successor; they run in the
    // opposite order. The server's data is copied into the lambdas because the reply it came from
    // may be gone by then, while the chain is held by reference.
    const auto refresh = chain.then([=, &chain] { refreshDocuments(chain, gdprStatus, server); });
    const auto checkApi =
        chain.then([=, &chain] { chain.invoker.checkApiVersion(server.api_version, refresh, chain.failure()); });
    chain.invoker.checkClientVersion(server.client_version, checkApi, chain.failure());
}

}  // namespace

void CommandInvoker::loadApp(Action onComplete, OnFail onFail) {
    const auto online = [](Command& command) {
        std::error_code ignored;  // whoever writes there will say so
        std::filesystem::create_directories((command.app.folder / localizationPath).parent_path(), ignored);
        const auto onGreeted = [&](int gdprStatus, const AppData& server) {
            checkVersions(command, gdprStatus, server);
        };
        command.invoker.hi(command.then(onGreeted), command.failure());
    };
    // A first start needs the server: nothing else would register the player and fetch the levels.
    const auto offline = [](Command& command) {
        // Both conditions are needed: static data without a user id would leave the player
        // unregistered, and an id without static data leaves no levels to play.
        if (command.app.player().hasUserId() && isPlayable(command.app.staticModel.data())) return command.complete();
        command.fail(AppErrorStatus::GeneralNoInternetConnection);
    };
    _runner->execute({"LoadAppCommand", online, offline}, onComplete, onFail);
}

void CommandInvoker::hi(OnResult<int, AppData> onComplete, OnFail onFail) {
    const auto online = [onComplete](Command& command) {
        const auto onGreeted = [&](const HiResponse& reply) {
            if (!onComplete) return;
            // The values are matched by position, so their order has to follow `AppData`. Of the
            // client versions, the one for Android is taken.
            onComplete(reply.gdpr, {reply.client_version_android, reply.static_version, reply.static_url,
                                    reply.locale_version, reply.locale_url, reply.api_version});
        };
        command.network.hi(command.app.playerController.loadDescription().StaticVersion, command.onReply(onGreeted));
    };
    _runner->execute({"HiCommand", online, [](Command& command) { command.complete(); }}, {}, onFail);
}

void CommandInvoker::checkClientVersion(std::string clientVersion, Action onCompleted, OnFail onCheckFail) {
    const auto online = [clientVersion](Command& command) {
        const std::string ours = command.app.appModel.getClientFullVersion();
        logCommand(format("CheckClientVersion - {0} | {1}", {ours, clientVersion}));
        // The same version or a newer one passes; only an older client is stopped.
        if (!isOutdated(ours, clientVersion, Compared::AllNumbers)) return command.complete();
        command.fail(AppErrorStatus::ServerClientVersionIsNotCorrect);
    };
    _runner->execute({"CheckClientVersionCommand", online}, onCompleted, onCheckFail);
}

void CommandInvoker::checkApiVersion(std::string apiVersion, Action onCompleted, OnFail onCheckFail) {
    const auto online = [apiVersion](Command& command) {
        const std::string& ours = command.app.appModel.settings.getClientApiVersion();
        logCommand(format("CheckApiVersion - {0} | {1}", {ours, apiVersion}));
        // A client at 3.1 gets on with a server at 3.4, but a server at 4.0 stops it.
        if (!isOutdated(ours, apiVersion, Compared::MajorNumber)) return command.complete();
        command.fail(AppErrorStatus::ServerApiVersionIsNotCorrect);
    };
    _runner->execute({"CheckApiVersionCommand", online}, onCompleted, onCheckFail);
}

void CommandInvoker::checkStaticVersion(std::string staticUrl, int staticVersion, Action onCompleted,
                                        OnFail onCheckFail) {
    const auto online = [=](Command& command) {
        const int stored = command.app.playerController.loadDescription().StaticVersion;
        logCommand(format("CheckStaticVersion - {0} | {1}", {stored, staticVersion}));
        // Any difference leads to a download, not just a higher number: with 12 stored and 11 on
        // the server, 11 is fetched. Equal versions are not enough either if the data in memory
        // isn't playable.
        if (stored == staticVersion && isPlayable(command.app.staticModel.data())) return command.complete();
        downloadStaticData(command, addressOf(staticUrl, staticVersion));
    };
    _runner->execute({"CheckStaticVersionCommand", online}, onCompleted, onCheckFail);
}

void CommandInvoker::checkLocalization(std::string url, int version, Action onCompleted) {
    const auto online = [=](Command& command) {
        const int stored = command.app.playerController.loadDescription().LocaleVersion;
        logCommand(format("CheckLocalizationCommand | local - {0}, server - {1}", {stored, version}));
        // Unlike the static data, texts are fetched only when the server's version is higher. With
        // 5 stored and 4 on the server, the local file is used.
        if (stored < version) return downloadLocalization(command, url, version);

        // A file that can't be read becomes an empty text, which `applyLocalization` refuses. The
        // start continues with whatever texts are already there.
        const std::string csv = platform::readFile(command.app.folder / localizationPath).value_or("");
        logCommand(format("CheckLocalizationCommand.LoadLocalizationFromLocalStorage | Length - {0}", {csv.size()}));
        applyLocalization(command.app, csv);
        command.complete();
    };
    _runner->execute({"CheckLocalizationCommand", online}, onCompleted);
}

void CommandInvoker::checkGdpr(int gdprStatus, Action onCompleted, OnFail onCheckFail) {
    const auto online = [gdprStatus](Command& command) {
        const Player& player = command.app.player();
        const ConstantsData& constants = command.app.constantsData;
        // The local id is the key to a guest's account.
        logCommand(format("CheckGdprCommand\nGdrpNeeded - {0}\nPlayerGdprStatus - {1}\nPlayerLocalID - {2}",
                          {gdprStatus, player.gdprStatus, "***"}));

        // Consent needs a registered player whose status is neither of these two; a player who has
        // withdrawn is asked again.
        const bool hasConsented = player.hasUserId() && player.gdprStatus != constants.gdprCheckNone &&
                                  player.gdprStatus != constants.gdprWithdraw;
        // Asking goes before registering, so a new player who must consent gets no account yet.
        // This branch neither completes nor fails the command. Where no consent is needed, a new
        // player is registered with age 0 and the matching status.
        if (gdprStatus == constants.gdprCheckNeed && !hasConsented)
            command.app.gdprAcceptRequiredSignal.dispatch();  // the start goes on from `acceptGdpr`
        else if (!player.hasUserId())
            command.invoker.registerPlayer(0, constants.gdprNotNeeded, command.completion(), command.failure());
        else
            command.complete();
    };
    _runner->execute({"CheckGdprCommand", online}, onCompleted, onCheckFail);
}

void CommandInvoker::acceptGdpr(int age, int gdprStatus, Action onComplete, OnFail onFail) {
    const auto online = [=](Command& command) {
        logCommand(format("AcceptGdprCommand. Age - {0} | Status - {1}", {age, gdprStatus}));
        // A player without an id has no account to attach the consent to. Registration carries the
        // age and the status itself, so no second request follows.
        if (!command.app.player().hasUserId())
            return command.invoker.registerPlayer(age, gdprStatus, command.completion(), command.failure());

        const auto apply = [&](const AcceptGdprResponse& reply) {
            command.app.playerController.setGameResources(0, *reply.user_model);
        };
        command.network.acceptGdpr(command.userId(), age, gdprStatus, command.app.constantsData.inAppPlatformAndroid,
                                   command.completeAfter(apply));
    };
    _runner->execute({"AcceptGdprCommand", online}, onComplete, onFail);
}

void CommandInvoker::withdrawGdpr(Action onComplete, OnFail onFail) {
    const auto online = [](Command& command) {
        platform::log(platform::LogLevel::Log, "WithdrawGdprCommand");
        const auto apply = [&](const WithdrawGdprResponse& reply) {
            AppContextInject& app = command.app;
            // The player is unlinked, his friends are cleared and the social session is closed
            // before the signal goes out, so its listeners find the finished state. The profile
            // comes from the reply, with 0 in place of a server time.
            unlinkPlayer(app, *reply.user_model);
            app.friendModel.resetFriends();
            command.social.logout();
            app.playerController.setGameResources(0, *reply.user_model);
            app.disconnectAsSocialCompletedSignal.dispatch();
        };
        command.network.withdrawGdpr(command.userId(), command.completeAfter(apply));
    };
    _runner->execute({"WithdrawGdprCommand", online}, onComplete, onFail);
}

void CommandInvoker::pingServer(OnResult<std::int64_t> onCompleted, OnFail onFail) {
    const auto online = [onCompleted](Command& command) {
        const auto onTime = [&](std::int64_t serverTime) { command.completeWith(onCompleted, serverTime); };
        // Before registration the user id is 0, and the server is sent -1 instead; a player with
        // id 42 is sent as 42.
        command.network.ping(command.userId() == 0 ? -1 : command.userId(), command.onReply(onTime));
    };
    _runner->execute({"PingCommand", online}, {}, onFail);
}

void CommandInvoker::logDetails(std::string logText, std::string logInfo, platform::LogLevel logType, Action onComplete,
                                OnFail onFail) {
    const auto online = [=](Command& command) {
        logServer("LogDetailsCommand, ExecuteOnline");
        // Only a warning reaches the crash service, as a log entry and then as a custom exception
        // that joins both texts. At other levels just `logText` is logged and `logInfo` is
        // dropped.
        if (logType == platform::LogLevel::Warning) {
            command.crashes.addToLog(logText, logInfo, logType);
            command.crashes.throwCustomException("Log Warning Exception", format("{0} ({1})", {logText, logInfo}), "");
        } else {
            logServer(logText);
        }
        command.complete();
    };
    _runner->execute({"LogDetailsCommand", online}, onComplete, onFail);
}

// Nobody waits for the outcome. Class "Shop" and method "buy" become the info "Shop : buy", so the
// text "No price" is reported as "No price (Shop : buy)".
void CommandInvoker::logWarning(std::string logText, const std::string& logClass, const std::string& logMethod) {
    logDetails(std::move(logText), format("{0} : {1}", {logClass, logMethod}), platform::LogLevel::Warning);
}

}  // namespace app
