#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>

#include "server/rules/Request.h"

namespace server {

// The whole server but for HTTP and the clock: content, state and rules. It is for one thread at a time, but for `get`:
// that reads what never changes, and any thread may call it.
class Backend {
public:
    static constexpr std::size_t largestBody = 1 << 20;

    struct File {
        std::string_view type;
        std::string_view bytes;  // as long as the backend lives
    };

    // Throws a std::runtime_error that names the file where it can't be used. It is never replaced.
    Backend(Content content, Settings settings, const std::filesystem::path& stateFile, std::int64_t now);

    // One transaction, committed before it returns. Always JSON: a reply, or an error that has changed nothing.
    std::string post(std::string_view path, std::string_view body, std::int64_t now);
    bool hasAccount(std::int32_t userId) { return Ledger(_database).find(userId) != nullptr; }
    // A document or a picture; null for any other path.
    const File* get(const std::string& path) const { return _files.find(path); }

private:
    void publishDocuments(Ledger& ledger);
    void publishPictures();
    std::string publish(const std::string& path, File file);

    Content _content;
    Settings _settings;
    platform::Database _database;
    std::string _staticData;
    Addresses _addresses;
    platform::OrderedMap<std::string, File> _files;  // by path: none is ever looked for on the disk
};

}  // namespace server
