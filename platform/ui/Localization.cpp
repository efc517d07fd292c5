#include "platform/ui/Localization.h"

#include <algorithm>
#include <stdexcept>

#include "platform/device/Device.h"
#include "platform/scene/Object.h"

namespace platform {

namespace {

const std::string rememberedAs = "Language";

// Takes one record of a CSV text, which may run over several lines.
std::vector<std::string> takeRecord(std::string_view& rest, int& line) {
    std::vector<std::string> cells(1);
    int first = line;
    bool quoted = false;
    std::size_t at = 0;
    for (; at < rest.size(); ++at) {
        char c = rest[at];
        if (c == '\n') ++line;
        if (quoted && c == '"' && rest.substr(at + 1).starts_with('"'))
            cells.back() += rest[++at];
        else if (c == '"' && (quoted || cells.back().empty()))
            quoted = !quoted;
        else if (quoted)
            cells.back() += c;
        else if (c == ',')
            cells.emplace_back();
        else if (c == '\n')
            break;
        else if (c != '\r')
            cells.back() += c;
    }
    if (quoted) throw std::runtime_error("line " + std::to_string(first) + ": a quoted text has no end");
    rest.remove_prefix(std::min(at + 1, rest.size()));
    return cells;
}

}  // namespace

Localization::Table Localization::read(std::string_view csv) {
    if (csv.starts_with("\xEF\xBB\xBF")) csv.remove_prefix(3);
    int line = 1;
    Table table;
    table.languages = takeRecord(csv, line);
    table.languages.erase(table.languages.begin());
    while (!table.languages.empty() && table.languages.back().empty()) table.languages.pop_back();
    if (table.languages.empty()) throw std::runtime_error("line 1: the table names no language");

    while (!csv.empty()) {
        int first = line;
        std::vector<std::string> texts = takeRecord(csv, line);
        std::string key = std::move(texts.front());
        texts.erase(texts.begin());
        while (!texts.empty() && texts.back().empty()) texts.pop_back();
        // Mostly a comma in a text without quotation marks: the texts behind it would land in other languages.
        if (texts.size() > table.languages.size())
            throw std::runtime_error("line " + std::to_string(first) + ": " + key +
                                     " has more texts than there are languages");
        if (!key.empty()) table.texts.insert_or_assign(std::move(key), std::move(texts));
    }
    if (table.texts.empty()) throw std::runtime_error("the table holds no text");
    return table;
}

Localization::Localization(std::string_view shipped) {
    if (shipped.empty()) return;
    try {
        _tables[1] = read(shipped);
    } catch (const std::exception& error) {
        throw std::runtime_error(std::string("the shipped table of texts: ") + error.what());
    }
}

void Localization::created() {
    if (auto* device = object().get<Device>()) {
        _ofDevice = nameOf(device->facts().language);
        _language = device->preferences.get(rememberedAs).value_or("");
        _isChosen = !_language.empty();
    }
    choose();
}

void Localization::choose() {
    std::vector<std::string> known = languages();
    if (_isChosen || known.empty()) return;
    _language = std::find(known.begin(), known.end(), _ofDevice) != known.end() ? _ofDevice : known.front();
}

const std::string& Localization::text(std::string_view key) const {
    static const std::string none;
    for (bool any : {false, true})
        for (const Table& table : _tables) {
            auto found = table.texts.find(key);
            if (found == table.texts.end()) continue;
            auto language = std::find(table.languages.begin(), table.languages.end(), _language);
            std::size_t column = any ? 0 : std::size_t(language - table.languages.begin());
            if (column < found->second.size() && !found->second[column].empty()) return found->second[column];
        }
    return none;
}

void Localization::setLanguage(std::string name) {
    if (name == _language) return;
    _language = std::move(name);
    _isChosen = true;
    if (auto* device = object().get<Device>()) device->preferences.set(rememberedAs, _language);
    changed.raise();
}

std::vector<std::string> Localization::languages() const {
    std::vector<std::string> all;
    for (const Table& table : _tables)
        for (const std::string& language : table.languages)
            if (std::find(all.begin(), all.end(), language) == all.end()) all.push_back(language);
    return all;
}

std::string Localization::import(std::string_view csv) {
    try {
        _tables[0] = read(csv);
    } catch (const std::exception& error) {
        return error.what();
    }
    choose();
    changed.raise();
    return {};
}

bool Localization::isRightToLeft(std::string_view language) {
    std::string name(language.substr(0, language.find_first_of("-_")));
    for (char& c : name) c = c >= 'A' && c <= 'Z' ? char(c + 32) : c;
    static constexpr std::string_view all[] = {"ar", "he", "iw",     "fa",     "ur",      "yi",   "ps",      "sd",
                                               "ug", "dv", "arabic", "hebrew", "persian", "urdu", "yiddish", "pashto"};
    return std::find(std::begin(all), std::end(all), name) != std::end(all);
}

}  // namespace platform
