#pragma once

#include <cstdint>
#include <string>

// What a command hands to the operations that have many arguments. They travel as the fields of a form.
namespace app::protocol {

struct InAppArgs {
    std::int32_t userId = 0;
    std::string signedData;  // both in Base64, and never for a log
    std::string receipt;
    bool isTestInApp = false;
    std::int32_t platform = 0;

    std::int32_t isTestInAppValue() const { return isTestInApp ? 1 : 0; }
};

struct LevelArgs {
    std::int32_t userId = 0;
    std::int32_t levelid = 0;
    std::int32_t stars = 0;
    std::int32_t score = 0;
    std::int32_t moves = 0;  // that are left
    std::int32_t completionState = 0;
};

struct TutorialArgs {
    std::int32_t userId = 0;
    std::int32_t tutorialId = 0;
    std::int32_t completionState = 0;
    std::int32_t powerUpId = 0;  // both 0 unless it teaches a power-up
    std::int32_t powerUpCount = 0;
};

}  // namespace app::protocol
