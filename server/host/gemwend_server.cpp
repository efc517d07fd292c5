// The game's server alone, until Ctrl-C. A game finds it with: ./play --server URL
#include <csignal>
#include <cstdint>
#include <cstdio>
#include <pthread.h>

#include "platform/data/Options.h"
#include "server/host/GameServer.h"

namespace {

using server::GameServer;
using Clock = std::chrono::system_clock;

GameServer::Options serverOptions(const platform::Options& options) {
    if (!options.has("--data")) throw platform::UsageError("--data is missing");
    const Clock::duration ahead = options.has("--date") ? *options.date("--date") - Clock::now() : Clock::duration();
    return {.dataFolder = *options.text("--data"),
            .environment = options.text("--environment").value_or("Production"),
            .clock = [ahead] { return Clock::now() + ahead; },
            .port = options.number<std::uint16_t>("--port").value_or(0),
            .usesEnvironmentsKey = true,
            .asksConsent = !options.has("--no-consent"),
            .isOnMaintenance = options.has("--maintenance"),
            .log = [](const std::string& line) { std::fprintf(stderr, "%s\n", line.c_str()); }};
}

int serve(const platform::Options& options) {
    // Blocked before the server's thread begins, so that they reach this one alone.
    sigset_t endings;
    sigemptyset(&endings);
    sigaddset(&endings, SIGINT);
    sigaddset(&endings, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &endings, nullptr);

    const GameServer server(serverOptions(options));
    std::puts(server.url().c_str());
    std::fflush(stdout);
    int received = 0;
    return sigwait(&endings, &received);
}

}  // namespace

int main(int argc, char** argv) {
    const platform::Usage usage{
        .name = "gemwend_server",
        .purpose = "Runs the game's server on 127.0.0.1 and prints its URL.",
        .options = {{"--data", "FOLDER", "where server.sqlite lies; it must be given"},
                    {"--port", "N", "instead of any free one"},
                    {"--environment", "NAME", "whose security key and versions it takes; Production without it"},
                    {"--date", "2026-05-01T08:30", "what day it is when the server begins, by UTC"},
                    {"--no-consent", "", "the game asks for no consent"},
                    {"--maintenance", "", "answers every request with \"on maintenance\""}}};
    return platform::runMain(usage, argc, argv, serve);
}
