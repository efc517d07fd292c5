#pragma once

#include <algorithm>
#include <cstdint>
#include <filesystem>
#include <iterator>
#include <string>
#include <vector>

#include "app/protocol/ConstantsData.h"
#include "app/protocol/StaticData.h"

namespace server {

namespace protocol = app::protocol;

// What a bundle can hold. The numbers are those of protocol::ResourceType.
enum class Item {
    Coins = 2,
    Lives = 4,
    LivesRefill,
    RemoveOne,
    RemoveLine,
    SwapTwo,
    Remove3Area3x3,
    Shuffle,
    BoosterLine,
    BoosterBomb,
    BoosterSuper
};
using Bundle = platform::OrderedMap<Item, std::int32_t>;

constexpr std::int32_t powerUpIdOf(Item item) { return int(item) - int(Item::RemoveOne) + 1; }

// The numbers of these four are those on the wire.
enum class OfferType { Fixed = 1, Float, Trigger };
enum class OfferTrigger { None, HardTutorialComplete, OutOfCoins, FailLevelFiveTimes };
enum class OfferDisplay { None, Shop, Lobby };
enum class OfferDuration { None, Instant, DurationBased };

// When a player who has had an offer may have it again.
enum class OfferAgain { Never, AfterPause, ForEachLevel, AtOnce };

struct Offer {
    std::int32_t id = 0;
    std::string name;   // also names its two pictures
    std::string title;  // the key of a text
    OfferType type = OfferType::Fixed;
    OfferTrigger trigger = OfferTrigger::None;
    OfferDisplay display = OfferDisplay::None;
    OfferDuration durationType = OfferDuration::None;
    std::int32_t fromLevel = 0;  // of the unlocked level; 0 is no limit
    std::int32_t toLevel = 0;
    std::int32_t seconds = 0;  // how long it lasts; 0 is for ever
    OfferAgain again = OfferAgain::Never;
    std::int32_t pauseSeconds = 0;  // counted from when it began
    std::string product;            // it is sold as this product of the store, or else for coins
    std::int32_t coins = 0;
    platform::Decimal worth;  // what it holds would cost this many times its price
    Bundle holds;

    std::string iconName() const { return name + "_icon"; }
    std::string previewName() const { return name + "_preview"; }
};

constexpr std::int32_t daysInWeek = 7;
constexpr bool isSpecialDay(std::int32_t number) { return number % daysInWeek == 0; }

// A friend of the practice network. He has an account from the start.
struct StandInFriend {
    std::string id;  // the social id
    std::string name;
    std::vector<std::int32_t> scores;  // from level 1 on, as far as he has won
};

// All that is the same for every player. Read once at the start and never changed, so any thread may look at it.
struct Content {
    // Reads "server/" and "texts.csv" of the assets and hands out the levels up to `lastLevel`. Throws a DataError that
    // names file and field.
    static Content load(const std::filesystem::path& assets, std::int32_t lastLevel);
    // How many levels the assets hold, from 1 on without a gap.
    static std::int32_t packagedLevels(const std::filesystem::path& assets);

    const protocol::ProductData* product(const std::string& storeId) const;
    const protocol::RewardData& videoReward(std::int32_t rewardType) const;
    std::int32_t rewardTypeOfPowerUp(std::int32_t powerUpId) const;
    std::int32_t secondsToLife(std::int32_t life) const;  // from one life fewer

    protocol::StaticData staticData;  // but for its version, which the state knows
    protocol::ConstantsData constants;
    std::int32_t lastLevel = 0;
    std::vector<protocol::TutorialData> tutorials;  // of the levels that are handed out
    std::vector<Offer> offers;
    std::vector<Bundle> dailyBonuses;
    std::vector<StandInFriend> friends;
    std::string texts;
    platform::OrderedMap<std::string, std::string> pictures;  // PNG files, by their names without the ending
};

// The first row whose field holds the value; null when there is none.
template <class Rows, class Field, class Value>
auto* findBy(Rows& rows, Field field, const Value& value) {
    const auto row = std::ranges::find(rows, value, field);
    return row == std::end(rows) ? nullptr : &*row;
}

template <class Rows>
auto* findById(Rows& rows, std::int32_t id) {
    return findBy(rows, &std::ranges::range_value_t<Rows>::id, id);
}

}  // namespace server
