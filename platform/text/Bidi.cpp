#include "platform/text/Bidi.h"

#include <algorithm>
#include <fribidi/fribidi.h>

#include "platform/data/Utf8.h"

namespace platform {

namespace {

// Whether a text may hold anything that reads from right to left: a letter or a mark of direction.
bool mayTurn(std::string_view text) {
    for (std::size_t at = 0; at < text.size();) {
        if (static_cast<unsigned char>(text[at]) < 0xD6) {
            ++at;
            continue;
        }
        char32_t c = nextCharacter(text, at);
        bool letter = (c >= 0x590 && c < 0x900) || (c >= 0xFB1D && c < 0xFEFF) || (c >= 0x10800 && c < 0x1F000);
        if (letter || c == 0x200F || (c >= 0x202A && c <= 0x202E) || (c >= 0x2066 && c <= 0x2069)) return true;
    }
    return false;
}

}  // namespace

Bidi::Bidi(std::string_view paragraph) : _text(paragraph) {
    if (!mayTurn(paragraph)) return;
    std::vector<FriBidiChar> characters;
    std::vector<std::uint32_t> starts;
    for (std::size_t at = 0; at < paragraph.size();) {
        starts.push_back(std::uint32_t(at));
        characters.push_back(nextCharacter(paragraph, at));
    }
    starts.push_back(std::uint32_t(paragraph.size()));

    auto count = FriBidiStrIndex(characters.size());
    std::vector<FriBidiCharType> types(characters.size());
    std::vector<FriBidiBracketType> brackets(characters.size());
    std::vector<FriBidiLevel> levels(characters.size());
    fribidi_get_bidi_types(characters.data(), count, types.data());
    fribidi_get_bracket_types(characters.data(), count, types.data(), brackets.data());
    FriBidiParType base = FRIBIDI_PAR_ON;
    if (fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), count, &base, levels.data()) == 0) return;

    _base = FRIBIDI_IS_RTL(base) ? 1 : 0;
    _levels.resize(paragraph.size());
    for (std::size_t i = 0; i < characters.size(); ++i)
        std::fill(_levels.begin() + starts[i], _levels.begin() + starts[i + 1], std::int8_t(levels[i]));
}

void Bidi::line(std::uint32_t begin, std::uint32_t end, std::vector<TextRun>& runs) const {
    runs.clear();
    if (begin == end) return;
    if (_levels.empty()) {
        runs.push_back({begin, end, false});
        return;
    }
    // Blanks at the end of a line stand where the line ends, whatever they followed.
    std::uint32_t blanks = end;
    while (blanks > begin && _text[blanks - 1] == ' ') --blanks;
    auto level = [&](std::uint32_t at) { return at < blanks ? _levels[at] : _base; };

    int highest = 0;
    for (std::uint32_t at = begin, start = begin; at < end; start = at) {
        while (at < end && level(at) == level(start)) ++at;
        runs.push_back({start, at, (level(start) & 1) != 0});
        highest = std::max<int>(highest, level(start));
    }
    // From the deepest level up, each stretch that lies at least that deep is turned around.
    for (int depth = highest; depth > 0; --depth)
        for (auto first = runs.begin(); first != runs.end();) {
            auto isDeep = [&](const TextRun& run) { return level(run.begin) >= depth; };
            first = std::find_if(first, runs.end(), isDeep);
            auto last = std::find_if_not(first, runs.end(), isDeep);
            std::reverse(first, last);
            first = last;
        }
}

}  // namespace platform
