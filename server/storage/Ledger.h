#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/sql/Database.h"
#include "server/storage/Account.h"

namespace server {

struct AccountRow;

// The server's state for the time of one request: a unit of work. Accounts are read when they are first asked for and
// may then be changed in place; `commit` writes those that differ. Without it nothing has happened.
class Ledger {
public:
    // The accounts of a new file are numbered by the time of its making: after the loss of a file, the game of its
    // player names an account that nobody has.
    static void createTables(platform::Database& database, std::int64_t now);

    explicit Ledger(platform::Database& database) : _database(database), _transaction(database) {}

    // Null when there is none. An account stays where it is as long as the ledger lives.
    Account* find(std::int32_t userId);
    Account* findByDevice(const std::string& device);
    Account* findBySocialId(const std::string& socialId);  // also the one that he has left
    std::vector<Account*> all();
    Account& create();  // empty, but for its id

    // For any row of any player. From 1001 on, so that no id of the static data hits one.
    std::int32_t newId();

    std::optional<std::int32_t> buyerOf(const std::string& orderId);
    void addOrder(const std::string& orderId, const std::string& product, std::int32_t buyer);

    // 1 for a document's first text, and one more each time it has changed.
    std::int32_t versionOf(const std::string& document, std::string_view text);

    void commit();

private:
    struct Loaded {
        Account account;
        std::string stored;
    };

    Account* load(std::optional<AccountRow> row);

    platform::Database& _database;
    platform::Transaction _transaction;
    std::map<std::int32_t, Loaded> _accounts;
    std::optional<std::int32_t> _lastId;  // once one has been given out
};

}  // namespace server
