#include "server/content/ContentReader.h"

#include <array>
#include <utility>

#include "app/protocol/Describe.h"

namespace server {

using namespace protocol;

struct LocationSource {
    std::string name;
    std::int32_t levels = 0;  // how many
};
struct LevelsDocument {
    std::vector<LocationSource> locations;
    std::vector<TutorialData> tutorials;
};
struct OffersDocument {
    std::vector<Offer> offers;
};
struct DailyBonusesDocument {
    std::vector<Bundle> days;
};
struct FriendsDocument {
    std::vector<StandInFriend> friends;
};

#define CHOICES(Enum, ...)                 \
    BOOST_DESCRIBE_ENUM(Enum, __VA_ARGS__) \
    const platform::Type& typeOf(const Enum*) { return platform::enumeration<Enum>(#Enum); }

CHOICES(Item, Coins, Lives, LivesRefill, RemoveOne, RemoveLine, SwapTwo, Remove3Area3x3, Shuffle, BoosterLine,
        BoosterBomb, BoosterSuper)
CHOICES(OfferType, Fixed, Float, Trigger)
CHOICES(OfferTrigger, None, HardTutorialComplete, OutOfCoins, FailLevelFiveTimes)
CHOICES(OfferDisplay, None, Shop, Lobby)
CHOICES(OfferDuration, None, Instant, DurationBased)
CHOICES(OfferAgain, Never, AfterPause, ForEachLevel, AtOnce)

DESCRIBE_RECORD(Offer, (id, name, title, type, trigger, display, durationType, fromLevel, toLevel, seconds, again,
                        pauseSeconds, product, coins, worth, holds))
DESCRIBE_RECORD(StandInFriend, (id, name, scores))
DESCRIBE_RECORD(LocationSource, (name, levels))
DESCRIBE_RECORD(LevelsDocument, (locations, tutorials))
DESCRIBE_RECORD(OffersDocument, (offers))
DESCRIBE_RECORD(DailyBonusesDocument, (days))
DESCRIBE_RECORD(FriendsDocument, (friends))

namespace {

constexpr std::string_view positive = "must be above 0";

// The client picks a power-up's pictures by its id, and counts on this order.
constexpr std::array powerUpTypes{PowerUpData::RemoveOne, PowerUpData::RemoveLine, PowerUpData::SwapTwo,
                                  PowerUpData::Remove3Area3x3, PowerUpData::Shuffle};
constexpr std::array boosterTypes{ResourceType::BoosterLine, ResourceType::BoosterBomb, ResourceType::BoosterSuper};

bool isSound(const Bundle& bundle) {
    return !bundle.empty() && std::ranges::all_of(bundle, [](const auto& entry) { return entry.second > 0; });
}

// Power-ups and boosters: one row for each type, in the order of the types.
template <class Rows, class Types>
void checkStock(const Place& file, std::string_view name, const Rows& rows, const Types& types) {
    file.require(rows.size() == types.size(), name, "must have " + std::to_string(types.size()) + " rows");
    file.eachNumbered(name, rows, [&](const auto& row, const Place& place) {
        place.require(row.type == types[row.id - 1], "type", "is out of order");
        place.require(row.condition_gold > 0, "condition_gold", positive);
        place.require(row.reward_count > 0, "reward_count", positive);
    });
}

}  // namespace

Content ContentReader::read(std::int32_t lastLevel) && {
    const std::filesystem::path folder = _assets / "server";
    _content.texts = readWhole(_assets / "texts.csv");
    readCatalogue(folder / "catalogue.json");
    readConstants(folder / "constants.json");
    const Place catalogue(folder / "catalogue.json");
    checkGoods(catalogue);
    checkVideoRewards(catalogue);
    checkSocialSteps(catalogue);
    readLevels(folder / "levels.json", lastLevel);
    readOffers(folder / "offers.json");
    readDailyBonuses(folder / "daily_bonuses.json");
    readFriends(folder / "friends.json");
    return std::move(_content);
}

void ContentReader::readCatalogue(const std::filesystem::path& file) {
    const StaticData& data = _content.staticData = readDocument<StaticData>(file);
    Place(file).require(data.constants.empty() && data.locations.empty(), "constants and locations",
                        "have files of their own");
}

void ContentReader::readConstants(const std::filesystem::path& file) {
    const Place place(file);
    const auto values = readDocument<platform::OrderedMap<std::string, std::string>>(file);
    const std::vector<std::string_view> names = ConstantsData::names();
    for (std::string_view name : names) place.require(values.contains(std::string(name)), name, "is missing");

    std::vector<ConstantData>& rows = _content.staticData.constants;
    for (const auto& [name, value] : values) {
        place.require(std::ranges::count(names, name) == 1, name, "is no constant");
        place.require(!value.starts_with('-') && _content.constants.applyConstant(name, value), name,
                      "must be a number from 0 on");
        rows.push_back({.id = std::int32_t(rows.size()) + 1, .name = name, .value = value});
    }
    const ConstantsData& constants = _content.constants;
    place.require(constants.maxLivesCount == 5, "MAX_LIVES_COUNT", "must be 5, as in the client");
    place.require(constants.registerLivesCount <= constants.maxLivesCount, "REGISTER_LIVES_COUNT", "is too many");
    place.require(constants.gdprCheckNone == 0, "GDPR_CHECK_NONE", "must be the 0 of a new player");
}

void ContentReader::checkGoods(const Place& file) const {
    const StaticData& data = _content.staticData;
    checkStock(file, "powerups", data.powerups, powerUpTypes);
    checkStock(file, "boosters", data.boosters, boosterTypes);
    file.eachNumbered("products", data.products, [&](const ProductData& product, const Place& place) {
        place.require(_content.product(product.store_package_id) == &product, "store_package_id", "is there twice");
        place.require(product.price > 0, "price", positive);
    });
    file.eachNumbered("shop", data.shop, [&](const ShopData& pack, const Place& place) {
        place.require(findById(data.products, pack.product_id), "product_id", "names no product");
        place.require(pack.gold > 0 && pack.gold_bonus >= 0, "gold", positive);
    });
}

void ContentReader::checkVideoRewards(const Place& file) const {
    const std::vector<RewardData>& rewards = _content.staticData.rewards;
    const ConstantsData& constants = _content.constants;
    file.eachNumbered("rewards", rewards, [&](const RewardData& reward, const Place& place) {
        place.require(reward.value > 0, "value", positive);
        place.require(reward.type != constants.rewardTypeLive || reward.value == constants.vadsLifeReward, "value",
                      "must be VADS_LIFE_REWARD");
        checkText(reward.title, place, "title");
        checkText(reward.description, place, "description");
    });
    std::vector types{constants.rewardTypeLive, constants.rewardTypeMoves};
    for (const PowerUpData& powerUp : _content.staticData.powerups)
        types.push_back(_content.rewardTypeOfPowerUp(powerUp.id));
    for (std::int32_t type : types)
        file.require(findBy(rewards, &RewardData::type, type), "rewards", "has none of type " + std::to_string(type));
}

void ContentReader::checkSocialSteps(const Place& file) const {
    const StaticData& data = _content.staticData;
    std::int32_t before = 0;
    file.eachNumbered("social_exp", data.social_exp, [&](const SocialExpData& step, const Place& place) {
        place.require(step.exp > std::exchange(before, step.exp), "exp", "must grow from step to step");
    });
    file.eachNumbered("social_rewards", data.social_rewards, [&](const SocialRewardData& reward, const Place& place) {
        place.require(findById(data.social_exp, reward.social_exp_id), "social_exp_id", "names no step");
        const auto kinds = (reward.reward_gold != 0) + (reward.reward_life != 0) + reward.powerup.size();
        place.require(kinds == 1 && reward.reward_gold >= 0 && reward.reward_life >= 0,
                      "reward_gold, reward_life and powerup", "must give one kind, as the client reads no more");
        place.each("powerup", reward.powerup, [&](const SocialRewardPowerUpData& powerUp, const Place& inner) {
            inner.require(findById(data.powerups, powerUp.powerup_id), "powerup_id", "names no power-up");
            inner.require(powerUp.powerup_count > 0, "powerup_count", positive);
        });
        checkText(reward.title, place, "title");
        checkText(reward.description, place, "description");
    });
}

void ContentReader::readLevels(const std::filesystem::path& file, std::int32_t lastLevel) {
    const auto document = readDocument<LevelsDocument>(file);
    const Place place(file);
    std::int32_t before = 0;
    place.each("tutorials", document.tutorials, [&](const TutorialData& tutorial, const Place& inner) {
        inner.require(tutorial.id > std::exchange(before, tutorial.id), "id", "must grow from row to row");
        checkTutorial(tutorial, inner);
        if (tutorial.id <= lastLevel) _content.tutorials.push_back(tutorial);
    });

    std::vector<LocationData>& locations = _content.staticData.locations;
    std::int32_t& number = _content.lastLevel;
    place.each("locations", document.locations, [&](const LocationSource& source, const Place& inner) {
        inner.require(source.levels > 0, "levels", positive);
        LocationData location{.id = std::int32_t(locations.size()) + 1, .name = source.name};
        while (std::ssize(location.levels) < source.levels && number < lastLevel) {
            ++number;
            location.levels.push_back({.id = number, .location_id = location.id, .condition_level_id = number - 1});
            if (const TutorialData* tutorial = findById(document.tutorials, number))
                location.levels.back().tutorial = *tutorial;
        }
        if (!location.levels.empty()) locations.push_back(std::move(location));
    });
    place.require(number > 0, "locations", "hold no level that is packaged");
}

void ContentReader::checkTutorial(const TutorialData& tutorial, const Place& place) const {
    const ConstantsData& constants = _content.constants;
    place.require(tutorial.type == constants.tutorialTypeSoft || tutorial.type == constants.tutorialTypeHard, "type",
                  "must be TUTORIAL_TYPE_SOFT or TUTORIAL_TYPE_HARD");
    place.require(tutorial.reward_gold >= 0, "reward_gold", "must not be below 0");
    if (tutorial.reward_perma_powerup_id != 0) {
        const PowerUpData* powerUp = findById(_content.staticData.powerups, tutorial.reward_perma_powerup_id);
        place.require(powerUp, "reward_perma_powerup_id", "names no power-up");
        // The client reports the power-up's reward_count less the lent units that are left.
        place.require(tutorial.reward_perma_powerup_count == powerUp->reward_count, "reward_perma_powerup_count",
                      "must be the power-up's reward_count");
        place.require(tutorial.reward_gold == 0, "reward_gold", "must be 0 where a power-up is lent");
    } else if (tutorial.reward_gold == 0) {
        return;
    }
    checkText(tutorial.reward_title, place, "reward_title");
    checkText(tutorial.reward_description, place, "reward_description");
}

void ContentReader::readOffers(const std::filesystem::path& file) {
    _content.offers = readDocument<OffersDocument>(file).offers;
    Place(file).eachNumbered("offers", _content.offers, [&](const Offer& offer, const Place& place) {
        checkOffer(offer, place);
        for (const std::string& name : {offer.iconName(), offer.previewName()})
            _content.pictures[name] = readWhole(file.parent_path() / "pictures" / (name + ".png"));
    });
    for (const ProductData& product : _content.staticData.products) {
        const auto packs = std::ranges::count(_content.staticData.shop, product.id, &ShopData::product_id);
        const auto offers = std::ranges::count(_content.offers, product.store_package_id, &Offer::product);
        Place(file).require(packs + offers == 1, product.store_package_id,
                            "must be the product of one pack or one offer");
    }
}

void ContentReader::checkOffer(const Offer& offer, const Place& place) const {
    checkText(offer.title, place, "title");
    place.require((offer.type == OfferType::Trigger) == (offer.trigger != OfferTrigger::None), "trigger",
                  "belongs to the type Trigger");
    place.require(offer.type == OfferType::Fixed ? offer.seconds == 0 : offer.seconds > 0, "seconds",
                  "must be 0 for the type Fixed, and above 0 for the others");
    place.require(offer.product.empty() ? offer.coins > 0 : offer.coins == 0, "coins",
                  "must be above 0, or give way to a product");
    place.require(offer.product.empty() || _content.product(offer.product), "product", "names no product");
    place.require(offer.worth >= 1, "worth", "must be at least 1");
    place.require(isSound(offer.holds), "holds", "must have amounts above 0");
}

void ContentReader::readDailyBonuses(const std::filesystem::path& file) {
    const std::vector<Bundle>& days = _content.dailyBonuses = readDocument<DailyBonusesDocument>(file).days;
    const Place place(file);
    place.require(!days.empty() && days.size() % daysInWeek == 0, "days", "must be whole weeks");
    for (std::size_t i = 0; i < days.size(); ++i)
        place.require(isSound(days[i]) && days[i].size() == (isSpecialDay(std::int32_t(i) + 1) ? 2 : 1),
                      "days[" + std::to_string(i) + "]", "must have one amount above 0, and two on every seventh day");
}

void ContentReader::readFriends(const std::filesystem::path& file) {
    const std::vector<StandInFriend>& friends = _content.friends = readDocument<FriendsDocument>(file).friends;
    Place(file).each("friends", friends, [&](const StandInFriend& one, const Place& place) {
        place.require(!one.id.empty() && findBy(friends, &StandInFriend::id, one.id) == &one, "id", "must be his own");
        place.require(std::ranges::all_of(one.scores, [](std::int32_t score) { return score > 0; }), "scores",
                      positive);
    });
}

void ContentReader::checkText(const std::string& key, const Place& place, std::string_view field) const {
    place.require(!key.empty() && _content.texts.find('\n' + key + ',') != std::string::npos, field,
                  "is no key of texts.csv");
}

}  // namespace server
