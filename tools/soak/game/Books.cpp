#include "tools/soak/game/Books.h"

#include <algorithm>
#include <utility>

#include "app/protocol/Describe.h"
#include "app/protocol/NetworkRequests.h"
#include "app/protocol/UserData.h"
#include "platform/data/Json.h"
#include "server/rules/Form.h"

namespace tools {

struct PaidOrder {
    std::string orderId, productId;
};
DESCRIBE_RECORD(PaidOrder, (orderId, productId))

namespace {

namespace Name = app::protocol::NetworkRequests;
using namespace app::protocol;
using platform::fromJson;
using server::findBy;
using server::findById;
using server::Item;

Item powerUp(int id) { return Item(int(Item::RemoveOne) + id - 1); }
Item booster(int id) { return Item(int(Item::BoosterLine) + id - 1); }

// One record, a list of them, or null.
template <class Record>
std::vector<Record> recordsOf(std::string_view json) {
    return json.starts_with('{') ? std::vector{fromJson<Record>(json)} : fromJson<std::vector<Record>>(json);
}

}  // namespace

std::vector<Win> HeadStart::wins() const {
    std::vector<Win> wins;
    for (int level = 1; level < unlockedLevel; ++level) wins.push_back({level, 1000, 1 + level % 3});
    return wins;
}

Books::Books(const server::Content& content, const HeadStart& start) : _content(&content) {
    _stock[Item::Lives] = content.constants.registerLivesCount;
    _stock[Item::Coins] = start.unlockedLevel > 1 ? start.coins : content.constants.registerGoldCount;
    for (const Win& win : start.wins()) {
        _best[win.level] = win;
        _tutorials.insert(win.level);
    }
    for (const BoosterData& data : content.staticData.boosters)
        if (data.open_level <= start.unlockedLevel) _openBoosters.insert(data.id);
}

void Books::enter(std::string_view operation, std::string_view sent, std::int64_t time) {
    passTime(time);
    const server::Form form(sent);
    const StaticData& prices = _content->staticData;
    const ConstantsData& constants = _content->constants;
    const auto id = [&] { return std::stoi(std::string(operation.substr(operation.rfind('/') + 1))); };

    // A purchase whose answer was lost is repeated under its number.
    const std::string number = form.has("purchase_number") ? form.text("purchase_number") : "";
    if (_purchases.contains(number)) return;
    const auto buy = [&](int price, Item item, int count) {
        if (_stock[Item::Coins] < price) return;
        give(Item::Coins, -price);
        give(item, count);
        if (!number.empty()) _purchases.insert(number);
    };

    if (operation == Name::Login || operation == Name::LoginFacebook) {
        if (scoreOn(1) == 0) startLevel(1, {});
    } else if (operation.starts_with(Name::StartLevel)) {
        startLevel(id(), form.numbers("user_booster[]"));
    } else if (operation == Name::LevelRecord) {
        recordLevel(form);
    } else if (operation == Name::LevelConsumePowerUp) {
        give(powerUp(form.number("powerup_id")), -1);
    } else if (operation == Name::TutorialRecord) {
        recordTutorial(form.number("tutorial_id"), form.number("powerup_count"));
    } else if (operation == Name::TutorialReward) {
        claimReward(form.number("tutorial_reward_id"));
    } else if (operation == Name::SocialRewardClaim) {
        claimReward(form.number("social_reward_id"));
    } else if (operation == Name::SocialGiftAccept) {
        if (isFirstClaim(form.number("social_gift_id"))) give(Item::Lives, constants.socialGiftLife);
    } else if (operation.starts_with(Name::ClaimDailyBonus)) {
        if (isFirstClaim(id())) give(_content->dailyBonuses[_dailyBonuses++ % _content->dailyBonuses.size()]);
    } else if (operation == Name::VadsExtraliveAccept) {
        if (isNewVideo(_nextLifeVideo, constants.vadsLifeCooldown))
            give(Item::Lives, _content->videoReward(constants.rewardTypeLive).value);
    } else if (operation == Name::VadsExtraPowerUpAccept && _videoPowerUp != 0) {
        if (isNewVideo(_nextPowerUpVideo, constants.vadsPowerUpCooldown))
            give(powerUp(_videoPowerUp), _content->videoReward(_content->rewardTypeOfPowerUp(_videoPowerUp)).value);
    } else if (operation.starts_with(Name::PurchasePowerUp)) {
        const PowerUpData& goods = *findById(prices.powerups, id());
        buy(goods.condition_gold, powerUp(goods.id), goods.reward_count);
    } else if (operation.starts_with(Name::BuyBooster)) {
        const BoosterData& goods = *findById(prices.boosters, id());
        buy(goods.condition_gold, booster(goods.id), goods.reward_count);
    } else if (operation == Name::PurchaseLifes) {
        if (_stock[Item::Lives] < constants.maxLivesCount) buy(constants.fullLifesRestoreCost, Item::LivesRefill, 1);
    } else if (operation == Name::PurchaseMoves) {
        buy(constants.movesRestoreCost, Item::Coins, 0);
    } else if (operation.starts_with(Name::BuyOfferWithPremiumCurrencyApiKey) && isFirstClaim(id())) {
        const server::Offer& offer = *findById(_content->offers, _offers.at(id()));
        give(Item::Coins, -offer.coins);
        give(offer.holds);
    } else if (form.has("receipt")) {
        creditOrder(form);
    }
}

void Books::learnIds(std::string_view reply) {
    platform::JsonReader reader(reply);
    reader.beginObject();
    for (std::string key; reader.nextKey(key);) {
        const std::string_view value = reader.skip();
        if (key == "gamestate") learnIds(value);
        if (key == "offers")
            for (const auto& held : recordsOf<UserOfferData>(value)) _offers[held.id] = held.offer.id;
        if (key == "user_tutorial_rewards")
            for (const auto& reward : recordsOf<UserTutorialReward>(value))
                _rewards[reward.id] = {{Item::Coins, findById(_content->tutorials, reward.tutorial_id)->reward_gold}};
        if (key == "social_rewards")
            for (const auto& reward : recordsOf<UserSocialRewardData>(value)) {
                const SocialRewardData& listed =
                    *findById(_content->staticData.social_rewards, reward.social_reward_id);
                _rewards[reward.id] = {{Item::Coins, listed.reward_gold}, {Item::Lives, listed.reward_life}};
                for (const auto& units : listed.powerup)
                    _rewards[reward.id][powerUp(units.powerup_id)] = units.powerup_count;
            }
        if (key == "vads_power_up_data")
            for (const auto& video : recordsOf<UserVadsExtraPowerUpData>(value)) _videoPowerUp = video.power_up_id;
    }
}

void Books::passTime(std::int64_t now) {
    _now = now;
    int& lives = _stock[Item::Lives];
    while (lives < _content->constants.maxLivesCount && _lifeSince + _content->secondsToLife(lives + 1) <= now)
        _lifeSince += _content->secondsToLife(++lives);
}

Belongings Books::belongings() const {
    auto stock = _stock;
    for (int id : _spentOnPlay) ++stock[booster(id)];  // if the play gets no record they come back
    Belongings all{.coins = stock[Item::Coins], .lives = stock[Item::Lives], .unlockedLevel = unlockedLevel()};
    for (const PowerUpData& data : _content->staticData.powerups) all.powerUps.push_back(stock[powerUp(data.id)]);
    for (const BoosterData& data : _content->staticData.boosters) all.boosters.push_back(stock[booster(data.id)]);
    for (const auto& [level, win] : _best) all.stars.push_back(win.stars);
    return all;
}

// The boosters of a play that was never recorded come back.
void Books::startLevel(int level, const std::vector<int>& boosters) {
    for (int id : std::exchange(_spentOnPlay, {})) give(booster(id), 1);
    _openLevel = level;
    for (int id : boosters) {
        if (!_openBoosters.contains(id) || _stock[booster(id)] == 0) continue;
        give(booster(id), -1);
        _spentOnPlay.push_back(id);
    }
}

void Books::recordLevel(const server::Form& form) {
    const Win result{form.number("level_id"), form.number("score"), form.number("stars")};
    const bool isWin = form.number("completion_state") == _content->constants.levelCompletionStatGoalReached;
    if (result.level == _openLevel) {
        _openLevel = 0;
        _spentOnPlay.clear();
        if (!isWin) give(Item::Lives, -1);
    }
    if (isWin && result.score > scoreOn(result.level)) _best[result.level] = result;
    for (const BoosterData& data : _content->staticData.boosters)
        if (data.open_level <= unlockedLevel() && _openBoosters.insert(data.id).second)
            give(booster(data.id), data.reward_count);
}

void Books::recordTutorial(int id, int spent) {
    const TutorialData& tutorial = *findById(_content->tutorials, id);
    const int lent = tutorial.reward_perma_powerup_count;
    if (_tutorials.insert(id).second && lent > 0)
        give(powerUp(tutorial.reward_perma_powerup_id), lent - std::clamp(spent, 0, lent));
}

void Books::claimReward(int id) {
    if (_rewards.contains(id) && isFirstClaim(id))
        for (const auto& [item, count] : _rewards[id]) give(item, count);
}

// One within the cooldown makes up for a lost answer.
bool Books::isNewVideo(std::int64_t& next, int cooldown) const {
    if (_now < next) return false;
    next = _now + cooldown;
    return true;
}

void Books::creditOrder(const server::Form& form) {
    const auto order = fromJson<PaidOrder>(form.base64("receipt"));
    if (!_orders.insert(order.orderId).second) return;
    if (const auto* pack =
            findBy(_content->staticData.shop, &ShopData::product_id, _content->product(order.productId)->id))
        give(Item::Coins, pack->gold + pack->gold_bonus);
    else
        give(findBy(_content->offers, &server::Offer::product, order.productId)->holds);
}

void Books::give(Item item, int count) {
    const int mostLives = _content->constants.maxLivesCount;
    if (item == Item::LivesRefill) return give(Item::Lives, mostLives);
    int& held = _stock[item];
    if (item == Item::Lives && held == mostLives) _lifeSince = _now;
    held = item == Item::Lives ? std::clamp(held + count, 0, mostLives) : held + count;
}

void Books::give(const server::Bundle& bundle) {
    for (const auto& [item, count] : bundle) give(item, count);
}

int Books::unlockedLevel() const {
    int level = 1;
    while (level < _content->lastLevel && scoreOn(level) > 0) ++level;
    return level;
}

}  // namespace tools
