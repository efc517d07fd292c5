#include "server/rules/Backend.h"

#include <stdexcept>
#include <utility>

#include "platform/data/Json.h"
#include "server/rules/Friends.h"
#include "server/rules/Operations.h"
#include "server/storage/Keys.h"

namespace server {
namespace {

// What follows "/api" and its "/".
std::string_view operationPath(std::string_view path) {
    constexpr std::string_view root = "/api/";
    if (path == "/api") return {};
    requireSense(path.starts_with(root), "there is no such operation");
    return path.substr(root.size());
}

std::string errorReply(const Refusal& refusal) {
    return platform::toJson(ErrorResponse{.id = refusal.code, .status = "error", .description = refusal.description});
}

}  // namespace

Backend::Backend(Content content, Settings settings, const std::filesystem::path& stateFile, std::int64_t now)
    : _content(std::move(content)), _settings(std::move(settings)), _database(stateFile) {
    Ledger ledger(_database);
    Ledger::createTables(_database, now);
    publishDocuments(ledger);
    publishPictures();
    settleStandIns({_content, _settings, _addresses, ledger, Form(""), now});
    ledger.commit();
}

std::string Backend::post(std::string_view path, std::string_view body, std::int64_t now) {
    try {
        require(!_settings.isOnMaintenance, ResponseStatus::ServerOnMaintenance, "the server is on maintenance");
        requireSense(body.size() <= largestBody, "the request is too large");
        Ledger ledger(_database);
        std::string reply = perform(operationPath(path), {_content, _settings, _addresses, ledger, Form(body), now});
        ledger.commit();
        return reply;
    } catch (const Refusal& refusal) {
        return errorReply(refusal);
    } catch (const std::runtime_error& error) {
        // A full disk passes, and a damaged account can be mended. After a refusal the game would forget a won level;
        // this way it sends it again.
        if (_settings.log) _settings.log(error.what());  // it names a file of the server's
        return errorReply({ResponseStatus::ServerOnMaintenance, "the state can't be used just now"});
    }
}

void Backend::publishDocuments(Ledger& ledger) {
    // The version inside must be the one that the greeting announces, or every start downloads the document.
    StaticData data = _content.staticData;
    data.static_version = _addresses.staticVersion = ledger.versionOf("staticData", platform::toJson(data));
    _staticData = platform::toJson(data);
    _addresses.staticData = publish("/static_data.json", {"application/json", _staticData});

    _addresses.textsVersion = ledger.versionOf("texts", _content.texts);
    _addresses.texts = publish("/texts.csv", {"text/csv; charset=utf-8", _content.texts});
}

// The client keeps a picture under the last part of its address, so that part changes with the picture.
void Backend::publishPictures() {
    for (const auto& [name, bytes] : _content.pictures)
        _addresses.pictures[name] =
            publish("/pictures/" + name + "_" + hashOf(bytes).substr(0, 12) + ".png", {"image/png", bytes});
}

std::string Backend::publish(const std::string& path, File file) {
    _files.add(path, file);
    return _settings.url + path;
}

}  // namespace server
