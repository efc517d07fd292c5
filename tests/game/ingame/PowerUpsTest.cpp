#include <string>
#include <utility>

#include "tests/game/ingame/PlayedLevel.h"

using app::PowerUpType;

namespace {

constexpr const char* charge = "level_consume_powerup";
constexpr int openBoard = 25;

class PowerUps : public PlayedLevel {
protected:
    PowerUps() {
        enter(openBoard);
        givePowerUps(2);
    }

    int stock(PowerUpType type = PowerUpType::RemoveOne) { return app().powerUpModel.getPowerUpAmount(type); }
    int score() { return game().target().score(); }
};

}  // namespace

TEST_F(PowerUps, EachIsChargedOnceAndActsWhenTilmoDoes) {
    int charges = 0;
    for (const auto& [name, use] : {std::pair<std::string, std::string>{"RemoveOne", "touch 4,4"},
                                    {"RemoveLine", "swap 4,3 4,4"},
                                    {"SwapTwo", "touch 2,1 \n touch 4,6"},
                                    {"Remove3Area3x3", "touch 4,4"},
                                    {"Shuffle", "touch 4,4"}}) {
        SCOPED_TRACE(name);
        std::string lastEvent, eventAtUse = "never used";
        const auto watching = window().characterController->skeletonAnimator->happened.connect(
            [&](const auto&, const std::string& event) { lastEvent = event; });
        const auto acting = events().inputProcessSuccessSignal.connect([&](const auto&) { eventAtUse = lastEvent; });
        play("tap Powerups/" + name + "\n expect " + name + "/Active/Chosen \n" + use + "\n wait 2");
        EXPECT_EQ(eventAtUse, "never used");
        play("play 0 \n expect " + name + "/Count \"1\" \n expect no Chosen");
        EXPECT_NE(eventAtUse, "never used");
        EXPECT_EQ(countRequests(charge), ++charges);
    }
    EXPECT_EQ(game().target().limitation.howMuchTake(), 0) << "they cost no move";
}

TEST_F(PowerUps, WhatIsPutAwayUnusedIsFreeAlsoOffline) {
    play("tap Powerups/RemoveOne \n tap Powerups/RemoveOne \n expect no Chosen");
    play("offline \n tap Powerups/RemoveOne \n expect Chosen");
    restart();
    play("expect no Chosen");
    EXPECT_EQ(stock(), 2);
    EXPECT_EQ(countRequests(charge), 0);
}

TEST_F(PowerUps, WhoPaysIsSettledAtTheApproval) {
    play("tap Powerups/RemoveOne \n touch 4,4 \n wait 3 \n offline \n wait for no Chosen \n online \n play 0");
    EXPECT_EQ(stock(), 1) << "the server has charged it, and the network went afterwards";

    play("tap Powerups/RemoveOne \n tap Powerups/Shuffle \n offline \n touch 4,4 \n online \n play 0");
    EXPECT_EQ(stock(PowerUpType::Shuffle), 1) << "taken up in place of another, and the network came back";
    EXPECT_EQ(stock(), 1);
    EXPECT_EQ(countRequests(charge), 1);
}

TEST_F(PowerUps, AChargeThatIsAnsweredWhenTheLevelHasBegunAnewShowsOnTheBar) {
    bool isLate = true;
    befall(charge, {.isLate = [&] { return isLate; }});
    play("tap Powerups/RemoveOne \n touch 4,4 \n wait 5");
    restart();
    play("expect RemoveOne/Count \"2\"");
    isLate = false;
    play("wait 5 \n expect RemoveOne/Count \"1\"");
}

TEST_F(PowerUps, MaintenanceKeepsTheStockAndARefusalEmptiesIt) {
    refuse(charge, maintenance);
    play("tap Powerups/RemoveOne \n touch 4,4 \n wait for InformationPopup \n wait 30 \n key Escape");
    play("wait for no Chosen \n play 0");
    EXPECT_EQ(stock(), 2);

    refuse(charge, 100);
    play("tap Powerups/RemoveOne \n touch 4,4 \n wait for no Chosen \n play 0");
    EXPECT_EQ(stock(), 0);
    EXPECT_EQ(score(), 0);

    play("tap Powerups/RemoveOne \n wait for PowerupPurchasePopup \n expect no Chosen");
    EXPECT_EQ(app().purchaseModel.currentPurchase(),
              app().purchaseModel.getPurchaseByType(app::VirtualResourceType::PowerupRemoveOne));
}

TEST_F(PowerUps, AVideoIsOfferedForTheNamedOneIfHeHasNoneAndHasPlayedTheLevelBefore) {
    for (PowerUpType type : {PowerUpType::Shuffle, PowerUpType::SwapTwo})
        app().playerPowerupChangedSignal.dispatch(type, 0);
    const auto name = [&](PowerUpType type) {
        app().vadsExtraPowerUpActivationSignal.dispatch(type != PowerUpType::None, type);
    };
    name(PowerUpType::Shuffle);
    play("expect no Video");
    app().levelModel.getLevel(openBoard)->ensureResult().playedTimes = 1;
    name(PowerUpType::Shuffle);
    play("expect Shuffle/Active/Add/Video");
    name(PowerUpType::SwapTwo);
    play("expect SwapTwo/Active/Add/Video \n expect no Shuffle/Active/Add/Video");
    name(PowerUpType::RemoveOne);
    play("expect no Video");
    name(PowerUpType::None);
    play("expect no Video");

    name(PowerUpType::Shuffle);
    befall("vads_powerup_activate", {.isLate = [] { return true; }});
    load(openBoard);
    app().playerPowerupChangedSignal.dispatch(PowerUpType::Shuffle, 0);  // the sign shows only where none is left
    play("expect no Video");
}
