/*
 * Carries out the operations on the admin server as HTTP requests and hands each outcome to the
 * caller's callbacks. The Request methods build path and body and give them to SendRequest, which
 * starts the call and appends it to `_calls`. `update` polls that list, takes out what is done and
 * passes it to `finish`, which decides between success and failure. Answers are parsed and checked
 * inside the success wrappers, so a DataError from there is caught in `finish` and ends as a
 * failure. Nothing locks `_calls`: requests have to be made on the thread that runs `update`.
 */
#include "tools/seedgen/server/NetworkService.h"

#include "engine/config/LevelCheck.h"
#include "platform/data/Base64.h"
#include "platform/data/Json.h"
#include "platform/data/Resources.h"
#include "platform/scene/World.h"

namespace tools {

BOOST_DESCRIBE_STRUCT(AdminServer, (), (url, user, password))
const platform::Type& typeOf(const AdminServer*) {
    return platform::record<AdminServer>("AdminServer", {{"password", platform::Secret}});
}

AdminServer AdminServer::read(const std::string& file) {
    const std::optional<std::string> text = platform::readFile(file);
    if (!text) throw platform::DataError(file + " can't be read");
    return platform::fromJson<AdminServer>(*text, {.source = file, .strict = true});
}

namespace {

// The password goes with every request.
bool isSafe(const std::string& url) {
    // The prefix is compared letter by letter, so an address without a scheme, or with the scheme
    // in capitals, is refused.
    return url.starts_with("https://") || (url.starts_with("http://") && platform::isOnThisMachine(url));
}

// What to do with an answer that holds nothing of interest.
auto ignoring(std::function<void()> success) {
    return [success = std::move(success)](const std::string&) {
        if (success) success();
    };
}

// Parsing waits until the answer is there and comes before `use`, so a malformed body never
// reaches the caller. It happens even if the caller gave no `success`; a bad answer is then still
// traced and reported as a failure.
template <class Answer, class Use>
auto reading(Use use) {
    return [use = std::move(use)](const std::string& body) {
        use(platform::fromJson<Answer>(body, {.source = "the server's answer"}));
    };
}

std::string numbered(const char* path, int number) { return path + std::to_string(number); }

}  // namespace

// Basic authorization splits name and password at the first colon, so the user's name must not
// hold one; the password may.
NetworkService::NetworkService(const AdminServer& server)
    : _url(server.url), _authorizationKey("Basic " + platform::base64Encode(server.user + ":" + server.password)) {
    if (!isSafe(_url)) throw platform::DataError("the admin server has to be asked by https: " + _url);
}

void NetworkService::RequestUploadLevelConfig(const std::vector<RequestLevel>& levels,
                                              Success<std::vector<std::int32_t>> success, Failure failure) {
    SendRequest("POST", "/level-config", platform::toJson(levels),
                reading<std::vector<std::int32_t>>([=](const auto& ids) {
                    if (success) success(ids);
                }),
                std::move(failure));
}

void NetworkService::RequestGetLevelConfig(int numberLevel, Success<ResponseGetLevel> success, Failure failure) {
    SendRequest("GET", numbered("/level-config/", numberLevel), {}, reading<ResponseGetLevel>([=](const auto& answer) {
                    // Stands before the test for `success`, so a level is checked even when nobody
                    // waits for it.
                    engine::refuseFaults(engine::checkLevel(answer.config), "the server's level");
                    if (success) success(answer);
                }),
                std::move(failure));
}

void NetworkService::RequestUpdateLevelConfig(const RequestUpdateLevel& level, Success<> success, Failure failure) {
    // The path takes the record's id here, but the level's number in RequestGetLevelConfig: level
    // 120 in record 7 is fetched by 120 and updated by 7.
    SendRequest("PUT", numbered("/level-config/", level.id), platform::toJson(level), ignoring(std::move(success)),
                std::move(failure));
}

void NetworkService::RequestUploadSeed(const std::vector<RequestSeed>& seeds,
                                       Success<std::vector<std::int32_t>> success, Failure failure) {
    SendRequest("POST", "/load-seed", platform::toJson(seeds), reading<std::vector<std::int32_t>>([=](const auto& ids) {
                    if (success) success(ids);
                }),
                std::move(failure));
}

void NetworkService::RequestGetSeed(int seedId, Success<engine::SeedConfig> success, Failure failure) {
    SendRequest("GET", numbered("/seed/", seedId), {}, reading<ResponseGetSeed>([=](const auto& answer) {
                    engine::refuseFaults(engine::checkSeed(answer.seed), "the server's seed");
                    // GetSeed puts the record's id and class over those inside the seed; the check
                    // above sees the seed as it was sent.
                    if (success) success(answer.GetSeed());
                }),
                std::move(failure));
}

void NetworkService::RequestUploadSeedStatistic(const RequestSeedStatistic& statistic, Success<> success,
                                                Failure failure) {
    SendRequest("POST", "/seed-statistic", platform::toJson(statistic), ignoring(std::move(success)),
                std::move(failure));
}

void NetworkService::RequestUploadSeedState(int seedId, std::string pack, Success<> success, Failure failure) {
    SendRequest("PUT", numbered("/seed-state/", seedId), std::move(pack), ignoring(std::move(success)),
                std::move(failure));
}

void NetworkService::RequestRemoveServerByID(int serverId, Success<> success, Failure failure) {
    SendRequest("DELETE", numbered("/server/", serverId), {}, ignoring(std::move(success)), std::move(failure));
}

void NetworkService::SendRequest(const char* method, const std::string& path, std::string body,
                                 std::function<void(const std::string&)> success, Failure failure) {
    platform::HttpRequest request{
        .url = _url + path,
        .method = method,
        .headers = {{"Content-Type", "application/json"}, {"Authorization", _authorizationKey}},
        .body = std::move(body),
        .anyStatus = true};
    _calls.push_back(
        {world().get<platform::Network>().http.start(std::move(request)), std::move(success), std::move(failure)});
}

void NetworkService::update() {
    // The size is read anew each time, because a callback may append calls. After an erase `i`
    // stays: with B of A, B, C done, C moves to index 1 and is looked at next.
    for (std::size_t i = 0; i < _calls.size();) {
        if (!_calls[i].http.done()) {
            ++i;
            continue;
        }
        // Callbacks may send the next request.
        Call call = std::move(_calls[i]);
        // Taken out before its callback runs: a request sent from there may reallocate `_calls`,
        // and `isIdle` no longer counts this call.
        _calls.erase(_calls.begin() + std::ptrdiff_t(i));
        finish(std::move(call));
    }
}

void NetworkService::finish(Call call) {
    std::string error = call.http.error();
    // An error of the transport goes first; otherwise any status but 200 becomes the text, so 204
    // is a failure too, traced as "SendRequest = 204".
    if (error.empty() && call.http.status() != 200) error = std::to_string(call.http.status());
    if (error.empty()) {
        try {
            // The caller's own callback runs inside this try as well: a DataError thrown by it
            // leads to `failure` after `success` was already entered. Other exceptions leave
            // through `update`.
            return call.success(call.http.body());
        } catch (const platform::DataError& bad) {
            error = bad.what();
        }
    }
    if (trace) trace("SendRequest = " + error);
    if (call.failure) call.failure();
}

}  // namespace tools
