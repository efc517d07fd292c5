/*
 * Turns the server's named constants and power-up list into the fields of a ConstantsData. Two
 * fixed tables drive it: one links a constant's name to a member, the other a power-up's type to
 * the member that holds its id. applyConstants walks both inputs; each constant goes through
 * applyConstant, which finds the row and lets std::visit pick the assign overload that fits the
 * member's type. Nothing is reset first, so a field that the input doesn't mention keeps what it
 * had. The tables share no field, so constants and power-ups can't overwrite each other.
 */
#include "app/protocol/ConstantsData.h"

#include <algorithm>
#include <iterator>
#include <utility>
#include <variant>

#include "app/protocol/StaticData.h"
#include "platform/data/Number.h"

namespace app::protocol {
namespace {

using C = ConstantsData;

// One row of the table. The variant takes its alternative from the member's own type, so a field
// that changes between the two integer widths in the header needs no edit here. A member of a
// fourth type needs a new alternative and an assign that accepts it.
struct Constant {
    std::string_view name;
    std::variant<std::int32_t C::*, std::int64_t C::*, std::string C::*> field;
};

// The names must match the server's letter for letter, as the lookup compares them exactly. Each
// name may stand here once: the search stops at the first match, so a second row with the same
// name would have no effect.
constexpr Constant table[] = {
    {"LEVEL_COMPLETION_STATE_GOAL_REACHED", &C::levelCompletionStatGoalReached},
    {"LEVEL_COMPLETION_STATE_NO_MORE_MOVES", &C::levelCompletionStateNoMoreMoves},
    {"LEVEL_COMPLETION_STATE_LEVEL_LEAVED", &C::levelCompletionStateLevelLeaved},
    {"TUTORIAL_COMPLETION_STATE_COMPLETED", &C::tutorialCompletionStateCompleted},
    {"TUTORIAL_COMPLETION_STATE_SKIPPED", &C::tutorialCompletionStateSkipped},
    {"TUTORIAL_COMPLETION_STATE_LEAVED", &C::tutorialCompletionStateLeaved},
    {"REGISTER_LIVES_COUNT", &C::registerLivesCount},
    {"REGISTER_GOLD_COUNT", &C::registerGoldCount},
    {"MAX_LIVES_COUNT", &C::maxLivesCount},
    {"LIVE_1_REGENERATION_TIMER", &C::live1RegenerationTimer},
    {"LIVE_2_REGENERATION_TIMER", &C::live2RegenerationTimer},
    {"LIVE_3_REGENERATION_TIMER", &C::live3RegenerationTimer},
    {"LIVE_4_REGENERATION_TIMER", &C::live4RegenerationTimer},
    {"LIVE_5_REGENERATION_TIMER", &C::live5RegenerationTimer},
    {"TUTORIAL_TYPE_SOFT", &C::tutorialTypeSoft},
    {"TUTORIAL_TYPE_HARD", &C::tutorialTypeHard},
    {"SOCIAL_GIFT_SOCIAL_EXP_REWARD", &C::socialGiftExp},
    {"SOCIAL_INVITE_SOCIAL_EXP_REWARD", &C::socialInviteExp},
    {"SOCIAL_GIFT_LIFE_REWARD", &C::socialGiftLife},
    {"FULL_LIFES_RESTORE_COST", &C::fullLifesRestoreCost},
    {"MOVES_RESTORE_COST", &C::movesRestoreCost},
    {"MOVES_RESTORE_COUNT", &C::movesRestoreCount},
    {"SOCIAL_GIFT_COOLDOWN", &C::socialGiftCooldown},
    {"SOCIAL_GIFT_LIMIT", &C::socialGiftLimit},
    {"SOCIAL_INVITE_COOLDOWN", &C::socialInviteCooldown},
    {"SOCIAL_INVITE_LIMIT", &C::socialInviteLimit},
    {"INAPP_PLATFORM_ANDROID", &C::inAppPlatformAndroid},
    {"INAPP_PLATFORM_IOS", &C::inAppPlatformIos},
    {"APP_STORE_LINK", &C::appStoreLink},
    {"GOOGLE_PLAY_LINK", &C::googleStoreLink},
    {"RATE_NO_DECISION", &C::rateUsNoDecision},
    {"RATE_ACCEPTED", &C::rateUsAccepted},
    {"RATE_REJECTED", &C::rateUsRejected},
    {"RATE_LATER", &C::rateUsLater},
    {"VADS_LIFE_COOLDOWN", &C::vadsLifeCooldown},
    {"VADS_MOVES_COOLDOWN", &C::vadsMovesCooldown},
    {"VADS_POWERUP_COOLDOWN", &C::vadsPowerUpCooldown},
    {"VADS_LIFE_REWARD", &C::vadsLifeReward},
    {"VADS_STATUS_UNAVAILABLE", &C::vadsStatusUnavailable},
    {"VADS_STATUS_UNAVAILABLE_BY_TIME", &C::vadsStatusUnavailableByTime},
    {"VADS_STATUS_AVAILABLE", &C::vadsStatusAvailable},
    {"REWARD_TYPE_GOLD", &C::rewardTypeGold},
    {"REWARD_TYPE_LIVE", &C::rewardTypeLive},
    {"REWARD_TYPE_MOVES", &C::rewardTypeMoves},
    {"REWARD_TYPE_POWER_UP_1", &C::rewardTypePowerUp1},
    {"REWARD_TYPE_POWER_UP_2", &C::rewardTypePowerUp2},
    {"REWARD_TYPE_POWER_UP_3", &C::rewardTypePowerUp3},
    {"REWARD_TYPE_POWER_UP_4", &C::rewardTypePowerUp4},
    {"REWARD_TYPE_POWER_UP_5", &C::rewardTypePowerUp5},
    {"REWARD_SOURCE_VADS_EXTRA_LIVE", &C::rewardSourceVadsExtraLive},
    {"REWARD_COLLECTED", &C::rewardCollected},
    {"REWARD_NOT_COLLECTED", &C::rewardNotCollected},
    {"GDPR_ACCEPT", &C::gdprAccept},
    {"GDPR_NOT_NEED", &C::gdprNotNeeded},
    {"GDPR_CHECK_NEED", &C::gdprCheckNeed},
    {"GDPR_CHECK_NONE", &C::gdprCheckNone},
    {"GDPR_WITHDRAW", &C::gdprWithdraw},
    {"CURRENCY", &C::resourceCurrency},
    {"COINS", &C::resourceCoins},
    {"MOVES", &C::resourceMoves},
    {"LIVES", &C::resourceLives},
    {"LIVES_REFILL", &C::resourceLivesRefill},
    {"POWERUP_TYPE_1", &C::resourcePowerupType1},
    {"POWERUP_TYPE_2", &C::resourcePowerupType2},
    {"POWERUP_TYPE_3", &C::resourcePowerupType3},
    {"POWERUP_TYPE_4", &C::resourcePowerupType4},
    {"POWERUP_TYPE_5", &C::resourcePowerupType5},
};

// Power-up ids come from the power-up records and not from named constants, hence a table apart.
// POWERUP_TYPE_1 to POWERUP_TYPE_5 above fill the resource fields, which are different members.
constexpr std::pair<std::string_view, std::int32_t C::*> powerUpIds[] = {
    {PowerUpData::RemoveOne, &C::powerUpRemoveOne}, {PowerUpData::RemoveLine, &C::powerUpRemoveLine},
    {PowerUpData::SwapTwo, &C::powerUpSwapTwo},     {PowerUpData::Remove3Area3x3, &C::powerUpRemove3Area3x3},
    {PowerUpData::Shuffle, &C::powerUpShuffle},
};

// Text can't fail to convert, so this returns true even for an empty value. Being no template, it
// wins over the one below for a string field.
bool assign(std::string& field, std::string_view value) {
    field = value;
    return true;
}

// Number is deduced from the field, so a cooldown of 64 bits is parsed as 64 bits and a count as
// 32.
template <class Number>
bool assign(Number& field, std::string_view value) {
    const auto number = platform::parseNumber<Number>(value);
    // Written only on success: a bad value leaves the earlier number, or the initial 0, in place.
    if (number) field = *number;
    return number.has_value();
}

}  // namespace

void ConstantsData::applyConstants(std::span<const ConstantData> constants, std::span<const PowerUpData> powerups,
                                   const Log& log) {
    // Constants are applied in input order, so of two with one name the last that parses wins.
    // applyConstant has to stand left of the log test: the other way round, a call without a log
    // would apply nothing.
    for (const ConstantData& constant : constants)
        if (!applyConstant(constant.name, constant.value) && log)
            log("The constant " + constant.name + " is no number: \"" + constant.value + '"');
    for (const PowerUpData& powerUp : powerups) applyPowerUpConstant(powerUp.type, powerUp.id);
}

bool ConstantsData::applyConstant(std::string_view name, std::string_view value) {
    const Constant* constant = std::ranges::find(table, name, &Constant::name);
    // A name without a row counts as success, so a constant that a newer server adds causes no log
    // line.
    if (constant == std::end(table)) return true;
    // The visit turns the stored member pointer into a reference to this object's field.
    // MAX_LIVES_COUNT, for example, reaches the numeric assign with maxLivesCount, while
    // APP_STORE_LINK reaches the string one.
    return std::visit([&](auto field) { return assign(this->*field, value); }, constant->field);
}

// If two power-ups of one type arrive, the later id stays. A type that matches no row changes
// nothing.
void ConstantsData::applyPowerUpConstant(std::string_view type, std::int32_t id) {
    for (const auto& [name, field] : powerUpIds)
        if (name == type) this->*field = id;
}

// The views point at string literals of the table, so they stay valid after the vector is gone.
// Power-up types are not among them.
std::vector<std::string_view> ConstantsData::names() {
    std::vector<std::string_view> names;
    for (const Constant& constant : table) names.push_back(constant.name);
    return names;
}

}  // namespace app::protocol
