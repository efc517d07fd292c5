#pragma once

#include <chrono>
#include <cstddef>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace server {

// HTTP on 127.0.0.1, one request for each connection, all on one thread. It holds its port from its making, answers
// from `start` on, and ends at once: requests that have arrived are answered, and connections that say nothing are
// closed. Those that never stop sending hold it up for a second.
class HttpServer {
public:
    struct Content {
        std::string_view type;
        std::string bytes;
    };

    // Both are called on the server's thread.
    struct Handlers {
        std::function<std::optional<Content>(const std::string& path)> get;  // absent: 404
        std::function<Content(const std::string& path, std::string_view body)> post;
        std::size_t keptOfBody = 0;                                     // a longer body is cut to this many bytes
        std::chrono::milliseconds patience = std::chrono::seconds(30);  // with a whole request and its answer
    };

    // Port 0 is any that is free. Throws a std::system_error that names the address.
    explicit HttpServer(int port);
    ~HttpServer();

    const std::string& url() const;
    void start(const Handlers& handlers);

private:
    class Listener;
    std::unique_ptr<Listener> _listener;
};

}  // namespace server
