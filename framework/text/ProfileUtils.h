#pragma once

#include <string_view>

// Stopwatches for profiling. No caller yet.
namespace framework::ProfileUtils {

void startProfile(std::string_view key);
void stopProfile(std::string_view key);  // logs how long it ran; nothing for a key that was not started

}  // namespace framework::ProfileUtils
