#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "platform/data/Rng.h"
#include "platform/net/Http.h"

namespace tools {

class WatchedGame;

// The connection between a watched game and its server. It tells the journal what travels, and lets requests be lost
// before they arrive or after they were carried out, come late, meet maintenance, or be answered with nonsense.
class BadLine {
public:
    // The reply with this number is spoilt, counted from 0, and most of the following ones, until there are enough.
    struct Spoiling {
        int first = 0;
        int count = 1;
        std::uint32_t seed = 0;
    };

    BadLine(WatchedGame& game, std::uint32_t seed, std::optional<Spoiling> spoiling);

    double mishapChance = 0;  // for each request
    void calmDown();          // no more mishaps, nothing more is spoilt, and what is late comes now

    std::optional<std::int64_t> lastSpoiltFrame() const { return _lastSpoiltFrame; }

private:
    platform::HttpMishap mishapOf(const platform::HttpRequest& request);
    platform::HttpMishap drawMishap(const std::string& operation);
    bool isToBeSpoilt();
    void checkPurchase(const std::string& operation, const platform::HttpMishap& mishap);

    WatchedGame& _game;
    platform::Rng _random;
    std::optional<Spoiling> _spoiling;
    int _replies = 0;
    std::optional<std::int64_t> _lastSpoiltFrame;
    int _calms = 0;
    std::function<bool()> _isPurchaseLate;
};

}  // namespace tools
