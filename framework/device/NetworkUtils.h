#pragma once

#include <string>

#include "platform/net/Http.h"

namespace framework::NetworkUtils {

// A form as it is sent, for the log: the values of keys and receipts are hidden.
std::string getFormData(const platform::HttpForm& form);

}  // namespace framework::NetworkUtils
