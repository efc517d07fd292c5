#include "platform/program/ScriptLine.h"

#include <algorithm>
#include <stdexcept>

#include "platform/data/Number.h"

namespace platform {
namespace {

// From the opening quote to the closing one.
std::string takeQuoted(std::string_view& text) {
    std::string word;
    for (std::size_t i = 1; i < text.size(); ++i) {
        if (text[i] == '"') {
            text.remove_prefix(i + 1);
            return word;
        }
        const bool isEscaped = text[i] == '\\' && i + 1 < text.size();
        i += isEscaped;
        word += isEscaped && text[i] == 'n' ? '\n' : text[i];
    }
    throw std::invalid_argument("a quote is never closed");
}

std::string takePlain(std::string_view& text) {
    std::string word(text.substr(0, text.find_first_of(" \t\r#")));
    text.remove_prefix(word.size());
    return word;
}

}  // namespace

ScriptLine::ScriptLine(std::string_view text) {
    for (;;) {
        text.remove_prefix(std::min(text.find_first_not_of(" \t\r"), text.size()));
        if (text.empty() || text.starts_with('#')) return;
        const bool isQuoted = text.starts_with('"');
        _words.push_back({isQuoted ? takeQuoted(text) : takePlain(text), isQuoted});
    }
}

bool ScriptLine::has(std::string_view keyword) {
    if (isAtEnd() || _words[_next].isQuoted || _words[_next].text != keyword) return false;
    ++_next;
    return true;
}

void ScriptLine::need(std::string_view keyword) {
    if (!has(keyword)) throw std::invalid_argument("here should stand \"" + std::string(keyword) + '"');
}

std::string ScriptLine::take(std::string_view what) {
    if (isAtEnd()) throw std::invalid_argument("here should stand " + std::string(what));
    return _words[_next++].text;
}

double ScriptLine::number() {
    const std::string word = take("a number");
    const auto value = parseNumber<double>(word);
    if (!value) throw std::invalid_argument(word + " is no number");
    return *value;
}

std::optional<float> ScriptLine::length(float whole) {
    if (isAtEnd() || _words[_next].isQuoted) return std::nullopt;
    std::string_view rest = _words[_next].text;
    const std::optional<float> value = takeReal<float>(rest);
    if (!value || (!rest.empty() && rest != "%")) return std::nullopt;
    ++_next;
    return rest.empty() ? *value : *value / 100 * whole;
}

void ScriptLine::end() const {
    if (!isAtEnd()) throw std::invalid_argument(_words[_next].text + " is too much");
}

}  // namespace platform
