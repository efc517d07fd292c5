#pragma once

#include <atomic>
#include <chrono>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>

namespace server {

using Time = std::chrono::system_clock::time_point;

// A time that one thread sets and others read: how the game's clock reaches the server. Set it once a frame.
class SharedClock {
public:
    explicit SharedClock(Time now) : _now(now) {}

    void set(Time now) { _now = now; }
    Time operator()() const { return _now; }

private:
    std::atomic<Time> _now;
};

// The game's server, on a thread of its own and on 127.0.0.1 only. It answers as soon as it is made and until it is
// destroyed; both take milliseconds.
//
//     server::SharedClock clock(world.now());
//     server::GameServer server({.dataFolder = folder, .clock = std::ref(clock)});
class GameServer {
public:
    struct Options {
        std::filesystem::path dataFolder;        // holds "server.sqlite"; made when it is missing
        std::string environment = "Production";  // says the versions, and whether cheats are allowed
        // Called on the server's thread, as `log` is.
        std::function<Time()> clock = [] { return std::chrono::system_clock::now(); };
        int port = 0;                      // 0: any that is free
        bool usesEnvironmentsKey = false;  // instead of a security key made anew
        bool asksConsent = true;
        bool isOnMaintenance = false;
        std::filesystem::path assets = {};                 // otherwise those beside the program or above it
        std::function<void(const std::string&)> log = {};  // of a state that fails
    };

    // Throws a std::runtime_error that names what can't be used: a file and its field, or the port.
    explicit GameServer(Options options);
    ~GameServer();

    const std::string& url() const;  // "http://127.0.0.1:PORT"
    std::string requestUrl() const { return url() + "/api"; }
    std::string newApiRequestUrl() const { return url() + "/api/"; }
    const std::string& securityKey() const;

    bool hasAccount(std::int32_t userId) const;

private:
    struct Running;
    std::unique_ptr<Running> _running;
};

}  // namespace server
