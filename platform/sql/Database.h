#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

#include "platform/data/Record.h"

// Described records as rows of SQLite. The table has the record's name, and each field is a column of its name:
//
//     return platform::record<Gift>("Gift", {{"id", platform::PrimaryKey | platform::AutoIncrement}});
//     database.select<Gift>({{&Gift::receiver, 42}, {&Gift::isAccepted, false}});
//
// An empty std::optional is NULL; a list, a map or a record within a row is its JSON. Values are always bound.
namespace platform {

// What SQLite refused. Names the file.
class SqlError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// The file is no database, or is corrupt. With any other SqlError (rights, a lock, a full disk) it may be sound.
class DamagedDatabase : public SqlError {
public:
    using SqlError::SqlError;
};

using SqlValue = std::variant<std::monostate, std::int64_t, double, std::string>;
SqlValue toSql(const Type& type, const void* value);

// A column, known by the place of its field in the record, and what it has to hold.
struct Condition {
    std::uint32_t offset;
    SqlValue value;
};

// The rows in which all the named fields hold the given values; without any, all rows.
template <class Row>
struct Where {
    struct Equal : Condition {
        template <class M>
        Equal(M Row::* field, const std::type_identity_t<M>& value)
            : Condition{detail::offsetOf<Row>(field), toSql(type<M>(), &value)} {}
    };

    Where() = default;
    Where(std::initializer_list<Equal> all) : conditions(all.begin(), all.end()) {}

    std::vector<Condition> conditions;
};

// One open file, used by one thread at a time. Every operation throws an SqlError where it fails. The file has a
// write-ahead log: a commit doesn't wait for the disk, and outlives the program's death at any moment.
class Database {
public:
    // Opens the file, or creates it, and checks that it is whole and can be written. ":memory:" is no file.
    explicit Database(const std::filesystem::path& file);
    ~Database();

    const std::string& file() const;

    // The rows of a damaged file, as far as they can still be read. Never throws an SqlError.
    template <class Row>
    static std::vector<Row> salvage(const std::filesystem::path& file) {
        std::vector<Row> rows;
        salvage(file, type<Row>(), appendTo(rows));
        return rows;
    }
    // Renames a closed database together with its log files, in place of one that has the new name.
    static void rename(const std::filesystem::path& from, const std::filesystem::path& to);

    // A table that is there keeps its rows and gains the columns that it lacks.
    template <class Row>
    void createTable() {
        createTable(type<Row>());
    }
    template <class Row>
    void dropTable() {
        execute<Row>("DROP TABLE IF EXISTS {0}");
    }
    template <class Row, class... M>
    void createIndex(M Row::*... fields) {
        createIndex(type<Row>(), {detail::offsetOf<Row>(fields)...});
    }

    // Returns the row's number, which is the value of an AutoIncrement key. A key that is there already is an error.
    template <class Row>
    std::int64_t insert(const Row& row) {
        return insert(type<Row>(), &row);
    }
    // Whether there was a row with this key.
    template <class Row>
    bool update(const Row& row) {
        return update(type<Row>(), &row);
    }
    // Updates the row, or else inserts it.
    template <class Row>
    void save(const Row& row) {
        if (!update(row)) insert(row);
    }

    // In the order of the primary key.
    template <class Row>
    std::vector<Row> select(const Where<Row>& where = {}) {
        std::vector<Row> rows;
        select(type<Row>(), where.conditions, appendTo(rows));
        return rows;
    }
    template <class Row>
    std::optional<Row> first(const Where<Row>& where) {
        return firstOf<Row>(where.conditions);
    }
    // By primary key: one value for each of its fields.
    template <class Row, class... Key>
    std::optional<Row> find(const Key&... key) {
        return firstOf<Row>(byKey(type<Row>(), {toSql(type<Key>(), &key)...}));
    }

    // These return how many rows they changed.
    template <class Row>
    int remove(const Where<Row>& where) {
        return remove(type<Row>(), where.conditions);
    }
    template <class Row, class... Key>
    int removeByKey(const Key&... key) {
        return remove(type<Row>(), byKey(type<Row>(), {toSql(type<Key>(), &key)...}));
    }
    template <class Row>
    int removeAll() {
        return remove(type<Row>(), {});
    }
    // One statement, in which "{0}" stands for the table and each "?" for one of the values.
    template <class Row>
    int execute(std::string_view statement, const std::vector<SqlValue>& values = {}) {
        return execute(type<Row>(), statement, values);
    }

private:
    friend class Transaction;
    using NewRow = std::function<void(const std::function<void(void*)>& fill)>;

    template <class Row>
    static NewRow appendTo(std::vector<Row>& rows) {
        return [&rows](const std::function<void(void*)>& fill) {
            Row row{};
            fill(&row);
            rows.push_back(std::move(row));
        };
    }
    template <class Row>
    std::optional<Row> firstOf(const std::vector<Condition>& conditions) {
        std::vector<Row> rows;
        select(type<Row>(), conditions, appendTo(rows), " LIMIT 1");
        return rows.empty() ? std::nullopt : std::optional(std::move(rows.front()));
    }

    static void salvage(const std::filesystem::path& file, const Type& table, const NewRow& newRow);
    static std::vector<Condition> byKey(const Type& table, std::vector<SqlValue> key);
    void createTable(const Type& table);
    void createIndex(const Type& table, const std::vector<std::uint32_t>& offsets);
    std::int64_t insert(const Type& table, const void* row);
    bool update(const Type& table, const void* row);
    void select(const Type& table, const std::vector<Condition>& conditions, const NewRow& newRow,
                std::string_view limit = {});
    int remove(const Type& table, const std::vector<Condition>& conditions);
    int execute(const Type& table, std::string_view statement, const std::vector<SqlValue>& values);

    std::unique_ptr<class SqlConnection> _connection;
};

// All that is written while it lives, or nothing: without `commit` its end takes everything back. Transactions nest,
// and only the outermost reaches the file. Once a write has failed, none that is open can be committed any more.
class Transaction {
public:
    explicit Transaction(Database& database);
    ~Transaction();
    Transaction(const Transaction&) = delete;
    Transaction& operator=(const Transaction&) = delete;

    void commit();

private:
    SqlConnection& _connection;
    bool _isCommitted = false;
};

}  // namespace platform
