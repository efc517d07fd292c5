#include "platform/data/Utf8.h"

namespace platform {

char32_t nextCharacter(std::string_view text, std::size_t& at) {
    constexpr char32_t none = 0xFFFD;
    constexpr char32_t least[] = {0, 0x80, 0x800, 0x10000};  // that needs so many more bytes
    auto first = static_cast<unsigned char>(text[at++]);
    if (first < 0x80) return first;
    if (first < 0xC2 || first > 0xF4) return none;
    const int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
    char32_t character = first & (0x3F >> more);
    for (int i = 0; i < more; ++i) {
        if (at == text.size() || (text[at] & 0xC0) != 0x80) return none;
        character = character << 6 | (text[at++] & 0x3F);
    }
    const bool isSurrogate = character >= 0xD800 && character < 0xE000;
    return character < least[more] || character > 0x10FFFF || isSurrogate ? none : character;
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
