#include "framework/text/TextUtils.h"

#include <cstdint>

namespace framework::TextUtils {

std::string base64Encode(std::string_view text) {
    constexpr char letters[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    std::string out;
    out.reserve((text.size() + 2) / 3 * 4);
    for (std::size_t at = 0; at < text.size(); at += 3) {
        std::string_view bytes = text.substr(at, 3);
        std::uint32_t bits = 0;
        for (std::size_t i = 0; i < 3; ++i) bits = bits << 8 | (i < bytes.size() ? std::uint8_t(bytes[i]) : 0);
        for (std::size_t i = 0; i < 4; ++i) out += i <= bytes.size() ? letters[bits >> (18 - 6 * i) & 63] : '=';
    }
    return out;
}

}  // namespace framework::TextUtils
