#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "server/content/Content.h"
#include "tools/soak/game/Journal.h"

namespace server {
class Form;
}

namespace tools {

// A player who has come some way before the soak begins.
struct HeadStart {
    int unlockedLevel = 1;
    int coins = 0;

    std::vector<Win> wins() const;
};

// What a player's deeds add up to. A deed is a request that the server has carried out; what it costs and brings is
// counted here from the price lists, with none of the server's code. Of a reply it reads only what an id stands for.
// A value: where nobody knows whether a request has arrived, there are two.
class Books {
public:
    Books(const server::Content& content, const HeadStart& start);

    void enter(std::string_view operation, std::string_view form, std::int64_t time);
    void learnIds(std::string_view reply);
    void passTime(std::int64_t now);  // lives come back

    Belongings belongings() const;
    int scoreOn(int level) const { return _best.contains(level) ? _best.at(level).score : 0; }
    int paymentsCredited() const { return int(_orders.size()); }

    bool operator==(const Books&) const = default;

private:
    using Item = server::Item;

    void startLevel(int level, const std::vector<int>& boosters);
    void recordLevel(const server::Form& form);
    void recordTutorial(int id, int spent);
    void creditOrder(const server::Form& form);
    void give(Item item, int count);
    void give(const server::Bundle& bundle);
    bool isFirstClaim(int id) { return _claimed.insert(id).second; }
    void claimReward(int id);
    bool isNewVideo(std::int64_t& next, int cooldown) const;
    int unlockedLevel() const;

    const server::Content* _content;
    std::map<Item, int> _stock;
    std::int64_t _now = 0;
    std::int64_t _lifeSince = 0;  // the next one has been on its way
    std::map<int, Win> _best;     // by level
    int _openLevel = 0;           // that is being played
    std::vector<int> _spentOnPlay;
    std::set<int> _tutorials, _openBoosters;
    std::set<int> _claimed;  // rewards, gifts, bonuses and offers: their ids never meet
    std::set<std::string> _orders, _purchases;
    int _dailyBonuses = 0;

    std::map<int, std::map<Item, int>> _rewards;  // by their ids
    std::map<int, int> _offers;                   // the player's ids, and those of the content
    int _videoPowerUp = 0;
    std::int64_t _nextLifeVideo = 0, _nextPowerUpVideo = 0;
};

}  // namespace tools
