#pragma once

#include <optional>
#include <set>
#include <string>
#include <vector>

#include "tools/soak/game/Books.h"

namespace tools {

// Reads the journal of one player over all his starts, keeps his books, and holds the game against them. What is
// wrong it throws as a std::runtime_error.
class Auditor {
public:
    Auditor(const server::Content& content, const HeadStart& start);

    void beginStart(int paymentsMade);  // at the practice store, so far
    void read(const Entry& entry);

private:
    // One way in which things may have gone.
    struct Version {
        Books books;
        std::vector<Books> sinceLogin;  // the models may lag: any of these is right
    };

    void noteStep(const std::string& step);
    void checkRequest(const Entry& request);
    void checkPurchase(const Entry& request);
    void enterReply(const Entry& reply);
    void checkLogin(const Entry& login);
    void checkPayments() const;

    const server::Content& _content;
    std::vector<Version> _versions;
    std::optional<Entry> _unanswered;
    std::vector<Win> _won, _shown;
    bool _meansToPay = false;  // a finger has come down on a price, and nothing was bought since
    std::set<std::string> _purchases;
    int _paymentsDue = 0;
};

}  // namespace tools
