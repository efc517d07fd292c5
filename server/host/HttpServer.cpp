#include "server/host/HttpServer.h"

#include <arpa/inet.h>
#include <cerrno>
#include <httplib.h>
#include <mutex>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <set>
#include <sys/socket.h>
#include <system_error>
#include <thread>
#include <unistd.h>
#include <vector>

namespace server {
namespace {

constexpr int threadCount = 4;
constexpr int patienceSeconds = 30;
constexpr const char* anyPath = R"([\s\S]*)";

void turnOn(int socket, int level, int option) {
    const int on = 1;
    setsockopt(socket, level, option, &on, sizeof on);
}

// The library takes a form apart itself, refusing long ones and dropping equal fields, and compresses what it can.
// Without these headers a body is just bytes.
void dropNegotiation(httplib::Request& request) {
    for (const char* header : {"Content-Type", "Content-Encoding", "Accept-Encoding"}) request.headers.erase(header);
}

void answer(httplib::Response& response, const HttpServer::Content& content) {
    response.set_content(content.bytes, std::string(content.type));
}

}  // namespace

// The library reads and writes HTTP; the sockets are ours. Its own loop shares a port with a second server, queues only
// five connections, and waits seconds for an idle one when it stops.
class HttpServer::Listener : private httplib::Server {
public:
    explicit Listener(int port) : _socket(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
        sockaddr_in address{
            .sin_family = AF_INET, .sin_port = htons(std::uint16_t(port)), .sin_addr = {htonl(INADDR_LOOPBACK)}};
        auto* any = reinterpret_cast<sockaddr*>(&address);
        socklen_t size = sizeof address;
        turnOn(_socket, SOL_SOCKET, SO_REUSEADDR);  // a restart need not wait for the last run's connections
        if (bind(_socket, any, size) != 0 || ::listen(_socket, SOMAXCONN) != 0 ||
            getsockname(_socket, any, &size) != 0) {
            const int error = errno;
            close(_socket);
            throw std::system_error(error, std::generic_category(), "127.0.0.1:" + std::to_string(port));
        }
        _url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
    }

    ~Listener() override {
        {
            const std::lock_guard lock(_mutex);
            _isEnding = true;
            shutdown(_socket, SHUT_RDWR);  // wakes those who wait for a connection
            for (int connection : _connections) shutdown(connection, SHUT_RD);
        }
        for (std::thread& thread : _threads) thread.join();
        close(_socket);
    }

    const std::string& url() const { return _url; }

    void start(const HttpServer::Handlers& handlers) {
        Get(anyPath, [handlers](const httplib::Request& request, httplib::Response& response) {
            if (const auto content = handlers.get(request.path))
                answer(response, *content);
            else
                response.status = 404;
        });
        Post(anyPath, [handlers](const httplib::Request& request, httplib::Response& response,
                                 const httplib::ContentReader& read) {
            std::string body;
            const bool isWhole = read([&](const char* bytes, std::size_t count) {
                body.append(bytes, std::min(count, handlers.keptOfBody - body.size()));
                return true;
            });
            if (isWhole) answer(response, handlers.post(request.path, body));
        });
        for (int i = 0; i < threadCount; ++i)
            _threads.emplace_back([this] {
                while (serveOne()) {
                }
            });
    }

private:
    // False once the server ends.
    bool serveOne() {
        const int connection = accept4(_socket, nullptr, nullptr, SOCK_CLOEXEC);
        const bool goesOn = enter(connection);
        if (connection < 0) return goesOn;
        if (goesOn) {
            turnOn(connection, IPPROTO_TCP, TCP_NODELAY);
            httplib::detail::process_client_socket(connection, patienceSeconds, 0, patienceSeconds, 0,
                                                   [this](httplib::Stream& stream) { return serve(stream); });
        }
        leave(connection);
        return goesOn;
    }

    // Newer versions of the library ask for the addresses of both ends, which nobody here reads.
    bool serve(auto& stream) {
        bool isClosed = false;
        if constexpr (requires { process_request(stream, true, isClosed, dropNegotiation); })
            return process_request(stream, true, isClosed, dropNegotiation);
        else
            return process_request(stream, "", 0, "", 0, true, isClosed, dropNegotiation);
    }

    bool enter(int connection) {
        const std::lock_guard lock(_mutex);
        if (connection >= 0) _connections.insert(connection);
        return !_isEnding;
    }

    void leave(int connection) {
        const std::lock_guard lock(_mutex);
        _connections.erase(connection);
        close(connection);
    }

    const int _socket;
    std::string _url;
    std::vector<std::thread> _threads;
    std::mutex _mutex;  // for the two below
    std::set<int> _connections;
    bool _isEnding = false;
};

HttpServer::HttpServer(int port) : _listener(std::make_unique<Listener>(port)) {}
HttpServer::~HttpServer() = default;

const std::string& HttpServer::url() const { return _listener->url(); }
void HttpServer::start(const Handlers& handlers) { _listener->start(handlers); }

}  // namespace server
