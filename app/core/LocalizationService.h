#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "app/core/AppTexts.h"
#include "app/models/AppSignalScope.h"
#include "platform/ui/Localization.h"

namespace app {

enum class SupportedLanguages : std::int32_t { English, Russian, Spanish };
const platform::Type& typeOf(const SupportedLanguages*);

// The texts by their keys (`AppTexts`), in the player's language.
class LocalizationService {
public:
    static constexpr std::string_view noText = "NO_TEXT";

    struct PurchaseTexts {
        std::string name, description;
    };

    LocalizationService(AppSignalScope& signals, platform::Localization& localization)
        : _signals(signals), _localization(localization) {}

    void initialize();
    void release() { _changes.end(); }

    std::string get(std::string_view key) const;            // `noText` for a key that has none
    std::string getOfferTitle(std::string_view key) const;  // a general one for a key that has none
    std::string getFriendNamePlaceholder() const { return get(AppTexts::FriendName_Placeholder); }
    std::string getLoadingStatusText(LoadingStatusType loadingStatusType) const;
    std::string getLevelTargetTitle(int levelNumber) const;                 // "Level 12"
    PurchaseTexts getPowerupPurchaseTexts(VirtualResourceType type) const;  // empty for what is no power-up
    std::string getFormattedOfferTime(TimeSpan offerTime) const;            // "2 days", "05:03:07"

    const std::string& currentLanguage() const { return _localization.language(); }
    SupportedLanguages currentSupportedLanguage() const;  // any other counts as English
    void changeCurrentLanguage(SupportedLanguages newLanguage);

    static bool isRTL(std::string_view lang) { return platform::Localization::isRightToLeft(lang); }
    static bool isSupportedName(std::string_view name);
    static std::string reverseName(std::string_view name, bool isRTL);  // labels need no such help

private:
    AppSignalScope& _signals;
    platform::Localization& _localization;
    platform::Connection _changes;
};

}  // namespace app
