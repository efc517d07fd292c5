#include "platform/text/Utf8.h"

#include <fribidi/fribidi.h>

namespace platform {

namespace {

constexpr char32_t joiner = 0x200D;

// Accents, vowel points, variants of a sign and colours of a skin belong to what stands before them.
bool clings(char32_t c) {
    if (c < 0x300) return false;
    return c == joiner || (c >= 0x1F3FB && c <= 0x1F3FF) || fribidi_get_bidi_type(c) == FRIBIDI_TYPE_NSM;
}

}  // namespace

char32_t nextCharacter(std::string_view text, std::size_t& at) {
    constexpr char32_t none = 0xFFFD;
    auto first = static_cast<unsigned char>(text[at++]);
    if (first < 0x80) return first;
    int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
    if (first < 0xC2 || first > 0xF4) return none;
    char32_t character = first & (0x3F >> more);
    for (; more > 0; --more) {
        if (at == text.size() || (text[at] & 0xC0) != 0x80) return none;
        character = character << 6 | (text[at++] & 0x3F);
    }
    return character > 0x10FFFF || (character >= 0xD800 && character < 0xE000) ? none : character;
}

void appendCharacter(std::string& out, char32_t character) {
    int more = character < 0x80 ? 0 : character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
    static constexpr unsigned char first[] = {0, 0xC0, 0xE0, 0xF0};
    out += char(first[more] | character >> (6 * more));
    while (more-- > 0) out += char(0x80 | (character >> (6 * more) & 0x3F));
}

std::size_t characterBefore(std::string_view text, std::size_t at) {
    while (at > 0 && (text[--at] & 0xC0) == 0x80) {
    }
    return at;
}

std::size_t letterAfter(std::string_view text, std::size_t at) {
    if (at >= text.size()) return text.size();
    char32_t last = nextCharacter(text, at);
    while (at < text.size()) {
        std::size_t next = at;
        char32_t c = nextCharacter(text, next);
        if (!clings(c) && last != joiner) break;
        last = c;
        at = next;
    }
    return at;
}

std::size_t letterBefore(std::string_view text, std::size_t at) {
    auto character = [&](std::size_t place) { return nextCharacter(text, place); };
    while (at > 0) {
        at = characterBefore(text, at);
        if (!clings(character(at)) && (at == 0 || character(characterBefore(text, at)) != joiner)) break;
    }
    return at;
}

}  // namespace platform
