#include "framework/device/NetworkUtils.h"

#include <algorithm>
#include <string_view>

namespace framework::NetworkUtils {

std::string getFormData(const platform::HttpForm& form) {
    // The device's id is a key too: who registers with it is given its account.
    static constexpr std::string_view secrets[] = {"auth_key", "security_key", "signed_data", "receipt", "hwid"};
    platform::HttpForm shown;
    for (const auto& [name, value] : form.fields()) shown.add(name, std::ranges::count(secrets, name) ? "***" : value);
    return shown.encoded();
}

}  // namespace framework::NetworkUtils
