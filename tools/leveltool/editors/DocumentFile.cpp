#include "tools/leveltool/editors/DocumentFile.h"

#include <cerrno>
#include <cstdio>

#include "platform/scene/Log.h"

namespace tools {

namespace fs = std::filesystem;

namespace {

// Saves a text under a name that is free, which it takes by making the file: who closes a terminal or logs out ends all
// his tools in the same moment.
fs::path saveAnew(const fs::path& folder, const std::string& name, std::string_view text) {
    std::error_code ignored;
    fs::create_directories(folder, ignored);
    for (int number = 1;; ++number) {
        fs::path file = folder / (name + '-' + std::to_string(number) + ".txt");
        std::FILE* const made = std::fopen(file.c_str(), "wx");
        if (!made && errno == EEXIST) continue;
        if (!made) throw Refusal(file.string() + " can't be written");
        std::fclose(made);
        try {
            saveFile(file, text);
        } catch (const Refusal&) {
            fs::remove(file, ignored);
            throw;
        }
        return file;
    }
}

}  // namespace

void DocumentFile::created() {
    _texts.clear();
    _kept.clear();
}

void DocumentFile::opened(const fs::path& file, std::string text) {
    created();
    _texts[file] = std::move(text);
}

Outcome DocumentFile::save(const fs::path& file, std::string text) {
    Outcome told = both("Saved " + file.string(), replace(file, std::move(text)));
    std::error_code ignored;
    if (!fs::equivalent(_kept, file, ignored)) fs::remove(_kept, ignored);
    _kept.clear();
    return told;
}

Outcome DocumentFile::replace(const fs::path& file, std::string text) {
    std::error_code ignored;
    const std::string before = fs::is_regular_file(file, ignored) ? loadFile(file) : "";
    std::string& known = _texts[file];
    Outcome told;
    if (!before.empty() && before != known && before != text) {
        told = "What stood there is kept in " + saveAnew(_unsaved, "replaced", before).string();
        platform::log(platform::LogLevel::Log, file.string() + " is replaced. " + told);
    }
    saveFile(file, text);
    known = std::move(text);
    return told;
}

Outcome DocumentFile::keep(std::string_view text) {
    if (_kept.empty())
        _kept = saveAnew(_unsaved, _what, text);
    else
        saveFile(_kept, text);
    const Outcome told = "The unsaved " + _what + " is kept in " + _kept.string();
    platform::log(platform::LogLevel::Log, told);
    return told;
}

}  // namespace tools
