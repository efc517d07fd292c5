#include "platform/sql/Database.h"

#include <algorithm>
#include <set>

#include "platform/data/Json.h"
#include "platform/sql/SqlConnection.h"

namespace platform {
namespace {

using Columns = std::vector<const Field*>;

// The fields that are stored, have all the marks of `with` and none of `without`.
Columns columnsOf(const Type& table, int with = Plain, int without = Plain) {
    Columns columns;
    for (const Field& field : table.fields)
        if (!field.compute && (field.marks & with) == with && !(field.marks & (without | NotStored)))
            columns.push_back(&field);
    return columns;
}

const Field* columnAt(const Type& table, std::uint32_t offset) {
    for (const Field* column : columnsOf(table))
        if (column->offset == offset) return column;
    throw std::logic_error(std::string(table.name) + " doesn't store that field");
}

Columns keyOf(const Type& table) {
    Columns key = columnsOf(table, PrimaryKey);
    if (key.empty()) throw std::logic_error(std::string(table.name) + " has no primary key");
    return key;
}

std::string quote(std::string_view name) { return '`' + std::string(name) + '`'; }

// "`a`, `b`", or with an ending "`a` = ?, `b` = ?".
std::string listOf(const Columns& columns, std::string_view ending = {}, std::string_view between = ", ") {
    std::string list;
    for (const Field* column : columns)
        list.append(list.empty() ? "" : between).append(quote(column->name)).append(ending);
    return list;
}

std::string whereClause(const Columns& columns) {
    return columns.empty() ? "" : " WHERE " + listOf(columns, " IS ?", " AND ");
}

// A statement's WHERE clause with its values.
struct Filter {
    Filter(const Type& table, const std::vector<Condition>& conditions) {
        Columns columns;
        for (const Condition& condition : conditions) {
            columns.push_back(columnAt(table, condition.offset));
            values.push_back(condition.value);
        }
        clause = whereClause(columns);
    }

