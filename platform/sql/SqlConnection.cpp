#include "platform/sql/SqlConnection.h"

#include <sqlite3.h>

namespace platform {
namespace {

constexpr int lockPatienceMs = 250;

SqlValue columnOf(sqlite3_stmt* statement, int column) {
    switch (sqlite3_column_type(statement, column)) {
        case SQLITE_NULL: return {};
        case SQLITE_INTEGER: return std::int64_t(sqlite3_column_int64(statement, column));
        case SQLITE_FLOAT: return sqlite3_column_double(statement, column);
        default: {
            auto* bytes = static_cast<const char*>(sqlite3_column_blob(statement, column));
            return bytes ? std::string(bytes, std::size_t(sqlite3_column_bytes(statement, column))) : std::string();
        }
    }
}

}  // namespace

SqlConnection::SqlConnection(const std::filesystem::path& file, bool mayCreate) : _file(file.string()) {
    sqlite3* handle = nullptr;
    int flags = SQLITE_OPEN_READWRITE | (mayCreate ? SQLITE_OPEN_CREATE : 0);
    int result = sqlite3_open_v2(_file.c_str(), &handle, flags, nullptr);
    _handle.reset(handle);
    check(result);
    sqlite3_busy_timeout(handle, lockPatienceMs);
}

void SqlConnection::read(const std::string& sql, const std::vector<SqlValue>& values, const OnRow& onRow) {
    // A statement that is not reset keeps its lock.
    std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_reset)> running(prepared(sql), sqlite3_reset);
    sqlite3_stmt* statement = running.get();
    if (std::size_t(sqlite3_bind_parameter_count(statement)) != values.size())
        throw SqlError(_file + ": the values don't fit the statement " + sql);
    for (std::size_t i = 0; i < values.size(); ++i) bind(statement, int(i) + 1, values[i]);

    std::vector<SqlValue> row;
    int result;
    while ((result = sqlite3_step(statement)) == SQLITE_ROW) {
        row.clear();
        for (int i = 0; i < sqlite3_column_count(statement); ++i) row.push_back(columnOf(statement, i));
        if (onRow) onRow(row);
    }
    if (result != SQLITE_DONE) check(result);
}

int SqlConnection::write(const std::string& sql, const std::vector<SqlValue>& values) {
    // On a full disk SQLite ends the transaction by itself; what followed would be stored without what went before.
    if (_isSpoiled) throw SqlError(_file + ": an earlier write of this transaction has failed");
    try {
        read(sql, values);
    } catch (const SqlError&) {
        _isSpoiled = _depth > 0;
        throw;
    }
    return sqlite3_changes(_handle.get());
}

std::int64_t SqlConnection::lastRowNumber() const { return sqlite3_last_insert_rowid(_handle.get()); }

bool SqlConnection::isReadOnly() const { return sqlite3_db_readonly(_handle.get(), "main") == 1; }

void SqlConnection::begin() {
    write(_depth == 0 ? "BEGIN IMMEDIATE" : "SAVEPOINT nested");
    ++_depth;
}

void SqlConnection::commit() {
    write(_depth == 1 ? "COMMIT" : "RELEASE nested");
    --_depth;
}

void SqlConnection::rollBack() noexcept {
    bool isOutermost = --_depth == 0;
    const char* sql = isOutermost ? "ROLLBACK" : "ROLLBACK TO nested; RELEASE nested";
    bool hasFailed = sqlite3_exec(_handle.get(), sql, nullptr, nullptr, nullptr) != SQLITE_OK;
    _isSpoiled = !isOutermost && (_isSpoiled || hasFailed);
}

sqlite3_stmt* SqlConnection::prepared(const std::string& sql) {
    auto& known = _statements[sql];
    if (!known) {
        sqlite3_stmt* statement = nullptr;
        check(sqlite3_prepare_v2(_handle.get(), sql.c_str(), -1, &statement, nullptr));
        known.reset(statement);
    }
    return known.get();
}

void SqlConnection::bind(sqlite3_stmt* statement, int index, const SqlValue& value) {
    if (auto* integer = std::get_if<std::int64_t>(&value))
        check(sqlite3_bind_int64(statement, index, *integer));
    else if (auto* real = std::get_if<double>(&value))
        check(sqlite3_bind_double(statement, index, *real));
    else if (auto* text = std::get_if<std::string>(&value))
        check(sqlite3_bind_text64(statement, index, text->data(), text->size(), SQLITE_STATIC, SQLITE_UTF8));
    else
        check(sqlite3_bind_null(statement, index));
}

void SqlConnection::check(int result) const {
    if (result == SQLITE_OK) return;
    std::string message = _file + ": " + sqlite3_errmsg(_handle.get());
    if (result == SQLITE_CORRUPT || result == SQLITE_NOTADB) throw DamagedDatabase(message);
    throw SqlError(message);
}

void SqlConnection::Close::operator()(sqlite3* handle) const { sqlite3_close(handle); }
void SqlConnection::Close::operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }

}  // namespace platform
