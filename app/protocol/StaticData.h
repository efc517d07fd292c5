/*
 * Holds the game content as plain value structs that nest into trees: locations hold levels, a
 * level may hold a tutorial, and offers and daily bonuses hold a bundle with its contents. Parents
 * own their children by value, so copying a StaticData copies everything below it. Links between
 * separate lists are plain id numbers that nothing here checks. The typeOf overloads at the end
 * give generic code the description of each struct.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/data/Decimal.h"

// The game's content as the server tells it. Fields are named as on the wire. A plain `type`, `status` or `source` is a
// code that ConstantsData names.
namespace app::protocol {

// The enumerations of the protocol are open: a number that is not named here is read and kept.
enum class ResourceType : std::int32_t {
    // Counting goes on from 1, so Coins is 2, PowerupType1 is 6 and BoosterSuper is 13. These are
    // wire numbers: add new names at the end, because one put in the middle would shift all that
    // follow. Zero has no name.
    Currency = 1,
    Coins,
    Moves,
    Lives,
    LivesRefill,
    PowerupType1,
    PowerupType2,
    PowerupType3,
    PowerupType4,
    PowerupType5,
    BoosterLine,
    BoosterBomb,
    BoosterSuper,
};

// A coin pack of the shop.
struct ShopData {
    std::int32_t id = 0;
    std::string tag;
    std::int32_t product_id = 0;
    std::int32_t gold = 0;
    std::int32_t gold_bonus = 0;
    std::int32_t gold_bonus_percent = 0;
    std::int64_t created_at = 0;
    std::int64_t updated_at = 0;
};

// A product of the store.
struct ProductData {
    std::int32_t id = 0;
    std::string name;
    std::string store_package_id;
    // A price is neither float nor double, in which an amount such as 0.99 has no exact value.
    platform::Decimal price;
    std::int32_t status = 0;
    std::int64_t created_at = 0;
    std::int64_t updated_at = 0;
};

// The kind is a text here, while BoosterData gives its kind as a ResourceType number. In a fresh
// record the text is empty and equals none of the constants, so code that compares needs a branch
// for no match.
struct PowerUpData {
    static constexpr std::string_view RemoveOne = "RemoveOne";
    static constexpr std::string_view RemoveLine = "RemoveLine";
    static constexpr std::string_view SwapTwo = "SwapTwo";
    static constexpr std::string_view Remove3Area3x3 = "Remove3Area3x3";
    static constexpr std::string_view Shuffle = "Shuffle";

    std::int32_t id = 0;
    std::string type;  // one of the five texts above
    std::int32_t condition_gold = 0;
    std::int32_t reward_count = 0;
};

struct BoosterData {
    std::int32_t id = 0;
    // The empty braces give 0, which is no named ResourceType, so an unfilled booster cannot pass
    // for Currency.
    ResourceType type{};
    std::int32_t open_level = 0;
    std::int32_t condition_gold = 0;
    std::int32_t reward_count = 0;
};

// Reached through LevelData, which holds it as an optional; StaticData has no list of tutorials.
struct TutorialData {
    std::int32_t id = 0;
    std::int32_t type = 0;
    std::int32_t reward_gold = 0;
    std::int32_t reward_perma_powerup_count = 0;
    std::int32_t reward_perma_powerup_id = 0;
    std::string reward_title;
    std::string reward_description;
    std::string reward_tag;
};

struct LevelData {
    std::int32_t id = 0;  // the level's number
    std::int32_t location_id = 0;
    std::int32_t condition_level_id = 0;
    // Empty for a level without a tutorial, so test it before reading through it.
    std::optional<TutorialData> tutorial;
};

// Levels exist only inside their location. To find one by id, walk the locations and then their
// levels; the level's own location_id repeats the parent as a number, and nothing here keeps the
// two in step.
struct LocationData {
    std::int32_t id = 0;
    std::string name;
    std::vector<LevelData> levels;
};

// A step of social experience.
struct SocialExpData {
    std::int32_t id = 0;
    std::int32_t level = 0;
    std::int32_t sublevel = 0;
    std::int32_t exp = 0;
};

// Hangs in the `powerup` list of a SocialRewardData and carries social_reward_id as well, so it
// can be matched to its parent when it is handled alone.
struct SocialRewardPowerUpData {
    std::int32_t id = 0;
    std::int32_t social_reward_id = 0;
    std::int32_t powerup_id = 0;
    std::int32_t powerup_count = 0;
};

struct SocialRewardData {
    std::int32_t id = 0;
    std::int32_t social_exp_id = 0;
    std::int32_t reward_gold = 0;
    std::int32_t reward_life = 0;
    std::string title;
    std::string description;
    std::string tag;
    // A list in spite of the singular name, which must stay as the wire has it. It may be empty
    // when a reward consists of gold or lives.
    std::vector<SocialRewardPowerUpData> powerup;
};

// What a video gives.
struct RewardData {
    std::int32_t id = 0;
    std::int32_t type = 0;
    std::int32_t value = 0;
    std::string title;
    std::string description;
    std::string tag;
    std::int32_t source = 0;
};

// The value is a text for every constant, so whoever needs a number has to convert it and deal
// with a text that is not one.
struct ConstantData {
    std::int32_t id = 0;
    std::string name;
    std::string value;
};

// The document that is the same for all players.
struct StaticData {
    // Zero in a fresh document, before anything has been read into it.
    std::int32_t static_version = 0;
    std::vector<ShopData> shop;
    std::vector<ProductData> products;
    std::vector<PowerUpData> powerups;
    std::vector<LocationData> locations;
    std::vector<SocialExpData> social_exp;
    std::vector<SocialRewardData> social_rewards;
    std::vector<RewardData> rewards;
    std::vector<ConstantData> constants;
    std::vector<BoosterData> boosters;
};

struct BundleContentData {
    std::int32_t id = 0;
    std::int32_t static_bundle_id = 0;
    // Starts as 0, which names no resource. Since unknown numbers are kept, a switch over this
    // field needs a default branch.
    ResourceType resource_type{};
    std::int32_t count = 0;
};

struct BundleData {
    std::int32_t id = 0;
    std::string name;
    // A number of its own, not derived from bundle_content. To walk the contents, use the size of
    // the list.
    std::int32_t content_count = 0;
    std::vector<BundleContentData> bundle_content;
};

// Not part of StaticData: offers reach a player inside UserOfferData. The level, display and
// duration fields are plain numbers, and no rule between them is enforced here.
struct OfferData {
    std::int32_t id = 0;
    std::int32_t type = 0;
    std::string name;
    std::int32_t status = 0;
    std::string title_key;
    std::string preview_url;
    std::string icon_url;
    std::int32_t level_progress_min = 0;
    std::int32_t level_progress_max = 0;
    std::int32_t display_timer = 0;
    std::int32_t display_type = 0;
    std::int32_t trigger_type = 0;
    std::int32_t duration = 0;
    std::int64_t start_time = 0;
    std::int64_t end_time = 0;
    std::int32_t duration_type = 0;
    std::int32_t cost_type = 0;
    platform::Decimal cost;
    platform::Decimal cost_profit;
    platform::Decimal cost_discount;
    BundleData bundle;
    // The bundle is a plain member and can be read at once, if perhaps empty, but the product may
    // be absent and has to be tested first.
    std::optional<ProductData> product;
};

// Holds its whole bundle rather than an id, so it can be used without a lookup. UserDailyBonusData
// embeds it in the same way.
struct DailyBonusData {
    std::int32_t id = 0;
    std::int32_t number = 0;
    std::int32_t type = 0;
    BundleData bundle;
};

struct DailyBonusScheduleData {
    std::int32_t id = 0;
    std::string name;
    std::int32_t status = 0;
    // The struct does not sort anything by this number; code that depends on the order of
    // schedules has to compare it.
    std::int32_t schedule_order = 0;
    std::vector<DailyBonusData> daily_bonuses;
};

// The pointer's type chooses the overload. The functions sit in the namespace of their types, so
// argument-dependent lookup finds them from generic code elsewhere. A new struct needs a line here
// and a description in the source file.
const platform::Type& typeOf(const ResourceType*);
const platform::Type& typeOf(const ShopData*);
const platform::Type& typeOf(const ProductData*);
const platform::Type& typeOf(const PowerUpData*);
const platform::Type& typeOf(const BoosterData*);
const platform::Type& typeOf(const TutorialData*);
const platform::Type& typeOf(const LevelData*);
const platform::Type& typeOf(const LocationData*);
const platform::Type& typeOf(const SocialExpData*);
const platform::Type& typeOf(const SocialRewardPowerUpData*);
const platform::Type& typeOf(const SocialRewardData*);
const platform::Type& typeOf(const RewardData*);
const platform::Type& typeOf(const ConstantData*);
const platform::Type& typeOf(const StaticData*);
const platform::Type& typeOf(const BundleContentData*);
const platform::Type& typeOf(const BundleData*);
const platform::Type& typeOf(const OfferData*);
const platform::Type& typeOf(const DailyBonusData*);
const platform::Type& typeOf(const DailyBonusScheduleData*);

}  // namespace app::protocol