    std::string clause;
    std::vector<SqlValue> values;
};

const char* columnType(const Type& type) {
    switch (type.kind) {
        case Kind::Flag:
        case Kind::Choice:
        case Kind::Integer: return type.size == sizeof(std::int64_t) ? "bigint" : "integer";
        case Kind::Real: return "float";
        case Kind::Optional: return columnType(type.items->type());
        default: return "varchar";
    }
}

std::string declarationOf(const Field& column) {
    return quote(column.name) + ' ' +
           (column.marks & AutoIncrement ? "integer PRIMARY KEY AUTOINCREMENT" : columnType(column.type()));
}

std::vector<SqlValue> valuesOf(const Columns& columns, const void* row) {
    std::vector<SqlValue> values;
    for (const Field* column : columns) values.push_back(toSql(column->type(), column->in(row)));
    return values;
}

// NULL, and what is of another kind than the field, leave the field as a new record has it.
void fromSql(const SqlValue& stored, const Type& type, void* value) {
    auto* integer = std::get_if<std::int64_t>(&stored);
    auto* real = std::get_if<double>(&stored);
    auto* text = std::get_if<std::string>(&stored);
    switch (type.kind) {
        case Kind::Flag:
        case Kind::Choice:
        case Kind::Integer:
            if (integer) setIntegerAt(type, value, type.kind == Kind::Flag ? *integer != 0 : *integer);
            break;
        case Kind::Real:
            if (real && type.size == sizeof(float)) *static_cast<float*>(value) = float(*real);
            if (real && type.size == sizeof(double)) *static_cast<double*>(value) = *real;
            break;
        case Kind::Text:
            if (text) *static_cast<std::string*>(value) = *text;
            break;
        case Kind::Optional:
            type.items->clear(value);
            if (integer || real || text) fromSql(stored, type.items->type(), type.items->add(value));
            break;
        default:
            if (text) JsonReader(*text).read(type, value);
    }
}

void readRow(const SqlConnection& connection, const Columns& columns, const std::vector<SqlValue>& stored, void* row) {
    for (std::size_t i = 0; i < columns.size(); ++i) {
        try {
            fromSql(stored[i], columns[i]->type(), columns[i]->in(row));
        } catch (const DataError& error) {
            throw SqlError(connection.file() + ": column " + std::string(columns[i]->name) + ": " + error.what());
        }
    }
}

template <class NewRow>
void readRows(SqlConnection& connection, const Type& table, const Filter& filter, std::string_view limit,
              const NewRow& newRow) {
    Columns columns = columnsOf(table), key = columnsOf(table, PrimaryKey);
    std::string sql = "SELECT " + listOf(columns) + " FROM " + quote(table.name) + filter.clause + " ORDER BY " +
                      (key.empty() ? "rowid" : listOf(key)) + std::string(limit);
    connection.read(sql, filter.values, [&](const std::vector<SqlValue>& stored) {
        newRow([&](void* row) { readRow(connection, columns, stored, row); });
    });
}

}  // namespace

SqlValue toSql(const Type& type, const void* value) {
    switch (type.kind) {
        case Kind::Flag:
        case Kind::Choice:
        case Kind::Integer: return integerAt(type, value);
        case Kind::Real:
            return type.size == sizeof(float) ? *static_cast<const float*>(value) : *static_cast<const double*>(value);
        case Kind::Text: return *static_cast<const std::string*>(value);
        case Kind::Optional:
            return type.items->size(value) ? toSql(type.items->type(), type.items->at(value, 0)) : SqlValue();
        default: {
            std::string json;
            writeJson(json, type, value);
            return json;
        }
    }
}

Database::Database(const std::filesystem::path& file) : _connection(std::make_unique<SqlConnection>(file, true)) {
    if (_connection->isReadOnly()) throw SqlError(file.string() + ": the file can't be written");
    _connection->read("PRAGMA quick_check(1)", {}, [&](const std::vector<SqlValue>& row) {
        std::string verdict = std::get<std::string>(row.front());
        std::ranges::replace(verdict, '\n', ' ');
        if (verdict != "ok") throw DamagedDatabase(file.string() + ": " + verdict);
    });
    _connection->read("PRAGMA synchronous = NORMAL");
    _connection->read("PRAGMA journal_mode = WAL");
    Transaction(*this).commit();  // fails where another program holds the lock
}

Database::~Database() = default;

const std::string& Database::file() const { return _connection->file(); }

void Database::salvage(const std::filesystem::path& file, const Type& table, const NewRow& newRow) {
    try {
        SqlConnection connection(file, false);
        connection.read("PRAGMA writable_schema = ON");  // lets SQLite read a file that is cut short
        readRows(connection, table, Filter(table, {}), {}, newRow);
    } catch (const SqlError&) {  // NOLINT(bugprone-empty-catch)
        // The rows up to the damage are all that there is.
    }
}

void Database::rename(const std::filesystem::path& from, const std::filesystem::path& to) {
    // The logs go first: one that stayed behind would be taken for that of a new database.
    for (const char* ending : {"-wal", "-shm", "-journal", ""}) {
        std::string source = from.string() + ending, target = to.string() + ending;
        std::error_code error;
        std::filesystem::remove(target, error);
        if (std::filesystem::exists(source, error)) std::filesystem::rename(source, target, error);
        if (error) throw SqlError(source + ": " + error.message());
    }
}

void Database::createTable(const Type& table) {
    std::set<SqlValue> present;
    _connection->read("SELECT name FROM pragma_table_info(?)", {std::string(table.name)},
                      [&](const std::vector<SqlValue>& row) { present.insert(row.front()); });
    if (!present.empty()) {
        for (const Field* column : columnsOf(table))
            if (!present.contains(std::string(column->name)))
                _connection->write("ALTER TABLE " + quote(table.name) + " ADD COLUMN " + declarationOf(*column));
        return;
    }

    std::string declarations;
    for (const Field* column : columnsOf(table))
        declarations += (declarations.empty() ? "" : ", ") + declarationOf(*column);
    if (Columns key = columnsOf(table, PrimaryKey, AutoIncrement); !key.empty())
        declarations += ", PRIMARY KEY (" + listOf(key) + ")";
    _connection->write("CREATE TABLE " + quote(table.name) + " (" + declarations + ")");
}

void Database::createIndex(const Type& table, const std::vector<std::uint32_t>& offsets) {
    Columns columns;
    std::string name(table.name);
    for (std::uint32_t offset : offsets) name.append("_").append(columns.emplace_back(columnAt(table, offset))->name);
    _connection->write("CREATE INDEX IF NOT EXISTS " + quote(name) + " ON " + quote(table.name) + " (" +
                       listOf(columns) + ")");
}

std::int64_t Database::insert(const Type& table, const void* row) {
    Columns columns = columnsOf(table, Plain, AutoIncrement);
    std::string places = "?";
    for (std::size_t i = 1; i < columns.size(); ++i) places += ", ?";
    _connection->write("INSERT INTO " + quote(table.name) + " (" + listOf(columns) + ") VALUES (" + places + ")",
                       valuesOf(columns, row));
    return _connection->lastRowNumber();
}

bool Database::update(const Type& table, const void* row) {
    Columns key = keyOf(table), columns = columnsOf(table, Plain, PrimaryKey);
    if (columns.empty()) columns = key;  // a row that is all key still has to be found
    std::string sql = "UPDATE " + quote(table.name) + " SET " + listOf(columns, " = ?") + whereClause(key);
    columns.insert(columns.end(), key.begin(), key.end());
    return _connection->write(sql, valuesOf(columns, row)) > 0;
}

void Database::select(const Type& table, const std::vector<Condition>& conditions, const NewRow& newRow,
                      std::string_view limit) {
    readRows(*_connection, table, Filter(table, conditions), limit, newRow);
}

int Database::remove(const Type& table, const std::vector<Condition>& conditions) {
    Filter filter(table, conditions);
    return _connection->write("DELETE FROM " + quote(table.name) + filter.clause, filter.values);
}

int Database::execute(const Type& table, std::string_view statement, const std::vector<SqlValue>& values) {
    constexpr std::string_view placeholder = "{0}";
    std::string sql(statement);
    for (std::size_t at; (at = sql.find(placeholder)) != sql.npos;)
        sql.replace(at, placeholder.size(), quote(table.name));
    return _connection->write(sql, values);
}

std::vector<Condition> Database::byKey(const Type& table, std::vector<SqlValue> key) {
    Columns columns = keyOf(table);
    if (columns.size() != key.size()) throw std::logic_error(std::string(table.name) + " has a key of another length");
    std::vector<Condition> conditions;
    for (std::size_t i = 0; i < key.size(); ++i) conditions.push_back({columns[i]->offset, std::move(key[i])});
    return conditions;
}

Transaction::Transaction(Database& database) : _connection(*database._connection) { _connection.begin(); }

Transaction::~Transaction() {
    if (!_isCommitted) _connection.rollBack();
}

void Transaction::commit() {
    _connection.commit();
    _isCommitted = true;
}

}  // namespace platform
