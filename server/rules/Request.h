#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "app/protocol/ResponseStatus.h"
#include "app/protocol/Responses.h"
#include "server/content/Content.h"
#include "server/content/Environment.h"
#include "server/rules/Form.h"
#include "server/storage/Ledger.h"

// What a rule works with. A rule returns what is special to its reply; time, profile, power-ups and boosters are filled
// in afterwards, wherever the reply has room for them (Operations.cpp).
namespace server {

using namespace app::protocol;

// How this server was started.
struct Settings {
    Environment environment;
    std::string url;  // its own, without a "/" at the end
    bool asksConsent = true;
    bool isOnMaintenance = false;
    std::function<void(const std::string&)> log = {};  // is told why the state can't be used
};

// Where the documents and pictures can be fetched.
struct Addresses {
    std::string staticData;
    std::int32_t staticVersion = 0;
    std::string texts;
    std::int32_t textsVersion = 0;
    platform::OrderedMap<std::string, std::string> pictures;  // by their names
};

struct Request {
    const Content& content;
    const Settings& settings;
    const Addresses& addresses;
    Ledger& ledger;
    const Form& form;
    std::int64_t now;
    std::int32_t pathId = 0;  // the number at the end of its path

    const ConstantsData& constants() const { return content.constants; }
};

// A request of a known player, whose lives are counted up to now.
struct Visit : Request {
    Account& account;

    UserProfileData& profile() const { return account.profile; }
};

}  // namespace server
