#include "server/host/GameServer.h"

#include <mutex>
#include <optional>
#include <utility>

#include "platform/data/PrivateFolder.h"
#include "platform/data/Resources.h"
#include "server/host/HttpServer.h"
#include "server/rules/Backend.h"
#include "server/storage/Keys.h"

namespace server {

struct GameServer::Running {
    explicit Running(Options options) : clock(std::move(options.clock)), http(options.port) {
        const std::filesystem::path assets = options.assets.empty() ? platform::assetsFolder() : options.assets;
        Environment environment = Environment::load(assets, options.environment);
        if (!options.usesEnvironmentsKey) environment.securityKey = newKey();
        securityKey = environment.securityKey;

        platform::makePrivateFolder(options.dataFolder);
        backend.emplace(Content::load(assets, Content::packagedLevels(assets)),
                        Settings{environment, http.url(), options.asksConsent, options.isOnMaintenance, options.log},
                        options.dataFolder / "server.sqlite", now());
        http.start({.get = std::bind_front(&Running::get, this),
                    .post = std::bind_front(&Running::post, this),
                    .keptOfBody = Backend::largestBody + 1});  // enough to see that it is too large
    }

    std::int64_t now() const { return std::chrono::floor<std::chrono::seconds>(clock()).time_since_epoch().count(); }

    std::optional<HttpServer::Content> get(const std::string& path) const {
        const Backend::File* file = backend->get(path);
        return file ? std::optional(HttpServer::Content{file->type, std::string(file->bytes)}) : std::nullopt;
    }

    HttpServer::Content post(const std::string& path, std::string_view body) {
        const std::lock_guard lock(oneAtATime);
        return {"application/json", backend->post(path, body, now())};
    }

    std::function<Time()> clock;
    std::string securityKey;
    std::mutex oneAtATime;
    std::optional<Backend> backend;  // it needs the port
    HttpServer http;                 // the last, so that its thread ends first
};

GameServer::GameServer(Options options) : _running(std::make_unique<Running>(std::move(options))) {}
GameServer::~GameServer() = default;

const std::string& GameServer::url() const { return _running->http.url(); }
const std::string& GameServer::securityKey() const { return _running->securityKey; }

bool GameServer::hasAccount(std::int32_t userId) const {
    const std::lock_guard lock(_running->oneAtATime);
    return _running->backend->hasAccount(userId);
}

}  // namespace server
