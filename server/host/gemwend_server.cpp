// The game's server alone, until Ctrl-C. A game finds it with: ./play --server URL
#include <csignal>
#include <cstdint>
#include <cstdio>
#include <ctime>
#include <pthread.h>
#include <stdexcept>
#include <string>
#include <vector>

#include "platform/data/Number.h"
#include "server/host/GameServer.h"

namespace {

using server::GameServer;

constexpr const char* usage =
    "gemwend_server --data FOLDER [OPTION...]\n"
    "  --port N                 instead of any free port\n"
    "  --environment NAME       whose security key and versions it takes; Production without it\n"
    "  --date 2026-05-01T08:30  what day it is when the server begins, by UTC\n"
    "  --no-consent             the game asks for no consent\n"
    "  --maintenance            every request is answered with \"on maintenance\"\n";

int portOf(const std::string& text) {
    const auto port = platform::parseNumber<std::uint16_t>(text);
    if (!port) throw std::invalid_argument(text + " is no port");
    return *port;
}

std::function<server::Time()> clockFrom(const std::string& date) {
    using Clock = std::chrono::system_clock;
    std::tm parts{};
    const char* end = strptime(date.c_str(), "%Y-%m-%dT%H:%M", &parts);
    if (!end || *end) throw std::invalid_argument(date + " is no date like 2026-05-01T08:30");
    return [ahead = Clock::from_time_t(timegm(&parts)) - Clock::now()] { return Clock::now() + ahead; };
}

GameServer::Options optionsOf(const std::vector<std::string>& words) {
    GameServer::Options options{.usesEnvironmentsKey = true};
    for (auto word = words.begin(); word != words.end(); ++word) {
        const std::string& option = *word;
        const auto value = [&] {
            if (++word == words.end()) throw std::invalid_argument(option + " needs a value");
            return *word;
        };
        if (option == "--data")
            options.dataFolder = value();
        else if (option == "--port")
            options.port = portOf(value());
        else if (option == "--environment")
            options.environment = value();
        else if (option == "--date")
            options.clock = clockFrom(value());
        else if (option == "--no-consent")
            options.asksConsent = false;
        else if (option == "--maintenance")
            options.isOnMaintenance = true;
        else
            throw std::invalid_argument(option + " is no option");
    }
    if (options.dataFolder.empty()) throw std::invalid_argument("--data is missing");
    return options;
}

void serve(const GameServer::Options& options) {
    // Blocked before the server's threads begin, so that they reach this one alone.
    sigset_t endings;
    sigemptyset(&endings);
    sigaddset(&endings, SIGINT);
    sigaddset(&endings, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &endings, nullptr);

    const GameServer server(options);
    std::puts(server.url().c_str());
    std::fflush(stdout);
    int received = 0;
    sigwait(&endings, &received);
}

}  // namespace

int main(int argc, char** argv) try {
    const std::vector<std::string> words(argv + 1, argv + argc);
    if (words == std::vector<std::string>{"--help"}) return std::fputs(usage, stdout), 0;
    serve(optionsOf(words));
} catch (const std::invalid_argument& error) {
    return std::fprintf(stderr, "%s\n%s", error.what(), usage), 2;
} catch (const std::exception& error) {
    return std::fprintf(stderr, "%s\n", error.what()), 1;
}
