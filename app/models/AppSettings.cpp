/*
 * Describes the settings' structs and enumerations to the record layer, and loads one environment
 * from the assets. The BOOST_DESCRIBE lines list the fields, and the typeOf functions build a
 * named type from each list. AppSettings::load reads the JSON text into a BuildEnvironment and
 * then checks the two lists that must have an Android entry. Code that asks for the Android
 * configuration after a load can therefore count on finding it.
 */
#include "app/models/AppSettings.h"

#include "platform/data/Json.h"

namespace app {

using platform::enumeration;
using platform::record;
using platform::Secret;
using platform::Type;

// The lists hold names only; the numbers come from the enumerations themselves, so the gaps in
// RuntimePlatform (0, 8, 11, 13) need no mention. An enumerator left out still compiles, but the
// description doesn't know it.
BOOST_DESCRIBE_ENUM(BuildEnvironmentType, None, Development, Staging, Production)
BOOST_DESCRIBE_ENUM(RuntimePlatform, None, IPhonePlayer, Android, LinuxPlayer)
BOOST_DESCRIBE_ENUM(AdjustLogLevel, Verbose, Debug, Info, Warn, Error, Assert, Suppress)
BOOST_DESCRIBE_ENUM(AdjustEnvironment, Sandbox, Production)
const Type& typeOf(const BuildEnvironmentType*) { return enumeration<BuildEnvironmentType>("BuildEnvironmentType"); }
// The pointer has no name and is never read: its type alone picks the overload.
const Type& typeOf(const RuntimePlatform*) { return enumeration<RuntimePlatform>("RuntimePlatform"); }
const Type& typeOf(const AdjustLogLevel*) { return enumeration<AdjustLogLevel>("AdjustLogLevel"); }
const Type& typeOf(const AdjustEnvironment*) { return enumeration<AdjustEnvironment>("AdjustEnvironment"); }

// The empty parentheses say that the struct has no described base. A new member must be added to
// this list too, or the description lacks it.
BOOST_DESCRIBE_STRUCT(ClientPlatformConfiguration, (), (platform, version, buildNumber))
const Type& typeOf(const ClientPlatformConfiguration*) {
    return record<ClientPlatformConfiguration>("ClientPlatformConfiguration");
}

// Each instance of the template needs a description of its own. ClientConfiguration names it as
// its base, because platformConfigurations is declared there and not in the struct itself.
BOOST_DESCRIBE_STRUCT(PlatformConfigurations<ClientPlatformConfiguration>, (), (platformConfigurations))
BOOST_DESCRIBE_STRUCT(ClientConfiguration, (PlatformConfigurations<ClientPlatformConfiguration>),
                      (bundleIdentifier, storePageURL, privacyPolicyURL, supportAddress, videoChannelURL))
const Type& typeOf(const ClientConfiguration*) { return record<ClientConfiguration>("ClientConfiguration"); }

BOOST_DESCRIBE_STRUCT(OfflineConfiguration, (),
                      (isEnabled, fileSizeLimitInBytes, filesNumberLimit, isCanUseOfflineCommands,
                       intervalCheckConnectionInSeconds))
const Type& typeOf(const OfflineConfiguration*) { return record<OfflineConfiguration>("OfflineConfiguration"); }

BOOST_DESCRIBE_STRUCT(TestingConfiguration, (), (isCheatsEnabled, isLogEnabled))
const Type& typeOf(const TestingConfiguration*) { return record<TestingConfiguration>("TestingConfiguration"); }

BOOST_DESCRIBE_STRUCT(ServerConfiguration, (), (securityKey, requestURL, newApiRequestURL, apiVersion))
const Type& typeOf(const ServerConfiguration*) {
    // The field is marked by a string, which the compiler doesn't compare with the member: rename
    // the two together.
    return record<ServerConfiguration>("ServerConfiguration", {{"securityKey", Secret}});
}

BOOST_DESCRIBE_STRUCT(TapdaqConfiguration, (), (isDebug))
const Type& typeOf(const TapdaqConfiguration*) { return record<TapdaqConfiguration>("TapdaqConfiguration"); }

BOOST_DESCRIBE_STRUCT(IAPConfiguration, (), (googlePlayStorePublicKey, useServerVerification, isTestServerVerification))
const Type& typeOf(const IAPConfiguration*) {
    return record<IAPConfiguration>("IAPConfiguration", {{"googlePlayStorePublicKey", Secret}});
}

BOOST_DESCRIBE_STRUCT(AdjustPlatformConfiguration, (),
                      (platform, isEnabled, inBackground, bufferingEnabled, isOffline, token, logLevel, environment))
const Type& typeOf(const AdjustPlatformConfiguration*) {
    return record<AdjustPlatformConfiguration>("AdjustPlatformConfiguration", {{"token", Secret}});
}

// AdjustConfiguration adds no members, so its own list is empty and its entries come from the base
// described above.
BOOST_DESCRIBE_STRUCT(PlatformConfigurations<AdjustPlatformConfiguration>, (), (platformConfigurations))
BOOST_DESCRIBE_STRUCT(AdjustConfiguration, (PlatformConfigurations<AdjustPlatformConfiguration>), ())
const Type& typeOf(const AdjustConfiguration*) { return record<AdjustConfiguration>("AdjustConfiguration"); }

BOOST_DESCRIBE_STRUCT(BuildEnvironment, (),
                      (label, type, clientConfiguration, offlineConfiguration, testingConfiguration,
                       serverConfiguration, tapdaqConfiguration, iapConfiguration, adjustConfiguration))
const Type& typeOf(const BuildEnvironment*) { return record<BuildEnvironment>("BuildEnvironment"); }

// Version "1.2" with build number 34 gives "1.2.34". Without an Android entry the result is an
// empty string, which can't happen for settings that come from load.
std::string ClientConfiguration::getFullVersion() const {
    const ClientPlatformConfiguration* android = getPlatformConfiguration();
    return android ? android->getFullVersion() : std::string();
}

// Works in three steps: find the text, parse it, check the Android entries. The path goes to the
// resources without an extension, while file, with ".json", serves the messages: "Production"
// becomes "environments/Production" for the lookup.
AppSettings AppSettings::load(const platform::Resources& assets, std::string_view name) {
    const std::string path = "environments/" + std::string(name);
    const std::string file = (assets.folder() / (path + ".json")).string();
    const std::optional<std::string> text = assets.text(path);
    if (!text) throw platform::DataError(file + ": there is no such environment");

    auto environment = platform::fromJson<BuildEnvironment>(*text, {.source = file, .strict = true, .comments = true});
    // The two entries have different types, so the check takes a plain const void* and tests it
    // only for null.
    auto need = [&](const void* entry, const std::string& field) {
        if (!entry) throw platform::DataError(file + ": " + field + ".platformConfigurations: no entry for Android");
    };
    // getPlatformConfiguration asks for Android by default, on Linux too. An entry for another
    // platform alone doesn't pass.
    need(environment.clientConfiguration.getPlatformConfiguration(), "clientConfiguration");
    need(environment.adjustConfiguration.getPlatformConfiguration(), "adjustConfiguration");
    return {std::move(environment)};
}

}  // namespace app
