#include "app/standins/Faults.h"

#include "platform/data/Json.h"
#include "platform/data/Resources.h"

namespace app {

BOOST_DESCRIBE_ENUM(StoreFault, Works, NoStart, Declines, NoReceipt, BrokenReceipt, ForgetsConfirmation)
BOOST_DESCRIBE_ENUM(VideoFault, Works, NeverReady, Invalid)
BOOST_DESCRIBE_ENUM(NetworkFault, Works, NoStart, Refuses, NoFriends, NoPictures)
BOOST_DESCRIBE_ENUM(AnalyticsFault, Works, Unusable)
BOOST_DESCRIBE_STRUCT(Faults, (), (store, unavailable, video, network, analytics))

const platform::Type& typeOf(const StoreFault*) { return platform::enumeration<StoreFault>("StoreFault"); }
const platform::Type& typeOf(const VideoFault*) { return platform::enumeration<VideoFault>("VideoFault"); }
const platform::Type& typeOf(const NetworkFault*) { return platform::enumeration<NetworkFault>("NetworkFault"); }
const platform::Type& typeOf(const AnalyticsFault*) { return platform::enumeration<AnalyticsFault>("AnalyticsFault"); }
const platform::Type& typeOf(const Faults*) { return platform::record<Faults>("Faults"); }

Faults Faults::read(const std::filesystem::path& file) {
    return platform::fromJson<Faults>(platform::readFile(file).value_or("{}"),
                                      {.source = file.string(), .strict = true, .comments = true});
}

}  // namespace app
