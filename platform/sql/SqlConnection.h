#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "platform/sql/Database.h"

struct sqlite3;
struct sqlite3_stmt;

namespace platform {

// SQLite's C interface as the Database needs it: statements that are prepared once, bound values, savepoints, and
// errors as exceptions. It knows no record.
class SqlConnection {
public:
    using OnRow = std::function<void(const std::vector<SqlValue>&)>;

    SqlConnection(const std::filesystem::path& file, bool mayCreate);

    void read(const std::string& sql, const std::vector<SqlValue>& values = {}, const OnRow& onRow = {});
    // Returns how many rows it changed.
    int write(const std::string& sql, const std::vector<SqlValue>& values = {});
    std::int64_t lastRowNumber() const;
    bool isReadOnly() const;
    const std::string& file() const { return _file; }

    void begin();
    void commit();
    void rollBack() noexcept;

private:
    struct Close {
        void operator()(sqlite3* handle) const;
        void operator()(sqlite3_stmt* statement) const;
    };

    sqlite3_stmt* prepared(const std::string& sql);
    void bind(sqlite3_stmt* statement, int index, const SqlValue& value);
    void check(int result) const;

    std::string _file;
    std::unique_ptr<sqlite3, Close> _handle;
    std::unordered_map<std::string, std::unique_ptr<sqlite3_stmt, Close>> _statements;
    int _depth = 0;           // of the open transactions
    bool _isSpoiled = false;  // a write of theirs has failed
};

}  // namespace platform
