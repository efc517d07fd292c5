#include "app/core/LocalizationService.h"

#include "platform/data/Trim.h"
#include "platform/data/Utf8.h"

namespace app {

using namespace AppTexts;

namespace {

std::string_view keyOf(LoadingStatusType status) {
    switch (status) {
        case LoadingStatusType::ConnectToFacebook: return LoadingPopup_Desc_ConnectToParlo;
        case LoadingStatusType::GetPlayerProfile: return LoadingPopup_Desc_GetPlayerProfile;
        case LoadingStatusType::GetFriendsProfiles: return LoadingPopup_Desc_GetFriendsProfiles;
        case LoadingStatusType::ConnectToServer: return LoadingPopup_Desc_ConnectToServer;
        case LoadingStatusType::ServerRegistration: return LoadingPopup_Desc_ServerRegistration;
        case LoadingStatusType::FacebookLogin: return LoadingPopup_Desc_ParloLogin;
        case LoadingStatusType::ServerFriendsRegistration: return LoadingPopup_Desc_ServerFriendsRegistration;
        case LoadingStatusType::GatheringFriendsData: return LoadingPopup_Desc_GatheringFriendsData;
        case LoadingStatusType::FriendsProgressLoading: return LoadingPopup_Desc_FriendsProgressLoading;
        default: return LoadingPopup_Desc_Default;
    }
}

struct PowerUpKeys {
    VirtualResourceType type;
    std::string_view name, description;
};

constexpr PowerUpKeys powerUpKeys[] = {
    {VirtualResourceType::PowerupRemoveOne, PowerupPurchase_Hammer, PowerupPurchase_HammerDescription},
    {VirtualResourceType::PowerupRemoveLine, PowerupPurchase_Teeth, PowerupPurchase_TeethDescription},
    {VirtualResourceType::PowerupSwapTwo, PowerupPurchase_Paw, PowerupPurchase_PawDescription},
    {VirtualResourceType::PowerupRemove3Area3x3, PowerupPurchase_Popper, PowerupPurchase_PopperDescription},
    {VirtualResourceType::PowerupShuffle, PowerupPurchase_Whisk, PowerupPurchase_WhiskDescription},
};

}  // namespace

BOOST_DESCRIBE_ENUM(SupportedLanguages, English, Russian, Spanish)
const platform::Type& typeOf(const SupportedLanguages*) {
    return platform::enumeration<SupportedLanguages>("SupportedLanguages");
}

void LocalizationService::initialize() {
    _changes = _localization.changed.connect([this] { _signals.localizationChangedSignal.dispatch(); });
}

std::string LocalizationService::get(std::string_view key) const {
    const std::string& text = _localization.text(key);
    return text.empty() ? std::string(noText) : text;
}

std::string LocalizationService::getOfferTitle(std::string_view key) const {
    return get(_localization.text(key).empty() ? OfferPopup_TitleDefault : key);
}

std::string LocalizationService::getLoadingStatusText(LoadingStatusType loadingStatusType) const {
    return get(keyOf(loadingStatusType));
}

std::string LocalizationService::getLevelTargetTitle(int levelNumber) const {
    return std::string(platform::trimmed(get(LevelTarget_Title))) + " " + std::to_string(levelNumber);
}

LocalizationService::PurchaseTexts LocalizationService::getPowerupPurchaseTexts(VirtualResourceType type) const {
    for (const PowerUpKeys& keys : powerUpKeys)
        if (keys.type == type) return {get(keys.name), get(keys.description)};
    return {};
}

std::string LocalizationService::getFormattedOfferTime(TimeSpan offerTime) const {
    return framework::DateTimeUtils::getShortTimeByDay(offerTime, get(Offers_TimerDisplayFormatKey));
}

SupportedLanguages LocalizationService::currentSupportedLanguage() const {
    return platform::choice<SupportedLanguages>(currentLanguage()).value_or(SupportedLanguages::English);
}

void LocalizationService::changeCurrentLanguage(SupportedLanguages newLanguage) {
    _localization.setLanguage(std::string(platform::nameOf(newLanguage)));
}

bool LocalizationService::isSupportedName(std::string_view name) {
    return !name.empty() && name.find_first_of("#&@") == std::string_view::npos;
}

std::string LocalizationService::reverseName(std::string_view name, bool isRTL) {
    if (!isRTL) return std::string(name);
    std::string reversed;
    for (std::size_t end = name.size(); end > 0;) {
        const std::size_t begin = platform::characterBefore(name, end);
        reversed += name.substr(begin, end - begin);
        end = begin;
    }
    return reversed;
}

}  // namespace app
