#include "server/storage/Ledger.h"

#include <utility>

#include "platform/data/Json.h"
#include "server/storage/Keys.h"

namespace server {

// An account is one document. What it is looked up by stands beside it.
struct AccountRow {
    std::int32_t id = 0;
    std::string device;
    std::string socialId;
    std::string document;
};

struct OrderRow {
    std::string orderId;
    std::string product;
    std::int32_t buyer = 0;
};

// A number that only grows: the last id, or a document's version with the hash of its text.
struct CounterRow {
    std::string name;
    std::int32_t value = 0;
    std::string hash;
};

BOOST_DESCRIBE_STRUCT(AccountRow, (), (id, device, socialId, document))
BOOST_DESCRIBE_STRUCT(OrderRow, (), (orderId, product, buyer))
BOOST_DESCRIBE_STRUCT(CounterRow, (), (name, value, hash))

const platform::Type& typeOf(const AccountRow*) {
    return platform::record<AccountRow>("Accounts", {{"id", platform::PrimaryKey | platform::AutoIncrement}});
}
const platform::Type& typeOf(const OrderRow*) {
    return platform::record<OrderRow>("Orders", {{"orderId", platform::PrimaryKey}});
}
const platform::Type& typeOf(const CounterRow*) {
    return platform::record<CounterRow>("Counters", {{"name", platform::PrimaryKey}});
}

const std::string lastIdName = "lastId";

void Ledger::createTables(platform::Database& database, std::int64_t now) {
    constexpr int secondsForOne = 10;  // so that the numbers last for centuries
    database.createTable<AccountRow>();
    database.execute<AccountRow>(
        "INSERT INTO sqlite_sequence (name, seq) SELECT 'Accounts', ? "
        "WHERE NOT EXISTS (SELECT * FROM sqlite_sequence WHERE name = 'Accounts')",
        {now / secondsForOne});
    database.createIndex(&AccountRow::device);
    database.createIndex(&AccountRow::socialId);
    database.createTable<OrderRow>();
    database.createTable<CounterRow>();
}

Account* Ledger::find(std::int32_t userId) {
    const auto loaded = _accounts.find(userId);
    return loaded != _accounts.end() ? &loaded->second.account : load(_database.find<AccountRow>(userId));
}

Account* Ledger::findByDevice(const std::string& device) {
    return device.empty() ? nullptr : load(_database.first<AccountRow>({{&AccountRow::device, device}}));
}

Account* Ledger::findBySocialId(const std::string& socialId) {
    return socialId.empty() ? nullptr : load(_database.first<AccountRow>({{&AccountRow::socialId, socialId}}));
}

std::vector<Account*> Ledger::all() {
    std::vector<Account*> accounts;
    for (AccountRow& row : _database.select<AccountRow>()) accounts.push_back(load(std::move(row)));
    return accounts;
}

Account& Ledger::create() {
    const auto id = std::int32_t(_database.insert(AccountRow{}));
    Account& account = _accounts[id].account;
    account.profile.id = id;
    return account;
}

std::int32_t Ledger::newId() {
    if (!_lastId) _lastId = _database.find<CounterRow>(lastIdName).value_or(CounterRow{.value = 1000}).value;
    return ++*_lastId;
}

std::optional<std::int32_t> Ledger::buyerOf(const std::string& orderId) {
    const auto order = _database.find<OrderRow>(orderId);
    return order ? std::optional(order->buyer) : std::nullopt;
}

void Ledger::addOrder(const std::string& orderId, const std::string& product, std::int32_t buyer) {
    _database.insert(OrderRow{orderId, product, buyer});
}

std::int32_t Ledger::versionOf(const std::string& document, std::string_view text) {
    CounterRow version = _database.find<CounterRow>(document).value_or(CounterRow{document});
    if (const std::string hash = hashOf(text); hash != version.hash) {
        version = {document, version.value + 1, hash};
        _database.save(version);
    }
    return version.value;
}

void Ledger::commit() {
    for (const auto& [id, loaded] : _accounts) {
        const Account& account = loaded.account;
        const std::string& socialId = account.leftBy.empty() ? account.profile.facebook_id : account.leftBy;
        if (std::string document = platform::toJson(account); document != loaded.stored)
            _database.update(AccountRow{id, account.device, socialId, std::move(document)});
    }
    if (_lastId) _database.save(CounterRow{lastIdName, *_lastId});
    _transaction.commit();
}

Account* Ledger::load(std::optional<AccountRow> row) {
    if (!row) return nullptr;
    if (!_accounts.contains(row->id)) {
        const std::string source = _database.file() + ": account " + std::to_string(row->id);
        _accounts[row->id] = {platform::fromJson<Account>(row->document, {.source = source}), row->document};
    }
    return &_accounts[row->id].account;
}

}  // namespace server
