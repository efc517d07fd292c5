/*
 * Keeps the game's rows in one database file. Once it is open, reads and writes go through ask,
 * which logs a database error and gives an empty value in its place. initializeConnection must
 * come first: before it, and after release, reads find nothing and writes are dropped without a
 * word. Opening creates the tables, and a damaged file is set aside and replaced by a new one that
 * keeps the player's row.
 */
#include "app/models/SqlGameService.h"

#include <string>
#include <tuple>
#include <type_traits>
#include <utility>

#include "platform/data/Resources.h"
#include "platform/scene/Log.h"
#include "platform/sql/Database.h"

namespace app {

using platform::Database;

namespace {

template <class F>
void forEachTable(F visit) {
    using Tables = std::tuple<SqlPlayer, SqlSettings, SqlDescription, SqlTutorialLevel, SqlReward, SqlOpenPurchase,
                              SqlLevelResult, SqlPurchase>;
    // The rows are built only to carry their types to the visitor. Creating and emptying the
    // tables both run through this list, so a new table must be named in it.
    std::apply([&](const auto&... row) { (visit(row), ...); }, Tables());
}

void logError(const std::string& text) { platform::log(platform::LogLevel::Error, text); }

}  // namespace

// What the query gives; its empty value when the database is closed or fails.
template <class Query>
auto SqlGameService::ask(Query query) const {
    try {
        if (_database) return query(*_database);
    } catch (const platform::SqlError& error) {
        logError(error.what());
    }
    // This is false, an empty optional, an empty list or an empty string, by the query's type. A
    // caller can't tell a failure from a row that isn't there.
    return std::invoke_result_t<Query, Database&>();
}

SqlGameService::SqlGameService(std::filesystem::path folder, std::filesystem::path packagedFolder)
    : _file(folder / fileName), _packagedFile(packagedFolder / fileName) {}

SqlGameService::~SqlGameService() = default;

void SqlGameService::initializeConnection() {
    // Once open, a further call changes nothing. The packaged file is copied only where no file
    // exists yet, so it doesn't overwrite the player's data.
    if (_database) return;
    if (!std::filesystem::exists(_file))
        if (const auto packaged = platform::readFile(_packagedFile)) platform::writeFile(_file, *packaged);
    try {
        open();
    } catch (const platform::DamagedDatabase& damage) {
        // His user id is a guest's only way back to his account.
        const std::vector<SqlPlayer> players = Database::salvage<SqlPlayer>(_file);
        // The rows were salvaged under the old name, so the renaming comes after that, and before
        // the second open, which would otherwise meet the damaged file again.
        const std::string aside = _file.string() + ".damaged";
        Database::rename(_file, aside);
        logError(std::string(damage.what()) + "; it is kept as " + aside + ", and a new one begun");
        open();
        // Only the first player is carried over; the other tables start empty. This needs the open
        // above, as updatePlayer does nothing on a closed database.
        if (!players.empty()) updatePlayer(players.front());
    }
}

void SqlGameService::open() {
    auto database = std::make_unique<Database>(_file);
    // The tables are created together, and the member is set only after the commit. If a step
    // throws, the service stays closed, and the transaction ends before the database it refers to,
    // being declared after it.
    platform::Transaction tables(*database);
    forEachTable([&]<class Row>(const Row&) { database->createTable<Row>(); });
    tables.commit();
    _database = std::move(database);
}

void SqlGameService::release() { _database.reset(); }

void SqlGameService::transaction(const std::function<void()>& change) {
    // The change runs even if no transaction could be begun; its own calls to ask then deal with
    // the closed database. If it throws, the commit is passed over.
    std::optional<platform::Transaction> open;
    ask([&](Database& database) { open.emplace(database); });
    change();
    if (open) ask([&](Database&) { open->commit(); });
}

void SqlGameService::resetAllDataBase() {
    transaction([&] {
        // The rows go but the tables stay, so the database can be used on without being opened
        // again.
        ask([](Database& database) { forEachTable([&]<class Row>(const Row&) { database.removeAll<Row>(); }); });
    });
}

SqlDescription SqlGameService::getDescription() {
    return ask([](Database& database) {
        const auto stored = database.find<SqlDescription>(0);
        // The first read stores the default row, which is why this getter isn't const. After
        // resetAllDataBase the next read stores it anew.
        if (!stored) database.insert(SqlDescription());
        return stored.value_or(SqlDescription());
    });
}

void SqlGameService::setDescription(const SqlDescription& description) {
    ask([&](Database& database) { database.save(description); });
}

std::optional<SqlPlayer> SqlGameService::getPlayer() const {
    // The player is looked for under key 0 alone, as settings and description are, so a row saved
    // under another key would not be found.
    return ask([](Database& database) { return database.find<SqlPlayer>(0); });
}

void SqlGameService::updatePlayer(const SqlPlayer& player) {
    ask([&](Database& database) { database.save(player); });
}

std::optional<SqlSettings> SqlGameService::getSettings() const {
    return ask([](Database& database) { return database.find<SqlSettings>(0); });
}

void SqlGameService::updateSettings(const SqlSettings& settings) {
    ask([&](Database& database) { database.save(settings); });
}

bool SqlGameService::hasTutorialId(int id) const {
    return ask([&](Database& database) { return database.find<SqlTutorialLevel>(id).has_value(); });
}

bool SqlGameService::hasTutorialLevel(int levelNumber) const {
    return ask([&](Database& database) {
        // Searched by the level's column, whereas hasTutorialId goes by the key.
        return database.first<SqlTutorialLevel>({{&SqlTutorialLevel::LevelNumber, levelNumber}}).has_value();
    });
}

void SqlGameService::setTutorialCompleted(int id, int levelNumber) {
    // The first completion stands: a repeated id keeps the level number it was stored with.
    if (!hasTutorialId(id)) ask([&](Database& database) { database.insert(SqlTutorialLevel{id, levelNumber}); });
}

std::vector<SqlTutorialLevel> SqlGameService::getAllTutorials() const {
    return ask([](Database& database) { return database.select<SqlTutorialLevel>(); });
}

void SqlGameService::deleteAllTutorialsResult() {
    ask([](Database& database) { database.removeAll<SqlTutorialLevel>(); });
}

bool SqlGameService::hasReward(int id) const {
    return ask([&](Database& database) { return database.first<SqlReward>({{&SqlReward::RewardId, id}}).has_value(); });
}

void SqlGameService::setReward(int id) {
    ask([&](Database& database) { database.insert(SqlReward{.RewardId = id}); });
}

std::string SqlGameService::getOpenPurchase(const std::string& goods) const {
    // Goods without a row give the Number of a default row, the same as after a failed query.
    return ask(
        [&](Database& database) { return database.find<SqlOpenPurchase>(goods).value_or(SqlOpenPurchase()).Number; });
}

void SqlGameService::setOpenPurchase(const std::string& goods, const std::string& number) {
    ask([&](Database& database) { database.save(SqlOpenPurchase{goods, number}); });
}

}  // namespace app
