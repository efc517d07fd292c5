#pragma once

#include <mutex>
#include <optional>

#include "platform/data/Json.h"
#include "tests/support/LoopbackServer.h"
#include "tools/seedgen/server/NetworkService.h"

namespace tools {

// Speaks the eight operations of the admin server, and remembers what it was asked.
class FakeAdminServer {
public:
    struct Request {
        std::string operation;  // "PUT /seed-state/31"
        std::string body;
    };
    using Answer = std::pair<int, std::string>;

    engine::LevelConfig level;

    // Takes the place of the sound answer where it gives one. A status of 0 drops the connection.
    using Fault = std::function<std::optional<Answer>(const std::string& operation)>;
    void setFault(Fault fault) {
        std::lock_guard lock(_lock);
        _fault = std::move(fault);
    }

    AdminServer address(std::string password = "s3cret") const { return {_server.url("/api"), "maker", password}; }
    std::vector<Request> requests() const {
        std::lock_guard lock(_lock);
        return _requests;
    }
    std::vector<std::string> operations() const {
        std::vector<std::string> all;
        for (const Request& request : requests()) all.push_back(request.operation);
        return all;
    }

private:
    void serve(const LoopbackServer::Guest& guest) {
        const std::string operation = guest.method() + " " + guest.path().substr(4);
        {
            std::lock_guard lock(_lock);
            _requests.push_back({operation, guest.body()});
        }
        const Answer answer = this->answer(guest, operation);
        if (answer.first != 0) guest.answer(answer.first, answer.second);
    }

    Answer answer(const LoopbackServer::Guest& guest, const std::string& operation) const {
        const auto has = [&](const char* text) { return guest.request.find(text) != std::string::npos; };
        if (!has("Authorization: Basic bWFrZXI6czNjcmV0\r\n") || !has("Content-Type: application/json\r\n"))
            return {401, ""};
        if (std::lock_guard lock(_lock); _fault)
            if (auto instead = _fault(operation)) return *instead;
        if (operation == "POST /load-seed") return {200, "[31]"};
        if (operation == "POST /level-config") return {200, "[7,8]"};
        if (operation.starts_with("GET /level-config/"))
            return {200, R"({"id":70,"level_id":12,"news":1,"config":)" + level.serializeLevelConfig() + "}"};
        if (operation.starts_with("GET /seed/"))
            return {200, R"({"id":31,"type":2,"level_id":12,"seed":{"id":0,"typeSID":1}})"};
        return {200, "ignored"};
    }

    mutable std::mutex _lock;
    std::vector<Request> _requests;
    Fault _fault;
    LoopbackServer _server{[this](const LoopbackServer::Guest& guest) { serve(guest); }};
};

}  // namespace tools
