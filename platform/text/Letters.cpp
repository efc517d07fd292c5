#include "platform/text/Letters.h"

#include <fribidi/fribidi.h>

#include "platform/data/Utf8.h"

namespace platform {

namespace {

constexpr char32_t joiner = 0x200D;

// Accents, vowel points, variants of a sign and colours of a skin belong to what stands before them.
bool clings(char32_t c) {
    if (c < 0x300) return false;
    return c == joiner || (c >= 0x1F3FB && c <= 0x1F3FF) || fribidi_get_bidi_type(c) == FRIBIDI_TYPE_NSM;
}

}  // namespace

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
