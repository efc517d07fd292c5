#pragma once

namespace app {

class AnalyticsSdk;
class AttributionSdk;
class CrashSdk;
class SocialSdk;
class StoreSdk;
class VideoSdk;

// All that the game needs of other companies, each behind one small interface. The program's main hands them to the
// context, which they have to outlive.
struct OutsideServices {
    StoreSdk& store;
    VideoSdk& video;
    SocialSdk& social;
    AnalyticsSdk& analytics;
    AttributionSdk& attribution;
    CrashSdk& crashes;
};

}  // namespace app
