#include <optional>
#include <string>

#include "platform/program/Sight.h"
#include "tests/game/PlayedGame.h"
#include "tests/traveller/Traveller.h"

namespace {

// One new player, by touches alone, over several days and starts. He never has to buy anything in order to go on.
struct Journey : PlayedGame {
    Journey() { options.clear(); }

    void beginDay(int day) {
        begin({"--date", "2026-05-" + std::to_string(10 + day) + "T09:00", "--seed", std::to_string(day)});
        player.emplace(*program);
    }
    void restAt(int level) {
        player->travelTo(level);
        player->restInLobby();
    }
    void startLevel(const std::string& choices = "") {
        player->goUntil([&] { return player->sees("Buttons/Play"); });
        play(choices + "\n tap Buttons/Play \n wait for InGameWindow \n play 0");
    }
    int coins() { return app().player().coins; }

    void playTheFirstDays();
    void meetFriends();
    void loseAllLives();
    void goShopping();

    std::optional<Traveller> player;
};

void Journey::playTheFirstDays() {
    beginDay(1);
    restAt(6);
    EXPECT_EQ(coins(), 150 + 200 + 20) << "his own, the tutorial's reward and the first daily bonus";
    play(R"(
        tap LobbyWindow/Column/SettingsPanel/Settings
        tap Music
        tap GameSettingsPopup/Panel/Close
        wait for no GameSettingsPopup
    )");
    restAt(7);

    beginDay(2);
    restAt(7);
    EXPECT_TRUE(app().soundController.getMusicMute());
    EXPECT_EQ(countRequests("daily-bonuses/claim/"), 2);
    startLevel("tap Boosters/Line");
    EXPECT_EQ(countRequests("user_booster%5B%5D=1"), 1);
    restAt(9);
    startLevel();
    play("tap Powerups/RemoveOne \n touch 4,4 \n play 0");
    EXPECT_EQ(countRequests("level_consume_powerup"), 1);
    restAt(11);
}

void Journey::meetFriends() {
    play(R"(
        tap Social/SocialPoints
        tap Connect
        tap Sheet/Panel/Continue
        wait for no LoadingPopup
        wait for SendGift
        tap SendGift
        wait for GiftRow/Timer
    )");
    player->restInLobby();
    EXPECT_TRUE(app().player().hasSocialId());
}

void Journey::loseAllLives() {
    player->playsBadly = true;
    player->goUntil([&] { return player->sees("GetLivesPopup"); });
    player->playsBadly = false;
    EXPECT_EQ(app().player().lifes, 0);
    play(R"(
        tap GetLivesPopup/Panel/WatchVideo
        wait for VideoSheet
        wait 305
        tap Sheet/Panel/Close
        wait for RewardPopup
    )");
    EXPECT_EQ(app().player().lifes, 1);
    player->restInLobby();
    play("pause \n skip 6000 \n resume \n wait for Lifes/Icon \"5\"");
}

void Journey::goShopping() {
    const int before = coins();
    play("tap AddCoins \n tap gemwend.coins.1/Buy \n tap Sheet/Panel/Pay \n wait for PurchaseSuccessPopup");
    EXPECT_EQ(coins(), before + 100);
    player->restInLobby();
}

TEST_F(Journey, ToLevelTen) { playTheFirstDays(); }

// Too long for the sanitizers and for every day, so only .ci/run asks for it.
TEST_F(Journey, DISABLED_ToTheEndOfTheMap) {
    playTheFirstDays();
    beginDay(3);
    restAt(20);
    meetFriends();
    restAt(27);
    beginDay(4);
    restAt(27);
    loseAllLives();
    restAt(40);
    beginDay(6);
    restAt(50);
    beginDay(7);
    restAt(61);
    EXPECT_EQ(countRequests("purchase/") + countRequests("offers/accept"), 0);
    goShopping();

    beginDay(8);
    restAt(61);
    for (const app::Location& place : app().levelModel.locations)
        for (const app::Level& level : place.levels) EXPECT_TRUE(level.isCompleted()) << level.number;
}

TEST_F(Journey, IsTheSameFrameByFrameWithTheSameSeedAndDate) {
    const auto film = [&] {
        end();
        for (const auto& file : std::filesystem::directory_iterator(folder)) std::filesystem::remove_all(file);
        beginDay(1);
        std::vector<std::size_t> frames;
        const platform::Connection filming = world().frameEnd.connect([&] {
            std::size_t hash = 0;
            for (const platform::Visible* seen : world().root().findAll<platform::Visible>()) {
                const platform::Vec3 place = seen->object().worldPosition();
                hash = hash * 31 + std::hash<float>()(place.x + 3 * place.y + seen->object().rotation());
            }
            frames.push_back(hash);
        });
        player->travelTo(2);
        return frames;
    };
    EXPECT_TRUE(film() == film());
}

}  // namespace
