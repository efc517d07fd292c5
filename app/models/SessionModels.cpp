/*
 * Answers from memory what the session needs: the server's present time, the loading status, a
 * location's background, a tip, and whether to ask for a rating. Time comes from the world and
 * chance from the generator that were passed in. Environments, tips and rating levels are empty
 * until their setup has run, and the first two then give null. The pointers given out lead into
 * the models' own vectors, so they go stale when setup runs again.
 */
#include "app/models/SessionModels.h"

#include <algorithm>
#include <chrono>

#include "app/models/Bounded.h"
#include "app/models/Lookup.h"

namespace app {

using namespace framework::DateTimeUtils;

namespace {

template <class Item>
const Item* anyOf(const std::vector<Item>& items, platform::Rng& random) {
    // The empty case must be caught first, as there would be no element for an index to name.
    return items.empty() ? nullptr : &items[random.below(int(items.size()))];
}

std::chrono::year_month_day localDateOf(framework::DateTime moment) {
    return std::chrono::year_month_day(std::chrono::floor<std::chrono::days>(toLocal(moment)));
}

}  // namespace

std::int64_t localMilliseconds(framework::DateTime moment) { return (toLocal(moment) - yearOne).count(); }

void ServerModel::setServerTime(std::int64_t time) {
    // A time that says nothing leaves the last known one running.
    if (time <= 0) return;
    _serverTime = boundedSeconds(time);
    _lastServerTimeUpdate = localMilliseconds(getCurrentDateTime(_world));
}

std::int64_t ServerModel::getServerTime() const {
    // Only the time passed since the last word is added, in whole seconds: a server time of 1000
    // set at local 5,000 ms gives 1002 at 7,900 ms.
    return _serverTime + (localMilliseconds(getCurrentDateTime(_world)) - _lastServerTimeUpdate) / 1000;
}

void LoadingStatusModel::changeLoadingStatus(LoadingStatusType loadingStatus) {
    // Set before the signal, so that a listener who asks for the status gets the new one. Setting
    // the same status again signals too.
    _currentLoadingStatus = loadingStatus;
    _signals.loadingStatusChangedSignal.dispatch();
}

void EnvironmentModel::setup() {
    constexpr int locations = 12, withOwnColours = 6;
    inGameEnvironments.clear();
    for (int number = 1; number <= locations; ++number) {
        // Locations 7 to 12 share the sixth colours: location 9 gets ingame_back_header_9, but
        // cat_tint_6 and cat_rim_6.
        const std::string colours = std::to_string(std::min(number, withOwnColours));
        inGameEnvironments.push_back({number, "ingame_back_footer", "ingame_back_header_" + std::to_string(number),
                                      "cat_tint_" + colours, "cat_rim_" + colours});
    }
}

const InGameEnvironment* EnvironmentModel::getInGameEnvironmentByNumber(int number) const {
    return findBy(inGameEnvironments, &InGameEnvironment::number, number);
}

const InGameEnvironment* EnvironmentModel::getInGameEnvironmentRandom() const {
    return anyOf(inGameEnvironments, _random);
}

void TipsModel::setup() {
    tips = {{"ld_hint4"}, {"ld_hint3"}, {"ld_hint2"}, {"ld_hint1"},
            {"ld_hint7"}, {"ld_hint6"}, {"ld_hint8"}, {"ld_hint5"}};
}

const TipsModel::Tip* TipsModel::getRandomTip(bool notLast) {
    // The last tip is kept by key, as a pointer would not outlive a new setup. With a single tip
    // nothing is excluded, or the loop below would never end.
    const Tip* last = notLast && tips.size() > 1 ? findBy(tips, &Tip::key, _lastTip) : nullptr;
    const Tip* tip = anyOf(tips, _random);
    while (last && tip == last) tip = anyOf(tips, _random);
    if (tip) _lastTip = tip->key;
    return tip;
}

bool RateUsModel::hasRateUsLevel(int levelNumber) const { return std::ranges::count(rateUsLevels, levelNumber) > 0; }

// The largest number is taken, so the order of the list doesn't matter. An empty list has no
// maximum and gives 0.
int RateUsModel::lastRateUsLevelNumber() const { return rateUsLevels.empty() ? 0 : std::ranges::max(rateUsLevels); }

bool RateUsModel::checkRateUsShowingDate(std::int64_t rateUsTimestamp) const {
    const auto asked = localDateOf(momentOf(rateUsTimestamp / 1000));
    const auto today = localDateOf(getCurrentDateTime(_world));
    return asked.year() < today.year() || asked.month() < today.month() || asked.day() < today.day();
}

bool RateUsModel::checkRateUs(int levelNumber, const LevelResult* levelResult, RateUsChoice rateUsChoice,
                              std::int64_t rateUsTimestamp) const {
    const bool isGoodMoment = levelResult && levelResult->amountStars == 3 && levelResult->isNewRecord;
    // With levels 9, 12 and 17, level 12 fits, 13 doesn't, and 17 and everything above it do.
    const bool isRateUsLevel = hasRateUsLevel(levelNumber) || levelNumber >= lastRateUsLevelNumber();
    // A player who has made a choice other than Later is not asked again.
    const bool mayBeAsked = rateUsChoice == RateUsChoice::None ||
                            (rateUsChoice == RateUsChoice::Later && checkRateUsShowingDate(rateUsTimestamp));
    return isGoodMoment && isRateUsLevel && mayBeAsked;
}

}  // namespace app
