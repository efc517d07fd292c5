#include "tests/support/OtherDevice.h"

#include <chrono>
#include <stdexcept>

#include "platform/net/Http.h"

namespace {

std::string post(const std::string& url, const platform::HttpForm& form) {
    platform::Http http;
    const platform::HttpCall call = http.start(platform::HttpRequest::post(url, form));
    while (!call.done()) http.update(std::chrono::milliseconds(100));
    if (call.failed() || call.body().find(R"("status":"error")") != std::string::npos)
        throw std::runtime_error("the other device is refused: " + call.error() + call.body());
    return call.body();
}

}  // namespace

std::string logInElsewhere(const std::string& url, const std::string& securityKey, int userId) {
    platform::HttpForm form;
    form.add("cmd_id", "login").add("security_key", securityKey).add("user_id", userId);
    return post(url, form.add("platform", 1).add("client_version", "1.0.1"));
}

void winElsewhere(const std::string& url, const std::string& securityKey, int userId, int level) {
    const std::string reply = logInElsewhere(url, securityKey, userId), name = R"("auth_key":")";
    const std::size_t key = reply.find(name) + name.size();
    platform::HttpForm form;
    form.add("user_id", userId).add("auth_key", reply.substr(key, reply.find('"', key) - key)).add("level_id", level);
    post(url + "/level/record", form.add("stars", 1).add("score", 500).add("moves", 2).add("completion_state", 1));
}
