/*
 * Picks a country code by the language's number, so the table has to keep the order of the
 * enumeration.
 */
#include "framework/device/LanguageUtils.h"

namespace framework::LanguageUtils {

std::string_view toCountryCode(platform::SystemLanguage language) {
    static constexpr std::string_view codes[] = {
        "ZA", "SA", "ES", "BY", "BG", "ES", "CN", "CZ", "DK", "NL",  // Afrikaans .. Dutch
        "US", "EE", "FO", "FI", "FR", "DE", "GR", "IL", "HU", "IS",  // English .. Icelandic
        "ID", "IT", "JP", "KR", "LV", "LT", "NO", "PL", "PT", "RO",  // Indonesian .. Romanian
        "RU", "RS", "SK", "SI", "ES", "SE", "TH", "TR", "UA", "VN",  // Russian .. Vietnamese
    };
    // Number 10, English, gives "US", and so does any number from 40 on.
    return std::size_t(language) < std::size(codes) ? codes[std::size_t(language)] : "US";
}

}  // namespace framework::LanguageUtils
