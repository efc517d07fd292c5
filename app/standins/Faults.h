#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace app {

enum class StoreFault {
    Works,
    NoStart,
    Declines,             // paying fails, and makes no transaction
    NoReceipt,            // in this run only: the next one delivers it whole
    BrokenReceipt,        // likewise
    ForgetsConfirmation,  // so the next start delivers it again
};
enum class VideoFault { Works, NeverReady, Invalid };
enum class NetworkFault { Works, NoStart, Refuses, NoFriends, NoPictures };
enum class AnalyticsFault { Works, Unusable };

// What a test orders the stand-ins to get wrong, read once at the start: {"store": "Declines"}.
struct Faults {
    StoreFault store = StoreFault::Works;
    std::vector<std::string> unavailable;  // package ids
    VideoFault video = VideoFault::Works;
    NetworkFault network = NetworkFault::Works;
    AnalyticsFault analytics = AnalyticsFault::Works;

    // Without the file everything works. Throws a platform::DataError.
    static Faults read(const std::filesystem::path& file);
};

}  // namespace app
