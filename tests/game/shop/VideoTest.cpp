#include "framework/device/SoundManager.h"
#include "tests/game/shop/Shopping.h"

namespace {

constexpr const char* toItsEnd = "wait 305 \n tap Sheet/Panel/Close";

struct Video : Shopping {
    using Shopping::askForLives, Shopping::askForPowerUp, Shopping::runOutOfMoves;

    void start() { play("wait for WatchVideo \n wait 90 \n tap WatchVideo \n wait for VideoSheet \n wait 5"); }
    bool isSilent() {
        const auto& player = world().root().find<framework::SoundManager>()->sfxPlayer;
        return player->object().get<platform::AudioSource>()->volume == 0;
    }
};

struct Sponsor {
    const char* name;
    void (*open)(Video& game);
    const char *popup, *request;
};
const Sponsor sponsors[] = {
    {"Lives", [](Video& game) { game.askForLives(); }, "GetLivesPopup", "vads_extralive_accept"},
    {"Moves", [](Video& game) { game.runOutOfMoves(); }, "OutOfMovesPopup", "vads_moves_accept"},
    {"PowerUp", [](Video& game) { game.askForPowerUp(); }, "PowerupPurchasePopup", "vads_powerup_accept"},
};
struct EveryVideo : Video, testing::WithParamInterface<Sponsor> {
    void SetUp() override { GetParam().open(*this); }
    int goods() {
        return app().player().lifes + app().powerUpModel.getPowerUpAmount(powerUp) + (isForMoves() ? movesLeft() : 0);
    }
    // After a message. A level that has ended must not be left without its popup.
    void comeBack() {
        if (isForMoves()) return play("wait 40 \n expect OutOfMovesPopup \n expect no LoadingPopup");
        expectNoPopup();
        GetParam().name == std::string_view("Lives") ? ui().showGetLivesPopup() : ui().showPowerupPurchasePopup();
    }
    bool isForMoves() const { return GetParam().name == std::string_view("Moves"); }
};

TEST_P(EveryVideo, EarnsItsRewardOnlyWhenItIsWatchedToItsEnd) {
    const int before = goods();
    start();
    EXPECT_TRUE(isSilent());
    play("key Escape \n wait for no VideoSheet \n wait 30 \n expect " + std::string(GetParam().popup));
    EXPECT_FALSE(isSilent());
    EXPECT_EQ(countRequests(GetParam().request), 0);

    start();
    play(toItsEnd);
    play("tap RewardPopup/Panel/Okay");
    expectNoPopup();
    EXPECT_FALSE(isSilent());
    EXPECT_EQ(countRequests(GetParam().request), 1);
    EXPECT_EQ(goods(), before + (isForMoves() ? 5 : 1));
    if (!isForMoves()) expectTheServerAgrees();
}

TEST_P(EveryVideo, IsFollowedToItsEndWhenItsPopupIsCovered) {
    const int before = goods();
    start();
    ui().showGeneralErrorPopup();
    play(toItsEnd);
    play("tap RewardPopup/Panel/Okay \n tap InformationPopup/Panel/Okay");
    EXPECT_FALSE(isSilent());
    EXPECT_EQ(goods(), before + (isForMoves() ? 5 : 1));
    if (isForMoves()) expectNoPopup();
}

TEST_P(EveryVideo, AClaimThatFailsIsTold) {
    for (const Trouble trouble : {Trouble::Refused, Trouble::LostRequest}) {
        start();
        playWith(trouble, GetParam().request, toItsEnd);
        play(trouble == Trouble::Refused ? "tap InformationPopup/Panel/Okay" : "tap TryAgain");
        comeBack();
    }
}

TEST_P(EveryVideo, OneWhoseAnswerIsLostIsMadeUpForByTheNext) {
    const int before = goods();
    start();
    playWith(Trouble::LostAnswer, GetParam().request, toItsEnd);
    play("tap TryAgain");
    comeBack();
    start();
    play(toItsEnd);
    play("tap RewardPopup/Panel/Okay");
    expectNoPopup();
    EXPECT_EQ(goods(), before + (isForMoves() ? 5 : 1));
    if (!isForMoves()) expectTheServerAgrees();
}

INSTANTIATE_TEST_SUITE_P(For, EveryVideo, testing::ValuesIn(sponsors),
                         [](const auto& info) { return std::string(info.param.name); });

TEST_F(Video, OneThatIsNotReadySaysSo) {
    orderFaults(R"({"video": "NeverReady"})");
    askForLives();
    play("tap WatchVideo \n tap InformationPopup/Panel/Okay \n wait for GetLivesPopup");
}

TEST_F(Video, IsOfferedForItsOwnPowerUpOnly) {
    askForPowerUp();
    play("expect WatchVideo \n tap PowerupPurchasePopup/Panel/Close \n wait for no PowerupPurchasePopup");
    const bool isHammer = powerUp == app::PowerUpType::RemoveOne;
    app().purchaseModel.setCurrentPurchase(app().purchaseModel.getPurchaseByType(
        isHammer ? app::VirtualResourceType::PowerupShuffle : app::VirtualResourceType::PowerupRemoveOne));
    ui().showPowerupPurchasePopup();
    play("expect no WatchVideo");
    EXPECT_EQ(platform::findActive(world(), "ResourceItem").size(), 1u) << "nothing is left of the one before";
}

}  // namespace
