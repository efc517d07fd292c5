#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "platform/data/Record.h"
#include "platform/data/Resources.h"

// All that differs between builds. An environment is a document of assets/environments with these fields; it doesn't
// change while the game runs.
namespace app {

enum class BuildEnvironmentType : std::int32_t { None, Development, Staging, Production };

// The entries for Android hold wherever the game runs.
enum class RuntimePlatform : std::int32_t { None = 0, IPhonePlayer = 8, Android = 11, LinuxPlayer = 13 };

// One entry for each platform.
template <class Entry>
struct PlatformConfigurations {
    std::vector<Entry> platformConfigurations;

    // The first of that platform; absent without one.
    const Entry* getPlatformConfiguration(RuntimePlatform platform = RuntimePlatform::Android) const {
        for (const Entry& entry : platformConfigurations)
            if (entry.platform == platform) return &entry;
        return nullptr;
    }
};

struct ClientPlatformConfiguration {
    RuntimePlatform platform = RuntimePlatform::None;
    std::string version;
    std::int32_t buildNumber = 0;

    std::string getFullVersion() const { return version + "." + std::to_string(buildNumber); }
};

struct ClientConfiguration : PlatformConfigurations<ClientPlatformConfiguration> {
    std::string bundleIdentifier;
    // What the game may open. An empty one opens nothing.
    std::string storePageURL;  // where a newer version is to be had
    std::string privacyPolicyURL;
    std::string supportAddress;  // for mail
    std::string videoChannelURL;

    std::string getFullVersion() const;
};

struct OfflineConfiguration {
    bool isEnabled = false;  // the buffer of what was done offline
    std::int32_t fileSizeLimitInBytes = 1024;
    std::int32_t filesNumberLimit = 1024;
    bool isCanUseOfflineCommands = true;
    std::int32_t intervalCheckConnectionInSeconds = 30;
};

struct TestingConfiguration {
    bool isCheatsEnabled = false;
    bool isLogEnabled = false;
};

struct ServerConfiguration {
    std::string securityKey;       // secret
    std::string requestURL;        // of the requests that name themselves in "cmd_id"
    std::string newApiRequestURL;  // the others append their path to it
    std::string apiVersion;
};

// Rewarded videos.
struct TapdaqConfiguration {
    bool isDebug = false;
};

// The store.
struct IAPConfiguration {
    std::string googlePlayStorePublicKey;  // secret
    bool useServerVerification = false;
    bool isTestServerVerification = false;
};

// Attribution of installs.
enum class AdjustLogLevel : std::int32_t { Verbose = 1, Debug, Info, Warn, Error, Assert, Suppress };
enum class AdjustEnvironment : std::int32_t { Sandbox, Production };

struct AdjustPlatformConfiguration {
    RuntimePlatform platform = RuntimePlatform::None;
    bool isEnabled = false;
    bool inBackground = false;
    bool bufferingEnabled = false;
    bool isOffline = false;
    std::string token;  // secret
    AdjustLogLevel logLevel = AdjustLogLevel::Info;
    AdjustEnvironment environment = AdjustEnvironment::Sandbox;
};

struct AdjustConfiguration : PlatformConfigurations<AdjustPlatformConfiguration> {};

struct BuildEnvironment {
    std::string label;
    BuildEnvironmentType type = BuildEnvironmentType::None;
    ClientConfiguration clientConfiguration;
    OfflineConfiguration offlineConfiguration;
    TestingConfiguration testingConfiguration;
    ServerConfiguration serverConfiguration;
    TapdaqConfiguration tapdaqConfiguration;
    IAPConfiguration iapConfiguration;
    AdjustConfiguration adjustConfiguration;
};

struct AppSettings {
    BuildEnvironment buildEnvironment;

    // From "environments/NAME" of the assets. Throws a platform::DataError that names file and field; what it gives
    // has both of its entries for Android.
    static AppSettings load(const platform::Resources& assets, std::string_view name = "Production");

    std::string getClientFullVersion() const { return buildEnvironment.clientConfiguration.getFullVersion(); }
    const std::string& getClientApiVersion() const { return buildEnvironment.serverConfiguration.apiVersion; }
};

const platform::Type& typeOf(const BuildEnvironmentType*);
const platform::Type& typeOf(const AdjustLogLevel*);
const platform::Type& typeOf(const AdjustEnvironment*);
const platform::Type& typeOf(const BuildEnvironment*);

}  // namespace app
