#include "server/content/Environment.h"

#include "app/protocol/Describe.h"
#include "server/content/Content.h"
#include "server/content/Document.h"

namespace server {

// The parts of the document that concern a server.
namespace environment {

struct Platform {
    std::string platform;
    std::string version;
    std::int32_t buildNumber = 0;
};
struct Client {
    std::vector<Platform> platformConfigurations;
};
struct Server {
    std::string securityKey;
    std::string apiVersion;
};
struct Testing {
    bool isCheatsEnabled = false;
};
struct Document {
    std::string type;
    Client clientConfiguration;
    Server serverConfiguration;
    Testing testingConfiguration;
};

DESCRIBE_RECORD(Platform, (platform, version, buildNumber))
DESCRIBE_RECORD(Client, (platformConfigurations))
DESCRIBE_RECORD(Server, (securityKey, apiVersion))
DESCRIBE_RECORD(Testing, (isCheatsEnabled))
DESCRIBE_RECORD(Document, (type, clientConfiguration, serverConfiguration, testingConfiguration))

}  // namespace environment

Environment Environment::load(const std::filesystem::path& assets, const std::string& name) {
    const std::filesystem::path file = assets / "environments" / (name + ".json");
    const auto [type, client, server, testing] = readDocument<environment::Document>(file, false);
    const auto* android = findBy(client.platformConfigurations, &environment::Platform::platform, "Android");

    const Place place(file);
    place.require(android, "clientConfiguration.platformConfigurations", "has no entry for Android");
    place.require(!server.securityKey.empty(), "serverConfiguration.securityKey", "is empty");
    return {.securityKey = server.securityKey,
            .apiVersion = server.apiVersion,
            .clientVersion = android->version + "." + std::to_string(android->buildNumber),
            .allowsCheats = testing.isCheatsEnabled && (type == "Development" || type == "Staging")};
}

}  // namespace server
