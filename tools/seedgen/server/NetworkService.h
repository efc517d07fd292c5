#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "platform/net/Network.h"
#include "tools/seedgen/server/AdminRecords.h"

namespace tools {

// Where the admin server is and who asks. People write it as a JSON file.
struct AdminServer {
    std::string url;  // of its API, without a slash at the end
    std::string user;
    std::string password;

    static AdminServer read(const std::string& file);  // throws platform::DataError
};

const platform::Type& typeOf(const AdminServer*);

// Talks to the admin server. Each operation returns at once and later calls back on the main thread: `success` with
// what came, or `failure`; either may be missing. Only status 200 is a success. Nothing is repeated, and requests don't
// wait for each other.
class NetworkService : public platform::Component {
public:
    template <class... Result>
    using Success = std::function<void(Result...)>;
    using Failure = std::function<void()>;

    // Throws platform::DataError for a server to which the password would go in the open: only https will do, and
    // plain http to this machine itself.
    explicit NetworkService(const AdminServer& server);

    std::function<void(const std::string&)> trace;  // gets a line for each request that fails
    bool isIdle() const { return _calls.empty(); }

    void RequestUploadLevelConfig(const std::vector<RequestLevel>& levels, Success<std::vector<std::int32_t>> success,
                                  Failure failure);
    void RequestGetLevelConfig(int numberLevel, Success<ResponseGetLevel> success, Failure failure);
    void RequestUpdateLevelConfig(const RequestUpdateLevel& level, Success<> success, Failure failure);
    void RequestUploadSeed(const std::vector<RequestSeed>& seeds, Success<std::vector<std::int32_t>> success,
                           Failure failure);
    void RequestGetSeed(int seedId, Success<engine::SeedConfig> success, Failure failure);
    void RequestUploadSeedStatistic(const RequestSeedStatistic& statistic, Success<> success, Failure failure);
    void RequestUploadSeedState(int seedId, std::string pack, Success<> success, Failure failure);
    void RequestRemoveServerByID(int serverId, Success<> success, Failure failure);

protected:
    void update() override;

private:
    struct Call {
        platform::HttpCall http;
        std::function<void(const std::string& body)> success;  // throws platform::DataError for a bad answer
        Failure failure;
    };
    void SendRequest(const char* method, const std::string& path, std::string body,
                     std::function<void(const std::string&)> success, Failure failure);
    void finish(Call call);

    std::string _url;
    std::string _authorizationKey;
    std::vector<Call> _calls;
};

}  // namespace tools
