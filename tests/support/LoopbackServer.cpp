#include "tests/support/LoopbackServer.h"

#include <arpa/inet.h>
#include <cstdlib>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

LoopbackServer::LoopbackServer(std::function<void(Guest&)> serve)
    : _serve(std::move(serve)), _socket(socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    if (bind(_socket, reinterpret_cast<sockaddr*>(&address), size) != 0 || listen(_socket, 64) != 0) std::abort();
    getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size);
    _url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
    _accepting = std::thread([this] {
        while (!_isOver) {
            pollfd ready{_socket, POLLIN, 0};
            if (poll(&ready, 1, 10) != 1) continue;
            _guests.emplace_back([this, socket = accept(_socket, nullptr, nullptr)] {
                Guest guest(_isOver, socket);
                guest.receive();
                if (!guest.request.empty()) _serve(guest);  // otherwise the caller gave up
                close(socket);
            });
        }
    });
}

LoopbackServer::~LoopbackServer() {
    _isOver = true;
    _accepting.join();
    for (std::thread& guest : _guests) guest.join();
    close(_socket);
}

void LoopbackServer::Guest::receive() {
    char buffer[4096];
    for (std::size_t missing = 1; missing > 0;) {
        const ssize_t count = recv(_socket, buffer, sizeof buffer, 0);
        if (count <= 0) return;
        request.append(buffer, std::size_t(count));
        const std::size_t end = request.find("\r\n\r\n"), length = request.find("Content-Length: ");
        if (end == request.npos) continue;
        const std::size_t body = length < end ? std::stoul(request.substr(length + 16)) : 0;
        missing = end + 4 + body - request.size();
    }
}

std::string LoopbackServer::Guest::path() const {
    const std::string rest = request.substr(request.find(' ') + 1);
    return rest.substr(0, rest.find(' '));
}

bool LoopbackServer::Guest::tell(std::string_view text) const {
    return !_isOver && send(_socket, text.data(), text.size(), MSG_NOSIGNAL) > 0;
}

void LoopbackServer::Guest::answer(int status, std::string_view body) const {
    tell("HTTP/1.1 " + std::to_string(status) + " Answer\r\nContent-Length: " + std::to_string(body.size()) +
         "\r\nConnection: close\r\n\r\n" + std::string(body));
}

void LoopbackServer::Guest::wait(std::chrono::milliseconds time) const {
    using Clock = std::chrono::steady_clock;
    for (const auto end = Clock::now() + time; !_isOver && Clock::now() < end;)
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
}
