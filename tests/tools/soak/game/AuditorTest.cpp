#include <gmock/gmock.h>
#include <stdexcept>
#include <string>
#include <utility>

#include "platform/data/Json.h"
#include "platform/data/Resources.h"
#include "tools/soak/game/Auditor.h"

namespace {

using namespace tools;
using Kind = Entry::Kind;
using testing::HasSubstr;
using testing::ThrowsMessage;

// A soak that finds nothing proves something only if its books can object.
struct AuditorTest : testing::Test {
    void read(Kind kind, std::string subject = {}, std::string detail = {}) {
        auditor.read({.kind = kind, .time = 1'000'000, .subject = std::move(subject), .detail = std::move(detail)});
    }
    void carryOut(const std::string& operation, std::string form = {}) {
        read(Kind::Sent, operation, std::move(form));
        read(Kind::Answered, operation, "{}");
    }
    void logIn() {
        carryOut("login");
        read(Kind::LoggedIn, {}, platform::toJson(player));
    }
    void expectObjectionAtLogin(const std::string& text) {
        EXPECT_THAT([&] { logIn(); }, ThrowsMessage<std::runtime_error>(HasSubstr(text)));
    }

    const server::Content content = server::Content::load(platform::assetsFolder(), 60);
    const int priceOfMoves = content.constants.movesRestoreCost;
    Auditor auditor{content, {.unlockedLevel = 2, .coins = 1000}};
    Belongings player{1000, 5, 2, {0, 0, 0, 0, 0}, {0, 0, 0}, {2}};
};

TEST_F(AuditorTest, ObjectsToAPurchaseThatIsChargedTwice) {
    carryOut("purchase/moves");
    player.coins -= priceOfMoves;
    logIn();
    player.coins -= priceOfMoves;
    expectObjectionAtLogin("the deeds add up to");
}

TEST_F(AuditorTest, ObjectsToCoinsThatNobodyMeantToSpend) {
    const auto buy = [&](const std::string& number) {
        read(Kind::Sent, "purchase/moves", "purchase_number=" + number);
    };
    const auto press = [&] { read(Kind::Step, "# OutOfMovesPopup/Panel/PlayOn"); };
    const auto expectObjection = [&](const std::string& number) {
        EXPECT_THAT([&] { buy(number); },
                    ThrowsMessage<std::runtime_error>(HasSubstr("nobody meant to press a price")));
    };
    press();
    buy("1");
    expectObjection("1");
    press();
    buy("1");  // its answer was lost
    buy("2");  // and he has seen since what it brought
    expectObjection("3");
    read(Kind::Step, "tap AddCoins\ntap ShopOfferItem/Buy");
    buy("3");
}

TEST_F(AuditorTest, ALossCostsOneLifeHoweverOftenItIsRecorded) {
    carryOut("level/start/2");
    for (int i = 0; i < 2; ++i) carryOut("level/record", "level_id=2&stars=0&score=0&completion_state=2");
    player.lives = 4;
    logIn();
    player.lives = 3;
    expectObjectionAtLogin("the deeds add up to");
}

TEST_F(AuditorTest, ARequestThatAKillLeftOpenCountsEitherWayUntilALoginHasTold) {
    read(Kind::Sent, "purchase/moves");
    auditor.beginStart(0);
    player.coins -= priceOfMoves;
    logIn();
    player.coins += priceOfMoves;
    expectObjectionAtLogin("the deeds add up to");
}

TEST_F(AuditorTest, ObjectsToAWinThatWasShownAndIsLost) {
    read(Kind::WinShown, {}, platform::toJson(Win{2, 500, 1}));
    expectObjectionAtLogin("is lost");
}

TEST_F(AuditorTest, ObjectsToAWinWithoutABoardAndAPaymentWithoutACredit) {
    EXPECT_THROW(carryOut("level/record", "level_id=2&stars=1&score=500&completion_state=1"), std::runtime_error);
    auditor.beginStart(1);
    EXPECT_THROW(read(Kind::Settled), std::runtime_error);
}

}  // namespace
