#pragma once

#include <atomic>
#include <chrono>
#include <functional>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

// A web server on this machine alone, for tests. It can answer anything, also what no sound server would.
class LoopbackServer {
public:
    // Somebody who asks.
    class Guest {
    public:
        std::string request;  // all of it, with its headers

        std::string method() const { return request.substr(0, request.find(' ')); }
        std::string path() const;
        std::string body() const { return request.substr(request.find("\r\n\r\n") + 4); }

        bool tell(std::string_view text) const;  // as it is; false when nobody listens any more
        void answer(int status, std::string_view body) const;
        void wait(std::chrono::milliseconds time) const;  // or until the server ends

    private:
        friend class LoopbackServer;
        Guest(const std::atomic<bool>& isOver, int socket) : _isOver(isOver), _socket(socket) {}
        void receive();

        const std::atomic<bool>& _isOver;
        int _socket;
    };

    // `serve` is called on a thread of its own for each guest, who is sent away when it returns.
    explicit LoopbackServer(std::function<void(Guest&)> serve);
    ~LoopbackServer();

    std::string url(std::string_view path = "") const { return _url + std::string(path); }

private:
    std::function<void(Guest&)> _serve;
    int _socket;
    std::string _url;
    std::atomic<bool> _isOver = false;
    std::vector<std::thread> _guests;
    std::thread _accepting;
};
