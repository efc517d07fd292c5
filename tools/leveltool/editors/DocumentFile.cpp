#include "tools/leveltool/editors/DocumentFile.h"

#include "platform/scene/Log.h"

namespace tools {

namespace fs = std::filesystem;

namespace {

fs::path newFile(const fs::path& folder, const std::string& name) {
    fs::path file;
    std::error_code ignored;
    for (int number = 1; file.empty() || fs::exists(file, ignored); ++number)
        file = folder / (name + '-' + std::to_string(number) + ".txt");
    return file;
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
        const fs::path kept = newFile(_unsaved, "replaced");
        saveFile(kept, before);
        told = "What stood there is kept in " + kept.string();
        platform::log(platform::LogLevel::Log, file.string() + " is replaced. " + told);
    }
    saveFile(file, text);
    known = std::move(text);
    return told;
}

Outcome DocumentFile::keep(std::string_view text) {
    const fs::path file = _kept.empty() ? newFile(_unsaved, _what) : _kept;
    saveFile(file, text);
    _kept = file;
    const Outcome told = "The unsaved " + _what + " is kept in " + file.string();
    platform::log(platform::LogLevel::Log, told);
    return told;
}

}  // namespace tools
