/*
 * Ties the structs of the static content to the descriptions that generic code can ask for. For
 * each struct, a DESCRIBE_RECORD line lists the fields by name, and typeOf is the lookup,
 * overloaded on a pointer to the type. The header declares one typeOf for each type listed here,
 * so the two must change together.
 */
#include "app/protocol/StaticData.h"

#include "app/protocol/Describe.h"

namespace app::protocol {

// The pointer has no name because its value is never read; its type alone picks the overload. No
// enumerator is named in the call, so a new ResourceType needs no change here.
const platform::Type& typeOf(const ResourceType*) { return openEnumeration(); }

// The names in the brackets are the struct's own members, and they serve as wire names too, so
// renaming a member changes the protocol. A new member belongs both in the struct and in its list.
// The constants of PowerUpData are left out, since they are static and not part of a record.
DESCRIBE_RECORD(ShopData, (id, tag, product_id, gold, gold_bonus, gold_bonus_percent, created_at, updated_at))
DESCRIBE_RECORD(ProductData, (id, name, store_package_id, price, status, created_at, updated_at))
DESCRIBE_RECORD(PowerUpData, (id, type, condition_gold, reward_count))
DESCRIBE_RECORD(BoosterData, (id, type, open_level, condition_gold, reward_count))
DESCRIBE_RECORD(TutorialData, (id, type, reward_gold, reward_perma_powerup_count, reward_perma_powerup_id, reward_title,
                               reward_description, reward_tag))
DESCRIBE_RECORD(LevelData, (id, location_id, condition_level_id, tutorial))
DESCRIBE_RECORD(LocationData, (id, name, levels))
DESCRIBE_RECORD(SocialExpData, (id, level, sublevel, exp))
DESCRIBE_RECORD(SocialRewardPowerUpData, (id, social_reward_id, powerup_id, powerup_count))
DESCRIBE_RECORD(SocialRewardData, (id, social_exp_id, reward_gold, reward_life, title, description, tag, powerup))
DESCRIBE_RECORD(RewardData, (id, type, value, title, description, tag, source))
DESCRIBE_RECORD(ConstantData, (id, name, value))
DESCRIBE_RECORD(StaticData, (static_version, shop, products, powerups, locations, social_exp, social_rewards, rewards,
                             constants, boosters))
DESCRIBE_RECORD(BundleContentData, (id, static_bundle_id, resource_type, count))
DESCRIBE_RECORD(BundleData, (id, name, content_count, bundle_content))
DESCRIBE_RECORD(OfferData, (id, type, name, status, title_key, preview_url, icon_url, level_progress_min,
                            level_progress_max, display_timer, display_type, trigger_type, duration, start_time,
                            end_time, duration_type, cost_type, cost, cost_profit, cost_discount, bundle, product))
DESCRIBE_RECORD(DailyBonusData, (id, number, type, bundle))
DESCRIBE_RECORD(DailyBonusScheduleData, (id, name, status, schedule_order, daily_bonuses))

}  // namespace app::protocol
