#include "tools/soak/game/Auditor.h"

#include <algorithm>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>

#include "app/protocol/NetworkRequests.h"
#include "app/protocol/ResponseStatus.h"
#include "app/protocol/Responses.h"
#include "platform/data/Json.h"
#include "server/rules/Form.h"

namespace tools {

namespace Name = app::protocol::NetworkRequests;
using platform::fromJson;
using platform::toJson;

// The buttons that spend coins.
constexpr std::string_view prices[] = {"GetLivesPopup/Panel/Refill", "OutOfMovesPopup/Panel/PlayOn", "Panel/Purchase",
                                       "OfferPopup/Panel/Buy", "ShopOfferItem/Buy"};

Auditor::Auditor(const server::Content& content, const HeadStart& start)
    : _content(content), _versions{{Books(content, start)}}, _won(start.wins()) {}

// A request that a kill has left unanswered may have been carried out or not. The next logins tell which.
void Auditor::beginStart(int paymentsMade) {
    _paymentsDue = paymentsMade;
    if (const std::optional<Entry> request = std::exchange(_unanswered, {})) {
        for (Version version : std::vector(_versions)) {
            Books without = version.books;
            without.passTime(request->time);
            version.books.enter(request->subject, request->detail, request->time);
            if (version.books != without) _versions.push_back(std::move(version));
        }
    }
}

void Auditor::read(const Entry& entry) {
    switch (entry.kind) {
        case Entry::Kind::Step: return noteStep(entry.subject);
        case Entry::Kind::Sent: return checkRequest(entry);
        case Entry::Kind::Answered: return enterReply(entry);
        case Entry::Kind::Won: return _won.push_back(fromJson<Win>(entry.detail));
        case Entry::Kind::WinShown: return _shown.push_back(fromJson<Win>(entry.detail));
        case Entry::Kind::LoggedIn: return checkLogin(entry);
        case Entry::Kind::Settled: return checkPayments();
        default: return;
    }
}

void Auditor::noteStep(const std::string& step) {
    const auto isAimedAt = [&](std::string_view button) {
        const bool isByScript = step.find("tap " + std::string(button)) != step.npos;
        return isByScript || (step.starts_with("# ") && step.ends_with(button));
    };
    _meansToPay |= std::ranges::any_of(prices, isAimedAt);
}

// Coins are spent only by who means to press a price, and once for each press. Whoever asks again after a lost answer
// has pressed again too, and what he has paid for and seen since is bought anew with that same press.
void Auditor::checkPurchase(const Entry& request) {
    const server::Form form(request.detail);
    const bool isOffer = request.subject.starts_with(Name::BuyOfferWithPremiumCurrencyApiKey);
    if (!isOffer && !form.has("purchase_number")) return;
    if (!_meansToPay) throw std::runtime_error(request.subject + " spends coins, and nobody meant to press a price");
    if (_purchases.insert(isOffer ? request.subject : form.text("purchase_number")).second) _meansToPay = false;
}

void Auditor::checkRequest(const Entry& request) {
    _unanswered = request;
    checkPurchase(request);
    if (request.subject != Name::LevelRecord) return;
    const server::Form form(request.detail);
    const Win claimed{form.number("level_id"), form.number("score"), form.number("stars")};
    const bool isWin = form.number("completion_state") == _content.constants.levelCompletionStatGoalReached;
    if (isWin && std::ranges::count(_won, claimed) == 0)
        throw std::runtime_error("a win is recorded that no board has seen: " + toJson(claimed));
}

void Auditor::enterReply(const Entry& reply) {
    const Entry request = std::exchange(_unanswered, {}).value();
    if (reply.isError()) {
        if (fromJson<app::protocol::ErrorResponse>(reply.detail).id != app::protocol::ResponseStatus::BadRequest)
            return;
        throw std::runtime_error("the server can make no sense of " + request.subject + ": " + reply.detail);
    }
    const std::int64_t serverTime = fromJson<app::protocol::PingResponse>(reply.detail).timestamp;
    for (auto& [books, sinceLogin] : _versions) {
        books.enter(request.subject, request.detail, serverTime != 0 ? serverTime : request.time);
        books.learnIds(reply.detail);
        if (request.subject == Name::Login || request.subject == Name::LoginFacebook) sinceLogin.clear();
        if (sinceLogin.empty() || sinceLogin.back() != books) sinceLogin.push_back(books);
    }
}

void Auditor::checkLogin(const Entry& login) {
    const auto seen = fromJson<Belongings>(login.detail);
    const auto agrees = [&](Books books) {
        if (books.belongings() == seen) return true;
        books.passTime(login.time);
        return books.belongings() == seen;
    };
    const Belongings expected = _versions.front().books.belongings();
    std::erase_if(_versions, [&](const Version& version) { return std::ranges::none_of(version.sinceLogin, agrees); });
    if (_versions.empty())
        throw std::runtime_error("after the login the game has\n  " + login.detail + "\nbut the deeds add up to\n  " +
                                 toJson(expected));

    for (const Win& win : std::exchange(_shown, {})) {
        std::erase_if(_versions, [&](const Version& version) { return version.books.scoreOn(win.level) < win.score; });
        if (_versions.empty()) throw std::runtime_error("a win that the victory popup showed is lost: " + toJson(win));
    }
}

// That none was credited twice, the coins show at the next login.
void Auditor::checkPayments() const {
    const auto isCredited = [&](const Version& version) { return version.books.paymentsCredited() >= _paymentsDue; };
    if (std::ranges::none_of(_versions, isCredited))
        throw std::runtime_error("of " + std::to_string(_paymentsDue) + " payments one was never credited");
}

}  // namespace tools
