#include "platform/text/Utf8.h"

namespace platform {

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

}  // namespace platform
