/*
 * Turns moments of the game into named analytics events. The public methods choose names and
 * parameters, and all of them end in send, which passes the event to the Firebase client if there
 * is one. One step may send several events, because general reports and the funnels count it under
 * different names. Initialize also starts the Adjust client, which takes no part in these events;
 * release ends both.
 */
#include "app/services/AnalyticsService.h"

#include <algorithm>

#include "app/models/Records.h"
#include "app/services/DateText.h"
#include "framework/text/Format.h"
#include "platform/device/Device.h"
#include "platform/scene/World.h"

namespace app {
namespace {

// The last level, inclusive, for which the `tf_lvl` events are sent.
constexpr int lastFunnelLevel = 5;
constexpr int milestoneLevels[] = {10, 20, 30, 40, 50, 60, 70, 90, 100, 120};  // the reports know no 80 and no 110

}  // namespace

void AnalyticsService::initialize(BuildEnvironmentType environmentType, const ClientConfiguration& clientConfiguration,
                                  const AdjustConfiguration& adjustConfiguration) {
    // Makes a repeated start possible: the old wait is stopped before its client is replaced.
    release();
    // Both platform configurations are dereferenced without a test, so they must exist for the
    // running platform.
    _adjustClient.emplace(_attribution).initialize(*adjustConfiguration.getPlatformConfiguration());

    FirebaseAnalyticsClient& client = _firebaseClient.emplace(_analytics);
    // Connected before the client starts, so the signal cannot be missed. The flag is dropped:
    // `initialized` means that the attempt is over, not that it succeeded.
    client.initialized.connect(client, [this](bool) { initialized.raise(); });
    client.initialize(std::string(platform::nameOf(environmentType)),
                      std::to_string(clientConfiguration.getPlatformConfiguration()->buildNumber));
    // The wait runs as a routine on the host, and its handle is kept so that release can stop it.
    _waiting = _host.start(client.waitForInitialization(_host.world()));
}

void AnalyticsService::release() {
    // First, because the routine belongs to the client and must not run on after the client is
    // destroyed.
    if (_waiting) _waiting->stop();
    _firebaseClient.reset();
    _adjustClient.reset();
}

void AnalyticsService::sendInitialStart() {
    send("device", {{"device_name", _host.world().get<platform::Device>().facts().model}});
}

void AnalyticsService::sendLoadingState(LoadingStepType step) {
    switch (step) {
        // Start and finish each go out under two names, the middle steps under one; other steps
        // send nothing.
        case LoadingStepType::LoadingStarted: send("load_started"); return send("lf_loading_started");
        case LoadingStepType::LoadingProgress: return send("lf_progress_bar_loading");
        case LoadingStepType::LoadingFinished: send("load_finished"); return send("lf_progress_bar_finished");
        case LoadingStepType::ConnectionScreen: return send("lf_connect_screen");
        default: return;
    }
}

void AnalyticsService::sendNewPlayer(framework::LocalDateTime date) {
    // Sent as text, because a parameter holds either a text or a whole number.
    send("new_player", {{"DateTime", dateText("{0:0000}-{1:00}-{2:00} {3:HH:mm:ss}", date)}});
}

void AnalyticsService::sendTutorialBegin() {
    send("tutorial_begin");
    send("tf_lvl1_step1");
}

void AnalyticsService::sendLevelTutorialStepStarted(int level, int step) {
    // Level 2, step 3 gives `tf_lvl2_tut_step3_started`; level 6 gives nothing.
    sendInFunnel("tf_lvl{0}_tut_step{1}_started", level, step);
}

void AnalyticsService::sendLevelTutorialStepCompleted(int level, int step) {
    sendInFunnel("tf_lvl{0}_tut_step{1}_completed", level, step);
}

void AnalyticsService::sendLevelStarted(int level) {
    // Level 1 sends three events, levels 2 to 5 send two, and later levels send this one alone.
    sendOfLevel("level_started", level);
    if (level == 1) send("lf_level_1_started");
    sendInFunnel("tf_lvl{0}_started", level);
}

void AnalyticsService::sendLevelInitialTurnCompleted(int level) {
    sendInFunnel("tf_lvl{0}_initial_turn_completed", level);
}

void AnalyticsService::sendPowerupUsed(PowerUpType type, int levelId, int coins) {
    send("powerup_used", {{"item_name", std::string(platform::nameOf(type))},
                          {"level_id", std::to_string(levelId)},
                          {"coins_balance", std::to_string(coins)}});
}

void AnalyticsService::sendLevelCompleted(int level) {
    sendOfLevel("level_completed", level);
    // Level 10 adds `pf_lvl10_finished`, while level 80 is not in the list and adds nothing. The
    // milestones start above the funnel's last level, so no level sends both extras.
    if (std::ranges::count(milestoneLevels, level)) send(framework::format("pf_lvl{0}_finished", {level}));
    sendInFunnel("tf_lvl{0}_completed", level);
}

void AnalyticsService::sendStoreInteraction(const std::string& productId, const std::string& productName) {
    send("store_interaction", {{"productId", productId}, {"productName", productName}});
}

void AnalyticsService::sendSpendVirtualCurrency(const Purchase& purchase) {
    // The amount goes out as text, since a parameter has no type for fractions.
    send("spend_virtual_currency", {{"item_name", purchase.product.id},
                                    {"virtual_currency_name", purchase.product.tag},
                                    {"value", platform::Decimal::of(purchase.product.amount()).text()}});
}

void AnalyticsService::sendEarnVirtualCurrency(const std::string& currencyName, int currencyValue) {
    // The currency is the parameter's name, not its value: 50 of `coins` is sent as coins = 50.
    send("earn_virtual_currency", {{currencyName, currencyValue}});
}

void AnalyticsService::sendRateUsChoice(RateUsChoice choice) {
    // Any other choice is not reported.
    if (choice == RateUsChoice::Accept) send("rate_us_ok");
    if (choice == RateUsChoice::Later) send("rate_us_later");
}

void AnalyticsService::send(std::string_view name, const EventParameters& parameters) {
    // Before initialize and after release the event is dropped, not queued, so callers need no
    // check of their own.
    if (_firebaseClient) _firebaseClient->logEvent(name, parameters);
}

void AnalyticsService::sendOfLevel(std::string_view name, int level) {
    // The same level twice in two types: for level 7, `level` is the text 7 and `level_id` the
    // number 7. In powerup_used, `level_id` is a text.
    send(name, {{"level", std::to_string(level)}, {"level_id", level}});
}

void AnalyticsService::sendInFunnel(std::string_view pattern, int level, int step) {
    // Both numbers are handed over every time; a pattern without {1} simply does not use the step.
    if (level >= 1 && level <= lastFunnelLevel) send(framework::format(pattern, {level, step}));
}

}  // namespace app
